#include <gtest/gtest.h>

#include "data/config/mission_tables.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/tables.h"
#include "data/save/servers.h"
#include "data/test_data.h"
#include "engine/platform/system.h"
#include "engine/storage/files.h"
#include "engine/text/json.h"
#include "foundation/prefs/user_prefs.h"
#include "loopback_server.h"
#include "publisher/sdk/rz_sdk_manager.h"

namespace game {
namespace {

using engine::Json;

Json& Rows(Json& document, const char* table) {
  return *document.Find("DefaultGridConfiguration")->Find(table)->Find(table);
}

TEST(Tables, RowsComeInTheirOrderByIdAndByGroup) {
  TestData game;
  Json document = ShippedTables();
  Json& rows = Rows(document, "GameItemsData");
  rows = Json::Parse(
      R"([{"Id":7,"type":5,"num":1,"superfluous":[]},{"Id":2,"type":2,"id":9},{"Id":7,"type":5,"num":3,"icon":null}])");
  ASSERT_TRUE(InstallTables(document, "test"));
  EXPECT_EQ(GameItemsDataMgr::List().size(), 3u);
  EXPECT_EQ(GameItemsDataMgr::List()[1].Id, 2);
  EXPECT_EQ(GameItemsDataMgr::Find(7)->num, 3);
  EXPECT_EQ(GameItemsDataMgr::OfType(ItemType::Material).size(), 2u);
  EXPECT_TRUE(GameItemsDataMgr::OfType(ItemType::Ring).empty());
  EXPECT_EQ(GameItemsDataMgr::Find(9), nullptr);
}

TEST(Tables, TheNeededOnesComeTogetherOrNotAtAll) {
  TestData game;
  const MainMission* mission = MainMissionMgr::Find(1);
  struct {
    const char* name;
    std::function<void(Json&)> spoil;
  } cases[] = {
      {"the last one missing", [](Json& d) { d.Find("DefaultGridConfiguration")->Remove("GameItemsData"); }},
      {"no list", [](Json& d) { d.Find("DefaultGridConfiguration")->Set("GameItemsData", Json::NewObject()); }},
      {"a fraction",
       [](Json& d) {
         Rows(d, "GameItemsData")[0];
         Rows(d, "GameItemsData").GetItems()[3].Set("num", 1.5);
       }},
      {"null for a number", [](Json& d) { Rows(d, "RoleInitial").GetItems()[0].Set("count", nullptr); }},
      {"a text for a number", [](Json& d) { Rows(d, "RoleInitial").GetItems()[0].Set("count", "5"); }},
      {"nothing", [](Json& d) { d = Json::NewObject(); }},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    Json document = ShippedTables();
    Rows(document, "MainMission").GetItems()[0].Set("num", 999);
    c.spoil(document);
    EXPECT_FALSE(InstallTables(document, "test"));
    EXPECT_NE(game.Errors(), "");
    EXPECT_EQ(MainMissionMgr::Find(1), mission);
    EXPECT_NE(GameItemsDataMgr::Find(2), nullptr);
  }
}

TEST(Tables, AFurtherOneThatDoesNotFitKeepsItsEarlierRows) {
  TestData game;
  GameGift* gift = GameGiftMgr::Find(930001);
  Json document = ShippedTables();
  Rows(document, "GameGift").GetItems()[0].Set("rewards", "many");
  document.Find("DefaultGridConfiguration")->Remove("GameCage");
  Rows(document, "GameRank").GetItems()[0].Set("MinRank", 8);
  EXPECT_TRUE(InstallTables(document, "test"));
  EXPECT_EQ(GameGiftMgr::Find(930001), gift);
  EXPECT_FALSE(GameCageMgr::List().empty());
  EXPECT_EQ(GameRankMgr::Find(1)->MinRank, 8);
  EXPECT_NE(game.Errors().find("GameGift[0].rewards"), std::string::npos);
  EXPECT_EQ(gift->Id, 930001) << "rows of an earlier load stay where they are";
}

TEST(Tables, OfTheFurtherOnesOnlyTheFaultyGoBack) {
  for (const char* faulty : {"GameWorldData", "GameLevelData"}) {
    SCOPED_TRACE(faulty);
    TestData game;
    const GameWorldData* world = GameWorldDataMgr::Find(1);
    const GameLevelData* level = GameLevelDataMgr::Find(2);
    Json document = ShippedTables();
    Rows(document, "GameItemsData").GetItems()[2].Set("num", 5);
    Rows(document, "MallGoods").GetItems()[0].Set("moneyPrice", 7);
    if (faulty == std::string("GameWorldData"))
      Rows(document, faulty).GetItems()[0].Find("worldLevel")->GetItems()[1] = Json(0);
    else
      Rows(document, faulty).GetItems().erase(Rows(document, faulty).GetItems().begin());
    EXPECT_TRUE(InstallTables(document, "test", false, FindTableFaults));
    EXPECT_EQ(GameItemsDataMgr::List()[2].num, 5);
    EXPECT_EQ(MallGoodsMgr::List()[0].moneyPrice, 7);
    EXPECT_EQ(GameWorldDataMgr::Find(1), world);
    EXPECT_EQ(GameLevelDataMgr::Find(2) == level, faulty == std::string("GameLevelData"));
    EXPECT_NE(game.Errors().find("GameWorldData, Id 1"), std::string::npos);
  }
}

TEST(Tables, AFurtherOneThatWouldEndTheGameGoesBack) {
  const struct {
    const char *table, *column, *value;
  } faults[] = {{"GameLevelData", "stageName", R"("Level9_9")"},
                {"GameLevelData", "worldId", "2"},    // which has other stages
                {"GameLevelData", "worldId", "102"},  // no such world yet
                {"GameLevelData", "levelUnlock", "[[1]]"},
                {"GameWorldData", "worldUnlock", "[[2]]"}};
  TestData game;
  for (const auto& [table, column, value] : faults) {
    SCOPED_TRACE(std::string(column) + " " + value);
    const TableData* loaded = table == std::string("GameLevelData") ? GameLevelDataMgr::m_ins : GameWorldDataMgr::m_ins;
    Json document = ShippedTables();
    Rows(document, table).GetItems()[0].Set(column, Json::Parse(value));
    EXPECT_TRUE(InstallTables(document, "test", false, FindTableFaults));
    EXPECT_EQ(table == std::string("GameLevelData") ? GameLevelDataMgr::m_ins : GameWorldDataMgr::m_ins, loaded);
    EXPECT_NE(game.Errors().find(table + std::string(", Id 1")), std::string::npos);
  }
}

TEST(Tables, TheShippedOnesFitTogether) {
  TestData game;
  CheckTables();
  EXPECT_EQ(game.Errors(), "");
}

// --- The download ---

// A content server with one file, and what goes wrong with it.
class ContentServer {
 public:
  ContentServer() : server_([this](const LoopbackServer::Request& request) { return Answer(request.path); }) {
    document = ShippedTables();
  }
  void Serve() {  // and let it be asked, as after each login
    Servers::Get().TablesChina = server_.url + "/project";
    sdk_.OnABTestVersionCallBack(R"({"code":0,"experiment_infos":[{"variables":[{"value":"red fox"}]}]})");
  }

  Json document;
  std::string manifest = "DefaultGridConfiguration.json#1";
  std::function<std::string(std::string)> spoil = [](std::string answer) { return answer; };
  std::string asked;  // the paths, a line each

 private:
  std::string Answer(const std::string& path) {
    std::lock_guard lock(lock_);
    asked += path + "\n";
    if (path == "/project/gleamwise-release/1.0.1/red%20fox/DataTable/ver.txt")
      return LoopbackServer::Answer(200, manifest);
    if (path.ends_with("/DefaultGridConfiguration.json")) return spoil(LoopbackServer::Answer(200, document.Write()));
    if (path.ends_with("/notes.txt")) return LoopbackServer::Answer(200, "No JSON");
    return LoopbackServer::Answer(404, "");
  }
  RZSDKManager sdk_;
  std::mutex lock_;
  LoopbackServer server_;
};

void RemoveRow(Json& document, const char* table, int id) {
  std::erase_if(Rows(document, table).GetItems(), [id](const Json& row) { return row["Id"].AsInteger() == id; });
}
void RemoveItem(Json& document, int id) { RemoveRow(document, "GameItemsData", id); }

bool Finished() { return engine::Store::Instance().GetText(GameDataKey::FinishDown) == "1"; }

TEST(TableDownload, ChangesAPriceWhileTheGameRuns) {
  ContentServer server;
  TestData game;
  class Hears : public engine::Object {
   public:
    void Listen() {
      Main::Instance().eventBus->AddListener(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH, {this, &Hears::Loaded});
    }
    void Loaded(const engine::Value&) { ++count; }
    int count = 0;
  } hears;
  hears.Listen();
  int price = GameItemsDataMgr::Find(600002)->parameter;
  for (Json& row : Rows(server.document, "GameItemsData").GetItems()) {
    if (row["Id"].AsInteger() == 600002) row.Set("parameter", price + 1);
  }
  server.Serve();
  EXPECT_TRUE(game.WaitFor([&] { return hears.count == 1; }));
  EXPECT_EQ(GameItemsDataMgr::Find(600002)->parameter, price + 1);

  game.Kill();
  game.Start();
  EXPECT_EQ(GameItemsDataMgr::Find(600002)->parameter, price + 1) << "the next start reads the downloaded copy";
  hears.Listen();
  server.asked.clear();
  server.Serve();
  EXPECT_TRUE(game.WaitFor([&] { return hears.count == 2; }));
  EXPECT_EQ(server.asked.find("DefaultGrid"), std::string::npos) << "nothing changed, nothing fetched";

  server.manifest = std::string("\xEF\xBB\xBF") + "DefaultGridConfiguration.json#2";
  Rows(server.document, "GameItemsData").GetItems()[2].Set("num", 5);
  server.Serve();
  EXPECT_TRUE(game.WaitFor([&] { return hears.count == 3; }));
  EXPECT_EQ(GameItemsDataMgr::List()[2].num, 5);
}

TEST(TableDownload, WaitsUntilNoScreenShowsAPrice) {
  ContentServer server;
  TestData game;
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  states.CurrentState = states.StateOf(GameStates::Alert);
  const int price = GameItemsDataMgr::Find(600002)->parameter;
  for (Json& row : Rows(server.document, "GameItemsData").GetItems()) {
    if (row["Id"].AsInteger() == 600002) row.Set("parameter", price + 1);
  }
  server.Serve();
  EXPECT_TRUE(game.WaitFor(Finished));
  EXPECT_EQ(GameItemsDataMgr::Find(600002)->parameter, price);
  states.CurrentState = nullptr;
  states.OnStateEnter(nullptr, {});
  EXPECT_EQ(GameItemsDataMgr::Find(600002)->parameter, price + 1);
}

TEST(TableDownload, TakesWhatTheRulesAllow) {
  ContentServer server;
  TestData game;
  Json gold = Rows(server.document, "GameItemsData").GetItems()[2];
  gold.Set("num", 5);
  Rows(server.document, "GameItemsData").Add(std::move(gold));  // the later of two rows counts
  Rows(server.document, "GameLottey").GetItems()[0].Set("cnt", Json::Parse("[[0, 160], [0, 3]]"));
  Rows(server.document, "QualityConfig").GetItems()[0].Set("lottery", 49);
  Rows(server.document, "GameGift").GetItems()[2].Set("rewardCnt", 9);  // then he gets them all
  RemoveRow(server.document, "SpecialEventMission", 1001);
  RemoveRow(server.document, "weapon_config", 800002);  // a skin's
  RemoveRow(server.document, "PayConfig", 11);          // MallGoods still offers it
  RemoveRow(server.document, "MainMission", 3);         // MainMissionUnlock still names it
  std::erase(Rows(server.document, "MissionChapter").GetItems()[0].Find("missionGroup")->GetItems(), Json(3));
  Rows(server.document, "MainMission")
      .GetItems()[6]
      .Set("target", Json::Items{"UpgradeAttractions"});  // a chapter's last
  Rows(server.document, "GameReliveData").GetItems()[0].Set("reliveCost", Json::Items{3, 0});
  Rows(server.document, "LevelDifficultData").GetItems()[0].Set("Mountreward", Json::Items{1001});  // no item
  Rows(server.document, "GameRank").GetItems()[1].Set("MinRank", 1);                                // overlaps
  Rows(server.document, "MainMission").GetItems()[1].Set("num", 0);
  Rows(server.document, "Dialog").GetItems()[0].Set("next", 99);
  Rows(server.document, "GameItemsData").GetItems()[5].Set("quality", 0);
  server.manifest += "|notes.txt#1";
  server.Serve();
  EXPECT_TRUE(game.WaitFor([] { return GameItemsDataMgr::Find(2)->num == 5; }));
  EXPECT_TRUE(Finished());
  EXPECT_EQ(game.Errors().find("Id "), std::string::npos) << "and no table goes back";
}

// He may own them, and GameCage still draws them.
TEST(TableDownload, ThingsThatItLeavesOutStayWhatTheyAreButAreOfferedNoMore) {
  TestData game;
  ContentServer server;
  constexpr int kScissors = 600004, kSkin = 800042, kGold = 2;
  for (int item : {kScissors, kSkin, kGold}) RemoveItem(server.document, item);
  RemoveRow(server.document, "skin_config", kSkin);
  server.Serve();
  ASSERT_TRUE(game.WaitFor(Finished));
  game.EnterGame();
  for (int item : {kScissors, kSkin, kGold}) game.Items().AddItems(item, 3, GameItemChangedReason::FixedGift);
  EXPECT_TRUE(Main::Instance().viVivorMgr->Weapon->IsWeaponUnlock(kScissors));
  EXPECT_EQ(game.Skins().GetCurWearingSkin(), kSkin);
  EXPECT_GE(game.Items().GetCurrency(ItemType::Gold), 3);
  for (const GameItemsData& weapon : GameItemsDataMgr::OfType(ItemType::Weapon)) EXPECT_NE(weapon.Id, kScissors);
}

TEST(Tables, ABoxThatIsStillPaidKeepsWhatItHolds) {
  TestData game;
  constexpr int kPaidByAMission = 940001;
  Json document = ShippedTables();
  for (const char* table : {"GameItemsData", "GameGift"}) RemoveRow(document, table, kPaidByAMission);
  EXPECT_TRUE(InstallTables(document, "test", false, FindTableFaults));
  EXPECT_TRUE(GameGiftMgr::Find(kPaidByAMission));
}

TEST(Tables, AMissionThatNobodyCouldFinishIsNotTaken) {
  TestData game;
  constexpr int kPatches = 10;
  const auto mission = [](Json& document) -> Json& {
    return *std::ranges::find(Rows(document, "MainMission").GetItems(), Json(kPatches),
                              [](Json& row) { return row["Id"]; });
  };
  const std::function<void(Json&)> spoils[] = {
      [](Json& document) { RemoveRow(document, "TokenConfiguration", 2); },
      [](Json& document) { Rows(document, "TokenConfiguration").GetItems()[1].Set("Model", "Unheard"); },
      [&](Json& document) { mission(document).Set("target", Json::Items{"Skate"}); }};
  for (const auto& spoil : spoils) {
    Json document = ShippedTables();
    spoil(document);
    EXPECT_FALSE(InstallTables(document, "test", false, FindTableFaults));
  }
}

// Whatever the server sends, the next start has valid tables, and a good answer mends it all.
TEST(TableDownload, SurvivesWhatGoesWrong) {
  struct {
    const char* name;
    std::function<void(ContentServer&)> spoil;
  } cases[] = {
      {"a document cut off", [](auto& s) { s.spoil = [](std::string a) { return a.substr(0, a.size() / 2); }; }},
      {"a document cut off before it was sent",
       [](auto& s) {
         s.spoil = [](const std::string& a) {
           return LoopbackServer::Answer(200, a.substr(a.find("\r\n\r\n") + 4, 5000));
         };
       }},
      {"a currency becomes something else",
       [](auto& s) { Rows(s.document, "GameItemsData").GetItems()[2].Set("type", "Material"); }},
      {"a world's last portal is missing", [](auto& s) { RemoveRow(s.document, "PortalConfiguration", 1); }},
      {"a skin's price in nothing that there is",
       [](auto& s) { Rows(s.document, "skin_config").GetItems()[0].Set("priceType", 7); }},
      {"gems that nobody can hold", [](auto& s) { Rows(s.document, "GameItemsData").GetItems()[3].Set("num", 0); }},
      {"a paid pack of what nobody can hold",
       [](auto& s) {
         Rows(s.document, "GameItemsData").GetItems()[6].Set("num", -2);
         Rows(s.document, "PayConfig").GetItems()[0].Set("Goods", Json::Parse("[[6, 5]]"));
       }},
      {"a paid pack without goods",
       [](auto& s) { Rows(s.document, "PayConfig").GetItems()[0].Set("Goods", Json::NewArray()); }},
      {"no value for an enumeration",
       [](auto& s) { Rows(s.document, "GameItemsData").GetItems()[2].Set("type", Json()); }},
      {"a table missing", [](auto& s) { s.document.Find("DefaultGridConfiguration")->Remove("RoleInitial"); }},
      {"no such file", [](auto& s) { s.spoil = [](auto&&) { return LoopbackServer::Answer(404, "{}"); }; }},
      {"a name that leads out of the folder",
       [](auto& s) { s.manifest = "DefaultGridConfiguration.json#7|../store#1"; }},
      {"the manifest's own name", [](auto& s) { s.manifest = "ver.txt#1"; }},
      {"another page for a manifest", [](auto& s) { s.manifest = "<html>Please log in</html>"; }},
      {"an empty manifest", [](auto& s) { s.manifest = ""; }},
      {"a manifest without end",
       [](auto& s) {
         for (int i = 0; i < 500; ++i) s.manifest += "|" + std::to_string(i) + ".json#1";
       }},
  };
  for (bool hadTables : {false, true}) {
    for (auto& c : cases) {
      SCOPED_TRACE(std::string(c.name) + (hadTables ? ", over earlier tables" : ""));
      TestData game;
      if (hadTables) {
        ContentServer good;
        Rows(good.document, "GameItemsData").GetItems()[2].Set("num", 7);
        good.Serve();
        ASSERT_TRUE(game.WaitFor(Finished));
      }
      game.Errors();
      ContentServer server;
      server.manifest = "DefaultGridConfiguration.json#2";
      c.spoil(server);
      server.Serve();
      std::string errors;
      EXPECT_TRUE(game.WaitFor([&] {
        errors += game.Errors();
        return errors.find("RZFileManager") != errors.npos || errors.find("the loaded tables stay") != errors.npos;
      }));
      game.Kill();
      game.Start();
      for (int item : {2, 6, 600002}) EXPECT_NE(GameItemsDataMgr::Find(item), nullptr);
      if (hadTables) {
        EXPECT_EQ(GameItemsDataMgr::List()[2].num, 7) << "the last good ones count";
      }
      EXPECT_EQ(game.Errors(), "");

      ContentServer good;
      good.manifest = "DefaultGridConfiguration.json#3";
      Rows(good.document, "GameItemsData").GetItems()[2].Set("num", 5);
      good.Serve();
      EXPECT_TRUE(game.WaitFor([] { return GameItemsDataMgr::List()[2].num == 5; }));
      EXPECT_TRUE(Finished());
    }
  }
}

TEST(TableDownload, AnotherVersionOfTheAppBeginsWithItsOwnTables) {
  for (bool oldForm : {false, true}) {
    for (bool isUpdate : {false, true}) {
      SCOPED_TRACE(std::string(oldForm ? "old form" : "new form") + (isUpdate ? ", after an update" : ""));
      TestData game;
      const int shipped = GameItemsDataMgr::List()[2].num;
      ContentServer server;
      Rows(server.document, "GameItemsData").GetItems()[2].Set("num", 7);
      if (oldForm) {
        engine::WriteFileSafely(engine::AppFolders().persistent + "/DataTable/DefaultGridConfiguration.json",
                                server.document.Write());
        UserPrefs::SetString(GameDataKey::FinishDown, "1");
        UserPrefs::Remove("DataTable.Current");
      } else {
        server.Serve();
        ASSERT_TRUE(game.WaitFor(Finished));
      }
      UserPrefs::SetString(oldForm ? "AppTiming.LastAppVersion" : "DataTable.AppVersion",
                           isUpdate ? "0.9" : engine::System::AppVersion());
      UserPrefs::Save();
      game.Kill();
      game.Start();
      EXPECT_EQ(GameItemsDataMgr::List()[2].num, isUpdate ? shipped : 7);
    }
  }
}

TEST(TableDownload, KilledOnTheWayStartsOver) {
  ContentServer server;
  TestData game;
  std::atomic<bool> hold = true;
  server.spoil = [&](std::string answer) {
    while (hold) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return answer;
  };
  server.Serve();
  EXPECT_TRUE(game.WaitFor([] { return engine::Store::Instance().GetText(GameDataKey::FinishDown) == "0"; }));
  game.Kill();
  hold = false;
  game.Start();
  EXPECT_NE(GameItemsDataMgr::Find(600002), nullptr);
  EXPECT_FALSE(Finished());
  server.Serve();
  EXPECT_TRUE(game.WaitFor(Finished));
}

}  // namespace
}  // namespace game
