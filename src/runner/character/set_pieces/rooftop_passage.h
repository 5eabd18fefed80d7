#pragma once
#include "engine/geometry/math.h"
#include "runner/character/lock.h"
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// Up onto the rooftops, or down from them. His clips do the climbing: he himself changes his height at one moment of
// them.
class RooftopPassage : public SetPiece {
 public:
  using SetPiece::SetPiece;
  void Begin(bool up, engine::Vec3 end);
  void UpdateHeight(float deltaTime, float& height);
  float Speed(float runningSpeed) const;  // of the way up
  void Finish();                          // at once, on the road

  // Seconds into the climb or the drop; -1 outside it.
  float TransitionUpTime() const { return Active() && up_ ? time_ : -1; }
  float TransitionDownTime() const { return Active() && !up_ ? time_ : -1; }
  float EndHeight() const { return end_.y; }

  // --- moments of his clips ---
  void OnTransitionStart();
  void OnTransitionUpEnd();
  void OnCustomTransitionUpEnd(float height);
  void OnTransitionGroundTouch();
  void OnTransitionDownEnd();

 private:
  void End() override;

  bool up_ = false;
  float time_ = 0;
  float startHeight_ = 0;
  engine::Vec3 end_{0};
  Lock noSwipes_, boostsWait_;
};

}  // namespace game
