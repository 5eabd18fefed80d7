#pragma once
#include "engine/interface/event_system.h"

namespace game {

// The event system with a handle for code: to stop all touches for a while, and to forget the fingers that are down.
// Unused in this edition.
class TouchEventSystem : public engine::EventSystem {
 public:
  void StartUp() override;

  static TouchEventSystem* Current();  // null while another kind works
  static void SetCurrent(TouchEventSystem* system) { EventSystem::SetCurrent(system); }
  static void DeactivateModule();
  static void ActivateModule();
  static void ClearPointerData();
};

}  // namespace game
