#pragma once
// Moves an object along a way: straight or bent, turned along it or not, from one camera's view into another's.
#include "sequencing/plover_animation_data_kinds.h"

namespace engine {
class Camera;
}

namespace sequencing {

// T is the kind of position: of an object in the scene, or of a rectangle in the interface.
template <class T>
class PloverPathTween : public PloverAnimationDataTween<T> {
 public:
  using Vec3 = engine::Vec3;
  PloverValueSource<T> m_StartTangent, m_EndTangent;
  bool m_UseBezierCurve = false;
  bool m_RotateWithTangent = false;
  engine::Ref<engine::Camera> m_StartCamera, m_EndCamera;  // in which the points are seen
  int m_StartCameraParameterIndex = -1, m_EndCameraParameterIndex = -1;
  float m_CameraDepthDestination = 10;
  bool m_FromPointCasting =
      false;  // the start is cast into the end camera's world, else the end into the start camera's

  void Initialize(PloverSequence&, PloverAnimationPropertyBase<T>&) override;
  void OnEnter() override;
  void PostprocessFinalValue(const T& value, engine::Object* target) override;

 protected:
  void Blend(const T& start, const T& end, double progress, T& value) override;

 private:
  static Vec3 Tangent(const PloverValueSource<T>& source);
  const PloverParameter *startCameraParameter_ = nullptr, *endCameraParameter_ = nullptr;
  Vec3 startTangent_{0}, endTangent_{0}, calculatedTangent_{0};
  engine::Ref<engine::Camera> startCamera_, endCamera_;
};

using PloverAnimationDataTweenVector3TransformPosition = PloverPathTween<engine::Vec3>;
using PloverAnimationDataTweenVector3UiRectPosition = PloverPathTween<engine::Vec2>;

}  // namespace sequencing
