/*
 * Keeps the live records and turns a changed field into a commit. FieldOf maps an UpdateType to a
 * described member of LoginBody, whose offset lets the code read or set the value in place. Single
 * values are committed at once, while lists wait in mCommintDict for the timer's FireAction.
 * InitNet has to run before Login, because requests go through the component that it adds, and
 * saving does nothing until Login has filled m_body.
 */
#include "data/save/net_mgr.h"

#include <algorithm>
#include <cstring>

#include "data/loading_time_log.h"
#include "data/save/app_const.h"
#include "data/save/arena_records.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_login_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "data/save/servers.h"
#include "engine/content/fields_json.h"
#include "engine/platform/system.h"
#include "foundation/logging/assert.h"
#include "foundation/threading/timer_manager.h"

namespace game {

using engine::Json;

namespace {

// A list that changes many times within this span is written once.
constexpr float kFlushSeconds = 3;

// The record's member that a type saves; "" for none. Skins are saved by their manager, with the whole record.
std::string FieldNameOf(UpdateType type) {
  // A type named like its stored member falls to the default. A new type with neither such a
  // member nor a case here runs into the assertion in FieldOf.
  switch (type) {
    case UpdateType::DailyMissionInfo:
    case UpdateType::GrowthMissionInfo:
    case UpdateType::GradeMissionLvAwardInfo:
    case UpdateType::GradeMissionInfo:
    case UpdateType::GradeTutorialMissionInfo:
    case UpdateType::FashionInfo:
    case UpdateType::SkinInfo:
    case UpdateType::TotleMissionRecordInfo:
    case UpdateType::DailyMissionRecordInfo:
    case UpdateType::MallStatesInfo:
    case UpdateType::SignIn:
    case UpdateType::newPlayerGiftPanelShow:
      return {};
    case UpdateType::SingleStrengthTime:
      return "strengthLastTime";
    case UpdateType::SingleStrengthCount:
      return "strengthBoughtCount";
    case UpdateType::SingleVorodGradeStageAwards:
      return "vorodGradeStageAwards";
    case UpdateType::AcrossDayTime:
      return "acrossDayTime";
    case UpdateType::PlayerNameAndIcon:
      return "PlayerInfo";
    case UpdateType::TotalOnlineTime:
      return "totalOnlineTime";
    case UpdateType::SingleTicketCount:
      return "ticketBoughtCount";
    case UpdateType::ShowADTicketCount:
      return "ticketShowADCount";
    default:
      return engine::NameOf(type);
  }
}

const engine::Field* FieldOf(UpdateType type) {
  const std::string name = FieldNameOf(type);
  if (name.empty()) return nullptr;
  // Looks among the stored names, so it has to be "PlayerInfo" and not playerInfo.
  const engine::Field* field = engine::TypeOf<LoginBody>().fields().Find(name);
  Assert::IsTrue(field != nullptr, "The save record has no member {0}", name);
  return field;
}

}  // namespace

void NetMgr::InitNet(engine::SceneObject& root) {
  // A second call would add another component and another timer.
  if (root.Get<NetLoginMgr>()) return;
  m_netMgr = root.Add<NetLoginMgr>();
  TimerManager::Instance().DoTimer(kFlushSeconds, {this, &NetMgr::FireAction}, 0);
}

bool NetMgr::Login() {
  LoadingTimeLog::Instance().Begin(LoadingTimeType::LoginReqData);
  GameDataManager& data = GameDataManager::Instance();
  if (!m_body) m_body = data.GetDataByKeyValueStore();
  const engine::Clock& clock = engine::Clock::Current();
  // With UTC at 1000 ticks and the steady clock at 400 the base is 600; at a steady 450 the server
  // time is 1050, even if the device's clock was changed in between.
  ServerTimeBase = clock.UtcTicks() - clock.SteadyTicks();
  LoginTimeDate = RZTimeDateMgr::GetServerTimeSpan();
  // Widened before the multiplication, since present Unix seconds times 1000 don't fit into 32
  // bits.
  m_body->serverTime = int64_t(LoginTimeDate) * 1000;
  // Set once: a further Login before the registration is done keeps the first time.
  if (m_body->bIsRegister && m_body->createTime == 0) m_body->createTime = m_body->serverTime;
  // Comes before SendDataToServer, which reads the arena's score.
  InitArenaBody();
  data.SendDataToServer();
  LoadingTimeLog::Instance().End(LoadingTimeType::LoginReqData);
  IsLogin = true;
  OnLoginComplete();
  return true;
}

void NetMgr::InitArenaBody() {
  GameDataManager& data = GameDataManager::Instance();
  if (!arenaBody) arenaBody = data.GetArenaKeyValueStore();
  if (!arenaBody) {
    arenaBody = std::make_shared<ArenaBody>();
    // GetUniquenessUUID can fall back on this id later, when the publisher gives none.
    arenaBody->openId = publisher.OpenId();
  }
  data.SetArenaKeyValueStore();  // also replaces a damaged text, which the load has set aside
  OnArenaLoaded();
}

void NetMgr::SaveToServer(UpdateType type) {
  const engine::Field* field = FieldOf(type);
  if (!m_body || !field) return;
  if (field->type->kind != engine::TypeKind::List) return CommitInfo({type});
  // Only the type waits, not the value, so the flush takes the list as it is by then. A type that
  // already waits isn't added twice.
  if (std::find(mCommintDict.begin(), mCommintDict.end(), type) == mCommintDict.end()) mCommintDict.push_back(type);
}

void NetMgr::SaveToServer(UpdateType type, int value) {
  const engine::Field* field = FieldOf(type);
  // The copy below writes exactly the bytes of an int, so a member of another kind, such as a bool
  // or a 64-bit time, is left alone and nothing is saved.
  if (!m_body || !field || field->type->kind != engine::TypeKind::Int32) return;
  std::memcpy(reinterpret_cast<char*>(m_body.get()) + field->offset, &value, sizeof value);
  CommitInfo({type});
}

void NetMgr::FireAction(float) {
  // The queue is emptied before the commit, so a type added meanwhile waits for the next turn and
  // isn't lost.
  if (!mCommintDict.empty()) CommitInfo(std::exchange(mCommintDict, {}));
}

// Types without a field are left out of the update. The request is posted even if none remains,
// and the record is stored all the same.
void NetMgr::CommitInfo(const std::vector<UpdateType>& types) {
  if (!m_body) return;
  Json::Members update;
  for (UpdateType type : types) {
    const engine::Field* field = FieldOf(type);
    if (!field) continue;
    update.emplace_back(field->name, WriteValue(*field->type, reinterpret_cast<char*>(m_body.get()) + field->offset));
  }
  Json request =
      Json::Members{{"rzOpenId", GetUniquenessUUID()}, {"update", std::move(update)}, {"del", Json::NewObject()}};
  PostForHttp(Protocol::CommitInfo, FormatReqStr(WriteRecordJson(request)));
}

void NetMgr::PostForHttp(const std::string& path, const std::string& json, const Reply& reply) {
  m_netMgr->Post(path, json, reply);
}

void NetMgr::PostHttp(const std::string& address, const std::string& json, const Headers& headers) {
  m_netMgr->PostJson(address, json, headers);
}

// Prefers the publisher's id, then the one kept in the arena record, and ends with the device's.
std::string NetMgr::GetUniquenessUUID() {
  if (AppConst::Get().IsSdk) {
    if (std::string openId = publisher.OpenId(); !openId.empty()) return openId;
    if (publisher.IsActivity()) {
      // This may run before InitArenaBody, which then keeps the object loaded here.
      if (!arenaBody) arenaBody = GameDataManager::Instance().GetArenaKeyValueStore();
      if (arenaBody) return arenaBody->openId;
    }
  }
  return "qvxTest30" + engine::System::DeviceId();
}

std::string NetMgr::GetUrl() const {
  const Servers& servers = Servers::Get();
  if (!AppConst::Get().IsRelease) return servers.GameDevelopment;
  // The id is compared as text: "150" picks the Chinese server, and all others get the global one.
  bool china = publisher.AppId() == std::to_string(AppConst::ChinaAppid);
  return china ? servers.GameChina : servers.GameGlobal;
}

}  // namespace game
