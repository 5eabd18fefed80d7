/*
 * Moves one effect node frame by frame, either pinned to a followed node or along a straight line
 * at constant velocity. setPos and setFollowPos choose the mode, FrameTick carries it out, and
 * Boom swaps the flight effect for the burst and schedules Dispose, which destroys the node.
 */
#include "runner/powers/weapons/super_jump_bullect.h"

#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "runner/effects/particle_system_component.h"

namespace game {

CLASS(SuperJumpBullect);

namespace {
constexpr float kFlightTime = 0.51f, kBoomTime = 1;  // seconds
engine::PerRoot<engine::Ref<SuperJumpBullect>> newest;
}  // namespace

SuperJumpBullect* SuperJumpBullect::Instance() { return newest->Get(); }

void SuperJumpBullect::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("bulletEffect", bulletEffect)("boomEffect", boomEffect);
}

void SuperJumpBullect::StartUp() { *newest = this; }

void SuperJumpBullect::setPos(engine::Vec3 start, engine::Vec3 target) {
  followed_ = nullptr;
  target_ = target;
  // The flight takes 0.51 seconds whatever the distance: 5.1 units give a velocity of 10 units a
  // second.
  velocity_ = (target - start) / kFlightTime;
  maxDis = glm::distance(start, target);
  curDis = 0;
  flying_ = true;
  Node().SetPosition(start);
  // A shot of no length has no direction to face; with maxDis at 0 the next FrameTick bursts it.
  if (maxDis > 0) Node().LookAt(target);
  bulletEffect->Play();
}

void SuperJumpBullect::setFollowPos(engine::SceneObject& node) {
  followed_ = node;
  bulletEffect->Play();
}

void SuperJumpBullect::FrameTick() {
  // Following comes before flying and never reaches the distance test, so a follower bursts only
  // when Boom is called.
  if (followed_) return Node().SetPosition(followed_->Position());
  if (!flying_) return;
  const engine::Vec3 step = velocity_ * engine::Time::Delta();
  Node().SetPosition(Node().Position() + step);
  curDis += glm::length(step);
  if (curDis >= maxDis) Boom();
}

void SuperJumpBullect::Boom() {
  const engine::Vec3 here = Node().Position();
  Node().SetLocalRotation(engine::kNoRotation);
  Node().SetPosition({here.x, target_.y, here.z});
  followed_ = nullptr;
  flying_ = false;
  bulletEffect->Stop();
  boomEffect->Play();
  Invoke(&SuperJumpBullect::Dispose, kBoomTime);
}

void SuperJumpBullect::Dispose() { engine::Destroy(&Node()); }

}  // namespace game
