// How a run stands still, fails and goes on; and the guide that stops the hero and asks for a swipe.
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "progression/events/runner_special_event_controller.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "runner/boss/boss_fight_controller.h"
#include "runner/character/character_animation_controller.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/triggers/drown_trigger.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

namespace {

constexpr float kShortestRoof = 10;  // he is set down on no shorter one
constexpr float kProbeHeight = 30;   // roofs are looked for from there down
constexpr float kOntoRoof = 0.5f;    // behind its edge
constexpr float kBeforeWater = 20;   // a save-me never puts him this close before water
constexpr float kAfterWater = 1;     // but this far behind it

void PauseFades(bool paused) {
  const CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
  camera.DipToWhiteHeadStartEndController->Paused = paused;
  camera.FadeInFadeOutOfWhiteController->Paused = paused;
}

MoveActions MoveOf(GuideFun fun) {
  switch (fun) {
    case GuideFun::Up:
      return MoveActions::Up;
    case GuideFun::Down:
      return MoveActions::Down;
    case GuideFun::Left:
      return MoveActions::Left;
    case GuideFun::Right:
      return MoveActions::Right;
    default:
      return MoveActions::None;
  }
}

}  // namespace

// --- pause ---

void RunnerController::Pause() {
  if (std::exchange(Paused, true)) return;
  GameTime::Pause();
  characterPathKinematics->PauseInput();
  characterPathKinematics->Pause(true);
  runnerTutorialsController->Pause();
  PauseFades(true);
}

void RunnerController::Resume(float timeScaling) {
  if (!std::exchange(Paused, false)) return;
  GameTime::Resume(timeScaling);
  characterPathKinematics->ResumeInput();
  characterPathKinematics->Pause(false);
  runnerTutorialsController->Resume();
  PauseFades(false);
  bossFightController->OnStartUIBossFightLeftTime();
}

// --- crash and save-me ---

void RunnerController::OnCrash() {
  if (CrashInProgress) return;
  characterAnimationController->OnCrash();
  OnQTECrash();
}

void RunnerController::OnQTECrash() {
  if (std::exchange(CrashInProgress, true)) return;
  runnerSpecialEventController->OnCrash();
  runnerUiController->OnCrash();
  runnerInputController->EnableInput(false);
}

void RunnerController::OnSaveMe(CrashMode mode) {
  Main& root = Main::Instance();
  CameraFollowPlayer& camera = *root.cameraFollowPlayer;
  Resume(0);
  root.runnerAttributeMgr->ResetAtt(true);
  pickUpsController->StopRecoverHp();
  runnerStateData->CrashEnded = false;
  ++runnerStateData->NumberOfRunsInRunSession;

  Vec3 spot = characterPathKinematics->WorldSpacePosition;
  runnerInputController->EnableInput(true);
  if (FindSafePosition(spot)) {
    characterPathKinematics->OnSaveMe(spot, mode);
    ClearObstaclesOnSaveMe();
    camera.SetCameraMode(CameraFollowMode::Normal);
  } else {
    characterPathKinematics->OnSaveMeWithKite(spot);
  }
  camera.PayToContinue(spot);
  camera.StartRun(*worldStreamingController->CurrentWorldData, characterPathKinematics->WorldSpacePosition);
  runnerUiController->PlayShowUIAnimation(false, false);
  runnerSpecialEventController->OnSaveMeUsed();
  if (bossFightController->BossQteFail) bossFightController->QteAgain();
}

void RunnerController::OnSaveMeEnd() {
  if (!characterPathKinematics->IsSaveMeInProgress) return;
  GameTime::Resume(characterPathKinematics->CanMoveInSaveMe ? 1 : 0);
  characterPathKinematics->OnSaveMeEnd();
}

void RunnerController::ResumeHp() { pickUpsController->RecoverHp(1); }

// --- where he can go on: in the middle of the road, on a roof, behind the water ---

bool RunnerController::FindSafePosition(Vec3& position) {
  position.x = 0;
  position.y += 1;
  if (characterPathKinematics->RooftopHeight > 0) return FindSafePositionOnRooftop(position);
  if (worldStreamingController->CurrentWorldData->World == Worlds::SideWorld1) {
    FindSafePositionInDrowns(position);
  } else {
    characterPathKinematics->RooftopHeight = 0;
  }
  position.y = 0;
  return true;
}

// On the first long roof ahead of him, else on the last one behind him.
bool RunnerController::FindSafePositionOnRooftop(Vec3& position) {
  const PlaceableObject* roof = nullptr;
  auto isRoof = [](const PlaceableObject& object) {
    return object.Class().IsA(engine::ClassOf<CollidableObject>()) && object.ObstacleSize.z >= kShortestRoof &&
           static_cast<const CollidableObject&>(object).CollidableType == CollidableTypes::Rooftop;
  };
  auto isAhead = [&] { return roof && roof->Node().Position().z >= position.z; };
  for (size_t i = 0; i < NearObstacles.size() && !isAhead(); ++i)
    if (isRoof(*NearObstacles[i])) roof = NearObstacles[i].Get();
  if (!isAhead()) {
    auto far = std::find_if(LowFarAwayObjects.begin(), LowFarAwayObjects.end(), [&](auto& o) { return isRoof(*o); });
    if (far != LowFarAwayObjects.end()) roof = far->Get();
  }
  if (!roof) return false;
  Vec3 onRoof = roof->Node().Position();
  if (!FindSafePositionOnRooftopObstacle(onRoof)) return false;
  position = onRoof;
  return true;
}

bool RunnerController::FindSafePositionOnRooftopObstacle(Vec3& position) {
  position.z += kOntoRoof;
  bool found = false;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects}) {
    Vec3 ground(position.x, kProbeHeight, position.z);
    if (!collisionController->FindGroundPosition(ground, false, *list)) continue;
    position.y = found ? std::max(position.y, ground.y) : ground.y;
    found = true;
  }
  return found;
}

void RunnerController::FindSafePositionInDrowns(Vec3& position) {
  std::vector<const PlaceableObject*> waters;
  for (Placeables* list : {&NearObstacles, &LowFarAwayObjects})
    for (auto& object : *list)
      if (object->Class().IsA(engine::ClassOf<DrownTrigger>()) && std::abs(object->Node().Position().x) < 1)
        waters.push_back(object.Get());
  for (;;) {
    auto water = std::find_if(waters.begin(), waters.end(), [&](const PlaceableObject* object) {
      const float begin = object->Node().Position().z;
      return begin - kBeforeWater < position.z && position.z < begin + object->ObstacleSize.z;
    });
    if (water == waters.end()) return;
    position.z = (*water)->Node().Position().z + (*water)->ObstacleSize.z + kAfterWater;
    waters.erase(water);
  }
}

// --- the guide ---

void RunnerController::ShowGuide(GuideFun fun, float backdrop) {
  runnerInputController->EnableInput(true);
  shouGuide = true;
  runnerUiController->ShowGuide(fun, backdrop);
}

void RunnerController::HideGuide() {
  runnerInputController->EnableInput(false);
  shouGuide = false;
  runnerUiController->HideGuide();
}

void RunnerController::OnlyRecActions(GuideFun fun, bool force) {
  characterPathKinematics->OnlyRecActions(MoveOf(fun), force);
}

bool RunnerController::PreviousAction(GuideFun fun) const {
  const MoveActions last = characterPathKinematics->GetPreviousAction();
  for (GuideFun move : {GuideFun::Up, GuideFun::Down, GuideFun::Left, GuideFun::Right})
    if (last == MoveOf(move)) return fun == move;
  return fun == GuideFun::SlowDown;
}

void RunnerController::TriggerPos(Vec3 position) { characterPathKinematics->TriggerPos(position); }
void RunnerController::SetGuide() { characterPathKinematics->SetGuide(); }
void RunnerController::ResetGuide() { characterPathKinematics->ResetGuide(); }

void RunnerController::TimeScale(float speed, float seconds) {
  engine::Time::SetScale(speed);
  StopRoutine(guideRoutine_);
  guideRoutine_ = StartRoutine(RestoreTimeScale(seconds));
}

engine::Routine RunnerController::RestoreTimeScale(float seconds) {
  co_await engine::Seconds{seconds};
  HideGuide();
  engine::Time::SetScale(1);
}

}  // namespace game
