/*
 * Starts a gadget when the hero runs into its pickup. Init readies the object for each use and
 * shows it as a hologram when the player has none of that gadget. On a touch it first listens for
 * OnGadgetStarted and then asks the run to start, and it hides only once that event arrives.
 * Listening ends with the event or with OnDeSpawn, whichever comes first.
 */
#include "runner/powers/gadgets/gadget.h"

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_manager.h"
#include "shell/main.h"

namespace game {

CLASS(Gadget);

void Gadget::Describe(engine::Fields& f) {
  AudioTrigger::Describe(f);
  f("GadgetType", gadgetType)("GadgetRenderers", GadgetRenderers);
  look_.Describe(f);
}

void Gadget::OnInstantiate() {
  AudioTrigger::OnInstantiate();
  EnableHologramAndLights(false);  // makes its materials before the run
}

void Gadget::Init(RunnerController& run, const PlaceableProxyData& data, engine::Vec3 offset,
                  engine::Vec3 characterPosition) {
  AudioTrigger::Init(run, data, offset, characterPosition);
  // The object can come back from a pool, so the mark of an earlier touch has to go.
  IsTriggerEntered = false;
  EnableHologramAndLights(!Main::Instance().runnerManager->HasGadgetAmount(gadgetType));
}

void Gadget::EnableHologramAndLights(bool enable) {
  static const engine::ShaderName color("_MultColor0"), alpha("_AlphaMult");
  for (auto& renderer : GadgetRenderers) {
    // An empty slot in the list throws, with the object's name to help find it. The light and the
    // flare below may be left out.
    if (!renderer)
      throw InvalidOperationError("Gadget::EnableHologramAndLights::GadgetRenderers exist null to [" + Name() + "]");
    look_.ShowOn(*renderer, enable);
  }
  if (look_.HologramLight) {
    engine::Material& light = *look_.HologramLight->OwnMaterial();
    light.SetColor(color, look_.LightColor(enable));
    light.SetFloat(alpha, enable ? 0.8f : 0.5f);
  }
  // The flare is the reverse of the hologram: it shows only for a gadget the player has.
  if (look_.HologramFlare) look_.HologramFlare->Node().SetActive(!enable);
}

void Gadget::OnCustomTriggerEnter() {
  if (Hero().GameOver) return;  // he fell into it
  if (!IsTriggerEntered) {
    auto& started = RunnerEvents::Instance().OnGadgetStarted;
    // Removing before adding keeps a single subscription, however often the hero touches the
    // pickup. It is in place before TryStartGadget, so an event raised during that call is heard
    // too.
    started.Remove(this, &Gadget::OnGadgetStarted);
    started.Add(this, &Gadget::OnGadgetStarted);
    runnerController->TryStartGadget(gadgetType);
  }
  AudioTrigger::OnCustomTriggerEnter();
}

void Gadget::OnGadgetStarted(GadgetType) {
  RunnerEvents::Instance().OnGadgetStarted.Remove(this, &Gadget::OnGadgetStarted);
  Node().SetActive(false);
}

void Gadget::OnDeSpawn(PrefabPoolManager& pool) {
  // A pickup that was touched but never started would otherwise still be listening, and a later
  // start could hide it after it had been placed anew.
  RunnerEvents::Instance().OnGadgetStarted.Remove(this, &Gadget::OnGadgetStarted);
  AudioTrigger::OnDeSpawn(pool);
}

}  // namespace game
