#pragma once
// The device's folders, and files that survive a crash. A write goes to a temporary file, is flushed, renamed over the
// old one and the folder flushed; the last good content stays beside it as ".bak".
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

std::string ContentBesideProgram();  // what the last build made of the authored content

struct Folders {
  std::string content = ContentBesideProgram();  // read-only, what the game came with
  std::string persistent = "build/persistent";   // the player's; created when missing
  std::string cache = "build/cache";             // may be emptied at any time
};
const Folders& AppFolders();
void SetAppFolders(Folders folders);  // until the root ends

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
int64_t FileSize(const std::string& path);  // -1 when there is none
std::optional<std::string> ReadFile(const std::string& path);
bool AppendToFile(const std::string& path, std::string_view data);
bool DeleteFile(const std::string& path);  // true when it is gone afterwards
bool MakeFolders(const std::string& path);
bool DeleteFolder(const std::string& path);  // with all it holds; true when it is gone afterwards
std::vector<std::string> ListFiles(const std::string& folder, bool below = false);  // sorted, relative to the folder

// What becomes of the content that a write replaces. With Drop the file's ".bak" and what was set aside go too.
enum class Old { Keep, Drop };

// Makes missing folders. False and a log line when any step failed.
bool WriteFileSafely(const std::string& path, std::string_view data, Old old = Old::Keep);

// The same in pieces, for what is too large or comes too slowly to be held. Until Commit nothing has happened to the
// file. Writers of one file, in other threads or programs too, don't mix: the last Commit wins.
class NewFile {
 public:
  explicit NewFile(std::string path);
  ~NewFile();
  NewFile(const NewFile&) = delete;
  bool Write(std::string_view data);
  bool Commit(Old old = Old::Keep);
  const std::string& Failure() const { return failure_; }  // in the system's words

 private:
  bool Check(bool ok);
  std::string path_, temporary_, failure_;
  int file_ = -1;
};

// Reads what was written safely: the file when `accept` takes it, else its ".bak". What was refused, by false or by an
// exception, is renamed to "<name>.damaged-<n>", named in the log and added to `setAside`; nothing overwrites it. A
// file that the system doesn't let us read may be sound, and stays where it is.
std::optional<std::string> ReadFileSafely(const std::string& path, const std::function<bool(std::string_view)>& accept,
                                          std::vector<std::string>* setAside = nullptr);
bool DeleteFileSafely(const std::string& path);  // with its .bak and what was set aside

// A plain file name: letters, digits, "_", "-", "."; no leading point. For names that come from outside.
bool IsPlainFileName(std::string_view name);

}  // namespace engine
