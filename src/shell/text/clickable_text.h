#pragma once
#include <optional>
#include <string>

#include "engine/interface/event_system.h"
#include "shell/actions/game_action.h"
#include "shell/enums.h"

namespace engine {
class Text;
}

namespace game {

class FCGameStateManager;

// A text with a link in it: a tap on a sign between the start string and the end string fires an action. The text must
// take touches. Indices count the bytes of the text.
class ClickableText : public engine::Component, public engine::IPointerClick {
 public:
  void Describe(engine::Fields&) override;
  void OnPointerClick(engine::PointerEvent& event) override;

  void RegisterClick(FCGameStateManager& manager, GameAction action);
  void RegisterClick(FCGameStateManager& manager, GameAction action, engine::Value data);
  bool IsClickActionSet() const { return ClickGameAction != GameAction::None; }
  bool CanTriggerPointerClick() const;
  bool FireActionClick();
  int GetIndexOfClick(engine::Vec2 screen, const engine::Camera* camera) const;  // -1 beside all signs
  void SetIndex();                                                               // finds the link in the present text

  engine::Ref<engine::Text> Text;
  std::string ClickableTextStartString;
  std::string ClickableTextEndString;
  GameAction ClickGameAction = GameAction::None;
  engine::Value UserActionData;

 private:
  std::optional<int> ClickableTextStartIndex;  // found at the first tap; -1 when the string isn't in the text
  std::optional<int> ClickableTextEndIndex;
  engine::Ref<FCGameStateManager> gameStateManager;
};

}  // namespace game
