#pragma once
// Everything that a run places comes from pools and goes back to them.
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/objects/component.h"

namespace game {

class LevelBlockBehaviour;
class PrefabPool;
class PrefabPoolManager;
class RoadBehaviour;
class WorldData;

// Base of what can be pooled. Its object is active while it is handed out.
class PoolPrefabBase : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  virtual void OnInstantiate();  // once, when the pool has made it
  virtual void OnSpawn(PrefabPoolManager& pool);
  virtual void OnDeSpawn(PrefabPoolManager& pool);

  int PoolCount = 1;                                 // how many a pool makes at first
  engine::Delegate<void(PoolPrefabBase&)> Listener;  // hears that it went back

 private:
  friend class PrefabPool;
  friend class PrefabPoolManager;
  PrefabPool* home_ = nullptr;
  bool handedOut_ = false;
};

// The pools of a run, one for each template, on an object of the run's scene. A pool is made when its template is first
// wanted and ends with the run. One that is too small grows and says so, because its template's PoolCount should be
// higher.
class PrefabPoolManager : public engine::Component {
 public:
  PrefabPoolManager();
  ~PrefabPoolManager() override;
  void Describe(engine::Fields&) override;
  void Init(const std::vector<engine::Ref<WorldData>>& pooledWorlds);  // makes the pools ahead of the run

  template <class T>
  T& Spawn(T& prefab) {
    return static_cast<T&>(SpawnAny(prefab));
  }
  LevelBlockBehaviour& SpawnLevelBlockBehaviour();
  RoadBehaviour& SpawnRoadBehaviour();
  void Despawn(PoolPrefabBase& instance);          // harmless when it is back already
  void ReSetPool(PoolPrefabBase& instance);        // it isn't handed out again, if it is back
  PrefabPool& CreatePool(PoolPrefabBase& prefab);  // ahead of the first use
  void Clear();

 private:
  PoolPrefabBase& SpawnAny(PoolPrefabBase& prefab);

  engine::Ref<engine::SceneObject> LevelBlockPrefab, RoadBehaviourPrefab;
  std::vector<std::unique_ptr<PrefabPool>> Pools;
  std::unordered_map<uint32_t, PrefabPool*> byPrefab_;  // by the template's id
};

}  // namespace game
