// The display's side of a boss's quick-time windows: it counts taps or swipes until the time is up, lets the figures
// strike, pays, and tells the fight.
#include <optional>

#include "data/save/net_mgr.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/input.h"
#include "engine/text/format.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/hud/combo_setter.h"
#include "runner/hud/qte_attack_ctrl.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/main.h"
#include "shell/overlays/coins_prefab_pool_controller.h"
#include "shell/player_data.h"

namespace game {

using engine::Input;
using engine::Key;
using engine::TouchPhase;
using engine::Vec2;

namespace {

constexpr size_t kMostFingers = 5;
constexpr int kJabs = 0, kSlashes = 4;  // the attack of taps; those of swipes count from 1
constexpr float kHintAfter = 2;         // seconds without a swipe
constexpr float kLastSlash = 0.2f;      // seconds before the end: a later one would be cut short
constexpr float kWaitingSpeed = 0.1f;   // of the usual speed
constexpr float kTopEdge = 100;         // pixels in which a click pays nothing
constexpr Key kStrokes[] = {Key::Left, Key::A, Key::Right, Key::D};
constexpr Key kTaps[] = {Key::Left, Key::A, Key::Right, Key::D, Key::Up, Key::W, Key::Down, Key::S, Key::Space};

MainCharacterAnimationController* HeroAnimation() {
  auto& character = Main::Instance().characterManager->SelectedCharacter;
  return character ? character->mainCharacterAnimationController.get() : nullptr;
}

// The first finger, or else the mouse while its button is held.
std::optional<engine::Touch> FirstTouch() {
  if (!Input::Touches().empty()) return Input::Touches()[0];
  if (!Input::MouseHeld(0) && !Input::MouseReleased(0)) return std::nullopt;
  const TouchPhase phase = Input::MousePressed(0) ? TouchPhase::Began
                           : Input::MouseHeld(0)  ? TouchPhase::Moved
                                                  : TouchPhase::Ended;
  return engine::Touch{.phase = phase, .position = Input::MousePosition()};
}

}  // namespace

void RunnerUIController::InitBossFightQteSlider(const QTEData& window) {
  window_ = window;
  QTECheckCount = 0;
  qteTimerLeft = window.QteTime;
  QTEActive = IsQTEProcess = true;
  CancelInvoke(&RunnerUIController::InactiveFeverUI);
  if (window.Qtetype == BossQTEType::hit) {
    CoinsUIPoolController->InitController();
    comboSetter->SetBGIndex(ComboSetter::kTaps);
    BossFightQTEClickSlider->Node().SetActive(true);
    return PlayQteAttack(kJabs);
  }
  comboSetter->SetBGIndex(ComboSetter::kSwipes);
  PlayNextSlash();
  ResetTouchState();
  ShowCount();
  LoginBody& record = Record();
  if (record.isFirstEnterBossQteSlice) return;
  QteSliceTutorialObject->SetActive(true);
  record.isFirstEnterBossQteSlice = 1;
  NetMgr::Instance().SaveToServer(UpdateType::isFirstEnterBossQteSlice, 1);
}

void RunnerUIController::UpdateQte() {
  if (window_.Qtetype == BossQTEType::hit) {
    CheckHit();
    BossFightQTEClickSlider->SetNormalizedValue(window_.QteTime > 0 ? qteTimerLeft / window_.QteTime : 0);
  } else if (window_.Qtetype == BossQTEType::slide) {
    CheckSlice();
    qteSliceTutorialTime += engine::Time::Delta();
    if (qteSliceTutorialTime >= kHintAfter) QteSliceTutorialObject->SetActive(true);
  }
  // After the input, so that what counts in the last frame is paid and doesn't show the badge again.
  qteTimerLeft -= engine::Time::Delta();
  if (qteTimerLeft <= 0) ForceEndQte();
}

engine::Vec3 RunnerUIController::ToLocal(Vec2 screen) const {
  const auto local = engine::ScreenToLocal(Node(), screen, engine::Canvas::Of(Node())->GetCamera());
  return {local.value_or(Vec2(0)), 0};
}

void RunnerUIController::ShowCount() {
  BossFightQTESlice->SetActive(true);
  comboSetter->ReFreshCountText(QTECheckCount);
  if (QTECheckCount == 0) return;
  comboSetter->SetTargetSpriteAndTargetCombo(QTECheckCount);
  comboSetter->PlayAnimation();
}

// --- taps ---

void RunnerUIController::CheckHit() {
  for (Key key : kTaps) {
    if (!Input::KeyPressed(key)) continue;
    run_->ShakeCamera(ShakeType::KunaiItem);
    CountTap(Vec2(engine::Screen::Instance().Size()) / 2.0f, true);
  }
  const auto& touches = Input::Touches();
  if (touches.empty() && !Input::MousePressed(0)) return;
  run_->ShakeCamera(ShakeType::KunaiItem);
  if (touches.empty()) {
    const Vec2 position = Input::MousePosition();
    return CountTap(position, position.y < float(engine::Screen::Instance().Size().y) - kTopEdge);
  }
  for (size_t i = 0; i < std::min(touches.size(), kMostFingers); ++i)
    if (touches[i].phase == TouchPhase::Began) CountTap(touches[i].position, true);
}

void RunnerUIController::CountTap(Vec2 position, bool pays) {
  ++QTECheckCount;
  ShowCount();
  if (!pays) return;
  run_->AddToCoinBalanceAndUpdateUI(int(window_.QteGoldRewardPerSlice));
  CoinsUIPoolController->GetAndSetCoinIconArgs(ToLocal(position));
}

void RunnerUIController::QTEClickProccess() {
  constexpr float kLost = 5, kWon = 95;  // percent
  if (qteClickProccess <= kLost || qteClickProccess >= kWon) return CloseQte(qteClickProccess >= kWon);
  qteClickProccess -= window_.QTEBossProgress;
  BossFightQTEClickSlider->SetNormalizedValue(qteClickProccess / 100);
}

// --- swipes: one counts for each change of direction and for each key to the side ---

void RunnerUIController::CheckSlice() {
  for (Key key : kStrokes)
    if (Input::KeyPressed(key)) CountValidSlice();
  const auto touch = FirstTouch();
  if (!touch) return;
  const bool lifted = touch->phase == TouchPhase::Ended || touch->phase == TouchPhase::Canceled;
  SliceOBJ->SetActive(!lifted);
  SliceOBJ->SetLocalPosition(ToLocal(touch->position));
  if (lifted) PreviousDirection = SliceDirection::None;
  if (touch->phase == TouchPhase::Began) {
    PreviousPosition = touch->position;
    clickCounted_ = Input::Touches().empty();
    if (clickCounted_) CountValidSlice();
  }
  if (touch->phase != TouchPhase::Moved) return;

  const float way = touch->position.x - PreviousPosition.x;
  const SliceDirection direction = way > 0 ? SliceDirection::Right : SliceDirection::Left;
  if (direction != PreviousDirection) {
    if (std::abs(way) <= CheckDistance) return;
    PreviousDirection = direction;
    if (!std::exchange(clickCounted_, false)) CountValidSlice();
  }
  PreviousPosition = touch->position;  // the way back is measured from where the finger turns
}

void RunnerUIController::CountValidSlice() {
  ++QTECheckCount;
  ShowCount();
  HideTutorialSliceQte();
  CancelInvoke(&RunnerUIController::ResetTouchState);
  Invoke(&RunnerUIController::ResetTouchState, window_.QteRefreshTime);
  if (!canPlayNextAnim || qteTimerLeft <= kLastSlash) return;
  canPlayNextAnim = false;
  resumeASMSpeed();
  PlayNextSlash();
}

void RunnerUIController::ResetTouchState() {
  PreviousDirection = SliceDirection::None;
  if (const auto touch = FirstTouch()) PreviousPosition = touch->position;
}

void RunnerUIController::HideTutorialSliceQte() {
  qteSliceTutorialTime = 0;
  QteSliceTutorialObject->SetActive(false);
}

// --- the figures ---

void RunnerUIController::PlayQteAttack(int index) {
  HeroAnimation()->QteAttack(index);
  Main::Instance().bossCharacterManager->QteAttack(index);
}

void RunnerUIController::PlayNextSlash() {
  PlayQteAttack(ATKIndex);
  ATKIndex = ATKIndex % kSlashes + 1;
}

void RunnerUIController::ResetPlayNextAtkAnimFlag() {
  canPlayNextAnim = true;
  if (IsQTEProcess) SetASMSpeedDown(kWaitingSpeed);  // a slash that outlasts its window mustn't slow what follows
}

void RunnerUIController::SetASMSpeedDown(float scale) {
  if (auto* hero = HeroAnimation()) hero->SetASMSpeed(scale);
  Main::Instance().bossCharacterManager->SetASMSpeed(scale);
}

// --- the end of a window ---

int RunnerUIController::SliceReward() const {
  return window_.BasicGoldReward + int(window_.QteGoldRewardPerSlice * float(QTECheckCount));
}

void RunnerUIController::ForceEndQte() {
  CoinsUIPoolController->ClearAllCoinsPool();
  CancelInvoke(&RunnerUIController::ResetTouchState);
  if (window_.Qtetype == BossQTEType::slide) {
    data_->RaccoonsHit += SliceReward();
    UpdateRaccoonCurrency();
    Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::HitRaccoons, SliceReward());
  }
  comboSetter->ResetALL();
  HideTutorialSliceQte();
  CloseQte(false);  // the fight takes a time-out as a failure, and goes on after it
}

void RunnerUIController::CloseQte(bool success) {
  resumeASMSpeed();
  QTEActive = IsQTEProcess = false;
  for (auto* part : {&BossFightQTEClickSlider->Node(), BossFightQTESlice.Get(), SliceOBJ.Get()}) part->SetActive(false);
  success ? run_->QteSuccess() : run_->QteFailed();
}

void RunnerUIController::ShowGoldRewardTip() {
  const int reward = SliceReward();
  GoldRewardText->SetText(engine::Format("+{0}", reward));
  RewardRaccoon->SetActive(window_.Qtetype == BossQTEType::slide);
  RewardCoin->SetActive(window_.Qtetype == BossQTEType::hit);
  FXGoldCoinReward->SetActive(reward > 0 && window_.Qtetype != BossQTEType::circle);
}

void RunnerUIController::HideGoldRewardTip() { FXGoldCoinReward->SetActive(false); }

// --- swipe obstacles ---

void RunnerUIController::ShowQteAtkHUD(SwipeDirection direction) { qteAttackCtrl->SetDirectionAndShow(direction); }
void RunnerUIController::HideQteAtkHUD() { qteAttackCtrl->HideSelf(); }

}  // namespace game
