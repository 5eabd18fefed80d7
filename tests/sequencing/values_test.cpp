// Curves, blends, draws and small helpers: the numbers that content was tuned with.
#include <gtest/gtest.h>

#include "engine/geometry/curve.h"
#include "engine/test_world.h"
#include "sequencing/plover_ease_utility.h"
#include "sequencing/plover_interpolation.h"
#include "sequencing/plover_log.h"
#include "sequencing/plover_utility.h"
#include "sequencing/plover_value_interpolator.h"
#include "sequencing/static_random.h"
#include "sequencing/value_types.h"

namespace sequencing {
namespace {

using engine::Color;
using engine::Gradient;
using engine::Quat;
using engine::Vec3;
using enum EPloverEaseType;

TEST(Easing, GivesItsNumbersToTheLastDigit) {
  struct {
    EPloverEaseType type;
    double time, amplitude, period, result;
  } cases[] = {
      {InSine, 1, 1, 1, 0.9999999999999999},
      {InOutSine, 1, 1, 1, 0.9999999999999981},
      {InOutSine, 0.5, 1, 1, 0.500000021855695},
      {OutBack, 0.5, 1, 1, 1.0},
      {InBack, 0.25, 1, 1, -0.03125},
      {OutElastic, 0.25, 1, 1, 1.0},
      {InOutElastic, 0.25, 1, 1, -0.015625},
      {InElastic, 0.25, 0, 0, -0.005524271728019903},
      {OutBounce, 0.5, 1, 1, 0.765625},
      {InOutBounce, 0.25, 1, 1, 0.1171875},
      {InQuad, 2, 1, 1, 4},  // not held at the end
      {Hard, 0.999, 1, 1, 0},
      {EPloverEaseType(99), 0.5, 1, 1, 0.75},
  };
  for (auto& c : cases) {
    EXPECT_EQ(PloverEaseUtility::Evaluate(c.type, c.time, 1, c.amplitude, c.period), c.result)
        << engine::NameOf(c.type);
  }
}

TEST(Easing, RunsFromStartToEndWithoutABreak) {
  for (auto& item : NamesOf(Linear).Items()) {
    SCOPED_TRACE(item.name);
    const auto type = EPloverEaseType(item.value);
    auto at = [&](double time) { return PloverEaseUtility::Evaluate(type, time, 2, 1, 1); };
    EXPECT_NEAR(at(0), 0, 1e-15);
    EXPECT_NEAR(at(2), 1, 2e-15);
    // The circles are steep, and the exponential ones begin with a step of a thousandth.
    for (double t = -0.001; t < 2 && type != Hard; t += 0.001) EXPECT_NEAR(at(t), at(t + 0.001), 0.04) << t;
  }
  EXPECT_EQ(PloverEaseUtility::EaseHotkeys(Hard, true, false), Linear);
  EXPECT_EQ(PloverEaseUtility::EaseHotkeys(Linear, false, true), Hard);
}

TEST(Interpolation, FollowsItsFormulas) {
  using I = PloverInterpolation;
  EXPECT_EQ(I::Linear(2.0f, 4.0f, -0.5f), 2);
  EXPECT_EQ(I::Linear(2.0f, 4.0f, 1.5f), 4);
  EXPECT_EQ(I::SmoothStep(0.0f, 1.0f, 0.25f), 0.15625f);
  EXPECT_EQ(I::Acceleration(0.0f, 1.0f, 0.25f), 0.0625f);
  EXPECT_EQ(I::Deceleration(Color{0, 0, 0, 0}, Color{1, 1, 1, 1}, 0.25f), (Color{0.4375f, 0.4375f, 0.4375f, 0.4375f}));
  EXPECT_EQ(I::BezierQuadraticCurve(0.0f, 1.0f, 0.0f, 0.5f), 0.5f);
  EXPECT_EQ(I::BezierCubicCurve(0.0f, 0.0f, 1.0f, 1.0f, 0.5f), 0.5f);
  EXPECT_EQ(I::BezierCubicCurve(0.0f, 0.0f, 1.0f, 1.0f, 2.0f), 1);
  EXPECT_EQ(I::BezierCubicTangent(Vec3(0), Vec3(1, 0, 0), Vec3(2, 0, 0), Vec3(3, 0, 0), 0.3f), Vec3(3, 0, 0));
  EXPECT_EQ(I::CatmullRomSpline(0.0f, 1.0f, 2.0f, 3.0f, 0.5f), 1.5f);
}

template <class T>
const PloverValueInterpolatorBase<T>& For() {
  return PloverInterpolatorOverseer::GetInterpolator<T>();
}
template <class T>
T Between(T start, T end, double t) {
  T result{};
  For<T>().Interpolate(start, end, t, result);
  return result;
}

TEST(Interpolators, BlendEachKindInItsWay) {
  EXPECT_FALSE(Between(false, true, 0.4999));
  EXPECT_TRUE(Between(false, true, 0.5));
  EXPECT_EQ(Between(0, 10, 0.95), 9);
  EXPECT_EQ(Between(10, 0, 0.95), 0);
  EXPECT_EQ(Between(0, 1000000, 1e30), INT32_MAX);  // saturates
  EXPECT_EQ(Between(Color{0, 0, 0, 0}, engine::kWhite, 2), (Color{2, 2, 2, 2}));
  EXPECT_NEAR(Between(engine::kNoRotation, engine::EulerRotation({0, 90, 0}), 0.5).y, std::sin(0.3927), 1e-4);

  Quat turned = engine::EulerRotation({0, 30, 0});
  For<Quat>().MultiplyScalar(turned, 2);
  EXPECT_NEAR(engine::EulerAngles(turned).y, 60, 1e-3);
  EXPECT_EQ(For<Quat>().MinValue(Quat(1, 0, 0, 0), Quat(0.7f, 0.5f, -0.5f, 0)), -0.5);
  engine::Rect rect{1, 2, 3, 4};
  For<engine::Rect>().Add(rect, {10, 20, 30, 40});
  EXPECT_EQ(rect, (engine::Rect{11, 22, 33, 44}));
}

TEST(Interpolators, PairTheKeysOfGradients) {
  Gradient a{{{engine::kBlack, 0}, {engine::kWhite, 0.3f}}, {{0, 0}}, false};
  Gradient b{{{engine::kWhite, 0.5f}, {engine::kWhite, 1}}, {{1, 0.5f}}, false};
  const Gradient half = Between(a, b, 0.5);
  EXPECT_EQ(half.colors[0].color, (Color{0.5f, 0.5f, 0.5f, 1}));
  EXPECT_EQ(half.colors[1].time, 0.3f);  // the first one's times
  EXPECT_EQ(half.alphas[0].alpha, 0.5f);
  b.alphas.push_back({1, 1});
  b.colors.clear();
  try {
    Between(a, b, 0.5);
    FAIL();
  } catch (const std::invalid_argument& error) {
    EXPECT_STREQ(error.what(), "Alpha keys length mismatch!");
  }
}

TEST(Draws, StayInTheirRange) {
  engine::TestWorld world;
  bool seen[10] = {};
  for (int i = 0; i < 1000; ++i) {
    int drawn;
    For<int>().Random(0, 10, drawn);
    ASSERT_TRUE(drawn >= 0 && drawn < 10);
    seen[drawn] = true;
    Vec3 point;
    For<Vec3>().Random({0, 5, 10}, {1, 6, 9}, point);
    ASSERT_TRUE(point.x >= 0 && point.x <= 1 && point.z >= 9 && point.z <= 10);
    int last = 2;
    StaticRandom::NextUnique(last, 0, 3);
    ASSERT_TRUE(last == 0 || last == 1);
  }
  EXPECT_TRUE(std::all_of(seen, seen + 10, [](bool s) { return s; }));
  int only = 0;
  StaticRandom::NextUnique(only, 0, 1);
  EXPECT_EQ(only, 0);
  EXPECT_EQ(StaticRandom::Next(5, 5), 5);
  EXPECT_THROW(StaticRandom::Next(5, 4), std::invalid_argument);
}

TEST(Helpers, DoWhatTheLibraryNeeds) {
  EXPECT_EQ(PloverUtility::HashString(""), 4856621454870317461u);
  std::vector<int> list;
  EXPECT_EQ(ListExtensions::AddSorted(list, 3), 0u);
  EXPECT_EQ(ListExtensions::AddSorted(list, 5), 1u);
  EXPECT_EQ(ListExtensions::AddSorted(list, 3), 0u);
  EXPECT_TRUE(ListExtensions::RemoveSorted(list, 5));
  EXPECT_FALSE(ListExtensions::RemoveSorted(list, 4));
  int position;
  EXPECT_EQ(StringExtensions::ReplaceFirst("xabab", "ab", "-", position, 2), "xab-");
  EXPECT_EQ(position, 3);
}

TEST(Log, PassesOnlyWhatItsLevelLets) {
  engine::TestWorld world;
  PloverLog::SetLevel(ELogLevel::WARN);
  PloverLog::WarnT("Plover", "quiet");
  PloverLog::ErrorT("Plover", "loud {0}", 1);
  const std::string errors = world.Errors();
  EXPECT_EQ(errors.find("quiet"), std::string::npos);
  EXPECT_NE(errors.find("#Plover -- loud 1"), std::string::npos);
  std::string heard;
  PloverLog::SetLogCallback([&](const std::string& text, ELogLevel level) { heard += text + engine::NameOf(level); });
  PloverLog::Info("no");
  PloverLog::Warn(std::runtime_error("?"), "yes ");
  PloverLog::SetLevel(ELogLevel::NONE);
  PloverLog::Error("no");
  EXPECT_EQ(heard, "yes WARN");
  EXPECT_EQ(world.Errors(), "");
}

}  // namespace
}  // namespace sequencing
