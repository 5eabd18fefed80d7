#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"
#include "shell/states/scene_controller.h"

namespace engine {
class Material;
}

namespace game {

class CharacterInstance;
class GameActionButton;
class ImageTextController;
enum class Quality : int;

ENUM(RestoreConfirmResolutions, Back, Restore, Discard, No)

// Shared by the choice and its confirmation, which writes the answer into it.
struct RestoreData {
  RestoreConfirmResolutions RestoreConfirmResolution = RestoreConfirmResolutions::Back;
  bool IsRestoreOld = false;
  DESCRIBE(RestoreConfirmResolution, IsRestoreOld)
};

// The choice between an older saved game and the present one. This edition keeps no games elsewhere, so nothing leads
// here; whoever does gives it the two heroes and fills the screen's numbers.
class RestoreState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnAction(GameAction action, const Value& data) override;

  engine::Ref<CharacterInstance> BECharacterInstance;  // of the saved game
  engine::Ref<CharacterInstance> CurrentCharacterInstance;

 private:
  void GoOnWith(CharacterInstance* kept, CharacterInstance* dropped);
  std::shared_ptr<RestoreData> restoreData;
};

// The two stages on which the heroes stand.
class RestoreController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  void SetCharacters(CharacterInstance& character1, CharacterInstance& character2, Quality quality);

 private:
  engine::Ref<engine::Material> ShadowMaterial;
  engine::Ref<engine::SceneObject> TargetPosition1, TargetPosition2;
};

// What one of the two games has reached.
class RestoreSummary : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  engine::Ref<ImageTextController> HighScore, Multiplier, Coins, Gems, Tokens;
};

class RestoreUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  engine::Ref<RestoreSummary> OldGame, CurrentGame;

 private:
  engine::Ref<GameActionButton> RestoreGameButton, KeepCurrentGameButton;
};

}  // namespace game
