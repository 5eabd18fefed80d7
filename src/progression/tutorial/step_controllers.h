#pragma once
// Tutorials within a run that go through a list of steps, one for each tutorial trigger on the track.
#include <span>

#include "engine/content/enum_names.h"
#include "engine/objects/object.h"

namespace game {

class RunnerController;

// An Enable step lets the player make its move early; the one after it stops the run until he has made it.
ENUM(TutorialStepEnum, EnableUp, Up, EnableDown, Down, EnableRight, Right, EnableLeft, Left, BossSpawnRaccoons,
     RaccoonHit, Go)
ENUM(AllowedActions, Jump, Duck, FirstLane, SecondLane, ThirdLane)

class BaseTutorialController : public engine::Object {
 public:
  explicit BaseTutorialController(RunnerController& run) : run_(run) {}

  virtual std::span<const TutorialStepEnum> StepsSequence() const { return {}; }
  virtual std::span<const AllowedActions> ActionsSequence() const { return {}; }  // what each pair of steps is after
  virtual bool ShouldLoadTutorialLevel() const = 0;
  virtual bool NextTutorialLevelBlock();  // counts a block; whether the tutorial is through

  void TryStartTutorial();    // listens to the hero's moves
  void TryToStartTutorial();  // its stage begins: no move is allowed
  void TryToPauseTutorialStepOnCollision();
  void Pause();
  void Resume();
  void EndRun();

  TutorialStepEnum CurrentTutorialStep = TutorialStepEnum::EnableUp;
  bool IsTutorialInProgress = false;
  bool TutorialPause = false;  // the run stands until he makes the move
  size_t TutorialStepCount = 0;
  int TutorialLevelCount = 0;

 protected:
  virtual void HandleTutorialStepIncrease() {}
  virtual bool CanShowTutorial() const { return true; }
  virtual void NextTutorialStep() { ++TutorialStepCount; }
  void EndTutorial();

  RunnerController& run_;  // owns it

 private:
  void Teach();
  void ShowSwipe() const;
  void TryToResumeTutorialStep();
  void ListenToMoves(bool listen);
};

// Jump, slide and change lanes, then run into a raccoon. Unused in this edition.
class BaseRunnerTutorialController : public BaseTutorialController {
 public:
  using BaseTutorialController::BaseTutorialController;
  std::span<const TutorialStepEnum> StepsSequence() const override;
  std::span<const AllowedActions> ActionsSequence() const override;
  bool ShouldLoadTutorialLevel() const override { return TutorialLevelCount < 2; }

 private:
  void HandleTutorialStepIncrease() override;
  bool CanShowTutorial() const override { return CurrentTutorialStep != TutorialStepEnum::BossSpawnRaccoons; }
  void NextTutorialStep() override;
};

// One block with a gadget, for a player who has run a few times. Unused in this edition.
class GadgetRunnerTutorialController : public BaseTutorialController {
 public:
  using BaseTutorialController::BaseTutorialController;
  std::span<const TutorialStepEnum> StepsSequence() const override;
  bool ShouldLoadTutorialLevel() const override;

 private:
  void HandleTutorialStepIncrease() override { EndTutorial(); }
};

// Seven blocks over the roofs, after the first stage. It has no steps. Unused in this edition.
class RooftopRunnerTutorialController : public BaseTutorialController {
 public:
  using BaseTutorialController::BaseTutorialController;
  bool ShouldLoadTutorialLevel() const override;
  bool NextTutorialLevelBlock() override;
};

}  // namespace game
