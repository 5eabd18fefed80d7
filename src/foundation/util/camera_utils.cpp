#include "foundation/util/camera_utils.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/objects/scene_object.h"

namespace game {

using namespace engine;

CLASS(AspectUtility);
CLASS(CameraFreezer);

float AsWideAsAuthored(const Camera& camera, float fieldOfView) {
  const float widening = std::max(9.0f / 16 / camera.Aspect(), 1.0f);
  return 2 * kRadiansToDegrees * std::atan(std::tan(fieldOfView / 2 * kDegreesToRadians) * widening);
}

void AspectUtility::Describe(Fields& f) {
  Component::Describe(f);
  f("WantedAspectRatio", WantedAspectRatio)("FieldOfViewChangeForNarrowDisplays", FieldOfViewChangeForNarrowDisplays);
}

void AspectUtility::OnAwake() {
  if (camera_) {
    camera_->fieldOfView = usualFieldOfView_;
  } else {
    camera_ = Get<Camera>();
    if (!camera_) camera_ = Camera::Main();
    if (!camera_) return;
    usualFieldOfView_ = camera_->fieldOfView;
  }
  SetCameraFieldOfView();
}

void AspectUtility::FrameTick() {
  if (fittedTo_ != Screen::Instance().Size()) OnAwake();
}

void AspectUtility::SetCameraFieldOfView() {
  fittedTo_ = Screen::Instance().Size();
  if (WantedAspectRatio > float(fittedTo_.x) / float(fittedTo_.y))
    camera_->fieldOfView = FieldOfViewChangeForNarrowDisplays;
}

}  // namespace game
