#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace game {

class TrailController;

ENUM(TrailTypes, Intro, Superpower, Rooftop, TeamworkDash)

// How a hero's superpower looks; it also carries the trails that he draws throughout a run. Each hero has a kind of his
// own, which his model makes for a run. Its object is shown from the power's start to its end.
class SuperpowerController : public engine::Component {
 public:
  using Joint = engine::SceneObject&;

  void Describe(engine::Fields&) override;
  void OnDestroy() override;
  virtual void Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand);
  virtual void OnUpdate(float /*deltaTime*/) {}  // while it clears obstacles
  virtual std::string GetSuperpowerBlastBookmark() const { return SuperpowerBookmark; }
  virtual void OnOffset(float /*offset*/) {}  // he was moved along the track
  virtual void OnSuperpowerStart();
  virtual void OnSuperpowerIntroEnd() {}
  virtual void OnSuperpowerForwardEnd() {}
  virtual void OnSuperpowerEnd();
  virtual void OnDonutFloorSmash(bool /*last*/) {}  // heroes without donuts don't care
  virtual engine::Vec3 GetClearPosition() const;    // around which obstacles break
  void EnableTrail(bool enable, TrailTypes type);
  void OnLateUpdate();

  engine::Ref<TrailController> trailController;
  bool InProgress = false;

 protected:
  // Moves a part of the effect there, in the same local pose, or into the world without a joint. It still ends with
  // this.
  void HandOver(engine::SceneObject& part, engine::SceneObject* joint);
  static bool IsLowQuality();

 private:
  engine::Ref<engine::SceneObject> trailPrefab_;
  engine::Ref<engine::SceneObject> BodyJoint;
  std::string SuperpowerBookmark;
  std::vector<engine::Ref<engine::SceneObject>> VFXForHighOnly, VFXForMidAndHighOnly;
  std::vector<engine::Ref<engine::SceneObject>> partsElsewhere_;
};

}  // namespace game
