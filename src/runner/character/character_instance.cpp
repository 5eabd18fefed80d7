/*
 * Builds one playable hero from a skin and keeps his parts in step. The protected constructor
 * makes the state machine, its event relay and the animation controller; Load then adds the model
 * and connects it to them. The skate variants stop before Load, so the methods that they share
 * with a full hero check for a model, while those for effects, kite and gadget colours need one.
 * Each frame goes through OnUpdate to the controller and the relay, and through OnLateUpdate to
 * the model.
 */
#include "runner/character/character_instance.h"

#include "animation/animation_state_machine.h"
#include "characters/skins/character_avatar_manager.h"
#include "characters/skins/character_customizations.h"
#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/character/add_ons/character_add_ons_controller.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/track/triggers/kite_controller.h"
#include "shell/main.h"

namespace game {

// Load runs after the delegated constructor, for it uses the machine, the events and the
// controller made there.
CharacterInstance::CharacterInstance(CharacterSkinGroup& skin, CharacterManager& manager)
    : CharacterInstance(skin, manager, "Default") {
  Load();
}

CharacterInstance::CharacterInstance(CharacterSkinGroup& skin, CharacterManager& manager,
                                     const std::string& animationSet)
    : mainCharacterAnimationController(std::make_unique<MainCharacterAnimationController>()),
      skinData(skin),
      CharacterType(skin.CharacterType),
      characterManager(manager) {
  engine::SceneObject& node = engine::Instantiate(*skin.AnimationStateMachine, &Main::Instance().Node(), true);
  node.SetName(animationSet + "ASM");
  AnimationStateMachine& machine = *node.Get<AnimationStateMachine>();
  animationStateMachine = machine;
  // The relay sits on the same node as the machine, so Destroy has only two nodes to end: this one
  // and the model's.
  characterAnimationEvents = node.Get<CharacterAnimationEvents>();
  // The set is chosen before the preload below, which loads the clips of the current index.
  machine.CurrentAnimationSetIndex = machine.FindAnimationSetIndex(animationSet);
  machine.UpdateTime = machine.UpdateIfPaused = false;
  AnimationClipTable clips;  // the machine keeps them itself; this call gives him those that are his alone
  AnimationStateMachineHelper::PreloadAllGameStateAnimationsBySetsName(
      machine, clips, machine.CurrentAnimationSetIndex,
      &manager.characterAnimaCustomizations->GetAnimaDicByCharacterId(skin.Id));
  mainCharacterAnimationController->Init(machine, *characterAnimationEvents, CharacterType);
}

SkateCharacterInstance::SkateCharacterInstance(CharacterSkinGroup& skin, CharacterManager& manager)
    : CharacterInstance(skin, manager, "SkateCharacter") {
  characterAnimationEvents->AudioEnabled = false;
  // The target comes from the selected hero's model, so somebody with a model must be selected
  // before this is built. The hero's own machine keeps its target, since this one is a separate
  // copy.
  animationStateMachine->SetTargetAnimation(manager.SelectedCharacter->characterController->nullSkateAnimation.Get());
}

// Stands here because the unique_ptr needs the whole type of the animation controller to delete
// it, and the header only declares that.
CharacterInstance::~CharacterInstance() = default;

void CharacterInstance::Load() {
  const FCCharacterController* prefab = skinData->GetCharacter();
  Assert::NotNull(prefab, "prefab", "The character {0} has no model", skinData->Id);
  const CharacterCustomizations& shared = *characterManager->characterCustomizations;
  FCCharacterController& model = FCCharacterController::Load(*prefab);
  // Must be set before AttachToMain, which does nothing while there is no model.
  characterController = model;
  model.SetHologramAnimationParameters(shared.LerpForHologramAnimation, shared.HologramAnimationIntensity,
                                       shared.HologramAnimationSpeed, shared.HologramAnimationCurveUp,
                                       shared.HologramAnimationCurveDown);
  model.Node().SetName(skinData->Id);
  AttachToMain();
  model.SetCharacterActive(true);
  // The machine was made without a target; from here on it animates this model.
  animationStateMachine->SetTargetAnimation(model.Animation.Get());
  characterAnimationEvents->CharacterAudioIndex = int(CharacterType);
  characterAnimationEvents->OnAwake();
  model.OnAwake();
  if (auto& performance = Main::Instance().performanceManager) {
    // The event tells of later changes only, so the quality that holds now is applied by hand in
    // the next step. Without a performance manager the model keeps the shadow setting it came
    // with.
    performance->OnDeviceQualityChanged.Add(&model, &FCCharacterController::EnableShadow);
    model.EnableShadow(performance->DeviceQuality);
  }
  // The add-ons controller hangs on the animation controller, so it exists already, but it can be
  // set up only now that there is a model node to give it.
  AddOns().Init(model.Node());
  characterAvatarManager = model.Get<CharacterAvatarManager>();
  mainCharacterAnimationController->SetDefaultIdleAnimationPicker();
}

void CharacterInstance::AttachToMain() {
  // A skate has no model, and then there is nothing to attach. Deactivation hangs a model under
  // the manager's node; this call brings it back under Main.
  if (characterController) characterController->Node().SetParent(&Main::Instance().Node());
}

void CharacterInstance::Reset() {
  mainCharacterAnimationController->Reset();
  AddOns().Reset();
  // The figure is reset too, so that he doesn't glide in from the lane in which his last run
  // ended.
  if (characterController) characterController->figure->Reset();
}

void CharacterInstance::Destroy() {
  // The add-ons go first, while the model they were set up with is still there. The controller
  // itself lives on until the instance is deleted.
  AddOns().DestroyAddOns();
  if (animationStateMachine) engine::Destroy(&animationStateMachine->Node());
  if (characterController) engine::Destroy(&characterController->Node());
}

void CharacterInstance::OnUpdate(float deltaTime) {
  mainCharacterAnimationController->OnUpdate(deltaTime);
  characterAnimationEvents->OnUpdate();
}

void CharacterInstance::OnLateUpdate() {
  if (characterController) characterController->OnLateUpdate();
}

CharacterAddOnsController& CharacterInstance::AddOns() const {
  // Goes through the animation controller, which each constructor makes, so this works for skates
  // as well.
  return *mainCharacterAnimationController->CharacterAddonsController;
}

// --- what he carries ---

void CharacterInstance::InstantiateRunnerEffects() {
  const CharacterCustomizations& templates = *characterManager->characterCustomizations;
  FCCharacterController& model = *characterController;
  // The model is moved to the origin, unturned, and is not put back: whoever wants him elsewhere
  // places him after this call.
  model.Node().SetPosition(engine::Vec3(0));
  model.Node().SetRotation(engine::kNoRotation);
  model.InstantiateMagnet(*templates.MagnetReference);
  model.InstantiateShield(*templates.ShieldReference);
  model.InstantiatePower(*templates.PowerReference);
  model.InstantiateCoinPickup(*templates.CoinPickupReference);
  model.InstantiateDoubleCoins(*templates.DoubleCoinReference);
  model.InstantiateVertigo(*templates.VertigoReference);
  model.InstantiateSmack(*templates.SmackReference);
  model.InstantiateFloorFallSmoke(*templates.FloorFallSmokeReference);
  model.InstantiateHitSmoke(*templates.HitSmokeReference);
  model.InstantiateRopeSparks(*templates.RopeSparksReference);
  model.InstantiateWaterSplash(*templates.WaterSplashReference);
  model.InstantiateCheckpointHit(*templates.CheckpointHitReference, CharacterType);
  model.InstantiateSaveMeCharge(*templates.SaveMeChargeReference, CharacterType);
  model.InstantiateKite(*templates.KiteReference);
  // Unlike the shared templates around it, the superpower is looked up by the type of the hero.
  model.InstantiateSuperpower(*templates.GetSkinGroupByType(CharacterType).SuperpowerReference);
  model.InstantiateFireworks(*templates.FireworksReference);
  model.InstantiateSnowball(*templates.SnowballReference);  // now, for a run's step takes no memory
}

void CharacterInstance::InstantiateKiteBuilder() {
  characterController->InstantiateKite(*characterManager->characterCustomizations->KiteReference);
  // The kite controller is used at once, so the kite has to be made first.
  characterController->kiteController->EnableKite(true);
}

engine::SceneObject& CharacterInstance::GetTunnelControllerReference() const {
  return *characterManager->characterCustomizations->TunnelReference;
}

// Switching off ignores the gadget and resets the model and its active add-ons, whichever colours
// they had. Switching on needs a pair for this type of hero and this gadget.
void CharacterInstance::TryEnableGadgetColors(bool enable, GadgetType gadget) {
  FCCharacterController& model = *characterController;
  if (!enable) {
    model.ResetColorValues();
    for (auto& addOn : model.ActiveAddOns) addOn->ResetColorValues();
    return;
  }
  const GadgetColorPair* colors =
      characterManager->characterCustomizations->GetSkinGroupByType(CharacterType).GetColorPairForGadgetType(gadget);
  // Without a pair nothing is touched: colours set for an earlier gadget stay until a call with
  // enable false.
  if (!colors) return;
  model.SetColorValues(colors->LightColor, colors->WrapColor);
  for (auto& addOn : model.ActiveAddOns) addOn->SetColorValues(colors->LightColor, colors->WrapColor);
}

}  // namespace game
