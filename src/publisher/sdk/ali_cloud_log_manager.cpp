#include "publisher/sdk/ali_cloud_log_manager.h"

#include "data/save/ab_test_manager.h"
#include "data/save/app_const.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "publisher/log_records.h"
#include "publisher/player_facts.h"
#include "publisher/sdk/publisher_settings.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/sdk_answers.h"
#include "publisher/sdk_center_manager.h"

namespace game {

using engine::Json;
using engine::LogWarning;

namespace {

constexpr const char* GlobalProject = "dodidevo-vora-vav";
constexpr const char* ChinaProject = "iquellin-tlog";

bool IsGlobal(const std::string& appId) { return appId == std::to_string(AppConst::GlobalAppid); }

int NumberIn(const std::string& text) {
  int number = 0;
  engine::ParseNumber(text, number);
  return number;
}

std::string NowInChina(const char* format) { return engine::FormatValue(RZTimeDateMgr::GetNowTimeDate(false), format); }

void Send(const std::string& appId, const std::string& topic, const std::string& json) {
  const char* project = IsGlobal(appId) ? GlobalProject : ChinaProject;
  RZSDK::Instance().Call("sendAliyun", {project, "app-" + appId, topic, "app_" + appId, json});
}

}  // namespace

void AliCloudLogManager::HandOverKeys() {
  const std::string appId = SdkCenterManager::Instance().AppId();
  const auto& service = IsGlobal(appId) ? PublisherSettings::Get().LogGlobal : PublisherSettings::Get().LogChina;
  if (!service.Endpoint.empty() && !service.KeyId.empty() && !service.KeySecret.empty())
    RZSDK::Instance().Call("initAliyunParameter", {service.Endpoint, service.KeyId, service.KeySecret});
  LogWarning("App id =" + appId);
}

void AliCloudLogManager::SendEvent(AliCloudEvent event, const AliCloudLogBase& record) {
  const std::string topic = engine::NameOf(event);
  LogWarning("SDK AliCloudLog: evtId=" + topic);
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  const RZSDKUserCenterConfig* config = sdk.GetUserCenterConfig();
  if (!config) return;
  const Json envelope = Json::Members{{"source", "app_" + config->app_id},
                                      {"app_id", config->app_id},
                                      {"platform_id", config->platform_id},
                                      {"open_id", sdk.OpenId()},
                                      {"channel_id", config->channel_id},
                                      {"distributor_id", config->distributor_id},
                                      {"event_date", NowInChina("yyyy-MM-dd")},
                                      {"event_time", NowInChina("yyyy-MM-dd HH:mm:ss")},
                                      {"__topic__", topic},
                                      {"topic", topic},
                                      {"event_id", int(event)},
                                      {"log_data", record.GetLogDataStr()},
                                      {"reporting_Id", ABTestManager::Instance().GetABGroupName()}};
  LogWarning("SDK AliCloudLog log_data=" + record.GetLogDataStr());
  Send(config->app_id, topic, envelope.Write());
}

void AliCloudLogManager::SendEvent2(AliCloudEvent2 event, const AliCloudLogBase& record) {
  const std::string topic = engine::NameOf(event);
  LogWarning("SDK AliCloudLog2: evtId =" + topic);
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  const RZSDKUserCenterConfig* config = sdk.GetUserCenterConfig();
  if (!config) return;
  const Json envelope = Json::Members{{"topic", topic},
                                      {"source", "app_" + config->app_id},
                                      {"app_id", NumberIn(config->app_id)},
                                      {"distributor_id", NumberIn(config->distributor_id)},
                                      {"platform_id", NumberIn(config->platform_id)},
                                      {"channel_id", NumberIn(config->channel_id)},
                                      {"event_id", int(event)},
                                      {"event_date", NowInChina("yyyy-MM-dd")},
                                      {"event_time", NowInChina("yyyy-MM-dd HH:mm:ss")},
                                      {"open_id", sdk.OpenId()},
                                      {"server_id", NetMgr::ServerId},
                                      {"role_id", PlayerFacts::RoleId()},
                                      {"role_name", PlayerFacts::RoleName()},
                                      {"role_level", PlayerFacts::Currency(ItemType::Level)},
                                      {"log_data", record.Fields()},
                                      {"is_test", AppConst::Get().IsRelease ? 0 : 1},
                                      {"reporting_Id", ABTestManager::Instance().GetABGroupName()},
                                      {"version_number", sdk.GetVersionNumber()}};
  const std::string json = envelope.Write();
  Send(config->app_id, topic, json);
  LogWarning("SDK AliCloudLog2 data =" + json);
}

}  // namespace game
