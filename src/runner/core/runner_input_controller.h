#pragma once
#include "runner/character/enums.h"
#include "runner/character/lock.h"
#include "shell/touch/main_touch_controller.h"

namespace game {

class CharacterPathKinematics;

// Turns the player's finger into the hero's moves. A swipe counts while the finger still moves, as soon as it has come
// far enough in one direction; a finger that pauses or turns begins another one. The arrow keys and W, A, S, D do the
// same.
class RunnerInputController : public TouchController {
 public:
  void Describe(engine::Fields&) override;
  void Init(MainTouchController& touches);
  bool HandleTouch(const TouchWrapper& touch) override;
  void OnUpdate() override;
  void OnDisable() override;
  void EnableInput(bool enabled);  // off, it also forgets the moves that wait
  void DisableWhile(Lock& lock);   // off as long as that is held
  bool IsInputEnabled() const { return InputEnabled; }
  void SetSwipeSwipeSettings(bool special);  // special: every swipe is one up or down, until this is switched off

  bool CanReciveSwipe = true;              // else only the listener hears of them
  engine::Delegate<void(int)> SwipeIndex;  // 1 up, 2 down, 3 left, 4 right

 private:
  bool TouchedToMove(const TouchWrapper& touch, bool whileMoving);
  void Swipe(MoveActions move, bool canQueue);
  void Reset();

  engine::Ref<CharacterPathKinematics> characterPathKinematics;
  float MinDistance = 0.11f, MinDragDistVertical = 1.5f, MinDragDistHorizontal = 2;  // inches, and multiples of them
  float SlowSpeed = 1.32f;                                              // inches a second; a slower finger pauses
  float MaxSlowTime = 0.03f;                                            // seconds until the swipe begins anew
  float UsableVerticalAxisAngle = 75, UsableHorizontalAxisAngle = 105;  // degrees that each direction takes

  TouchWrapper start_;         // where the swipe began
  TouchWrapper PreviousTouch;  // the last touch event
  int finger_ = -1;            // the finger that began the swipe; -1: none
  float Dpi = 50;  // pixels of the picture for an inch of the window; quality and window may change during a run
  float PreviousDistanceFromSaved = 0, slowTime_ = 0;
  bool CanQueue = false, MoveHandled = false;
  Lockable InputEnabled{true};
  int64_t keysFrame_ = -1;  // asked twice a frame, keys count once
};

}  // namespace game
