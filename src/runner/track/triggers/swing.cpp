/*
 * Hangs the hero on a crane's hook and moves the crane along with him. TriggerAction starts the
 * clip and the swing, and OnUpdate follows him while IsSwinging is set. The clip then has to call
 * OnSwingRelease before OnSwingEnd, because the latter clears the flag that both depend on.
 */
#include "runner/track/triggers/swing.h"

#include "engine/clips/state_player.h"
#include "engine/objects/scene_object.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

// The clip reaches these methods by their strings, so renaming one in the code must leave its
// string alone.
CLASS(Swing).Call("OnSwingRelease", &Swing::OnSwingRelease).Call("OnSwingEnd", &Swing::OnSwingEnd);

namespace {
constexpr float kStaysFor = 15;  // farther, while he hangs from it
}

void Swing::Describe(engine::Fields& f) {
  BaseTrigger::Describe(f);
  f("Animator", Animator)("HookJoint", HookJoint);
}

void Swing::OnInstantiate() {
  BaseTrigger::OnInstantiate();
  Animator->ResetTrigger("Start");  // it takes memory the first time
}

void Swing::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  BaseTrigger::Init(run, data, offset, characterPosition);
  IsSwinging = false;
  run.AddPlaceableToUpdate(*this);
}

void Swing::TriggerAction() {
  Animator->SetTrigger("Start");
  Hero().StartSwing(*HookJoint);
  IsSwinging = true;
  ++RunnerReportRecordManager::Instance().SwingCnt;
}

void Swing::OnUpdate(float, CharacterPathKinematics& hero) {
  if (!IsSwinging) return;
  Vec3 position = Node().Position();
  // Only z follows the hero; the crane keeps its own x and y.
  position.z = hero.WorldSpacePosition.z;
  Node().SetPosition(position);
}

// If the base class gives z 300, the result is 315 during a swing and 300 otherwise.
Vec3 Swing::DeSpawnPosition() const { return BaseTrigger::DeSpawnPosition() + Vec3(0, 0, IsSwinging ? kStaysFor : 0); }

void Swing::OnSwingRelease() {
  if (IsSwinging) Hero().ReleaseSwing();
}

void Swing::OnSwingEnd() {
  // A repeated call stops here, so one swing counts once towards the mission goal.
  if (!std::exchange(IsSwinging, false)) return;
  Hero().EndSwing();
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::SwingCrane, 1);
}

void Swing::OnDeSpawn(PrefabPoolManager& pool) {
  BaseTrigger::OnDeSpawn(pool);
  runnerController->RemovePlaceableFromUpdate(*this);
}

}  // namespace game
