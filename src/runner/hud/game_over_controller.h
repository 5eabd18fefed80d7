#pragma once
#include "shell/states/scene_controller.h"

namespace engine {
class Sprite;
class SpriteRenderer;
class StatePlayer;
class Texture;
}  // namespace engine

namespace game {

class AspectRatioMove;

// The scene behind the result of a run or a level: it borrows the hero, lets him cheer or sulk, and gives him back.
class GameOverController : public SceneController {
 public:
  GameOverController();
  ~GameOverController() override;
  void Describe(engine::Fields&) override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  // How the hero takes it; the machine of his clips knows these numbers.
  enum class Mood { Cheerful, Lost, Won };
  void Init(bool videoAvailable, bool isSpecialEvent, Mood mood = Mood::Cheerful);
  void OnExit();
  void ScaleCharacterParent(float space);  // to the height that a screen leaves him, in units of the world
  void ShowPicture(std::unique_ptr<engine::Texture> picture);  // behind the hero, in place of the sunburst
  void TryToShowVideoBox();
  void HideVideoBox();

 private:
  void PlayIntroAnim(Mood mood);

  engine::Ref<AspectRatioMove> aspectRatioMove;  // keeps the hero above the result
  engine::Ref<engine::SceneObject> CharacterParent, DefaultGameOverBackground, VideoBox;
  engine::Ref<engine::SpriteRenderer> img_Bg;  // its node's scale is the picture's height
  engine::Ref<engine::StatePlayer> VideoBoxAnimator;
  float MinCharacterSpace = 2;     // in which he would vanish
  float MaxCharacterSpace = 5.4f;  // in which he has his whole size
  float MaxScale = 1;

  engine::Ref<engine::SceneObject> PreviousCharacterParent;  // while the hero is here; a skin may make him anew
  engine::Vec3 PreviousCharacterPosition{0};
  bool VideoAvailable = false;
  std::unique_ptr<engine::Texture> picture_;
  std::unique_ptr<engine::Sprite> pictureSprite_;
};

}  // namespace game
