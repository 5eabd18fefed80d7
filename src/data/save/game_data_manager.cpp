/*
 * Moves the player's record and the arena record between the live objects in NetMgr and their JSON
 * texts in the key-value store. Loading goes through ReadStored, which falls back on the text of
 * the earlier save when the present one is damaged. Init hooks PutRecords in before a save, so
 * both texts are renewed from the live records just before they reach the disk. SaveAll gathers
 * the requests of one frame into a single save. SendDataToServer commits the fields and posts the
 * arena's score, and a stored list keeps requests that wait for the server.
 */
#include "data/save/game_data_manager.h"

#include "data/save/arena_records.h"
#include "data/save/net_login_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/platform/notices.h"
#include "engine/storage/store.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

using engine::Json;
using engine::Store;

namespace {

// A record with one bad member has a fault and is still usable, so the two must be tested
// separately.
struct Reading {
  bool usable = true;  // false: nothing of the record could be read
  std::string fault;   // the first
};

template <class T>
Reading Read(const std::string& text, T& record) {
  Reading reading;
  engine::ReadOptions options;
  options.fault = [&](int, const std::string& place, const std::string& reason) {
    // An empty place stands for the record as a whole. One such fault makes it unusable for good,
    // while a fault at a named member leaves the flag as it was.
    reading.usable = reading.usable && !place.empty();  // else only that member keeps its default
    if (reading.fault.empty()) reading.fault = place + ": " + reason;
  };
  try {
    const Json json = Json::Parse(text);
    // A bare number or a list is valid JSON and parses without an error, so it has to be refused
    // here.
    if (!json.IsObject()) return {false, "it is no record"};
    ReadRecord(json, record, options);
  } catch (const engine::JsonError& error) {
    return {false, error.what()};
  }
  return reading;
}

// What the store holds under that key; false when there is nothing that could be read at all. A damaged value is set
// aside, and the player is told. The whole record of the save before it counts for more than what is left of it.
template <class T>
bool ReadStored(const char* key, T& record) {
  Store& store = Store::Instance();
  // A missing key is no damage, so this returns before anything is set aside or told.
  if (!store.Has(key)) return false;
  const Reading reading = Read(store.GetText(key), record);
  if (reading.fault.empty()) return true;

  // The damaged text gets its own key first, because SetText below writes the repaired record
  // under the old one.
  const std::string copy = store.SetAside(key);
  BlLog::ErrorT("GameDataManager", "The stored {0} is damaged and stays as {1}: {2}", key, copy, reading.fault);
  // The earlier text is read into an object of its own. If it has a fault too, what could be read
  // of the present one is still intact.
  T earlier;
  const bool restored = Read(store.EarlierText(key), earlier).fault.empty();
  if (restored) record = std::move(earlier);
  engine::Notices::Tell(
      restored ? "Your saved progress was damaged and is kept as {0}.\nThe game goes on from the save before it."
      : reading.usable
          ? "Your saved progress was damaged and is kept as {0}.\nThe game goes on with what could be read."
          : "A part of your saved progress was damaged and is kept as {0}.\nThat part begins anew.",
      {store.Path() + " (" + copy + ")"});
  // Storing the repaired record lets a later read find a sound text, so the same damage isn't
  // reported again.
  if (restored || reading.usable) store.SetText(key, engine::RecordText(record));
  return restored || reading.usable;
}

// The end of a run, say, asks for a save in each of its parts. The frame writes them all at once, at its end.
struct FrameSave {
  FrameSave() {
    using engine::World;
    // Between Begin and End SaveAll only sets isDue; outside a frame it saves at once. Ten
    // requests within one frame thus end in one write.
    World::Instance().AddStep(World::Step::Begin, [this] { isRunning = true; });
    World::Instance().AddStep(World::Step::End, [this] {
      isRunning = false;
      if (std::exchange(isDue, false)) UserPrefs::Save();
    });
  }
  bool isRunning = false;
  bool isDue = false;
};
engine::PerRoot<FrameSave> frameSave;

// A missing or unfit value gives an empty list, so callers can append or loop without a test.
Json::Items PendingRequests() {
  Json list = UserPrefs::GetJson(GameDataKey::UPDATE_LIST, {});
  return list.IsArray() ? list.GetItems() : Json::Items();
}

}  // namespace

std::unique_ptr<LoginBody> GameDataManager::GetDataByKeyValueStore() {
  auto record = std::make_unique<LoginBody>();
  // A failed read may have filled some members already, so the new player starts with a fresh
  // object.
  if (!ReadStored(GameDataKey::ALL_MESSAGE, *record)) record = std::make_unique<LoginBody>();
  return record;
}

std::shared_ptr<ArenaBody> GameDataManager::GetArenaKeyValueStore() {
  // The default isn't empty, so a missing key passes this test and ReadStored returns false for
  // it. Only a key that holds an empty text ends here; parsing that text would report damage.
  const bool isEmpty = Store::Instance().GetText(GameDataKey::ZIZ_MESSAGE, "no text at all").empty();
  if (isEmpty) return nullptr;  // that is no damage
  auto record = std::make_shared<ArenaBody>();
  if (!ReadStored(GameDataKey::ZIZ_MESSAGE, *record)) return nullptr;
  if (!record->arenaInfo) record->arenaInfo = std::make_shared<ArenaInfo>();
  return record;
}

void GameDataManager::Init() { UserPrefs::OnBeforeSave().Add(this, &GameDataManager::PutRecords); }

void GameDataManager::SaveAll() {
  if (frameSave->isRunning)
    frameSave->isDue = true;
  else
    UserPrefs::Save();
}

// Remembers in stored_ that the player's record was in the store. When it was and is gone, both
// records are refused, or the live objects would bring deleted progress back. A new player's first
// write passes, as stored_ is still false.
bool GameDataManager::Put(const char* key, std::string text) {
  Store& store = Store::Instance();
  if (stored_ && !store.Has(GameDataKey::ALL_MESSAGE)) return false;  // the player had everything deleted: that lasts
  store.SetText(key, std::move(text));
  stored_ = store.Has(GameDataKey::ALL_MESSAGE);
  return true;
}

// A record that isn't loaded yet is null and skipped, so a save before the first Login leaves its
// stored text alone.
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

// Needs arenaBody, whose score is read here, so NetMgr::Login calls it after InitArenaBody.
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
    if (!reply || !Read(*reply, answer).fault.empty()) return;
    // A rank of 0 is also the default, so an answer without a rank raises no event: code 0 with
    // rankIdx 12 does, code 0 with rankIdx 0 doesn't.
    if (answer.code == 0 && answer.body.rankIdx != 0) OnScoreRanked(answer.body);
  });
}

// Each request is kept as a JSON string within the list, which is why ClientDataToServer takes it
// out with AsText.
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
