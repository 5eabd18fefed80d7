#pragma once
#include "engine/content/enum_names.h"
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Graphic;
class Material;
class UiRect;
}  // namespace engine

namespace game {

ENUM(TweenType, Forward, Backward)

// Runs from 0 to 1 in its duration, ever faster, or back to 0. Idle until it is started. Unused in this edition.
class BaseTween : public engine::Component {
 public:
  using Type = TweenType;
  void Describe(engine::Fields&) override;
  void FrameTick() override { UpdateAnimation(); }
  virtual void StartAnimation(Type type);

  float Duration = 1;                 // seconds
  engine::Delegate<void()> OnFinish;  // before the last step

 protected:
  virtual void UpdateProgress(float progress) = 0;

 private:
  void UpdateAnimation();
  Type AnimationType = Type::Forward;
  double StartTime = 0;
  bool Animate = false;
};

// Fades a widget in, or out. Unused in this edition.
class GraphicFadeTween : public BaseTween {
 public:
  void StartAnimation(Type type) override;

 protected:
  void UpdateProgress(float progress) override;

 private:
  engine::Ref<engine::Material> material_;  // the widget's own
  engine::Color InitialColor;
};

// Moves a widget between two anchored positions. Unused in this edition.
class MoveTween : public BaseTween {
 public:
  void Describe(engine::Fields&) override;
  engine::Vec2 From{0}, To{0};

 protected:
  void UpdateProgress(float progress) override;
};

}  // namespace game
