#include "runner/hud/game_over_controller.h"

#include "engine/clips/state_player.h"
#include "engine/drawing/texture.h"
#include "engine/interface/sprite.h"
#include "engine/interface/sprite_renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/layout/aspect_ratio.h"
#include "shell/main.h"

namespace game {

CLASS(GameOverController).MustBind();

GameOverController::GameOverController() = default;
GameOverController::~GameOverController() = default;

void GameOverController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("AspectRatioMove", aspectRatioMove);
  f("CharacterParent", CharacterParent)("DefaultGameOverBackground", DefaultGameOverBackground);
  f("img_Bg", img_Bg);
  f.Optional("VideoBox", VideoBox).Optional("VideoBoxAnimator", VideoBoxAnimator);
  f("MinCharacterSpace", MinCharacterSpace)("MaxCharacterSpace", MaxCharacterSpace)("MaxScale", MaxScale);
}

void GameOverController::Init(bool videoAvailable, bool isSpecialEvent, Mood mood) {
  auto& selected = Main::Instance().characterManager->SelectedCharacter;
  if (!selected) return;
  engine::SceneObject& figure = selected->characterController->Node();
  if (!PreviousCharacterParent) {
    PreviousCharacterParent = figure.Parent();
    PreviousCharacterPosition = figure.Position();
  }
  figure.SetParent(CharacterParent.Get(), false);
  figure.SetLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  DefaultGameOverBackground->SetActive(!isSpecialEvent && !picture_);
  VideoAvailable = videoAvailable;
  PlayIntroAnim(mood);
}

void GameOverController::PlayIntroAnim(Mood mood) {
  CharacterInstance& hero = Hero();
  Characters().SetCharacterActive(hero, true);
  hero.characterController->Node().SetActive(true);
  Main::Instance().rtCharacterMgr->SetASMState(true);
  hero.mainCharacterAnimationController->SetAnimationIntroAnimationIndex(int(mood));
  hero.mainCharacterAnimationController->SetAnimationAction(CharacterAction::GameOver);
}

void GameOverController::OnUpdate() {
  SceneController::OnUpdate();
  if (PreviousCharacterParent) Characters().OnUpdate(engine::Time::Delta());
}

// In each frame, for the player may give the window another shape.
void GameOverController::OnLateUpdate() { aspectRatioMove->OnAwake(); }

void GameOverController::OnExit() {
  if (!PreviousCharacterParent) return;
  engine::SceneObject& figure = Hero().characterController->Node();
  figure.SetParent(std::exchange(PreviousCharacterParent, nullptr).Get(), false);
  figure.SetPosition(PreviousCharacterPosition);
}

void GameOverController::ScaleCharacterParent(float space) {
  const float scale = (space - MinCharacterSpace) / (MaxCharacterSpace - MinCharacterSpace);
  CharacterParent->SetLocalScale(engine::Vec3(std::clamp(scale, 0.0f, MaxScale)));
}

void GameOverController::ShowPicture(std::unique_ptr<engine::Texture> picture) {
  constexpr float kUnitsInScene = 100;  // of the interface, in one of the scene
  const engine::Rect whole{0, 0, float(picture->Width()), float(picture->Height())};
  picture_ = std::move(picture);
  pictureSprite_ = std::make_unique<engine::Sprite>();
  pictureSprite_->SetUp(*picture_, whole, engine::Vec4(0), whole.height / kUnitsInScene);
  img_Bg->SetSprite(*pictureSprite_);
  img_Bg->Node().SetActive(true);
  DefaultGameOverBackground->SetActive(false);
}

void GameOverController::TryToShowVideoBox() {
  if (!VideoAvailable || !VideoBox) return;
  VideoBox->SetActive(true);
  if (VideoBoxAnimator) VideoBoxAnimator->SetTrigger("GameOver");
}

void GameOverController::HideVideoBox() {
  if (VideoBox) VideoBox->SetActive(false);
}

}  // namespace game
