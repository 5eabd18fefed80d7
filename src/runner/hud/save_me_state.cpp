#include "runner/hud/save_me_state.h"

#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/log_records.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/rz_game_manager.h"
#include "runner/powers/buff_ui_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(SaveMeUIController).MustBind();

namespace {

constexpr int kFirstLevelOffer = 100;  // level runs have their own offers from there on
constexpr int kCountsDownAfter = 7;    // this step of the new player's guide
constexpr float kHurry = 1.6f;         // seconds that a tap beside the offer takes away
constexpr float kThinnestFill = 0.045f;
constexpr engine::Color kInk{0.169f, 0.133f, 0.314f, 1}, kBerry{0.784f, 0.149f, 0.31f, 1};

void ReportClick(int inLevels, int inOthers) {
  const int code = Main::Instance().RZGameMgr->IsLevelRunnerType() ? inLevels : inOthers;
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::user_event, AliCloudLogClick(code));
}

}  // namespace

const GameReliveData* SaveMeState::FindOffer() {
  const int runs = Main::Instance().runnerManager->runnerStateData->NumberOfRunsInRunSession;
  const auto* row =
      GameReliveDataMgr::Find(runs + (Main::Instance().RZGameMgr->IsLevelRunnerType() ? kFirstLevelOffer : 0));
  return row && row->reliveCost.size() == 2 ? row : nullptr;  // a downloaded table may lack the price
}

void SaveMeState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  if (auto* panel = BuffUIController::Instance()) panel->HideBuff();
}

void SaveMeState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  ReportClick(10015, 10060);
  if (auto& character = Main::Instance().characterManager->SelectedCharacter)
    character->characterController->DisableEffects();
  RunnerEntryData = {};
  RunnerEntryData.AfterCrash = true;
  Timer = DefaultTimer;
  reliveData = FindOffer();
  if (!reliveData) return OnSaveMeHandled(false, -1, false);
  static_cast<SaveMeUIController&>(*uiController).Init(reliveData->reliveCost);
}

void SaveMeState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return OnSaveMeHandled(false, -1, false);
    case GameAction::SaveMe:
      if (const auto* how = data.As<ObtainmentType>()) HandleSaveMeAction(*how);
      return Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::SaveMe);
    case GameAction::StartCountDown:
      CountDown = true;
      return;
    case GameAction::CancelSaveMe:
      Timer -= kHurry;
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void SaveMeState::OnUpdate() {
  BaseGameState::OnUpdate();
  CountDown = NetMgr::Instance().m_body->finishGuideStep > kCountsDownAfter;
  if (CountDown) UpdateTimer();
}

void SaveMeState::UpdateTimer() {
  if (Timer <= 0) return OnSaveMeHandled(false, -1, false);
  static_cast<SaveMeUIController&>(*uiController).UpdateProgressBar(engine::Clamp01(Timer / DefaultTimer));
  Timer -= engine::Time::Delta();
}

void SaveMeState::HandleSaveMeAction(ObtainmentType how) {
  switch (how) {
    case ObtainmentType::Free:
      return OnSaveMeHandled(true, 0, false);
    case ObtainmentType::Video:
      return engine::Unbuilt("going on for a video");
    case ObtainmentType::Purchase:
      ReportClick(10017, 10063);
      return TryToPurchaseSaveMe();
  }
}

void SaveMeState::TryToPurchaseSaveMe() {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const ItemPair& price = reliveData->reliveCost;
  if (!items.JudgeItemEnnough(price))
    return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("common.tip.currency_limit"), 0);
  SdkCenterManager::Instance().ReportAliCloudEvent2(
      AliCloudEvent2::save_me, AliCloudLogSaveme(AliCloudInfoUtil::GetStrCurrencyType(ItemType(price[0]))));
  items.SubItems(price, GameItemChangedReason::SaveMe);
  GameDataManager::SaveAll();
  GoOn();
}

void SaveMeState::GoOn() {
  ChangeState(GameStates::Runner, Value::Of(RunnerEntryData));
  if (auto* panel = BuffUIController::Instance()) panel->ReStart();  // his boosts go on, too
}

void SaveMeState::OnSaveMeHandled(bool saved, int price, bool video) {
  RunnerEntryData.AfterVideo = video;
  RunnerEntryData.SavePrice = price;
  if (saved)
    GoOn();
  else
    gameStateManager->runnerState->TryToEndGame(false);
}

// --- the screen ---

void SaveMeUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ProgressBar", ProgressBar)("ProgressFillImg", ProgressFillImg)("ButtonTokens", ButtonTokens);
  f("ButtonGiveUp", ButtonGiveUp)("PanelQuit", PanelQuit)("PriceText", PriceText)("ReliveCostIcon", ReliveCostIcon);
  f("CurHasIcon", CurHasIcon)("CurHasText", CurHasText);
}

void SaveMeUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  ButtonTokens->RegisterClick(*gameStateManager, GameAction::SaveMe, ObtainmentType::Purchase);
  ButtonGiveUp->RegisterClick(*gameStateManager, GameAction::Close);
  PanelQuit->RegisterClick(*gameStateManager, GameAction::CancelSaveMe);
}

void SaveMeUIController::OnEnable() {
  Main::Instance().ShowUIType(ShowUIType::saveMe);
  RunnerReportRecordManager::Instance().InReliveTime = RZTimeDateMgr::GetNowTimeSpan(false);
}

void SaveMeUIController::OnDisable() {
  RunnerReportRecordManager& report = RunnerReportRecordManager::Instance();
  report.OutReliveTime = RZTimeDateMgr::GetNowTimeSpan(false);
  report.DeathRun();
  report.SameMeRun();
}

void SaveMeUIController::Init(const std::vector<int>& price) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  engine::Sprite* icon = RZItemMgr::GetItemIconById(price[0]);
  ReliveCostIcon->SetSprite(icon);
  CurHasIcon->SetSprite(icon);
  PriceText->SetText(std::to_string(price[1]));
  PriceText->SetColor(items.JudgeItemEnnough(price) ? kInk : kBerry);
  CurHasText->SetText(engine::Format("{0:N0}", items.GetItemInfo(price[0]).Count));
}

void SaveMeUIController::UpdateProgressBar(float value) {
  ProgressBar->SetValue(value);
  ProgressFillImg->SetActive(value >= kThinnestFill);
}

}  // namespace game
