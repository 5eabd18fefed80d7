/*
 * Gathers the player's identity, level and balances into JSON objects for the publisher. The ad,
 * session and task records derive from a common base, whose constructor fills in the player before
 * theirs adds what is special to them. The login and logout records stand apart and build their
 * objects from scratch. Nothing is refreshed later, so a record has to be made when its event
 * happens, after whatever it reads has been brought up to date.
 */
#include "publisher/sdk_events.h"

#include "data/save/ab_test_manager.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "progression/levels/game_level_manager.h"
#include "publisher/player_facts.h"
#include "publisher/sdk/sdk_answers.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/main.h"

namespace game {

using engine::Json;

namespace {

// The publisher's forms ask for these; this game has neither parties nor VIPs.
void AddUnusedFields(Json& fields) {
  for (const char* name : {"party_id", "vip_type", "vip_level", "vip_remain", "svip_remain", "history_recharge"})
    fields.Set(name, 0);
}

}  // namespace

LorvekSdkCustomizeEventBaseInfo::LorvekSdkCustomizeEventBaseInfo() {
  // The assignment replaces the whole object, so it has to stand before the Set calls below;
  // placed after them, it would throw their values away.
  fields = Json::Members{{"event_id", 0},  // set when it is sent
                         {"server_id", NetMgr::ServerId},
                         {"server_name", ""},
                         {"role_create_time", PlayerFacts::CreateTime()},
                         {"role_id", PlayerFacts::RoleId()},
                         {"role_name", PlayerFacts::RoleName()},
                         {"role_level", PlayerFacts::Currency(ItemType::Level)}};
  AddUnusedFields(fields);
  fields.Set("from_share_point_id", -1);
  fields.Set("origin_open_id", "");
  fields.Set("origin_register_time", 0);
  fields.Set("reporting_Id", ABTestManager::Instance().GetABGroupName());
  fields.Set("currency_balance_info", PlayerFacts::Balances());
}

// The base constructor has run by now, so these four keys join the player's fields instead of
// replacing them.
LorvekSdkADState::LorvekSdkADState(const std::string& style, const std::string& placement) {
  fields.Set("cp_open_id", SdkCenterManager::Instance().OpenId());
  fields.Set("costomize_ad_vertising", "今日头条");
  fields.Set("costomize_style", style);
  fields.Set("costomize_ad_position_id", placement);
}

LorvekSdkSessionDuration::LorvekSdkSessionDuration(int seconds) { fields.Set("session_duration", seconds); }

LorvekSdkTaskState::LorvekSdkTaskState(int status, int type, int seconds) {
  constexpr int kLevel = 1, kPublishersTypesBeginAt = 4;
  // Only type 1 looks up a level. For other types, or while no level is current, the pointer is
  // null and the record goes out with id 0 and an empty name.
  const GameLevelData* level = type == kLevel ? Main::Instance().gameLevelManager->currData : nullptr;
  fields.Set("task_id", level ? level->Id : 0);
  fields.Set("task_name", level ? level->levelName : "");
  fields.Set("task_used_time", seconds);
  fields.Set("task_status", status);
  // The game's types are shifted into the publisher's range: a level, type 1, is sent as 5, and
  // type 0 as 4.
  fields.Set("task_type", kPublishersTypesBeginAt + type);
}

// This one doesn't derive from the player's record and asks PlayerFacts for nothing, as it is also
// sent before the login is done.
LorvekSdkLoginState::LorvekSdkLoginState(int id, const std::string& name, int seconds) {
  fields = Json::Members{{"event_id", 0},
                         {"open_id", SdkCenterManager::Instance().OpenId()},
                         {"progress_id", id},
                         {"progress_name", name},
                         {"progress_time", seconds}};
}

// The event id is already filled in here, unlike in the other records, which start with 0.
LorvekSdkLogoutInfo::LorvekSdkLogoutInfo(const RZSDKUserCenterConfig& config) {
  const SdkCenterManager& sdk = SdkCenterManager::Instance();
  const SdkUiVisitManager& visits = SdkUiVisitManager::Instance();
  fields = Json::Members{{"open_id", sdk.OpenId()},
                         {"account_type", sdk.AccountType()},
                         {"role_id", PlayerFacts::RoleId()},
                         {"role_name", PlayerFacts::RoleName()},
                         {"role_create_time", PlayerFacts::CreateTime()},
                         {"role_level", PlayerFacts::Currency(ItemType::Level)},
                         {"event_id", int(LorvekSdkEvent::Logout)},
                         {"app_id", config.app_id},
                         {"event_time", RZTimeDateMgr::GetNowTimeSpan(true)},
                         {"platform_id", config.platform_id},
                         {"channel_id", config.channel_id},
                         {"currency_balance_info", PlayerFacts::Balances()},
                         {"distributor_id", config.distributor_id},
                         {"store_name", config.store_name},
                         {"server_id", NetMgr::ServerId}};
  AddUnusedFields(fields);
  fields.Set("recharge_type", "CNY");
  fields.Set("role_exp", 0);
  fields.Set("online_time", Main::Instance().rzTimeDateMgr->TotalOnlineTime());
  // The visits are only read here. UpdateCurrentUiTime has to be called beforehand, or the list
  // lacks the seconds spent on the present screen since the last switch. The total adds up the
  // visits of the listed screens: two to one and three to another give 5.
  fields.Set("last_operation", int(visits.GetCurrentUi()));
  fields.Set("sys_op_count", engine::WriteRecord(visits.GetUiVisitList()));
  fields.Set("page_visit_count", visits.GetReportLogUiVisitTotal());
}

}  // namespace game
