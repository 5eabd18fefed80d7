#pragma once
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// Down a rope, faster than he runs. Gravity keeps him on it.
class RopeSlide : public SetPiece {
 public:
  using SetPiece::SetPiece;
  void Begin(float fieldOfView, float speedIncreaseDelay, float speedIncrease);
  void Finish();       // he has come to its end
  float Pull() const;  // added to his height in each step

 private:
  void End() override;
};

}  // namespace game
