#pragma once
// Ends the app at the first exception or failed assertion that the engine reports, after one error line in the log.
#include <exception>
#include <string_view>

#include "engine/platform/log.h"

namespace game {

class MainExecutor;

class EngineLogHandler {
 public:
  static void SetMainExecutor(MainExecutor* executor);
  static void RegisterMe();  // with the engine's log stream; messages come on the thread that logged
  static void HandleLog(std::string_view message, std::string_view stackTrace, engine::LogType type);
  // For threads whose task failed: an error line at once, the end on the main thread.
  static void HandleException(std::string_view message, const std::exception& error);
  static bool IsExceptionAlreadyDispatched();  // then the program's exit code is a failure
};

}  // namespace game
