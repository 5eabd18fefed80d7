#include "sequencing/plover_log.h"

#include "engine/log.h"
#include "engine/per_root.h"

namespace sequencing {

namespace {

struct LogState {
  ELogLevel level = ELogLevel::VERBOSE;
  PloverLog::LogDelegate callback;
};
engine::PerRoot<LogState> logState;

}  // namespace

ELogLevel PloverLog::Level() { return logState->level; }
void PloverLog::SetLevel(ELogLevel level) { logState->level = level; }
void PloverLog::SetLogCallback(LogDelegate callback) { logState->callback = std::move(callback); }

void PloverLog::Log(ELogLevel level, std::string_view tag, const std::string& text, const std::exception* error) {
  if (logState->callback) return logState->callback(text, level);
  if (level != ELogLevel::ERROR) return;
  std::string line = tag.empty() ? text : std::string(tag) + ": " + text;
  engine::LogError(error ? line + ": " + error->what() : line);
}

}  // namespace sequencing
