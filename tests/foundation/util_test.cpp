#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/test_world.h"
#include "foundation/util/bit_utils.h"
#include "foundation/util/circular_buffer.h"
#include "foundation/util/color_utils.h"
#include "foundation/util/crypto_utils.h"
#include "foundation/util/engine_objects_pool.h"
#include "foundation/util/floating_point_utils.h"
#include "foundation/util/gzip.h"
#include "foundation/util/interpolation.h"
#include "foundation/util/invoke_utils.h"
#include "foundation/util/list_permutation.h"
#include "foundation/util/seeded_random.h"
#include "foundation/util/simple_json_utils.h"
#include "foundation/util/time_utils.h"
#include "foundation/util/unique_id_converter.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

TEST(StringUtils, SplitsTexts) {
  struct Case {
    std::vector<std::string> tokens;
    std::vector<std::string> expected;
  } cases[] = {
      {StringUtils::Split("a,,b,", ","), {"a", "", "b", ""}},
      {StringUtils::Split(" a,, b ", ",", true, true), {"a", "b"}},
      {StringUtils::Split("", ","), {""}},
      {StringUtils::Split("", ",", false, true), {}},
      {StringUtils::Split("a,b", ""), {"a,b"}},
      {StringUtils::Split("f(a,(b,c)),d", ",", false, false, "()"), {"f(a,(b,c))", "d"}},
      {StringUtils::Split("一，二", "，"), {"一", "二"}},
      {StringUtils::CommaDelimitedListToStringList("a,\"b,c\",d"), {"a", "\"b,c\"", "d"}},
      {StringUtils::DelimitedListToStringList("a;b,c", ";,"), {"a", "b", "c"}},
      {StringUtils::QuoteDelimitedListToStringList("a,'b,c' ,", '\'', ',', true), {"a", "'b,c'"}},
  };
  for (auto& c : cases) EXPECT_EQ(c.tokens, c.expected);
}

TEST(StringUtils, TakesTextsApart) {
  EXPECT_FALSE(StringUtils::HasText(" \t\xE3\x80\x80"));  // the last one is a wide Chinese blank
  EXPECT_EQ(StringUtils::UnQuote(" \"say \"\"hi\"\"\\t!\" "), "say \"hi\"\t!");
  EXPECT_EQ(StringUtils::StripFirstAndLastCharacter("「好」"), "好");
  EXPECT_EQ(StringUtils::GetMiddleString("a[b]c]", "[", "]", false), "b");
  EXPECT_EQ(StringUtils::GetMiddleString("a[b]c]", "[", "]", true), "b]c");
  EXPECT_THROW(StringUtils::ConvertEscapedCharacters("a\\"), ArgumentRangeError);
  EXPECT_EQ(StringUtils::CombineStringWithCount("gem", 3), "gem=3");
  std::string value;
  int count = 0;
  EXPECT_TRUE(StringUtils::TryParsingCombinedStringWithCount("gem=3", value, count) && value == "gem" && count == 3);
  EXPECT_TRUE(StringUtils::TryParsingCombinedStringWithCount("gem", value, count) && count == 1);
  EXPECT_FALSE(StringUtils::TryParsingCombinedStringWithCount("gem=", value, count) || count != 0);
}

TEST(CollectionUtils, ComparesMembersOnly) {
  std::vector<int> a{1, 1, 2}, b{1, 2, 2}, c{1, 2, 3};
  EXPECT_TRUE(CollectionUtils::EqualsAll(a, b));
  EXPECT_FALSE(CollectionUtils::EqualsAll(a, c));
  EXPECT_TRUE(CollectionUtils::EqualsAll(std::set<int>{3, 1, 2}, c));
  EXPECT_EQ(*CollectionUtils::FindFirstMatch(c, std::vector{3, 2}), 2);
  EXPECT_FALSE(CollectionUtils::HasUniqueObject(std::vector{0, 5}));
  EXPECT_TRUE(CollectionUtils::HasUniqueObject(std::vector<std::string>{"a", "a"}));
  EXPECT_THROW(CollectionUtils::EnumerateElementAtIndex(a, 3), ArgumentRangeError);
}

TEST(Digests, AreTheStandardOnes) {
  EXPECT_EQ(CryptoUtils::Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(UniqueIdConverter::ToBase64UrlSafeString("\xFB\xFF"), "-_8=");
  std::string id = UniqueIdConverter::Udid2Uid("0123456789abcdef0123456789abcdef");
  EXPECT_EQ(id, UniqueIdConverter::Udid2Uid("0123456789abcdef0123456789abcdef"));
  EXPECT_EQ(id.size() % 4, 0);
  EXPECT_NE(id, UniqueIdConverter::Udid2Uid("0123456789abcdef0123456789abcdee"));
}

TEST(Gzip, GivesBackWhatItTook) {
  std::string text;
  for (int i = 0; i < 20000; ++i) text += std::to_string(i * i % 997);
  for (const std::string& t : {std::string("好"), text, std::string(8192, 'x')}) {
    std::string packed = Gzip::CompressUtf8String(t);
    EXPECT_EQ(Gzip::DecompressToUtf8String(packed), t);
    EXPECT_THROW(Gzip::DecompressBytes(packed.substr(0, packed.size() - 1)), std::runtime_error);
  }
  EXPECT_EQ(Gzip::CompressUtf8String(""), "");
  EXPECT_THROW(Gzip::DecompressBytes("no gzip"), std::runtime_error);
  EXPECT_THROW(Gzip::DecompressBytes(Gzip::CompressBytes(std::string(Gzip::kMost + 1, 'x'))), std::runtime_error);
}

struct Actor : Object {
  void Wave(int times) { waved += times; }
  int waved = 0;
};
CLASS(Actor).Call("Wave", &Actor::Wave);

TEST(InvokeUtils, CallsWhatTheClassLists) {
  TestWorld world;
  Actor actor;
  const Value times = 2;
  for (int i = 0; i < 2; ++i) InvokeUtils::Invoke(actor, "Wave", {&times, 1});
  EXPECT_EQ(actor.waved, 4);
  EXPECT_TRUE(InvokeUtils::Invoke(actor, "Bow").IsNone());
  EXPECT_THROW(InvokeUtils::Invoke(actor, "Wave"), ArgumentError);
}

TEST(SimpleJsonUtils, TakesOneValueForAList) {
  Json document = Json::Parse(R"({"one": "a", "many": ["a", 2, true, "a"]})");
  EXPECT_THAT(SimpleJsonUtils::CreateList(document["one"]), ElementsAre("a"));
  EXPECT_THAT(SimpleJsonUtils::CreateList(document["many"]), ElementsAre("a", "2", "true", "a"));
  EXPECT_EQ(SimpleJsonUtils::CreateHashSet(document["many"]).size(), 3);
  EXPECT_THAT(SimpleJsonUtils::CreateList(document["none"]), IsEmpty());
}

TEST(SeededRandom, RepeatsOnEveryMachine) {
  SeededRandom a(12345), b(12345);
  std::vector<int> drawn;
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(b.Next(5, 6), 5) << "without drawing";
    drawn.push_back(a.Next(1000));
    EXPECT_EQ(b.Next(1000), drawn.back());
  }
  EXPECT_THAT(drawn, ElementsAre(613, 844, 728, 453, 162));
  EXPECT_THROW(a.Next(2, 1), ArgumentRangeError);
}

TEST(StaticRandom, FindsAnotherValue) {
  TestWorld world;
  int last = 3;
  for (int i = 0; i < 50; ++i) {
    int before = last;
    StaticRandom::NextUnique(last, 3, 6);
    EXPECT_NE(last, before);
    EXPECT_TRUE(last >= 3 && last < 6);
  }
  StaticRandom::NextUnique(last = 0, 0, 1);
  EXPECT_EQ(last, 0);
  EXPECT_THROW(StaticRandom::Next(-1), ArgumentRangeError);
}

TEST(ListPermutation, NeverRepeatsAcrossTheSeam) {
  TestWorld world;
  ListPermutation<char> items({'a', 'b', 'c'});
  EXPECT_THROW(items.CurrentItem(), InvalidOperationError);
  char last = 0;
  for (int round = 0; round < 50; ++round) {
    std::set<char> seen;
    for (int i = 0; i < 3; ++i) {
      ASSERT_TRUE(items.MoveToNextItem());
      EXPECT_NE(items.CurrentItem(), last);
      seen.insert(last = items.CurrentItem());
    }
    EXPECT_EQ(seen.size(), 3);
  }
  ListPermutation<int> once({1, 2});
  once.IsEndlessPermutation = false;
  EXPECT_TRUE(once.MoveToNextItem() && once.MoveToNextItem());
  EXPECT_FALSE(once.MoveToNextItem() || once.MoveToNextItem());
}

TEST(CircularBuffer, KeepsTheNewest) {
  CircularBuffer<int> buffer(std::vector{1, 2, 3, 4}, 3);
  EXPECT_EQ(buffer.ToText(), "[CircularBuffer: 2,3,4]");
  buffer.MaxSize = 1;
  buffer.Add(5);
  EXPECT_THAT(std::vector<int>(buffer.begin(), buffer.end()), ElementsAre(5));
  EXPECT_THROW(CircularBuffer<int>(0), ArgumentError);
}

TEST(EngineObjectsPool, UsesObjectsAgain) {
  TestWorld world;
  SceneObject& coin = NewObject("Coin");
  std::vector<bool> resets;
  EngineObjectsPool<SceneObject> pool(coin, EngineObjectsPoolResetStrategy::EAGER, 2,
                                      [&](SceneObject&, bool initialize) { resets.push_back(initialize); });
  EXPECT_THAT(resets, ElementsAre(true, true));
  SceneObject& first = pool.GetObject();
  EXPECT_EQ(first.Name(), "Coin (1)");
  pool.ReturnObject(first);
  EXPECT_EQ(&pool.GetObject(), &first);
  EXPECT_THAT(resets, ElementsAre(true, true, false));
  pool.ReturnObject(first);
  Destroy(&first);
  EXPECT_EQ(pool.GetObject().Name(), "Coin (0)") << "what went with its scene is left out";
  EXPECT_EQ(pool.GetObject().Name(), "Coin (2)");
}

TEST(Interpolation, EasesBetweenTheEnds) {
  EXPECT_EQ(Interpolation::Linear(2.0f, 4.0f, -0.5f), 2);
  EXPECT_EQ(Interpolation::Linear(2.0f, 4.0f, 1.5f), 4);
  EXPECT_EQ(Interpolation::Deceleration(0.0f, 4.0f, 0.5f), 3);
  EXPECT_EQ(Interpolation::Acceleration(Vec3(0), Vec3(4), 0.5f), Vec3(1));
  EXPECT_EQ(Interpolation::SmoothStep(kClear, kWhite, 0.5f).a, 0.5f);
  EXPECT_EQ(Interpolation::CatmullRomSpline(0.0f, 1.0f, 5.0f, 6.0f, 2), 5);
  EXPECT_EQ(Interpolation::BezierCubicCurve(0.0f, 0.0f, 1.0f, 1.0f, 0.5f), 0.5f);
  EXPECT_EQ(Interpolation::BezierCubicTangent(Vec3(0), Vec3(1), Vec3(2), Vec3(3), 2), Vec3(3));
}

TEST(TimeUtils, CountsUnixMilliseconds) {
  EXPECT_EQ(TimeUtils::ToDateTime(0), DateTime::Of(1970, 1, 1));
  DateTime time = DateTime::Of(2026, 1, 5, 12, 0, 0, DateKind::Utc);
  EXPECT_EQ(TimeUtils::ToDateTime(TimeUtils::ToTimeMillis(time)), time);
  EXPECT_EQ(TimeUtils::DeltaTimeMillis(time, time.AddSeconds(1.5)), -1500);
  TimeSpan most{INT64_MAX}, least{INT64_MIN}, tick{1};
  EXPECT_EQ(AddSafely(most, tick), most);
  EXPECT_EQ(SubtractSafely(least, tick), least);
  EXPECT_EQ(SubtractSafely(tick, TimeSpan{2}).ticks, -1);
}

TEST(TimeUtils, KnowsTheTimeZoneOfEachTime) {
  const TimeSpan eightHours = TimeSpan::Seconds(8 * 3600);
  const SteppedClock clock(DateTime::Of(2026, 1, 5), eightHours.ticks);
  Clock::Use(&clock);
  for (const DateKind kind : {DateKind::Unspecified, DateKind::Utc, DateKind::Local})
    EXPECT_EQ(TimeUtils::GetTimeZoneOffset(DateTime::Of(2026, 1, 5, 12, 0, 0, kind)), eightHours) << int(kind);
  Clock::Use(nullptr);
}

TEST(ColorUtils, GoesRoundTheCircle) {
  EXPECT_FLOAT_EQ(HsbColor::FromColor({0, 1, 0, 1}).h, 1 / 3.0f);
  for (Color c :
       {Color{0.9f, 0.2f, 0.4f, 0.5f}, Color{0.2f, 0.9f, 0.4f, 1}, Color{0.3f, 0.2f, 0.9f, 1}, kWhite, kBlack}) {
    Color back = HsbColor::FromColor(c).ToColor();
    EXPECT_NEAR(back.r, c.r, 1e-5);
    EXPECT_NEAR(back.g, c.g, 1e-5);
    EXPECT_NEAR(back.b, c.b, 1e-5);
    EXPECT_EQ(back.a, c.a);
  }
  Color packed = ColorUtils::IntToColor32(int(0x80FF0000));
  EXPECT_EQ(packed.b, 1);
  EXPECT_EQ(ColorUtils::Color32ToInt(packed), int(0x80FF0000));
}

TEST(FloatingPointUtils, PacksNumbers) {
  struct {
    float value;
    int half;
  } cases[] = {{1, 0x3C00}, {65536, 0x7C00}, {-2, 0xC000}, {0x1p-24f, 1}, {0x1p-15f, 0x200}};
  for (auto& c : cases) {
    EXPECT_EQ(FloatingPointUtils::FloatToHalf(c.value), c.half);
    EXPECT_EQ(FloatingPointUtils::HalfToFloat(c.half), c.half == 0x7C00 ? INFINITY : c.value);
  }
  EXPECT_EQ(FloatingPointUtils::FloatToHalf(-0.0f), 0);
  EXPECT_EQ(FloatingPointUtils::CMPToFVector3(FloatingPointUtils::Vector3ToCMP({1, -1, 1})), Vec3(1, -1, 1));
  EXPECT_FLOAT_EQ(FloatingPointUtils::CMPToFVector3(FloatingPointUtils::Vector3ToCMP({0.5f, 0, 0})).x, 511 / 1023.0f);
}

TEST(BitUtils, CountsPositionsAndMasks) {
  EXPECT_EQ(BitUtils::SetBit(int64_t(0), 31), 2147483648);
  EXPECT_EQ(BitUtils::UnsetBit(BitUtils::SetBit(int64_t(0), 63), 63), 0);
  EXPECT_TRUE(BitUtils::ContainsBit(6, 4) && !BitUtils::ContainsBit(6, 1) && BitUtils::IsBitSet(4, 34));
}

}  // namespace
}  // namespace game
