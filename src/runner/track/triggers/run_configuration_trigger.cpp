/*
 * Copies the authored configuration type, field of view and z value into the trigger's public
 * members when placement data is applied.
 */
#include "runner/track/triggers/run_configuration_trigger.h"

namespace game {

CLASS(RunConfigurationTrigger);

const engine::ClassInfo& RunConfigurationTrigger::CorrespondingType() const {
  return engine::ClassOf<RunConfigurationProxyData>();
}

void RunConfigurationTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  CollidableObject::ApplyPlaceableProxyData(data, offset);
  // Data of another class leaves the three values as they were. The check must precede the
  // static_cast, which wouldn't notice a mismatch.
  if (!data.Class().IsA(CorrespondingType())) return;
  auto& configuration = static_cast<const RunConfigurationProxyData&>(data);
  ConfigurationType = configuration.ConfigurationType;
  CustomFov = configuration.CustomFov;
  CustomZ = configuration.CustomZ;
}

}  // namespace game
