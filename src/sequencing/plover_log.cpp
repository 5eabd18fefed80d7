/*
 * Keeps the level and the callback as one pair for each root, and passes on messages that the
 * forms in the header have already checked against the level.
 */
#include "sequencing/plover_log.h"

#include "engine/objects/per_root.h"

namespace sequencing {

static engine::PerRoot<std::pair<ELogLevel, PloverLog::LogDelegate>> logState;

ELogLevel PloverLog::Level() { return logState->first; }
void PloverLog::SetLevel(ELogLevel level) { logState->first = level; }
void PloverLog::SetLogCallback(LogDelegate callback) { logState->second = std::move(callback); }

void PloverLog::Log(ELogLevel level, std::string_view tag, const std::string& text, const std::exception* error) {
  // The callback gets neither tag nor exception.
  if (logState->second) return logState->second(text, level);
  if (level == ELogLevel::ERROR) game::BlLog::Log(level, tag, text, error);
}

}  // namespace sequencing
