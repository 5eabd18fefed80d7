#include "foundation/prefs/user_prefs.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/objects/scene_object.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"
#include "engine/test_world.h"
#include "foundation/threading/executor.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::UnorderedElementsAre;
using Texts = UserPrefs::Texts;

// Stored files of every version rely on these forms.
TEST(UserPrefs, StoresEachTypeInItsForm) {
  TestWorld world;
  Store& store = Store::Instance();
  UserPrefs::SetBool("bool", true);
  UserPrefs::SetLong("long", -9000000000);
  UserPrefs::SetDouble("double", 0.1);
  UserPrefs::SetDateTime("date", DateTime::Of(2026, 1, 5, 12, 0, 0, DateKind::Utc));
  UserPrefs::SetJson("json", Json(Json::Members{{"id", 7}, {"on", true}}));
  UserPrefs::SetCollection("list", Texts{"a", "b", "c"});
  UserPrefs::SetCollection("empty", Texts{});
  EXPECT_EQ(store.GetInt("bool"), 1);
  EXPECT_EQ(store.GetText("long"), "-9000000000");
  EXPECT_EQ(store.GetText("double"), "0.1");
  EXPECT_EQ(store.GetText("date"), std::to_string(639032112000000000 | int64_t(1) << 62));
  EXPECT_EQ(store.GetText("json"), R"({"id":"7","on":"true"})");
  EXPECT_EQ(store.GetText("list"), "a,b,c");
  EXPECT_EQ(store.GetText("empty"), "Vostu,Kel,brimOnWaxe,pRuQ,oTavi,mu,zGor,Lindo,y");
}

TEST(UserPrefs, ReadsWhatIsMissingOrBrokenAsTheDefault) {
  TestWorld world;
  EXPECT_EQ(UserPrefs::GetInt("no", 3), 3);
  EXPECT_TRUE(UserPrefs::GetBool("no", true));
  EXPECT_THAT(UserPrefs::GetCollectionAsList("no", {"x"}), ElementsAre("x"));
  UserPrefs::SetString("number", "12x");
  EXPECT_EQ(UserPrefs::GetLong("number", 5), 5);
  EXPECT_EQ(UserPrefs::GetDouble("number", 0.5), 0.5);
  EXPECT_EQ(UserPrefs::SetLongAndReturnPrevious("number", 8), std::nullopt);
  EXPECT_EQ(UserPrefs::SetLongAndReturnPrevious("number", 9), 8);
  UserPrefs::SetInt("flag", -1);
  EXPECT_FALSE(UserPrefs::GetBool("flag", true));
  UserPrefs::SetString("json", "{");
  EXPECT_EQ(UserPrefs::GetJson("json", 1), Json(1));
  UserPrefs::SetJson("json", {});
  EXPECT_TRUE(UserPrefs::GetJson("json", 1).IsNull()) << "the key exists and holds nothing";
}

TEST(UserPrefs, KeepsMoments) {
  TestWorld world;
  SteppedClock clock(DateTime::Of(2026, 1, 5, 12), int64_t(8) * 3600 * DateTime::kTicksPerSecond);
  Clock::Use(&clock);
  UserPrefs::SetDateTime("time", DateTime::Now());
  Clock::Use(nullptr);
  DateTime read = UserPrefs::GetDateTime("time");
  EXPECT_EQ(read.kind, DateKind::Utc);
  EXPECT_EQ(read, DateTime::Of(2026, 1, 5, 4));
}

TEST(UserPrefs, ReadsCollectionsAsTheirKind) {
  TestWorld world;
  UserPrefs::SetCollection("c", Texts{"a", "b", "a"});
  EXPECT_THAT(UserPrefs::GetCollectionAsLinkedList("c"), ElementsAre("a", "b", "a"));
  EXPECT_THAT(UserPrefs::GetCollectionAsHashSet("c"), UnorderedElementsAre("a", "b"));
  EXPECT_EQ(UserPrefs::GetCollectionAsQueue("c").front(), "a");
  UserPrefs::SetCollection("c", Texts{"a", "b", "c"});
  auto stack = UserPrefs::GetCollectionAsStack("c");
  EXPECT_EQ(stack.top(), "c");
  UserPrefs::SetCollection("c", stack);
  EXPECT_THAT(UserPrefs::GetCollectionAsList("c"), ElementsAre("c", "b", "a"));
  UserPrefs::SetCollection("c", Texts{});
  EXPECT_THAT(UserPrefs::GetCollectionAsList("c", {"x"}), IsEmpty());
  UserPrefs::SetCollection("c", Texts{""});
  EXPECT_THAT(UserPrefs::GetCollectionAsList("c"), ElementsAre(""));
}

TEST(UserPrefs, OneDelayedSaveServesManyRequests) {
  TestWorld world;
  SteppedClock clock(DateTime::Of(2026, 1, 5, 12), 0);
  Clock::Use(&clock);
  auto onDisk = [&] { return Store(world.Folder() + "/store/store").GetInt("coins"); };
  auto pass = [&](double seconds) {
    clock.Advance(seconds);
    world.Frames();
  };

  UserPrefs::SetInt("coins", 1);
  UserPrefs::SaveDelayed();
  EXPECT_EQ(onDisk(), 1) << "without an executor the save happens at once";

  UserPrefs::SetMainExecutor(&NewObject("Main").Add<MainExecutor>());
  UserPrefs::SetInt("coins", 2);
  UserPrefs::SaveDelayed();
  pass(1);
  UserPrefs::SaveDelayed();
  EXPECT_EQ(onDisk(), 1);
  pass(0.3);
  for (int i = 0; i < 5000 && onDisk() != 2; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_EQ(onDisk(), 2) << "1.2 seconds after the first request";

  UserPrefs::SetInt("coins", 3);
  UserPrefs::SaveDelayed();
  UserPrefs::Save();
  EXPECT_EQ(onDisk(), 3);
  UserPrefs::SetInt("coins", 4);
  pass(2);
  EXPECT_EQ(onDisk(), 3) << "an explicit save takes the delayed one's place";
  Clock::Use(nullptr);
}

TEST(UserPrefs, NoticesEditedValues) {
  TestWorld world;
  UserPrefs::SetHash("gems", "12", "secret");
  EXPECT_EQ(Store::Instance().GetText("Z2Vtcw==").size(), 40);
  EXPECT_TRUE(UserPrefs::CheckHash("gems", "12", "secret"));
  EXPECT_FALSE(UserPrefs::CheckHash("gems", "99", "secret"));
  UserPrefs::RemoveHash("gems");
  EXPECT_FALSE(UserPrefs::CheckHash("gems", "12", "secret"));
}

}  // namespace
}  // namespace game
