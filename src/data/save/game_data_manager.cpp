#include "data/save/game_data_manager.h"

#include "data/save/arena_records.h"
#include "data/save/net_login_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/storage/store.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using engine::Json;
using engine::Store;

namespace {

// What the store holds under that key. False when there is nothing that could be read at all. A text with faults is
// kept under another key first: the next write replaces it.
template <class T>
bool ReadStored(const char* key, T& record) {
  std::string text = Store::Instance().GetText(key);
  if (text.empty()) return false;
  std::string fault;
  bool readable = true;
  engine::ReadOptions options;
  options.fault = [&](int, const std::string& place, const std::string& reason) {
    readable = readable && !place.empty();  // else only that member keeps its default
    if (fault.empty()) fault = place + ": " + reason;
  };
  try {
    ReadRecord(Json::Parse(text), record, options);
  } catch (const engine::JsonError& error) {
    readable = false;
    fault = error.what();
  }
  if (fault.empty()) return true;

  std::string copy;
  for (int n = 1; copy.empty() || Store::Instance().Has(copy); ++n) copy = key + (".damaged-" + std::to_string(n));
  Store::Instance().SetText(copy, std::move(text));
  BlLog::ErrorT("GameDataManager", "The stored {0} is damaged and stays as {1}: {2}", key, copy, fault);
  return readable;
}

Json::Items PendingRequests() {
  Json list = UserPrefs::GetJson(GameDataKey::UPDATE_LIST, {});
  return list.IsArray() ? list.GetItems() : Json::Items();
}

}  // namespace

std::unique_ptr<LoginBody> GameDataManager::GetDataByKeyValueStore() {
  auto record = std::make_unique<LoginBody>();
  if (!ReadStored(GameDataKey::ALL_MESSAGE, *record)) record = std::make_unique<LoginBody>();
  return record;
}

std::shared_ptr<ArenaBody> GameDataManager::GetArenaKeyValueStore() {
  auto record = std::make_shared<ArenaBody>();
  if (!ReadStored(GameDataKey::ZIZ_MESSAGE, *record)) return nullptr;
  if (!record->arenaInfo) record->arenaInfo = std::make_shared<ArenaInfo>();
  return record;
}

void GameDataManager::Init() { UserPrefs::OnBeforeSave().Add(this, &GameDataManager::PutRecords); }

void GameDataManager::SaveAll() { UserPrefs::Save(); }

bool GameDataManager::Put(const char* key, std::string text) {
  Store& store = Store::Instance();
  if (stored_ && !store.Has(GameDataKey::ALL_MESSAGE)) return false;  // the player had everything deleted: that lasts
  store.SetText(key, std::move(text));
  stored_ = store.Has(GameDataKey::ALL_MESSAGE);
  return true;
}

void GameDataManager::PutRecords() {
  const NetMgr& net = NetMgr::Instance();
  if (net.m_body) Put(GameDataKey::ALL_MESSAGE, engine::RecordText(*net.m_body));
  if (net.arenaBody) Put(GameDataKey::ZIZ_MESSAGE, engine::RecordText(*net.arenaBody));
}

void GameDataManager::ClientDataToKeyValueStore() {
  auto& record = NetMgr::Instance().m_body;
  if (record && Put(GameDataKey::ALL_MESSAGE, engine::RecordText(*record))) UserPrefs::SaveDelayed();
}

void GameDataManager::SetArenaKeyValueStore() {
  auto& record = NetMgr::Instance().arenaBody;
  if (record && Put(GameDataKey::ZIZ_MESSAGE, engine::RecordText(*record))) UserPrefs::SaveDelayed();
}

void GameDataManager::SendDataToServer() {
  using enum UpdateType;
  NetMgr& net = NetMgr::Instance();
  net.CommitInfo({GameWorldInfo,     GameLevelInfo,      GameItemInfo,        WeaponsInfo,
                  GuideInfo,         OpenFunInfo,        TrailInfo,           PlayerNameAndIcon,
                  ZIZShopPlayerInfo, SingleStrengthTime, SingleStrengthCount, SingleVorodGradeStageAwards,
                  AcrossDayTime,     MissionBoxState,    firstEnterEndless,   newrank,
                  firstEnter,        TotalOnlineTime,    SingleTicketCount,   ShowADTicketCount,
                  activityDay,       shopFreeBoxCount,   enterLevelCount,     enterEndlessCount});

  ArenaRankSubmitScoreReq request{net.GetUniquenessUUID(), net.arenaBody->score, GetHead(), GetVorodStage()};
  net.PostForHttp(Protocol::ArenaSubmitScore, net.FormatReqStr(engine::RecordText(request)), [this](auto& reply) {
    ArenaRankSubmitScoreResTemp answer;
    if (!reply || !ReadRecord(Json::Parse(*reply), answer)) return;
    if (answer.code == 0 && answer.body.rankIdx != 0) OnScoreRanked(answer.body);
  });
}

void GameDataManager::UpdateList(const std::string& request) {
  Json::Items requests = PendingRequests();
  requests.emplace_back(request);
  Store::Instance().SetText(GameDataKey::UPDATE_LIST, Json(std::move(requests)).Write());
  Store::Instance().SetInt(GameDataKey::SEND_STATE, 0);
  UserPrefs::SaveDelayed();
}

void GameDataManager::ClientDataToServer() {
  for (const Json& request : PendingRequests()) NetMgr::Instance().PostForHttp(Protocol::CommitInfo, request.AsText());
  Store::Instance().Delete(GameDataKey::UPDATE_LIST);
}

}  // namespace game
