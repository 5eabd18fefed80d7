#pragma once
// Small tutorials that belong to one screen each, and work with the hand and the dim layer of TutorialHelper.
#include "data/items/reward_type.h"
#include "engine/objects/component.h"
#include "engine/objects/delegate.h"
#include "runner/character/enums.h"
#include "shell/enums.h"

namespace engine {
class LayoutElement;
class UiRect;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class GameActionButton;
class Localizer;
enum class GameStates : int;

// What they share.
class ScreenTutorial : public engine::Component {
 public:
  virtual void TryStopTutorial();
  static void Hide();  // the hand, and the dim layer
  bool WasTutorialHandShown() const { return TutorialHandShown; }

  bool TutorialInProgress = false;

 protected:
  static constexpr float kBreath = 0.6f;  // seconds before each thing that it points at

  void Begin(engine::Routine routine);                      // in place of the one that runs
  void PointAt(engine::UiRect& target, GameStates screen);  // for a player who hesitates on that screen

  bool TutorialHandShown = false;

 private:
  engine::RoutineHandle routine_;
};

// The results and the builder have nothing to lead through but the common part. Unused in this edition.
class GameOverTutorialController : public ScreenTutorial {};
// Unused in this edition.
class BuilderTutorialController : public ScreenTutorial {};

// Leads the player to a character, and then to one of his skins. The character screen never starts it.
class CharacterTutorialController : public ScreenTutorial {
 public:
  void Describe(engine::Fields&) override;
  void StartTutorial();
  void TryStopTutorial() override;
  void OnCharacterButtonClicked(CharacterType type) { DidClickCharacter = type == TutorialCharacterType; }
  void OnSkinButtonClicked(int index);

  CharacterType TutorialCharacterType = CharacterType::Rufo;
  std::vector<engine::Ref<GameActionButton>> CharacterButtons;  // each with its character as the action's data
  engine::Ref<engine::UiRect> SkinButton;
  engine::Ref<engine::LayoutElement> DummySkinButton;  // keeps the skin button's place while that is lifted

 private:
  engine::Routine Lead();

  bool DidClickCharacter = false, DidClickSkin = false;
};

// The hub's part in the intro story. Unused in this edition.
class HomeTutorialController : public ScreenTutorial {
 public:
  void Describe(engine::Fields&) override;
  void PlayIntroUISequence();
  static bool CanUnlockNextWorld();

 private:
  engine::Ref<sequencing::PloverSequence> TutorialSequence;
};

// On the reward popup: explains a reward that is a boost.
class BoostsIntroductionController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void TryIntroduceBoost(RewardType type);

 private:
  engine::Ref<Localizer> BoosterIntroductionTitle, BoosterIntroductionSubtitle;
  engine::Ref<engine::SceneObject> BoosterIntroductionPanel;
};

// Lets the sequence of the special event's last panel close its state. No screen of this edition has it.
class CallBackForStateEnd : public engine::Component {
 public:
  void SetCloseCallbackForLastSpecialEventPanel(engine::Delegate<void()> callback) { CloseState = std::move(callback); }
  void CloseLastState();  // once for each callback

 private:
  engine::Delegate<void()> CloseState;
};

}  // namespace game
