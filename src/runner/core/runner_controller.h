#pragma once
#include <memory>

#include "audio/enums.h"
#include "data/enums.h"
#include "runner/character/enums.h"
#include "runner/core/run_effects.h"
#include "runner/core/run_guide.h"
#include "runner/core/run_portals.h"
#include "runner/core/run_powers.h"
#include "runner/core/run_track.h"
#include "shell/states/scene_controller.h"

namespace game {

class BossFightController;
class CharacterAnimationController;
class CharacterInstance;
class CollisionController;
class FCCharacterController;
class FeverController;
class HorizonController;
class PickUpsController;
class ProjectileController;
class RunConfiguration;
class RunnerGadgetsController;
class RunnerInputController;
class RunnerPhysicsController;
class RunnerSpecialEventController;
class RunnerSpecialEventUIController;
class RunnerTutorialsController;
class RunnerUIController;
class SuperpowerController;
class TeamworkController;
class VfxManager;
class WorldStreamingController;

// How a run begins.
struct RunEntry {
  bool withIntro = false;       // the hero first plays his entrance, from the hub or from the game-over screen
  bool restart = false;         // the player starts again without going to the hub
  bool benchmark = false;       // nobody plays: the run measures the frame rate
  bool fromIntroStory = false;  // the very first run, right after the story
};

// The scene of a run. It owns the run's parts, starts and ends runs, and steps everything in a fixed order each frame.
// Its bases hold one subject each, with its state: whoever has the run calls run.ShakeCamera() and needn't know which
// of them does it. What is new gets a class of its own.
//
//   runner_controller.cpp       its set-up, and how a run begins and ends
//   runner_controller_step.cpp  each frame, and what is counted in it
//   runner_controller_save.cpp  pauses, crashes, a second life, and how the hero lands in a run
class RunnerController : public SceneController,
                         public RunTrack,    // the level blocks and what stands on them
                         public RunPortals,  // the way into other worlds and over the rooftops
                         public RunPowers,   // superpower, storm, weapons, fever
                         public RunEffects,  // what is shown on the hero and around him
                         public RunGuide {   // stops him and waits for one swipe
 public:
  RunnerController();
  ~RunnerController() override;
  void Describe(engine::Fields&) override;
  void StartUp() override;

  // --- a run, from its start to its end ---
  void Init();     // call once, after the scene is loaded
  void OnEnter();  // the run has become the current state: it listens to the hero's clips
  void StartRun(engine::Vec3 startPosition, RunnerStateData& data, const RunEntry& entry);
  void OnLandingEnd();  // the hero's entrance is over, and the player takes control
  void OnUpdate() override;
  void OnLateUpdate() override;
  void Pause();
  void Resume(float timeScaling);  // the run's clock eases from that scale back to 1
  void OnCrash();                  // does nothing while a crash is in progress
  void OnQTECrash();               // the same without the crash clip, for a failed quick-time event
  void OnSaveMe(CrashMode mode);
  void OnSaveMeEnd();                                       // his clip has him on his feet again
  void ResetCharacterToStartPosition(bool resetRaceStart);  // on a fresh track, without ending the run
  void FinishRun();                                         // ends the run as if he had lost
  void EndRun();
  void OnAppQuit() override;
  void OnExit();  // another state covers it, or it closes

  // --- its parts ---
  engine::Ref<CharacterPathKinematics> characterPathKinematics;  // the hero's way
  engine::Ref<CharacterAnimationController> characterAnimationController;
  engine::Ref<CharacterInstance> character;                // the selected hero, to whose clips the run listens
  engine::Ref<FCCharacterController> characterController;  // his figure
  engine::Ref<SuperpowerController> superpowerController;
  engine::Ref<RunnerInputController> runnerInputController;
  engine::Ref<CollisionController> collisionController;
  engine::Ref<RunnerPhysicsController> runnerPhysicsController;
  std::unique_ptr<WorldStreamingController> worldStreamingController;
  engine::Ref<PrefabPoolManager> prefabPoolManager;
  engine::Ref<HorizonController> horizonController;
  engine::Ref<PickUpsController> pickUpsController;
  engine::Ref<ProjectileController> projectileController;
  engine::Ref<RunnerGadgetsController> runnerGadgetsController;
  engine::Ref<FeverController> feverController;
  engine::Ref<TeamworkController> teamworkController;
  engine::Ref<BossFightController> bossFightController;
  engine::Ref<VfxManager> vfxManager;
  engine::Ref<RunnerUIController> runnerUiController;  // the run's display
  std::unique_ptr<RunnerSpecialEventController> runnerSpecialEventController;
  std::unique_ptr<RunnerTutorialsController> runnerTutorialsController;

  // --- this run ---
  engine::Ref<UniverseData> universeData;
  engine::Ref<RunnerStateData> runnerStateData;
  engine::Ref<WorldData> StartWorld;
  std::shared_ptr<RunConfiguration> runConfiguration;  // as it was at Init; a newer one waits for the next scene
  bool IsInBenchmarkMode = false;
  bool IsIntroTransition = false;  // the hero is on his way from the hub, and actions are ignored
  bool Paused = false;
  bool CrashInProgress = false;  // from a crash until a save-me or the next run
  engine::Event<> OnCleanUp;     // raised when something moving runs him over

  // --- counters, reports ---
  void AddToRaccoonBalanceAndUpdateUI(int amount);
  void AddToCoinBalanceAndUpdateUI(int amount);
  void OnEnableInput();
  std::string GetStateName() const;  // the name of the stage under the hero
  int GetDeathPos() const;           // units from the start of his level block

 private:
  void SetSelectedCharacter(CharacterInstance* character);
  void CleanCharacterAnimationEvents();
  void SetCallbacks(bool activate);
  void InitBossFightController(bool fromIntroStory);
  void ListenToProgress();
  void ReportToLevel();
  void ResetGadgets();
  void CleanupScene();
  void UpdateRunner();
  void CalculateScore(engine::Vec3 from, engine::Vec3 to);

  // --- events of the hero's clips, and progress ---
  void ResumeHp();  // heals one percent
  void OnShowUI();
  void OnLandingStart();
  void OnEventEndVfx();
  void SetMusicState(MusicState state);
  void OnSpecialEventProgressUpdate(GoalType goal, int amount);
  void OnMainMissionProgressUpdate(GoalType goal, int amount);
  RunnerSpecialEventUIController* SpecialEventPanel() const;

  float AccumulatedDistance = 0;  // run since the score was last counted
  float totalDistance = 0;        // run since the start
};

}  // namespace game
