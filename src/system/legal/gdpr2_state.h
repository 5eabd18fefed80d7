/*
 * Declares the detailed consent page: the data it is opened with, its state, and the controllers
 * for the page, the list and a single provider. The page's controller owns no ticks itself; it
 * refers to the list, which refers to the cells, and each cell holds its own tick.
 */
#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Text;
}

namespace game {

class ClickableText;
class GameActionButton;

struct GDPR2Data {
  bool EnterFirstState = false;  // it is a step of the first start; else the settings opened it
  DESCRIBE(EnterFirstState)
};

// The consent in detail, for each provider of ads. This edition has no providers, and keeps no choice.
class GDPR2State : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  // Copied from GDPR2Data on load, because Ok and Close need it long after that data was handed
  // in.
  bool EnterFirstState = false;
};

class GDPRProviderController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states);
  bool Checked() const { return checked_; }
  void SetChecked(bool checked);
  void ToggleCheck() { SetChecked(!checked_); }

  // Public, so that whoever calls GenerateNewProvider can write to the new cell.
  engine::Ref<engine::Text> ProviderText;

 private:
  engine::Ref<engine::SceneObject> CheckmarkImage;
  engine::Ref<GameActionButton> Button;
  bool checked_ = false;
};

class GDPRProvidersController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  GDPRProviderController& GenerateNewProvider(FCGameStateManager& states);
  void ToggleAllProviders(bool checked);

 private:
  engine::Ref<engine::SceneObject> GridLayout, AdProviderPrefab;
  // Filled by GenerateNewProvider in the order of the calls.
  std::vector<engine::Ref<GDPRProviderController>> CellList;
};

class GDPR2UIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(bool fromSettings);

  // Public, because the state reaches through it to tick or untick the whole list.
  engine::Ref<GDPRProvidersController> ProvidersController;

 private:
  engine::Ref<GameActionButton> ButtonSelectAll, ButtonDeselectAll, ButtonSubmit, ButtonPrivacyPolicy, ButtonClose;
  engine::Ref<ClickableText> NormalDescriptionButton, SettingsDescriptionButton;
};

}  // namespace game
