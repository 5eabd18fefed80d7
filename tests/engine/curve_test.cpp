#include "engine/geometry/curve.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

constexpr float kHold = std::numeric_limits<float>::infinity();

TEST(Curve, FollowsItsTangents) {
  Curve curve;
  EXPECT_EQ(curve.Evaluate(1), 0);
  curve.keys = {{1, 10, 0, 2}, {3, 20, -4, 0}};
  EXPECT_EQ(curve.Evaluate(0), 10);
  EXPECT_EQ(curve.Evaluate(1), 10);
  EXPECT_FLOAT_EQ(curve.Evaluate(2), 16.5f);  // the middle of the values, and an eighth of the tangents' difference
  EXPECT_EQ(curve.Evaluate(3), 20);
  EXPECT_EQ(curve.Evaluate(9), 20);
  EXPECT_EQ(curve.Evaluate(std::nanf("")), 10);
}

TEST(Curve, HasTheUsualShapes) {
  const Curve linear = Curve::Linear(0, 1, 2, 5), ease = Curve::EaseInOut(0, 0, 1, 1);
  EXPECT_FLOAT_EQ(linear.Evaluate(0.5f), 2);
  EXPECT_FLOAT_EQ(ease.Evaluate(0.25f), 0.15625f);
  EXPECT_FLOAT_EQ(ease.Evaluate(0.5f), 0.5f);
  EXPECT_EQ(Curve::Constant(3).Evaluate(-7), 3);
  EXPECT_EQ(linear.Duration(), 2);
  const Curve flat = Curve::EaseInOut(0, 1, 1, 1);  // switches compare with exactly 1
  for (float t = 0; t < 1; t += 0.01f) EXPECT_EQ(flat.Evaluate(t), 1);
}

TEST(Curve, HoldsAValueUntilTheNextKey) {
  Curve curve;
  curve.keys = {{0, 1, 0, kHold}, {1, 2, 0, 0}, {2, 3, kHold, 0}};
  EXPECT_EQ(curve.Evaluate(0.999f), 1);
  EXPECT_EQ(curve.Evaluate(1), 2);
  EXPECT_EQ(curve.Evaluate(1.9f), 2);
  EXPECT_EQ(curve.Evaluate(2), 3);
}

TEST(Curve, BendsByItsWeights) {
  Curve plain = Curve::EaseInOut(0, 0, 2, 1), weighted = plain;
  weighted.keys[0].weightedMode = 2;
  weighted.keys[1].weightedMode = 1;
  for (float t = 0; t <= 2; t += 0.25f) EXPECT_NEAR(weighted.Evaluate(t), plain.Evaluate(t), 1e-5f);
  weighted.keys[0].outWeight = weighted.keys[1].inWeight = 1;
  EXPECT_NEAR(weighted.Evaluate(1), 0.5f, 1e-5f);
  // At a quarter of the way u, the time is 3u(1-u)² + u³ and the value 3u²(1-u) + u³.
  EXPECT_NEAR(weighted.Evaluate(2 * 0.4375f), 0.15625f, 1e-5f);
  weighted.keys[0].outWeight = 0;
  weighted.keys[1].inWeight = 0;
  EXPECT_NEAR(weighted.Evaluate(0.5f), 0.25f, 1e-5f);  // without weight a tangent says nothing
}

TEST(Curve, WrapsOutsideItsKeys) {
  Curve curve = Curve::Linear(1, 0, 3, 2);
  curve.before = WrapMode::PingPong;
  curve.after = WrapMode::Loop;
  EXPECT_FLOAT_EQ(curve.Evaluate(3), 2);
  EXPECT_FLOAT_EQ(curve.Evaluate(3.5f), 0.5f);
  EXPECT_FLOAT_EQ(curve.Evaluate(7.5f), 0.5f);
  EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 0.5f);
  EXPECT_FLOAT_EQ(curve.Evaluate(-1.5f), 1.5f);
  curve = Curve::Constant(4);
  curve.after = WrapMode::Loop;
  EXPECT_EQ(curve.Evaluate(5), 4);
}

TEST(Gradient, BlendsColoursAndAlphasByThemselves) {
  Gradient gradient;
  EXPECT_EQ(gradient.Evaluate(0.5f), kWhite);
  gradient.colors = {{{1, 0, 0, 0}, 0.2f}, {{0, 0, 1, 0}, 0.6f}};
  gradient.alphas = {{1, 0}, {0, 1}};
  EXPECT_EQ(gradient.Evaluate(0), (Color{1, 0, 0, 1}));
  const Color middle = gradient.Evaluate(0.4f);
  EXPECT_FLOAT_EQ(middle.r, 0.5f);
  EXPECT_FLOAT_EQ(middle.b, 0.5f);
  EXPECT_FLOAT_EQ(middle.a, 0.6f);
  EXPECT_EQ(gradient.Evaluate(2), (Color{0, 0, 1, 0}));
  gradient.fixed = true;
  EXPECT_EQ(gradient.Evaluate(0.59f), (Color{1, 0, 0, 1}));
  EXPECT_EQ(gradient.Evaluate(0.6f), (Color{0, 0, 1, 1}));
}

}  // namespace
}  // namespace engine
