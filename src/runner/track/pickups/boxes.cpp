#include "runner/track/pickups/boxes.h"

#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/powers/runner_gadgets_controller.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(CoinBox);
CLASS(BountyBox);

namespace {
constexpr float kTurnSpeed = 100;    // degrees a second
constexpr float kTimeUntilDrop = 2;  // seconds until the hero is there
}  // namespace

void CoinBox::Describe(engine::Fields& f) {
  Pickup::Describe(f);
  f("TransformsToRotate", TransformsToRotate);
}

void CoinBox::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                   engine::Vec3 characterPosition) {
  Pickup::Init(run, data, offset, characterPosition);
  run.AddPlaceableToUpdate(*this);
}

void CoinBox::OnUpdate(float deltaTime, CharacterPathKinematics&) {
  for (auto& part : TransformsToRotate) part->Turn(engine::kUp, kTurnSpeed * deltaTime);
}

void CoinBox::OnDeSpawn(PrefabPoolManager& pool) {
  runnerController->RemovePlaceableFromUpdate(*this);
  Pickup::OnDeSpawn(pool);
}

engine::Vec3 CoinBox::VfxPosition() const { return Node().Position(); }

void BountyBox::Describe(engine::Fields& f) {
  CoinBox::Describe(f);
  f("DropAnimation", DropAnimation)("DropSound", DropSound);
}

void BountyBox::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                     engine::Vec3 characterPosition) {
  CoinBox::Init(run, data, offset, characterPosition);
  IsDropStarted = false;
  DropAnimation->Node().SetActive(false);
}

void BountyBox::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  CoinBox::OnUpdate(deltaTime, hero);
  float distance = std::abs(Node().Position().z - hero.WorldSpacePosition.z);
  if (IsDropStarted || distance > kTimeUntilDrop * hero.RunningSpeed) return;
  IsDropStarted = true;
  DropAnimation->Node().SetActive(true);
  DropAnimation->Play(true, false);
  DropSound.Play();
}

void BountyBox::OnCustomColliderEnter() {
  RunnerStateData& data = *runnerController->runnerStateData;
  if (runnerController->runnerGadgetsController->Enabled) {
    data.GadgetBoxesReceived = 1;
    data.AddBox(data.GadgetsBox);
  } else {
    data.IsBossBoxReceived = true;
    data.AddBox(data.BossBox);
  }
}

}  // namespace game
