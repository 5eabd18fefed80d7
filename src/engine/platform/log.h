#pragma once
// The log stream: every message of the engine and the game, from any thread. The console is one listener that can be
// switched off; the others still hear everything.
#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogType { Plain, Warning, Error, Assert, Exception };

struct LogMessage {
  LogType type;
  std::string text;
  std::string stack;  // one call a line, the innermost first; filled for errors and worse
};

void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);
void LogAssert(std::string_view text);
void LogException(const std::exception& error, std::string_view where);  // its text and where it came from
std::string ExceptionText(const std::exception& error);                  // "{kind}: {message}", with its causes
void Log(LogType type, std::string_view text);

// Called on the thread that logged, one message at a time, so a listener must not wait for a thread that may log. It
// may log itself. The listener lives until it is removed or the root ends.
int AddLogListener(std::function<void(const LogMessage&)> listener);
void RemoveLogListener(int id);

void SetConsoleLog(bool on);  // on at first, and again with each root
bool ConsoleLog();
std::string CallStack(int skip = 1);  // from the caller on; a larger number leaves out inner calls

}  // namespace engine
