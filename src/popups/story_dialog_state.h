#pragma once
#include <string>

#include "shell/states/popup_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct Dialog;

// A speaker on each side. The last words of the other one stay to be read.
class StoryDialogController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void ShowPage(const Dialog& page);

 private:
  struct Side {
    engine::Ref<engine::SceneObject> panel;
    engine::Ref<engine::Image> portrait;
    engine::Ref<engine::Text> name;
    engine::Ref<engine::Text> words;
    std::string portraitName;  // of who spoke here last
  };
  engine::Ref<GameActionButton> BtnNext;
  Side left_, right_;
};

// What the friends say to one another: a chain of rows of the table Dialog. Its data is the id of the first. The back
// key turns the page, too: nobody leaves in the middle.
class StoryDialogState : public PopupState<StoryDialogController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override { CurDialogInfo = nullptr; }

 private:
  void TurnTo(int pageId);
  int firstPage_ = 0;
  const Dialog* CurDialogInfo = nullptr;
};

}  // namespace game
