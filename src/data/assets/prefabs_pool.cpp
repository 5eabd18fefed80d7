/*
 * Hands out copies of registered templates and takes them back, with one EngineObjectsPool per
 * template. AddPrefab has to come first; GetInstanceForPrefab then records which pool a copy came
 * from, and the return methods go by that record, not by the template. The record shares ownership
 * of the pool, which keeps it alive for copies still out after RemovePrefab.
 */
#include "data/assets/prefabs_pool.h"

#include <stdexcept>

namespace game {

using engine::SceneObject;

bool PrefabsPool::AddPrefab(SceneObject& prefab, int initialCapacity, ResetAction reset) {
  if (PrefabToPool.contains(prefab.Id()))
    throw std::logic_error("Adding an already added prefab to pool: " + prefab.ToText());
  if (DisablePrefabWhenAddedToPool) prefab.SetActive(false);
  if (!reset) {
    // DefaultObjectResetAction is read when the reset runs, not now, so replacing it later also
    // affects templates that were added before.
    reset = [this, original = engine::Ref<SceneObject>(prefab)](SceneObject& instance, bool isNew) {
      DefaultObjectResetAction(instance, *original, isNew);
    };
  }
  PrefabToPool[prefab.Id()] = std::make_shared<EngineObjectsPool<SceneObject>>(
      prefab, EngineObjectsPoolResetStrategy::EAGER, initialCapacity, std::move(reset));
  return true;
}

bool PrefabsPool::RemovePrefab(const SceneObject& prefab) { return PrefabToPool.erase(prefab.Id()) > 0; }

SceneObject& PrefabsPool::GetInstanceForPrefab(const SceneObject& prefab) {
  const auto found = PrefabToPool.find(prefab.Id());
  if (found == PrefabToPool.end()) throw std::out_of_range("No pool for prefab: " + prefab.ToText());
  SceneObject& instance = found->second->GetObject();
  // With InstantiateToRoot alone the Ref is empty and the parent passed is null; with neither set,
  // the copy stays where it hangs.
  if (InstantiateToObject || InstantiateToRoot) instance.SetParent(InstantiateToObject.Get());
  InstanceToPool[instance.Id()] = {instance, found->second};
  if (EnableInstanceOnInstantiate) instance.SetActive(true);
  return instance;
}

void PrefabsPool::ReturnInstanceToPool(SceneObject& instance, bool forget) {
  const auto found = InstanceToPool.find(instance.Id());
  if (found == InstanceToPool.end()) throw std::out_of_range("No pool found for instance: " + instance.ToText());
  // Copied because the erase below destroys the record that Return still needs.
  const HandedOut handedOut = found->second;
  if (forget) InstanceToPool.erase(found);
  Return(handedOut);
}

void PrefabsPool::ReturnAllInstances() {
  // The exchange empties the member first, so code that runs during a return changes the new map
  // and not the one being walked.
  for (const auto& [id, handedOut] : std::exchange(InstanceToPool, {}))
    if (handedOut.instance) Return(handedOut);  // some may have gone with their scene
}

void PrefabsPool::Return(const HandedOut& handedOut) {
  SceneObject& instance = *handedOut.instance;
  if (DisableInstanceWhenAddedToPool) instance.SetActive(false);
  handedOut.pool->ReturnObject(instance);
  if (ReturnToObject) instance.SetParent(ReturnToObject.Get());
}

void PrefabsPool::Reset(SceneObject& instance, SceneObject& prefab, bool isNew) {
  if (DisableInstanceWhenAddedToPool) instance.SetActive(false);
  // Return sets the parent of a copy that comes back, so only a new one needs it here.
  if (isNew && ReturnToObject) instance.SetParent(ReturnToObject.Get());
  instance.SetLocalPosition(prefab.LocalPosition());
  instance.SetLocalScale(prefab.LocalScale());
  instance.SetLocalRotation(prefab.LocalRotation());
  if (ExtendDefaultObjectResetAction) ExtendDefaultObjectResetAction(instance, prefab, isNew);
}

}  // namespace game
