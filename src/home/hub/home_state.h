#pragma once
#include <optional>

#include "engine/geometry/math.h"
#include "engine/platform/date_time.h"
#include "home/hub/home_state_data.h"
#include "runner/character/lock.h"
#include "shell/states/base_game_state.h"

namespace game {

class CharacterAnimationEvents;
class HomeController;
class HomeUIController;

// The hub: from here every run starts and every feature is reached. After Go the hero's clip leads the run's camera,
// and actions are ignored, until the clip says that the run may load.
class HomeState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnLoad(BaseGameState* previousState, const Value& data) override;
  BaseGameState* OnPreEnter(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnPreExit(BaseGameState* nextState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  // What he chose before he went must still be there when his run begins.
  bool CanLoadGrid() const override { return !IsTransitioning; }

  bool IsTutorialAllowed() const;                      // the player stays, rather than passing through
  void SetActiveCamera(bool hubCamera, bool clamped);  // else the run's, led by the hero's clip
  void SubscribeToAnimationEvents(bool subscribe);
  void SelectWorld(bool next);
  void UnLockSelectWorld(int worldIndex);  // shows it at once
  void FinishFadeAction() { TriggerRunnerLoad = true; }
  void OnCloseDoorAnimationFinish();

  engine::Ref<HomeController> homeController;
  engine::Ref<HomeUIController> homeUIController;

 private:
  void LoadAndSetCharacter();
  void UpdateAds(const BaseGameState* previousState);
  void OnScrollUp();
  void PrepareEndlessRun();
  void OnGoPressed();
  void GameActionGo();
  void LoadRunner();
  bool TryOfferSignIn();
  void OnIntroIdleDone() { SetActiveCamera(true, false); }

  HomeStateData entry_;
  // The day's sign-in is offered at the start, after each run and on a new day, until it is taken.
  std::pair<engine::DateTime, int> offered_;  // when last: that day, and how many runs he had ended
  float stayed_ = 0;                          // seconds since it was entered
  bool IsTransitioning = false;               // from Go on
  bool TriggerRunnerLoad = false;             // the run may load
  Lock leaves_;                               // from Go on, the hero stays who he is
  engine::Ref<CharacterAnimationEvents> subscribedTo_;
  std::optional<engine::Vec2> StartPosition;  // of the finger, while it is down
};

}  // namespace game
