#pragma once
// The superpowers of the five heroes. Their templates are in content/characters/superpowers/.
#include "runner/character/superpowers/superpower_controller.h"

namespace engine {
class ParticleSystem;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

// He flies, and only his trail is seen.
class RufoSuperpowerController : public SuperpowerController {
 public:
  void Describe(engine::Fields&) override;
  void Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) override;
  void OnSuperpowerStart() override;

 private:
  engine::Ref<engine::SceneObject> HandFlare;
};

// She slides on a wave.
class SelkaSuperpowerController : public SuperpowerController {
 public:
  std::string GetSuperpowerBlastBookmark() const override { return "None"; }
};

// He charges behind a bolt of lightning.
class OskarSuperpowerController : public SuperpowerController {
 public:
  void Describe(engine::Fields&) override;
  void Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) override;
  void OnSuperpowerIntroEnd() override;
  void OnSuperpowerForwardEnd() override;
  void OnSuperpowerEnd() override;

 private:
  engine::Ref<sequencing::PloverSequence> ElectricityAttackSequence;  // may be absent
  engine::Ref<engine::SceneObject> ElectricityBlast, ElectricityHand;
};

// He rolls a donut before him that smashes the floor. Obstacles break around the donut.
class BodoSuperpowerController : public SuperpowerController {
 public:
  void Describe(engine::Fields&) override;
  void Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) override;
  void OnSuperpowerStart() override;
  void OnSuperpowerEnd() override;
  void OnOffset(float offset) override;
  void OnDonutFloorSmash(bool last) override;
  std::string GetSuperpowerBlastBookmark() const override { return "None"; }
  engine::Vec3 GetClearPosition() const override;

 private:
  engine::Ref<engine::SceneObject> DonutTrail, Donut, SpiralTrails;
  engine::Ref<engine::ParticleSystem> Shockwave, Splash, Puff;
};

// She rides a board, which is her model's special item.
class PimmiSuperpowerController : public SuperpowerController {
 public:
  void Describe(engine::Fields&) override;
  void Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) override;
  void SetBoard(engine::SceneObject& specialItem);
  void EnableBoard(bool enable);
  void OnSuperpowerStart() override;
  void OnSuperpowerEnd() override;

 private:
  engine::Ref<engine::SceneObject> Board, BoardGlow;
};

}  // namespace game
