#pragma once
#include "runner/character/set_pieces/set_piece.h"

namespace game {

// Along a wall beside the road. Its first trigger offers it, a swipe towards the wall takes him onto it, and its last
// trigger takes him down. Up there nothing hurts him, and no move counts.
class WallRun : public SetPiece {
 public:
  using SetPiece::SetPiece;
  // The lane beside the wall, and how high he and the camera go.
  void Offer(int lane, float height, float cameraHeight);
  void Withdraw() { isOffered_ = false; }
  bool IsOffered() const { return isOffered_; }
  bool IsOffered(int lane) const { return isOffered_ && lane == lane_; }
  void Begin(bool left);
  void Step(float deltaTime) override;
  void Drop();  // back to the road, in the next step

  bool IsOn() const { return Active() && !drops_; }
  bool IsUp() const { return IsOn() && isUp_; }

 private:
  void End() override;

  bool isOffered_ = false, isUp_ = false, drops_ = false;
  int lane_ = -1;
  float height_ = 2, cameraHeight_ = 0;
};

}  // namespace game
