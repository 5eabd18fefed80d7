#include "runner/character/superpowers/hero_superpower_controllers.h"

#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"

namespace game {

using engine::Vec3;

CLASS(RufoSuperpowerController);
CLASS(SelkaSuperpowerController);
CLASS(OskarSuperpowerController);
CLASS(BodoSuperpowerController);
CLASS(PimmiSuperpowerController);

// --- Rufo ---

void RufoSuperpowerController::Describe(engine::Fields& f) {
  SuperpowerController::Describe(f);
  f("HandFlare", HandFlare);
}

void RufoSuperpowerController::Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) {
  SuperpowerController::Init(root, body, addOn, leftHand, rightHand);
  HandOver(*HandFlare, &rightHand);
  HandFlare->SetActive(false);
}

void RufoSuperpowerController::OnSuperpowerStart() {
  SuperpowerController::OnSuperpowerStart();
  Node().SetActive(false);
}

// --- Oskar ---

void OskarSuperpowerController::Describe(engine::Fields& f) {
  SuperpowerController::Describe(f);
  f("ElectricityAttackSequence", ElectricityAttackSequence)("ElectricityBlast", ElectricityBlast);
  f("ElectricityHand", ElectricityHand);
}

void OskarSuperpowerController::Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) {
  SuperpowerController::Init(root, body, addOn, leftHand, rightHand);
  HandOver(*ElectricityBlast, &root);
  HandOver(*ElectricityHand, &leftHand);
}

void OskarSuperpowerController::OnSuperpowerIntroEnd() {
  if (ElectricityAttackSequence) ElectricityAttackSequence->Play("Start", false);
}

void OskarSuperpowerController::OnSuperpowerForwardEnd() {
  if (ElectricityAttackSequence) ElectricityAttackSequence->Play("End", false);
}

void OskarSuperpowerController::OnSuperpowerEnd() {
  if (ElectricityAttackSequence && InProgress) ElectricityAttackSequence->Play("End", true);  // while it is still shown
  SuperpowerController::OnSuperpowerEnd();
}

// --- Bodo ---

void BodoSuperpowerController::Describe(engine::Fields& f) {
  SuperpowerController::Describe(f);
  f("DonutTrail", DonutTrail)("Donut", Donut)("SpiralTrails", SpiralTrails);
  f("Shockwave", Shockwave)("Splash", Splash)("Puff", Puff);
}

void BodoSuperpowerController::Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) {
  SuperpowerController::Init(root, body, addOn, leftHand, rightHand);
  DonutTrail->SetActive(false);
  Donut->SetActive(false);
  HandOver(Shockwave->Node(), nullptr);
  HandOver(*Donut, &addOn);
  HandOver(*DonutTrail, &root);
}

void BodoSuperpowerController::OnSuperpowerStart() {
  SuperpowerController::OnSuperpowerStart();
  DonutTrail->SetActive(true);
  Donut->SetActive(true);
  SpiralTrails->SetActive(!IsLowQuality());
  Puff->Stop();
}

void BodoSuperpowerController::OnSuperpowerEnd() {
  SuperpowerController::OnSuperpowerEnd();
  DonutTrail->SetActive(false);
  DonutTrail->SetLocalPosition(Vec3(0));
  Donut->SetActive(false);
  SpiralTrails->SetActive(false);
}

void BodoSuperpowerController::OnOffset(float offset) {
  DonutTrail->SetLocalPosition(DonutTrail->LocalPosition() + Vec3(0, 0, offset));
}

void BodoSuperpowerController::OnDonutFloorSmash(bool last) {
  const Vec3 donut = Donut->Position();
  if (last) {
    Puff->Node().SetPosition({donut.x, 1, donut.z - 5});
    return Puff->Play();
  }
  Shockwave->Node().SetPosition({donut.x, 0.25f, donut.z + 3});
  Shockwave->Emit(1);
  Splash->Emit(1);
}

Vec3 BodoSuperpowerController::GetClearPosition() const { return Donut->Position(); }

// --- Pimmi ---

void PimmiSuperpowerController::Describe(engine::Fields& f) {
  SuperpowerController::Describe(f);
  f("BoardGlow", BoardGlow);
}

void PimmiSuperpowerController::Init(Joint root, Joint body, Joint addOn, Joint leftHand, Joint rightHand) {
  SuperpowerController::Init(root, body, addOn, leftHand, rightHand);
  BoardGlow->SetActive(false);
  HandOver(*BoardGlow, &addOn);
}

void PimmiSuperpowerController::SetBoard(engine::SceneObject& specialItem) { Board = specialItem; }

void PimmiSuperpowerController::EnableBoard(bool enable) {
  if (Board) Board->SetActive(enable);
  BoardGlow->SetActive(enable && !IsLowQuality());
}

void PimmiSuperpowerController::OnSuperpowerStart() {
  SuperpowerController::OnSuperpowerStart();
  EnableBoard(true);
}

void PimmiSuperpowerController::OnSuperpowerEnd() {
  SuperpowerController::OnSuperpowerEnd();
  EnableBoard(false);
}

}  // namespace game
