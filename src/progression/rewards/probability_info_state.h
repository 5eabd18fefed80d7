#pragma once
#include <memory>
#include <string>

#include "engine/content/describe.h"
#include "engine/content/enum_names.h"
#include "shell/states/popup_state.h"

namespace game {

class ClickableText;
class GameActionButton;
class Localizer;

ENUM(ProbabilityInfoType, Boxes, Roullete)

struct ProbabilityInfoData {
  ProbabilityInfoType Type = ProbabilityInfoType::Boxes;
  std::string Url;
  engine::Ref<BaseGameState> NextState = {};  // else the state below
  engine::Value NextStateData = {};
  DESCRIBE(Type, Url)
};

class ProbabilityInfoUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(ProbabilityInfoType type);

 private:
  engine::Ref<GameActionButton> ButtonClose, ButtonSkip, ButtonOk;
  engine::Ref<ClickableText> TextLinkButton;
  engine::Ref<Localizer> TextLocalizer;
  engine::Color LinkColor;
};

// Tells of the odds of the boxes or the wheel, with a link to the page that lists them.
class ProbabilityInfoState : public PopupState<ProbabilityInfoUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUnload() override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  std::shared_ptr<ProbabilityInfoData> data_;
};

}  // namespace game
