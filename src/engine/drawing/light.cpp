#include "engine/drawing/light.h"

#include "engine/drawing/shader_values.h"
#include "engine/per_root.h"
#include "engine/scene_object.h"

namespace engine {

CLASS(Light);

static PerRoot<std::vector<Light*>> lights;

void Light::OnEnable() { lights->push_back(this); }
void Light::OnDisable() { std::erase(*lights, this); }

void Light::SetShaderValues() {
  static const ShaderName direction = "_SunDirection";
  if (!lights->empty()) ShaderGlobals::SetVector(direction, Vec4(-lights->back()->Node().Forward(), 0));
}

}  // namespace engine
