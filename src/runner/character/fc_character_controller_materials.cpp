// How a hero's model is drawn: glowing, over tunnels, as a hologram, with a shadow. Each of its renderers has a
// material of its own, so nothing here reaches another model.
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/time.h"
#include "home/builder/builder_helper.h"
#include "runner/character/character_figure.h"
#include "runner/character/fc_character_controller.h"
#include "runner/effects/performance_manager.h"

namespace game {

using engine::Material;
using engine::Renderer;
using engine::ShaderName;

namespace {

// Keyword and property names are kept as constants, so every place that touches the hologram, glow
// or shadow means the same one.
const ShaderName kHologram("_HOLOGRAM_ON"), kGlow("_GLOW_ON"), kShadowOffset("_ShadowOffset"), kShadowFade("_Fade");
const ShaderName kAllParts("_ItemALL");
// One float of the shader for each skin part. SetLockedPartsHologramToValue and ShowOnlySkinPart
// write the whole table each time, so no part keeps a value from an earlier call. A new part needs
// its row here, or neither of them reaches it.
const std::pair<SkinPartType, ShaderName> kParts[] = {
    {SkinPartType::FaceAddon, "_ItemR"}, {SkinPartType::UpperBody, "_ItemG"},  {SkinPartType::LowerBody, "_ItemB"},
    {SkinPartType::HeadAddon, "_Item1"}, {SkinPartType::BackAddon, "_Item2"},  {SkinPartType::HandsAddon, "_Item3"},
    {SkinPartType::FeetAddon, "_Item4"}, {SkinPartType::SpecialItem, "_Item5"}};
constexpr int kOpaque = 2000, kTransparent = 3000, kOverTunnel = 3009;  // render queues
constexpr float kFaintFace = 0.4f;                                      // behind a face's add-on that is shown alone

// The renderer's own, since InitRenderers. Asking for own materials again would copy the shadow's too.
Material& MaterialOf(Renderer& renderer) { return *renderer.SharedMaterial(); }

}  // namespace

// Has to run before the rest: the loops below find only the renderers added here, and MaterialOf
// counts on their materials being their own by then.
void FCCharacterController::InitRenderers() {
  for (auto& renderer : {EyeRendererL, EyeRendererR, BodyRenderer, HeadRenderer, GearBodyRenderer})
    RendererMaterialPairs.Add(renderer.Get());
  for (auto& renderer : GearHeadRenderers) RendererMaterialPairs.Add(renderer.Get());
  RendererMaterialPairs.Add(SpecialItemRenderer.Get());
}

// The eyes are left out, for ShowOnlySkinPart treats them apart. Empty references are dropped, so
// a caller may dereference each entry.
std::vector<engine::Ref<Renderer>> FCCharacterController::AllRenderers() const {
  std::vector<Ref<Renderer>> all = {HeadRenderer, BodyRenderer, GearBodyRenderer};
  all.insert(all.end(), GearHeadRenderers.begin(), GearHeadRenderers.end());
  all.push_back(SpecialItemRenderer);
  std::erase_if(all, [](auto& renderer) { return !renderer; });
  return all;
}

// Those of body, head and all gear; not that of the special item.
template <class F>
void FCCharacterController::ForEachSkinMaterial(bool withEyes, F&& change) {
  for (const MaterialValues& pair : RendererMaterialPairs) {
    // Eyes have no part of their own in kParts, so a caller that writes part values passes false
    // for them.
    const bool isEye = pair.renderer == EyeRendererL || pair.renderer == EyeRendererR;
    if (pair.renderer != SpecialItemRenderer && (withEyes || !isEye)) change(*pair.Material);
  }
}

void FCCharacterController::EnableGlow(bool on) {
  // Goes through the pairs directly, so the special item glows too, which ForEachSkinMaterial
  // would skip.
  for (const MaterialValues& pair : RendererMaterialPairs) pair.Material->SetKeyword(kGlow, on);
}

// Over a tunnel everything goes to 3009, glass included. Otherwise the loop puts all at 2000, and
// only then is the glass raised to 3000; the other way round the loop would make it opaque again.
void FCCharacterController::ChangeMaterialRenderQueue(bool overTunnel) {
  for (const MaterialValues& pair : RendererMaterialPairs)
    pair.Material->SetRenderQueue(overTunnel ? kOverTunnel : kOpaque);
  // The second gear on a head is glass.
  if (!overTunnel && GearHeadRenderers.size() > 1) MaterialOf(*GearHeadRenderers[1]).SetRenderQueue(kTransparent);
}

void FCCharacterController::ToggleBuilderMaterials(bool on) {
  // The two keywords are opposites: with on true the builder's is set and the fog one cleared,
  // with false the reverse.
  ForEachSkinMaterial(true, [on](Material& material) {
    BuilderHelper::SetBuilderEnabledKeyword(material, on);
    BuilderHelper::SetIgnoreFogKeyword(material, !on);
  });
}

// --- the hologram ---

void FCCharacterController::ChangeToHologramMaterials() {
  ForEachSkinMaterial(true, [](Material& material) { material.SetKeyword(kHologram, true); });
}

void FCCharacterController::ChangeToNormalMaterials() {
  ForEachSkinMaterial(true, [](Material& material) { material.SetKeyword(kHologram, false); });
  // Without this AnimateLockedSkinParts would go on writing part values to materials that no
  // longer show the hologram.
  CanAnimateLockedSkinParts = false;
}

void FCCharacterController::DisableHologram(Renderer& renderer) { MaterialOf(renderer).SetKeyword(kHologram, false); }

// The argument holds the flags of the parts that he owns, not of those to lock. It is kept, since
// the animation reads it again on each step.
void FCCharacterController::LockParts(int ownedParts) {
  CurrentSkinPartTypes = ownedParts;
  UpdateHologramBasedOnUnlockedSkinParts();
}

// Switches the hologram on everywhere first, so a call after a change of the owned parts starts
// afresh. Only an owned HeadAddon takes the keyword away, from head and eyes. Other owned parts
// keep the keyword, and SetLockedPartsHologramToValue gives them 0 instead.
void FCCharacterController::UpdateHologramBasedOnUnlockedSkinParts() {
  ChangeToHologramMaterials();
  if (!HasFlag(CurrentSkinPartTypes, SkinPartType::HeadAddon)) return;
  for (auto& renderer : {EyeRendererR, EyeRendererL, HeadRenderer})
    if (renderer) DisableHologram(*renderer);
}

void FCCharacterController::FullyLockCharacter() {
  // Makes AnimateLockedSkinParts return at once; its next step would otherwise set the value
  // written below back to 0.
  Locked = true;
  ForEachSkinMaterial(true, [](Material& material) { material.SetFloat(kAllParts, 1); });
}

// The first value is the place within the current curve, from 0 to 1. Starting at 0.5 with a speed
// of 2 leaves a quarter of a second until the curves change over. Which curve is running stays as
// it was.
void FCCharacterController::SetHologramAnimationParameters(float lerp, float intensity, float speed,
                                                           const engine::Curve& up, const engine::Curve& down) {
  LerpForHologramAnimation = lerp;
  HologramAnimationIntensity = intensity;
  HologramAnimationSpeed = speed;
  HologramAnimationCurveUp = up;
  HologramAnimationCurveDown = down;
}

// Plays two curves in turn, each lasting 1 / speed seconds, so half a second at a speed of 2. It
// moves on only when called, by the time of one frame.
void FCCharacterController::AnimateLockedSkinParts() {
  if (Locked || !CanAnimateLockedSkinParts) return;
  LerpForHologramAnimation += engine::Time::Delta() * HologramAnimationSpeed;
  // The last step mostly overshoots: 0.95 + 0.1 gives 1.05, is evaluated at 1, and the next curve
  // starts from 0, not from 0.05. So each curve shows its end value once.
  const float done = engine::Clamp01(LerpForHologramAnimation);
  const engine::Curve& curve = AnimationDown ? HologramAnimationCurveUp : HologramAnimationCurveDown;
  SetLockedPartsHologramToValue(curve.Evaluate(done) * HologramAnimationIntensity);
  if (done < 1) return;
  LerpForHologramAnimation = 0;
  AnimationDown = !AnimationDown;
}

// Every mesh gets all parts' values: its corners say to which part they belong.
void FCCharacterController::SetLockedPartsHologramToValue(float value) {
  // Clears the value for all parts, on the eyes too, so that only the values of single parts count
  // from here on.
  ForEachSkinMaterial(true, [](Material& material) { material.SetFloat(kAllParts, 0); });
  ForEachSkinMaterial(false, [&](Material& material) {
    // An owned part gets 0, a locked one the value. If he owns UpperBody and HeadAddon and the
    // value is 0.6, _ItemG and _Item1 become 0 and the other six 0.6.
    for (auto& [part, name] : kParts) material.SetFloat(name, HasFlag(CurrentSkinPartTypes, part) ? 0 : value);
  });
}

void FCCharacterController::ShowOnlySkinPart(SkinPartType shown, engine::Shader& maskShader) {
  const bool face = shown == SkinPartType::FaceAddon;
  for (auto& renderer : AllRenderers()) {
    Material& material = MaterialOf(*renderer);
    // The special item's renderer takes part only when that item is the one shown. For UpperBody,
    // _ItemG is 1 on body, head and gear, while the special item has 0 throughout.
    const bool takesPart = renderer != SpecialItemRenderer || shown == SkinPartType::SpecialItem;
    material.SetShader(maskShader);
    // For a face the head stays visible at 0.4 behind its add-on; without it the add-on would
    // float alone.
    material.SetFloat(kAllParts, face && renderer == HeadRenderer ? kFaintFace : 0);
    for (auto& [part, name] : kParts) material.SetFloat(name, takesPart && part == shown ? 1 : 0);
  }
  // Eyes belong to the faint face, so they are switched off for any other part. They are switched
  // on again here too, since an earlier call may have hidden them.
  for (auto& eye : {EyeRendererL, EyeRendererR}) {
    if (!eye) continue;
    eye->SetEnabled(face);
    if (!face) continue;
    MaterialOf(*eye).SetShader(maskShader);
    MaterialOf(*eye).SetFloat(kAllParts, kFaintFace);
  }
}

// --- the shadow ---

void FCCharacterController::EnableCustomShadow(Quality quality, Material* material, bool force) {
  // An undefined quality counts as good enough, so the shadow is on until a lower one is known.
  const bool on = quality >= Quality::High || quality == Quality::Undefined;
  // Force is for a caller that brings another material while the shadow is on already; without it
  // the call would end here.
  if (on == IsShadowEnabled && !force) return;
  SetShadowMaterial(!on ? nullptr : material ? material : ShadowMaterial.Get());
}

void FCCharacterController::DisableShadow() { SetShadowMaterial(nullptr); }

// Replaces each renderer's list with its own material and at most one for the shadow. Nothing is
// appended to the old list, so repeated calls don't stack shadows, and null takes the shadow away.
void FCCharacterController::SetShadowMaterial(Material* material) {
  for (auto& renderer : ShadowRenderers) {
    std::vector<Ref<Material>> materials = {renderer->SharedMaterial()};
    if (material) materials.emplace_back(material);
    renderer->SetSharedMaterials(std::move(materials));
  }
  // EnableCustomShadow compares with this flag and SetShadowValues obeys it, so the materials
  // should be changed only through this method.
  IsShadowEnabled = material != nullptr;
}

void FCCharacterController::SetShadowValues(float groundHeight, float distance) {
  // The round shadow shows where the other doesn't: without any, a jump can't be judged.
  figure->SetRoundShadow(groundHeight, IsShadowEnabled ? engine::Clamp01(distance) : 1);
  // The round shadow has to be set before this return, as it is the only one left when the other
  // is off.
  if (!IsShadowEnabled) return;
  ShadowMaterial->SetFloat(kShadowOffset, groundHeight);
  // The two shadows cross over with height: at a distance of 0.3 the round one gets 0.3 and this
  // one 0.7. With no ground below there is nothing to cast it on.
  ShadowMaterial->SetFloat(kShadowFade, figure->HasGround() ? 1 - distance : 0);
}

}  // namespace game
