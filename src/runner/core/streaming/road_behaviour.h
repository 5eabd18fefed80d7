#pragma once
#include "runner/core/streaming/prefab_pool_manager.h"

namespace engine {
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
}  // namespace engine

namespace game {

// One piece of the road's lanes, as a level block lays them under its props.
class RoadBehaviour : public PoolPrefabBase {
 public:
  static constexpr float LaneWidth = 1.25f;
  static constexpr float LaneLength = 11.75f;  // the length of a lane's mesh
  static int LaneCount();                      // 3; the fever world has 2
  static void SetLaneCount(int count);

  void Describe(engine::Fields&) override;
  // Without a road material nothing is seen of it, without one for the edges only the lanes.
  void Init(engine::SceneObject& parent, engine::Vec3 startPosition, float length, engine::Material* road,
            engine::Material* edge);
  void SetMesh(engine::Mesh* mesh);  // until it goes back to its pool; null: the lanes' own
  void Offset(engine::Vec3 offset);
  void OnDeSpawn(PrefabPoolManager& pool) override;

 private:
  engine::Ref<engine::MeshRenderer> LaneRenderer, LaneLineRenderer;
  engine::Ref<engine::Mesh> OriMesh;  // the lanes' own, while another one is shown
};

}  // namespace game
