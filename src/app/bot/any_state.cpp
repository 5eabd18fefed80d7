#include "app/bot/any_state.h"

#include <set>

#include "engine/text/format.h"
#include "progression/events/special_events_manager.h"
#include "progression/levels/game_level_manager.h"
#include "runner/core/runner_entry_data.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

namespace {

const std::map<GameStates, std::string>& DataOfStates() {
  static const std::string wheel = [] {
    std::string pieces;
    for (int amount = 5; amount <= 80; amount += 5)
      pieces += engine::Format(R"({0}{{"Type": "Coins", "Amount": {1}}})", pieces.empty() ? "" : ", ", amount);
    return "{\"RandomRewards\": [" + pieces + "]}";
  }();
  static const std::map<GameStates, std::string> data = {
      {GameStates::AlertCommonReward, "[[2, 400], [3, 10], [500002, 4]]"},
      {GameStates::AlertDialog, R"({"Title": "提示", "Content": "确定吗？"})"},
      {GameStates::AlertItemConversion, "[500001, 5]"},
      {GameStates::AlertOpenFun, "1"},
      {GameStates::AlertPrize, "600004"},
      {GameStates::AlertSelectReward, R"({"SelectedNum": 1, "Rewards": [[2, 100], [3, 5], [500002, 4]]})"},
      {GameStates::BemobiRewardState, "3725"},
      {GameStates::BoxesReward, R"({"BoxType": "Free", "Rewards": [{"Type": "Coins", "Amount": 50}]})"},
      {GameStates::CountryOverride, R"("SI")"},
      {GameStates::GetMoreGadgets, R"({"IsDebug": true})"},  // else its end goes on with the run
      {GameStates::NotEnoughCurrency, R"({"CurrencyType": "Tokens", "Diff": 12})"},
      {GameStates::NotMoneyTipUIState, R"("Gems")"},
      {GameStates::ProbabilityInfo, R"({"Type": "Boxes"})"},
      {GameStates::RescueInfo, R"("Bodo")"},
      {GameStates::Reward, wheel},
      {GameStates::RewardPopup, R"({"Reward": {"Type": "Coins", "Amount": 150}})"},
      {GameStates::SpecialOfferState, "1"},
      {GameStates::StoryDialogState, "15"},
      {GameStates::UnlockSpecialEvents, "3"}};
  return data;
}

engine::Value FittingData(GameStates state) {
  if (state == GameStates::Runner) return engine::Value::Of(RunnerEntryData{.FromHome = true});
  const auto found = DataOfStates().find(state);
  return found == DataOfStates().end() ? engine::Value()
                                       : StateDataType::Read(state, engine::Json::Parse(found->second));
}

bool BelongsToRun(GameStates state) {
  using enum GameStates;
  static const std::set<GameStates> ofRuns = {SaveMe,
                                              MainMissionSaveMeState,
                                              SpecialEventRunnerSavemeUIState,
                                              GiveUp,
                                              MainMissionPauseState,
                                              SpecialEventPasueUIState,
                                              GameLevelPause,
                                              ZIZPause};
  return ofRuns.contains(state);
}

}  // namespace

bool NeedsData(GameStates state) {
  return BelongsToRun(state) || DataOfStates().contains(state) || state == GameStates::Runner ||
         state == GameStates::GameLevelEnter || state == GameStates::GameLevelEnd;
}

bool NeedsMoreThanData(const BaseGameState& state) {
  return BelongsToRun(state.GameState) ||
         (state.GameState == GameStates::Events && !Main::Instance().specialEventsManager->CurrencyGoalState);
}

void EnterAnyState(BaseGameState& state) {
  GameLevelManager& levels = *Main::Instance().gameLevelManager;
  if (!levels.CurrLevelInfo()) levels.SetCurrLevelInfo(*levels.GetLevelInfo(2));
  Main::Instance().gameStateManager->ChangeState(&state, FittingData(state.GameState));
}

}  // namespace game
