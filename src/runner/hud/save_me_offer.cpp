#include "runner/hud/save_me_offer.h"

#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "foundation/logging/bl_log.h"
#include "foundation/text/localization_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/log_records.h"
#include "publisher/reward_video.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/effects/particle_system_component.h"
#include "runner/powers/buff_ui_controller.h"
#include "sequencing/bound_members.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/images/palette.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/mall/shop_state.h"

namespace game {

CLASS(SaveMeOfferUIController).MustBind();
BIND_MEMBERS(SaveMeOfferUIController).Call<&SaveMeOfferUIController::StartCountDown>("StartCountDown");

namespace {

constexpr float kHurry = 1.6f;  // seconds that a tap beside the offer takes away

void ReportPayment(const std::string& kind) {
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::save_me, AliCloudLogSaveme(kind));
}

}  // namespace

bool TryPayForSaveMe(const std::vector<int>& price, ADPositon video) {
  if (RewardVideo::StopsTime() && RewardVideo::HoldsBack(video)) return false;  // it was asked for at this offer
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  if (!items.JudgeItemEnnough(price)) {
    CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("common.tip.currency_limit"), 0);
    return false;
  }
  items.SubItems(price, GameItemChangedReason::SaveMe);
  GameDataManager::SaveAll();
  return true;
}

int SaveMeOfferState::CrashNumber() {
  return Main::Instance().runnerManager->runnerStateData->NumberOfRunsInRunSession;
}

const GameReliveData* SaveMeOfferState::FindOffer(int key) {
  const GameReliveData* row = GameReliveDataMgr::Find(key);
  if (!row || row->reliveCost.size() == 2) return row;
  BlLog::ErrorT("SaveMeState", "the cost of the offer {0} is no pair of item and amount", key);
  return nullptr;
}

void SaveMeOfferState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  if (auto* panel = BuffUIController::Instance()) panel->HideBuff();
}

void SaveMeOfferState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  Hero().characterController->DisableEffects();
  Timer = DefaultTimer;
  haste_.Start();
  const GameReliveData* offer = Offer();
  if (!offer) return Decline();
  price_ = offer->reliveCost;
  Screen().Init(price_);
  Screen().UpdateProgressBar(1.0f, int(Timer));
  Hero().mainCharacterAnimationController->SetAnimationAction(CharacterAction::StartStun);
  Hero().mainCharacterAnimationController->SetAnimationInStun(true);
  if (auto& effect = Hero().characterController->effect_saveme) effect->Play();
  OnOffered();
}

void SaveMeOfferState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  RewardVideo::LetTimeGoOn();  // one was asked for and hasn't come; he has left meanwhile
  Main::Instance().rtCharacterMgr->SetCameraState(false);
  if (auto& effect = Hero().characterController->effect_saveme) effect->Stop();
}

void SaveMeOfferState::OnUnload() {
  BaseGameState::OnUnload();
  Main::Instance().cameraFollowPlayer->camera->cullingMask = -1;
  Main::Instance().rtCharacterMgr->camera_model->cullingMask = -1;
}

void SaveMeOfferState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
      if (!haste_.IsOver()) return;
      [[fallthrough]];
    case GameAction::Close:
      return Decline();
    case GameAction::Shop:
      ChangeState(GameStates::Shop, Value::Of(ShopStateData{.ScrollToTokens = true}));
      return;
    case GameAction::SaveMe:
      if (const auto* how = data.As<ObtainmentType>()) HandleSaveMeAction(*how);
      Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::SaveMe);
      return;
    case GameAction::StartCountDown:  // it runs from the start, unless the guide holds it
      return;
    case GameAction::CancelSaveMe:
      if (RewardVideo::StopsTime()) return RewardVideo::TouchedBeside();
      Timer -= kHurry;
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void SaveMeOfferState::OnUpdate() {
  BaseGameState::OnUpdate();
  if (RewardVideo::StopsTime()) return;
  if (Timer <= 0) return Decline();
  Screen().UpdateProgressBar(Timer / DefaultTimer, int(Timer));
  // At his first fall a new player reads what the guide says about it, without haste.
  if (Record().finishGuideStep != GuideStep::FirstMission) Timer -= engine::Time::Delta();
}

// The offer stays on the screen until what follows the run has opened. A run that is over can't be paid for any more.
void SaveMeOfferState::HandleSaveMeAction(ObtainmentType how) {
  if (gameStateManager->StateOf<RunnerState>().IsOver()) return;
  if (how == ObtainmentType::Free) return GoOn(0);
  ReportChoice(how);
  if (how == ObtainmentType::Purchase) return TryToPurchaseSaveMe();
  // The screen owns the answer: one that comes after the offer has gone would resume a run that is over.
  RewardVideo::PlayWithTimeStopped(ADPositon::saveMe, Screen(), [this] {
    if (gameStateManager->StateOf<RunnerState>().IsOver()) return;
    ReportPayment(AliCloudInfoUtil::GetStrReason(GameItemChangedReason::Video));
    GoOn(-1);
  });
}

void SaveMeOfferState::TryToPurchaseSaveMe() {
  if (!TryPayForSaveMe(price_, ADPositon::saveMe)) return;
  ReportPayment(AliCloudInfoUtil::GetStrCurrencyType(ItemType(price_[0])));
  GoOn(-1);
}

void SaveMeOfferState::GoOn(int savePrice) {
  OnSaved();
  ChangeState(GameStates::Runner, Value::Of(RunnerEntryData{.AfterCrash = true, .SavePrice = savePrice}));
  if (auto* panel = BuffUIController::Instance()) panel->ReStart();  // his boosts go on, too
}

void SaveMeOfferState::Decline() { gameStateManager->StateOf<RunnerState>().TryToEndGame(false); }

// --- the screen ---

void SaveMeOfferUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ProgressBar", ProgressBar)("ButtonFree", ButtonFree)("ButtonTokens", ButtonTokens)("PanelQuit", PanelQuit);
  f("PriceText", PriceText)("ReliveCostIcon", ReliveCostIcon)("CurHasIcon", CurHasIcon)("CurHasText", CurHasText);
  f("m_Player", m_Player);
}

void SaveMeOfferUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonFree->RegisterClick(*gameStateManager, GameAction::SaveMe, ObtainmentType::Video);
  ButtonTokens->RegisterClick(*gameStateManager, GameAction::SaveMe, ObtainmentType::Purchase);
  PanelQuit->RegisterClick(*gameStateManager, GameAction::CancelSaveMe);
  ButtonFree->Node().SetActive(SdkCenterManager::Instance().CheckIsHaveViedoCache());
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE,
                                         {this, &SaveMeOfferUIController::ShowBalance});
}

void SaveMeOfferUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  Main::Instance().characterManager->OnUpdate(engine::Time::Delta());
}

void SaveMeOfferUIController::OnEnable() {
  Main::Instance().ShowUIType(ShowUIType::saveMe);
  RunnerReportRecordManager::Instance().InReliveTime = RZTimeDateMgr::GetNowTimeSpan(false);
}

void SaveMeOfferUIController::OnDisable() {
  RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  report.OutReliveTime = RZTimeDateMgr::GetNowTimeSpan(false);
  report.DeathRun();
  report.SameMeRun();
}

void SaveMeOfferUIController::OnPointerClick(engine::PointerEvent&) { RewardVideo::TouchedBeside(); }

void SaveMeOfferUIController::Init(const std::vector<int>& price) {
  price_ = price;
  engine::Sprite* icon = RZItemMgr::GetItemIconById(price[0]);
  ReliveCostIcon->SetSprite(icon);
  CurHasIcon->SetSprite(icon);
  PriceText->SetText(std::to_string(price[1]));
  ShowBalance();

  // The hero leaves the run's picture for one of his own.
  Main& root = Main::Instance();
  root.rtCharacterMgr->SetCameraState(true);
  root.rtCharacterMgr->AddCharacterToRT(*m_Player, RTCharacterMgr::UIType::ZIZMain);
  root.ShowUIType(ShowUIType::saveMe);
  root.rtCharacterMgr->camera_model->cullingMask = RTCharacterMgr::kHeroMask;
  root.cameraFollowPlayer->camera->cullingMask = ~RTCharacterMgr::kHeroMask;
}

void SaveMeOfferUIController::ShowBalance(const engine::Value&) {
  if (price_.empty()) return;
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  PriceText->SetColor(PriceColor(items.JudgeItemEnnough(price_)));
  CurHasText->SetText(engine::Format("{0:N0}", items.GetItemInfo(price_[0]).Count));
}

void SaveMeOfferUIController::UpdateProgressBar(float value, int) { ProgressBar->SetValue(value); }
void SaveMeOfferUIController::StartCountDown(bool) { gameStateManager->FireAction(GameAction::StartCountDown); }
void SaveMeOfferUIController::ShowTokensButton(bool show) { ButtonTokens->Node().SetActive(show); }

}  // namespace game
