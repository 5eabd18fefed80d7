/*
 * Declares the trigger on the track that carries a gadget type and can show itself solid or as a
 * hologram. It answers its base's questions about breaking, delayed despawn and clearing by a
 * teamwork friend's hit with a fixed no, so no state of the gadget can change those answers.
 */
#pragma once
#include "runner/powers/gadgets/hologram.h"
#include "runner/track/triggers/audio_trigger.h"

namespace game {

// A gadget that waits on the track. Touching it starts its stage; no power clears it away.
class Gadget : public AudioTrigger {
 public:
  void Describe(engine::Fields&) override;
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<GadgetData>(); }
  void OnInstantiate() override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnCustomTriggerEnter() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  bool CanDelayDespawn() const override { return false; }
  bool CanClearWithTeamworkFriendHit() const override { return false; }
  void EnableHologramAndLights(bool enable);

 private:
  bool IsBreakable() const override { return false; }
  void OnGadgetStarted(GadgetType);

  GadgetType gadgetType = GadgetType::JetBike;
  std::vector<engine::Ref<engine::Renderer>> GadgetRenderers;
  // The model on the gadget's screen is dressed by the same struct, so a change to HologramLook
  // shows in both places.
  HologramLook look_;
};

}  // namespace game
