#pragma once
#include "audio/music_world_type_data.h"
#include "runner/core/camera/camera_config.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/effects/environment_config.h"

namespace engine {
class Material;
class Mesh;
}  // namespace engine

namespace game {

// A setting of the run: its stages, how its road looks, how the camera follows, its light and horizon.
class WorldData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;

  Worlds World = Worlds::None;
  int Weight = 0;                                                  // in weighted choices among worlds
  std::vector<engine::Ref<StageData>> Stages, SpecialEventStages;  // in their order of play
  std::vector<engine::Ref<BossStageData>> BossStages;

  int PlayerMaximumSpeed = 24;
  float MaxViewDistance = 100, LowQualityViewDistance = 40;  // how far ahead of the hero things are made
  float DespawnDistance = 7;                                 // how far behind him they go
  float SpecialBLockFOVOverride = 40;                        // on rooftops

  engine::Ref<engine::Mesh> RoadMesh;  // in place of the lane's own
  engine::Ref<engine::Material> WorldRoadMaterial, WorldRoadEdgeMaterial;
  engine::Ref<engine::Material> WorldRoadSpecialMaterial;  // in parks
  engine::Ref<engine::Material> RoadSideMaterial;          // of props
  game::EnvironmentConfig EnvironmentConfig;
  game::CameraFollowPlayerConfig CameraFollowPlayerConfig;
  MusicWorldTypeData Music;

  float MaxViewDistancePerf() const;  // by the quality of the picture
  bool IsValid() const { return !Stages.empty(); }
  bool IsCommonWorld() const { return World >= Worlds::World1 && World <= Worlds::World5; }
  bool IsBossWorld() const { return World == Worlds::BossWorld1; }
  StageData* GetStageByName(std::string_view name) const;

  // The list that holds the stage and its place there; the ordinary stages without one.
  struct StagePlace {
    const std::vector<engine::Ref<StageData>>* collection;
    int index;
  };
  StagePlace GetStageCollection(const StageData* stage) const;

  // Stages by the speed that the run has: the next one that is as fast (EB) or faster (B), else the fastest. They sort
  // the stages by speed for good.
  int GetTargetStageSpeedByEBSpeed(int speed);
  int GetTargetStageSpeedByBSpeed(int speed);
  StageData* GetTargetStageByEBSpeed(int speed);  // the slowest, unless that is already faster

  static int WorldToChaterId(Worlds world);
  static int WorldToWorldIndex(Worlds world);
  static Worlds IntToWorld(int index);

 private:
  void SortStages();
};

}  // namespace game
