#pragma once
#include <string>

#include "shell/states/base_game_state.h"

namespace game {

class SkinSceneUIController;
struct skin_config;

// The skins: the player tries them on, buys them and wears them. A skin that is tried on really is the selected
// character meanwhile, so every way out must put the worn one back. The hub leads here.
class SkinSceneState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override;

  void ReSetSelectSkin();  // back to the one that is worn

 private:
  SkinSceneUIController& Screen() const;
  void SelectSkin(const skin_config& skin);        // tries it on
  void ShowReceivedSkin(const skin_config& skin);  // one that came while the wardrobe was open
  void BuySkin(const skin_config& skin);
  void WearSkin(const skin_config& skin);  // the skin manager has it as the worn one already
  void ShowHero();                         // in the skin that the screen has selected
  void PlayEntrance(const std::string& characterId);
  void GoHome();
};

}  // namespace game
