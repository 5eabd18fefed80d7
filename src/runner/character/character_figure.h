#pragma once
#include <optional>
#include <vector>

#include "engine/drawing/shader_values.h"
#include "engine/objects/component.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

class RendererMaterialTable;

// What a hero's clips can't show by themselves, for it depends on where he is or lies in a material: his glide from
// lane to lane, the round shadow, the flash of a hit. Clips steer the last two by the x of two empty nodes.
class CharacterFigure : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(const RendererMaterialTable& renderers);
  void Reset();  // he stands where his model is, with the ground at his feet
  // After his model was put in its place. It is in the next lane almost at once; what is seen of him follows.
  void Glide(float deltaTime);
  void SetRoundShadow(float groundHeight, float strength);
  bool HasGround() const;  // his clips say that he throws no shadow on walls and between road and rooftops
  void ShowFlash();

 private:
  engine::Ref<engine::SceneObject> GlideJoint;
  engine::Ref<engine::SceneObject> CameraRig;  // glides with him as far as the run's camera does
  engine::Ref<engine::SceneObject> RootJoint;
  engine::Ref<engine::SceneObject> Flash;     // x: 0 to 1
  engine::Ref<engine::SceneObject> NoShadow;  // x: 1 while he throws none
  engine::Ref<engine::Renderer> RoundShadow;
  float GlideRate = 19;      // each second the way that is left shrinks by e to the power of this
  float CameraReach = 0.9f;  // from the middle of the road

  std::vector<engine::Ref<engine::Material>> materials_;
  engine::ValueBlock shadowValues_;
  std::optional<float> seenX_;
  float flash_ = 0;
};

}  // namespace game
