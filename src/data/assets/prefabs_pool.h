#pragma once
#include <functional>
#include <map>

#include "foundation/util/engine_objects_pool.h"

namespace game {

// Copies of several templates that are used again, with one rule for where they hang and whether they are active. A
// copy that comes back takes its template's place, rotation and scale again. Misuse throws. Unused in this edition.
class PrefabsPool {
 public:
  using SceneObject = engine::SceneObject;
  using ResetAction = EngineObjectsPool<SceneObject>::ResetAction;
  using PrefabResetAction = std::function<void(SceneObject& instance, SceneObject& prefab, bool isNew)>;

  // The parents of copies that are handed out, and of those that wait.
  explicit PrefabsPool(SceneObject* instantiateTo = nullptr, SceneObject* returnTo = nullptr)
      : InstantiateToObject(instantiateTo), ReturnToObject(returnTo) {}
  explicit PrefabsPool(bool toRoot, SceneObject* returnTo = nullptr)
      : InstantiateToRoot(toRoot), ReturnToObject(returnTo) {}
  PrefabsPool(const PrefabsPool&) = delete;

  bool AddPrefab(SceneObject& prefab, int initialCapacity = 0, ResetAction reset = {});  // in place of the default one
  bool RemovePrefab(const SceneObject& prefab);  // false when it wasn't added; its copies can still come back
  SceneObject& GetInstanceForPrefab(const SceneObject& prefab);
  void ReturnInstanceToPool(SceneObject& instance, bool forget = true);
  void ReturnAllInstances();

  bool EnableInstanceOnInstantiate = true;
  bool DisableInstanceWhenAddedToPool = true;
  bool DisablePrefabWhenAddedToPool = false;
  engine::Ref<SceneObject> InstantiateToObject;
  bool InstantiateToRoot = false;  // counts without InstantiateToObject
  engine::Ref<SceneObject> ReturnToObject;
  PrefabResetAction DefaultObjectResetAction = std::bind_front(&PrefabsPool::Reset, this);
  PrefabResetAction ExtendDefaultObjectResetAction;  // at the end of the built-in reset

 private:
  using Pool = std::shared_ptr<EngineObjectsPool<SceneObject>>;
  struct HandedOut {
    engine::Ref<SceneObject> instance;
    Pool pool;
  };
  void Reset(SceneObject& instance, SceneObject& prefab, bool isNew);
  void Return(const HandedOut& handedOut);

  std::map<uint32_t, Pool> PrefabToPool;  // both by the object's id
  std::map<uint32_t, HandedOut> InstanceToPool;
};

}  // namespace game
