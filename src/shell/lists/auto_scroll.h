#pragma once
#include "engine/objects/component.h"

namespace engine {
class UiRect;
}

namespace game {

// Lets the list beside it run from its end back to its beginning. Its screen calls Init, and OnUpdate in each frame.
// No screen of this edition has it.
class AutoScroll : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void OnUpdate();
  void Move();
  void EnableScrolling(bool enable) { ScrollingEnabled = enable; }

  float scrollSpeed = 2;  // world units a second
  float minScroll = 0;    // the content's anchored height at which it stops
  bool ScrollingEnabled = false;

 private:
  engine::Ref<engine::UiRect> contenUiRect;
};

}  // namespace game
