#include "runner/hud/runner_ui_controller.h"

#include "characters/items/player_attribute_manager.h"
#include "characters/mounts/mount_skill_manager.h"
#include "data/config/text_tables.h"
#include "data/save/net_mgr.h"
#include "engine/clips/state_player.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/texture.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "progression/events/runner_special_event_ui_controller.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_main_mission_ui_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/character_hp_bar_controller.h"
#include "runner/hud/combo_setter.h"
#include "runner/hud/qte_attack_ctrl.h"
#include "runner/hud/runner_combo_controller.h"
#include "runner/hud/score_panel_controller.h"
#include "runner/powers/fever_manager.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "runner/powers/runner_skill_manager.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/images/ui_graphics.h"
#include "shell/main.h"
#include "shell/overlays/coins_prefab_pool_controller.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(RunnerUIController).MustBind();

BIND_MEMBERS(RunnerUIController)
    .Call<&RunnerUIController::IncreaseMultiplier>("IncreaseMultiplier")
    .Call<&RunnerUIController::GoToGameOverScreen>("GoToGameOverScreen")
    .Call<&RunnerUIController::PlayFadeIn>("PlayFadeIn")
    .Call<&RunnerUIController::PlayFadeOut>("PlayFadeOut")
    .Call<&RunnerUIController::StartLerpToPause>("StartLerpToPause")
    .Call<&RunnerUIController::UpdateRaccoonCurrency>("UpdateRaccoonCurrency")
    .Call<&RunnerUIController::SetPowercoreTextValue>("SetPowercoreTextValue")
    .Call<&RunnerUIController::PlayEffectSmoke>("PlayEffectSmoke");

namespace {

constexpr float kPauseLock = 2;          // seconds from the start
constexpr float kCelebration = 3.3f;     // seconds from a won level to its end
constexpr float kHandDelay = 2;          // seconds from the guide's arrow to its hand
constexpr float kProgressSample = 0.4f;  // seconds between two looks at a level's progress
constexpr int kMultiplierStep = 10;

const RZGameManager& KindOfRun() { return *Main::Instance().RZGameMgr; }
FadeInFadeOutController& White() { return *Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController; }
float Share(float part, float whole) { return whole > 0 ? part / whole : 0; }

}  // namespace

RunnerUIController::RunnerUIController() = default;
RunnerUIController::~RunnerUIController() = default;

void RunnerUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("RunnerComboController", runnerComboController)("ScorePanelController", scorePanelController);
  f("RunnerSpecialEventUIController", specialEventOverlay_);
  f("RunnerMainMissionUIController", mainMissionOverlay_);
  f("CloseButton", CloseButton)("CommonTopUIPanel", CommonTopUIPanel)("img_score", img_score);
  f("CharacterHpBarController", hpBar);
  f("GoldCollectCount", GoldCollectCount)("EnemyCount", EnemyCount)("EnemyCountSequence", EnemyCountSequence);
  f("FeverButton", FeverButton)("FeverUIPanel", FeverUIPanel)("imgFever", imgFever);
  f("feverProgressBar", feverProgressBar);
  f("BoostsHideTime", BoostsHideTime)("BoostsHideTimeSecondBoost", BoostsHideTimeSecondBoost);
  f("FeverReady", FeverReady)("FeverHint", FeverHint);
  f("HeadStartTotalTime", HeadStartTotalTime)("HeadStartScore", HeadStartScore);
  f("pg_bossHp", pg_bossHp)("BossIcon", BossIcon)("lb_bossFightHealth", lb_bossFightHealth);
  f("lb_bossFightLeftTime", lb_bossFightLeftTime);
  f("NandutishengAni", NandutishengAni)("FirstRaccoonHits", FirstRaccoonHits).Optional("FreezeImg", FreezeImg);
  f("mGuideView", mGuideView)("GuideEffectShouyindao", GuideEffectShouyindao);
  f("mUpArrow", mUpArrow)("mDownArrow", mDownArrow)("mLeftArrow", mLeftArrow)("mRightArrow", mRightArrow);
  f("ComboSetter", comboSetter)("BossFightQTESlice", BossFightQTESlice);
  f("BossFightQTEClickSlider", BossFightQTEClickSlider)("CoinsUIPoolController", CoinsUIPoolController);
  f("SliceOBJ", SliceOBJ)("QteSliceTutorialObject", QteSliceTutorialObject)("CheckDistance", CheckDistance);
  f("RewardRaccoon", RewardRaccoon)("RewardCoin", RewardCoin)("MountSkillManager", mountSkillManager);
  f("FXGoldCoinReward", FXGoldCoinReward)("GoldRewardText", GoldRewardText)("QTEATTACKCtrl", qteAttackCtrl);
}

// --- a run begins and ends ---

void RunnerUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  Main& root = Main::Instance();
  CloseButton->RegisterClick(*gameStateManager, GameAction::Close);
  FeverButton->RegisterClick(*gameStateManager, GameAction::Fever);
  root.ShowUItype = ShowUIType::runner;
  if (auto* figure = ChosenFigure(); figure && figure->SkateTransform) figure->SkateTransform->SetActive(false);
  Invoke(&RunnerUIController::CanBackToGameover, kPauseLock);
}

void RunnerUIController::CanBackToGameover() {
  canReciveBackAction_ = true;
  if (auto* figure = ChosenFigure()) figure->HideLightRoot();
}

void RunnerUIController::Init(RunnerStateData& data, RunnerController& run, bool isSpecialEvent) {
  data_ = data;
  run_ = run;
  const bool isLevel = KindOfRun().IsLevelRunnerType();
  SetScorePanelData();
  UpdateCoinCurrency();
  UpdateRaccoonCurrency();
  runnerComboController->Init();
  img_score->SetActive(!isLevel);
  pg_bossHp->Node().SetActive(false);
  AddOverlay(isSpecialEvent);
  ShowPauseButton(false);
}

void RunnerUIController::ShowPauseButton(bool show) {
  CloseButton->Node().SetActive(show);
  if (runnerSpecialEventUIController) runnerSpecialEventUIController->ShowPauseButton(show);
}

void RunnerUIController::AddOverlay(bool isSpecialEvent) {
  if (isSpecialEvent) {
    CommonTopUIPanel->SetActive(false);
    runnerSpecialEventUIController =
        engine::Instantiate(*specialEventOverlay_, &Node()).Get<RunnerSpecialEventUIController>();
    runnerSpecialEventUIController->Init(*run_);
  } else if (Main::Instance().mainMissionManager->IsRunnerMainMissionEnabled()) {
    engine::Instantiate(*mainMissionOverlay_, &Node()).Get<RunnerMainMissionUIController>()->Init(*run_);
  }
}

void RunnerUIController::OnExit() {
  resumeASMSpeed();
  CoinsUIPoolController->ClearAllCoinsPool();
}

void RunnerUIController::OnEndRun() {
  runnerComboController->EndRun();
  BoostsHideTimer = 0;
  QTEActive = IsQTEProcess = false;
  resumeASMSpeed();  // a run can be given up while a window has slowed the hero down
}

void RunnerUIController::RunGameOver() {
  StartLerpToPause();  // he stops to cheer
  Invoke(&RunnerUIController::EndGame, kCelebration);
}

void RunnerUIController::EndGame() { gameStateManager->StateOf<RunnerState>().TryToEndGame(false); }
void RunnerUIController::GoToGameOverScreen() { gameStateManager->FireAction(GameAction::GameOver); }

// --- each frame ---

void RunnerUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  if (!data_ || !Main::Instance().runnerManager->InRunner) return;
  if (BoostsHideTimer > 0) BoostsHideTimer -= GameTime::DeltaTime();
  UpdateHeadStartScoreIncrease();
  SetScorePanelData();
  if (Main::Instance().Open_FeverSystem) SetFeverUIState();
  runnerComboController->OnUpdate(GameTime::DeltaTime());
  if (KindOfRun().IsLevelRunnerType()) SampleLevelProgress();
  if (QTEActive && !run_->Paused) UpdateQte();
}

// Far enough into a level the guide lets the hero go.
void RunnerUIController::SampleLevelProgress() {
  totalGameLevelDeltaTime += GameTime::DeltaTime();
  if (totalGameLevelDeltaTime < kProgressSample) return;
  totalGameLevelDeltaTime = 0;
  const float progress = run_->worldStreamingController->LevelProgress();
  if (progress >= float(DefaultConfigMgr::Get().GuideLen) / 100) run_->ResetGuide();
}

// --- counters ---

void RunnerUIController::SetScorePanelData() {
  const Main& root = Main::Instance();
  const int scoreAdd = root.playerAttributeManager->ScoreAdd() + root.runnerSkillManager->ScoreBonus();
  scorePanelController->SetData(scoreAdd / 100, data_->Score);
  if (std::exchange(shownGold_, data_->GoldBarsCollected) != data_->GoldBarsCollected)
    GoldCollectCount->SetText(engine::Format("{0:N0}", shownGold_));
}

void RunnerUIController::UpdateCoinCurrency() {
  Main::Instance().eventBus->CurrencyCoinsChange(data_->GoldBarsCollectedAndCredited());
}

void RunnerUIController::UpdateRaccoonCurrency() {
  EnemyCount->SetText(engine::Format("{0:N0}", data_->RaccoonsHitCollectedAndCredited()));
  EnemyCountSequence->Play(true, false);
}

void RunnerUIController::IncreaseMultiplier() {
  const int64_t before = data_->Multiplier;
  data_->Score = before == 0 ? 0 : data_->Score / before * (before + kMultiplierStep);
  UpdateHeadStartScoreIncrease();
  data_->Multiplier += kMultiplierStep;
}

void RunnerUIController::UpdateHeadStartScoreIncrease() {
  if (HeadStartTimer <= 0) return;
  HeadStartTimer -= GameTime::DeltaTime();
  const float done = engine::Clamp01(Share(HeadStartTotalTime - HeadStartTimer, HeadStartTotalTime));
  data_->Score = int64_t(done * float(HeadStartScore) * float(data_->Multiplier));
}

void RunnerUIController::TryShowBoostsUI() {
  if (data_ && !data_->IsRunnerTutorialActive && (data_->CanShowHeadStart || data_->CanShowMultiplierBoost))
    BoostsHideTimer = BoostsHideTime;
}

void RunnerUIController::TriggerHeadStartClose() { BoostsHideTimer = BoostsHideTimeSecondBoost; }

// --- the hero's health ---

void RunnerUIController::InitHpBarProgress(int maximum) {
  hpBar->InitHpBar(maximum);
  SetHpBarProgress(maximum);
}

void RunnerUIController::RefreshHpBarProgress(int maximum) { hpBar->AddHpMax(maximum); }

void RunnerUIController::SetHpBarProgress(int value) {
  hpBar->SetHpBarProgress(value);
  hpBar->Node().Parent()->SetActive(value > 0);
}

// --- the boss ---

void RunnerUIController::ShowBossHPBar(const std::string& iconName) {
  if (!KindOfRun().IsEndlessRunnerType()) return;
  pg_bossHp->Node().SetActive(true);
  if (auto* icon = engine::Resources::Load<engine::Sprite>("BossIcon/" + iconName)) BossIcon->SetSprite(icon);
}

void RunnerUIController::HideBossHPBar() { pg_bossHp->Node().SetActive(false); }

void RunnerUIController::SetBossHPBarProgress(float currHealth, float maxHealth) {
  lb_bossFightHealth->SetText(engine::Format("{0}/{1}", int(currHealth), int(maxHealth)));
  pg_bossHp->SetProgress(Share(currHealth, maxHealth));
}

void RunnerUIController::SetBossFightLeftTime(int leftTime) {
  lb_bossFightLeftTime->SetText(engine::Format("{0:D2}:{1:D2}", leftTime / 60, leftTime % 60));
}

void RunnerUIController::SetState(State state) {
  if (state == State::NoUI) HideBossHPBar();
}

void RunnerUIController::SetStateWithDelay(State state, float delay) {
  StartRoutine(SetStateWithDelayCoroutine(state, delay));
}

engine::Routine RunnerUIController::SetStateWithDelayCoroutine(State state, float delay) {
  co_await engine::Seconds{delay};
  SetState(state);
}

// --- fever ---

void RunnerUIController::SetFeverProgressBarValue(int energy, int maximum) {
  feverProgressBar->SetFillAmount(Share(float(energy), float(maximum)));
}

void RunnerUIController::SetFeverUIState() {
  constexpr engine::Color kOff{1, 1, 1, 0.4f};
  const RunnerController& run = *run_;
  const CharacterPathKinematics& hero = *run.characterPathKinematics;
  const bool shown = !(hero.InFever || run.InGadgetStage || run.runnerGadgetsController->Enabled ||
                       data_->IsBossFightActive || run.bossFightController->isBossShow() || run.IsTeleporting() ||
                       data_->IsInBossWorld || hero.IsSaveMeInProgress());
  FeverUIPanel->SetActive(shown);
  if (!shown) return BreakOffFeverHint();
  const bool usable = !run.InSuperpower && !hero.IsSpeedIncreased() && hero.TransitionUpTime() <= 0 &&
                      hero.TransitionDownTime() <= 0 && !Main::Instance().cameraFollowPlayer->IsCameraInAnimation() &&
                      !run.CrashInProgress;
  imgFever->SetColor(usable ? engine::kWhite : kOff);
  FeverButton->SetInteractable(usable);
  const FeverManager& fever = *Main::Instance().feverManager;
  const bool ready = usable && fever.CanUseFever();
  if (!fever.CanUseFever()) feverHinted_ = false;
  if (!ready)
    BreakOffFeverHint();
  else if (!feverHinted_ && !fever.PlayerKnowsFever())
    FeverHint->SetActive(feverHinted_ = true);
  FeverReady->SetActive(ready);
}

void RunnerUIController::BreakOffFeverHint() {
  if (!FeverHint->ActiveSelf()) return;
  FeverHint->SetActive(false);
  feverHinted_ = false;
}

void RunnerUIController::ActiveFeverUI() {
  BossFightQTESlice->SetActive(true);
  comboSetter->SetBGIndex(ComboSetter::kFever);
  CancelInvoke(&RunnerUIController::InactiveFeverUI);
  Invoke(&RunnerUIController::InactiveFeverUI, 0.5f);
}

void RunnerUIController::InactiveFeverUI() { BossFightQTESlice->SetActive(false); }

// --- guides and hints ---

void RunnerUIController::ShowGuide(GuideFun pos, float backdrop) {
  const struct {
    GuideFun direction;
    engine::SceneObject& arrow;
    const char* hand;
  } guides[] = {{GuideFun::Up, *mUpArrow, "shouyindao_Up"},
                {GuideFun::Down, *mDownArrow, "shouyindao_down"},
                {GuideFun::Left, *mLeftArrow, "shouyindao_left"},
                {GuideFun::Right, *mRightArrow, "shouyindao_right"}};
  engine::Color color = mGuideView->GetColor();
  color.a = backdrop;
  mGuideView->SetColor(color);
  mGuideView->Node().SetActive(true);
  GuideEffectShouyindao->Node().SetActive(false);
  StopRoutine(CurCoroutine);
  for (auto& guide : guides) {
    guide.arrow.SetActive(guide.direction == pos);
    if (guide.direction == pos) CurCoroutine = StartRoutine(IEGuideEffectShouyindao(guide.hand));
  }
}

engine::Routine RunnerUIController::IEGuideEffectShouyindao(const char* state) {
  co_await engine::Seconds{kHandDelay};
  GuideEffectShouyindao->Node().SetActive(true);
  GuideEffectShouyindao->Play(state);
}

void RunnerUIController::HideGuide() {
  StopRoutine(CurCoroutine);
  mGuideView->Node().SetActive(false);
}

void RunnerUIController::ShowFirstRaccoonHits() {
  CancelInvoke(&RunnerUIController::FirstRaccoonHitsUI);
  Invoke(&RunnerUIController::FirstRaccoonHitsUI, 0.3f);
}

void RunnerUIController::FirstRaccoonHitsUI() { FirstRaccoonHits->SetActive(true); }

void RunnerUIController::PlayNandutishengUIEF() {
  NandutishengAni->SetActive(false);  // its sequence begins with each activation
  NandutishengAni->SetActive(true);
}

void RunnerUIController::SetFreezeState(bool on) {
  if (FreezeImg) FreezeImg->SetActive(on);
}

// --- effects ---

void RunnerUIController::PlayFadeIn() { White().FadeIn(0.6f, 0); }
void RunnerUIController::PlayFadeOut() { White().FadeOut(10, 0); }
void RunnerUIController::PlayEffectSmoke() { run_->PlayEffectSmoke(); }
void RunnerUIController::StartLerpToPause() { run_->characterPathKinematics->LerpSpeedOfCharacterToPause(0.6f); }

// The world without the hero, as large as the display.
void RunnerUIController::CaptureCamera() {
  engine::Camera& camera = *Main::Instance().cameraFollowPlayer->camera;
  const engine::Vec2 size = Get<engine::UiRect>()->Size();
  engine::RenderTexture picture;
  picture.SetUp(int(size.x), int(size.y));
  camera.cullingMask = ~RTCharacterMgr::kHeroMask;
  camera.target = picture;
  camera.Draw();
  camera.target = nullptr;
  camera.cullingMask |= RTCharacterMgr::kHeroMask;
  DegeatTexture = std::make_unique<engine::Texture>();
  DegeatTexture->SetImage(picture.Read());
}

}  // namespace game
