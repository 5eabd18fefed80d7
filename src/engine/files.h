#pragma once
// The device's folders, and files that survive a crash. A write goes to a temporary file, is flushed, renamed over the old
// one and the folder flushed; the last good content stays beside it as ".bak".
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Folders {
  std::string content;     // read-only, what the game came with
  std::string persistent;  // the player's; created when missing
  std::string cache;       // may be emptied at any time
};
const Folders& AppFolders();
void SetAppFolders(Folders folders);

bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
int64_t FileSize(const std::string& path);  // -1 when there is none
std::optional<std::string> ReadFile(const std::string& path);
bool WriteFileSafely(const std::string& path, std::string_view data);  // makes missing folders; false and a log line on failure
bool AppendToFile(const std::string& path, std::string_view data);
bool DeleteFile(const std::string& path);  // true when it is gone afterwards
bool MakeFolders(const std::string& path);
bool DeleteFolder(const std::string& path);  // with all it holds
std::vector<std::string> ListFiles(const std::string& folder, bool below = false);  // sorted, relative to the folder

// Reads what WriteFileSafely wrote: the file when `accept` takes it, else its ".bak". What was refused is renamed to
// "<name>.damaged-<n>" and named in the log, and nothing overwrites it.
std::optional<std::string> ReadFileSafely(const std::string& path, const std::function<bool(std::string_view)>& accept);
void DeleteFileSafely(const std::string& path);  // with its .bak and what was set aside

// A plain file name: letters, digits, "_", "-", "."; no leading point. For names that come from outside.
bool IsPlainFileName(std::string_view name);

}  // namespace engine
