#pragma once
#include "runner/character/set_pieces/set_piece.h"

namespace engine {
class SceneObject;
}

namespace game {

// The hook of a crane or balloon lifts him, and lets him fly off. He holds on with both hands: no move counts until the
// hook is about to let go.
class CraneSwing : public SetPiece {
 public:
  using SetPiece::SetPiece;
  void Begin(engine::SceneObject& joint);
  void Step(float deltaTime) override;
  void Land() override { Leave(); }
  void FreeHands() { handsFull_ = false; }
  void LetGo() { Leave(); }
  bool BlocksMoves() const { return handsFull_; }
  void OnEndCraneJump();  // of his clip

 private:
  void End() override;

  engine::Ref<engine::SceneObject> joint_;
  bool handsFull_ = false;
};

}  // namespace game
