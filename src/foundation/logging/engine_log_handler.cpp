#include "foundation/logging/engine_log_handler.h"

#include <atomic>

#include "engine/objects/per_root.h"
#include "foundation/common/app_plugin.h"
#include "foundation/logging/bl_log.h"
#include "foundation/threading/executor.h"

namespace game {

using namespace engine;

namespace {

struct State {
  Ref<MainExecutor> executor;
  std::atomic<bool> dispatched = false;
};
PerRoot<State> state;

}  // namespace

void EngineLogHandler::SetMainExecutor(MainExecutor* executor) { state->executor = executor; }
bool EngineLogHandler::IsExceptionAlreadyDispatched() { return state.Exists() && state->dispatched; }

void EngineLogHandler::RegisterMe() {
  state->dispatched = false;  // made here, before other threads report
  AddLogListener([](const LogMessage& message) { HandleLog(message.text, message.stack, message.type); });
}

void EngineLogHandler::HandleLog(std::string_view message, std::string_view stackTrace, LogType type) {
  if (type != LogType::Exception && type != LogType::Assert) return;
  if (state->dispatched.exchange(true)) return;
  BlLog::Error("{0} with message: '{1}' and stack trace: <{2}>", type == LogType::Assert ? "Assert" : "Exception",
               message, stackTrace);
  AppPlugin::DispatchException(message, stackTrace);
}

void EngineLogHandler::HandleException(std::string_view message, const std::exception& error) {
  const Ref<MainExecutor> executor = state->executor;
  const Action end(nullptr,
                   [text = std::string(message), stack = CallStack()] { HandleLog(text, stack, LogType::Exception); });
  const bool isMain = executor && executor->IsMainThread();
  if (isMain) end();
  BlLog::Error(error, message);
  if (executor && !isMain) executor->Post(end);
}

}  // namespace game
