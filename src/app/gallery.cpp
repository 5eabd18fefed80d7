// Lays out the gallery's street: what the run will show, without a run. Scripts take pictures of it.
#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/shader_values.h"
#include "engine/scene_object.h"
#include "engine/time.h"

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

// A figure that runs on the spot, sways between the lanes, and bends the world as the run does.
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
  void LateTick() override {
    auto time = float(Time::Seconds());
    float stride = std::sin(time * 14), bounce = std::fabs(std::cos(time * 14));
    Node().SetLocalPosition({std::sin(time * 2) * 1.2f, bounce * 0.09f, 0});
    struct {
      const char* bone;
      Vec3 pose;
    } poses[] = {{"LegL", {-48 * stride, 0, 0}},
                 {"LegR", {48 * stride, 0, 0}},
                 {"FootL", {30 + 25 * stride, 0, 0}},
                 {"FootR", {30 - 25 * stride, 0, 0}},
                 {"ArmL", {55 * stride, 0, 0}},
                 {"ArmR", {-55 * stride, 0, 0}},
                 {"Body", {8, 7 * stride, 0}},
                 {"Head", {-4, -5 * stride, 0}},
                 {"Tail", {-8 + 8 * bounce, 18 * stride, 0}},
                 {"TailTip", {6, 16 * stride, 0}},
                 {"Scarf", {-16 + 14 * bounce, 8, 0}},
                 {"ScarfEnd", {14 - 18 * bounce, 6 * stride, 0}}};
    for (auto& [bone, pose] : poses) {
      if (SceneObject* node = Node().FindBelow(bone)) node->SetLocalEuler(pose);
    }
  }

 private:
  Vec2 bend_{0, -7};
};
CLASS(GalleryRunner);

}  // namespace game
