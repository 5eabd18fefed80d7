/*
 * Turns the configuration of a world into global shader values, the camera's background and the
 * place of the light. ApplyEnvironmentConfig keeps an untouched copy of what it is given and a
 * live one, which it adapts to run or home and pushes. During a run UpdateEnvironment follows the
 * hero, bends the track by the distance he has run, and moves the live fog towards the special
 * horizon or back. Init has to come first, as it saves the default before the live copy is
 * overwritten.
 */
#include "runner/effects/environment_shader_controller.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/drawing/shader_values.h"
#include "engine/objects/scene_object.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/game_time.h"
#include "runner/effects/builder_shader_controller.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

using engine::Color;
using engine::ShaderGlobals;
using engine::ShaderName;
using engine::Vec3;
using engine::Vec4;

CLASS(EnvironmentShaderController);

namespace {

bool InRun() { return Main::Instance().rtCharacterMgr->GetGameState(); }
bool LowQuality() { return Main::Instance().performanceManager->UseLowQuality(); }

// The names come in the order light, dark, front strength, back strength.
void SetLight(const LightElement& light, const ShaderName (&names)[4]) {
  ShaderGlobals::SetColor(names[0], light.Light);
  ShaderGlobals::SetColor(names[1], light.Dark);
  ShaderGlobals::SetFloat(names[2], light.FrontLightMult);
  ShaderGlobals::SetFloat(names[3], light.BackLightMult);
}

void SetCurvature(float oneOverDistance, Vec4 factor) {
  static const ShaderName distance = "_OneOverWorldCurvatureDistance", factorName = "_WorldCurvatureFactor";
  ShaderGlobals::SetFloat(distance, oneOverDistance);
  ShaderGlobals::SetVector(factorName, factor);
}

// 50 gives 0.02; zero and negative distances give 0 and are never divided by.
float OneOver(float distance) { return distance > 0 ? 1 / distance : 0; }  // 0: flat

}  // namespace

void EnvironmentShaderController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("EnvironmentConfig", environmentConfig)("DirectionalLightTransform", DirectionalLightTransform);
  f("BuilderShaderController", BuilderShaderController);
}

void EnvironmentShaderController::Init() {
  if (BuilderShaderController) BuilderShaderController->Init();
  // Taken before a world is applied, because environmentConfig holds the authored values only
  // until then.
  DefaultEnvironmentConfig = environmentConfig;
}

// --- a run ---

void EnvironmentShaderController::StartRun(const EnvironmentConfig& config, Vec3 startPosition) {
  CurrentCurveTime = 0;
  IsRunning = true;
  ApplyEnvironmentConfig(config, true);
  UpdateEnvironment(startPosition, true);
}

void EnvironmentShaderController::UpdateEnvironment(Vec3 heroPosition, bool applyCurvature) {
  static const ShaderName character = "_CharacterPositionZ";
  // The first position has nothing to be compared with, so the distance begins at 0. After that
  // only z counts: from 10 to 12.5 adds 2.5.
  CurrentCurveTime = PreviousPlayerPosition ? CurrentCurveTime + heroPosition.z - PreviousPlayerPosition->z : 0;
  PreviousPlayerPosition = heroPosition;
  ShaderGlobals::SetFloat(character, heroPosition.z);
  if (applyCurvature) ApplyWorldCurvatureSettings();
  if (IsRunning) BlendSpecialHorizon();
}

void EnvironmentShaderController::EndRun() {
  SetCurvature(0, Vec4(0));
  IsRunning = false;
  SpecialHorizonLerpTimer = -1;
}

void EnvironmentShaderController::OffsetTo000(Vec3 offset) {
  // The stored position moves with the world, or the shift would count as distance. With the hero
  // at 1000 and an offset of -1000 it becomes 0, and a next position of 0.5 adds 0.5 instead of
  // -999.5.
  if (PreviousPlayerPosition) *PreviousPlayerPosition += offset;
}

// --- a world's configuration ---

void EnvironmentShaderController::ApplyEnvironmentConfig(const EnvironmentConfig& config, bool applyCurvature) {
  // BlendSpecialHorizon starts from this copy, so it keeps both the run's and the home's fog
  // unchanged.
  NewEnvironmentConfig = config;
  // The sway is a sine of frequency times distance, so a new frequency in the middle of a run
  // would make the track jump: at 1000 units 0.01 gives sin(10) = -0.54, but 0.02 gives sin(20) =
  // 0.91.
  Vec4 frequency = environmentConfig.WorldCurvatureAnimationFrequency;  // all worlds sway alike
  environmentConfig = config;
  environmentConfig.WorldCurvatureAnimationFrequency = frequency;
  // The home fog takes the place of the run's in the live copy, so PushFog needs no case for it.
  // The low quality contrast has no home value and stays.
  if (!InRun()) {
    environmentConfig.FogDist = config.HomeFogDist;
    environmentConfig.FogContrast = config.HomeFogContrast;
    environmentConfig.FogDistLowQuality = config.HomeFogDistLowQuality;
  }
  // Reads environmentConfig, so it comes after all changes to it.
  ApplyShaderSettings();
  if (DirectionalLightTransform) {
    DirectionalLightTransform->SetLocalPosition(config.LightPosition);
    DirectionalLightTransform->SetLocalEuler(config.LightRotation);
  }
  if (applyCurvature) ApplyWorldCurvatureSettings();
}

void EnvironmentShaderController::ApplyDefaultEnvironmentConfig(bool applyCurvature) {
  ApplyEnvironmentConfig(DefaultEnvironmentConfig, applyCurvature);
}

// Pushes the live copy as a whole. Shadow colour and hero shadow go through the custom setters, so
// a custom value lasts only until the next call.
void EnvironmentShaderController::ApplyShaderSettings() const {
  static const ShaderName shadowParams = "_GlobalShadowParams", shadowFade = "_GlobalShadowFade";
  static const ShaderName environment[] = {"_LightEnv", "_DarkEnv", "_FrontMultEnv", "_BackMultEnv"};
  static const ShaderName obstacle[] = {"_LightObstacle", "_DarkObstacle", "_FrontMultObstacle", "_BackMultObstacle"};
  static const ShaderName pavement[] = {"_LightPavement", "_DarkPavement"};
  const EnvironmentConfig& config = environmentConfig;
  const Color shadow = InRun() ? config.ShadowColor : config.HomeShadowColor;
  SetCustomHeroShadowParams(config.HeroShadowParams);
  SetCustomShadowColor({shadow.r, shadow.g, shadow.b, shadow.a});
  ShaderGlobals::SetVector(shadowParams, InRun() ? config.ShadowParams : config.HomeShadowParams);
  ShaderGlobals::SetVector(shadowFade, config.ShadowFade);
  PushFog();
  // At low quality the background is the haze colour; BlendSpecialHorizon, which changes the haze,
  // has to set it again for that reason.
  SetBackground(LowQuality() ? config.HazeColor : config.SkyBoxColor);
  SetLight(config.EnvironmentValues, environment);
  SetLight(config.ObstaleValues, obstacle);
  ShaderGlobals::SetColor(pavement[0], config.PavementValues.Light);
  ShaderGlobals::SetColor(pavement[1], config.PavementValues.Dark);
}

void EnvironmentShaderController::SetCustomShadowColor(Vec4 color) const {
  static const ShaderName name = "_GlobalShadowColor";
  ShaderGlobals::SetVector(name, color);
}

void EnvironmentShaderController::SetCustomHeroShadowParams(Vec4 parameters) const {
  static const ShaderName name = "_GlobalHeroShadowParams";
  ShaderGlobals::SetVector(name, parameters);
}

void EnvironmentShaderController::PushFog() const {
  static const ShaderName haze = "_GlobalHazeColor", fog = "_GlobalFogParameters";
  const EnvironmentConfig& config = environmentConfig;
  bool low = LowQuality();
  ShaderGlobals::SetColor(haze, config.HazeColor);
  // The order is bottom, top, distance, contrast: the defaults of a config give -0.13, 1.45, 64,
  // 77.
  ShaderGlobals::SetVector(fog,
                           {config.GradientBottom, config.GradientTop, low ? config.FogDistLowQuality : config.FogDist,
                            low ? config.FogContrastLowQuality : config.FogContrast});
}

void EnvironmentShaderController::SetBackground(Color color) const {
  CameraFollowPlayer* follower = Main::Instance().cameraFollowPlayer.Get();
  // Without a follower or a camera on its node the background is left alone.
  if (auto* camera = follower ? follower->Node().Get<engine::Camera>() : nullptr) camera->background = color;
}

// --- curvature ---

void EnvironmentShaderController::ApplyWorldCurvatureSettings() {
  if (!IsCurvatureEnabled) return;
  const EnvironmentConfig& config = environmentConfig;
  const Vec4& frequency = config.WorldCurvatureAnimationFrequency;
  // Only x and y swing; z and w are fixed at 1 and give scale plus offset. With scale 2 and offset
  // 1, x moves between -1 and 3 while z stays at 3.
  Vec4 sway(std::sin(frequency.x * CurrentCurveTime), std::sin(frequency.y * CurrentCurveTime), 1, 1);
  SetCurvature(OneOver(config.WorldCurvatureDistance),
               sway * config.WorldCurvatureFactorScale + config.WorldCurvatureFactorDistanceOffset);
}

// Switching off flattens the world at once, whatever applyNow says. Switching on without applyNow
// leaves it flat until the curvature is next applied.
void EnvironmentShaderController::SetWorldCurvatureEnabled(bool enabled, bool applyNow) {
  IsCurvatureEnabled = enabled;
  if (!enabled)
    SetCurvature(0, Vec4(0));
  else if (applyNow)
    ApplyWorldCurvatureSettings();
}

void EnvironmentShaderController::ApplyWorldCurvatureForBuilder(float distance, Vec4 factor, float xStrength,
                                                                float zStrength) {
  static const ShaderName x = "_BuilderCurvatureXStrength", z = "_BuilderCurvatureZStrength";
  // The switch holds for the builder as well. Past it, these values replace those of the world's
  // config until ApplyWorldCurvatureSettings writes the same two globals again.
  if (!IsCurvatureEnabled) return;
  SetCurvature(OneOver(distance), factor);
  ShaderGlobals::SetFloat(x, xStrength);
  ShaderGlobals::SetFloat(z, zStrength);
}

void EnvironmentShaderController::InitRaccoonPropsMaterialsForBuilder(engine::Material* material) {
  BuilderRaccoonPropsMaterial = material;
}

// --- the horizon that is seen from rooftops ---

void EnvironmentShaderController::StartLerpingSpecialHorizonConfig(bool intro, float seconds) {
  SpecialHorizonIntro = intro;
  // Negative times become 0, since a timer of -1 would mean that no change is under way. With 0
  // the next blend goes straight to its end.
  SpecialHorizonLerpTimer = SpecialHorizonLerpTime = std::max(seconds, 0.0f);
}

void EnvironmentShaderController::BlendSpecialHorizon() {
  if (SpecialHorizonLerpTimer == -1) return;
  SpecialHorizonLerpTimer -= GameTime::DeltaTime();
  // The share of time that is left: 0.5 of 2 seconds gives 0.25. It is divided only while the
  // timer is above zero.
  float left = SpecialHorizonLerpTimer > 0 ? SpecialHorizonLerpTimer / SpecialHorizonLerpTime : 0;
  // The last step still runs below with left at 0, so the end values are reached exactly.
  if (left == 0) SpecialHorizonLerpTimer = -1;
  // How far the special horizon is in: with 0.25 left, 0.75 on the way to it and 0.25 on the way
  // back.
  const float there = SpecialHorizonIntro ? 1 - left : left;
  const EnvironmentConfig& world = NewEnvironmentConfig;
  const bool inRun = InRun();
  EnvironmentConfig& live = environmentConfig;
  // Both ends come from the untouched copy. Starting from the live values would blend what the
  // last frame had already blended.
  auto blend = [there](auto from, auto to) { return engine::Lerp(from, to, there); };
  live.HazeColor = blend(world.HazeColor, world.SpecialHorizonHazeColor);
  live.FogDist = blend(inRun ? world.FogDist : world.HomeFogDist, world.SpecialHorizonFogDist);
  live.FogContrast = blend(inRun ? world.FogContrast : world.HomeFogContrast, world.SpecialHorizonFogContrast);
  live.FogDistLowQuality =
      blend(inRun ? world.FogDistLowQuality : world.HomeFogDistLowQuality, world.SpecialHorizonFogDistLowQuality);
  live.FogContrastLowQuality = blend(world.FogContrastLowQuality, world.SpecialHorizonFogContrastLowQuality);
  live.GradientBottom = blend(world.GradientBottom, world.SpecialHorizonGradientBottom);
  live.GradientTop = blend(world.GradientTop, world.SpecialHorizonGradientTop);
  PushFog();
  if (LowQuality()) SetBackground(live.HazeColor);
}

}  // namespace game
