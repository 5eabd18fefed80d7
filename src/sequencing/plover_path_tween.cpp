#include "sequencing/plover_path_tween.h"

#include "engine/drawing/camera.h"
#include "sequencing/plover_interpolation.h"

namespace sequencing {

using engine::Camera;

namespace {
engine::Vec3 InSpace(engine::Vec3 point) { return point; }
engine::Vec3 InSpace(engine::Vec2 point) { return {point, 0}; }
}  // namespace

template <class T>
void PloverPathTween<T>::Initialize(PloverSequence& sequence, PloverAnimationPropertyBase<T>& property) {
  PloverAnimationDataTween<T>::Initialize(sequence, property);
  m_StartTangent.Initialize(sequence, property.m_MemberName);
  m_EndTangent.Initialize(sequence, property.m_MemberName);
  startCameraParameter_ = sequence.GetParameterAtIndex(m_StartCameraParameterIndex);
  endCameraParameter_ = sequence.GetParameterAtIndex(m_EndCameraParameterIndex);
}

template <class T>
engine::Vec3 PloverPathTween<T>::Tangent(const PloverValueSource<T>& source) {
  const PloverParameter* parameter = source.BoundParameter();
  return InSpace(parameter ? T(parameter->m_ValueVector) : source.Value());
}

template <class T>
void PloverPathTween<T>::OnEnter() {
  PloverAnimationDataTween<T>::OnEnter();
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

template <class T>
void PloverPathTween<T>::Blend(const T& from, const T& to, double progress, T& value) {
  Vec3 start = InSpace(from), end = InSpace(to);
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
    value = T(PloverInterpolation::BezierCubicCurve(start, bend1, bend2, end, float(progress)));
  else
    this->m_Interpolator->Interpolate(T(start), T(end), progress, value);
  if (m_RotateWithTangent)
    calculatedTangent_ = PloverInterpolation::BezierCubicTangent(start, bend1, bend2, end, float(progress));
}

template <class T>
void PloverPathTween<T>::PostprocessFinalValue(const T& value, engine::Object* target) {
  if (!m_RotateWithTangent) return;
  auto* node = static_cast<engine::SceneObject*>(FindTarget(target, engine::ClassOf<engine::SceneObject>()));
  if (!node) return;
  if constexpr (std::is_same_v<T, Vec3>)
    node->LookAt(value + calculatedTangent_);
  else  // a rectangle stays in its plane: its right side leads
    node->SetLocalEuler({0, 0, glm::degrees(std::atan2(calculatedTangent_.y, calculatedTangent_.x))});
}

template class PloverPathTween<engine::Vec2>;
template class PloverPathTween<engine::Vec3>;

}  // namespace sequencing
