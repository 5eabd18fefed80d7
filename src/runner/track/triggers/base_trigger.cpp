#include "runner/track/triggers/base_trigger.h"

namespace game {

CLASS(BaseTrigger);

void BaseTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  CollidableObject::ApplyPlaceableProxyData(data, offset);
  Triggered = false;
}

void BaseTrigger::OnCustomTriggerEnter() {
  CollidableObject::OnCustomTriggerEnter();
  if (!std::exchange(Triggered, true)) TriggerAction();
}

}  // namespace game
