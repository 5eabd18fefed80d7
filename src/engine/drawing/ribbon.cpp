#include "engine/drawing/ribbon.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/draw_queue.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(LineRenderer);
CLASS(TrailRenderer);

void RibbonRenderer::Describe(Fields& f) {
  Renderer::Describe(f);
  f("Width", width)("WidthMultiplier", widthMultiplier)("Gradient", color);
}

void RibbonRenderer::SetStartColor(Color c) {
  if (color.colors.empty()) color.colors.push_back({});
  if (color.alphas.empty()) color.alphas.push_back({});
  color.colors.front().color = c;
  color.alphas.front().alpha = c.a;
}

Bounds RibbonRenderer::WorldBounds() const {
  if (points_.empty()) return {Node().Position(), Vec3(0)};
  Vec3 low = points_[0].place, high = low;
  for (const Point& p : points_) {
    low = glm::min(low, p.place);
    high = glm::max(high, p.place);
  }
  return {(low + high) * 0.5f, (high - low) * 0.5f + widthMultiplier};
}

void RibbonRenderer::Collect(DrawQueue& queue, const Camera& camera, float distance) {
  if (points_.size() < 2) return;
  mesh_.ChangesOften();
  mesh_.Clear();
  mesh_.subMeshes.resize(1);
  Vec3 eye = camera.Node().Position();
  for (size_t i = 0; i < points_.size(); ++i) {
    const Point& p = points_[i];
    Vec3 way = points_[std::min(i + 1, points_.size() - 1)].place - points_[i ? i - 1 : 0].place;
    float half = (width.keys.empty() ? 1 : width.Evaluate(p.along)) * widthMultiplier / 2;
    Vec3 aside = Normalized(glm::cross(way, p.place - eye)) * half;
    Color c = color.Evaluate(p.along);
    for (float side : {-1.0f, 1.0f}) {
      mesh_.vertices.push_back(p.place + aside * side);
      mesh_.colors.push_back(c);
      mesh_.uv.emplace_back(p.along, side * 0.5f + 0.5f);
    }
    if (i == 0) continue;
    auto at = uint32_t(i * 2);
    for (uint32_t corner : {at - 2, at - 1, at, at + 1, at, at - 1}) mesh_.subMeshes[0].push_back(corner);
  }
  mesh_.Changed();
  AddMesh(queue, mesh_, distance, nullptr);
}

void LineRenderer::Describe(Fields& f) {
  RibbonRenderer::Describe(f);
  f("Positions", positions)("WorldSpace", worldSpace)("Loop", loop);
}

void LineRenderer::Advance(float) {
  points_.clear();
  size_t count = positions.size() + (loop && positions.size() > 2);
  for (size_t i = 0; i < count; ++i) {
    Vec3 place = positions[i % positions.size()];
    points_.push_back(
        {worldSpace ? place : Node().PointToWorld(place), float(i) / float(std::max(count, size_t(2)) - 1)});
  }
}

void TrailRenderer::Describe(Fields& f) {
  RibbonRenderer::Describe(f);
  f("Time", time)("MinVertexDistance", minVertexDistance)("Emitting", emitting);
}

void TrailRenderer::OnEnable() {
  RibbonRenderer::OnEnable();
  Clear();
}

void TrailRenderer::ShiftWorld(Vec3 offset) {
  for (Born& born : born_) born.place += offset;
}

void TrailRenderer::Advance(float delta) {
  for (Born& born : born_) born.age += delta;
  std::erase_if(born_, [&](const Born& born) { return born.age > time; });
  Vec3 here = Node().Position();
  if (emitting && (born_.empty() || glm::length(born_.back().place - here) >= minVertexDistance))
    born_.push_back({here, 0});
  points_.clear();
  const float oldest = born_.empty() ? 0 : born_.front().age;  // a trail that has just begun ends softly, too
  auto add = [&](Vec3 place, float age) { points_.push_back({place, oldest > 0 ? age / oldest : 0}); };
  if (emitting && !(born_.back().place == here)) add(here, 0);  // from the object to the oldest point
  for (size_t i = born_.size(); i-- > 0;) add(born_[i].place, born_[i].age);
}

}  // namespace engine
