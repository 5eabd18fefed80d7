#pragma once
#include <memory>

#include "engine/objects/routine.h"
#include "runner/boss/qte_data.h"
#include "runner/character/enums.h"
#include "runner/hud/guide_fun.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Camera;
class Image;
class Slider;
class StatePlayer;
class Text;
class Texture;
}  // namespace engine

namespace game {

class CharacterHpBarController;
class CoinsPrefabPoolController;
class ComboSetter;
class GameActionButton;
class MountSkillManager;
class ProgressBarController;
class QTEATTACKCtrl;
class RunnerComboController;
class RunnerController;
class RunnerSpecialEventUIController;
class RunnerStateData;
class ScorePanelController;

// What the player sees over a run: score and counters, pause and fever, a boss's health, the guide's arrows. It also
// reads the taps and swipes of a boss's quick-time windows. The run state owns it, and the run calls into it.
//
//   runner_ui_controller.cpp      counters, buttons, the boss's bar, guides
//   runner_ui_controller_qte.cpp  quick-time windows
class RunnerUIController : public OffsetedUIController {
 public:
  enum class State { Runner, NoUI, BossQTE, Gadget };

  RunnerUIController();
  ~RunnerUIController() override;
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;

  void Init(RunnerStateData& data, RunnerController& run, bool isSpecialEvent);  // a run begins
  void OnExit();                                                                 // for a full screen or a save-me offer
  void OnEndRun();
  bool CanReciveBackAction() const { return canReciveBackAction_; }  // not in the first seconds
  void ShowPauseButton(bool show);

  // --- counters ---
  void UpdateCoinCurrency();
  void UpdateRaccoonCurrency();
  void IncreaseMultiplier();
  void TryShowBoostsUI();
  void TriggerHeadStartClose();

  // --- the hero's health; without any there is no bar ---
  void InitHpBarProgress(int maximum);  // full
  void RefreshHpBarProgress(int maximum);
  void SetHpBarProgress(int value);

  // --- the boss; only endless runs show his bar ---
  void ShowBossHPBar(const std::string& iconName);
  void HideBossHPBar();
  void SetBossHPBarProgress(float currHealth, float maxHealth);
  void SetBossFightLeftTime(int leftTime);  // seconds
  void SetState(State state);
  void SetStateWithDelay(State state, float delay);

  // --- fever ---
  void SetFeverProgressBarValue(int energy, int maximum);
  void ActiveFeverUI();  // the badge counts a fallen enemy, and goes half a second later
  void InactiveFeverUI();

  // --- guides and hints ---
  void ShowGuide(GuideFun pos, float backdrop);  // how opaque the backdrop is
  void HideGuide();
  void ShowFirstRaccoonHits();
  void PlayNandutishengUIEF();  // the run becomes faster
  void SetFreezeState(bool on);

  // --- the end of a run, and what sequences call on the way ---
  void RunGameOver();  // after the hero's celebration
  void GoToGameOverScreen();
  void PlayFadeIn();
  void PlayFadeOut();
  void PlayEffectSmoke();
  void StartLerpToPause();
  void CaptureCamera();  // into DegeatTexture

  // --- quick-time windows ---
  void InitBossFightQteSlider(const QTEData& window);
  void PauseQTE() { QTEActive = false; }
  void ResumeQTE() { QTEActive = IsQTEProcess; }
  void QTEClickProccess();          // one step of a window that is decided by its bar
  void ResetPlayNextAtkAnimFlag();  // the figures wait, slowed down, for the next swipe
  void ShowGoldRewardTip();
  void HideGoldRewardTip();
  void ShowQteAtkHUD(SwipeDirection direction);  // the arrow of a swipe obstacle
  void HideQteAtkHUD();
  void SetASMSpeedDown(float scale);  // of the hero's and the boss's clips
  void resumeASMSpeed() { SetASMSpeedDown(1); }

  // --- moments of a run for which this display shows nothing ---
  void OnCrash() {}
  void SetCharacter(CharacterType) {}
  void PlayShowUIAnimation(bool /*afterHeadStart*/, bool /*instantly*/) {}
  void PlayHideUIAnimation() {}
  void TryHideBoostsUI() {}
  void EnableGadgetUI(bool /*enable*/) {}
  void UpdateGadgetProgressBar(float /*percentage*/, bool /*firstTime*/) {}
  void SetPowercoreTextValue() {}
  void PlayTutorialRewardSequence() {}
  void PlayPremiumBoxRewardSequence() {}

  engine::Ref<ComboSetter> comboSetter;
  engine::Ref<MountSkillManager> mountSkillManager;
  engine::Ref<RunnerSpecialEventUIController> runnerSpecialEventUIController;  // in runs of the special event
  std::unique_ptr<engine::Texture> DegeatTexture;  // lies behind the result of a lost level, when there is one
  float BoostsHideTimer = 0;                       // seconds of the run
  float HeadStartTimer = 0;                        // while it runs down the score rises to that of a head start
  float qteClickProccess = 50;                     // percent

 private:
  enum class SliceDirection { None, Left, Right };

  void AddOverlay(bool isSpecialEvent);
  void CanBackToGameover();
  void UpdateHeadStartScoreIncrease();
  void SetScorePanelData();
  void SetFeverUIState();
  void BreakOffFeverHint();
  void SampleLevelProgress();
  void FirstRaccoonHitsUI();
  void EndGame();
  engine::Routine SetStateWithDelayCoroutine(State state, float delay);
  engine::Routine IEGuideEffectShouyindao(const char* state);

  void UpdateQte();
  void CheckHit();
  void CountTap(engine::Vec2 position, bool pays);
  void CheckSlice();
  void CountValidSlice();
  void ShowCount();
  void ResetTouchState();
  void PlayQteAttack(int index);
  void PlayNextSlash();
  void HideTutorialSliceQte();
  void ForceEndQte();
  void CloseQte(bool success);
  int SliceReward() const;
  engine::Vec3 ToLocal(engine::Vec2 screen) const;

  engine::Ref<RunnerStateData> data_;
  engine::Ref<RunnerController> run_;
  engine::Ref<RunnerComboController> runnerComboController;
  engine::Ref<ScorePanelController> scorePanelController;
  engine::Ref<CharacterHpBarController> hpBar;
  engine::Ref<engine::SceneObject> specialEventOverlay_, mainMissionOverlay_;  // templates
  engine::Ref<GameActionButton> CloseButton, FeverButton;
  engine::Ref<engine::SceneObject> CommonTopUIPanel, img_score, FeverUIPanel, NandutishengAni, FirstRaccoonHits,
      FreezeImg;
  engine::Ref<engine::SceneObject> FeverReady, FeverHint;
  engine::Ref<engine::Image> imgFever, feverProgressBar, BossIcon, mGuideView;
  engine::Ref<engine::Text> GoldCollectCount, EnemyCount, lb_bossFightHealth, lb_bossFightLeftTime;
  engine::Ref<sequencing::PloverSequence> EnemyCountSequence;
  engine::Ref<ProgressBarController> pg_bossHp;
  engine::Ref<engine::SceneObject> mUpArrow, mDownArrow, mLeftArrow, mRightArrow;
  engine::Ref<engine::StatePlayer> GuideEffectShouyindao;                               // the hand that shows the swipe
  engine::RoutineHandle CurCoroutine;                                                   // which waits to show that hand
  float BoostsHideTime = 5, BoostsHideTimeSecondBoost = 5, HeadStartTotalTime = 1.45f;  // seconds
  int HeadStartScore = 1670;
  int shownGold_ = 0;
  float totalGameLevelDeltaTime = 0;  // since a level's progress was last looked at
  bool canReciveBackAction_ = false;
  bool feverHinted_ = false;  // since the fever was last full, and seen to its end

  engine::Ref<engine::Slider> BossFightQTEClickSlider;
  engine::Ref<engine::SceneObject> BossFightQTESlice;  // the badge
  engine::Ref<engine::SceneObject> SliceOBJ;           // follows the finger
  engine::Ref<engine::SceneObject> QteSliceTutorialObject, FXGoldCoinReward, RewardRaccoon, RewardCoin;
  engine::Ref<engine::Text> GoldRewardText;
  engine::Ref<QTEATTACKCtrl> qteAttackCtrl;
  engine::Ref<CoinsPrefabPoolController> CoinsUIPoolController;
  QTEData window_;                                          // the open one, or the last
  bool IsQTEProcess = false;                                // a window is open
  bool QTEActive = false;                                   // and not paused
  float qteTimerLeft = 0;                                   // seconds
  float qteSliceTutorialTime = 0;                           // seconds since the last swipe
  int QTECheckCount = 0;                                    // taps or swipes
  float CheckDistance = 15;                                 // pixels that a swipe must be longer than
  SliceDirection PreviousDirection = SliceDirection::None;  // of the last swipe that counted
  engine::Vec2 PreviousPosition{0};                         // from where a swipe is measured
  bool clickCounted_ = false;                               // for the first swipe of the held mouse, too
  bool canPlayNextAnim = false;
  int ATKIndex = 1;  // the next slash, 1 to 4
};

}  // namespace game
