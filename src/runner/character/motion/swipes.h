#pragma once
#include "engine/geometry/math.h"
#include "runner/character/enums.h"
#include "runner/core/non_reallocating_list.h"

namespace game {

class CharacterPathKinematics;

// Which of the player's moves the hero carries out: what the run and its tutorials let through, and what the guide
// waits for. One move waits at a time; a newer one replaces it.
class Swipes {
 public:
  static constexpr int All = 15;  // the filter that lets every move through

  explicit Swipes(CharacterPathKinematics& hero) : hero_(hero) {}
  void Queue(MoveActions move, bool evenWhileMoving);
  MoveActions Next();
  void Wait(MoveActions move) { next_ = move; }  // it can't begin yet
  void Clear() { next_ = MoveActions::None; }

  void Allow(int filter) { filter_ = pausedFilter_ = filter; }
  bool Allows(MoveActions move) const { return int(move) & filter_; }
  void Reset();
  void Pause();
  void Resume();

  void OnlyRecActions(MoveActions move, bool force);
  void SetGuide(bool on) { guided_ = on; }
  MoveActions Last() const { return last_; }

  engine::Vec3 GuidesPlace{0};  // for its report

 private:
  void QueueGuided(MoveActions move);

  CharacterPathKinematics& hero_;
  MoveActions next_ = MoveActions::None;
  MoveActions offered_ = MoveActions::None;  // the last one, whether or not it was let through
  int filter_ = All, pausedFilter_ = All;    // bits; what Resume restores
  bool paused_ = false;

  bool guided_ = false;                       // only the awaited move counts
  MoveActions awaited_ = MoveActions::None;   // by the guide
  MoveActions last_ = MoveActions::None;      // his last move, for half a second
  NonReallocatingList<double> forgetAt_{20};  // the engine's times at which that is forgotten
};

}  // namespace game
