/*
 * Sets shader keywords and properties on a material handed in by reference, and deletes the folder
 * of cached meshes. The functions keep no state: what they set stays on the material until another
 * call changes it, so the switch to the builder's look and the switch back are separate calls. The
 * combined switch goes through the two single ones for bending and dirt projection.
 */
#include "home/builder/builder_helper.h"

#include <filesystem>

#include "engine/drawing/material.h"
#include "engine/storage/files.h"

namespace game {

using engine::Material;

namespace {

const engine::ShaderName kBuilderEnabled = "_BUILDER_ON";
const engine::ShaderName kIgnoreFog = "_IGNOREFOG_ON";
const engine::ShaderName kCurvedBuilder = "_CURVED_BUILDER";
const engine::ShaderName kCurvedRunner = "_CURVED_RUNNER";
const engine::ShaderName kCurvedNone = "_CURVED_NONE";
const engine::ShaderName kTriPlanar = "_DIRT_TRIPLANAR";
const engine::ShaderName kDirtColor = "_DirtColor";  // its alpha is the amount of dirt
const engine::ShaderName kDirtContrast = "_DirtContrast";
const engine::ShaderName kShineColor = "_ShineColor";
const engine::ShaderName kReflectionColor = "_ReflectionColor";
const engine::ShaderName kReflectionTiling = "_ReflectionTex_ST";

}  // namespace

std::string BuilderConstants::MeshesCacheFolder() { return engine::AppFolders().persistent + "/BuilderMeshes"; }

void BuilderHelper::SetBuilderEnabledKeyword(Material& material, bool enabled) {
  material.SetKeyword(kBuilderEnabled, enabled);
}

void BuilderHelper::SetIgnoreFogKeyword(Material& material, bool enabled) { material.SetKeyword(kIgnoreFog, enabled); }

// Of the two bends exactly one is on afterwards, and the flat variant is off either way: with
// builder false the runner's bend is on, not none.
void BuilderHelper::ToggleBuilderRunnerCurved(Material& material, bool builder) {
  material.SetKeyword(kCurvedBuilder, builder);
  material.SetKeyword(kCurvedRunner, !builder);
  material.SetKeyword(kCurvedNone, false);
}

// Writes only on a change, so repeated calls leave the material untouched.
void BuilderHelper::SetTriPlanarKeyword(Material& material, bool enabled) {
  if (material.Keyword(kTriPlanar) != enabled) material.SetKeyword(kTriPlanar, enabled);
}

// False doesn't merely switch off: it puts the runner's bend in place of the builder's.
void BuilderHelper::SetBuilderCurvedTriplanarMaterialKeywordsEnabled(Material& material, bool enabled) {
  ToggleBuilderRunnerCurved(material, enabled);
  SetTriPlanarKeyword(material, enabled);
}

void BuilderHelper::GetMaterialDirtValues(const Material& material, engine::Color& dirtColor, float& dirtContrast) {
  dirtColor = material.GetColor(kDirtColor);
  dirtContrast = material.Float(kDirtContrast);
}

// Each property is checked by itself, so a material with only one of them still gets that one. The
// colour is read back first because only its alpha is replaced; red, green and blue stay.
void BuilderHelper::TrySetDirtValuesToMaterial(Material& material, float dirtAlpha, float dirtContrast) {
  if (material.Has(kDirtColor)) {
    engine::Color dirt = material.GetColor(kDirtColor);
    dirt.a = dirtAlpha;
    material.SetColor(kDirtColor, dirt);
  }
  if (material.Has(kDirtContrast)) material.SetFloat(kDirtContrast, dirtContrast);
}

void BuilderHelper::SetShineValuesToMaterial(Material& material, engine::Color color) {
  material.SetColor(kShineColor, color);
}

void BuilderHelper::SetReflectionValuesToMaterial(Material& material, engine::Color color, engine::Vec4 tilingOffset) {
  material.SetColor(kReflectionColor, color);
  material.SetVector(kReflectionTiling, tilingOffset);
}

void BuilderHelper::TryDeleteCachedBuilderMeshes() {
  // With an error code the call reports file system failures there instead of throwing, and a
  // folder that doesn't exist is no error.
  std::error_code ignored;  // what stays is written over or refused when it is read
  std::filesystem::remove_all(BuilderConstants::MeshesCacheFolder(), ignored);
}

}  // namespace game
