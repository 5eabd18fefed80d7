#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Image;
class Material;
}  // namespace engine

// Apart from the game's own progress bar, which has the same name.
namespace game::kit {

// A bar whose fill the shader draws: it gets the colour, the progress and how many times it is as wide as high.
class ProgressBarController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override { SetProgressParameters(); }
  float Value() const { return ProgressValue; }
  void SetValue(float value);  // 0 to 1
  const engine::Color& Color() const { return ProgressColor; }
  void SetColor(engine::Color color);
  void SetProgressParameters();

 private:
  engine::Material& SetMaterial();
  engine::Ref<engine::Image> ProgressImage;
  engine::Ref<engine::Material> MaterialPrefab;
  engine::Color ProgressColor = engine::kWhite;
  float ProgressValue = 0.5f;
};

}  // namespace game::kit
