#pragma once
#include "runner/track/triggers/base_trigger.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class SnowballTriggerData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  float SnowballDuration = 0;  // seconds
};

// A pile of snow: the hero charges into it and comes out rolling in a snowball.
class SnowballTrigger : public BaseTrigger {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomTriggerEnter() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<SnowballTriggerData>(); }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void TriggerAction() override;

 private:
  void StopCharging();

  engine::Ref<engine::MeshRenderer> MiddleSnowpile;  // what he breaks through
  float ChargingSpeedIncrease = 0, ChargingFOV = 0;  // on the way to it
  float SnowballDuration = 0;
  bool Charging = false;
};

}  // namespace game
