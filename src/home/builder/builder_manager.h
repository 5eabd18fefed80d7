#pragma once
#include "engine/objects/world.h"

namespace game {

// How far the worlds' attractions are built, and which world is shown.
class BuilderManager : public engine::Component {
 public:
  void Init() { engine::Unbuilt("building"); }

  int CurrentWorldIndex = 0;   // that is being built
  int SelectedWorldIndex = 0;  // in the hub: runs start there
};

}  // namespace game
