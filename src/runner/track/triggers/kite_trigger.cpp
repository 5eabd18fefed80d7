#include "runner/track/triggers/kite_trigger.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::Vec3;

CLASS(KiteTriggerData);
CLASS(KiteTrigger);

namespace {
constexpr float kStaysBehindEnd = 5;
}

void KiteTriggerData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("EndPosition", EndPosition)("SpeedIncrease", SpeedIncrease)("SpeedIncreaseDelay", SpeedIncreaseDelay);
}

void KiteTriggerData::PlaceAt(Vec3 position) {
  EndPosition += position - Position;
  PlaceableProxyData::PlaceAt(position);
}

void KiteTrigger::Describe(engine::Fields& f) {
  BaseTrigger::Describe(f);
  f("Kite", Kite)("KiteSequence", KiteSequence);
}

void KiteTrigger::OnInstantiate() {
  KiteSequence->Play(true, false);  // the first play takes memory: not in a frame of the run
  KiteSequence->CustomUpdate(0.1);
  KiteSequence->Stop();
  BaseTrigger::OnInstantiate();
}

void KiteTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, Vec3 offset) {
  BaseTrigger::ApplyPlaceableProxyData(data, offset);
  if (!data.Class().IsA(CorrespondingType())) return;
  auto& kite = static_cast<const KiteTriggerData&>(data);
  EndPosition = kite.EndPosition + offset;
  SpeedIncrease = kite.SpeedIncrease;
  SpeedIncreaseDelay = kite.SpeedIncreaseDelay;
}

void KiteTrigger::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  BaseTrigger::Init(run, data, offset, characterPosition);
  Kite->SetActive(true);
  KiteSequence->Play(true, false);
  run.AddPlaceableToUpdate(*this);
}

void KiteTrigger::OffsetWorld(Vec3 offset) {
  BaseTrigger::OffsetWorld(offset);
  EndPosition += offset;
}

Vec3 KiteTrigger::DeSpawnPosition() const { return EndPosition + Vec3(0, 0, kStaysBehindEnd); }

void KiteTrigger::TriggerAction() {
  if (Hero().IsKiting()) return;
  Kite->SetActive(false);
  KiteSequence->Stop();
  Hero().StartKiting(SpeedIncrease, SpeedIncreaseDelay);
}

void KiteTrigger::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  BaseTrigger::OnUpdate(deltaTime, hero);
  if (hero.CurrentRunnerState == MotionState::Kiting && hero.WorldSpacePosition.z >= EndPosition.z) hero.StopKiting();
}

void KiteTrigger::OnDeSpawn(PrefabPoolManager& pool) {
  BaseTrigger::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
}

}  // namespace game
