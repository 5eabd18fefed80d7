#pragma once
#include "runner/track/triggers/audio_trigger.h"

namespace game {

// Something to collect: by running into it, or by a power that clears it.
class Pickup : public AudioTrigger {
 public:
  void Describe(engine::Fields&) override;
  void OnPlaced() override;
  void OnCustomTriggerEnter() override;
  void HandleClear(ClearType type, engine::Vec3 clearPosition) override;
  bool CanDelayDespawn() const override { return false; }
  ParticleType GetDestructionType() const override { return ParticleType::None; }
  const engine::ClassInfo& CorrespondingType() const override;

  bool CanClearWithShockwave() const override { return Boost == BoostType::CoinBox; }
  bool CanClearWithRaccoonSmash() const override { return IsBreakable() && Boost != BoostType::Coin; }
  bool CanClearWithRaccoonPushback() const override { return IsBreakable() && Boost != BoostType::Coin; }
  bool CanClearWithTeamworkFriendHit() const override { return false; }

  BoostType Boost = BoostType::Shield;

 protected:
  bool IsBreakable() const override { return !EndsLevel(); }
  virtual void PickupTriggerAction() { RemovePickup(); }  // after the boost was given
  void RemovePickup();
  bool PickedUp = false;  // it stays until the frame ends, and gives nothing more

 private:
  bool EndsLevel() const { return Boost == BoostType::LevelEnd; }
};

// Marks where the run may go on; nothing collects it. Unused in this edition.
class RebornPoint : public Pickup {
 public:
  void OnCustomTriggerEnter() override {}
  bool CanClearWithShockwave() const override { return false; }

 protected:
  bool IsBreakable() const override { return false; }
};

// A token that a mission asks for. Unused in this edition.
class TokenGenerator : public Pickup {
 public:
  TokenGenerator() { Boost = BoostType::Token; }
  const engine::ClassInfo& CorrespondingType() const override;
};

}  // namespace game
