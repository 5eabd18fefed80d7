#pragma once
#include "engine/interface/graphic.h"

namespace game {

// Draws nothing and catches the touches on its rectangle. Unused in this edition.
class TouchUiRect : public engine::Graphic {
 protected:
  void FillMesh(engine::UiMesh&) override {}
};

}  // namespace game
