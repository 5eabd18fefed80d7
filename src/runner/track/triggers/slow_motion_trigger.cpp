/*
 * Slows game time when the hero arrives doing one of the moves chosen in the data. Placement
 * copies the duration, scale, delay and a bit mask of moves; TriggerAction then has
 * CanSlowDownTime compare the mask with the hero's state.
 */
#include "runner/track/triggers/slow_motion_trigger.h"

#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"

namespace game {

CLASS(SlowMotionTriggerData);
CLASS(SlowMotionTrigger);

void SlowMotionTriggerData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("SlowMotionDuration", SlowMotionDuration)("SlowMotionTimeScale", SlowMotionTimeScale);
  f("SlowMotionDelay", SlowMotionDelay)("SlowMotionTriggerType", SlowMotionTriggerType);
}

void SlowMotionTrigger::Describe(engine::Fields& f) {
  BaseTrigger::Describe(f);
  f("SlowMotionSlideAudio", SlowMotionSlideAudio);
}

const engine::ClassInfo& SlowMotionTrigger::CorrespondingType() const {
  return engine::ClassOf<SlowMotionTriggerData>();
}

void SlowMotionTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  BaseTrigger::ApplyPlaceableProxyData(data, offset);
  if (!data.Class().IsA(CorrespondingType())) return;
  auto& slow = static_cast<const SlowMotionTriggerData&>(data);
  SlowMotionDuration = slow.SlowMotionDuration;
  SlowMotionTimeScale = slow.SlowMotionTimeScale;
  SlowMotionDelay = slow.SlowMotionDelay;
  SlowMotionTriggerType = slow.SlowMotionTriggerType;
}

void SlowMotionTrigger::TriggerAction() {
  if (CanSlowDownTime()) GameTime::StartSlowMotion(SlowMotionDuration, SlowMotionTimeScale, SlowMotionDelay);
}

// Plays a sound on one of its paths although it reads like a plain query, so call it once per
// trigger.
bool SlowMotionTrigger::CanSlowDownTime() const {
  const CharacterPathKinematics& hero = Hero();
  // The mask may hold several moves: 18 is Jumping (2) plus Ducking (16), so a test for Jumping
  // gives 18 & 2 = 2, true, and one for Running 18 & 1 = 0, false.
  auto wants = [&](int move) { return (SlowMotionTriggerType & move) != 0; };
  if ((wants(SlowMotionMoves::Running) && (hero.IsNearGround || hero.IsOnGround)) ||
      (wants(SlowMotionMoves::Jumping) && hero.AnimateJump) ||
      (wants(SlowMotionMoves::Superjump) && hero.AnimateSuperJump) ||
      (wants(SlowMotionMoves::CraneJump) && hero.AnimateCraneJump))
    return true;
  // Reached only if no other wanted move matched. With a mask of 17, a hero who ducks while
  // IsOnGround is set matches Running first, and time slows without the slide sound.
  if (!wants(SlowMotionMoves::Ducking) || !hero.IsDucking) return false;
  SlowMotionSlideAudio.Play();
  return true;
}

}  // namespace game
