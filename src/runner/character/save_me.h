#pragma once
#include <optional>

#include "runner/character/lock.h"

namespace game {

class CharacterPathKinematics;
enum class CrashMode : int;

// The hero gets up again after a crash, and nothing hurts him meanwhile. He runs on at once, except on or just before
// rooftops: there he stands until he is up.
class SaveMe {
 public:
  explicit SaveMe(CharacterPathKinematics& hero) : hero_(hero) {}
  void Begin(CrashMode crash);
  void End();
  void Reset();
  bool IsInProgress() const { return inProgress_; }
  bool CanMove() const { return canMove_; }
  void WinLater(bool level) { won_ = level; }  // a level or an event: the run ends when he is up

 private:
  CharacterPathKinematics& hero_;
  bool inProgress_ = false, canMove_ = true;
  std::optional<bool> won_;
  Lock stands_, noSwipes_;
};

}  // namespace game
