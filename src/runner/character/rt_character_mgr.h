#pragma once
#include "engine/objects/world.h"
#include "shell/enums.h"

namespace engine {
class RawImage;
}

namespace game {

// The hero shown in menus, drawn into a texture.
class RTCharacterMgr : public engine::Component {
 public:
  using UIType = CharacterUIType;
  void Init() { engine::Unbuilt("the hero in menus"); }
  void SetCameraState(bool) {}
  void SetASMState(bool /*skating*/) {}                                                       // how he stands
  void ShowRufoInfo(ShowUIType) {}                                                            // poses him for a screen
  void AddCharacterToRT(engine::RawImage&, UIType) { engine::Unbuilt("the hero in menus"); }  // shows him there

  void SetGameState(bool on) { m_gamePlay = on; }
  bool GetGameState() const { return m_gamePlay; }  // from the start of a run until its scene is cleaned up

  bool InMask = false;  // a finger is on him, and may turn him

 private:
  bool m_gamePlay = false;
};

}  // namespace game
