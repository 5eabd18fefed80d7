/*
 * Decides when transitions hold, which clip a blend point gives and which triangle of a blend tree
 * lies nearest to a position. A transition asks its conditions in turn, and each reads its values
 * from the parameters passed in. Nothing here changes a parameter, so consuming triggers is left
 * to the caller.
 */
#include "animation/animation_state.h"

#include "animation/geometry.h"
#include "foundation/logging/assert.h"

namespace game {

using engine::Vec2;
using engine::Vec3;
using Kind = AnimationParameterType;

namespace {

// The tolerance applies to Equal and NotEqual alone: 1.00005 against 1 is Equal and also Greater.
constexpr float kSameFloat = 0.0001f;
constexpr float kFarthestArea = 1000;

// The caller passes `same` because floats are equal within a tolerance and integers exactly. A
// mode without a case here never holds.
template <class T>
bool Compare(ConditionMode mode, T value, T other, bool same) {
  switch (mode) {
    case ConditionMode::Less:
      return value < other;
    case ConditionMode::LessOrEqual:
      return value <= other;
    case ConditionMode::Equal:
      return same;
    case ConditionMode::GreaterOrEqual:
      return value >= other;
    case ConditionMode::Greater:
      return value > other;
    case ConditionMode::NotEqual:
      return !same;
    default:
      return false;
  }
}

bool CompareFloats(ConditionMode mode, float value, float other) {
  if (mode == ConditionMode::BitSet || mode == ConditionMode::BitNotSet)
    throw InvalidOperationError(engine::NameOf(mode) + " cannot be used with float parameter!");
  return Compare(mode, value, other, std::abs(value - other) < kSameFloat);
}

}  // namespace

bool AnimationParameter::IsTrigger() const {
  return ParameterType == Kind::BoolTrigger || ParameterType == Kind::IntTrigger || ParameterType == Kind::EnumTrigger;
}

bool AnimationParameter::IsIndexer() const {
  return ParameterType == Kind::Int || ParameterType == Kind::Enum || ParameterType == Kind::IntTrigger ||
         ParameterType == Kind::EnumTrigger;
}

// The first parameter's kind decides which field is read on both sides, so a parameter compared
// with another should store its value in the same field. ParameterIndex must be valid, as the span
// doesn't check it.
bool AnimationCondition::Holds(std::span<const AnimationParameter> parameters) const {
  const AnimationParameter& parameter = parameters[size_t(ParameterIndex)];
  if (parameter.IsFloat()) {
    const float other = ValueIndex < 0 ? ValueFloat : parameters[size_t(ValueIndex)].ValueFloat;
    return CompareFloats(ConditionMode, parameter.ValueFloat, other);
  }
  const int value = parameter.ValueInt, other = ValueIndex < 0 ? ValueInt : parameters[size_t(ValueIndex)].ValueInt;
  if (ConditionMode == ConditionMode::Equal) return value == other;  // nearly all of them, a hundred in each frame
  // The bit number wraps at 32. For a value of 6, bit 1 is set (6 >> 1 is 3, which is odd), and
  // asking for bit 33 tests the same one.
  if (ConditionMode == ConditionMode::BitSet) return value >> (other & 31) & 1;
  if (ConditionMode == ConditionMode::BitNotSet) return !(value >> (other & 31) & 1);
  return Compare(ConditionMode, value, other, value == other);
}

bool AnimationTransition::Holds(std::span<const AnimationParameter> parameters) const {
  if (!Enabled) return false;
  // A transition without conditions holds whenever it is enabled. ExceptStates isn't looked at
  // here.
  for (const AnimationCondition& condition : Conditions)
    if (!condition.Holds(parameters)) return false;
  return true;
}

std::vector<ClipInfo>& BlendTreePoint::Variants(int set) {
  // A negative set becomes a huge number and falls back like one past the end. With sets of 2, 0
  // and 3 clips, set 2 gets its own, while 1, 7 and -1 get those of set 0. A point without any
  // sets makes at() throw.
  const bool hasOwn = size_t(set) < AnimationSetClipInfos.size() && !AnimationSetClipInfos[size_t(set)].empty();
  return AnimationSetClipInfos.at(hasOwn ? size_t(set) : 0);
}

ClipInfo* BlendTreePoint::GetClipInfo(int set, int variant) {
  std::vector<ClipInfo>& variants = Variants(set);
  // With three variants, number 5 gives the one at index 2. The pointer lasts only until the
  // vector is resized.
  return variants.empty() ? nullptr : &variants[size_t(variant) % variants.size()];
}

int AnimationState::FindBestBlendTreeArea(Vec2 position, Vec2& shares) const {
  auto corner = [&](int point) { return Vec3(BlendTreePoints[size_t(point)].Position, 0); };
  const Vec3 wanted(position, 0);
  int best = -1;
  float bestDistance = kFarthestArea;
  shares = Vec2(0);
  for (size_t i = 0; i < BlendTreeAreas.size(); ++i) {
    const auto [a, b, c] = BlendTreeAreas[i];
    Vec2 pair;
    const Vec3 nearest = Geometry::GetClosestPointOnTriangle(corner(a), corner(b), corner(c), wanted, pair);
    const float distance = glm::distance(nearest, wanted);
    // On a tie the later area wins, as for a position on an edge that two triangles share. When
    // every area is farther than kFarthestArea, the result stays -1 and the shares stay 0.
    if (distance > bestDistance) continue;
    best = int(i);
    bestDistance = distance;
    shares = pair;
  }
  return best;
}

}  // namespace game
