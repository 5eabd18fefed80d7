// What reaches the whole game from outside: the features' keys in the store, remote configurations, and the answers of
// the publisher's SDK and of the arena's server. An error line is fine, an exception would end the app.
#include <gtest/gtest.h>

#include "app/bot/any_state.h"
#include "app/bot/monkey.h"
#include "app/scripting/simulation.h"
#include "data/backend/config_dispatcher.h"
#include "data/config/downloaded_tables.h"
#include "data/config/tables.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_login_mgr.h"
#include "engine/storage/store.h"
#include "engine/storage/temporary_folder.h"
#include "fuzz/mutated_text.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk/sdk_answers.h"
#include "shell/states/game_states.h"
#include "shell/test_game.h"
#include "shops/arena/ziz_main_manager.h"

namespace game {
namespace {

using engine::Json;

struct Exceptions {
  std::string text;
  engine::LogWatch watch{[this](const engine::LogMessage& message) {
    if (message.type == engine::LogType::Exception || message.type == engine::LogType::Assert) text += message.text;
  }};
};

template <class List>
const auto& OneOf(const List& list, engine::Random& random) {
  return list[size_t(random.Range(0, int(std::size(list))))];
}

SessionOptions Undrawn(const std::string& store) {
  SessionOptions options;
  options.store = store;
  options.draw = false;
  options.stepped = true;
  return options;
}

// Texts are damaged, numbers take values that no feature writes, and some change their kind.
void Damage(engine::Store& store, const std::string& key, const std::string& text, engine::Random& random) {
  static constexpr int kNumbers[] = {0, -1, 1, 7, 1000, INT32_MAX, INT32_MIN};
  const bool isNumber = store.GetInt(key, 0) == store.GetInt(key, 1);
  if (isNumber != (random.Range(0, 10) == 0))
    store.SetInt(key, OneOf(kNumbers, random));
  else
    store.SetText(key, Mutated(text, JsonPieces(), random));
}

TEST(Fuzz, FeaturesKeys) {
  const engine::TemporaryFolder folder;
  const std::string file = folder.Path() + "/store";
  MonkeyOptions played;
  played.session = Undrawn(folder.Path());
  played.seconds = 60;
  played.session.seed = 4;  // a player who knows the game
  ASSERT_EQ(Monkey(played).Play(), std::nullopt);
  const std::string good = *engine::ReadFile(file);
  const std::map<std::string, std::string> texts = engine::Store(file).Texts();
  std::vector<std::string> keys;
  for (auto& [key, text] : texts)
    if (key != GameDataKey::ALL_MESSAGE) keys.push_back(key);
  ASSERT_GT(keys.size(), 15u);

  const std::string record = texts.at(GameDataKey::ALL_MESSAGE);
  const int64_t gold = Json::Parse(record)["GameItemInfo"][0]["Count"].AsInteger();
  engine::Random random(Rounds::Seed());
  for (Rounds rounds(4); rounds.Next();) {
    engine::WriteFileSafely(file, good);
    std::string damage;
    {
      engine::Store store(file);
      for (int count = random.Range(1, 8); count > 0; --count) {
        const std::string& key = OneOf(keys, random);
        Damage(store, key, texts.at(key), random);
        damage += key + " = " + store.Texts()[key] + "\n";
      }
      store.Save();
    }
    SCOPED_TRACE(damage);
    const Exceptions exceptions;
    Session session(Undrawn(folder.Path()));
    for (int i = 0; i < 900 && Player::State() != "Home"; ++i) session.Frame(1 / 60.0);
    ASSERT_TRUE(NetMgr::Instance().m_body);
    ASSERT_GE(NetMgr::Instance().m_body->GameItemInfo.at(0).Count, gold);
    for (int screens = 0; screens < 5 && Player::State() == "Home"; ++screens) {
      BaseGameState& state = *OneOf(Main::Instance().gameStateManager->AllStates, random);
      if (NeedsMoreThanData(state)) continue;
      EnterAnyState(state);
      for (int i = 0; i < 20; ++i) session.Frame(1 / 60.0);
      Main::Instance().gameStateManager->ChangeState(GameStates::Home);
      for (int i = 0; i < 5; ++i) session.Frame(1 / 60.0);
    }
    ASSERT_EQ(exceptions.text, "");
  }
}

// What a careless editor or another version of the game may leave: one member of one row has another value of its kind
// or is missing, a row comes twice, or one or all entries of a list or a table are gone.
std::string DamageRow(Json& tables, engine::Random& random) {
  static constexpr int kNumbers[] = {0, -1, 1, 2, 7, 1000, 99999, INT32_MAX, INT32_MIN};
  static constexpr const char* kTexts[] = {"", "{1}", "{", "7", "no such thing"};
  auto& [name, table] = tables.GetMembers()[size_t(random.Range(0, int(tables.Size())))];
  Json* at = table.Has(name) ? table.Find(name) : &table;
  std::string place = name;
  while (at->Size() > 0) {
    const size_t index = size_t(random.Range(0, int(at->Size())));
    if (at->IsArray() && random.Range(0, 10) == 0) {
      at->GetItems().clear();
      return place + " empty";
    }
    if (at->IsArray() && random.Range(0, 20) == 0) {
      at->GetItems().erase(at->GetItems().begin() + long(index));
      return place + " without " + std::to_string(index);
    }
    if (at->IsArray() && random.Range(0, 20) == 0) {
      at->Add(at->GetItems()[index]);
      return place + " repeats " + std::to_string(index);
    }
    if (at->IsObject() && random.Range(0, 10) == 0) {
      const std::string member = at->GetMembers()[index].first;
      at->Remove(member);
      return place + " without " + member;
    }
    place += "." + (at->IsArray() ? std::to_string(index) : at->GetMembers()[index].first);
    at = at->IsArray() ? &at->GetItems()[index] : &at->GetMembers()[index].second;
  }
  if (at->IsInteger()) *at = OneOf(kNumbers, random);
  if (at->IsText()) *at = OneOf(kTexts, random);
  return place + " = " + at->Write();
}

// Each document is a download that the next start finds.
TEST(Fuzz, DownloadedTables) {
  TestGame game;
  game.EnterHub();
  const Json shipped = ShippedTables();
  engine::Random random(Rounds::Seed());
  int taken = 0;
  Rounds rounds(10);
  while (rounds.Next()) {
    Json document = shipped;
    std::string damage;
    for (int count = random.Range(1, 6); count > 0; --count)
      damage += DamageRow(*document.Find("DefaultGridConfiguration"), random) + "\n";
    SCOPED_TRACE(damage);
    const Exceptions exceptions;
    ASSERT_TRUE(engine::WriteFileSafely(DownloadedTables::Folder("a") + kTablesFile, document.Write()));
    DownloadedTables::Use("a");
    game.Restart();
    game.EnterHub();
    ASSERT_EQ(exceptions.text, "") << "at the start";
    if (DownloadedTables::Current().empty()) continue;  // refused
    ++taken;
    for (int screens = 0; screens < 8; ++screens) {
      BaseGameState& state = *OneOf(game.States().AllStates, random);
      if (NeedsMoreThanData(state)) continue;
      ASSERT_NO_THROW(EnterAnyState(state)) << state.Name();
      game.Frames(20);
      game.States().ChangeState(GameStates::Home);
      game.Frames(5);
      ASSERT_EQ(exceptions.text, "") << state.Name();
    }
    game.LeaveHub();
    for (int i = 0; i < 900; ++i) {
      LetBotPlay();
      game.Frames();
    }
    ASSERT_EQ(exceptions.text, "") << "in a run";
  }
  EXPECT_GT(taken, 0);
}

TEST(Fuzz, RemoteConfigurations) {
  struct {
    const char* type;
    const char* text;
  } const documents[] = {
      {"SKIN_PURCHASES", R"([{"cId":"Bodo","p":5},{"cId":"Pimmi","p":7}])"},
      {"BUILDER_UPGRADE_PRICES", R"([{"wN":1,"aN":1,"uN":1,"uP":7,"cId":"coins","vRE":true,"rVP":1},)"
                                 R"({"wN":5,"aN":2,"uN":1,"uP":500,"cId":"gems"}])"},
      {"RANDOM_REWARD_VIDEO", R"([{"r":"normal","p":10,"pRs":[{"t":"COINS","a":50}]},)"
                              R"({"r":"jackpot","p":1,"pRs":[{"t":"UNLOCK","a":1}]}])"}};
  const std::string grid = R"({"cIsCs":[{"t":"SKIN_PURCHASES","u":"prices/1","sha":"ab"}],)"
                           R"("ext":{"gE":{"rGC":{"t":"popup-tokens-capped","mSA":3},"rBRC":"a"}}})";
  TestGame game;
  game.EnterHub();
  ConfigDispatcher& dispatcher = *Main::Instance().configDispatcher;
  engine::Random random(Rounds::Seed());
  int read = 0;
  Rounds rounds(3000);
  while (rounds.Next()) {
    const auto& document = OneOf(documents, random);
    auto config = std::make_shared<ItemConfig>();
    config->Type = document.type;
    config->Url = std::to_string(rounds.Done());
    try {
      config->Data = Json::Parse(Mutated(document.text, JsonPieces(), random));
      ++read;
      dispatcher.OnItemCacheUpdate(config->Type, config);
      dispatcher.OnGridRecieved(engine::Value::Of(Json::Parse(Mutated(grid, JsonPieces(), random))));
    } catch (const engine::JsonError&) {
    }
  }
  EXPECT_GT(read, rounds.Done() / 100);
}

TEST(Fuzz, SdkAnswers) {
  const char* methods[] = {"onLoginSuccess",
                           "loginError",
                           "logoutSuccess",
                           "isExitWindow",
                           "adStatus",
                           "load_ad_config_success",
                           "load_ad_config_fail",
                           "paySuccess",
                           "payFail",
                           "order_id",
                           "payCancel",
                           "paying",
                           "verifyResultCallback",
                           "remainingTimeCallback",
                           "startVerifyActivityCallback",
                           "startVerifyActivityFailed",
                           "verifyIDCardCallback",
                           "realNameResultCallback",
                           "cancelAccountDataCallback",
                           "getABTestVersionCallBack",
                           "is_first_run",
                           "getHotUpdateConfigCallback",
                           "shareSuccess",
                           "loaderSuccess",
                           "getFriendsList",
                           "gravityMsg",
                           "gyroscopeMsg",
                           "locationMsg",
                           "photoAlbumSuccess",
                           "pushMsg",
                           "permissionRequestResult",
                           "getSubscriptionList"};
  const char* texts[] = {
      R"({"code":0,"account_name":"desk","open_id":"desk","access_token":"t"})",
      R"({"code":0,"result":true,"data":[{"app_id":"150","platform_id":"1","server_id":["1"],"start_time":0,)"
      R"("end_time":2147483647,"ad_position":"{\"101\":{\"ad_type\":\"1\"},\"119\":{\"ad_type\":\"2\"}}"}]})",
      R"({"ad_status":"adClose","ad_type":"reward","ad_position_id":"101","is_complete":true})",
      R"({"ad_status":"adShowSuccess","ad_type":"banner","ad_view_config":"{\"width\":640,\"height\":100}"})",
      R"({"iap_id":"1","order_id":"7"})",
      R"({"verification_open":true,"verified":false,"is_adult":false,"remaining_time":60})",
      R"({"code":0,"experiment_infos":[{"experiment_id":5,"task_status":1,"variables":[{"key":"g","value":"B"}]}]})",
      R"({"app_id":"150","platform_id":1,"android_version_name":"1.0.0","is_notch_screen":true,"notch_height":80})"};
  TestGame game;
  game.EnterHub();
  const Exceptions exceptions;
  engine::Random random(Rounds::Seed());
  for (Rounds rounds(1500); rounds.Next();) {
    const std::string method = OneOf(methods, random), text = Mutated(OneOf(texts, random), JsonPieces(), random);
    SCOPED_TRACE(method + " " + text);
    engine::Device::Send(RZSDK::kReceiver, method, text);
    ReadAnswer<RZSDKUserCenterConfig>(text);
    ReadAnswer<RZSDKPhoneMessages>(text);
    ReadAnswer<RZSDKPhoneNotchInfo>(text);
    game.Frames(2);
    if (game.Running().Over()) game.Restart();  // the account was deleted, or the app left
    ASSERT_EQ(exceptions.text, "");
  }
}

TEST(Fuzz, ArenaAnswers) {
  TestGame game;
  game.EnterHub();
  ZIZMainManager& arena = *Main::Instance().zizMainManager;
  const struct {
    const char* path;
    const char* body;
    std::function<void()> ask;
  } requests[] = {
      {Protocol::ArenaEnter,
       R"({"code":0,"body":{"lstRankList":[{"rzOpenId":"a","vorodStage":2,"head":"1","name":"阿狐","score":9}],)"
       R"("lstRankIds":2,"lstScore":5,"nowSeason":4,"countdown":90000,"rankIdx":80,"score":900,"maxScore":1000}})",
       [&] { arena.RequestArenaInfo(); }},
      {Protocol::ArenaRankInfo, R"({"code":0,"body":{"rankList":[{"name":"阿狐","score":9000},{"name":"小獭"}]}})",
       [&] { arena.RequestRankInfo(); }},
      {Protocol::ArenaSignUp, R"({"code":0,"body":{"status":1}})", [&] { arena.RequestArenaSignUp(); }},
      {Protocol::ArenaGetRankReward, R"({"code":0,"body":{"status":1}})", [&] { arena.RequestRankReward(2); }},
      {Protocol::ArenaSubmitScore, R"({"code":0,"body":{"score":100,"rankIdx":12}})",
       [&] { arena.RequestSubmitRank(100); }}};
  const GameStates screens[] = {GameStates::ZIZMain, GameStates::ZIZMainRank, GameStates::Home};
  const Exceptions exceptions;
  engine::Random random(Rounds::Seed());
  for (Rounds rounds(1500); rounds.Next();) {
    const auto& request = OneOf(requests, random);
    const std::string answer = Mutated(request.body, JsonPieces(), random);
    SCOPED_TRACE(std::string(request.path) + " " + answer);
    Main::Instance().Get<NetLoginMgr>()->AnswerNext(request.path, {answer});
    request.ask();
    if (random.Range(0, 20) == 0) game.States().ChangeState(OneOf(screens, random));
    game.Frames(2);
    ASSERT_EQ(exceptions.text, "");
  }
}

}  // namespace
}  // namespace game
