#pragma once
#include "shell/states/scene_controller.h"

namespace engine {
class StatePlayer;
}

namespace game {

class CharacterInstance;

// The scene behind the result of a run or a level: it borrows the hero, lets him cheer, and gives him back.
class GameOverController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void OnUpdate() override;

  void Init(bool videoAvailable, bool isSpecialEvent);
  void OnExit();
  void ScaleCharacterParent(float space);  // to the height that a screen leaves him, in units of the world
  void TryToShowVideoBox();
  void HideVideoBox();

 private:
  void PlayIntroAnim();

  engine::Ref<engine::SceneObject> CharacterParent, DefaultGameOverBackground, VideoBox;
  engine::Ref<engine::StatePlayer> VideoBoxAnimator;
  float MinCharacterSpace = 2;     // in which he would vanish
  float MaxCharacterSpace = 5.4f;  // in which he has his whole size
  float MaxScale = 1;

  engine::Ref<CharacterInstance> Character;  // while he is borrowed
  engine::Ref<engine::SceneObject> PreviousCharacterParent;
  engine::Vec3 PreviousCharacterPosition{0};
  bool VideoAvailable = false;
};

}  // namespace game
