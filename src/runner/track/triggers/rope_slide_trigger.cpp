/*
 * Starts or ends the hero's slide down a rope. The values authored in RopeSlideTriggerData are
 * copied when the trigger is placed, and TriggerAction later works from these copies, so a rope's
 * start and its end differ by EnableSliding.
 */
#include "runner/track/triggers/rope_slide_trigger.h"

#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_path_kinematics.h"

namespace game {

CLASS(RopeSlideTriggerData);
CLASS(RopeSlideTrigger);

void RopeSlideTriggerData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("SpeedIncrease", SpeedIncrease)("SpeedIncreaseDelay", SpeedIncreaseDelay);
  f("SlidingFOV", SlidingFOV)("EnableSliding", EnableSliding);
}

void RopeSlideTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  BaseTrigger::ApplyPlaceableProxyData(data, offset);
  if (!data.Class().IsA(CorrespondingType())) return;
  auto& rope = static_cast<const RopeSlideTriggerData&>(data);
  SpeedIncrease = rope.SpeedIncrease;
  SpeedIncreaseDelay = rope.SpeedIncreaseDelay;
  SlidingFOV = rope.SlidingFOV;
  EnableSliding = rope.EnableSliding;
}

void RopeSlideTrigger::TriggerAction() {
  if (!EnableSliding) return Hero().StopSliding();
  Hero().StartSliding(SlidingFOV, SpeedIncreaseDelay, SpeedIncrease);
  // Counts starts only: a rope with one trigger at each end adds 1, not 2.
  ++RunnerReportRecordManager::Instance().RopeCnt;
}

}  // namespace game
