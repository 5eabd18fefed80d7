#include "shell/layout/ui_motion.h"

#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"

namespace game {

using engine::Vec3;

CLASS(ImageFadeOut);
CLASS(LerpAnimation);

void ImageFadeOut::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Image", m_Image)("m_Time", m_Time)("m_InitAlpha", m_InitAlpha)("m_TargetAlpha", m_TargetAlpha);
}

void ImageFadeOut::FirstFrame() {
  SetImageAlpha(m_InitAlpha);
  m_FadeOutTime = 0;
}

void ImageFadeOut::FrameTick() {
  const float alpha = m_Image->GetColor().a;
  if (alpha == m_TargetAlpha) return Hide();
  m_FadeOutTime += engine::Time::Delta();
  SetImageAlpha(m_Time <= m_FadeOutTime ? m_TargetAlpha : engine::Lerp(alpha, m_TargetAlpha, m_FadeOutTime / m_Time));
}

void ImageFadeOut::SetImageAlpha(float alpha) { m_Image->SetAlpha(alpha); }
void ImageFadeOut::Show() { Node().SetActive(true); }
void ImageFadeOut::Hide() { Node().SetActive(false); }

void LerpAnimation::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("moveSmoothness", moveSmoothness)("maxSpeed", maxSpeed);
}

void LerpAnimation::FirstFrame() {
  localPosition = Node().LocalPosition();
  currentPosition = Node().Position();
}

void LerpAnimation::LateTick() {
  Node().SetLocalPosition(localPosition);
  const Vec3 target = Node().Position();
  Vec3 velocity(0);
  currentPosition =
      engine::SmoothDamp(currentPosition, target, velocity, moveSmoothness, maxSpeed, engine::Time::Delta());
  currentPosition.z = target.z;
  Node().SetPosition(currentPosition);
}

}  // namespace game
