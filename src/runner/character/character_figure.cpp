/*
 * Lets what is seen of a hero follow his model smoothly, and turns values that clips leave in node
 * positions into shadow and flash. Init gathers the materials that ShowFlash writes, so a flash
 * needs it first. Glide measures from the model's present place and so belongs after the move;
 * Reset forgets where he was seen.
 */
#include "runner/character/character_figure.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "runner/character/add_ons/material_values.h"

namespace game {

using engine::Vec3;

CLASS(CharacterFigure).MustBind();

namespace {

const engine::ShaderName kFlash("_FlashMult"), kFade("_Fade");
constexpr float kOverGround = 0.03f;
constexpr float kHalfSizeAt = 2.5f;  // the height at which the round shadow has half its size

}  // namespace

void CharacterFigure::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("GlideJoint", GlideJoint)("CameraRig", CameraRig)("RootJoint", RootJoint)("Flash", Flash)("NoShadow", NoShadow);
  f("RoundShadow", RoundShadow)("GlideRate", GlideRate)("CameraReach", CameraReach);
}

void CharacterFigure::Init(const RendererMaterialTable& renderers) {
  for (const MaterialValues& pair : renderers) {
    pair.Material->SetFloat(kFlash, 0);  // so that the first hit takes no memory
    materials_.push_back(pair.Material);
  }
}

void CharacterFigure::Reset() {
  seenX_.reset();
  GlideJoint->SetLocalPosition(Vec3(0));
  CameraRig->SetLocalPosition(Vec3(0));
  NoShadow->SetLocalPosition(Vec3(0));  // a clip that is cut short can't give it back
  RoundShadow->Node().SetLocalPose({0, kOverGround, 0}, engine::kNoRotation, Vec3(1));
}

void CharacterFigure::Glide(float deltaTime) {
  const float x = Node().Position().x;
  // Without a seen place he starts at x, with no offset. At a rate of 19 a step of 1/60 s covers
  // about 27% of the way that is left.
  seenX_ = engine::Lerp(seenX_.value_or(x), x, 1 - std::exp(-GlideRate * deltaTime));
  GlideJoint->SetLocalPosition({*seenX_ - x, 0, 0});
  // Both offsets are relative to the model: seen at 1.2, model at 2, reach 0.9 gives the rig 0.9 -
  // 2 = -1.1.
  CameraRig->SetLocalPosition({std::clamp(*seenX_, -CameraReach, CameraReach) - x, 0, 0});
}

bool CharacterFigure::HasGround() const { return NoShadow->LocalPosition().x < 0.5f; }

void CharacterFigure::SetRoundShadow(float groundHeight, float strength) {
  RoundShadow->SetEnabled(strength > 0 && HasGround());
  const Vec3 root = RootJoint->Position();
  // 1.25 above the ground gives 0.75; from 2.5 upwards it stays 0.5.
  const float size = 1 - 0.5f * engine::Clamp01((root.y - groundHeight) / kHalfSizeAt);
  RoundShadow->Node().SetPosition({root.x, groundHeight + kOverGround, root.z});
  RoundShadow->Node().SetLocalScale({size, 1, size});
  shadowValues_.SetFloat(kFade, strength);
  RoundShadow->SetValues(shadowValues_);
}

void CharacterFigure::ShowFlash() {
  const float flash = Flash->LocalPosition().x;
  // The materials are written only when the value changes; flash_ starts at the 0 that Init wrote.
  if (std::exchange(flash_, flash) == flash) return;
  for (auto& material : materials_) material->SetFloat(kFlash, flash);
}

}  // namespace game
