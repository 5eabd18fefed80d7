/*
 * Runs the scene behind the gadget's screen: a model that turns on its stand, a number beside it,
 * and the sequences for entering, buying and leaving. GadgetsController holds the count and the
 * flare level and hands the look and clips of the model to GadgetController. Init must come first,
 * since it stores the state and the count that later calls read. A purchase only starts a
 * sequence; that sequence calls back by name to refresh the number and to finish an unlock.
 */
#include "runner/powers/gadgets/gadgets_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "progression/rewards/gadgets_manager.h"
#include "runner/powers/gadget_state.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/text/sprite_text_for_3d.h"

namespace game {

CLASS(GadgetEvents).Call("OnAnimationEnd", &GadgetEvents::OnAnimationEnd);
CLASS(GadgetController);
CLASS(GadgetsController);
BIND_MEMBERS(GadgetController).Call<&GadgetController::SetRimLightColor>("SetRimLightColor");
// The sequences find these methods by the strings, so a changed string must be changed in the
// sequences too.
BIND_MEMBERS(GadgetsController)
    .Call<&GadgetsController::ExitGadgetState>("ExitGadgetState")
    .Call<&GadgetsController::RefreshUi>("RefreshUi")
    .Call<&GadgetsController::UnlockEnd>("UnlockEnd");

// --- the model ---

void GadgetController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Animation", Animation)("RotationClip", RotationClip)("PurchaseClip", PurchaseClip)("Renderers", Renderers);
  f("GadgetEvents", gadgetEvents)("CurrencyRotation", CurrencyRotation);
  look.Describe(f);
}

void GadgetController::Init(bool isGadgetAvailable) {
  // The flag flips here: a gadget that is available gets the solid look, one that is not gets the
  // hologram.
  EnableHologramAndLights(!isGadgetAvailable);
  PlayRotateAnimation();
}

void GadgetController::EnableHologramAndLights(bool enable) {
  for (auto& renderer : Renderers) look.ShowOn(*renderer, enable);
  // Both lights are optional, so each is tested before its material is touched.
  for (auto& light : {look.HologramLight, look.HologramFlare}) {
    if (!light) continue;
    light->OwnMaterial()->SetColor("_MultColor0", look.LightColor(enable));
    light->OwnMaterial()->SetColor("_MultColor1", look.LightColor(enable));
  }
  // The flare keeps this faint alpha in either look; only its colour depends on the flag.
  if (look.HologramFlare) look.HologramFlare->OwnMaterial()->SetFloat("_AlphaMult", 0.2f);
}

void GadgetController::SetRimLightColor(engine::Color color) {
  for (auto& renderer : Renderers) renderer->OwnMaterial()->SetColor("_RimColor", color);
}

void GadgetController::PlayRotateAnimation() { Animation->Play(RotationClip->Name()); }

void GadgetController::PlayPurchaseAnimation() {
  // A new purchase can come while the clip of the last one still runs, so it is stopped before it
  // is faded in again.
  Animation->Stop(PurchaseClip->Name());
  Animation->CrossFade(PurchaseClip->Name(), 1);
  // Removing before adding keeps a single registration when a purchase interrupts the clip,
  // because the handler only takes itself off once a clip has ended.
  gadgetEvents->OnAnimationFinish.Remove(this, &GadgetController::OnPurchaseAnimationEnd);
  gadgetEvents->OnAnimationFinish.Add(this, &GadgetController::OnPurchaseAnimationEnd);
}

void GadgetController::OnPurchaseAnimationEnd() {
  // The event reports the end of a clip without saying which, so the handler leaves after one call
  // and later ends don't restart the turning.
  gadgetEvents->OnAnimationFinish.Remove(this, &GadgetController::OnPurchaseAnimationEnd);
  PlayRotateAnimation();
}

// --- the scene ---

void GadgetsController::Describe(engine::Fields& f) {
  SceneController::Describe(f);
  f("GadgetController", gadgetController)("SpriteTextFor3D", spriteTextFor3D)("IntroAnimation", IntroAnimation);
  f("GadgetBuyAnimation", GadgetBuyAnimation)("rootOffset", rootOffset);
}

void GadgetsController::Init(GadgetsManager& manager, const GadgetsStateData& data, GadgetState& state,
                             int numOfGadgets, bool introAnimation) {
  gadgetState = state;
  gadgetController->Init(manager.IsGadgetAvailable(GadgetType::JetBike));
  // This must be set before RefreshUi, which takes the number from the member and not from a
  // parameter.
  NumOfGadgets = numOfGadgets;
  RefreshUi();
  FlareShineLevel = FlareShineLevelMin;
  Node().SetPosition(data.RootPosition + rootOffset);
  // Without the intro the camera and the entry time stay as they were, so TimeInGadgetScreen goes
  // on counting from the last entry that had one.
  if (!introAnimation) return;
  StateCamera->Node().SetPosition(data.CameraPosition);
  StateCamera->Node().SetLocalEuler(data.CameraRotation);
  StateCamera->fieldOfView = data.CameraFov;
  // The sequence gets the same position, angles and field of view that the camera was just given,
  // so that its movement can start from there without a jump.
  IntroAnimation->SetVectorParameter("CameraStartPos", engine::Vec4(data.CameraPosition, 0));
  IntroAnimation->SetFloatParameter("CameraStartFov", data.CameraFov);
  IntroAnimation->SetVectorParameter("CameraStartRot", engine::Vec4(data.CameraRotation, 0));
  IntroAnimation->Play("Enter", false);
  TimeWhenEnterInGadgetsScreen = engine::Time::Seconds();
}

void GadgetsController::RefreshGadgetScreen(int numOfGadgets) {
  const HologramLook& look = gadgetController->look;
  sequencing::PloverSequence& show = *GadgetBuyAnimation;
  show.SetColorParameter("ColorLocked", look.HologramLightColorUnavailable);
  show.SetColorParameter("ColorUnlocked", look.HologramLightColorAvailable);
  show.SetColorParameter("RimColorLocked", look.RimColorUnavailable);
  show.SetColorParameter("RimColorUnlocked", look.RimColorAvailable);
  show.SetFloatParameter("FlareShineLevel", FlareShineLevel);
  // NumOfGadgets still holds the count from before the purchase. Going from 0 to 1 plays "Unlock",
  // while going from 1 to 2 plays "Buy".
  show.Play(numOfGadgets > 0 && NumOfGadgets == 0 ? "Unlock" : "Buy", false);
  // Only the stored count changes here. The number on the stand follows when the sequence calls
  // RefreshUi.
  NumOfGadgets = numOfGadgets;
  // The level was already sent above, so a purchase shows the value from before this step: 0.6 at
  // first, then 0.9, unless UnlockEnd has set it back in between.
  if (FlareShineLevel < FlareShineLevelMax) FlareShineLevel += 0.3f;
}

void GadgetsController::OnGadgetPurchased() { gadgetController->PlayPurchaseAnimation(); }
void GadgetsController::OnExit() { IntroAnimation->Play("Exit", false); }
void GadgetsController::ExitGadgetState() { gadgetState->ExitGadgetState(); }
void GadgetsController::RefreshUi() { spriteTextFor3D->SetText(NumOfGadgets); }

// Turns the model solid once the unlock sequence has run and takes the flare back to its minimum,
// so the rise over repeated purchases begins after the unlock.
void GadgetsController::UnlockEnd() {
  gadgetController->EnableHologramAndLights(false);
  FlareShineLevel = FlareShineLevelMin;
}

float GadgetsController::TimeInGadgetScreen() const {
  // The difference is taken in double and narrowed afterwards, so a long session doesn't cost the
  // result its precision.
  return float(engine::Time::Seconds() - TimeWhenEnterInGadgetsScreen);
}

}  // namespace game
