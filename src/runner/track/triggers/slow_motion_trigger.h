/*
 * Declares a trigger that slows time if the hero is doing a chosen move, together with its
 * placement data. The data carries the moves as a bit mask of SlowMotionMoves, and the trigger
 * keeps its own copy of the values.
 */
#pragma once
#include "audio/audio_event_object.h"
#include "runner/track/triggers/base_trigger.h"

namespace game {

class SlowMotionTriggerData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  float SlowMotionDuration = 0, SlowMotionTimeScale = 1, SlowMotionDelay = 0;
  int SlowMotionTriggerType = 0;  // bits of SlowMotionMoves
};

// While he does one of these.
struct SlowMotionMoves {
  // Each value is a bit of its own so that they can be added up: Running and Ducking make 17. A
  // further move would need 32. A mask of 0 matches nothing, so time keeps its pace.
  enum : int { Running = 1, Jumping = 2, Superjump = 4, CraneJump = 8, Ducking = 16 };
};

// Time goes slowly for a moment that is worth seeing.
class SlowMotionTrigger : public BaseTrigger {
 public:
  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override;
  bool CanClearWithTeamworkFriendHit() const override { return true; }

 protected:
  bool IsBreakable() const override { return true; }
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void TriggerAction() override;

 private:
  bool CanSlowDownTime() const;

  float SlowMotionDuration = 0, SlowMotionTimeScale = 1, SlowMotionDelay = 0;
  int SlowMotionTriggerType = 0;
  AudioEventObject SlowMotionSlideAudio;
};

}  // namespace game
