#include "shell/layout/tweens.h"

#include "engine/drawing/material.h"
#include "engine/interface/graphic.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/util/interpolation.h"

namespace game {

CLASS(GraphicFadeTween);
CLASS(MoveTween);

void BaseTween::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Duration", Duration);
}

void BaseTween::StartAnimation(Type type) {
  Animate = true;
  AnimationType = type;
  StartTime = engine::Time::Seconds();
  UpdateAnimation();
}

void BaseTween::UpdateAnimation() {
  if (!Animate) return;
  float progress = Duration > 0 ? float(engine::Time::Seconds() - StartTime) / Duration : 2;
  if (progress > 1) {
    Animate = false;
    progress = 1;
    const engine::Ref<BaseTween> self = this;
    if (OnFinish) OnFinish();
    if (!self || Animate) return;  // it went with its widget, or began anew
  }
  UpdateProgress(AnimationType == Type::Backward ? Interpolation::Deceleration(0.0f, 1.0f, 1 - progress)
                                                 : Interpolation::Acceleration(0.0f, 1.0f, progress));
}

void GraphicFadeTween::StartAnimation(Type type) {
  auto& graphic = *Get<engine::Graphic>();
  engine::Material* given = graphic.GetMaterial();
  if (!given || material_ != given) {  // its own copy may be faded out: that is no colour to come back to
    material_ = given ? &given->Copy() : &engine::NewAsset<engine::Material>();
    if (!given) material_->SetShader(engine::Shader::Find("interface"));
    InitialColor = material_->GetColor("_Color");
    graphic.SetMaterial(material_);
  }
  BaseTween::StartAnimation(type);
}

void GraphicFadeTween::UpdateProgress(float progress) {
  engine::Color color = InitialColor;
  color.a *= progress;
  material_->SetColor("_Color", color);
}

void MoveTween::Describe(engine::Fields& f) {
  BaseTween::Describe(f);
  f("From", From)("To", To);
}

void MoveTween::UpdateProgress(float progress) {
  Get<engine::UiRect>()->SetAnchoredPosition(engine::Lerp(From, To, progress));
}

}  // namespace game
