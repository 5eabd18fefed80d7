#pragma once
#include "engine/geometry/curve.h"
#include "runner/character/set_pieces/set_piece.h"

namespace game {

struct Leap;

// A leap along a curve, from a springboard or off the end of a ramp. What begins on the way, like a rope, takes its
// place, but his curve goes on to the ground.
class SuperJump : public SetPiece {
 public:
  explicit SuperJump(SetPieces& slot) : SetPiece(slot) { heights_.keys.reserve(8); }
  void Begin(engine::Vec3 start, const engine::Curve& heights, float distance, const Leap& leap);
  bool Fly(float deltaTime);  // false when he is at its end
  bool Carries() const override { return false; }
  void Land() override { Leave(); }
  bool HasOwnCamera() const { return hasOwnCamera_; }
  float StartHeight() const { return takeOffHeight_; }

  // --- moments of his clip ---
  void OnLongJumpEnter();
  void OnLongJumpMidAirThrow();
  void OnLongJumpMidAirBoom();

 private:
  void End() override;

  bool hasOwnCamera_ = false, resetsSpeed_ = false;
  engine::Curve heights_;              // above startHeight_, by progress; it keeps its memory for the next jump
  float startHeight_ = 0;              // where the curve begins
  float takeOffHeight_ = 0;            // where he was then
  float distance_ = 0, progress_ = 0;  // units; 0 to 1
  float secondsLeft_ = 0;
};

}  // namespace game
