#pragma once
#include "audio/audio_event_object.h"
#include "engine/objects/component.h"

namespace game {

class CharacterPathKinematics;

// What is heard of a vehicle: it honks when the hero is in its lane, and rushes by. Its vehicle steps it.
class PassByObstacleComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero);
  void OnDespawn() { IsHonking = PassByPlayed = false; }

 private:
  AudioEventObject AudioEventHorn, AudioEventPassBy;
  float PassBySfxDistance = 6, HalfLaneWidth = 0.625f;
  bool IsHonking = false, PassByPlayed = false;  // once for each placement
};

}  // namespace game
