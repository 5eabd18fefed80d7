/*
 * Passes a node's interface events on to the callbacks that were set, and ticks in each frame only
 * while the node is selected.
 */
#include "shell/touch/event_trigger_listener.h"

#include "engine/objects/scene_object.h"

namespace game {

using engine::EventSystem;

CLASS(EventTriggerListener);

EventTriggerListener& EventTriggerListener::Get(engine::SceneObject& object) {
  return object.GetOrAdd<EventTriggerListener>();
}

void EventTriggerListener::Remove(engine::SceneObject& object) { engine::Destroy(object.Get<EventTriggerListener>()); }

void EventTriggerListener::FrameTick() { Tell(onUpdateSelect); }

void EventTriggerListener::OnSelect() {
  SetResting(false);
  Tell(onSelect);
}

void EventTriggerListener::OnPointerClick(engine::PointerEvent& event) {
  auto* events = EventSystem::Current();
  // A click that ends a drag stays silent, and so does one while nothing is selected.
  if (events && events->Selected() && !event.dragging) Tell(onClick);
}

}  // namespace game
