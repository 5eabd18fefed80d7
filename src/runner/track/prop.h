#pragma once
#include "runner/track/placeable_object.h"

namespace engine {
class MeshRenderer;
}

namespace game {

ENUM(RoadTypes, Default, Park, None)  // None: no road is laid under it

// Scenery beside the road. The road itself is laid along the props.
class Prop : public PlaceableObject {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void SetRenderFlipX(bool flip) override;
  const engine::ClassInfo& CorrespondingType() const override;

  RoadTypes RoadType = RoadTypes::Default;
  float ToggleRoadTypeAt = 50;  // from its near edge

 private:
  engine::Ref<engine::MeshRenderer> RoadRenderer;  // takes the world's material
};

}  // namespace game
