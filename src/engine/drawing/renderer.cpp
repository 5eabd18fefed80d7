#include "engine/drawing/renderer.h"

#include "engine/drawing/draw_queue.h"
#include "engine/drawing/mesh.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"

namespace engine {

static PerRoot<std::vector<Renderer*>> activeRenderers;
const std::vector<Renderer*>& ActiveRenderers() { return *activeRenderers; }

void ShiftEffects(Vec3 offset) {
  for (Renderer* renderer : *activeRenderers) renderer->ShiftWorld(offset);
}

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

void Renderer::Describe(Fields& f) {
  Component::Describe(f);
  f("Materials", materials_)("Order", order)("Tint", tint);
}

void Renderer::OnEnable() {
  if (tint) values_.SetColor("_Tint", *tint);
  place_ = activeRenderers->size();
  activeRenderers->push_back(this);
}

void Renderer::OnDisable() {
  (*activeRenderers)[place_] = activeRenderers->back();
  (*activeRenderers)[place_]->place_ = place_;
  activeRenderers->pop_back();
}

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> materials) {
  materials_ = std::move(materials);
  std::erase_if(
      own_, [&](auto& own) { return std::find(materials_.begin(), materials_.end(), own.get()) == materials_.end(); });
}

void Renderer::SetSharedMaterial(Ref<Material> material) {
  std::vector<Ref<Material>> materials = materials_;
  if (materials.empty()) materials.emplace_back();
  materials[0] = material;
  SetSharedMaterials(std::move(materials));
}

const std::vector<Ref<Material>>& Renderer::Materials() {
  for (Ref<Material>& material : materials_) {
    if (!material || std::any_of(own_.begin(), own_.end(), [&](auto& own) { return material == own.get(); })) continue;
    own_.push_back(std::make_unique<Material>());
    own_.back()->CopyFrom(*material);
    material = own_.back().get();
  }
  return materials_;
}

Material* Renderer::SharedMaterial() const { return materials_.empty() ? nullptr : materials_[0].Get(); }
Material* Renderer::OwnMaterial() { return Materials().empty() ? nullptr : materials_[0].Get(); }

Material& Renderer::MaterialAt(size_t index) {
  if (index < materials_.size() && materials_[index]) return *materials_[index];
  // A material that went is replaced soon; one that was never given is a mistake worth seeing.
  static PerRoot<std::pair<Material, Material>> standIns;
  bool lost = index < materials_.size() && materials_[index].Any().WasSet();
  if (lost) return standIns->first;
  if (standIns->second.Name().empty()) {
    standIns->second.SetName("stand-in");
    standIns->second.SetShader(Shader::StandIn());
    LogError(Node().Path() + " has no material.");
  }
  return standIns->second;
}

void Renderer::AddMesh(DrawQueue& queue, Mesh& mesh, float distance, const Mat4* place, std::span<const Mat4> bones) {
  seenFrame_ = Time::Frame();
  if (mesh.SubMeshCount() == 0) return;
  DrawQueue::Item item;
  item.mesh = &mesh;
  item.order = order;
  item.distance = distance;
  item.values = values_.Empty() ? nullptr : &values_;
  item.place = place;
  item.bones = bones;
  size_t count = std::max(materials_.size(), size_t(1));
  for (size_t i = 0; i < count; ++i) {
    item.material = &MaterialAt(i);
    item.subMesh = int(std::min(i, mesh.SubMeshCount() - 1));
    queue.Add(item);
  }
}

}  // namespace engine
