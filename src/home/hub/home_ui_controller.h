#pragma once

#include "engine/geometry/math.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class CanvasGroup;
class StatePlayer;
class Text;
}  // namespace engine

namespace game {

class CharacterInstance;
class CurMainMissionTipAnim;
class FCCharacterController;
class GameActionButton;
class HomeGoBtnAnim;
class HomeUIBtnMainMissionController;
class HomeUIBtnSpecialEventController;
enum class UnlockSys : int;

// The hub's screen. Which buttons it has depends on how far the guide has led the player.
class HomeUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void OnDisable() override;

  void Init();
  void RefreshBtns();
  void ShowHomeUI(bool enable);  // whether the controls can be used
  void TryShowTutorialAndMainUi(bool tutorialAllowed);
  void Hide();
  void EnableUi(bool enable);
  void UnlockBtn(UnlockSys system);  // turns its button to the player with a flourish, the first time
  void SetMainMissionAnim();         // each frame: after a while without input, the mission's tip shows

  // Until the player has swiped to the second world, nothing else can be done.
  void ShowChangeWorldGuide();
  void CanClickHomeUIBtns(bool canClick);

  void SetCharacter(CharacterInstance& character);
  void UnsetCharacter(bool hide);  // he goes back to where he was before

  engine::Ref<GameActionButton> ScrollBg;  // behind everything; takes the swipes

 private:
  GameActionButton* ButtonOf(UnlockSys system) const;
  void SetUpTestButtons();
  void OnTablesLoaded(const engine::Value&);
  void RefreshMissionTip();
  void CheckPlayTime(float);
  void ShowDots(float = 0);
  void ShowSwipeHand();

  engine::Ref<GameActionButton> BtnMap, BtnBox, BtnSkin, GoButton, MoreButton, MainMissionButton, SpecialEventButton;
  engine::Ref<GameActionButton> BtnLeft, BtnRight, BtnSetting, BtnShop, BtnLevels;
  engine::Ref<engine::SceneObject> BuilderRedPos, BoxRedPos, LevelsRedPos;
  engine::Ref<engine::CanvasGroup> UIGroup;
  engine::Ref<HomeUIBtnMainMissionController> mainMissionController;
  engine::Ref<HomeUIBtnSpecialEventController> specialEventController;
  AudioEventObject UnlockAudio;
  engine::Ref<HomeGoBtnAnim> homeGoBtnAnim;
  engine::Ref<CurMainMissionTipAnim> CurMainMissionTips;
  engine::Ref<engine::Text> CurMainMissionTipsText;
  engine::Ref<engine::SceneObject> BuildGuide;
  engine::Ref<engine::StatePlayer> GuideEffectShouyindao;  // the hand that shows the swipe
  engine::Ref<engine::SceneObject> TestButtons;

  engine::Ref<FCCharacterController> characterController;
  engine::Ref<engine::SceneObject> PreviousCharacterParent;
  engine::Vec3 PreviousCharacterPosition{0};
  engine::Quat PreviousCharacterGraphicsRotation = engine::kNoRotation;
  bool IsUiShown = false;
  bool noInput = false;   // the tip waits for its time
  float noInputTime = 0;  // seconds left
};

}  // namespace game
