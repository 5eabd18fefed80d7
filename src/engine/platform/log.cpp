#include "engine/platform/log.h"

#include <dlfcn.h>
#include <execinfo.h>

#include <atomic>
#include <cstdio>
#include <mutex>
#include <unordered_map>

#include "engine/objects/per_root.h"
#include "engine/objects/type_name.h"
#include "engine/platform/log_watch.h"

namespace engine {

namespace {

struct Listener {
  int id;
  std::function<void(const LogMessage&)> call;
  bool outlivesRoots = false;
  bool removed = false;
};

std::recursive_mutex mutex;  // guards what follows and the console; listeners may log
std::vector<std::shared_ptr<Listener>> listeners;
int lastId = 0;
bool rootEndKnown = false;
std::atomic<bool> console = true;

void Restore(void*) {
  std::lock_guard lock(mutex);
  for (auto& listener : listeners) listener->removed = !listener->outlivesRoots;
  std::erase_if(listeners, [](auto& listener) { return listener->removed; });
  console = true;
  rootEndKnown = false;
}

void RestoreAtRootEnd() {
  if (rootEndKnown) return;
  detail::RequireRoot();
  detail::OnRootEnd(&Restore, nullptr);
  rootEndKnown = true;
}

void Print(const LogMessage& message) {
  static constexpr const char* marks[] = {"", "warning: ", "error: ", "assert: ", "exception: "};
  std::string line = marks[int(message.type)] + message.text + '\n';
  if (message.type >= LogType::Assert) line += message.stack;
  std::fwrite(line.data(), 1, line.size(), stderr);
}

void Deliver(const LogMessage& message) {
  std::lock_guard lock(mutex);
  if (console) Print(message);
  if (listeners.empty()) return;
  const auto current = listeners;  // a listener may add and remove others
  for (const auto& listener : current) {
    if (!listener->removed) listener->call(message);
  }
}

}  // namespace

void Log(std::string_view text) { Log(LogType::Plain, text); }
void LogWarning(std::string_view text) { Log(LogType::Warning, text); }
void LogError(std::string_view text) { Log(LogType::Error, text); }
void LogAssert(std::string_view text) { Log(LogType::Assert, text); }

void Log(LogType type, std::string_view text) {
  Deliver({type, std::string(text), type >= LogType::Error ? CallStack(2) : std::string()});
}

std::string ExceptionText(const std::exception& error) {
  std::string text = ShortName(typeid(error)) + ": " + error.what();
  try {
    std::rethrow_if_nested(error);
  } catch (const std::exception& cause) {
    text += "; caused by " + ExceptionText(cause);
  } catch (...) {
  }
  return text;
}

void LogException(const std::exception& error, std::string_view where) {
  Deliver({LogType::Exception, ExceptionText(error), std::string(where) + '\n' + CallStack()});
}

int AddLogListener(std::function<void(const LogMessage&)> call) {
  std::lock_guard lock(mutex);
  RestoreAtRootEnd();
  listeners.push_back(std::make_shared<Listener>(Listener{++lastId, std::move(call)}));
  return lastId;
}

LogWatch::LogWatch(std::function<void(const LogMessage&)> listener) {
  std::lock_guard lock(mutex);
  id_ = ++lastId;
  listeners.push_back(std::make_shared<Listener>(Listener{id_, std::move(listener), true}));
}

void RemoveLogListener(int id) {
  std::lock_guard lock(mutex);
  std::erase_if(listeners, [id](auto& listener) { return listener->id == id && (listener->removed = true); });
}

void SetConsoleLog(bool on) {
  std::lock_guard lock(mutex);
  RestoreAtRootEnd();
  console = on;
}
bool ConsoleLog() { return console; }

static std::string NameOfCall(void* call) {
  Dl_info info{};
  const bool found = dladdr(call, &info) != 0;
  if (found && info.dli_sname) return ReadableSymbol(info.dli_sname);
  // A function that isn't exported: its place in the file serves addr2line.
  const size_t offset = size_t(call) - size_t(info.dli_fbase);
  char place[32];
  std::snprintf(place, sizeof place, "+0x%zx", offset);
  return (found && info.dli_fname ? info.dli_fname : "?") + std::string(place);
}

std::string CallStack(int skip) {
  // Finding a name looks through all of the program's: a stack would take half a frame, and most share their outer
  // calls.
  static std::mutex namesMutex;
  static std::unordered_map<void*, std::string> names;
  void* calls[64];
  const int count = backtrace(calls, int(std::size(calls)));
  std::string stack;
  std::lock_guard lock(namesMutex);
  for (int i = skip; i < count; ++i) {
    auto [name, fresh] = names.try_emplace(calls[i]);
    if (fresh) name->second = NameOfCall(calls[i]);
    stack += name->second + '\n';
  }
  return stack;
}

}  // namespace engine
