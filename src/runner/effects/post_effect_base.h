#pragma once
// What the run's camera does to its whole picture for a moment. Both effects start from a point of the picture; whoever
// wants one sets it up and enables it.
#include <memory>

#include "engine/drawing/post_effect.h"

namespace game {

class PostEffectBase : public engine::PostEffect {
 public:
  ~PostEffectBase() override;
  void Describe(engine::Fields&) override;
  void Apply() override;
  void setConfigData(float level, float centerX, float centerY);

  float LevelStep = 0;                   // 0: the picture stays as it is
  float CenterX = 0.5f, CenterY = 0.5f;  // 0 to 1, from the lower left

 protected:
  explicit PostEffectBase(const char* shader) : shader_(shader) {}

 private:
  const char* shader_;
  std::unique_ptr<engine::Material> BlurMat;  // made when it first draws
};

// Draws the picture out from the point, as at great speed: strong attacks.
class BlurEffect : public PostEffectBase {
 public:
  BlurEffect() : PostEffectBase("blur") {}
};

// Frost grows from the edges towards the point.
class FreezeEffect : public PostEffectBase {
 public:
  FreezeEffect() : PostEffectBase("freeze") {}
};

}  // namespace game
