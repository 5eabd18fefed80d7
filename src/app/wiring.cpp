#include "app/wiring.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "data/backend/config_dispatcher.h"
#include "data/config/data_mgr.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/arena_records.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_login_mgr.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "foundation/events/common_events.h"
#include "popups/alert_state.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "publisher/log_records.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/rz_ad_mgr.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/powers/runner_skill_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/arena/ziz_main_manager.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

namespace {

SdkCenterManager& Sdk() { return SdkCenterManager::Instance(); }

void ConnectPublisherAccount(Main& root) {
  PublisherAccount& account = NetMgr::Instance().publisher;
  account.OpenId = {&root, [] { return Sdk().OpenId(); }};
  account.IsActivity = {&root, [] { return Sdk().IsActivity(); }};
  account.AppId = {&root, [] { return Sdk().AppId(); }};
  account.GetVersionNumber = {&root, [] { return Sdk().GetVersionNumber(); }};
  account.GetPlatformId = {&root, [] { return Sdk().GetPlatformId(); }};
  account.Login = {&root, [] { Sdk().Login(); }};
}

void ConnectArenaRecord(Main& root) {
  NetMgr::Instance().OnArenaLoaded.Add(
      &root, [&root] { root.zizMainManager->m_ArenaInfo = NetMgr::Instance().arenaBody->arenaInfo; });
  GameDataManager& data = GameDataManager::Instance();
  data.GetHead = {&root, [&root] { return root.rzPlayerInfoMgr->GetHead(); }};
  data.GetVorodStage = {&root, [&root] { return root.rzPlayerInfoMgr->GetVorodStage(); }};
  data.OnScoreRanked.Add(&root, [&root](const ArenaRankSubmitScoreRes& ranked) {
    ArenaInfo& season = *root.zizMainManager->m_ArenaInfo;
    season.score = ranked.score;
    season.rankIdx = ranked.rankIdx;
    root.eventBus->FireEvent(Protocol::ArenaSubmitScore);
  });
}

void ConnectClock(Main& root) {
  RZTimeDateMgr& clock = *root.rzTimeDateMgr;
  clock.eventBus = root.eventBus;
  clock.IsGameReady = {&root, [&root] { return root.IsInitSysteamMgr; }};
  clock.OnSessionDuration.Add(&root, [](int seconds) {
    Sdk().ReportSdkEvent(LorvekSdkEvent::SessionDuration, LorvekSdkSessionDuration(seconds));
  });
  clock.OnPaused.Add(&root, [](int time) { RunnerReportRecordManager::Instance().OnAppPauseTime.push_back(time); });
  clock.OnResumed.Add(&root, [](int time) { RunnerReportRecordManager::Instance().OnAppResumeTime.push_back(time); });
}

// For the panels that show it.
void TellBalance(Main& root, int item) {
  const int count = root.rzItemMgr->GetItemInfo(item).Count;
  const bool isRunning = root.runnerManager && root.runnerManager->InRunner;  // then the panel shows the run's own gold
  if (item == int(ItemType::Gems)) root.eventBus->CurrencyGemsChange(count);
  if (item == int(ItemType::Token)) root.eventBus->CurrencyTokensChange(count);
  if (item == int(ItemType::Gold) && !isRunning) root.eventBus->CurrencyCoinsChange(count);
}

void ConnectInventory(Main& root) {
  RZItemMgr& items = *root.rzItemMgr;
  items.eventBus = root.eventBus;
  root.eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE,
                             {&root, [&root](const engine::Value& id) { TellBalance(root, id.Or(0)); }});
  items.ReportChange.Add(&root, [](const ItemChange& change) {
    const AliCloudCurrencyLog record(AliCloudInfoUtil::GetStrCurrencyType(change.type),
                                     AliCloudInfoUtil::GetStrReason(change.reason), change.count, change.balance,
                                     change.skinId);
    Sdk().ReportAliCloudEvent2(AliCloudEvent2::Currency, record);
  });
  items.OnBoxReceived.Add(&root, [&root](int id) { root.gameStateManager->StateOf<AlertState>().ShowOpenGiftBox(id); });
  items.OnWeaponReceived.Add(&root, [&root](int id) { root.viVivorMgr->Weapon->UnlockWeapon(id, true); });
  items.OnSkinReceived.Add(&root, [&root](const skin_config& skin) {
    root.viVivorMgr->Skin->BuyOrGetSkinConfigItem(skin.suitId, skin.Id, true);
    root.characterManager->SelectCharacter(RZItemMgr::GetItemData(skin.itemId).model, true);
    root.viVivorMgr->Skin->curSkinSuit = skinSuit_configMgr::Find(skin.suitId);
  });
  items.OnClothesPutOn.Add(&root, [&root] {
    CharacterManager& heroes = *root.characterManager;
    if (heroes.SelectedCharacter && !heroes.IsOnHisWay())
      heroes.SelectedCharacter->mainCharacterAnimationController->IdelRun();
  });
  items.GetSkinState = {&root, [&root](int id) { return root.viVivorMgr->Skin->GetSkinInfoTypeBySkinId(id); }};
  items.IsWeaponOwned = {&root, [&root](int id) { return root.viVivorMgr->Weapon->IsWeaponUnlock(id); }};
}

// Remote configuration and newer tables wait for such a screen.
bool CanLoadGrid(const FCGameStateManager& states) {
  return !states.CurrentState || states.CurrentState->CanLoadGrid();
}

// For managers that keep what they have worked out from the tables. Most read them each time; the story and the run's
// chances listen for themselves.
void FollowNewerTables(Main& root) {
  root.RZTokenCollectManager->InitTokenData();
  if (!root.IsInitSysteamMgr) return;  // the rest begins with the player's record
  root.viVivorMgr->Skin->RefreshSkin();
  root.gameLevelManager->Init();
  root.runnerSkillManager->Init();
  root.specialEventsManager->rewardData.FollowNewerTables();
}

void ConnectTables(Main& root) {
  FCGameStateManager& states = *root.gameStateManager;
  root.dataMgr->CanLoad = {&states, [&states] { return CanLoadGrid(states); }};
  states.OnStateEnter.Add(root.dataMgr.Get(),
                          [&tables = *root.dataMgr](BaseGameState*, const engine::Value&) { tables.LoadWaiting(); });
  root.eventBus->AddListener(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH,
                             {&root, [&root](const engine::Value&) { FollowNewerTables(root); }});
}

void ConnectStates(Main& root) {
  FCGameStateManager& states = *root.gameStateManager;
  states.OnChooseAds.Add(&RZADMgr::Instance(), &RZADMgr::OnStateEnter);
  states.OnChangeAsked.Add(&root, [&root] { root.viVivorGuideMgr->OpenPanel(); });  // it may wait for this screen
  states.OnStatePreExit.Add(&root,
                            [&root](BaseGameState*, const engine::Value&) { root.viVivorGuideMgr->CancelBranch(); });
  states.IsGuideRunning = {&root, [&root] { return root.viVivorGuideMgr->mGuideIng; }};
  states.IsMallOpen = {&root, [&root] { return root.viVivorOpenfunMgr->mVorodMall; }};
}

}  // namespace

void ConnectLayers(Main& root) {
  ConnectPublisherAccount(root);
  ConnectArenaRecord(root);
  ConnectClock(root);
  ConnectInventory(root);
  ConnectTables(root);
  ConnectStates(root);
}

void ConnectToStates(ConfigDispatcher& dispatcher, FCGameStateManager& states) {
  dispatcher.CanLoadGrid = {&states, [&states] { return CanLoadGrid(states); }};
  states.OnStateEnter.Add(&dispatcher, [&dispatcher](BaseGameState*, const engine::Value&) { dispatcher.Deliver(); });
}

}  // namespace game
