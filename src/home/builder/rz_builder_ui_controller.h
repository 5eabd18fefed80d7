#pragma once
#include <string>
#include <vector>

#include "engine/geometry/math.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Camera;
class Sprite;
class Text;
class Value;
}  // namespace engine

namespace game {

class GameActionButton;
class RZBuilderEndingController;
class RZBuilderFinishFXController;
class RZBuilderLockInfo;
class RZUpgradeBtnItemController;
struct RZAttractionData;

// The builder's screen: balances, the score multiplier, a button at each attraction that can be mended, and what is
// said about locked, whole and newly opened worlds.
class RZBuilderUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void InitData(engine::Camera& worldCamera);  // as the screen is when the player arrives
  void RefreshScoreText();
  void ShowCloseBtn(bool show);  // and the shop's

  // --- the attractions of the selected world ---
  void RefreshUpgradeBtnPosition();  // makes the buttons anew and lets them pop in
  void RefreshUpgradeEixtAnimation();
  void MoveUpgradeButtons(engine::Vec3 worldPlace);          // along with their world
  void PlayScoreMoveEffect(int attractionIndex, int level);  // a star flies from there to the multiplier

  // --- worlds ---
  void LockPage();  // covers a world that can't be mended yet
  void HideLockPage();
  void LockPageTextState(bool on);
  void ShowLockedWorld(const std::string& name, const std::string& lockText);
  void ShowUnlockedWorld(int worldIndex);
  void HideLockWorldPageState();
  void ShowWorldFinished(const std::string& name);  // confetti and banner
  void HideWorldFinished();
  void SetFinishEffect(bool intro);
  void StartInvokeMoveAuto();  // on to the next world, after the banner has been read
  bool IsAboutToMoveOn() { return IsInvoking(&RZBuilderUIController::MoveOn); }
  void FirstWorldFinishGuide();  // sends the player to the hub, to learn how worlds are changed there

  void PlayBuilderUpgradeAudio() { BuilderUpgrade.Play(); }
  void PlayBuildFinishEffectSound() { BuildFinishEffectSound.Play(); }
  void PlayLockFlySound() { BuildUnlockSound.Play(); }

 private:
  void OnItemChanged(const engine::Value&);
  void AddUpgradeButton(const RZAttractionData& attraction, int attractionWithVideo);
  void ShowWhatIsPayable();
  void PlaceOver(engine::SceneObject& widget, engine::Vec3 scenePoint) const;
  engine::Routine PopButtonsIn(bool afterRepair);
  engine::Routine PopButtonsOut();
  engine::Routine ShowGuide();
  void MoveOn();

  engine::Ref<GameActionButton> CloseBtn, ScrollBg, ShopBtn, BuildGuideCloseBtn;
  engine::Ref<RZUpgradeBtnItemController> UpgradeBtnItem;  // the one that the others are copies of
  engine::Ref<engine::Text> ScoreText, CoinsText, JadeText;
  engine::Ref<sequencing::PloverSequence> SeqFlyEffect;
  engine::Ref<engine::SceneObject> StartMovePos, StartMoveEffect;
  engine::Ref<engine::Sprite> GrayBtnBg;
  engine::Ref<engine::SceneObject> LoadMask, LockPageGameobject, FinishFVXGameobject, BuildGuideObj, BuildGuideTxts;
  engine::Ref<RZBuilderLockInfo> LockWorldInfo;
  engine::Ref<RZBuilderEndingController> buildingEndController;
  engine::Ref<RZBuilderFinishFXController> FinishEffectController;
  AudioEventObject BuilderUpgrade, BuildFinishEffectSound, BuildUnlockSound;

  std::vector<engine::Ref<RZUpgradeBtnItemController>> RZUpgradeBtnControllers;
  engine::Ref<engine::Camera> worldCamera_;
  engine::RoutineHandle popping_;
  bool hasMended_ = false;     // a repair has just been shown
  engine::Vec2 placedFor_{0};  // the screen's size when the buttons were last put in place
};

}  // namespace game
