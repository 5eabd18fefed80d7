#pragma once
// Plays a session from a text, one command a line, and says whether every line held. ARCHITECTURE.md lists the commands.
#include <functional>
#include <string>
#include <vector>

#include "app/player.h"
#include "app/session.h"
#include "engine/log.h"

namespace game {

struct ScriptOptions {
  std::string file, pictures;
  int framesPerSecond = 60;
  size_t firstLine = 0;     // where to go on after a kill
  std::string resumeFile;   // tells the next process where that is
};

class Script {
 public:
  Script(Session& session, ScriptOptions options);
  ~Script();
  bool Run();  // false at the first line that fails, which is printed

 private:
  class Failed;
  using Words = std::vector<std::string>;
  void Do(const Words& words);
  void Steps(double seconds);
  void Step();
  void Wait(const Words& words);
  void Expect(const Words& words);
  bool Holds(const Words& condition, std::string* found);  // `found` receives what is there instead
  bool HappenedNext(const std::string& event, std::string* found);
  void ListenForEvents();
  void SetRecord(const std::string& field, const std::string& value);
  void Kill();
  void Picture(const std::string& name);

  Session& session_;
  Player player_;
  ScriptOptions options_;
  size_t line_ = 0;
  std::vector<std::string> log_, allowed_;
  std::string error_;  // the first one that nobody allowed
  std::vector<int> eventIds_;        // those that the script asks for
  std::vector<std::string> events_;  // "-10093 Home", as they came
  size_t nextEvent_ = 0;             // those before it were asked for already
  int listener_ = 0;
};

}  // namespace game
