#pragma once
// One log file for each start of the app, in the persistent folder, and the list of all of them in the key-value store.
// Any thread may write lines; the rest belongs to the main thread. Nothing is pruned: only Clear deletes files.
#include <string>
#include <string_view>
#include <vector>

namespace game {

class FileLogger {
 public:
  static constexpr const char* LogFilePathsPrefKey = "FileLogger.LogFilePaths";
  static constexpr const char* FileNameStart = "BlAppLog";

  static std::string LogPath();                // this start's
  static std::vector<std::string> LogPaths();  // oldest first
  static void Start();                         // opens the file; the first line does it, too
  static void Stop();                          // the next line opens it again
  static void Clear();                         // deletes every file and starts this one anew
  static void CreateNewLogFile();              // the next line goes to a new file
  // One line, which is in the file when this returns. When that fails, the console is told once and the app goes on.
  static void Log(std::string_view message);
};

}  // namespace game
