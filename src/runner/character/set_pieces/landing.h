#pragma once
#include "runner/character/lock.h"
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// He comes down onto the road at the start of a run. His clip says when it begins and ends; until then no move counts.
class Landing : public SetPiece {
 public:
  using SetPiece::SetPiece;
  bool Carries() const override { return false; }
  void OnLandingStart();
  void OnLandingEnd() { Leave(); }

 private:
  void End() override { noSwipes_.Release(); }

  Lock noSwipes_;
};

}  // namespace game
