#pragma once
#include "engine/objects/component.h"

namespace game {

ENUM(PropHandleType, Undefined, CharacterRootJoint, CharacterAddonJoint)

// Something that a raccoon holds.
class RaccoonPropController : public engine::Component {
 public:
  void SetColorValues(engine::Color light, engine::Color wrap);
};

struct RaccoonPropData {
  engine::Ref<engine::SceneObject> Prop;                  // a template with a RaccoonPropController
  engine::Ref<engine::SceneObject> PropHandle;            // where a raccoon on the track holds it
  PropHandleType HandleType = PropHandleType::Undefined;  // where one in the builder does
  DESCRIBE(Prop, PropHandle, HandleType)
};

}  // namespace game
