#include "runner/track/prop.h"

#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "runner/core/runner_controller.h"
#include "runner/core/streaming/world_streaming_controller.h"

namespace game {

CLASS(Prop);

void Prop::Describe(engine::Fields& f) {
  PlaceableObject::Describe(f);
  f("RoadType", RoadType)("ToggleRoadTypeAt", ToggleRoadTypeAt).Optional("RoadRenderer", RoadRenderer);
}

const engine::ClassInfo& Prop::CorrespondingType() const { return engine::ClassOf<PropData>(); }

void Prop::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                engine::Vec3 characterPosition) {
  PlaceableObject::Init(run, data, offset, characterPosition);
  if (!RoadRenderer) return;
  auto& material = run.worldStreamingController->CurrentWorldData->RoadSideMaterial;
  if (!(RoadRenderer->SharedMaterial() == material.Get())) RoadRenderer->SetSharedMaterial(material);
}

void Prop::SetRenderFlipX(bool flip) {
  if (flip == RenderFlipX || runnerController->worldStreamingController->CurrentWorldData->World == Worlds::World2)
    return;
  PlaceableObject::SetRenderFlipX(flip);
}

}  // namespace game
