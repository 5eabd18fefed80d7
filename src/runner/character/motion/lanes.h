#pragma once
#include "engine/geometry/math.h"

namespace game {

class CharacterPathKinematics;

// The hero's way from lane to lane. A swipe back turns him round in the middle of it.
class Lanes {
 public:
  explicit Lanes(CharacterPathKinematics& hero) : hero_(hero) {}
  void Reset(float x);  // he runs straight on, in the lane at that place
  void GoStraightOn();  // in his lane, at once
  bool Go(bool left);   // false when there is no lane
  void TurnBack();      // something stands in his way; once in each change
  void JumpToRandomFreeLane();
  float RandomOther(float x) const;  // the x of a lane next to the one at x
  void Step(float share);            // of the whole way
  void Complete() { Step(1); }
  void SprintAt(engine::Vec3 enemy, float deltaTime);  // in a fever, across all lanes

  bool IsChanging() const { return changing_; }
  bool IsGoing(bool left) const { return changing_ && swiped_ == (left ? -1 : 1); }  // by a swipe
  int Last() const { return from_; }
  float X() const { return offset_ + Width * float(from_ - 1); }

  float Width = 1.25f;

 private:
  void Start(int lane);
  void Reverse();
  void Settle();

  CharacterPathKinematics& hero_;
  bool changing_ = false, goesLeft_ = false;
  int swiped_ = 0;                             // where a swipe sent him: -1 left, 1 right, 0 nowhere
  int from_ = 1;                               // the lane that he comes from, else his lane
  float offset_ = 0;                           // his x, counted from that lane's middle
  float progress_ = 1, previousProgress_ = 1;  // of the change, 0 to 1
  int changes_ = 0;                            // how many there were
  int turnedBack_ = 0;                         // the last one in which something turned him back
};

}  // namespace game
