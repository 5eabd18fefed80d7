#pragma once
#include "audio/audio_event_object.h"
#include "runner/track/obstacles/triggered_obstacle.h"
#include "runner/track/transformation.h"

namespace game {

// How a triggered group moves.
struct TriggeredMotion {
  float Time = 1;  // seconds
  game::LoopType LoopType = game::LoopType::None;
  std::vector<Transformation> Transformations;
  AudioEventObject AudioEventTrigger, AudioEventEnd;
  bool StartInvisible = false;
};

class TriggeredMovingObstacleData : public TriggeredObstacleData {
 public:
  void Describe(engine::Fields&) override;
  TriggeredMotion motion;
};

// A group of obstacles that slides, turns or grows into the hero's way as he comes.
class TriggeredMovingObstacle : public TriggeredObstacle {
 public:
  void AfterChildrenSpawned() override;
  void TriggerAction(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OnPhysicsUpdate(engine::Vec3 playerPosition, float playerSpeed, float deltaTime) override;
  void OffsetWorld(engine::Vec3 offset) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<TriggeredMovingObstacleData>(); }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;

 private:
  void TriggerCollidables(bool start);
  void ApplyTransformations(float time);
  bool Has(TransformationType type) const;

  const TriggeredMotion& Motion() const { return data_->motion; }

  engine::Ref<TriggeredMovingObstacleData> data_;
  float ElapsedTime = 0, CurrentTime = 0;
  float TimeAdjustment = 0;  // the hero was past the trigger's point by so many seconds
  bool PlayedSoundEnd = false;
  engine::Vec3 StartPosition{0}, StartScale{1};  // of the children's node
  engine::Quat StartRotation = engine::kNoRotation;
};

}  // namespace game
