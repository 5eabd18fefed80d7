#include "progression/guide/guide_ui_controller.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "foundation/text/localization_manager.h"
#include "home/hub/home_state.h"
#include "home/hub/home_ui_controller.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/log_records.h"
#include "publisher/sdk/device_sheet.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shell/touch/event_trigger_listener.h"
#include "shell/touch/reach.h"

namespace game {

using engine::Vec2;

CLASS(GuideUIController).MustBind();
CLASS(GuideArrow).MustBind();
CLASS(GuideFirstRaccoonHit).Call("HideHits", &GuideFirstRaccoonHit::HideHits);

namespace {

constexpr int kLiftedOrder = 399;   // over the shade; the hand and the tip lie at 400
constexpr float kHoldOn = 0.5f;     // seconds to look at something new
constexpr float kGiveUpAfter = 1;   // seconds without a way to touch the button; screens may still be moving
constexpr float kLookAgain = 0.1f;  // seconds
constexpr float kRim = 8;

ViVivorGuideMgr& Guide() { return *Main::Instance().viVivorGuideMgr; }
Vec2 PairOf(const std::vector<int>& pair) { return pair.size() < 2 ? Vec2(0) : Vec2(pair[0], pair[1]); }
float FingerDegrees(int direction) { return direction == 0 ? 180 : direction == 1 ? 0 : direction == 2 ? -90 : 90; }

}  // namespace

void GuideUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("go", go)("bgMask", bgMask)("m_FullBtn", m_FullBtn)("m_Hand", m_Hand)("m_mask", m_mask)("m_DialogObj", m_DialogObj);
  f("SpeakCharacterIcon", SpeakCharacterIcon)("SpeakCharacterName", SpeakCharacterName)("CurDialogTxt", CurDialogTxt);
}

// --- showing ---

void GuideUIController::Announce(int branch, bool isBright) {
  const BranchGuideData* row = BranchGuideDataMgr::Find(branch);
  if (!row || row->Force == 0 || (!row->Btn.empty() && !engine::FindObject(row->Btn))) return;
  Shade(!isBright);
  m_FullBtn->Node().SetActive(isBright);  // unseen, it takes the taps
}

void GuideUIController::Shade(bool on) {
  const bool wasBright = go->ActiveSelf() && !bgMask->ActiveSelf();
  bgMask->SetActive(on);
  m_FullBtn->Node().SetActive(false);
  m_DialogObj->Node().SetActive(false);
  m_mask->Node().SetActive(false);
  m_Hand->SetActive(false);
  go->SetActive(true);
  // Softly over a screen that was seen bright, else at once: between two branches the screen must not flash up.
  if (on) bgMask->Get<sequencing::PloverSequence>()->Play(true, !wasBright);
}

void GuideUIController::PlayBranch(int branch) {
  CancelInvoke(&GuideUIController::DelayPlayBranch);
  const BranchGuideData& row = *BranchGuideDataMgr::Find(branch);
  if (Main::Instance().gameStateManager->CurrentState->GameState == GameStates::PlayerInfo)
    return Guide().CancelBranch();
  if (DeviceSheet::IsOpen()) {  // a video, perhaps, that ends this screen
    go->SetActive(false);
    DelayBranch = branch;
    return Invoke(&GuideUIController::DelayPlayBranch, kLookAgain);
  }
  engine::SceneObject* target = row.Btn.empty() ? nullptr : engine::FindObject(row.Btn);
  const bool isMissing = !target && row.Type == BranchType::Btn;
  const int delay = std::exchange(Guide().isNoDelay, false) ? 0 : row.DelaySeconds;  // milliseconds
  if (delay != 0 && (isMissing || !DelayFind)) {
    if (isMissing) Shade(false);
    DelayBranch = branch;
    DelayFind = true;
    return Invoke(&GuideUIController::DelayPlayBranch, float(delay / 1000));
  }
  DelayFind = false;
  if (isMissing) return Guide().CancelBranch();
  Show(row, target);
}

void GuideUIController::Show(const BranchGuideData& row, engine::SceneObject* target) {
  Main& root = Main::Instance();
  const BaseGameState& screen = *root.gameStateManager->CurrentState;
  if (screen.GameState == GameStates::Runner) pausedRun_ = screen.sceneController->Get<RunnerController>();
  if (pausedRun_) pausedRun_->Pause();
  SdkCenterManager::Instance().ReportAliCloudEvent(
      row.Force == 1 ? AliCloudEvent::guide_force_start : AliCloudEvent::guide_free_start,
      AliCloudLogMissionCompleteInfo(row.Id));
  mBranch = &row;
  target_ = target;
  const bool isForced = row.Force != 0, isTip = isForced && row.Type == BranchType::Tips;
  if (isForced) Guide().mGuideIng = true;
  Shade(isForced);
  m_FullBtn->Node().SetActive(isTip);
  m_DialogObj->Node().SetActive(isTip && row.DialogId != 0);
  m_Hand->SetLocalEuler({0, 0, FingerDegrees(row.finger_dir)});
  time = isTip && (target || pausedRun_) ? kHoldOn : 0;  // in a run the finger may still be swiping
  fingerTime = row.UnlockSys != 0 ? kHoldOn : 0;
  untouchableTime_ = 0;

  if (isTip) {
    m_FullBtn->OnClick.Add(this, &GuideUIController::ClickNextDialog);
    m_DialogObj->SetAnchoredPosition(PairOf(row.MaskPos));
    ShowLine(row.DialogId);
  } else if (target) {
    Listen(true);
  }
  const auto& hub = root.gameStateManager->StateOf<HomeState>().homeUIController;
  if (isForced && row.UnlockSys != 0 && hub) hub->UnlockBtn(UnlockSys(row.UnlockSys));
  if (isForced && target) Lift(*target, row);
}

void GuideUIController::ShowLine(int dialogId) {
  const Dialog* line = DialogMgr::Find(dialogId);
  nextDialog = line ? line->next : 0;
  if (!line) return;
  SpeakCharacterIcon->SetSprite(RZItemMgr::GetItemIconImageName(line->bigIcon));
  SpeakCharacterName->SetText(L10n::GetText(line->nameLink));
  CurDialogTxt->SetText(L10n::GetText(line->detailLink));
}

void GuideUIController::Lift(engine::SceneObject& target, const BranchGuideData& row) {
  // A button with nothing on it is the unseen touch area of the cell that it lies in.
  const bool isTouchArea = target.ChildCount() == 0 && target.Parent();
  lift_ = (isTouchArea ? *target.Parent() : target).GetOrAdd<engine::Canvas>();
  lift_->SetSortingOrder(kLiftedOrder);
  lift_->SetOverrideSorting(true);
  const auto* area = target.Get<engine::UiRect>();
  const Vec2 size = row.Type == BranchType::Tips && area ? area->Size() + 2 * kRim : PairOf(row.MaskSize);
  m_mask->SetSizeDelta(size);
  m_mask->Node().SetActive(size != Vec2(0));
}

void GuideUIController::Listen(bool on) {
  using Callback = EventTriggerListener::Callback;
  const Callback callback = on ? Callback(this, &GuideUIController::ClickBranch) : Callback();
  if (auto* button = target_->Get<GameActionButton>())
    button->ClickBranchCallBack = callback;
  else
    EventTriggerListener::Get(*target_).onUp = callback;
}

void GuideUIController::LateTick() {
  if (!mBranch) return;
  time -= engine::Time::Delta();
  fingerTime -= engine::Time::Delta();
  if (target_) FollowTarget();
  // Without its button nothing could end the branch, and the shade would stay for ever.
  if (mBranch->Type != BranchType::Btn) return;
  const bool isThere = target_ && target_->Active();
  const bool isTouchable = isThere && (DeviceSheet::IsOpen() || ReachOf(*target_).refusal.empty());
  untouchableTime_ = isTouchable ? 0 : untouchableTime_ + engine::Time::UnscaledDelta();
  if (!isThere || untouchableTime_ > kGiveUpAfter) Guide().CancelBranch();
}

// Hand and rim stay the guide's own children, so that no layout, mask or end of a screen reaches them.
void GuideUIController::FollowTarget() {
  const auto* area = target_->Get<engine::UiRect>();
  const engine::Vec3 middle = target_->PointToWorld(engine::Vec3(area ? area->LocalRect().Center() : Vec2(0), 0));
  const Vec2 place(go->PointToLocal(middle));
  m_Hand->Get<engine::UiRect>()->SetAnchoredPosition(place);
  m_mask->SetAnchoredPosition(mBranch->Type == BranchType::Tips ? place : place + PairOf(mBranch->MaskPos));
  m_Hand->SetActive(mBranch->finger == 1 && fingerTime <= 0);
}

// --- the player's answer ---

void GuideUIController::ClickBranch(engine::SceneObject&) {
  if (mBranch) Report();
}

void GuideUIController::ClickNextDialog() {
  if (!mBranch || time > 0) return;
  if (nextDialog != 0) return ShowLine(nextDialog);
  const MainGuideData* step = MainGuideDataMgr::Find(GuideStep::FirstRaccoon);
  if (step && step->Branch.at(0) == mBranch->Id) Guide().CanOpenGameoverBox = true;
  Report();
}

void GuideUIController::Report() {
  const int branch = mBranch->Id;
  const std::string name = target_ ? target_->Name() : "";
  ClickClose();
  Guide().UpdateNextStep(branch, name);
}

void GuideUIController::ClickClose() {
  CancelInvoke(&GuideUIController::DelayPlayBranch);
  DelayFind = false;
  go->SetActive(false);
  const BranchGuideData* shown = std::exchange(mBranch, nullptr);
  if (!shown) return;
  if (target_ && shown->Type != BranchType::Tips) Listen(false);
  target_ = nullptr;
  if (lift_) engine::Destroy(lift_.Get());
  m_FullBtn->OnClick.Remove(this, &GuideUIController::ClickNextDialog);
  const bool showsHits = std::exchange(Guide().isShowHit, false);
  const engine::Ref<RunnerController> run = std::exchange(pausedRun_, nullptr);
  if (!run) return;
  run->Resume(1);
  if (showsHits) run->runnerUiController->ShowFirstRaccoonHits();
}

// --- small parts of the guide's pictures ---

void GuideArrow::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("arrow1", arrow1)("arrow2", arrow2)("arrow3", arrow3)("Time", Time);
}

void GuideArrow::FrameTick() {
  const int frames = std::max(Time, 1);
  count = (count + 1) % (6 * frames);
  arrow3->SetActive(count / frames != 0);
  arrow2->SetActive(count / frames != 2);
  arrow1->SetActive(count / frames != 4);
}

void GuideFirstRaccoonHit::HideHits() { Node().SetActive(false); }

}  // namespace game
