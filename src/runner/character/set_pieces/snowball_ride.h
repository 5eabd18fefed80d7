#pragma once
#include "runner/character/lock.h"
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// He rolls in a snowball that nothing stops, until it bursts. A swipe up pushes it.
class SnowballRide : public SetPiece {
 public:
  using SetPiece::SetPiece;
  void Begin(float duration);
  void Step(float deltaTime) override;
  void Push();
  void Explode();
  void OnSnowballEnd();  // of his clip: he has shaken it off

 private:
  void End() override;

  bool exploding_ = false;
  float secondsLeft_ = 0;
  float pushLeft_ = 0;  // seconds
  Lock boostsWait_;
};

}  // namespace game
