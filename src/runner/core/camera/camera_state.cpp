#include "runner/core/camera/camera_state.h"

#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"

namespace game {

using engine::Mat4;
using engine::Vec3;

CameraState CameraState::Lerp(const CameraState& from, const CameraState& to, float t) {
  return {engine::Lerp(from.Position, to.Position, t), engine::Nlerp(from.Rotation, to.Rotation, engine::Clamp01(t)),
          engine::Lerp(from.FieldOfView, to.FieldOfView, t)};
}

void CameraState::ApplyToCamera(engine::Camera& camera, Vec3 lookAt, bool customCulling) const {
  camera.Node().SetPosition(Position);
  camera.Node().SetRotation(Rotation);
  camera.fieldOfView = FieldOfView;
  if (!customCulling) return camera.ResetCullingMatrix();
  const float yaw = engine::EulerAngles(Rotation).y;
  const float aside = (lookAt.z - Position.z) * std::sin(yaw * engine::kDegreesToRadians);
  const Mat4 straight = engine::Transformation(Vec3(0), engine::AngleAxis(yaw, engine::kUp), Vec3(1)) *
                        glm::translate(Mat4(1), {-aside, 0, 0});
  camera.SetCullingMatrix(camera.Projection() * straight * camera.WorldToCamera());
}

}  // namespace game
