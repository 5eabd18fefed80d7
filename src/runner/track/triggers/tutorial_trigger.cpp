/*
 * Teaches a move at the place on the track where it is needed. Placement copies the guide's values
 * from the data. TriggerAction first records tutorial progress, then either halts the run for a
 * forced guide or shows a hint while time runs at another pace.
 */
#include "runner/track/triggers/tutorial_trigger.h"

#include "data/save/net_mgr.h"
#include "engine/objects/scene_object.h"
#include "progression/levels/game_level_manager.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

CLASS(TutorialTriggerData);
CLASS(TutorialTrigger);

namespace {
constexpr float kBackdrop = 166 / 255.0f;  // behind a forced guide
}

void TutorialTriggerData::Describe(engine::Fields& f) {
  PlaceableProxyData::Describe(f);
  f("GuideType", GuideType)("GuideFun", GuideFun)("Speed", Speed)("During", During)("StepType", StepType);
}

void TutorialTrigger::ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) {
  BaseTrigger::ApplyPlaceableProxyData(data, offset);
  if (!data.Class().IsA(CorrespondingType())) return;
  auto& guide = static_cast<const TutorialTriggerData&>(data);
  GuideType = guide.GuideType;
  GuideFun = guide.GuideFun;
  Speed = guide.Speed;
  During = guide.During;
  StepType = guide.StepType;
}

void TutorialTrigger::TriggerAction() {
  LoginBody& record = Record();
  // Progress is recorded before the GodMode check, so it counts even if no guide is shown. Finish
  // is sent to the server at once, while the last step waits for a later save.
  if (StepType == GuideStepType::Finish) {
    record.isPassBaseRunnerTutorial = 1;
    NetMgr::Instance().SaveToServer(UpdateType::isPassBaseRunnerTutorial, 1);
  } else if (StepType == GuideStepType::LastTutorialStep) {
    record.isLastTutorialStep = true;  // goes with the next save
  }
  if (Hero().GodMode) return;
  // Force alone halts the run; None and Finish both go to SuggestMove.
  GuideType == GuideType::Force ? ForceMove() : SuggestMove();
  // Runs after either kind of guide, even when SuggestMove returned early without showing one.
  runnerController->runnerTutorialsController->TryToPauseTutorialStepOnCollision();
}

void TutorialTrigger::ForceMove() {
  RunnerController& run = *runnerController;
  run.Pause();
  // The run stands until he makes the move, so input has to be on or he could never go on.
  run.runnerInputController->EnableInput(true);
  run.ShowGuide(GuideFun, kBackdrop);
  run.OnlyRecActions(GuideFun, true);
  const engine::Vec3 place = Node().LocalPosition();
  run.TriggerPos(place);
  SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::guide_gamelevel_force_start,
                                                   AliCloudLogGameLeveGuideInfo(place.x, place.y, place.z));
}

void TutorialTrigger::SuggestMove() {
  const GameLevelManager& levels = *Main::Instance().gameLevelManager;
  const GameLevelInfo* level = levels.currData ? levels.GetLevelInfo(levels.currData->Id) : nullptr;
  // Hints are for the first visit to a level. Without a current level or its info there is none
  // either, and the null test must come first because IsFirstEnter takes a reference.
  if (!level || !levels.IsFirstEnter(*level)) return;
  // Reported before the check below, so players who already know the move are included.
  SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::guide_gamelevel_free, AliCloudLogGameLeveTipsInfo());
  RunnerController& run = *runnerController;
  if (run.PreviousAction(GuideFun)) return;  // he knows
  // A hint passes 0 where a forced guide passes kBackdrop, about 0.65.
  run.ShowGuide(GuideFun, 0);
  run.OnlyRecActions(GuideFun, false);
  run.TimeScale(Speed, During);
}

}  // namespace game
