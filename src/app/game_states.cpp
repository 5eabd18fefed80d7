// Makes the one object of every game state, and chooses those that the game starts with.
#include "shell/states/game_states.h"
#include "characters/bag/bag_state.h"
#include "characters/grades/vi_vivor_grade_state.h"
#include "characters/grades/vi_vivor_grade_tutorial_state.h"
#include "characters/grades/vi_vivor_state.h"
#include "characters/mounts/mount_state.h"
#include "characters/selection/character_selection_state.h"
#include "characters/selection/rescue_info_state.h"
#include "characters/skins/skin_scene_state.h"
#include "characters/weapons/vorod_weapon_preview_state.h"
#include "data/save/net_mgr.h"
#include "home/builder/builder_state.h"
#include "home/hub/enter_comic_state.h"
#include "home/hub/home_state.h"
#include "popups/alert_change_name_state.h"
#include "popups/alert_common_reward_state.h"
#include "popups/alert_dialog_state.h"
#include "popups/alert_fun_open_state.h"
#include "popups/alert_item_conversion_state.h"
#include "popups/alert_no_diamonds_state.h"
#include "popups/alert_prize_state.h"
#include "popups/alert_select_reward_state.h"
#include "popups/alert_state.h"
#include "popups/not_enough_currency_state.h"
#include "popups/not_enough_gems_state.h"
#include "popups/not_money_tip_ui_state.h"
#include "popups/reward_popup_state.h"
#include "popups/rz_net_tip_state.h"
#include "popups/rz_reward_dialog_state.h"
#include "popups/story_dialog_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/events/events_banner_state.h"
#include "progression/events/events_info_state.h"
#include "progression/events/events_state.h"
#include "progression/events/new_special_events_state.h"
#include "progression/events/special_event_pasue_ui_state.h"
#include "progression/events/special_event_runner_end_ui_state.h"
#include "progression/events/special_event_runner_saveme_ui_state.h"
#include "progression/events/special_event_state.h"
#include "progression/events/unlock_special_events_state.h"
#include "progression/levels/game_level_end_state.h"
#include "progression/levels/game_level_enter_state.h"
#include "progression/levels/game_level_pause_state.h"
#include "progression/levels/game_level_state.h"
#include "progression/missions/main_mission_pause_state.h"
#include "progression/missions/main_mission_state.h"
#include "progression/missions/mission_state.h"
#include "progression/rewards/bemobi_reward_state.h"
#include "progression/rewards/bounty_boxes_state.h"
#include "progression/rewards/boxes_reward_state.h"
#include "progression/rewards/probability_info_state.h"
#include "progression/rewards/roulette_state.h"
#include "progression/rewards/treasure_state.h"
#include "runner/core/benchmark_runner_state.h"
#include "runner/core/runner_state.h"
#include "runner/effects/performance_manager.h"
#include "runner/hud/game_over_state.h"
#include "runner/hud/give_up_state.h"
#include "runner/hud/main_mission_save_me_state.h"
#include "runner/hud/save_me_state.h"
#include "runner/powers/gadget_state.h"
#include "runner/powers/get_more_gadgets_state.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/loading_state.h"
#include "shops/arena/ziz_main_apply_state.h"
#include "shops/arena/ziz_main_rank_state.h"
#include "shops/arena/ziz_main_season_reward_state.h"
#include "shops/arena/ziz_main_state.h"
#include "shops/arena/ziz_pause_state.h"
#include "shops/arena/ziz_rank_change_state.h"
#include "shops/arena/ziz_shop_des_state.h"
#include "shops/arena/ziz_shop_lottery_rewards_state.h"
#include "shops/arena/ziz_shop_pr_tips_state.h"
#include "shops/arena/ziz_shop_state.h"
#include "shops/mall/mall_state.h"
#include "shops/mall/rz_shop_state.h"
#include "shops/mall/shop_state.h"
#include "shops/offers/enter_coupon_state.h"
#include "shops/offers/new_player_gift_ui_state.h"
#include "shops/offers/sign_in_state.h"
#include "shops/offers/special_offer_state.h"
#include "shops/offers/weapon_trail_ui_state.h"
#include "system/account/player_delete_data_state.h"
#include "system/account/player_info_state.h"
#include "system/account/restore_confirm_state.h"
#include "system/account/restore_state.h"
#include "system/legal/age_gate_state.h"
#include "system/legal/child_safe_state.h"
#include "system/legal/gdpr2_state.h"
#include "system/legal/gdpr_state.h"
#include "system/legal/gender_gate_state.h"
#include "system/legal/legal_terms_state.h"
#include "system/legal/privacy_policy_state.h"
#include "system/news/auto_news_proxy_state.h"
#include "system/news/interstitial_state.h"
#include "system/news/news_proxy_state.h"
#include "system/news/orbwall_state.h"
#include "system/news/video_gallery_state.h"
#include "system/news/video_state.h"
#include "system/news/whats_new_state.h"
#include "system/settings/country_override_state.h"
#include "system/settings/rate_app_state.h"
#include "system/settings/settings_state.h"
#include "system/start/exit_state.h"
#include "system/start/no_connection_state.h"
#include "system/start/rz_loading_state.h"

namespace game {

namespace {

// Makes the state objects and leads the game from its start into the first real state. MakeStates
// turns the table kStates into the objects of AllStates, and Init gives them their data before the
// base class is initialised and a state is entered. EnterFirstState then goes straight home or by
// way of the loading state, where the login completes the bar and LoadingComplete calls EnterGame.
// FirstStateChangeDone is set there and tells later calls that the start is over.
template <class T>
std::unique_ptr<BaseGameState> Make(FCGameStateManager& manager, GameStates id) {
  // Every class in the table needs a constructor that takes the manager and the id; without one,
  // its row doesn't compile.
  return std::make_unique<T>(manager, id);
}

// The table holds function pointers, so no state exists before MakeStates runs. Its order becomes
// the order of AllStates. Id and class don't always share a name: Reward makes a RouletteState,
// Banner an EventsBannerState and Rerur a ViVivorState, so search by id here before concluding
// that a class is unused. A new state needs a row here and an entry in the state data, or Init
// reports it.
constexpr struct StateClass {
  GameStates id;
  // An instance of Make, which gives all constructors one common signature so that they fit into
  // one array.
  std::unique_ptr<BaseGameState> (*make)(FCGameStateManager& manager, GameStates id);
} kStates[] = {
    {GameStates::Home, Make<HomeState>},
    {GameStates::Runner, Make<RunnerState>},
    {GameStates::NewsProxy, Make<NewsProxyState>},
    {GameStates::Shop, Make<ShopState>},
    {GameStates::NoConnection, Make<NoConnectionState>},
    {GameStates::Interstitial, Make<InterstitialState>},
    {GameStates::Orbwall, Make<OrbwallState>},
    {GameStates::Video, Make<VideoState>},
    {GameStates::Reward, Make<RouletteState>},
    {GameStates::AgeGate, Make<AgeGateState>},
    {GameStates::GenderGate, Make<GenderGateState>},
    {GameStates::GDPR, Make<GDPRState>},
    {GameStates::BuilderState, Make<BuilderState>},
    {GameStates::SaveMe, Make<SaveMeState>},
    {GameStates::GiveUp, Make<GiveUpState>},
    {GameStates::GameOver, Make<GameOverState>},
    {GameStates::Settings, Make<SettingsState>},
    {GameStates::LegalTerms, Make<LegalTermsState>},
    {GameStates::CountryOverride, Make<CountryOverrideState>},
    {GameStates::Exit, Make<ExitState>},
    {GameStates::BountyBoxes, Make<BountyBoxesState>},
    {GameStates::GDPR2, Make<GDPR2State>},
    {GameStates::RateApp, Make<RateAppState>},
    {GameStates::Events, Make<EventsState>},
    {GameStates::PrivacyPolicy, Make<PrivacyPolicyState>},
    {GameStates::ChildSafe, Make<ChildSafeState>},
    {GameStates::Restore, Make<RestoreState>},
    {GameStates::RestoreConfirm, Make<RestoreConfirmState>},
    {GameStates::NotEnoughCurrency, Make<NotEnoughCurrencyState>},
    {GameStates::VideoGallery, Make<VideoGalleryState>},
    {GameStates::ProbabilityInfo, Make<ProbabilityInfoState>},
    {GameStates::BoxesReward, Make<BoxesRewardState>},
    {GameStates::RescueInfo, Make<RescueInfoState>},
    {GameStates::RewardPopup, Make<RewardPopupState>},
    {GameStates::BenchmarkRunnerState, Make<BenchmarkRunnerState>},
    {GameStates::NotEnoughGems, Make<NotEnoughGemsState>},
    {GameStates::CharacterSelection, Make<CharacterSelectionState>},
    {GameStates::Loading, Make<LoadingState>},
    {GameStates::Banner, Make<EventsBannerState>},
    {GameStates::AutoNewsProxy, Make<AutoNewsProxyState>},
    {GameStates::EventsInfo, Make<EventsInfoState>},
    {GameStates::EnterCoupon, Make<EnterCouponState>},
    {GameStates::BemobiRewardState, Make<BemobiRewardState>},
    {GameStates::WhatsNew, Make<WhatsNewState>},
    {GameStates::UnlockSpecialEvents, Make<UnlockSpecialEventsState>},
    {GameStates::NewSpecialEvents, Make<NewSpecialEventsState>},
    {GameStates::SpecialOfferState, Make<SpecialOfferState>},
    {GameStates::Gadget, Make<GadgetState>},
    {GameStates::GetMoreGadgets, Make<GetMoreGadgetsState>},
    {GameStates::GameLevel, Make<GameLevelState>},
    {GameStates::ZIZShop, Make<ZIZShopState>},
    {GameStates::ZIZMain, Make<ZIZMainState>},
    {GameStates::ZIZShopDes, Make<ZIZShopDesState>},
    {GameStates::ZIZShopPRTips, Make<ZIZShopPRTipsState>},
    {GameStates::ZIZShopLottery, Make<ZIZShopLotteryState>},
    {GameStates::ZIZShopLotteryRewards, Make<ZIZShopLotteryRewardsState>},
    {GameStates::ZIZMainRank, Make<ZIZMainRankState>},
    {GameStates::ZIZMainApply, Make<ZIZMainApplyState>},
    {GameStates::ZIZMainSeasonReward, Make<ZIZMainSeasonRewardState>},
    {GameStates::Bag, Make<BagState>},
    {GameStates::GameLevelPause, Make<GameLevelPauseState>},
    {GameStates::GameLevelEnter, Make<GameLevelEnterState>},
    {GameStates::GameLevelEnd, Make<GameLevelEndState>},
    {GameStates::ZIZRankChange, Make<ZIZRankChangeState>},
    {GameStates::Rerur, Make<ViVivorState>},
    {GameStates::VorodWeaponPreview, Make<VorodWeaponPreviewState>},
    {GameStates::ZIZPause, Make<ZIZPauseState>},
    {GameStates::Alert, Make<AlertState>},
    {GameStates::AlertDialog, Make<AlertDialogState>},
    {GameStates::AlertNoDiamonds, Make<AlertNoDiamondsState>},
    {GameStates::AlertItemConversion, Make<AlertItemConversionState>},
    {GameStates::AlertCommonReward, Make<AlertCommonRewardState>},
    {GameStates::AlertSelectReward, Make<AlertSelectRewardState>},
    {GameStates::AlertPrize, Make<AlertPrizeState>},
    {GameStates::AlertChangeName, Make<AlertChangeNameState>},
    {GameStates::Treasure, Make<TreasureState>},
    {GameStates::PlayerInfo, Make<PlayerInfoState>},
    {GameStates::Mission, Make<MissionState>},
    {GameStates::RZLoading, Make<RZLoadingState>},
    {GameStates::VorodGrade, Make<ViVivorGradeState>},
    {GameStates::VorodGradeTutorial, Make<ViVivorGradeTutorialState>},
    {GameStates::AlertOpenFun, Make<AlertFunOpenState>},
    {GameStates::Mall, Make<MallState>},
    {GameStates::RZNetTip, Make<RZNetTipState>},
    {GameStates::Mount, Make<MountState>},
    {GameStates::NewPlayerGiftUI, Make<NewPlayerGiftUIState>},
    {GameStates::DeleteData, Make<PlayerDeleteDataState>},
    {GameStates::NotMoneyTipUIState, Make<NotMoneyTipUIState>},
    {GameStates::SkinState, Make<SkinSceneState>},
    {GameStates::MainMissionState, Make<MainMissionState>},
    {GameStates::MainMissionPauseState, Make<MainMissionPauseState>},
    {GameStates::MainMissionSaveMeState, Make<MainMissionSaveMeState>},
    {GameStates::SpecialEventState, Make<SpecialEventState>},
    {GameStates::SpecialEventRunnerEndUIState, Make<SpecialEventRunnerEndUIState>},
    {GameStates::SpecialEventRunnerSavemeUIState, Make<SpecialEventRunnerSavemeUIState>},
    {GameStates::SpecialEventPasueUIState, Make<SpecialEventPasueUIState>},
    {GameStates::EnterComicState, Make<EnterComicState>},
    {GameStates::StoryDialogState, Make<StoryDialogState>},
    {GameStates::RZShopState, Make<RZShopState>},
    {GameStates::RZRewardDialog, Make<RZRewardDialogState>},
    {GameStates::SignIn, Make<SignInState>},
    {GameStates::WeaponTrailUI, Make<WeaponTrailUIState>},  // nothing leads to it; scripts open it
};

}  // namespace

// Defaulted here and not in the class, for AllStates owns the states through unique_ptr, and
// destroying them needs the complete type that this file includes.
FCGameStateManager::FCGameStateManager() = default;
FCGameStateManager::~FCGameStateManager() = default;

// Must run once and before anything calls StateOf, which can find nothing earlier. AllStates may
// still grow afterwards: the gallery appends a state of its own, and such a latecomer has to bring
// its data itself because the loop in Init has passed.
void FCGameStateManager::MakeStates() {
  // The states are made one after the other, so a constructor can't count on a state from a later
  // row. Such links belong in a step that runs when all of them exist, as the Init of
  // WhatsNewState does.
  for (const StateClass& state : kStates) AllStates.push_back(state.make(*this, state.id));
}

// The order is fixed: objects, then their data, then the base class, then the first state.
// Entering a state earlier would show it without the data that names its scene and screen.
void FCGameStateManager::Init() {
  MakeStates();
  for (auto& state : AllStates) {
    // The data is copied into the state. Where there is none, the state keeps its default data,
    // the absence is reported under the name of the expected file, and the loop goes on, so a
    // single start reports every absent file and not just the first.
    if (const StateData* data = Main::Instance().StateData->Find(state->GameState))
      state->Data = *data;
    else
      engine::ReportContent("states/" + engine::NameOf(state->GameState) + ".json", 0, "", "there is no such file");
  }
  Base::Init();
  // This state has a setup of its own beyond the common data. It comes after the base class is
  // ready and before any state is entered.
  StateOf<WhatsNewState>().Init();
  // Last, because it changes the state and connects to the loading state, both of which need
  // everything above.
  EnterFirstState();
}

// Chooses where the game goes once it is loaded. State and data travel as a pair because each
// state expects its own type of data: the benchmark a BenchmarkRunnerStateData, the home state a
// HomeStateData. Changing one half means changing the other.
Pair<BaseGameState*, engine::Value> FCGameStateManager::GetEntryStateAndData() {
  // A quality check that is still due goes before everything else, so the game measures the device
  // first and comes home afterwards.
  if (Main::Instance().performanceManager->MustPerformQualityCheck()) {
    return {&StateOf<BenchmarkRunnerState>(),
            Value::Of(BenchmarkRunnerStateData{BenchmarkMode::QualitySelectionBenchmark, 0})};
  }
  return {&StateOf<HomeState>(), Value::Of(HomeStateData{HomeStateScenario::None, false})};
}

// Runs at the start and again after the benchmark. The first time it sets up the loading state and
// returns, and the rest follows through LoadingComplete; later calls skip the loading.
void FCGameStateManager::EnterFirstState() {
  // Two cases need no loading: the first change has already happened, or the benchmark is the
  // current state and has just ended. CurrentState is tested for null first because at the very
  // start there is none.
  if (FirstStateChangeDone ||
      (CurrentState && CurrentState == &StateOf<BenchmarkRunnerState>())) {  // the bar is full already
    // Home is named outright instead of EntryState, for the entry state may be the benchmark
    // itself and would then start over.
    return EnterGame(StateOf<HomeState>(), Value::Of(HomeStateData{HomeStateScenario::None, false}));
  }
  // Kept aside because the change to the loading state below passes no data of its own.
  // LoadingComplete hands it to EntryState.
  entryData_ = Data;
  // Both listeners are connected before the progress is set and the state entered, so neither a
  // quick login nor a full bar can slip by.
  StateOf<RZLoadingState>().OnLoadingProgressComplete.Add(this, &FCGameStateManager::LoadingComplete);
  NetMgr::Instance().OnLoginComplete.Add(this, &FCGameStateManager::LoginComplete);
  // The bar is sent to 80 of 100 and no further. The rest is left to LoginComplete, so the game
  // isn't entered before the login has ended.
  StateOf<RZLoadingState>().SetProgress(100, 80, false);
  ChangeState(&StateOf<RZLoadingState>());
}

// Doesn't enter the game itself. It sends the bar to 100, and the bar's completion then calls
// LoadingComplete, so the player sees it fill up first.
void FCGameStateManager::LoginComplete() { StateOf<RZLoadingState>().SetProgress(100, 100, false); }

// Called when the bar is full, which takes both the loading state's own progress and the login.
void FCGameStateManager::LoadingComplete() {
  // A player counts as new as long as no step of the guide is finished, so one who quits during
  // the comic sees it again at the next start.
  const bool isNewPlayer = Record().finishGuideStep == GuideStep::None;
  // The comic gets no data, and entryData_ goes unused on this path. Everyone else goes to the
  // entry state with the data kept by EnterFirstState.
  if (isNewPlayer)
    EnterGame(StateOf<EnterComicState>(), {});
  else
    EnterGame(*EntryState, entryData_);
}

// Changes the state and, the first time it counts, announces that the game has begun. Both ways
// out of the start, the short one in EnterFirstState and the one through LoadingComplete, come
// through here, so the announcement is decided in one place.
void FCGameStateManager::EnterGame(BaseGameState& state, const Value& data) {
  ChangeState(&state, data);
  // While a quality check is due, the change doesn't count as the first. The benchmark is entered
  // with the flag still false; when it is over, EnterFirstState comes here with the home state,
  // the check is no longer due, and the flag is set then. Thus the announcement names the home
  // state and not the benchmark.
  if (FirstStateChangeDone || Main::Instance().performanceManager->MustPerformQualityCheck()) return;
  // Set before the call below, so that a state change made in answer to it finds the flag set and
  // doesn't announce a second time.
  FirstStateChangeDone = true;
  OnFirstStateChange(&state);
}

}  // namespace game
