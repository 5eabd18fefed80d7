#include "animation/animation_state.h"

#include "animation/geometry.h"
#include "foundation/logging/assert.h"

namespace game {

using engine::Vec2;
using engine::Vec3;
using Kind = AnimationParameterType;

namespace {

constexpr float kSameFloat = 0.0001f;
constexpr float kFarthestArea = 1000;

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

}  // namespace

bool AnimationParameter::IsTrigger() const {
  return ParameterType == Kind::BoolTrigger || ParameterType == Kind::IntTrigger || ParameterType == Kind::EnumTrigger;
}

bool AnimationParameter::IsIndexer() const {
  return ParameterType == Kind::Int || ParameterType == Kind::Enum || ParameterType == Kind::IntTrigger ||
         ParameterType == Kind::EnumTrigger;
}

bool AnimationCondition::Holds(std::span<const AnimationParameter> parameters) const {
  const AnimationParameter& parameter = parameters[size_t(ParameterIndex)];
  const bool testsBit = ConditionMode == ConditionMode::BitSet || ConditionMode == ConditionMode::BitNotSet;
  if (parameter.IsFloat()) {
    if (testsBit) throw InvalidOperationError(engine::NameOf(ConditionMode) + " cannot be used with float parameter!");
    const float other = ValueIndex < 0 ? ValueFloat : parameters[size_t(ValueIndex)].ValueFloat;
    return Compare(ConditionMode, parameter.ValueFloat, other, std::abs(parameter.ValueFloat - other) < kSameFloat);
  }
  const int other = ValueIndex < 0 ? ValueInt : parameters[size_t(ValueIndex)].ValueInt;
  if (testsBit) return bool(parameter.ValueInt >> (other & 31) & 1) == (ConditionMode == ConditionMode::BitSet);
  return Compare(ConditionMode, parameter.ValueInt, other, parameter.ValueInt == other);
}

bool AnimationTransition::Holds(std::span<const AnimationParameter> parameters) const {
  if (!Enabled) return false;
  for (const AnimationCondition& condition : Conditions)
    if (!condition.Holds(parameters)) return false;
  return true;
}

std::vector<ClipInfo>& BlendTreePoint::Variants(int set) {
  const bool hasOwn = size_t(set) < AnimationSetClipInfos.size() && !AnimationSetClipInfos[size_t(set)].empty();
  return AnimationSetClipInfos.at(hasOwn ? size_t(set) : 0);
}

ClipInfo* BlendTreePoint::GetClipInfo(int set, int variant) {
  std::vector<ClipInfo>& variants = Variants(set);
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
    if (distance > bestDistance) continue;
    best = int(i);
    bestDistance = distance;
    shares = pair;
  }
  return best;
}

}  // namespace game
