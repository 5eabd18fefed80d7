#pragma once
// A short authored routine of a track object: its nodes move, and sequences, particles and sounds play at their times.
// Its owner starts and steps it.
#include "engine/objects/scene_object.h"
#include "runner/track/transformation.h"

namespace game {

struct TimedTransformation {
  void Describe(engine::Fields&);
  void SetTransform(engine::SceneObject& node) { Transformation.Transform = node; }
  void OnUpdate(float deltaTime);
  void Reset();

  float TriggerTime = 0;  // seconds after the timeline's start
  TransformTransformation Transformation;

 private:
  bool Triggered = false;
  float CurrentTime = 0;
};

// What happens to one node.
struct TimelineTransformation {
  void Describe(engine::Fields&);
  void SetStartValues();
  void OnUpdate(float deltaTime);
  void Reset();

  engine::Ref<engine::SceneObject> Transform;
  std::vector<TimedTransformation> TimedTransformations;

 private:
  engine::Vec3 StartPosition{0}, StartScale{1};
  engine::Quat StartRotation = engine::kNoRotation;
};

ENUM(TimelineMethod, Play, Stop, Enable, Disable)

// Something that happens once.
struct TimelineAction {
  void Describe(engine::Fields&);
  void OnUpdate(float deltaTime);
  void Reset();
  void Execute();

  engine::Ref<engine::Object> Component;  // a sound, or a node with a sequence or a particle system
  std::string Parameters;                 // the sequence's bookmark
  TimelineMethod Method = TimelineMethod::Play;
  float TriggerTime = 0;  // seconds after the timeline's start

 private:
  float CurrentTime = 0;
  bool Executed = false;
};

struct Timeline {
  void Describe(engine::Fields&);
  void Init();  // once its object stands where it belongs
  void ResetAll();
  void OnTrigger() { Triggered = true; }
  void OnUpdate(float deltaTime);

  std::vector<TimelineTransformation> TimelineTransformations;
  std::vector<TimelineAction> TimelineActions;

 private:
  bool Triggered = false;
};

}  // namespace game
