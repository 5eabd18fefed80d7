/*
 * A trigger on the track that leads the run into another world. The hero passes into it instead of
 * bumping against it, and its destination follows from the WorldData and PortalConfigType handed
 * to SetBossFightData.
 */
#pragma once
#include "audio/audio_event_object.h"
#include "runner/track/obstacles/collidable_object.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class WorldData;

// Sends the run to another world.
class Portal : public CollidableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnCustomTriggerEnter() override;
  void SetBossFightData(WorldData& world, PortalConfigType type);  // where it leads from now on
  ObstacleCollisionConfig CollisionConfig() const override { return ObstacleCollisionConfig::Trigger; }

  // A hit by a teamwork friend can't clear a portal, but for a superpower hit the answer is worked
  // out in the source file.
  bool CanClearWithSuperpowerHit() const override;
  bool CanClearWithTeamworkFriendHit() const override { return false; }

 private:
  bool IsBreakable() const override { return false; }
  void HandlePortToWorld();  // chooses where it leads
  engine::Ref<sequencing::PloverSequence> PortalSequence;
  AudioEventObject PortalSFX;
  PortalConfigType PoralType = PortalConfigType::Default;
  engine::Ref<WorldData> BossCrazyWorld, NextWorld;
};

}  // namespace game
