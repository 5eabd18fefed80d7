/*
 * Steps a set of node transformations and one-time actions, each on its own clock that starts at
 * zero. Init stores the nodes' poses and rewinds; after OnTrigger, OnUpdate advances all the
 * clocks by the same time. ResetAll puts the poses back and stops the stepping until the next
 * OnTrigger.
 */
#include "runner/track/obstacles/timeline.h"

#include "audio/audio_event_object.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"

namespace game {

using Method = TimelineMethod;

void TimedTransformation::Describe(engine::Fields& f) {
  f("TriggerTime", TriggerTime)("Transformation", Transformation);
}

void TimedTransformation::OnUpdate(float deltaTime) {
  // The update that reaches TriggerTime only adds to the clock, and the change begins with the
  // next one. With a TriggerTime of 0.1 and steps of 0.05, the third update is the first to move
  // the node.
  if (CurrentTime < TriggerTime) {
    CurrentTime += deltaTime;
    return;
  }
  if (!std::exchange(Triggered, true)) Transformation.SetStartValues();
  Transformation.UpdateTransform(deltaTime, false);
}

void TimedTransformation::Reset() {
  CurrentTime = 0;
  Triggered = false;
  Transformation.Reset();
}

void TimelineTransformation::Describe(engine::Fields& f) {
  f("Transform", Transform)("TimedTransformations", TimedTransformations);
}

void TimelineTransformation::SetStartValues() {
  StartPosition = Transform->LocalPosition();
  StartRotation = Transform->LocalRotation();
  StartScale = Transform->LocalScale();
  for (auto& timed : TimedTransformations) timed.SetTransform(*Transform);
}

void TimelineTransformation::OnUpdate(float deltaTime) {
  for (auto& timed : TimedTransformations) timed.OnUpdate(deltaTime);
}

void TimelineTransformation::Reset() {
  for (auto& timed : TimedTransformations) timed.Reset();
  Transform->SetLocalPose(StartPosition, StartRotation, StartScale);
}

void TimelineAction::Describe(engine::Fields& f) {
  f("Component", Component)("Parameters", Parameters)("Method", Method)("TriggerTime", TriggerTime);
}

// Unlike a timed transformation, an action runs in the same update in which its clock reaches
// TriggerTime.
void TimelineAction::OnUpdate(float deltaTime) {
  CurrentTime += deltaTime;
  if (TriggerTime <= CurrentTime && !std::exchange(Executed, true)) Execute();
}

void TimelineAction::Reset() {
  CurrentTime = 0;
  Executed = false;
}

void TimelineAction::Execute() {
  if (!Component) return;
  // A sound answers to Play alone; the other methods end here without effect.
  if (auto* sound = dynamic_cast<AbstractAudioEventData*>(Component.Get())) {
    AudioEventObject played;
    played.audioEventData = *sound;
    if (Method == Method::Play) played.Play();
    return;
  }
  auto* node = dynamic_cast<engine::SceneObject*>(Component.Get());
  auto* sequence = node ? node->Get<sequencing::PloverSequence>() : nullptr;
  auto* particles = node ? node->Get<engine::ParticleSystem>() : nullptr;
  // A node with neither a sequence nor particles is left as it is, even for Enable and Disable.
  if (!sequence && !particles) return;
  if (Method == Method::Enable || Method == Method::Disable) {
    node->SetActive(Method == Method::Enable);
  } else if (sequence) {
    // On a node that has both, the sequence is driven and the particles are not.
    Method == Method::Play ? sequence->Play(Parameters, false) : sequence->Stop();
  } else if (Method == Method::Play) {
    particles->Play(false);
  } else {
    particles->Stop(false);
    particles->Clear(false);
  }
}

void Timeline::Describe(engine::Fields& f) {
  f("TimelineTransformations", TimelineTransformations)("TimelineActions", TimelineActions);
}

void Timeline::Init() {
  // The poses must be stored before ResetAll, which writes them back to the nodes. The other way
  // round, each node would jump to the default pose at its parent's origin.
  for (auto& node : TimelineTransformations) node.SetStartValues();
  ResetAll();
}

// OnTrigger doesn't rewind anything, so a second showing needs this first: otherwise actions
// already executed stay silent.
void Timeline::ResetAll() {
  Triggered = false;
  for (auto& node : TimelineTransformations) node.Reset();
  for (auto& action : TimelineActions) action.Reset();
}

void Timeline::OnUpdate(float deltaTime) {
  if (!Triggered) return;
  for (auto& node : TimelineTransformations) node.OnUpdate(deltaTime);
  for (auto& action : TimelineActions) action.OnUpdate(deltaTime);
}

}  // namespace game
