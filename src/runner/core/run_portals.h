#pragma once
#include "runner/character/lock.h"
#include "runner/core/run_worlds.h"
#include "runner/track/enums.h"

namespace game {

class RunnerController;

// How a run gets into another world and over the rooftops: the picture turns white, the track makes way for another
// world's, and the run goes on there.
class RunPortals {
 public:
  explicit RunPortals(RunnerController& run) : run_(run) {}

  // --- portals ---
  void TriggerPortal(WorldData* nextWorld, PortalConfigType type, bool isVic);
  void TriggerHeadStart();  // takes him through the white to a later stage of this world
  bool IsTeleporting() const { return worlds_.CurrentWay() != RunWorlds::Way::None; }
  void UpdateTeleport();  // while the hero is on his way
  void UpdateDips();      // steps the white fade that covers a teleport
  void ResetTeleport() { worlds_.End(); }
  void TeleportToFeverWorld();  // called when his clip has led him there
  PortalConfigType PortType() const { return worlds_.LastPortal(); }
  void ShowWinter(bool on);  // snow before the camera, frost on the display

  // --- where they may lead ---
  WorldData* ChooseNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld);
  bool IsInSideStageWorld() const;  // a side world or the fever world
  void PortalToBossStage(bool boss);
  bool CanSpawnBoss();        // rolls a chance each time
  void DebugOpenBossFight();  // the next roll for a boss succeeds

  // --- gadgets, each with a world of its own ---
  void TryStartGadget(GadgetType gadget);
  void OnGadgetObtained();                 // the player got one from the offer: the run resumes and starts it
  void TryTriggerTeleportToGadgetStage();  // called when the gadget's entrance has played
  void OnGadgetStageEnd();
  bool InGadgetStage = false;

  // --- rooftops ---
  void StartRooftopTransition(bool intro, engine::Vec3 end);  // intro: up onto the rooftops, else down from them
  void OnRooftopTransitionGroundTouch();
  void EndRooftopTransition(bool intro, engine::Vec3 position);
  void StartFadingSpecialHorizon();

 private:
  void Teleport(RunWorlds::Way way, WorldData* world);
  void MakeWay();      // the world that he leaves is no longer seen
  void HoldHero();     // he stands, his boosts wait, and no move counts, until EndTeleport
  void EndTeleport();  // changes the world, while the picture is white
  void LeavePortal();
  void SwitchWorld(const RunWorlds::Arrival& to);
  void EmptyTheTrack();
  void TeleportToPreviousWorld();
  void TeleportToGadgetStage();
  void OnHeadStartEnd();
  void StartGadgetTransition(GadgetType gadget);

  RunnerController& run_;
  RunWorlds worlds_;
  Lock stands_, boostsWait_;
  GadgetType CurrentGadget = GadgetType::None;  // the one he has picked up or rides
  engine::Ref<WorldData> CurrentGadgetWorld;
};

}  // namespace game
