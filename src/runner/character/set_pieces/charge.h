#pragma once
#include "runner/character/enums.h"
#include "runner/character/lock.h"
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// He runs faster at what he is going to break through: a checkpoint's gate, with clips of its own, or a snow pile.
class Charge : public SetPiece {
 public:
  using SetPiece::SetPiece;
  bool Carries() const override { return false; }
  void Begin(float fieldOfView, float speedIncrease);
  void BeginAtCheckpoint(float fieldOfView, float speedIncrease);
  void Impact();  // he is about to hit the gate, and accepts no move until he has
  void Finish();

 private:
  void End() override;
  void Listen(bool on);
  void TryToReenterCharge();
  FightAction Action() const;

  Lock noSwipes_;
};

}  // namespace game
