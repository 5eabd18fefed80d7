#include "runner/track/triggers/portal.h"

#include "engine/geometry/box_collider.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(Portal).Needs(engine::Bookmark, "Hide");

void Portal::Describe(engine::Fields& f) {
  CollidableObject::Describe(f);
  f.Optional("PortalSequence", PortalSequence)("PortalSFX", PortalSFX)("PoralType", PoralType)("BossCrazyWorld",
                                                                                               BossCrazyWorld);
}

void Portal::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                  engine::Vec3 characterPosition) {
  CollidableObject::Init(run, data, offset, characterPosition);
  HandlePortToWorld();
  if (PortalSequence && PortalSequence->Playing()) PortalSequence->Stop();
}

void Portal::SetBossFightData(WorldData& world, PortalConfigType type) {
  BossCrazyWorld = world;
  PoralType = type;
}

void Portal::HandlePortToWorld() {
  RunnerStateData& data = *runnerController->runnerStateData;
  UniverseData& universe = *runnerController->universeData;
  switch (PoralType) {
    case PortalConfigType::Boss:
      NextWorld = data.CurrentWorld;
      return;
    case PortalConfigType::BossCrazy:
      NextWorld = BossCrazyWorld;
      return;
    case PortalConfigType::SideWorld: {
      data.PreviousWorld = nullptr;
      int side = universe.GetSideWorldIndex();
      if (side >= 0) NextWorld = universe.SideWorlds[size_t(side)];
      return;
    }
    case PortalConfigType::Default:
      data.SavePreSP(data.CurrentSpeed);
      break;
    case PortalConfigType::IncreaseDefault:
      break;
  }
  data.PreviousWorld = nullptr;
  NextWorld = runnerController->ChooseNextWorld(data.UnlockedWorlds, data.CurrentWorld.Get());
}

// Elsewhere he runs on to the next one. The jetbike's rider is steered until he is through: a storm that took his
// portal would leave him without his moves for another whole chase.
bool Portal::CanClearWithSuperpowerHit() const { return IsOfBreakableKind() && !runnerController->InGadgetStage; }

void Portal::OnCustomTriggerEnter() {
  if (Hero().GameOver) return;  // he fell into it
  HandlePortToWorld();
  runnerController->PortalToBossStage(PoralType == PortalConfigType::Boss || PoralType == PortalConfigType::BossCrazy);
  runnerController->TriggerPortal(NextWorld.Get(), PoralType, true);
  PortalSFX.Play();
  if (PortalSequence) PortalSequence->Play("Hide", false);
}

}  // namespace game
