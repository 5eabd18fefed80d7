#include "runner/character/superpowers/superpower_controller.h"

#include "engine/objects/scene_object.h"
#include "runner/character/superpowers/trail_controller.h"
#include "runner/effects/performance_manager.h"
#include "shell/main.h"

namespace game {

CLASS(SuperpowerController);

namespace {

Quality DeviceQuality() {
  auto& performance = Main::Instance().performanceManager;
  return performance ? performance->DeviceQuality : Quality::Undefined;
}

}  // namespace

void SuperpowerController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TrailController", trailPrefab_)("SuperpowerBookmark", SuperpowerBookmark);
  f("VFXForHighOnly", VFXForHighOnly)("VFXForMidAndHighOnly", VFXForMidAndHighOnly);
}

void SuperpowerController::Init(Joint, Joint body, Joint, Joint, Joint) {
  BodyJoint = body;
  engine::SceneObject& trails = engine::Instantiate(*trailPrefab_, Node().Parent());
  partsElsewhere_.emplace_back(trails);
  trailController = trails.GetBelow<TrailController>();
  trailController->Init(body);
  Node().SetActive(false);
  for (auto& effect : VFXForHighOnly) effect->SetActive(DeviceQuality() == Quality::High);
  for (auto& effect : VFXForMidAndHighOnly) effect->SetActive(DeviceQuality() >= Quality::Mid);
}

void SuperpowerController::OnDestroy() {
  for (auto& part : std::exchange(partsElsewhere_, {}))
    if (part) engine::Destroy(part.Get());
}

void SuperpowerController::HandOver(engine::SceneObject& part, engine::SceneObject* joint) {
  part.SetParent(joint, false);
  partsElsewhere_.emplace_back(part);
}

bool SuperpowerController::IsLowQuality() { return DeviceQuality() == Quality::Low; }

void SuperpowerController::OnSuperpowerStart() {
  InProgress = true;
  Node().SetActive(true);
}

void SuperpowerController::OnSuperpowerEnd() {
  InProgress = false;
  Node().SetActive(false);
}

engine::Vec3 SuperpowerController::GetClearPosition() const { return BodyJoint->Position(); }

void SuperpowerController::EnableTrail(bool enable, TrailTypes type) {
  enable ? trailController->StartEffect(type) : trailController->EndEffect();
}

void SuperpowerController::OnLateUpdate() { trailController->OnLateUpdate(); }

}  // namespace game
