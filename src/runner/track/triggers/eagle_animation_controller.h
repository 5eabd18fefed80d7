#pragma once
#include "engine/objects/component.h"

namespace engine {
class ClipAnimation;
}

namespace game {

ENUM(EagleAniType, KiteIdle, KiteStart, RunLoop1, Forward, Intro, IntroL, IntroR, Out, Outro1, Outro2, Left, Right,
     Upgrade)

// The eagle that carries a kite. It is seen while one of its clips plays.
class EagleAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;
  void SetEagleActive(bool active);
  void Play(EagleAniType type);     // after those that play, and it is seen at once
  void addPlay(EagleAniType type);  // the same without showing it
  void PlayImmediality(EagleAniType type);
  void StopAll();

 private:
  engine::Ref<engine::ClipAnimation> eagleAnimation;
  engine::Ref<engine::SceneObject> eagleObject;
};

}  // namespace game
