#pragma once
// Plays a session from a text, one command a line, and says whether every line held. ARCHITECTURE.md lists the
// commands.
#include <functional>
#include <string>
#include <vector>

#include "app/player.h"
#include "app/scripting/game_commands.h"
#include "app/scripting/session.h"
#include "engine/platform/log.h"

namespace game {

struct ScriptOptions {
  std::string file, pictures;
  int framesPerSecond = 60;
  size_t firstLine = 0;    // where to go on after a kill
  std::string resumeFile;  // tells the next process where that is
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
  void Kill();
  void Picture(const std::string& name);

  Session& session_;
  ScriptOptions options_;
  Player player_;
  GameCommands game_;
  size_t line_ = 0;
  std::vector<std::string> log_, allowed_;
  std::string error_;  // the first one that nobody allowed
  int listener_ = 0;
};

}  // namespace game
