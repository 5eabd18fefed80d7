#pragma once
#include <vector>

#include "engine/objects/object.h"
#include "runner/core/enums.h"

namespace game {

class RunnerStateData;
class UniverseData;
class WorldData;

// The ways between the worlds of a run: where each kind of portal leads, how fast the hero runs behind it, and the
// change of world that is under way, from the touch of a portal until the picture is white. It changes only the run's
// record; RunPortals makes track and picture follow.
class RunWorlds {
 public:
  enum class Way { None, Portal, Back, GadgetStage, HeadStart };
  // How the run goes on in another world.
  struct Arrival {
    WorldData& world;
    int speed;
    bool runStart = false;       // with the blocks that a run begins with
    bool isBossFight = false;    // a boss waits there
    bool endsBossFight = false;  // the hero comes from one
  };

  // From a side world or a gadget stage a portal leads back. False when this one leads nowhere.
  bool EnterPortal(RunnerStateData& data, WorldData* nextWorld, PortalConfigType type);
  void Begin(Way way, WorldData* world);
  bool Step(float seconds);  // true once: the picture is to turn white
  // He comes out; the speed is the one that he came with.
  Arrival Arrive(const UniverseData& universe, RunnerStateData& data, int speed) const;
  void End() { way_ = Way::None; }

  Way CurrentWay() const { return way_; }
  WorldData* Target() const;
  PortalConfigType LastPortal() const { return lastPortal_; }

 private:
  static Arrival ArriveAtBoss(WorldData& world, RunnerStateData& data, int speed);

  Way way_ = Way::None;
  engine::Ref<WorldData> target_;
  float untilWhite_ = 0;  // seconds
  PortalConfigType lastPortal_ = PortalConfigType::Default;
};

// One that a portal may lead to, each as likely; the active one when there is no other.
WorldData* DrawNextWorld(const std::vector<engine::Ref<WorldData>>& worlds, WorldData* activeWorld);

}  // namespace game
