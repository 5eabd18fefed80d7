#include "shell/text/clickable_text.h"

#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"
#include "shell/actions/game_action_control.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(ClickableText).MustBind();

void ClickableText::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Text", Text)("ClickableTextStartString", ClickableTextStartString);
  f("ClickableTextEndString", ClickableTextEndString)("ClickGameAction", ClickGameAction);
}

void ClickableText::RegisterClick(FCGameStateManager& manager, GameAction action) {
  gameStateManager = manager;
  ClickGameAction = action;
}

void ClickableText::RegisterClick(FCGameStateManager& manager, GameAction action, engine::Value data) {
  RegisterClick(manager, action);
  UserActionData = std::move(data);
}

bool ClickableText::CanTriggerPointerClick() const { return IsClickActionSet() && TakesActions(gameStateManager); }

bool ClickableText::FireActionClick() { return FireAction(gameStateManager, ClickGameAction, UserActionData); }

void ClickableText::OnPointerClick(engine::PointerEvent& event) {
  if (!CanTriggerPointerClick()) return;
  event.used = true;
  const int index = GetIndexOfClick(event.position, event.camera.Get());
  if (!ClickableTextStartIndex || !ClickableTextEndIndex) SetIndex();
  if (index > *ClickableTextStartIndex && index < *ClickableTextEndIndex) FireActionClick();
}

int ClickableText::GetIndexOfClick(engine::Vec2 screen, const engine::Camera* camera) const {
  const auto point = engine::ScreenToLocal(Text->Node(), screen, camera);
  if (!point) return -1;
  for (const auto& sign : Text->LaidOut().Signs()) {
    const auto box = Text->BoxAt(sign.at);
    if (box && box->Contains(*point)) return int(sign.at);
  }
  return -1;
}

void ClickableText::SetIndex() {
  const auto indexOf = [this](const std::string& part) {
    const size_t at = Text->GetText().find(part);
    return at == std::string::npos ? -1 : int(at);
  };
  ClickableTextStartIndex = indexOf(ClickableTextStartString);
  ClickableTextEndIndex = indexOf(ClickableTextEndString);
}

}  // namespace game
