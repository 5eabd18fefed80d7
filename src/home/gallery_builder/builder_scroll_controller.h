#pragma once
#include <optional>

#include "shell/touch/main_touch_controller.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

namespace attractions {
struct BuilderState;
}

// Moves the attraction builder's worlds, which hang below it one behind the other, until another one is shown. A swipe
// downwards brings the next. Its owner gives it its mainTouchController. Unused in this edition.
class BuilderScrollController : public TouchController {
 public:
  void Describe(engine::Fields&) override;
  void OnDestroy() override { SetTouchesEnabled(false); }
  void Init(int worldsCount, const attractions::BuilderState& state);

  int WorldIndex() const { return _WorldIndex; }  // during a scroll already the one that comes
  void SetWorldIndex(int index);                  // at once

  void SetTouchesEnabled(bool enable);
  void OnUiButtonDown() { IgnoreTouch = true; }
  bool HandleTouch(const TouchWrapper& touch) override;

  // The scroll to a world that is being unlocked has half the speed.
  struct Scroll {
    bool unlockWorld = false;         // slowly, and the world opens
    bool toCurrentWorldOnly = false;  // not beyond the world that is being built
    bool switchBuilderAudio = false;
  };
  bool TryScrollToNextWorld(bool forward, const Scroll& how);
  void TryScrollToCurrentWorld(bool unlockWorld, bool switchBuilderAudio);  // to unlock it: to the one before

  bool IsScrolling = false;

 private:
  void StartScrollingAnimation(int newWorldIndex, bool unlockWorld, bool switchBuilderAudio);
  void OnScrollEnd(sequencing::PloverSequence&);

  engine::Ref<sequencing::PloverSequence> BuilderScrollSequence;
  float ScrollDistance = 1;        // between two worlds
  float MinimumSwipeDistance = 0;  // pixels

  const attractions::BuilderState* State = nullptr;
  int _OldWorldIndex = 0, _WorldIndex = 0, MaxWorldIndex = 0;
  std::optional<float> StartPositionY;  // of a finger that is down
  bool TouchesEnabled = false;
  bool IgnoreTouch = false;  // it went down on a button
  bool IsUnlockWorld = false;
};

}  // namespace game
