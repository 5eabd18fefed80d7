#pragma once
#include "shell/states/popup_state.h"
#include "shell/states/ui_controller.h"

namespace game {

class UIAnimationComponent;

// The tasks of the grade tutorial, each with a piece of the badge. With all of them done the pieces can be put
// together.
class VorodGradeTutorialUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void OnEnter() { SwitchMode(m_IsFinished); }
  bool isComplete() const;
  void PlayCompositeEffect();
  void PlayQuadFx(int taskId);  // lights that task's piece

  int nFinishCount = 0;  // of the first tasks; authored, for nothing counts them in this edition

 private:
  void SwitchMode(bool finished);
  void ShowEffects(bool show);

  engine::Ref<engine::SceneObject> UIFinished, UIUnfinished, TaskList, TaskPrefab;
  engine::Ref<UIAnimationComponent> UIAnimation;
  std::vector<engine::Ref<engine::SceneObject>> FxItems;
  std::vector<engine::Ref<engine::SceneObject>> QuadList;  // the pieces; the first child of each is its light
  bool m_IsFinished = false;
};

// Explains the ninja grades. Nothing in this edition leads here.
class ViVivorGradeTutorialState : public PopupState<VorodGradeTutorialUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;

 private:
  void Compose();
};

}  // namespace game
