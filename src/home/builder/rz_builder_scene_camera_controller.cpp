#include "home/builder/rz_builder_scene_camera_controller.h"

#include <utility>

#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/util/camera_utils.h"

namespace game {

CLASS(RZBuilderSceneCameraController);

void RZBuilderSceneCameraController::StartUp() {
  fieldOfView_ = Get<engine::Camera>()->fieldOfView;
  FitToWindow();
}

void RZBuilderSceneCameraController::FitToWindow() {
  engine::Camera& camera = *Get<engine::Camera>();
  camera.fieldOfView = AsWideAsAuthored(camera, fieldOfView_);
}

void RZBuilderSceneCameraController::StartMoveCamera(engine::Vec3 target, float seconds) {
  if (IsMoving) return;
  InitPosition = Node().Position();
  MoveTime = seconds;
  Move(*InitPosition, target);
}

void RZBuilderSceneCameraController::ResetPosition() {
  if (InitPosition) Move(EndPos, *std::exchange(InitPosition, std::nullopt));
}

void RZBuilderSceneCameraController::ResetAtOnce() {
  ResetPosition();
  if (std::exchange(IsMoving, false)) Node().SetPosition(EndPos);
}

void RZBuilderSceneCameraController::Move(engine::Vec3 from, engine::Vec3 to) {
  StartPos = from;
  EndPos = to;
  CurMoveTime = 0;
  IsMoving = true;
}

void RZBuilderSceneCameraController::FrameTick() {
  FitToWindow();
  if (!IsMoving) return;
  CurMoveTime += engine::Time::Delta();
  IsMoving = CurMoveTime < MoveTime;
  Node().SetPosition(IsMoving ? engine::Lerp(StartPos, EndPos, CurMoveTime / MoveTime) : EndPos);
}

}  // namespace game
