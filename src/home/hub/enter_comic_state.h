#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
}

namespace game {

class GameActionButton;

// The comic that a new player sees in place of the hub. It is the first branch of the guide.
class EnterComicState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

// One picture for each tap; the tap on the last one closes it.
class EnterComicUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void NextComic();
  void CloseComic();  // tells the guide

 private:
  void ShowPicture();

  engine::Ref<GameActionButton> ComicBtn;
  engine::Ref<engine::Image> ComicImg;
  std::vector<std::string> comicList;
  size_t index = 0;
};

// Lets the label that asks for a tap blink, by the canvas group beside it.
class EnterComicContinueTips : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;

 private:
  float alpha = 0.2f;    // at the dim end
  float alphaSpeed = 8;  // the part of the remaining way that it goes in a second
  bool isShow = true;    // it is on its way to the dim end
};

}  // namespace game
