#pragma once
#include "runner/track/audio_trigger.h"

namespace game {

// Something to collect: by running into it, or by a power that clears it.
class Pickup : public AudioTrigger {
 public:
  void Describe(engine::Fields&) override;
  void OnCustomTriggerEnter() override;
  void HandleClear(ClearType type, engine::Vec3 clearPosition) override;
  bool CanDelayDespawn() const override { return false; }
  ParticleType GetDestructionType() const override { return ParticleType::None; }
  const engine::ClassInfo& CorrespondingType() const override;

  bool CanClearWithJetbikeBlast() const override { return !EndsLevel(); }
  bool CanClearWithShockwave() const override { return Boost == BoostType::CoinBox; }
  bool CanClearWithSaveMe() const override { return !EndsLevel(); }
  bool CanClearWithSuperpowerHit() const override { return !EndsLevel(); }
  bool CanClearWithSuperpowerBlast() const override { return !EndsLevel(); }
  bool CanClearWithShield() const override { return !EndsLevel(); }
  bool CanClearWithRaccoonSmash() const override { return !EndsLevel() && Boost != BoostType::Coin; }
  bool CanClearWithRaccoonPushback() const override { return !EndsLevel() && Boost != BoostType::Coin; }
  bool CanClearWithClearLaneBlast() const override { return !EndsLevel(); }
  bool CanClearWithTeamworkFriendHit() const override { return false; }

  BoostType Boost = BoostType::Shield;

 protected:
  virtual void PickupTriggerAction() { RemovePickup(); }  // after the boost was given
  void RemovePickup();

 private:
  bool EndsLevel() const { return Boost == BoostType::LevelEnd; }
};

// Marks where the run may go on; nothing collects it.
class RebornPoint : public Pickup {
 public:
  void OnCustomTriggerEnter() override {}
  bool CanClearWithJetbikeBlast() const override { return false; }
  bool CanClearWithShockwave() const override { return false; }
  bool CanClearWithSaveMe() const override { return false; }
  bool CanClearWithSuperpowerHit() const override { return false; }
  bool CanClearWithSuperpowerBlast() const override { return false; }
  bool CanClearWithShield() const override { return false; }
  bool CanClearWithRaccoonSmash() const override { return false; }
  bool CanClearWithRaccoonPushback() const override { return false; }
  bool CanClearWithClearLaneBlast() const override { return false; }
};

// A token that a mission asks for.
class TokenGenerator : public Pickup {
 public:
  TokenGenerator() { Boost = BoostType::Token; }
  const engine::ClassInfo& CorrespondingType() const override;
};

}  // namespace game
