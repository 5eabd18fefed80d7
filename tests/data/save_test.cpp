#include <gtest/gtest.h>

#include "data/save/arena_records.h"
#include "data/save/game_data_manager.h"
#include "data/save/json_serialization.h"
#include "data/save/net_login_mgr.h"
#include "data/save/user_requests.h"
#include "engine/content/fields_json.h"
#include "engine/storage/files.h"
#include "test_data.h"

namespace game {
namespace {

TEST(SaveRecord, HasTheStoredFormOfEveryEdition) {
  LoginBody record;
  EXPECT_EQ(engine::RecordText(record),
            R"({"roleId":0,"createTime":0,"bIsRegister":true,"serverTime":0,"acrossDayTime":0,"strengthLastTime":0,)"
            R"("strengthBoughtCount":0,"ticketBoughtCount":0,"ticketShowADCount":0,"vorodGradeStageAwards":0,)"
            R"("MissionBoxState":0,"isSignUpArena":false,"NewPlayerInfoPanalShow":false,)"
            R"("IsShowNewPlayerGiftThisTime":false,"isLastTutorialStep":false,"firstEnter":0,"firstEnterEndless":0,)"
            R"("totalOnlineTime":0,"newrank":0,"activityDay":0,"shopFreeBoxCount":0,"enterLevelCount":0,)"
            R"("enterEndlessCount":0,"trailCount":0,"trailTime":0,"enterGameCount":0,"isPassBaseRunnerTutorial":0,)"
            R"("isFirstEnterBossQteSlice":0,"nomalEndlessCount":0,"guideEndlessCount":0,"doingGuideStep":0,)"
            R"("finishGuideStep":0,"GuideMissionInfos":[],"GuidefinishMissionType":[],"UnlockSysInfo":[],)"
            R"("isFirstEnd":false,"isFirstBuySkin":0,"isFirstOpenBox":false,"isFirstSpecalEvent":0,)"
            R"("isFirstUpgradeAttractions":0,"PlayerInfo":null,"ZIZShopPlayerInfo":null,"TrailInfo":null,)"
            R"("GameWorldInfo":[],"GameLevelInfo":[],"GameItemInfo":[],"WeaponsInfo":[],"SkinInfo":[],"GuideInfo":[],)"
            R"("OpenFunInfo":[]})");
  record.playerInfo = PlayerInfo{1, {}, "小狐狸", 0};
  record.UnlockSysInfo = {true, false};
  record.skinInfo = {{800001, SkinInfoType::Wearing}};
  std::string text = engine::RecordText(record);
  EXPECT_NE(text.find(R"("UnlockSysInfo":[true,false])"), text.npos);
  EXPECT_NE(text.find(R"("PlayerInfo":{"ChangeNum":1,"HeadId":null,"NameStr":"\u5C0F\u72D0\u72F8","VorodStage":0})"),
            text.npos);
  EXPECT_NE(text.find(R"("SkinInfo":[{"id":800001,"lockType":2}])"), text.npos);

  LoginBody read;
  EXPECT_TRUE(engine::ReadRecord(engine::Json::Parse(text), read));
  EXPECT_EQ(engine::RecordText(read), text);
}

TEST(SaveRecord, AnAccountRequestNamesThePlayer) {
  TestData game;
  EXPECT_EQ(
      engine::RecordText(LoginReqTemp()),
      R"({"rzOpenId":")" + NetMgr::Instance().GetUniquenessUUID() +
          R"(","rzOtherOpenId":null,"rzPlatformId":0,"isRzEnable":false,"clientTime":1577691867,"sourceInfo":null})");
}

TEST(Save, AFirstStartGivesWhatEveryoneStartsWith) {
  TestData game;
  game.EnterGame();
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gold), 500);
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gems), 20);
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Ticket), 3);
  EXPECT_EQ(game.Skins().GetHasSkins(), std::vector<int>{800001});
  EXPECT_EQ(game.Skins().GetCurWearingSkin(), 800001);
  EXPECT_FALSE(game.Record().bIsRegister);
  game.Run(5);
  game.Kill();
  game.Start();
  game.EnterGame();
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gold), 500) << "given twice, or lost";
  EXPECT_EQ(game.Skins().GetCurWearingSkin(), 800001);
  EXPECT_EQ(game.Record().enterGameCount, 2);
  EXPECT_EQ(game.Errors(), "");
}

TEST(Save, WhatIsSpentBeforeLeavingIsSpentAfterAKill) {
  TestData game;
  game.EnterGame();
  game.Items().SubCurrency(ItemType::Gems, 15, GameItemChangedReason::SaveMe);
  game.GoToBackground();
  game.Kill();
  game.Start();
  game.EnterGame();
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gems), 5);
}

TEST(Save, AKillNeverPartsAPriceFromWhatItBought) {
  struct {
    const char* name;
    void (*save)(TestData&);
    bool isBought;
  } cases[] = {
      {"before anything is written", [](TestData&) {}, false},
      {"right after the purchase's own save", [](TestData&) { GameDataManager::SaveAll(); }, true},
      {"after a delayed save that somebody else asked for",
       [](TestData& game) {
         UserPrefs::SaveDelayed(0.1);
         game.Run(0.5);
       },
       true},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    TestData game;
    game.EnterGame();
    game.Items().SubCurrency(ItemType::Gems, 15, GameItemChangedReason::BuyItem);
    UserPrefs::SetBool("bought", true);
    NetMgr::Instance().arenaBody->isSignUpArenaTemp = true;
    c.save(game);
    game.Kill();
    game.Start();
    game.EnterGame();
    EXPECT_EQ(game.Items().GetCurrency(ItemType::Gems), c.isBought ? 5 : 20);
    EXPECT_EQ(UserPrefs::GetBool("bought"), c.isBought);
    EXPECT_EQ(NetMgr::Instance().arenaBody->isSignUpArenaTemp, c.isBought);
  }
}

TEST(Save, AFrameReachesTheDiskInOnePiece) {
  TestData game;
  game.EnterGame();
  const std::string path = engine::Store::Instance().Path();
  const auto before = engine::ReadFile(path);
  const Action buy(&game.Items(), [&] {
    game.Items().SubCurrency(ItemType::Gems, 15, GameItemChangedReason::Pay);
    GameDataManager::SaveAll();
    EXPECT_EQ(engine::ReadFile(path), before);
    UserPrefs::SetBool("bought", true);
    GameDataManager::SaveAll();
  });
  Main::Instance().Get<MainExecutor>()->Post(buy);
  game.Frames();
  game.Kill();
  game.Start();
  game.EnterGame();
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gems), 5);
  EXPECT_TRUE(UserPrefs::GetBool("bought"));
}

TEST(Save, SingleValuesAreInTheStoreAtOnceAndListsWithinThreeSeconds) {
  TestData game;
  game.EnterGame();
  game.Run(4);
  auto stored = [] { return engine::Json::Parse(engine::Store::Instance().GetText(GameDataKey::ALL_MESSAGE)); };
  NetMgr::Instance().SaveToServer(UpdateType::newrank, 7);
  EXPECT_EQ(stored()["newrank"].AsInteger(), 7);
  game.Items().AddItems(500001, 3, GameItemChangedReason::Endless);
  size_t before = stored()["GameItemInfo"].Size();
  game.Run(3.1);
  EXPECT_EQ(stored()["GameItemInfo"].Size(), before + 1);

  std::string all = engine::Store::Instance().GetText(GameDataKey::ALL_MESSAGE);
  for (UpdateType type :
       {UpdateType::FashionInfo, UpdateType::SignIn, UpdateType::newPlayerGiftPanelShow, UpdateType::GameItemInfo}) {
    NetMgr::Instance().SaveToServer(type, 99);  // no field of that kind
  }
  EXPECT_EQ(engine::Store::Instance().GetText(GameDataKey::ALL_MESSAGE), all);
}

TEST(Save, ASecondLoginKeepsTheLiveRecord) {
  TestData game;
  game.EnterGame();
  LoginBody* record = &game.Record();
  game.Items().GetItemInfo(500001).Count = 9;  // not saved yet
  int done = 0;
  NetMgr::Instance().OnLoginComplete.Add({record ? &game.Items() : nullptr, [&] { ++done; }});
  game.clock.Advance(100);
  EXPECT_TRUE(NetMgr::Instance().Login());
  EXPECT_EQ(&game.Record(), record);
  EXPECT_EQ(game.Items().GetItemInfo(500001).Count, 9);
  EXPECT_EQ(done, 1);
  EXPECT_EQ(RZTimeDateMgr::GetServerTimeSpan(), RZTimeDateMgr::GetNowTimeSpan(false));
}

TEST(Save, OnlyASoundAnswerOfTheArenaCounts) {
  TestData game;
  game.EnterGame();
  struct {
    const char* answer;
    int rank;
  } cases[] = {
      {"{", 0},
      {R"({"code":0,"body":"none"})", 0},
      {R"({"code":5,"body":{"score":900,"rankIdx":3}})", 0},
      {R"({"code":0,"msg":"","body":{"score":900,"rankIdx":3}})", 3},
  };
  for (auto& c : cases) {
    Main::Instance().Get<NetLoginMgr>()->AnswerNext(Protocol::ArenaSubmitScore, {c.answer});
    NetMgr::Instance().Login();
    game.Frames(2);
    EXPECT_EQ(Main::Instance().zizMainManager->m_ArenaInfo->rankIdx, c.rank) << c.answer;
  }
  EXPECT_EQ(game.Errors(), "");
}

// Whatever can't be read stays, is named in the log, and the game starts.
TEST(Save, ADamagedRecordIsSetAside) {
  struct {
    const char* name;
    std::string text;
    int gold;
  } cases[] = {
      {"cut off", R"({"roleId":0,"bIsRegister":false,"GameItemInfo":[{"Id":2,"Count":77)", 500},
      {"no record", "[1,2]", 500},
      {"no JSON", "\x01\x02", 500},
      {"one bad member", R"({"bIsRegister":false,"newrank":"x","GameItemInfo":[{"Id":2,"Count":77}]})", 77},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    TestData game;
    engine::Store::Instance().SetText(GameDataKey::ALL_MESSAGE, c.text);
    engine::Store::Instance().SetText(GameDataKey::ZIZ_MESSAGE, "{");
    engine::Store::Instance().SetText("all_message.damaged-1", "from an earlier time");
    game.EnterGame();
    EXPECT_EQ(game.Items().GetCurrency(ItemType::Gold), c.gold);
    EXPECT_NE(game.Errors().find("all_message.damaged-2"), std::string::npos);
    game.Close();
    game.Start();
    game.EnterGame();
    EXPECT_EQ(game.Errors(), "");
    EXPECT_EQ(engine::Store::Instance().GetText("all_message.damaged-1"), "from an earlier time");
    EXPECT_EQ(engine::Store::Instance().GetText("all_message.damaged-2"), c.text);
    EXPECT_EQ(engine::Store::Instance().GetText("ziz_message.damaged-1"), "{");
  }
}

TEST(Save, TheSaveBeforeADamagedRecordIsPlayedOn) {
  const std::function<void(engine::Store&)> damages[] = {
      [](engine::Store& store) { store.SetText(GameDataKey::ALL_MESSAGE, "{broken"); },
      [](engine::Store& store) { store.SetInt(GameDataKey::ALL_MESSAGE, 5); },
  };
  for (auto& damage : damages) {
    TestData game;
    const std::string path = engine::Store::Instance().Path();
    game.Close();
    engine::Store file(path);
    file.SetText(GameDataKey::ALL_MESSAGE, R"({"bIsRegister":false,"GameItemInfo":[{"Id":2,"Count":77}]})");
    file.Save();
    damage(file);
    file.Save();

    game.Start();
    for (int save : {1, 2}) {  // the start's own, which leave nothing of it in the ".bak"
      engine::Store::Instance().SetInt("other", save);
      engine::Store::Instance().Save();
    }
    testing::internal::CaptureStderr();
    game.EnterGame();
    EXPECT_NE(testing::internal::GetCapturedStderr().find("kept as " + path + " (all_message.damaged-1)"), path.npos);
    EXPECT_EQ(game.Items().GetCurrency(ItemType::Gold), 77);
    EXPECT_TRUE(engine::Store::Instance().Has("all_message.damaged-1"));
  }
}

TEST(Save, APartlyDamagedArenaRecordIsSetAsideOnce) {
  TestData game;
  engine::Store::Instance().SetText(GameDataKey::ZIZ_MESSAGE, R"({"score":"x","openId":"fox"})");
  game.EnterGame();
  EXPECT_EQ(GameDataManager::Instance().GetArenaKeyValueStore()->openId, "fox");
  EXPECT_TRUE(engine::Store::Instance().Has("ziz_message.damaged-1"));
  EXPECT_FALSE(engine::Store::Instance().Has("ziz_message.damaged-2"));
}

TEST(Save, AnEmptyArenaRecordIsNone) {
  TestData game;
  engine::Store::Instance().SetText(GameDataKey::ZIZ_MESSAGE, "");
  EXPECT_FALSE(GameDataManager::Instance().GetArenaKeyValueStore());
  EXPECT_EQ(game.Errors(), "");
}

TEST(Save, EveryKindOfFieldCanBeCommittedAtAnyTime) {
  TestData game;
  std::vector<UpdateType> all;
  for (int type = 0; type <= int(UpdateType::isFirstEnterBossQteSlice); ++type) all.push_back(UpdateType(type));
  NetMgr::Instance().CommitInfo(all);
  EXPECT_FALSE(engine::Store::Instance().Has(GameDataKey::ALL_MESSAGE));
  game.EnterGame();
  EXPECT_NO_THROW(NetMgr::Instance().CommitInfo(all));
}

TEST(Save, TheInventoryLeavesTheRecordAloneUntilItsInit) {
  TestData game;
  game.EnterGame();
  game.Close();
  game.Start();
  game.Items().AddItems(2, 5, GameItemChangedReason::GM);
  NetMgr::Instance().OnLoginComplete.Add(&game.Items(), [&] { game.Items().GetCurrency(ItemType::Gems); });
  game.EnterGame();
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gold), 500);
  EXPECT_EQ(game.Items().GetCurrency(ItemType::Gems), 20);
}

TEST(Save, RequestsWaitAcrossStartsUntilTheyArePosted) {
  TestData game;
  GameDataManager::Instance().UpdateList(R"({"a":1})");
  game.Close();
  game.Start();
  game.EnterGame();
  GameDataManager::Instance().UpdateList("second");
  engine::Store& store = engine::Store::Instance();
  EXPECT_EQ(store.GetText(GameDataKey::UPDATE_LIST), R"(["{\"a\":1}","second"])");
  game.Record().newrank = 4;
  GameDataManager::Instance().ClientDataToServer();
  EXPECT_FALSE(store.Has(GameDataKey::UPDATE_LIST));
  EXPECT_EQ(engine::Json::Parse(store.GetText(GameDataKey::ALL_MESSAGE))["newrank"].AsInteger(), 4);
}

TEST(JsonSerialization, NeverReplacesAFile) {
  TestData game;
  JsonSerialization list;
  list.Add(engine::Json::Parse(R"({"a":1})"));
  EXPECT_TRUE(list.Save());
  list.Add(engine::Json::NewObject());
  EXPECT_FALSE(list.Save());
  EXPECT_EQ(engine::ReadFile(game.Folder() + "/logs/Par2026-01-05-12-00-00.json"), R"([{"a":1}])");
}

TEST(Save, WhatThePlayerHadDeletedIsNotWrittenAgain) {
  TestData game;
  game.EnterGame();
  UserPrefs::Clear();
  NetMgr::Instance().SaveToServer(UpdateType::newrank, 1);
  game.Items().AddCurrency(ItemType::Gold, 10, GameItemChangedReason::Endless);
  game.Run(4);
  game.Close();
  game.Start();
  EXPECT_FALSE(engine::Store::Instance().Has(GameDataKey::ALL_MESSAGE));
  EXPECT_FALSE(engine::Store::Instance().Has(GameDataKey::ZIZ_MESSAGE));
}

}  // namespace
}  // namespace game
