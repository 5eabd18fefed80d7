/*
 * Keeps a record for each object, found by its id, of the materials it had when first seen, the
 * number of open modifications and the copies made meanwhile. Each begin needs its end: the last
 * one puts the old materials back and destroys the copies. The record outlives that and isn't
 * taken anew, so a later modification returns to the same materials.
 */
#include "sequencing/plover_material_tracker.h"

#include <unordered_map>

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/interface/graphic.h"
#include "engine/objects/per_root.h"
#include "sequencing/plover_log.h"

namespace sequencing {

using engine::Graphic;
using engine::Material;
using engine::Ref;
using engine::Renderer;

namespace {

struct MaterialRegistry {
  // Tests false once the object is gone, which is how Cleanup finds records to drop; the id alone
  // couldn't tell.
  engine::AnyRef renderer;
  std::vector<Ref<Material>> oldMaterials;
  std::vector<Ref<Material>> copies;  // made for a graphic while it is modified
  int modificationCount = 0;
};

struct MaterialRegistries {
  std::unordered_map<uint32_t, MaterialRegistry> byId;
  size_t cleanupAt = 128;
};
engine::PerRoot<MaterialRegistries> materialRegistries;

template <class T>
T* As(engine::Object& object) {
  return object.Class().IsA(engine::ClassOf<T>()) ? static_cast<T*>(&object) : nullptr;
}

MaterialRegistry& RegistryOf(engine::Object& object) {
  auto& [byId, cleanupAt] = *materialRegistries;
  auto known = byId.find(object.Id());
  if (known != byId.end()) return known->second;
  if (byId.size() >= cleanupAt) {
    PloverMaterialTracker::Cleanup();
    // The limit grows with what survived, so that cleanups stay rare. If 100 records remain, the
    // next one comes at 328.
    cleanupAt = 2 * byId.size() + 128;
  }
  MaterialRegistry& registry = byId[object.Id()];
  registry.renderer = &object;
  if (auto* renderer = As<Renderer>(object))
    registry.oldMaterials = renderer->SharedMaterials();
  else if (auto* graphic = As<Graphic>(object))
    registry.oldMaterials = {graphic->GetMaterial()};
  return registry;
}

}  // namespace

Material* PloverMaterialTracker::MaterialOf(engine::Object& object, int index, bool shared) {
  auto* renderer = As<Renderer>(object);
  // A graphic has a single material, so index and sharing don't matter for it.
  if (!renderer) return As<Graphic>(object) ? As<Graphic>(object)->GetMaterial() : nullptr;
  const std::vector<Ref<Material>>& materials = shared ? renderer->SharedMaterials() : renderer->Materials();
  return index >= 0 && size_t(index) < materials.size() ? materials[size_t(index)].Get() : nullptr;
}

std::vector<Ref<Material>> PloverMaterialTracker::GetOriginalMaterial(engine::Object& renderer) {
  auto known = materialRegistries->byId.find(renderer.Id());
  return known == materialRegistries->byId.end() ? std::vector<Ref<Material>>() : known->second.oldMaterials;
}

void PloverMaterialTracker::Cleanup() {
  std::erase_if(materialRegistries->byId, [](auto& entry) {
    if (entry.second.renderer) return false;
    for (auto& copy : entry.second.copies) Destroy(copy);  // it went while it was modified
    return true;
  });
}

void PloverMaterialTracker::RegisterRenderer(engine::Object& renderer) { RegistryOf(renderer); }

void PloverMaterialTracker::BeginMaterialModification(engine::Object& object) {
  // The record must exist before SetMaterial below, or the copy would be remembered as the
  // original.
  MaterialRegistry& registry = RegistryOf(object);
  ++registry.modificationCount;
  auto* graphic = As<Graphic>(object);  // a renderer makes its own copies when they are asked for
  if (!graphic || !graphic->GetMaterial()) return;
  // A nested modification copies the current copy, so it starts from the changes made so far.
  registry.copies.push_back(graphic->GetMaterial()->Copy());
  graphic->SetMaterial(registry.copies.back());
}

void PloverMaterialTracker::EndMaterialModification(engine::Object& object) {
  auto known = materialRegistries->byId.find(object.Id());
  if (known == materialRegistries->byId.end())
    PloverAssert::IsTrue(false, "Renderer {0} not present in tracking system!", object.ToText());
  MaterialRegistry& registry = known->second;
  if (--registry.modificationCount < 0)
    PloverAssert::IsTrue(false, "Modification count for {0} going below 0!", object.ToText());
  // While another modification is open the changes stay: after two begins, the first end leaves
  // the count at 1 and restores nothing.
  if (registry.modificationCount > 0) return;
  if (auto* renderer = As<Renderer>(object))
    renderer->SetSharedMaterials(registry.oldMaterials);
  else if (auto* graphic = As<Graphic>(object))
    graphic->SetMaterial(registry.oldMaterials.front());
  // Only now, after the graphic has its old material back, may the copies go; earlier it would
  // still be using one.
  for (auto& copy : registry.copies) Destroy(copy);
  registry.copies.clear();
}

}  // namespace sequencing
