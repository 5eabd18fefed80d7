#pragma once
#include <optional>

#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace game {

// On the builder's camera: takes it close to a repair in a straight line, and back. In a narrow window it
// widens its view, so that the whole hoop and its buttons stay in the picture.
class RZBuilderSceneCameraController : public engine::Component {
 public:
  void StartUp() override;
  void FrameTick() override;
  void StartMoveCamera(engine::Vec3 target, float seconds);  // ignored while it moves
  void ResetPosition();                                      // back, as quickly as it came
  void ResetAtOnce();                                        // also when it is on its way back
  void EndMoveCamera() { IsMoving = false; }

 private:
  void Move(engine::Vec3 from, engine::Vec3 to);
  void FitToWindow();

  float fieldOfView_ = 0;  // as authored, for a window of 9:16
  bool IsMoving = false;
  float CurMoveTime = 0, MoveTime = 0;
  engine::Vec3 StartPos{0}, EndPos{0};
  std::optional<engine::Vec3> InitPosition;  // while it is away from there
};

}  // namespace game
