#pragma once
// Base of what cameras see. Materials are shared assets until someone asks for the renderer's own: then it gets copies,
// which last until others are set.
#include <memory>
#include <optional>
#include <vector>

#include "engine/drawing/shader_values.h"
#include "engine/objects/component.h"

namespace engine {

class Camera;
class DrawQueue;
class Material;
class Mesh;

class Renderer : public Component {
 public:
  Renderer();
  ~Renderer() override;
  void Describe(Fields&) override;
  void OnEnable() override;
  void OnDisable() override;

  std::optional<Color> tint;  // "_Tint" from its start on; set it by values later
  int order = 0;              // higher ones are drawn later, whatever their distance
  bool onCanvas = false;      // a canvas draws it among its graphics, and no camera

  // As they are now: own copies too, once there are any.
  const std::vector<Ref<Material>>& SharedMaterials() const { return materials_; }
  void SetSharedMaterials(std::vector<Ref<Material>> materials);  // own copies that aren't among them end
  Material* SharedMaterial() const;                               // the first, or null
  void SetSharedMaterial(Ref<Material> material);
  const std::vector<Ref<Material>>& Materials();  // makes own copies
  Material* OwnMaterial();

  // Values for this renderer alone, in place of the materials'. Change a copy and write it back.
  const ValueBlock& Values() const { return values_; }
  void SetValues(const ValueBlock& values) { values_ = values; }

  int64_t SeenFrame() const { return seenFrame_; }  // the last one in which a camera or canvas drew it
  virtual Bounds WorldBounds() const = 0;
  virtual void ShiftWorld(Vec3) {}  // see ShiftEffects

 protected:
  friend class Camera;
  friend void DrawScene();
  virtual void Advance(float) {}  // once a frame, before cameras draw, with the scaled seconds
  virtual void Collect(DrawQueue& queue, const Camera& camera, float distance) = 0;
  // For each material a part of the mesh; materials beyond its parts draw the last one again.
  void AddMesh(DrawQueue& queue, Mesh& mesh, float distance, const Mat4* place, std::span<const Mat4> bones = {});
  Material& MaterialAt(size_t index);  // a stand-in when it is missing

 private:
  std::vector<Ref<Material>> materials_;
  std::vector<std::unique_ptr<Material>> own_;
  ValueBlock values_;
  int64_t seenFrame_ = 0;
  size_t place_ = 0;  // among those that cameras see
};

const std::vector<Renderer*>& ActiveRenderers();

// The whole scene was moved by an offset: trails and particles that stay behind their object come along.
void ShiftEffects(Vec3 offset);

}  // namespace engine
