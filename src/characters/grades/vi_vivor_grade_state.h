#pragma once
#include "shell/actions/game_action.h"
#include "shell/states/popup_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

namespace game {

class VorodGradeLevelItem;

// The grade screen: the badge on one tab, the ladder on the other. Its buttons carry their actions in the template.
class VorodGradeUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnter() { SwitchView(m_CurrentTab, true); }
  void SwitchView(GameAction tab, bool forced);  // Left is the badge, Right the ladder
  void SelectedItem(int index);
  void CloseLevelPanel();

 private:
  engine::Ref<engine::Image> btnGrade, btnView;
  engine::Ref<engine::Sprite> Sprite1;  // of the selected tab's button
  engine::Ref<engine::Sprite> Sprite2;  // of the other one
  engine::Ref<engine::SceneObject> GradePanel, LevelPanel, LevelUpPanel, m_LevelListRoot, LevelItemPrefeb;
  engine::Ref<engine::Text> AttrTitle, Attribute1, Attribute2, Attribute3;
  std::vector<engine::Ref<VorodGradeLevelItem>> LevelItemList;
  GameAction m_CurrentTab = GameAction::Left;
};

// The hero's ninja grade, opened from the ninja screen. Nothing raises it in this edition.
class ViVivorGradeState : public PopupState<VorodGradeUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;
};

}  // namespace game
