#pragma once
#include "engine/objects/object.h"

namespace game {

class CharacterPathKinematics;
class FCCharacterController;
class MainCharacterAnimationController;
class PickUpsController;
class RunnerController;
class SetPieces;
enum class CharacterAction : int;
enum class GoalType : int;

// A part of the run in which the hero doesn't just run: something carries him, or he charges. Each kind has one object
// for the whole run, with a Begin of its own, and he is in one of them at a time: whoever calls Enter ends the one
// before. It keeps what it changes to itself, and End gives all of that back, whatever cut it short.
class SetPiece : public engine::Object {
 public:
  explicit SetPiece(SetPieces& slot) : slot_(slot) {}
  bool Active() const;
  virtual bool Carries() const { return true; }  // so that he can't charge
  virtual void Step(float) {}                    // once in each step of his
  virtual void Land() {}                         // he has ground under his feet, or jumps off whatever carried him

 protected:
  friend class SetPieces;
  virtual void End() = 0;
  void Enter();
  void CarryOff();  // enters, and ends his superpower, his jump and the offer of a wall
  void Leave();     // it is over; nothing happens unless he is in it

  CharacterPathKinematics& Hero() const;
  RunnerController& Run() const;
  PickUpsController& Boosts() const;
  FCCharacterController& Figure() const;
  MainCharacterAnimationController& Animation() const;
  void Play(CharacterAction action) const;
  static void CountGoal(GoalType goal);

 private:
  SetPieces& slot_;
};

}  // namespace game
