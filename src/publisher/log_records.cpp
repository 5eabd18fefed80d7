/*
 * Builds the records for the log service, each constructor taking its values from the managers at
 * that moment. Add appends named fields to the JSON form, and the Write functions append values to
 * a second form, a text with a semicolon after each value. WriteFields looks its values up among
 * the fields, so Add has to come before it. Some records fill both forms, others only the JSON.
 * Small functions keep the key and source of values that several records share, and a few more
 * work out which main mission a run was for.
 */
#include "publisher/log_records.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/player_attribute_manager.h"
#include "data/loading_time_log.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/text/format.h"
#include "home/builder/builder_manager.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/main_mission_manager.h"
#include "publisher/player_facts.h"
#include "publisher/runner_report_record_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_main_manager.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

using engine::Json;
using Field = Json::Member;

namespace {

constexpr int kSdkOnlineTime = 0;  // the SDK doesn't count it

// --- values that many records have ---

const RunnerReportRecordManager& Run() { return RunnerReportRecordManager::Instance(); }
int Cost(LoadingTimeType phase) { return LoadingTimeLog::Instance().GetCostTime(phase); }

const RunnerController* Controller() {  // null outside of runs
  const BaseGameState& state = Main::Instance().gameStateManager->StateOf(GameStates::Runner);
  return static_cast<const RunnerController*>(state.sceneController.Get());
}

// 0 stands for no current level.
int LevelId() {
  const GameLevelData* level = Main::Instance().gameLevelManager->currData;
  return level ? level->Id : 0;
}

Field World(int index) {
  return {"world_id", Main::Instance().runnerManager->GetActiveUniverse().GetWorldByIndex(index).Name()};
}

Field SelectedWorld() { return World(Main::Instance().builderManager->SelectedWorldIndex()); }
// AliCloudLogGameLevelPlayerInfo gives the same value under the key round_id.
Field Round() { return {"only_label", Run().RoundId}; }
Field Level() { return {"game_level_id", LevelId()}; }
Field RegisterDay() { return {"register_day", Run().RegisterDay()}; }
Field EndlessRuns() { return {"history_times", Run().EnterEndlessCount()}; }
Field StartStage() { return {"stage_name", Run().CurrentStage()}; }
// Shares its key with StartStage but takes the stage from the runner controller, and is empty
// without one; a record uses one of the two, not both.
Field StageUnderHero() { return {"stage_name", Controller() ? Controller()->GetStateName() : ""}; }
Field Block() { return {"block_name", Run().CurrentBlock()}; }
Field DeathPos() { return {"death_pos", Controller() ? Controller()->GetDeathPos() : 0}; }
Field Obstacle() { return {"obstacle_name", Run().LastHitBarrier}; }
Field Speed() { return {"speed_grade", Run().CurrentSpeed()}; }
Field PlayTime() { return {"use_time", Run().CostTime}; }
// A play time of 95 with the last death at 60 gives 35.
Field TimeSinceSaveMe() { return {"this_time", Run().CostTime - Run().LastDieTime}; }
Field Deaths() { return {"death_times", Run().DeathCnt}; }
Field WornSkin() { return {"skin_id", Main::Instance().viVivorMgr->Skin->GetCurWearingSkin()}; }

// --- which main mission a run was for ---

bool IsLastMission(int id) {
  // Last by place in the list, whatever its id; an empty list has none.
  const auto missions = MainMissionMgr::List();
  return !missions.empty() && missions[missions.size() - 1].Id == id;
}

// Reward counts as done here as well; MissionsAtEnd tells the two apart.
bool IsDone(const MainMissionInfo& mission) {
  return mission.missionType == ChapterMissionType::Finish || mission.missionType == ChapterMissionType::Reward;
}

// They don't in a new player's first run, where their codes are -1.
bool DoMissionsCount() { return Record().finishGuideStep >= GuideStep::WayToBoxes; }

// Gives -1 while missions don't count, 0 when there is none to log, and otherwise the run's own
// mission or, if that is 0, the goal's.
int MissionAtDeath() {
  const MainMissionManager& missions = *Main::Instance().mainMissionManager;
  if (!DoMissionsCount()) return -1;
  if (!missions.IsRunnerMainMissionEnabled()) return 0;
  const MainMissionGoalState& goal = missions.mainMissionGoalsState;
  // Any finished entry will do here, whereas MissionsAtEnd looks for the one that the run was
  // started for.
  if (IsLastMission(MainMissionGlobalInstance::Instance().RunnerCurMissionid()) &&
      std::ranges::any_of(goal.missionInfos, IsDone))
    return 0;
  return goal.RunnerCurMissionid != 0 ? goal.RunnerCurMissionid : goal.MissionId;
}

// Finds the id through two cursors, the chapter and the place in it, and gives 0 when either
// points past the end.
int NextMissionToReward() {
  const MainMissionGlobalInstance& cursors = MainMissionGlobalInstance::Instance();
  const auto chapters = MissionChapterMgr::List();
  // A cursor of -1 turns into a huge size_t, so the upper bound tests below catch negative values
  // too.
  const size_t chapter = size_t(cursors.CurRewardChapterIndex()), mission = size_t(cursors.CurMissionRewardIndex());
  const bool exists = chapter < chapters.size() && mission < chapters[chapter].missionGroup.size();
  return exists ? chapters[chapter].missionGroup[mission] : 0;
}

struct MissionCodes {
  int go = 0;      // the mission that the run was started for
  int count = 0;   // the mission that it counted for
  int reward = 0;  // the mission whose reward is next
};

// Corrects the codes only for the last mission in the list, and only once it is done: count falls
// to 0 then, and reward as well if the mission has reached the Reward state. With 30 as the last
// mission, Finish gives 30, 0 and the next reward's id, while Reward gives 30, 0 and 0.
MissionCodes MissionsAtEnd() {
  const MainMissionManager& missions = *Main::Instance().mainMissionManager;
  const MainMissionGlobalInstance& cursors = MainMissionGlobalInstance::Instance();
  if (!DoMissionsCount()) return {-1, -1, -1};
  if (!missions.IsRunnerMainMissionEnabled() || cursors.RunnerGoMissionid == 0) return {};
  MissionCodes codes{cursors.RunnerGoMissionid, cursors.RunnerCurMissionid(), NextMissionToReward()};
  if (!IsLastMission(codes.go)) return codes;
  for (const MainMissionInfo& mission : missions.mainMissionGoalsState.missionInfos) {
    if (mission.id != codes.go || !IsDone(mission)) continue;
    codes.count = 0;
    if (mission.missionType == ChapterMissionType::Reward) codes.reward = 0;
  }
  return codes;
}

}  // namespace

// Runs before the constructor of the record itself, so these three come first among the fields.
AliCloudLogBase::AliCloudLogBase() {
  Add({{"role_create_time", PlayerFacts::RoundedCreateTime()},
       {"version_number", SdkCenterManager::Instance().GetVersionNumber()},
       {"active_day", PlayerFacts::ActiveDays()}});
}

// Appends without looking for a field of the same name, so a record should add each name once.
void AliCloudLogBase::Add(Json::Members fields) {
  for (Field& field : fields) fields_.GetMembers().push_back(std::move(field));
}

// An unwanted value still leaves its semicolon, which keeps the columns in place: with only a
// version of 1.2 wanted the text is ;;1.2; and nothing more. The version comes last although its
// flag is the second.
std::string AliCloudLogBase::GetCommonLogDataStr(bool add_role_create_time, bool add_version_number,
                                                 bool add_active_day) const {
  const auto value = [this](const char* name, bool isWanted) {
    return (isWanted ? engine::ScalarText(fields_[name]) : "") + ";";
  };
  return value("role_create_time", add_role_create_time) + value("active_day", add_active_day) +
         value("version_number", add_version_number);
}

void AliCloudLogBase::Write(const Json& value) {
  // A float held as a double shows digits that nobody wrote, 0.1f being about 0.10000000149; going
  // back to float before formatting is meant to leave them out.
  const bool isReal = value.GetKind() == Json::Kind::Real;
  text_ += (isReal ? engine::Format("{0}", float(value.AsReal())) : engine::ScalarText(value)) + ";";
}

// The names must have been added before, since the values are looked up among the fields. Their
// order here is the order of the columns.
void AliCloudLogBase::WriteFields(std::initializer_list<const char*> names) {
  for (const char* name : names) Write(Fields()[name]);
}

// Writes eight columns: Level, the Vorod stage, Hp, Attack, the named field, Gold, Exp and Token.
// The named field has to be added first; the other seven go into the text alone and not into the
// JSON.
void AliCloudLogBase::WritePlayer(const char* field) {
  const Main& root = Main::Instance();
  Write(PlayerFacts::Currency(ItemType::Level));
  Write(root.rzPlayerInfoMgr->GetVorodStage());
  Write(root.playerAttributeManager->Hp());
  Write(root.playerAttributeManager->Attack());
  WriteFields({field});
  for (ItemType currency : {ItemType::Gold, ItemType::Exp, ItemType::Token}) Write(PlayerFacts::Currency(currency));
}

// --- anywhere ---

AliCloudLogClick::AliCloudLogClick(int code) { Add({Field{"event_type", code}}); }

AliCloudCurrencyLog::AliCloudCurrencyLog(const std::string& currency, const std::string& reason, int count, int balance,
                                         int skinId) {
  Add({{"currency_type", currency},
       {"reason", reason},
       {"currency_count", count},
       {"currency_balance", balance},
       {"skin_id", skinId}});
}

AliCloudLogLoading::AliCloudLogLoading() {
  Add({{"config_cost_time", Cost(LoadingTimeType::ConfigInit)},
       {"server_data_cost_time", Cost(LoadingTimeType::LoginReqData)},
       {"loading_bar_cost_time", Cost(LoadingTimeType::LoadingBar)}});
  WriteFields({"config_cost_time", "server_data_cost_time", "loading_bar_cost_time"});
}

// The record carries the enum's number: LimitTime_2 is logged as 10002.
AliCloudLimitTimeLog::AliCloudLimitTimeLog(LimitTime limit) { Add({Field{"limit_time", int(limit)}}); }

// The number is the enum's and not the one in the name: VerificationOpen_16 is logged as 3.
AliCloudLimitRechargeLog::AliCloudLimitRechargeLog(Indulge_recharge limit) {
  Add({Field{"limit_recharge", int(limit)}});
}

// --- endless runs ---

AliCloudLogLoadingEndless::AliCloudLogLoadingEndless() {
  Add({Field{"scene_cost_time", Cost(LoadingTimeType::EnterRunner)}});
  WriteFields({"scene_cost_time"});
}

AliCloudLogEndlessPlayerInfo::AliCloudLogEndlessPlayerInfo() {
  Add({Round(), EndlessRuns(), SelectedWorld()});
  // The world is in the JSON only; the text has just these two columns.
  WriteFields({"only_label", "history_times"});
}

// The text has twelve columns: the world is left out and the obstacle comes twice. A field added
// to the JSON reaches the text only if it is named in the second list as well.
AliCloudLogEndlessRunningInfo::AliCloudLogEndlessRunningInfo() {
  Add({Round(),
       EndlessRuns(),
       StageUnderHero(),
       Block(),
       DeathPos(),
       Obstacle(),
       Speed(),
       PlayTime(),
       TimeSinceSaveMe(),
       Deaths(),
       SelectedWorld(),
       {"mission_code_death", MissionAtDeath()}});
  // The service counts columns, and has two for the obstacle.
  WriteFields({"only_label", "history_times", "stage_name", "block_name", "death_pos", "obstacle_name", "speed_grade",
               "obstacle_name", "use_time", "this_time", "death_times", "mission_code_death"});
}

AliCloudLogSaveme::AliCloudLogSaveme(const std::string& paymentType) {
  const Main& root = Main::Instance();
  Add({Round(), Field{"payment_type", paymentType}, SelectedWorld(), StageUnderHero(), Block(), Obstacle(), Speed(),
       PlayTime(), TimeSinceSaveMe(), Deaths()});
  // The score is read from the data of the run, so the record has to be made while that exists.
  Add({{"high_score", root.zizMainManager->HistoryScore()},
       {"current_score", root.runnerManager->runnerStateData->Score},
       {"multiplier", root.playerAttributeManager->ScoreMultiplierAdd()}});
}

AliCloudLogEndlessEndInfo::AliCloudLogEndlessEndInfo() {
  const MissionCodes missions = MissionsAtEnd();
  Add({Round(), EndlessRuns(), StageUnderHero(), Block(), DeathPos(), Obstacle(), Speed(), PlayTime(), Deaths()});
  Add({{"coins_collect", Run().GoldCollectNumber()},
       SelectedWorld(),
       {"mission_code_go", missions.go},
       {"mission_code_count", missions.count},
       {"mission_code_reward", missions.reward},
       WornSkin()});
}

// --- levels ---

AliCloudLogLoadingGameLevel::AliCloudLogLoadingGameLevel() {
  Add({Level(), {"scene_cost_time", Cost(LoadingTimeType::EnterRunner)}});
  WriteFields({"game_level_id", "scene_cost_time"});
}

AliCloudLogGameLevelPlayerInfo::AliCloudLogGameLevelPlayerInfo() {
  // The time is a text with slashes between all its parts, so it has neither spaces nor colons.
  Add({{"time", engine::FormatValue(RZTimeDateMgr::GetNowTimeDate(false), "yyyy/MM/dd/HH/mm/ss")},
       {"score_add", Main::Instance().playerAttributeManager->ScoreAdd()},
       Level(),
       {"round_id", Run().RoundId}});
  // The time becomes the fifth column, and the three names below follow as the ninth to the
  // eleventh.
  WritePlayer("time");
  WriteFields({"score_add", "game_level_id", "round_id"});
}

AliCloudLogGameLevelStartInfo::AliCloudLogGameLevelStartInfo() { Add({Round(), RegisterDay(), Level()}); }

AliCloudLogGameLevelPlayerBeHit::AliCloudLogGameLevelPlayerBeHit() {
  Add({Level(), StartStage(), Block(), Obstacle(), Speed()});
}

AliCloudLogGameLevelPass::AliCloudLogGameLevelPass() {
  const GameLevelInfo* progress = Main::Instance().gameLevelManager->GetLevelInfo(LevelId());
  // The three lowest bits are the stars: 5 is binary 101 and gives 1, 0 and 1. A level without an
  // entry gives three zeros.
  const int bits = progress ? progress->missionState : 0;
  const Json stars = Json::Members{{"star_1", bits & 1}, {"star_2", bits >> 1 & 1}, {"star_3", bits >> 2 & 1}};
  // The stars go in as a list of one object, and into the JSON only.
  Add({Level(), Round(), RegisterDay(), PlayTime(), Deaths(), {"target_state", Json::Items{stars}}});
  WriteFields({"game_level_id", "only_label", "register_day", "use_time", "death_times"});
}

// Takes the level from the caller rather than the current one, and wraps the pair in a list of one
// object.
AliCloudLogGameLevelWhole::AliCloudLogGameLevelWhole(int state, int levelId) {
  const Json level = Json::Members{{"game_level_state", state}, {"game_level_id", levelId}};
  Add({Field{"level_state_and_id", Json::Items{level}}});
}

// --- the special event ---

AliCloudSpecialStartLog::AliCloudSpecialStartLog(int eventId, int historyTimes, int completeTimes) {
  Add({Round(),
       {"specialhistory_times", historyTimes},
       {"specialcomplete_times", completeTimes},
       {"special_id", eventId},
       WornSkin()});
}

AliCloudSpecialDeathLog::AliCloudSpecialDeathLog(int eventId) {
  Add({Round(), StartStage(), Block(), Obstacle(), {"special_id", eventId}});
}

AliCloudSpecialReviveLog::AliCloudSpecialReviveLog(int eventId, const std::string& paymentType, int grade) {
  Add({Round(), StartStage(), Block(), Obstacle()});
  Add({{"special_id", eventId}, {"payment_type", paymentType}, {"special_grade", grade}, Deaths()});
}

// Here target_state is a plain number, unlike the list in AliCloudLogGameLevelPass.
AliCloudSpecialCompleteLog::AliCloudSpecialCompleteLog(int eventId, int targetState) {
  Add({Round(), {"special_id", eventId}, PlayTime(), {"target_state", targetState}, Deaths()});
}

// Has no round label, unlike the other records of the special event.
AliCloudGetSpecialADLog::AliCloudGetSpecialADLog(int getTimes, int coolDown, int historyTimes, int completeTimes) {
  Add({{"cd_time", coolDown},
       {"get_times", getTimes},
       {"specialhistory_times", historyTimes},
       {"specialcomplete_times", completeTimes}});
}

// --- guides and missions ---

AliCloudLogGameLeveGuideInfo::AliCloudLogGameLeveGuideInfo(float x, float y, float z) {
  // For 1.5, 2.5 and 3.5 the text is 0;1.5;2.5;3.5; with the constant online time in front.
  Add({{"online_time", kSdkOnlineTime}, {"pos_x", x}, {"pos_y", y}, {"pos_z", z}});
  WriteFields({"online_time", "pos_x", "pos_y", "pos_z"});
}

AliCloudLogGameLeveTipsInfo::AliCloudLogGameLeveTipsInfo() {
  Add({{"online_time", kSdkOnlineTime}, Level()});
  WriteFields({"online_time", "game_level_id"});
}

AliCloudLogTutorialCompleteInfo::AliCloudLogTutorialCompleteInfo(int step) { Add({Field{"tutorials_num", step}}); }

AliCloudLogGradeTutorialActionInfo::AliCloudLogGradeTutorialActionInfo() {
  Add({Field{"online_time", kSdkOnlineTime}});
  // The constant online time fills the fifth of the player's columns; the JSON has none of the
  // other seven.
  WritePlayer("online_time");
}

AliCloudLogMissionCompleteInfo::AliCloudLogMissionCompleteInfo(int missionId) {
  Add({{"online_time", kSdkOnlineTime}, {"mission_id", missionId}});
  WritePlayer("online_time");
  WriteFields({"mission_id"});
}

AliCloudMissionLog::AliCloudMissionLog(int missionId, int rewardTimes) {
  Add({{"mission_reward_code", missionId}, {"mission_reward_times", rewardTimes}});
}

// --- building, boxes, skins and weapons ---

AliCloudBuildLog::AliCloudBuildLog(int worldIndex, int buildingId, int levelId, const std::string& paymentType,
                                   int currencyCount, int buildTimes) {
  Add({World(worldIndex),
       {"buliding_id", buildingId},
       {"level_id", levelId},
       {"payment_type", paymentType},
       {"currency_count", currencyCount},
       {"build_times", buildTimes}});
}

AliCloudBoxLog::AliCloudBoxLog(const std::string& boxType, const std::string& getType, int freeTimes) {
  Add({{"box_type", boxType}, {"get_type", getType}, {"free_times", freeTimes}});
}

AliCloudOpenBoxLog::AliCloudOpenBoxLog(const std::string& boxType, const std::string& operation, int quickenSpend,
                                       int coins, int gems, int tokens, int skin) {
  Add({{"box_type", boxType}, {"box_operate", operation}, {"quicken_spend", quickenSpend}});
  Add({{"reward_coin", coins}, {"reward_gem", gems}, {"reward_token", tokens}, {"reward_skin", skin}});
}

AliCloudSkinEnter::AliCloudSkinEnter(int isTutorial, const std::string& ownedSkins) {
  Add({Round(), {"is_tutorial", isTutorial}, {"balance_skin", ownedSkins}});
}

AliCloudSkinView::AliCloudSkinView(int skin, int available, int gems, int tokens) {
  Add({Round(), {"skin_view", skin}, {"skin_available", available}, {"balance_gem", gems}, {"balance_token", tokens}});
}

// Gems and tokens are logged as passed in; whether that is before or after the price is paid is up
// to the caller.
AliCloudSkinBuy::AliCloudSkinBuy(int skin, const std::string& complete, int gemPrice, int tokenPrice, int specialPrice,
                                 int gems, int tokens) {
  Add({Round(), {"skin_buy", skin}, {"complete", complete}});
  Add({{"price_gem", gemPrice}, {"price_token", tokenPrice}, {"price_special", specialPrice}});
  Add({{"balance_gem", gems}, {"balance_token", tokens}});
}

AliCloudLogGetWeaponInfo::AliCloudLogGetWeaponInfo(int weaponId) {
  // Asks the date manager for the total, where the guide and grade records log the constant
  // kSdkOnlineTime.
  Add({{"online_time", Main::Instance().rzTimeDateMgr->TotalOnlineTime()},
       {"weapon_id", weaponId},
       {"weapon_cnt", Record().WeaponsInfo.size()}});
  WritePlayer("online_time");
  WriteFields({"weapon_id", "weapon_cnt"});
}

}  // namespace game
