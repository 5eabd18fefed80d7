#pragma once
#include "audio/audio_event_object.h"
#include "runner/track/base_trigger.h"

namespace game {

class SlowMotionTriggerData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  float SlowMotionDuration = 0, SlowMotionTimeScale = 1, SlowMotionDelay = 0;
  int SlowMotionTriggerType = 0;  // bits of SlowMotionMoves
};

// While he does one of these.
struct SlowMotionMoves {
  enum : int { Running = 1, Jumping = 2, Superjump = 4, CraneJump = 8, Ducking = 16 };
};

// Time goes slowly for a moment that is worth seeing.
class SlowMotionTrigger : public BaseTrigger {
 public:
  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override;
  bool CanClearWithJetbikeBlast() const override { return true; }
  bool CanClearWithSaveMe() const override { return true; }
  bool CanClearWithSuperpowerHit() const override { return true; }
  bool CanClearWithSuperpowerBlast() const override { return true; }
  bool CanClearWithShield() const override { return true; }
  bool CanClearWithRaccoonSmash() const override { return true; }
  bool CanClearWithRaccoonPushback() const override { return true; }
  bool CanClearWithClearLaneBlast() const override { return true; }
  bool CanClearWithTeamworkFriendHit() const override { return true; }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void TriggerAction() override;

 private:
  bool CanSlowDownTime() const;

  float SlowMotionDuration = 0, SlowMotionTimeScale = 1, SlowMotionDelay = 0;
  int SlowMotionTriggerType = 0;
  AudioEventObject SlowMotionSlideAudio;
};

}  // namespace game
