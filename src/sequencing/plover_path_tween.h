#pragma once
// Moves an object along a way: straight or bent, turned along it or not, from one camera's view into another's.
#include "sequencing/plover_animation_data_kinds.h"

namespace engine {
class Camera;
}

namespace sequencing {

class PloverAnimationDataTweenVector3TransformPosition : public PloverAnimationDataTween<engine::Vec3> {
 public:
  using Vec3 = engine::Vec3;
  PloverValueSource<Vec3> m_StartTangent, m_EndTangent;
  bool m_UseBezierCurve = false;
  bool m_RotateWithTangent = false;
  engine::Ref<engine::Camera> m_StartCamera, m_EndCamera;  // in which the points are seen
  int m_StartCameraParameterIndex = -1, m_EndCameraParameterIndex = -1;
  float m_CameraDepthDestination = 10;
  bool m_FromPointCasting =
      false;  // the start is cast into the end camera's world, else the end into the start camera's

  void Initialize(PloverSequence&, PloverAnimationPropertyBase<Vec3>&) override;
  void OnEnter() override;
  void PostprocessFinalValue(const Vec3& value, engine::Object* target) override;

 protected:
  void Blend(const Vec3& start, const Vec3& end, double progress, Vec3& value) override;

 private:
  static Vec3 Tangent(const PloverValueSource<Vec3>& source);
  const PloverParameter *startCameraParameter_ = nullptr, *endCameraParameter_ = nullptr;
  Vec3 startTangent_{0}, endTangent_{0}, calculatedTangent_{0};
  engine::Ref<engine::Camera> startCamera_, endCamera_;
};

}  // namespace sequencing
