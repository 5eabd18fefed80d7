#pragma once
#include "runner/character/set_pieces/charge.h"
#include "runner/character/set_pieces/crane_swing.h"
#include "runner/character/set_pieces/kite_flight.h"
#include "runner/character/set_pieces/landing.h"
#include "runner/character/set_pieces/rooftop_passage.h"
#include "runner/character/set_pieces/rope_slide.h"
#include "runner/character/set_pieces/snowball_ride.h"
#include "runner/character/set_pieces/super_jump.h"
#include "runner/character/set_pieces/wall_run.h"

namespace game {

class CharacterAnimationEvents;

// The hero's slot: all the set pieces that there are, and the one that he is in.
class SetPieces {
 public:
  explicit SetPieces(CharacterPathKinematics& hero) : hero(hero) {}
  void Listen(CharacterAnimationEvents& events, bool on);  // his clips tell the moments of some of them
  void Enter(SetPiece& piece);
  void End();  // the one that is under way, if any
  void Step(float deltaTime);
  void Land();
  SetPiece* Current() const { return current_; }

  CharacterPathKinematics& hero;
  Charge charge{*this};
  CraneSwing crane{*this};
  KiteFlight kite{*this};
  Landing landing{*this};
  RooftopPassage rooftops{*this};
  RopeSlide rope{*this};
  SnowballRide snowball{*this};
  SuperJump superJump{*this};
  WallRun wall{*this};

 private:
  SetPiece* current_ = nullptr;
};

}  // namespace game
