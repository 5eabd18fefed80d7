#pragma once
#include <string>

#include "engine/objects/component.h"
#include "engine/objects/world.h"

namespace game {

ENUM(TrailTypes, Intro, Superpower, Rooftop, TeamworkDash)

// A hero's superpower as it looks. Each hero has one of his own kind.
class SuperpowerController : public engine::Component {
 public:
  virtual void OnSuperpowerStart() { engine::Unbuilt("the superpower's picture"); }
  virtual void OnSuperpowerIntroEnd() {}
  virtual void OnSuperpowerForwardEnd() {}
  virtual void OnSuperpowerEnd() {}
  virtual void OnOffset(float /*offset*/) {}        // his clip moved him forward
  virtual void OnDonutFloorSmash(bool /*last*/) {}  // heroes without donuts don't care
  virtual std::string GetSuperpowerBlastBookmark() const { return {}; }
  virtual engine::Vec3 GetClearPosition() const;  // around which obstacles break
  void OnUpdate(float /*deltaTime*/) {}
  void EnableTrail(bool enable, TrailTypes) {
    if (enable) engine::Unbuilt("the heroes' trails");
  }

  bool IsOnRamp = false;  // the trail lies on one
};

}  // namespace game
