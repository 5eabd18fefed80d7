/*
 * Scenery takes the shown world's road side material and decides whether it may be mirrored there.
 * Both are settled again at each Init, because a pooled prop may carry what another world gave it.
 */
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
  auto& material = run.worldStreamingController->ShownWorld().RoadSideMaterial;
  // Sets the material only when it differs, so a prop reused in the same world is left alone.
  if (!(RoadRenderer->SharedMaterial() == material.Get())) RoadRenderer->SetSharedMaterial(material);
}

void Prop::SetRenderFlipX(bool flip) {
  // One that comes from its pool may still be mirrored, as another world had it.
  const bool mirrors = runnerController->worldStreamingController->ShownWorld().World != Worlds::World2;
  // In World2 the base is asked for no flip, which also turns back a prop that was still mirrored.
  PlaceableObject::SetRenderFlipX(flip && mirrors);
}

}  // namespace game
