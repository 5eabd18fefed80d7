#pragma once
// One run of the program: the engine's world, the picture, sound and input around the game. It can be ended and started
// again on the same folders.
#include <memory>
#include <string>

#include "engine/objects/world.h"
#include "engine/platform/date_time.h"

namespace engine {
struct LogMessage;
}

namespace game {

bool IsFault(const engine::LogMessage&);  // an error line, but for those that only report

struct SessionOptions {
  std::string store;  // a folder; the cache lies in it
  uint64_t seed = 1;
  engine::Vec2i size{540, 960};
  bool draw = true;
  std::string sound;     // a WAV file to record to; it begins anew with a restart
  bool stepped = false;  // the wall clock and the sound move with the frames alone, so the session repeats
  engine::DateTime start = engine::DateTime::Of(2026, 1, 5, 12);  // of the stepped clock, in UTC+8
};

class Session {
 public:
  static constexpr double kStep = 1 / 60.0;  // seconds of a frame when nobody watches

  explicit Session(const SessionOptions& options);
  ~Session();

  void Frame(double seconds);
  void HandleWindow();  // what the system reports: input, size, pause, closing
  bool Over() const { return world_->Quitting(); }
  void Restart();                         // ends properly and starts anew on the same store
  bool ShowScene(std::string_view path);  // in place of the game; false when there is none
  void SetPaused(bool paused);            // in the background no frames run
  void MoveClock(double seconds) { clock_.Advance(seconds); }
  engine::DateTime ClockTime() const;  // local
  engine::World& World() { return *world_; }

 private:
  void Open();  // the world and what it draws into
  void End();
  void HandleWindow(int change);
  SessionOptions options_;
  engine::SteppedClock clock_;
  std::unique_ptr<engine::World> world_;
};

}  // namespace game
