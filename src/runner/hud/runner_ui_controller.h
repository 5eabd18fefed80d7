#pragma once
#include "engine/objects/world.h"
#include "runner/character/enums.h"
#include "runner/hud/guide_fun.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
class MountSkillManager;
class RunnerController;
class RunnerSpecialEventUIController;
class RunnerStateData;

// What the player sees over a run: score, coins, raccoons, the pause button, the fever's.
class RunnerUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;

  void Init(RunnerStateData& data, RunnerController& run);
  void OnCrash();
  void InitHpBarProgress(int /*maximum*/) { crashed_ = false; }  // the hero runs, with all his health: it isn't shown
  void RefreshHpBarProgress(int /*maximum*/) {}
  void SetHpBarProgress(int /*value*/) {}
  void SetFeverProgressBarValue(int energy, int maximum);
  void SetFreezeState(bool on) {
    if (on) engine::Unbuilt("frost on the run's display");
  }
  void SetCharacter(CharacterType) {}
  void PlayShowUIAnimation(bool /*afterHeadStart*/, bool /*instantly*/) {}
  void PlayHideUIAnimation() {}
  void TryShowBoostsUI() {}
  void TryHideBoostsUI() {}
  void UpdateRaccoonCurrency();
  void PlayNandutishengUIEF() { engine::Unbuilt("the sign that a run becomes faster"); }
  void PlaySpecialEventGameOverSequence() { engine::Unbuilt("the end of a won level"); }
  void ShowGuide(GuideFun, float) { engine::Unbuilt("the guide within a run"); }
  void HideGuide() {}
  void ShowGoldRewardTip() { engine::Unbuilt("the tip of a fight's coins"); }
  void HideGoldRewardTip() {}
  void PauseQTE() {}
  void ResumeQTE() {}
  void RunGameOver() { engine::Unbuilt("the display's end of a run"); }
  void OnEndRun() {}
  void OnExit() {}
  bool CanReciveBackAction() const { return !crashed_; }

  engine::Ref<MountSkillManager> mountSkillManager;
  engine::Ref<RunnerSpecialEventUIController> runnerSpecialEventUIController;  // in runs of the special event

 private:
  void SetFeverUIState();
  void Show(engine::Ref<engine::Text>& text, int64_t& shown, int64_t value);

  engine::Ref<engine::Text> Score, Coins, Raccoons;
  engine::Ref<GameActionButton> PauseButton, FeverButton;
  engine::Ref<engine::SceneObject> FeverUIPanel;
  engine::Ref<engine::Image> imgFever, feverProgressBar;
  engine::Ref<RunnerStateData> data_;
  engine::Ref<RunnerController> run_;
  int64_t score_ = -1, coins_ = -1, raccoons_ = -1;  // as shown
  bool crashed_ = false;
};

}  // namespace game
