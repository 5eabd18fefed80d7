// The player's store, downloads and the SDK's answers can hold anything. Every reader of them takes it or refuses it.
#include <gtest/gtest.h>

#include "data/config/rz_file_manager.h"
#include "data/config/tables.h"
#include "data/save/ab_test_manager.h"
#include "data/test_data.h"
#include "engine/content/fields_json.h"
#include "fuzz/mutated_text.h"

namespace game {
namespace {

TEST(Fuzz, SaveRecords) {
  TestData game;
  game.EnterGame();
  game.Items().AddItems(600002, 1, GameItemChangedReason::Endless);
  std::string good = engine::RecordText(game.Record()),
              arena = engine::Store::Instance().GetText(GameDataKey::ZIZ_MESSAGE);
  engine::Random random(Rounds::Seed());
  int salvaged = 0;
  Rounds rounds(400);
  while (rounds.Next()) {
    engine::Store::Instance().DeleteAll();
    const std::string damaged = Mutated(good, JsonPieces(), random);
    engine::Store::Instance().SetText(GameDataKey::ALL_MESSAGE, damaged);
    engine::Store::Instance().SetText(GameDataKey::ZIZ_MESSAGE, Mutated(arena, JsonPieces(), random));
    auto record = GameDataManager::Instance().GetDataByKeyValueStore();
    salvaged += !record->bIsRegister;
    std::string text = engine::RecordText(*record);
    if (text == engine::RecordText(LoginBody())) {
      ASSERT_EQ(engine::Store::Instance().GetText("all_message.damaged-1"), damaged) << "the player's record is lost";
    }
    LoginBody again;
    ASSERT_TRUE(engine::ReadRecord(engine::Json::Parse(text), again)) << text;
    GameDataManager::Instance().GetArenaKeyValueStore();
  }
  EXPECT_GT(salvaged, rounds.Done() / 20);
}

TEST(Fuzz, Tables) {
  TestData game;
  std::string good = ShippedTables().Write();
  engine::Random random(Rounds::Seed());
  int installed = 0;
  // Most changes break the document. Which ones don't depends on the tables, so it goes on until one has passed.
  Rounds rounds(20), more(200);
  while (rounds.Next() || (installed == 0 && more.Next())) {
    try {
      installed += InstallTables(engine::Json::Parse(Mutated(good, JsonPieces(), random)), "test");
    } catch (const engine::JsonError&) {
    }
    ASSERT_TRUE(GameItemsDataMgr::m_ins);
  }
  EXPECT_GT(installed, 0);
}

TEST(Fuzz, TableManifests) {
  const std::vector<std::string> pieces = {"|",       "#", "..", "/",   "\\",
                                           "ver.txt", ".", "\n", "%2e", std::string(1, '\0')};
  engine::Random random(Rounds::Seed());
  for (Rounds rounds(20000); rounds.Next();) {
    RZFileManager::Manifest manifest;
    if (!RZFileManager::StringToArray(Mutated("GameItemsData.json#ab12|ver_2.json#7", pieces, random), manifest))
      continue;
    for (auto& [name, tag] : manifest) {
      ASSERT_TRUE(engine::IsPlainFileName(name) && name != "ver.txt") << name;
    }
  }
}

TEST(Fuzz, AbTestAnswers) {
  TestData game;
  const std::string good =
      R"({"code":0,"message":"","experiment_infos":[{"experiment_id":5,"is_test":0,"experiment_verion":2,"task_status":1,)"
      R"("variables":[{"key":"g","value":"B","type":"","desc":""}]},{"experiment_id":7,"task_status":1,"variables":[]}]})";
  engine::Random random(Rounds::Seed());
  for (Rounds rounds(2000); rounds.Next();) {
    ABTestManager manager;
    try {
      manager.InitAb(Mutated(good, JsonPieces(), random));
    } catch (const engine::JsonError&) {
    }
    manager.GetABGroupName();
    manager.GetExperimentId();
  }
}

}  // namespace
}  // namespace game
