/*
 * Keeps one pool of instances for each template, so that a run reuses objects instead of making
 * and destroying them. Spawning finds or makes the template's pool and takes an instance from its
 * free list; Despawn finds the way back through home_, which the pool set when it made the
 * instance. Init fills the pools ahead of the run by walking through worlds, stages, blocks and
 * placements.
 */
#include "runner/core/streaming/prefab_pool_manager.h"

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/world_data.h"

namespace game {

CLASS(PrefabPoolManager);

void PoolPrefabBase::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("PoolCount", PoolCount);
}

void PoolPrefabBase::OnInstantiate() {
  for (auto* clips : Node().GetAllBelow<engine::ClipAnimation>()) clips->Sample();  // a run takes no memory for them
  Node().SetActive(false);
}
void PoolPrefabBase::OnSpawn(PrefabPoolManager&) { Node().SetActive(true); }

void PoolPrefabBase::OnDeSpawn(PrefabPoolManager&) {
  Node().SetActive(false);
  // The listener is called when the object is inactive but not yet on the free list, so a spawn
  // from inside the listener can't be given this same instance.
  if (Listener) Listener(*this);
}

class PrefabPool {
 public:
  PrefabPool(PoolPrefabBase& prefab, engine::SceneObject& parent) : PrefabSource(prefab), parent_(&parent) {
    // Even a PoolCount of 0 or less gives one instance.
    for (int i = 0; i < std::max(prefab.PoolCount, 1); ++i) Make();
  }

  PoolPrefabBase& New(PrefabPoolManager& manager) {
    if (Free.empty()) {
      engine::LogError("Pool too small: " + ToText());
      Make();
    }
    PoolPrefabBase& instance = *Free.back();  // the last one back is the first to go: it is still warm
    Free.pop_back();
    instance.handedOut_ = true;
    instance.OnSpawn(manager);
    return instance;
  }

  void Delete(PoolPrefabBase& instance, PrefabPoolManager& manager) {
    // The mark is cleared before OnDeSpawn runs, so a second return, even one from inside it, ends
    // here. Otherwise the free list would hold the instance twice and two users would share it.
    if (!std::exchange(instance.handedOut_, false)) return;
    instance.OnDeSpawn(manager);
    Free.push_back(&instance);
    // While in use it may have been hung elsewhere, as a road is under its block, so it comes back
    // under the pool's own parent.
    instance.Node().SetParent(parent_.Get(), false);
  }

  // The instance stays in all_, so Clear still destroys it.
  void DeletePool(PoolPrefabBase& instance) { std::erase(Free, &instance); }

  void Clear() {
    for (auto& instance : all_) {
      if (instance) engine::Destroy(&instance->Node());
    }
  }

 private:
  void Make() {
    PoolPrefabBase& made = engine::Instantiate(*PrefabSource, parent_.Get());
    made.home_ = this;
    made.OnInstantiate();
    all_.push_back(&made);
    Free.push_back(&made);
    // Free never holds more than all_ does, so with this much room an instance can be returned
    // without allocating memory.
    Free.reserve(all_.capacity());
  }

  std::string ToText() const {
    // Total, in use and free: a pool of three with all of them out reads T3-U3:F0.
    return engine::Format("{0} T{1}-U{2}:F{3}", PrefabSource->Name(), all_.size(), all_.size() - Free.size(),
                          Free.size());
  }

  engine::Ref<PoolPrefabBase> PrefabSource;
  engine::Ref<engine::SceneObject> parent_;
  std::vector<engine::Ref<PoolPrefabBase>> all_, Free;
};

// Defined here because destroying the owned pools needs the whole PrefabPool class, which the
// header only declares.
PrefabPoolManager::PrefabPoolManager() = default;
PrefabPoolManager::~PrefabPoolManager() = default;

void PrefabPoolManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("LevelBlockPrefab", LevelBlockPrefab)("RoadBehaviourPrefab", RoadBehaviourPrefab);
}

void PrefabPoolManager::Init(const std::vector<engine::Ref<WorldData>>& pooledWorlds) {
  CreatePool(*LevelBlockPrefab->Get<LevelBlockBehaviour>());
  CreatePool(*RoadBehaviourPrefab->Get<RoadBehaviour>());
  for (auto& world : pooledWorlds) {
    engine::Log("初始化 = " + engine::NameOf(world->World));
    for (auto& stage : world->Stages) {
      for (auto& block : stage->AllLevelBlocks()) {
        // Many placements share a template; CreatePool gives back the pool that exists, so repeats
        // cost only a lookup.
        for (auto& placement : block->Placeables) placement->PreparePools(*this, world->World);
      }
    }
  }
}

PrefabPool& PrefabPoolManager::CreatePool(PoolPrefabBase& prefab) {
  // The reference is to the map's own slot, which is null for a new template and is filled by the
  // next line. Pools owns each pool through a pointer, so its address stays valid as the vector
  // grows.
  PrefabPool*& pool = byPrefab_[prefab.Id()];
  if (!pool) pool = Pools.emplace_back(std::make_unique<PrefabPool>(prefab, Node())).get();
  return *pool;
}

PoolPrefabBase& PrefabPoolManager::SpawnAny(PoolPrefabBase& prefab) { return CreatePool(prefab).New(*this); }
LevelBlockBehaviour& PrefabPoolManager::SpawnLevelBlockBehaviour() {
  return Spawn(*LevelBlockPrefab->Get<LevelBlockBehaviour>());
}
RoadBehaviour& PrefabPoolManager::SpawnRoadBehaviour() { return Spawn(*RoadBehaviourPrefab->Get<RoadBehaviour>()); }

void PrefabPoolManager::Despawn(PoolPrefabBase& instance) {
  if (instance.home_) instance.home_->Delete(instance, *this);
}

void PrefabPoolManager::ReSetPool(PoolPrefabBase& instance) {
  if (instance.home_) instance.home_->DeletePool(instance);
}

// The instances go before their pools. None of them may be passed to Despawn afterwards, since its
// home_ would lead to a pool that is gone.
void PrefabPoolManager::Clear() {
  for (auto& pool : Pools) pool->Clear();
  Pools.clear();
  byPrefab_.clear();
}

}  // namespace game
