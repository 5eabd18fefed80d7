/*
 * Takes the show of a timed boost through three states. StartEffect shows the objects and plays
 * each sequence from "Start", OnUpdate plays the warning once when little time is left, and
 * DisableEffect plays the ends and counts them. OnSequenceEnd counts down again and hides the
 * objects with the last one. The glow runs beside this on its own clock and writes global shader
 * values, which all controllers share.
 */
#include "runner/effects/effect_controller.h"

#include "engine/drawing/shader_values.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(EffectController);
CLASS(MagnetEffectController);

using engine::ShaderGlobals;

namespace {
constexpr const char *kStart = "Start", *kEnd = "End";

struct GlowNames {
  engine::ShaderName x{"_GlobalGlowParametersX"}, y{"_GlobalGlowParametersY"};
  engine::ShaderName colors[3] = {"_GlowColor0", "_GlowColor1", "_GlowColor2"};
};
// Built at the first call and not at program start; later calls get the same names.
const GlowNames& Names() {
  static const GlowNames names;
  return names;
}
void SetGlow(float x, float y) {
  ShaderGlobals::SetFloat(Names().x, x);
  ShaderGlobals::SetFloat(Names().y, y);
}
}  // namespace

void ShaderConfiguration::Describe(engine::Fields& f) {
  f("GlowColorOne", GlowColorOne)("GlowColorTwo", GlowColorTwo)("GlowColorThree", GlowColorThree);
  f("GlowCurveX", GlowCurveX)("GlowCurveY", GlowCurveY);
}

void EffectController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ShaderConfiguration", shaderConfiguration)("Objects", Objects)("Sequences", Sequences);
  f("ExpireSequence", ExpireSequence)("ExpireOffsetFromEnd", ExpireOffsetFromEnd)("ExtraRootEffect", ExtraRootEffect);
}

void EffectController::Init() {
  for (auto& sequence : Sequences) sequence->e_OnEndDelegate.Add(this, &EffectController::OnSequenceEnd);
  // The first DisableEffect plays the ends too; the second, immediate one cuts them off and leaves
  // everything hidden.
  StartEffect();  // what takes memory at its first use does it now, not in the run
  DisableEffect(false);
  DisableEffect(true);
}

void EffectController::StartEffect() {
  if (ExpireSequence) ExpireSequence->Stop();
  state_ = State::Start;
  ShowObjects(true);
  for (auto& sequence : Sequences) sequence->Play(kStart, false);
}

void EffectController::OnUpdate(float timeLeft) {
  // With an offset of 1, a timeLeft of 1 does nothing yet and 0.98 starts the warning. The new
  // state keeps it from starting again in the next frame.
  if (state_ != State::Start || !ExpireSequence || timeLeft >= ExpireOffsetFromEnd) return;
  ExpireSequence->Play(true, false);
  state_ = State::Expiring;
}

void EffectController::DisableEffect(bool immediate) {
  if (std::exchange(state_, State::Stop) == State::Stop && !immediate) return;  // or its end would be heard again
  // A restart during an end can leave a count behind, since OnSequenceEnd counts in Stop alone.
  ending_ = 0;
  if (ExpireSequence) ExpireSequence->Stop();
  for (auto& sequence : Sequences) {
    if (immediate || !sequence->BookmarkExists(kEnd)) {
      sequence->Stop();  // nobody sees it go on
      continue;
    }
    sequence->Play(kEnd, false);
    if (sequence->Playing()) ++ending_;  // not on a hidden hero
  }
  // With two ends playing, ending_ is 2 and the objects stay until the second is over.
  if (!ending_) ShowObjects(false);
  ResetShaderParameters();
}

void EffectController::OnSequenceEnd(sequencing::PloverSequence&) {
  // A sequence that finishes while the boost still lasts must not hide anything. ending_ is tested
  // before it is lowered, so it can't fall below zero.
  if (state_ == State::Stop && ending_ && !--ending_) ShowObjects(false);
}

void EffectController::ShowObjects(bool show) {
  for (auto& object : Objects) object->SetActive(show);
}

void EffectController::HideExtraParts() {
  if (ExtraRootEffect) ExtraRootEffect->SetActive(false);
}

void EffectController::ShowExtraEffect() {
  HideExtraParts();
  if (ExtraRootEffect) ExtraRootEffect->SetActive(true);
}

// --- the glow ---

void EffectController::SetShaderColors() const {
  ShaderGlobals::SetColor(Names().colors[0], shaderConfiguration.GlowColorOne);
  ShaderGlobals::SetColor(Names().colors[1], shaderConfiguration.GlowColorTwo);
  ShaderGlobals::SetColor(Names().colors[2], shaderConfiguration.GlowColorThree);
}

void EffectController::SetShaderParameters() {
  glowTime_ = 0;
  glowing_ = true;
}

void EffectController::UpdateShaderAnimation(float delta) {
  if (!glowing_) return;
  const engine::Curve &x = shaderConfiguration.GlowCurveX, &y = shaderConfiguration.GlowCurveY;
  glowTime_ += delta;
  // The longer curve decides: with 0.5 and 0.8 seconds the glow runs until 0.8.
  if (glowTime_ >= std::max(x.Duration(), y.Duration())) {
    glowing_ = false;
    ResetShaderParameters();
  }
  SetGlow(x.Evaluate(glowTime_), y.Evaluate(glowTime_));
}

void EffectController::ResetShaderParameters() {
  SetGlow(0, 0);
  for (engine::ShaderName color : Names().colors) ShaderGlobals::SetColor(color, {0, 0, 0, 0});
}

// --- the magnet ---

void MagnetEffectController::StartEffect(bool isPickup) {
  // Set before StartEffect plays "Start", so that the sequences begin with the right value.
  for (auto& sequence : Sequences) sequence->SetBoolParameter("IsPickup", isPickup);
  StartEffect();
}

}  // namespace game
