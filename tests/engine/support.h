#pragma once
// What several of the engine's tests need.
#include <filesystem>
#include <string>

#include "engine/platform/log.h"

// A folder of the test's own, gone at its end.
class TempFolder {
 public:
  TempFolder() {
    std::string name = std::filesystem::temp_directory_path() / "engine-test-XXXXXX";
    path = mkdtemp(name.data());
  }
  ~TempFolder() { std::filesystem::remove_all(path); }
  TempFolder(const TempFolder&) = delete;
  std::string operator/(const std::string& name) const { return path + "/" + name; }
  std::string path;
};

// The error lines logged while it exists, which then don't go to the console.
class ErrorLines {
 public:
  ErrorLines() {
    engine::SetConsoleLog(false);
    listener_ = engine::AddLogListener([this](const engine::LogMessage& m) {
      if (m.type == engine::LogType::Error) text += m.text + "\n";
    });
  }
  ~ErrorLines() {
    engine::RemoveLogListener(listener_);
    engine::SetConsoleLog(true);
  }
  ErrorLines(const ErrorLines&) = delete;
  std::string text;

 private:
  int listener_;
};
