#pragma once
#include "shell/states/base_game_state.h"

namespace game {

// The loading bar, from the first picture until the first real screen. The start-up raises its target in steps; the bar
// follows by 60 units a second. Progress and listeners last from one entry to the next.
class RZLoadingState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  // The target is cut to the maximum. Forced, the bar stands there at once, and nobody is told.
  void SetProgress(float maximum, float value, bool force);
  void SetProgress(float value, bool force) { SetProgress(m_MaxProgress, value, force); }
  float Progress() const { return m_CurrentProgress; }
  float MaxProgress() const { return m_MaxProgress; }

  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  bool CanLoadGrid() const override { return true; }

  engine::Event<float> OnLoadingProgressUpdate;
  engine::Event<> OnLoadingProgressComplete;  // the bar reached its maximum by stepping

 private:
  float m_MaxProgress = 100, m_TargetProgress = 0, m_CurrentProgress = 0;
};

}  // namespace game
