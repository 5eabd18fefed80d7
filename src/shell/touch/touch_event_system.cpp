/*
 * Remembers, for each root, the system that started last, so that static calls can switch it off
 * and on.
 */
#include "shell/touch/touch_event_system.h"

#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(TouchEventSystem);

namespace {
engine::PerRoot<engine::Ref<TouchEventSystem>> currentTouchEventSystem;  // the one made last
}

void TouchEventSystem::StartUp() { *currentTouchEventSystem = this; }

TouchEventSystem* TouchEventSystem::Current() {
  // A working system of another kind fails the cast and gives null; the remembered one answers
  // only when none is current.
  if (EventSystem* working = EventSystem::Current()) return dynamic_cast<TouchEventSystem*>(working);
  return currentTouchEventSystem->Get();
}

// Needs a system that has started, as the reference is followed unchecked.
void TouchEventSystem::DeactivateModule() { (*currentTouchEventSystem)->SetEnabled(false); }
void TouchEventSystem::ActivateModule() { (*currentTouchEventSystem)->SetEnabled(true); }

void TouchEventSystem::ClearPointerData() {
  DeactivateModule();
  ActivateModule();
  SetCurrent(currentTouchEventSystem->Get());
}

}  // namespace game
