#pragma once
#include "runner/character/enums.h"
#include "runner/character/lock.h"
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// A kite takes him up, he flies on at that height from lane to lane, lets go at its end and sinks to the ground.
class KiteFlight : public SetPiece {
 public:
  using SetPiece::SetPiece;
  void Begin(float speedIncrease, float speedIncreaseDelay);
  void Step(float deltaTime) override;
  void Land() override;
  void LetGo();
  bool Flies() const { return flies_; }
  bool Sinks() const { return phase_ == KitingState::Descending; }
  // In this frame. Another action now would take the place of that one, and he would hold the kite on the road.
  bool LetsGo() const { return letsGo_; }

  // --- moments of his clip ---
  void OnKitingEnd();
  void OnKiteReleased();

 private:
  void End() override;
  void Release();
  void EndClips();

  bool holds_ = false;      // the kite
  bool flies_ = false;      // with it, and hasn't bumped into anything
  bool animating_ = false;  // from the take-off until his landing clip ends
  bool letsGo_ = false;
  Lock boostsWait_;
  KitingState phase_ = KitingState::None;
  float takeOffHeight_ = 0;
  float fromHeight_ = 0, toHeight_ = 0, progress_ = 0;  // of the current climb or descent; 0 to 1
};

}  // namespace game
