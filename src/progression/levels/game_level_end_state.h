#pragma once
#include <optional>
#include <vector>

#include "shell/states/popup_state.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

class CommonGameLevelStar;
class CommonRewardsUI;
class GameActionButton;
class GameLevelManager;
class GameLevelMissionItem;
class GameOverController;

// After a victory first the goals and stars, then the reward; after a defeat how far he came.
class GameLevelEndUICtroller : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void ShowVictory(const GameLevelManager& levels);
  void ShowDefeat(const GameLevelManager& levels);
  void ShowReward();
  void ShowDoubled();
  std::optional<GameAction> ActionOfLeaving() const;  // of the button that leads on; there may be none for a moment

 private:
  void ShowWayOn();

  engine::Ref<GameActionButton> btn_restart, btn_restart2, btn_continue, btn_continue2, btn_continue3, VideoDouble;
  std::vector<engine::Ref<GameLevelMissionItem>> missionItems;
  engine::Ref<CommonRewardsUI> rewards;
  engine::Ref<CommonGameLevelStar> levelStars;
  engine::Ref<engine::SceneObject> vectory, defeat, States1, States2, Title1, Title2;
  engine::Ref<engine::Slider> sld_progress, sld_bossHp_progress;
  engine::Ref<engine::Text> lb_gl_Progress, sld_bossHp_text;
};

// The result of a level run. The run has already given its stars and its reward; a video gives that reward once more.
class GameLevelEndState : public PopupState<GameLevelEndUICtroller> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void RestarGameLevel();

 private:
  GameOverController& Scene() const;
  void PlayDoublingVideo();
  void OnRewardDoubled();
  void Leave();
};

}  // namespace game
