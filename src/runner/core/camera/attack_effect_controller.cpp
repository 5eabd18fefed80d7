#include "runner/core/camera/attack_effect_controller.h"

#include "engine/drawing/material.h"
#include "engine/objects/routine.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/effects/post_effect_base.h"
#include "runner/effects/shake_camera.h"
#include "shell/main.h"

namespace game {

CLASS(AttackEffectConfig);
CLASS(AttackEffectController);

namespace {
void SetHeroSpeed(float speed) {
  auto& characters = Main::Instance().characterManager;
  if (characters && characters->SelectedCharacter)
    characters->SelectedCharacter->mainCharacterAnimationController->SetASMSpeed(speed);
}
}  // namespace

void AttackEffectConfig::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("ShackTimes", ShackTimes)("FreezeFlameScale", FreezeFlameScale)("BlurTimes", BlurTimes);
  f("BlurEffect_Enable", BlurEffect_Enable)("Shake_Enable", Shake_Enable)("FreezeFlame_Enable", FreezeFlame_Enable);
  f("FreezeFlameCount", FreezeFlameCount)("Blur_Step", Blur_Step)("Center_X", Center_X)("Center_Y", Center_Y);
}

void AttackEffectController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AtkFXList", AtkFXList)("BasicEffectConfig", BasicEffectConfig);
}

void AttackEffectController::SetConfigData(int index) {
  if (!Main::Instance().performanceManager->UseHighQuality()) return;
  const AttackEffectConfig& effect = size_t(index) < AtkFXList.size() ? *AtkFXList[size_t(index)] : *BasicEffectConfig;
  Stop();
  if (effect.BlurEffect_Enable) {
    auto* blur = Get<BlurEffect>();
    blur->setConfigData(float(effect.Blur_Step), effect.Center_X, effect.Center_Y);
    blur->SetEnabled(true);
    Invoke(&AttackEffectController::DisableBlurEffect, effect.BlurTimes);
  }
  if (effect.Shake_Enable) Get<ShakeCamera>()->Shake(effect.ShackTimes);
  if (effect.FreezeFlame_Enable) {
    const bool twoFrames = effect.FreezeFlameCount == 2 || effect.FreezeFlameCount == 3;
    StartRoutine(Freeze(twoFrames ? 2 : 1, effect.FreezeFlameScale));
  }
}

void AttackEffectController::Stop() {
  CancelInvokes();
  StopRoutines();
  DisableBlurEffect();
  if (std::exchange(frozen_, false)) SetHeroSpeed(1);
}

void AttackEffectController::DisableBlurEffect() {
  if (auto* blur = Get<BlurEffect>()) blur->SetEnabled(false);
}

engine::Routine AttackEffectController::Freeze(int frames, float speed) {
  co_await engine::EndOfFrame{};
  frozen_ = true;
  SetHeroSpeed(speed);
  for (; frames > 0; --frames) co_await engine::EndOfFrame{};
  frozen_ = false;
  SetHeroSpeed(1);
}

}  // namespace game
