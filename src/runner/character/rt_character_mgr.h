#pragma once
#include "engine/world.h"
#include "shell/enums.h"

namespace game {

// The hero shown in menus, drawn into a texture.
class RTCharacterMgr : public engine::Component {
 public:
  void Init() { engine::Unbuilt("the hero in menus"); }
  void SetCameraState(bool) {}
  void ShowRufoInfo(ShowUIType) {}  // poses him for a screen
};

}  // namespace game
