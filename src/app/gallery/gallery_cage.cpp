// The effects that a boss's scene has for an opened cage, for the gallery: no fight plays them.
#include "engine/objects/scene_object.h"
#include "runner/boss/boss_fight_scene.h"
#include "runner/character/fc_character_controller.h"

namespace game {

// Opens the cage and transforms hero and friend, over and over.
class GalleryCage : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    f("Scene", scene_)("Hero", hero_)("Friend", friend_)("Color", color_);
  }
  void FirstFrame() override {
    scene_->LinkCharactersToVFX(*hero_, *friend_);
    StartRoutine(Play());
  }
  void LateTick() override { scene_->OnLateUpdate(); }

 private:
  engine::Routine Play() {
    constexpr float kClosed = 1, kUntilHeLands = 1.3f, kFree = 0.9f, kTransformation = 3;  // seconds
    for (;;) {
      scene_->EnableRoadTransitionBackgroundVFX(true);
      co_await engine::Seconds{kClosed};
      scene_->PlayCageOpenVFX(CharacterType::Pimmi);
      co_await engine::Seconds{kUntilHeLands};
      scene_->PlayJumpDirt(friend_->Node());
      co_await engine::Seconds{kFree};
      scene_->PlayTransformationVFX(color_);
      co_await engine::Seconds{kTransformation};
    }
  }

  engine::Ref<BossFightScene> scene_;
  engine::Ref<FCCharacterController> hero_, friend_;
  engine::Color color_ = engine::kWhite;
};
CLASS(GalleryCage).MustBind();

}  // namespace game
