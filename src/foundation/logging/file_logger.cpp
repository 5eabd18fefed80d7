#include "foundation/logging/file_logger.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <mutex>

#include "engine/objects/per_root.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using namespace engine;

namespace {

struct LogFile {
  std::string path;
  std::vector<std::string> paths;
  std::FILE* file = nullptr;
  bool failed = false;  // the console was told

  ~LogFile() { Close(); }
  void Close() {
    if (file) std::fclose(std::exchange(file, nullptr));
  }
  bool Write(std::string_view line) {  // one write to the disk for a line of usual length
    return std::fwrite(line.data(), 1, line.size(), file) == line.size() && std::fputc('\n', file) != EOF &&
           std::fflush(file) == 0;
  }
  bool Open() {
    if (file) return true;
    file = std::fopen(path.c_str(), "ae");
    return file && Write("################### STARTED NEW LOG SESSION ###################");
  }
};

// Guards the file. Nothing that may log itself happens under it: a listener of the engine's log writes here, too.
std::mutex lock;
PerRoot<LogFile> log;

// Tests of single classes log without a root, and destructors after this file's end: the console must do for them.
bool HasFile() { return World::Exists() && (log.Exists() || !RootIsEnding()); }

void CreateNewLogPath() {
  std::string path = AppFolders().persistent + "/" + FileLogger::FileNameStart +
                     FormatValue(DateTime::Now(), "yyyy-MM-dd-HH-mm-ss") + ".txt";
  auto paths = UserPrefs::GetCollectionAsList(FileLogger::LogFilePathsPrefKey);
  if (paths.empty() || paths.back() != path) paths.push_back(path);
  UserPrefs::SetCollection(FileLogger::LogFilePathsPrefKey, paths);
  UserPrefs::Save();
  std::lock_guard guard(lock);
  log->path = std::move(path);
  log->paths = std::move(paths);
}

void Prepare() {
  if (!log.Exists()) CreateNewLogPath();
}

// The console is told once, outside the lock.
template <class F>
void WithFile(F work) {
  if (!HasFile()) return;
  Prepare();
  std::string failure;
  {
    std::lock_guard guard(lock);
    errno = 0;
    if (log->Open() && work(*log))
      log->failed = false;
    else if (!std::exchange(log->failed, true))
      failure = log->path + ": " + std::strerror(errno);
  }
  if (!failure.empty()) LogWarning("The log file can't be written. " + failure);
}

}  // namespace

std::string FileLogger::LogPath() {
  if (!HasFile()) return {};
  Prepare();
  return log->path;
}
std::vector<std::string> FileLogger::LogPaths() {
  if (!HasFile()) return {};
  Prepare();
  return log->paths;
}

void FileLogger::Start() {
  WithFile([](LogFile&) { return true; });
}
void FileLogger::Stop() {
  if (!log.Exists()) return;
  std::lock_guard guard(lock);
  log->Close();
}

void FileLogger::Clear() {
  if (!HasFile()) return;
  Prepare();
  {
    std::lock_guard guard(lock);  // a line of another thread would open the file again before it is deleted
    log->Close();
    for (const std::string& path : log->paths) DeleteFile(path);
    log->paths.clear();
  }
  UserPrefs::Remove(LogFilePathsPrefKey);
  UserPrefs::Save();
  Start();
}

void FileLogger::CreateNewLogFile() {
  Stop();
  CreateNewLogPath();
}

void FileLogger::Log(std::string_view message) {
  WithFile([&](LogFile& file) { return file.Write(message); });
}

}  // namespace game
