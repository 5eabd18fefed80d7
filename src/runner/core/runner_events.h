#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/delegate.h"
#include "runner/track/enums.h"

namespace game {

class LevelBlockData;
class PlaceableObject;

// What happens in a run, for whoever wants to know.
struct RunnerEvents {
  engine::Event<ClearType> OnRaccoonHit;
  engine::Event<> OnCheckpointHit, OnSpeedRampEnter;
  // The hero begins to charge at a guard, rams him, and leaves his stretch of the track.
  engine::Event<> OnTeamworkAlert, OnTeamworkCheckpointHit, OnTeamworkCheckpointExit;
  engine::Event<BoostType> OnPickupCollected;
  engine::Event<bool> OnSuperpower;  // begins or ends
  engine::Event<PlaceableObject&, ClearType> OnPlaceableObjectCleared;
  engine::Event<GadgetType> OnGadgetStarted;
  engine::Event<const LevelBlockData&, engine::Vec3> OnLevelBlockSpawned;  // and where it begins
  engine::Event<const LevelBlockData&> OnLevelBlockEntered;
  engine::Event<engine::Vec3> OnOffsetTo000;  // the whole world has been moved by that offset

  static RunnerEvents& Instance();
};

}  // namespace game
