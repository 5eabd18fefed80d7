#include "sequencing/plover_path_tween.h"

#include "engine/drawing/camera.h"
#include "sequencing/plover_interpolation.h"

namespace sequencing {

using engine::Camera;

void PloverAnimationDataTweenVector3TransformPosition::Initialize(PloverSequence& sequence,
                                                                  PloverAnimationPropertyBase<Vec3>& property) {
  PloverAnimationDataTween::Initialize(sequence, property);
  m_StartTangent.Initialize(sequence, property.m_MemberName);
  m_EndTangent.Initialize(sequence, property.m_MemberName);
  startCameraParameter_ = sequence.GetParameterAtIndex(m_StartCameraParameterIndex);
  endCameraParameter_ = sequence.GetParameterAtIndex(m_EndCameraParameterIndex);
}

PloverAnimationDataTweenVector3TransformPosition::Vec3 PloverAnimationDataTweenVector3TransformPosition::Tangent(
    const PloverValueSource<Vec3>& source) {
  const PloverParameter* parameter = source.BoundParameter();
  return parameter ? Vec3(parameter->m_ValueVector) : source.Value();
}

void PloverAnimationDataTweenVector3TransformPosition::OnEnter() {
  PloverAnimationDataTween::OnEnter();
  m_StartTangent.OnEnter();
  m_EndTangent.OnEnter();
  startTangent_ = Tangent(m_StartTangent);
  endTangent_ = Tangent(m_EndTangent);
  auto camera = [](const PloverParameter* parameter, engine::Ref<Camera> authored) -> engine::Ref<Camera> {
    if (!parameter) return authored;
    return static_cast<Camera*>(FindTarget(parameter->m_ValueObject.Get(), engine::ClassOf<Camera>()));
  };
  startCamera_ = camera(startCameraParameter_, m_StartCamera);
  endCamera_ = camera(endCameraParameter_, m_EndCamera);
}

void PloverAnimationDataTweenVector3TransformPosition::Blend(const Vec3& from, const Vec3& to, double progress,
                                                             Vec3& value) {
  Vec3 start = from, end = to;
  if (startCamera_ && endCamera_) {
    auto cast = [this](Vec3 point, Camera& seenBy, Camera& into) {
      const Vec3 onScreen = seenBy.WorldToScreen(point);
      return into.ScreenToWorld({onScreen.x, onScreen.y, m_CameraDepthDestination});
    };
    if (m_FromPointCasting)
      start = cast(start, *startCamera_, *endCamera_);
    else
      end = cast(end, *endCamera_, *startCamera_);
  }
  const Vec3 bend1 = start + startTangent_, bend2 = end + endTangent_;
  if (m_UseBezierCurve)
    value = PloverInterpolation::BezierCubicCurve(start, bend1, bend2, end, float(progress));
  else
    m_Interpolator->Interpolate(start, end, progress, value);
  if (m_RotateWithTangent)
    calculatedTangent_ = PloverInterpolation::BezierCubicTangent(start, bend1, bend2, end, float(progress));
}

void PloverAnimationDataTweenVector3TransformPosition::PostprocessFinalValue(const Vec3& value,
                                                                             engine::Object* target) {
  if (!m_RotateWithTangent) return;
  auto* node = static_cast<engine::SceneObject*>(FindTarget(target, engine::ClassOf<engine::SceneObject>()));
  if (node) node->LookAt(value + calculatedTangent_);
}

}  // namespace sequencing
