#include "runner/track/raccoons/raccoon_animation_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "runner/track/raccoons/raccoon_animation_events.h"

namespace game {

CLASS(RaccoonAnimationController);
CLASS(FeverEnemyAnimationController);
ANIMATION_ENUM("RaccoonState", RaccoonState);
ANIMATION_ENUM("RaccoonType", RaccoonType);
ANIMATION_ENUM("RaccoonChangeLane", RaccoonChangeLane);

namespace {

engine::PerRoot<engine::Ref<engine::SceneObject>> sharedParent;

engine::SceneObject& SharedASMParent() {
  engine::Ref<engine::SceneObject>& parent = *sharedParent;
  if (!parent) {
    parent = engine::NewObject("RaccoonASMRoot");
    parent->survivesLoads = true;
  }
  return *parent;
}

}  // namespace

void RaccoonAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Animation", Animation)("AnimationPropPairs", AnimationPropPairs);
}

void RaccoonAnimationController::OnDestroy() {
  if (animationStateMachine) engine::Destroy(&animationStateMachine->Node());
}

void RaccoonAnimationController::InitializeASM(const engine::SceneObject& machineTemplate) {
  if (animationStateMachine) return;
  engine::SceneObject& node = engine::Instantiate(machineTemplate, &SharedASMParent());
  raccoonAnimationEvents = node.Get<RaccoonAnimationEvents>();
  raccoonAnimationEvents->SoundEmitingTransform = Node();
  animationStateMachine = node.Get<AnimationStateMachine>();
  AnimationStateMachine& machine = *animationStateMachine;
  machine.SetTargetAnimation(Animation.Get());
  machine.UpdateTime = machine.UpdateIfPaused = false;
  parameters_ = {.state = machine.FindParameterIndex("State"),
                 .animationType = machine.FindParameterIndex("AnimType"),
                 .raccoonType = machine.FindParameterIndex("RaccoonType"),
                 .raccoonLevel = machine.FindParameterIndex("RaccoonLevel"),
                 .changeLane = machine.FindParameterIndex("ChangeLane"),
                 .animationIndex = machine.FindParameterIndex("AnimationIndex"),
                 .videoAvailable = machine.FindParameterIndex("VideoAvailable")};
}

void RaccoonAnimationController::Reset() {
  if (!animationStateMachine) return;
  animationStateMachine->Reset();
  raccoonAnimationEvents->Reset();
}

void RaccoonAnimationController::OnUpdate(float deltaTime) {
  animationStateMachine->CustomUpdate(deltaTime);
  raccoonAnimationEvents->OnUpdate();
}

// --- parameters ---

void RaccoonAnimationController::SetAnimationState(AnimationState state, std::optional<RaccoonType> type) {
  if (type) SetRaccoonType(*type);
  animationStateMachine->SetIntTriggerParameter(parameters_.state, int(state));
}

void RaccoonAnimationController::SetRaccoonType(RaccoonType type) {
  animationStateMachine->SetIntTriggerParameter(parameters_.raccoonType, int(type));
}

void RaccoonAnimationController::SetAnimationType(AnimationType type) {
  animationStateMachine->SetIntTriggerParameter(parameters_.animationType, int(type));
}

void RaccoonAnimationController::SetAnimationIndex(int index) {
  animationStateMachine->SetIntTriggerParameter(parameters_.animationIndex, index);
}

void RaccoonAnimationController::SetChangeLane(ChangeLane side, RaccoonType type) {
  SetAnimationState(AnimationState::ChangingLane, type);
  animationStateMachine->SetIntTriggerParameter(parameters_.changeLane, int(side));
}

void RaccoonAnimationController::SetRaccoonLevel(RaccoonLevel level) {
  animationStateMachine->SetIntParameter(parameters_.raccoonLevel, int(level));
}

void RaccoonAnimationController::SetVideoAvailable(bool available) {
  animationStateMachine->SetBoolParameter(parameters_.videoAvailable, available);
}

// --- props ---

void RaccoonAnimationController::TrySetProp(AnimationType type) {
  DisableProps();
  const auto pair = std::ranges::find(AnimationPropPairs, type, &AnimationPropPair::AnimationType);
  if (pair == AnimationPropPairs.end() || !pair->RaccoonPropData.Prop) return;
  if (!SpawnedProps.contains(type)) {
    const RaccoonPropData& data = pair->RaccoonPropData;
    Assert::IsTrue(bool(data.PropHandle), "PropHandle for {0} is null", data.Prop->Name());
    SpawnedProps[type] = engine::Instantiate(*data.Prop, data.PropHandle.Get()).Get<RaccoonPropController>();
  }
  engine::SceneObject& prop = SpawnedProps[type]->Node();
  prop.SetActive(true);
  prop.SetLocalPose(engine::Vec3(0), engine::EulerRotation({90, -90, 0}), engine::Vec3(1));
}

void RaccoonAnimationController::DisableProps() {
  for (auto& [type, prop] : SpawnedProps) prop->Node().SetActive(false);
}

void FeverEnemyAnimationController::SetAnimationType(AnimationType type) {
  RaccoonAnimationController::SetAnimationType(type);
  TrySetProp(type);
}

}  // namespace game
