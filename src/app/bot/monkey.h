#pragma once
// Plays without any sense, to find what breaks: taps whatever is on the screen, swipes, types, goes back, opens states
// that the hub doesn't lead to, sends the app to the background, moves the clock, restarts and kills the program, while
// the publisher's SDK answers late, twice, or not at all. The same seed does the same.
#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "app/bot/neighbours.h"
#include "app/bot/umpire.h"
#include "app/player.h"
#include "app/scripting/session.h"
#include "engine/geometry/random.h"
#include "engine/platform/log_watch.h"

namespace game {

struct MonkeyOptions {
  SessionOptions session;
  int seconds = 600;
  std::string pictures;    // a folder for the last picture of a session that fails; without one nothing is drawn
  std::string resumeFile;  // tells the process after a kill where to go on
};

class Monkey {
 public:
  explicit Monkey(MonkeyOptions options);
  // Nothing when all was well; else what was wrong, and below it what he did last.
  std::optional<std::string> Play();
  std::string Report() const { return umpire_.till.Report(); }  // what money and videos have paid

 private:
  void Begin();
  void Frame();
  void Frames(int count);
  void CheckThatScreensEnd();
  void FailOnErrors();
  void Act();
  void Tap();
  void Touch(engine::Vec2 from, engine::Vec2 to, int frames);
  void OpenState();
  bool IsRude() const { return options_.session.seed % 3 == 0; }  // nobody outside does what he is asked
  void MoveClock();
  void Rest();
  void Restart();
  void Die();
  void TakePicture();
  void Note(std::string deed);
  engine::Vec2 AnyPlace();

  MonkeyOptions options_;
  engine::Random luck_;
  Neighbours neighbours_{luck_, [this](std::string deed) { Note(std::move(deed)); }};
  Umpire umpire_;
  Player player_{[this] { Frame(); }};
  int frame_ = 0;       // of the whole session, over restarts and kills
  int lives_ = 0;       // processes before this one
  std::string record_;  // the stored record, which the first start has to find
  bool diesAtSave_ = false;

  std::string state_;
  int64_t score_ = 0;
  int framesInState_ = 0;
  std::deque<std::string> diary_;
  std::string errors_;
  engine::LogWatch watch_;
  std::unique_ptr<Session> session_;
};

}  // namespace game
