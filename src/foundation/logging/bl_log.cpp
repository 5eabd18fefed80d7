#include "foundation/logging/bl_log.h"

#include <atomic>

#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"
#include "engine/text/unicode.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/file_logger.h"
#include "foundation/threading/looper.h"

namespace game {

using namespace engine;

namespace {

constexpr size_t kMaxConsoleLogLength = 5120;  // characters; the file keeps the whole line

struct Settings {
  std::atomic<LogLevel> level = LogLevel::VERBOSE;
  int mainThreadId = -1;
  std::atomic<bool> IncludeStackTraceInFileLog = false;
  std::function<std::string()> customData;
};
PerRoot<Settings> settings;

LogType ConsoleType(LogLevel level) {
  switch (level) {
    case LogLevel::VERBOSE:
    case LogLevel::DEBUG:
    case LogLevel::INFO:
      return LogType::Plain;
    case LogLevel::WARN:
      return LogType::Warning;
    case LogLevel::ERROR:
      return LogType::Error;
    default:
      throw ArgumentRangeError("Unknown log level", "level");
  }
}

}  // namespace

LogLevel BlLog::Level() { return settings.Exists() ? settings->level.load() : LogLevel::VERBOSE; }
void BlLog::SetLevel(LogLevel level) { settings->level = level; }
void BlLog::SetIncludeStackTraceInFileLog(bool on) { settings->IncludeStackTraceInFileLog = on; }
void BlLog::SetCustomLogDataCallback(std::function<std::string()> callback) {
  settings->customData = std::move(callback);
}

void BlLog::SetMainThread() {
  settings->mainThreadId = BlThread::CurrentThreadId();
  FileLogger::LogPath();
}

void BlLog::Log(LogLevel level, std::string_view tag, std::string_view message, const std::exception* error) {
  if (!Enabled(level)) return;
  const int thread = BlThread::CurrentThreadId();
  std::string line;
  line.reserve(512);
  line += NameOf(level);
  line.resize(std::max(line.size(), size_t(8)), ' ');
  line += FormatValue(DateTime::Now(), "yyyy-MM-dd HH:mm:ss.fff");
  line.append(" (t").append(std::to_string(thread));
  if (settings.Exists()) {
    if (thread == settings->mainThreadId) line.append(" f").append(std::to_string(Time::Frame()));
    std::string custom = settings->customData ? settings->customData() : std::string();
    if (!custom.empty()) line.append(" ").append(custom);
  }
  line += ") -- ";
  if (!tag.empty()) line.append("#").append(tag).append(" -- ");
  line += message;
  if (error) line.append(" <").append(ExceptionText(*error)).append(">");

  const size_t length = line.size();
  if (level == LogLevel::ERROR || (settings.Exists() && settings->IncludeStackTraceInFileLog))
    line.append("\n").append(CallStack(2));
  FileLogger::Log(line);
  engine::Log(ConsoleType(level), CutUnits(std::string_view(line).substr(0, length), kMaxConsoleLogLength));
}

}  // namespace game
