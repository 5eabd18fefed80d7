#pragma once
// Small components around animations and particles within the interface.
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class StatePlayer;
}

namespace game {

// Plays the states of the player beside it by their names.
class UIAnimationComponent : public engine::Component {
 public:
  void Play(const std::string& stateName);
  bool IsAniEnd(std::string_view stateName) const;  // it is in that state, and past the end of its clip
};

// Shrinks the particles below it on screens narrower than those they were made for.
class UIParticleScale : public engine::Component {
 public:
  void StartUp() override;
  void FirstFrame() override;

 private:
  struct ScaleData {
    engine::Ref<engine::SceneObject> transform;
    engine::Vec3 beginScale{1};
  };
  std::vector<ScaleData> scaleDatas;
};

// The curtain with which a window opens and closes (@widgets/curtain). It is hidden until it is asked for.
class StartAniController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetOpenWindow();
  void SetCloseWindow(engine::Delegate<void()> onFinished);
  void animEventOnCloseFinish();  // called by the closing clip

 private:
  void Play(const std::string& state);

  engine::Ref<engine::StatePlayer> animator;
  engine::Delegate<void()> onClose;
  bool askedFor_ = false;
};

// On a button of the hub, which shakes off its lock while its player's "jiesuo" is set. Afterwards it stays upright.
class UnlockSysEvent : public engine::Component {
 public:
  void StartUp() override;
  void FrameTick() override;
  void UnlockSys();  // called by the clip at its end

  bool isAnimFinish = false;

 private:
  engine::Ref<engine::StatePlayer> anim;
};

}  // namespace game
