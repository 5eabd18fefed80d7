/*
 * Keeps the enabled lights in the order they were switched on and gives shaders the reversed
 * forward axis of the last; with none enabled, it sets nothing.
 */
#include "engine/drawing/light.h"

#include "engine/drawing/shader_values.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(Light);

static PerRoot<std::vector<Light*>> activeLights;

void Light::OnEnable() { activeLights->push_back(this); }
void Light::OnDisable() { std::erase(*activeLights, this); }

void Light::SetShaderValues() {
  static const ShaderName direction = "_SunDirection";
  if (!activeLights->empty()) ShaderGlobals::SetVector(direction, Vec4(-activeLights->back()->Node().Forward(), 0));
}

}  // namespace engine
