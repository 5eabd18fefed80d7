// Makes the one object of every game state, and chooses those that the game starts with.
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
#include "progression/rewards/reward_popup_state.h"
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
#include "shops/arena/ziz_shop_lottery_state.h"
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
#include "shops/popups/alert_change_name_state.h"
#include "shops/popups/alert_common_reward_state.h"
#include "shops/popups/alert_dialog_state.h"
#include "shops/popups/alert_fun_open_state.h"
#include "shops/popups/alert_item_conversion_state.h"
#include "shops/popups/alert_no_diamonds_state.h"
#include "shops/popups/alert_prize_state.h"
#include "shops/popups/alert_select_reward_state.h"
#include "shops/popups/alert_state.h"
#include "shops/popups/not_enough_currency_state.h"
#include "shops/popups/not_enough_gems_state.h"
#include "shops/popups/not_money_tip_ui_state.h"
#include "shops/popups/rz_reward_dialog_state.h"
#include "shops/popups/story_dialog_state.h"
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
#include "system/start/rz_net_tip_state.h"

namespace game {

FCGameStateManager::FCGameStateManager() = default;
FCGameStateManager::~FCGameStateManager() = default;

void FCGameStateManager::MakeStates() {
  auto add = [this](auto* state) {
    AllStates.emplace_back(state);
    return state;
  };
#define MAKE_STATE(Type, member) member = add(new Type(*this));
  GAME_STATES(MAKE_STATE)
#undef MAKE_STATE
  // Nothing leads to these two, so no member holds them; they are opened by their ids.
  add(new SignInState(*this));
  add(new WeaponTrailUIState(*this));
}

void FCGameStateManager::Init() {
  MakeStates();
  for (auto& state : AllStates) {
    if (const StateData* data = Main::Instance().StateData->Find(state->GameState))
      state->Data = *data;
    else
      engine::ReportContent("states/" + engine::NameOf(state->GameState) + ".json", 0, "", "there is no such file");
  }
  Base::Init();
  whatsNewState->Init();
  EnterFirstState();
}

Pair<BaseGameState*, engine::Value> FCGameStateManager::GetEntryStateAndData() {
  if (Main::Instance().performanceManager->MustPerformQualityCheck()) {
    return {benchmarkRunnerState.Get(),
            Value::Of(BenchmarkRunnerStateData{BenchmarkMode::QualitySelectionBenchmark, 0})};
  }
  return {homeState.Get(), Value::Of(HomeStateData{HomeStateScenario::None, false})};
}

void FCGameStateManager::EnterFirstState() {
  if (FirstStateChangeDone || (CurrentState && CurrentState == benchmarkRunnerState)) {  // the bar is full already
    return EnterGame(*homeState, Value::Of(HomeStateData{HomeStateScenario::None, false}));
  }
  entryData_ = Data;
  rzLoadingState->OnLoadingProgressComplete.Add(this, &FCGameStateManager::LoadingComplete);
  NetMgr::Instance().OnLoginComplete.Add(this, &FCGameStateManager::LoginComplete);
  rzLoadingState->SetProgress(100, 80, false);
  ChangeState(rzLoadingState.Get());
}

void FCGameStateManager::LoginComplete() { rzLoadingState->SetProgress(100, 100, false); }

void FCGameStateManager::LoadingComplete() {
  const bool isNewPlayer = NetMgr::Instance().m_body->finishGuideStep == 0;
  if (isNewPlayer)
    EnterGame(*enterComicState, {});
  else
    EnterGame(*EntryState, entryData_);
}

void FCGameStateManager::EnterGame(BaseGameState& state, const Value& data) {
  ChangeState(&state, data);
  if (FirstStateChangeDone || Main::Instance().performanceManager->MustPerformQualityCheck()) return;
  FirstStateChangeDone = true;
  OnFirstStateChange(&state);
}

}  // namespace game
