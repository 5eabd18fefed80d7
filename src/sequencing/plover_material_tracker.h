#pragma once
// Remembers the materials that renderers and interface graphics had before sequences coloured them, and puts them back
// when the last of the material properties that modify one ends.
#include "engine/objects/object.h"

namespace engine {
class Material;
}

namespace sequencing {

struct PloverMaterialTracker {
  static void RegisterRenderer(engine::Object& renderer);  // what it has now is what it gets back
  static void BeginMaterialModification(engine::Object& renderer);
  static void EndMaterialModification(engine::Object& renderer);
  static std::vector<engine::Ref<engine::Material>> GetOriginalMaterial(engine::Object& renderer);  // none: never seen
  static void Cleanup();  // forgets those that are gone; it happens by itself, too
  // One that is private to the object unless `shared` is set; null when it has none there.
  static engine::Material* MaterialOf(engine::Object& renderer, int index, bool shared);
};

}  // namespace sequencing
