#pragma once
#include "runner/track/triggers/base_trigger.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class KiteTriggerData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  void PlaceAt(engine::Vec3 position) override;
  engine::Vec3 EndPosition{0};  // from the level block's start
  float SpeedIncrease = 0, SpeedIncreaseDelay = 0;
};

// A kite that waits on the track: the hero takes off with it and glides over the lanes to the end point.
class KiteTrigger : public BaseTrigger {
 public:
  void Describe(engine::Fields&) override;
  void OnInstantiate() override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OffsetWorld(engine::Vec3 offset) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  engine::Vec3 DeSpawnPosition() const override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<KiteTriggerData>(); }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void TriggerAction() override;

 private:
  engine::Ref<engine::SceneObject> Kite;                 // as it waits
  engine::Ref<sequencing::PloverSequence> KiteSequence;  // how it waits
  engine::Vec3 EndPosition{0};
  float SpeedIncrease = 0, SpeedIncreaseDelay = 0;
};

}  // namespace game
