#include "shell/layout/aspect_ratio.h"

#include <limits>

#include "engine/drawing/material.h"
#include "engine/drawing/screen.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "sequencing/bound_members.h"

namespace game {

using namespace engine;

CLASS(UiAspectRatioFitter).Call("Init", &UiAspectRatioFitter::Init);
BIND_MEMBERS(UiAspectRatioFitter).Call<&UiAspectRatioFitter::Init>("Init");
CLASS(AspectRatioMove);
CLASS(AspectRatioHalfToneShaderFix);
CLASS(HalfToneShaderAspectRatioFix);

namespace {

float ScreenAspect() {
  const Vec2 size(Screen::Instance().Size());
  return size.x / size.y;
}

}  // namespace

void UiAspectRatioFitter::Describe(Fields& f) {
  Component::Describe(f);
  f("ScalingEnabled", ScalingEnabled)("ScaleX", ScaleX)("Scale916", Scale916)("Scale23", Scale23)("Scale34", Scale34);
  f("Scale45", Scale45)("PositionOffset", PositionOffset)("OffsetX", OffsetX)("Offset916", Offset916)("Offset23",
                                                                                                      Offset23);
  f("Offset34", Offset34)("Offset45", Offset45);
}

void UiAspectRatioFitter::Init() {
  if (!std::exchange(StartPositionSet, true)) StartPosition = Node().LocalPosition();
  SetCorrectSize();
}

void UiAspectRatioFitter::SetCorrectSize() {
  struct Shape {
    float aspect;
    Vec3 scale, offset;
  };
  const Shape shapes[] = {{aspectX, ScaleX, OffsetX},
                          {aspect916, Scale916, Offset916},
                          {aspect23, Scale23, Offset23},
                          {aspect34, Scale34, Offset34},
                          {aspect45, Scale45, Offset45}};
  const float aspect = ScreenAspect();
  size_t wider = 1;
  while (wider < std::size(shapes) - 1 && aspect > shapes[wider].aspect) ++wider;
  const Shape &from = shapes[wider - 1], &to = shapes[wider];
  const float t = InverseLerp(from.aspect, to.aspect, aspect);
  if (ScalingEnabled) Node().SetLocalScale(Lerp(from.scale, to.scale, t));
  if (PositionOffset) Node().SetLocalPosition(StartPosition + Lerp(from.offset, to.offset, t));
}

void AspectRatioMove::Describe(Fields& f) {
  Component::Describe(f);
  f("ObjectToMove", ObjectToMove)("AspectRationToPositions", AspectRationToPositions);
}

void AspectRatioMove::OnAwake() {
  const float aspect = ScreenAspect();
  float nearest = std::numeric_limits<float>::max();
  Vec3 position(0);
  for (const AspectRatioToPosition& place : AspectRationToPositions) {
    const float distance = std::abs(place.AspectRatio - aspect);
    if (distance >= nearest) continue;
    nearest = distance;
    position = place.Position;
  }
  ObjectToMove->SetPosition(position);
}

void AspectRatioHalfToneShaderFix::Describe(Fields& f) {
  Component::Describe(f);
  f("HalfToneImages", HalfToneImages)("AspectRationToPositions", AspectRationToPositions);
}

float AspectRatioHalfToneShaderFix::OffsetFor(float aspect) const {
  const auto& shapes = AspectRationToPositions;
  if (shapes.empty()) return 0;
  if (aspect < shapes[0].AspectRatio) return shapes[0].Offset;
  for (size_t i = 1; i < shapes.size(); ++i) {
    if (aspect >= shapes[i].AspectRatio) continue;
    const AspectRatioToOffset &from = shapes[i - 1], &to = shapes[i];
    return Lerp(from.Offset, to.Offset, InverseLerp(from.AspectRatio, to.AspectRatio, aspect));
  }
  return 0;
}

void AspectRatioHalfToneShaderFix::FixAspectRatioBug() {
  const float offset = OffsetFor(ScreenAspect());
  for (auto& image : HalfToneImages) {
    image->GetMaterial()->SetFloat("_OffsetX", offset);
    image->GetMaterial()->SetFloat("_OffsetY", 0.09f);
  }
}

void HalfToneShaderAspectRatioFix::Describe(Fields& f) {
  Component::Describe(f);
  f("TresholdOfApsectRatioNarrow", TresholdOfApsectRatioNarrow)("TresholdOfApsectRatioWide", TresholdOfApsectRatioWide);
  f("MaterialsToChange", MaterialsToChange)("OffsetXNarrow", OffsetXNarrow)("OffsetXWide", OffsetXWide);
  f("OffsetX169", OffsetX169);
}

void HalfToneShaderAspectRatioFix::SetHalfToneShadersOffset() {
  const float aspect = ScreenAspect();
  const float offset = aspect < TresholdOfApsectRatioNarrow ? OffsetXNarrow
                       : aspect > TresholdOfApsectRatioWide ? OffsetXWide
                                                            : OffsetX169;
  for (auto& material : MaterialsToChange) material->SetFloat("_OffsetX", offset);
}

}  // namespace game
