// Lays out the gallery's street: what the run will show, without a run. Scripts take pictures of it.
#include "engine/clips/clip_animation.h"
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/shader_values.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

using namespace engine;

// Many of one thing in a row, on one side of the road or on both.
class GalleryRow : public Component {
 public:
  void Describe(Fields& f) override {
    Component::Describe(f);
    f("Mesh", mesh_)("Material", material_)("Count", count_)("Step", step_)("BothSides", bothSides_)("Yaw", yaw_);
    f("Heights", heights_)("Tints", tints_)("Shadow", shadow_)("ShadowMesh", shadowMesh_)("ShadowMaterial",
                                                                                          shadowMaterial_);
  }

  void StartUp() override {
    int number = 0;
    for (int i = 0; i < count_; ++i) {
      for (float side : {1.0f, -1.0f}) {
        if (side < 0 && !bothSides_) continue;
        Vec3 at = Node().LocalPosition() + step_ * float(i);
        at.x *= side;
        float height = heights_.empty() ? 1 : heights_[size_t(number) % heights_.size()];
        MeshRenderer& renderer = Add(*mesh_, *material_, at, side > 0 ? yaw_ : yaw_ + 180, {1, height, 1});
        if (!tints_.empty()) {
          ValueBlock values;
          values.SetColor("_Tint", tints_[size_t(number) % tints_.size()]);
          renderer.SetValues(values);
        }
        if (shadow_ > 0) Add(*shadowMesh_, *shadowMaterial_, {at.x, 0, at.z}, 0, {shadow_, 1, shadow_ * 0.8f});
        number += 2 + (i % 3 == 0);  // neighbours differ
      }
    }
  }

 private:
  MeshRenderer& Add(Mesh& mesh, Material& material, Vec3 at, float yaw, Vec3 scale) {
    SceneObject& node = NewObject(mesh.Name(), Node().Parent());
    node.SetLocalPose(at, EulerRotation({0, yaw, 0}), scale);
    node.Add<MeshFilter>().mesh = &mesh;
    auto& renderer = node.Add<MeshRenderer>();
    renderer.SetSharedMaterial(&material);
    return renderer;
  }

  Ref<Mesh> mesh_, shadowMesh_;
  Ref<Material> material_, shadowMaterial_;
  int count_ = 1;
  Vec3 step_{0, 0, 1};
  bool bothSides_ = false;
  float yaw_ = 0, shadow_ = 0;
  std::vector<float> heights_;
  std::vector<Color> tints_;
};
CLASS(GalleryRow);

// A figure that sways between the lanes, and bends the world as the run does.
class GalleryRunner : public Component {
 public:
  void Describe(Fields& f) override {
    Component::Describe(f);
    f("Bend", bend_);
  }
  void StartUp() override {
    ShaderGlobals::SetFloat("_OneOverWorldCurvatureDistance", 0.01f);
    ShaderGlobals::SetVector("_WorldCurvatureFactor", Vec4(bend_, 0, 0));
  }
  void FrameTick() override { Node().SetLocalPosition({std::sin(float(Time::Seconds()) * 2) * 1.2f, 0, 0}); }

 private:
  Vec2 bend_{0, -7};
};
CLASS(GalleryRunner);

// A figure's clips as strips of pictures: a row for each clip, from its start on the left to its end on the right.
class GalleryStrips : public Component {
 public:
  void Describe(Fields& f) override {
    Component::Describe(f);
    f("Mesh", mesh_)("Material", material_)("Clips", clips_)("Count", count_)("Step", step_)("Yaw", yaw_);
  }
  void StartUp() override {
    for (size_t row = 0; row < clips_.size(); ++row) {
      for (int i = 0; i < count_; ++i) {
        SceneObject& node = NewObject(clips_[row]->Name(), &Node());
        node.SetActive(false);
        node.SetLocalPosition({step_.x * float(i), -step_.y * float(row), 0});
        node.SetLocalEuler({0, yaw_, 0});
        auto& renderer = node.Add<SkinnedMeshRenderer>();
        renderer.mesh = mesh_;
        renderer.SetSharedMaterial(material_);
        auto& player = node.Add<ClipAnimation>();
        node.SetActive(true);
        ClipState& state = player.AddClip(*clips_[row]);
        player.Play(state.Name());
        state.speed = 0;
        state.wrap = WrapMode::ClampForever;
        state.SetNormalizedTime(float(i) / float(clips_[row]->wrap == WrapMode::Loop ? count_ : count_ - 1));
      }
    }
  }

 private:
  Ref<Mesh> mesh_;
  Ref<Material> material_;
  std::vector<Ref<AnimationClip>> clips_;
  int count_ = 8;
  Vec2 step_{1.3f, 1.7f};
  float yaw_ = 0;
};
CLASS(GalleryStrips);

}  // namespace game
