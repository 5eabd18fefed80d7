#include "runner/effects/post_effect_base.h"

#include "engine/drawing/material.h"

namespace game {

CLASS(PostEffectBase);
CLASS(BlurEffect);
CLASS(FreezeEffect);

PostEffectBase::~PostEffectBase() = default;

void PostEffectBase::Describe(engine::Fields& f) {
  PostEffect::Describe(f);
  f("LevelStep", LevelStep)("CenterX", CenterX)("CenterY", CenterY);
}

void PostEffectBase::setConfigData(float level, float centerX, float centerY) {
  LevelStep = level;
  CenterX = centerX;
  CenterY = centerY;
}

void PostEffectBase::Apply() {
  if (LevelStep == 0) return;
  if (!BlurMat) BlurMat = std::make_unique<engine::Material>(engine::Shader::Find(shader_));
  static const engine::ShaderName level("_Level"), x("_CenterX"), y("_CenterY");
  BlurMat->SetFloat(level, LevelStep);
  BlurMat->SetFloat(x, CenterX);
  BlurMat->SetFloat(y, CenterY);
  Draw(*BlurMat);
}

}  // namespace game
