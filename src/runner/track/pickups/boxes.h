#pragma once
#include "runner/track/pickups/pickup.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

// Ten coins at once, in a turning box.
class CoinBox : public Pickup {
 public:
  CoinBox() { Boost = BoostType::CoinBox; }
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  ParticleType GetDestructionType() const override { return ParticleType::DestructionWithCoins; }
  engine::Vec3 VfxPosition() const override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> TransformsToRotate;
};

// The boss's bounty: it falls from the sky as the hero comes near. Opened after the run.
class BountyBox : public CoinBox {
 public:
  BountyBox() { Boost = BoostType::BountyBox; }
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnCustomColliderEnter() override;
  ParticleType GetDestructionType() const override { return ParticleType::None; }

 protected:
  bool IsBreakable() const override { return false; }  // a storm collects only coins: the bounty would be lost

 private:
  engine::Ref<sequencing::PloverSequence> DropAnimation;  // on an object that is hidden until then
  AudioEventObject DropSound;
  bool IsDropStarted = false;
};

}  // namespace game
