#include "runner/track/transformation.h"

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"

namespace game {

using engine::Vec3;
using Type = TransformationType;

namespace {

// The children's players get that clip in place of the one they have. Without a player nothing happens.
bool PlayOnChildren(engine::SceneObject& node, engine::AnimationClip* clip) {
  bool plays = false;
  for (engine::SceneObject* child : node.Children()) {
    auto* player = child->Get<engine::ClipAnimation>();
    if (!player) continue;
    plays = true;
    if (!player->States().empty())
      player->RemoveClip(player->defaultClip.empty() ? player->States().front()->Name() : player->defaultClip);
    player->defaultClip.clear();
    if (!clip) continue;
    player->defaultClip = player->AddClip(*clip).Name();
    player->Play();
  }
  return plays;
}

}  // namespace

void Transformation::Describe(engine::Fields& f) {
  f("TransformationType", transformationType)("TransformationStart", TransformationStart);
  f("TransformationStartTime", TransformationStartTime)("TransformationEndTime", TransformationEndTime);
  f("TransformationEnd", TransformationEnd)("TransformationCurve", TransformationCurve);
  f.Optional("DaulAnimationClip", DaulAnimationClip).Optional("AnimationClip", AnimationClip);
}

Vec3 Transformation::MoveOrScale(float t) const {
  return engine::Lerp(TransformationStart, TransformationEnd, TransformationCurve.Evaluate(t));
}

engine::Quat Transformation::Rotate(float t) const {
  return engine::Nlerp(engine::EulerRotation(TransformationStart), engine::EulerRotation(TransformationEnd),
                       engine::Clamp01(TransformationCurve.Evaluate(t)));
}

void TransformTransformation::Describe(engine::Fields& f) {
  f("Transform", Transform)("LoopType", LoopType)("Duration", Duration)("Transformations", Transformations);
}

void TransformTransformation::SetStartValues() {
  StartPosition = Transform->LocalPosition();
  StartRotation = Transform->LocalRotation();
  StartScale = Transform->LocalScale();
}

// The pose comes first: it is that of the time reached in the frame before.
void TransformTransformation::UpdateTransform(float deltaTime, bool reset) {
  if (Finished) return;
  const float t = Duration > 0 ? engine::Clamp01(ElapsedTime / Duration) : 1;
  for (const Transformation& change : Transformations) {
    if (change.transformationType == Type::Position)
      Transform->SetLocalPosition(StartPosition + change.MoveOrScale(t));
    else if (change.transformationType == Type::Rotation)
      Transform->SetLocalRotation(StartRotation * change.Rotate(t));
    else if (change.transformationType == Type::Scale)
      Transform->SetLocalScale(StartScale + change.MoveOrScale(t));
    else if (!reset && PlayOnChildren(*Transform, change.AnimationClip.Get()))
      Finished = true;
  }
  ElapsedTime += Direction * deltaTime;
  if (ElapsedTime >= Duration) {
    if (LoopType == LoopType::PingPong)
      Direction = -1;  // also when a shorter frame leaves it past the end
    else if (LoopType == LoopType::Loop)
      ElapsedTime = 0;
    else if (!reset)
      Finished = true;
  } else if (ElapsedTime < 0 && LoopType == LoopType::PingPong) {
    Direction = 1;
  }
}

void TransformTransformation::Reset() {
  ElapsedTime = 0;
  Finished = false;
  Direction = 1;
  for (const Transformation& change : Transformations) PlayOnChildren(*Transform, change.DaulAnimationClip.Get());
  UpdateTransform(0, true);
}

}  // namespace game
