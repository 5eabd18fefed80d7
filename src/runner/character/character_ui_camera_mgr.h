#pragma once
#include "engine/objects/component.h"
#include "engine/objects/world.h"
#include "shell/enums.h"

namespace game {

// The camera that looks at the hero shown in menus.
class CharacterUICameraMgr : public engine::Component {
 public:
  void ShowRufoInfo(ShowUIType) { engine::Unbuilt("the menus' camera"); }  // goes where a screen wants it
};

}  // namespace game
