#pragma once
// Plays a session from a text, one command a line, and says whether every line held. An error in the log fails it, from
// the making of the session to its end, unless the script allowed it. The commands stand in script_commands.cpp, the
// conditions in script_conditions.cpp; tests/scenarios/README.md lists both.
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "app/player.h"
#include "app/scripting/script_words.h"
#include "app/scripting/session.h"
#include "engine/platform/desk_device.h"
#include "engine/platform/log_watch.h"

namespace game {

struct ScriptOptions {
  SessionOptions session;
  std::string pictures;  // a folder; without one none are drawn
  int framesPerSecond = 60;
  size_t linesDone = 0;    // by the processes that were killed before this one
  std::string resumeFile;  // tells the next process where to go on
};

// The answer to a condition.
struct Finding {
  bool holds;
  std::string found;  // what is there, in words for the script's author
};

class Script {
 public:
  explicit Script(ScriptOptions options);
  // Nothing when every line held; else "LINE NUMBER: the line" of the first that failed, and below it the reason.
  std::optional<std::string> Run(const std::string& text);

  // What commands and conditions work with. Whatever can't be done throws, and so fails the line.
  Session& Running() { return *session_; }
  static engine::DeskDevice& Desk() { return dynamic_cast<engine::DeskDevice&>(engine::Device::Current()); }
  Player player;
  int FramesIn(double seconds) const { return int(seconds * options_.framesPerSecond + 0.5); }
  void Step();
  void Allow(const std::string& text) { allowed_.push_back(text); }
  void Restart();
  void Kill();
  void Picture(const std::string& name);
  void Film(const std::string& name) {  // "" ends it
    film_ = name;
    filmed_ = 0;
  }
  bool Logged(const std::string& text);
  Finding HappenedNext(const std::string& event);

 private:
  void Step(const std::string& picture);  // drawn into that file; "" draws nothing
  void Hear(const engine::LogMessage& message);
  void FailOnErrors();
  void ListenForEvents();

  ScriptOptions options_;
  size_t line_ = 0;
  std::mutex logLock_;  // for the next two: any thread may log
  std::vector<std::string> log_;
  std::vector<std::string> errors_;  // those that weren't judged yet
  std::vector<std::string> allowed_;
  std::string film_;                 // whose pictures are being taken
  int filmed_ = 0;                   // steps since it began
  std::vector<int> eventIds_;        // all events that the script's conditions name
  std::vector<std::string> events_;  // "-10093 Home", as they came
  size_t nextEvent_ = 0;             // those before it were asked for already
  engine::LogWatch watch_;
  std::unique_ptr<Session> session_;
};

void DoCommand(Script& script, const Words& words);
Finding CheckCondition(Script& script, const Words& words);

// Calls the first row of a table whose form fits the words. Without one it throws, and names the forms that begin
// alike.
template <class Row, size_t count>
auto CallRow(const Row (&rows)[count], Script& script, const Words& words) {
  std::string expected;
  for (const Row& row : rows) {
    if (auto arguments = ScriptArguments::Match(row.form, words)) return row.call(script, *arguments);
    if (SplitWords(row.form).front() == words.front()) expected += " `" + std::string(row.form) + "`";
  }
  throw std::invalid_argument(expected.empty() ? "scripts know no " + words.front() : "expected" + expected);
}

}  // namespace game
