#pragma once
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Image;
}

namespace game {

// Fades an image once and then hides it.
class ImageFadeOut : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override;
  void FrameTick() override;
  void SetImageAlpha(float alpha);
  void Show();
  void Hide();

  engine::Ref<engine::Image> m_Image;
  float m_Time = 1;  // seconds
  float m_InitAlpha = 1, m_TargetAlpha = 0;

 private:
  float m_FadeOutTime = 0;  // seconds so far
};

// Lets an interface object trail behind its parent. Unused in this edition.
class LerpAnimation : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override;
  void LateTick() override;

  float moveSmoothness = 0.1f;  // seconds
  float maxSpeed = 1;           // world units a second

 private:
  engine::Vec3 localPosition{0}, currentPosition{0};
};

}  // namespace game
