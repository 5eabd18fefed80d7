/*
 * Lets the clips of a raccoon model drive the effects of the props it holds. While props are being
 * made, JointFor gives the node each one hangs on; SetProps then takes them over and prepares
 * their effects. After that, calls arriving by name go through ForEachEffect to the props whose
 * effect is enabled.
 */
#include "home/gallery_builder/raccoon_builder_controller.h"

#include "engine/clips/clip_animation.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "runner/character/base_animation_events.h"

namespace game {

using Effect = BuilderPropEffectController;

CLASS(RaccoonTypeData);
CLASS(RaccoonBuilderController)
    .MustBind()
    .Call("PlayPropEffect", &RaccoonBuilderController::PlayPropEffect)
    .Call("PlayPropEffectSequence", &RaccoonBuilderController::PlayPropEffectSequence)
    .Call("StopPropEffect", &RaccoonBuilderController::StopPropEffect)
    .Call("FreezeRotation", &RaccoonBuilderController::FreezeRotation)
    .Call("UnFreezeRotation", &RaccoonBuilderController::UnFreezeRotation);

void RaccoonTypeData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("Type", Type)("PrefabLOD0", PrefabLOD0)("PrefabLOD1", PrefabLOD1);
}

void RaccoonBuilderController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BaseAnimationEvents", baseAnimationEvents)("RaccoonAnimation", RaccoonAnimation)("GeoObject", GeoObject);
  f.Optional("RaccoonShadow", RaccoonShadow)("Renderers", Renderers);
  f("CharacterRootJoint", CharacterRootJoint)("CharacterAddonJoint", CharacterAddonJoint);
}

void RaccoonBuilderController::SetProps(std::vector<engine::Ref<RaccoonPropController>> props,
                                        const BuilderPerformanceSettings& settings) {
  // The former list is replaced as a whole. No entry may be null, since this loop and
  // ForEachEffect follow them without a test.
  RaccoonProps = std::move(props);
  for (const auto& prop : RaccoonProps) prop->InitPropEffect(Node(), settings);
}

engine::SceneObject& RaccoonBuilderController::JointFor(PropHandleType handle) const {
  if (handle == PropHandleType::CharacterRootJoint) return *CharacterRootJoint;
  if (handle == PropHandleType::CharacterAddonJoint) return *CharacterAddonJoint;
  // A handle type without a joint throws, so a new enum value needs its own line above.
  throw ArgumentError(engine::Format("Handle type {0} not handled in switch statement", engine::NameOf(handle)));
}

void RaccoonBuilderController::ToggleShadow(bool enable) {
  if (RaccoonShadow) RaccoonShadow->SetActive(enable);
}

void RaccoonBuilderController::SetBoundsForIntroAnimation() {
  for (const auto& renderer : Renderers) {
    std::string name = renderer->Name();
    // Lowering a copy of the name makes the test ignore case: "Body_Main" becomes "body_main" and
    // keeps its bounds, while "Tail" has its centre set to -0.6 in y.
    for (char& letter : name) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    if (name.find("body") == name.npos) renderer->localBounds.center.y = -0.6f;
  }
}

template <class Call>
void RaccoonBuilderController::ForEachEffect(Call call) const {
  for (const auto& prop : RaccoonProps) {
    // The effect is asked for anew on each call, and a prop that has none enabled is passed over.
    if (Effect* effect = prop->EnabledEffect()) std::invoke(call, *effect);
  }
}

void RaccoonBuilderController::PlayPropEffect() { ForEachEffect(&Effect::PlayPropEffect); }
void RaccoonBuilderController::StopPropEffect() { ForEachEffect(&Effect::StopPropEffect); }
void RaccoonBuilderController::FreezeRotation() { ForEachEffect(&Effect::FreezeRotation); }
void RaccoonBuilderController::UnFreezeRotation() { ForEachEffect(&Effect::UnFreezeRotation); }

void RaccoonBuilderController::PlayPropEffectSequence(const std::string& bookmark) {
  // A lambda carries the bookmark along. Capturing it by reference is enough, because
  // ForEachEffect has finished with the lambda when it returns.
  ForEachEffect([&](Effect& effect) { effect.PlayPropEffectSequence(bookmark); });
}

}  // namespace game
