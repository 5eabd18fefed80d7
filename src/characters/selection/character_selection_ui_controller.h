#pragma once
#include <optional>

#include "runner/character/enums.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class CharacterSkinGroup;
class CharacterSpecialOfferButtonController;
class CharacterTutorialController;
class DividersUiController;
class FCCharacterController;
class GameActionButton;
class ImageTextController;
class Localizer;
class SkewedRectangle;

std::optional<std::string> RescueTextKey(CharacterType type);  // nothing for Rufo, who was never caught

// A skin's cell on the character screen: its picture, a marker, and a bar with a field for each of its parts.
class CharacterSkinController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetData(engine::Sprite* sprite, bool markerVisible, int numberOfSkinParts);

 private:
  engine::Ref<engine::Image> image_;
  engine::Ref<engine::SceneObject> Marker;
  engine::Ref<DividersUiController> dividers_;  // on the bar
  engine::Ref<SkewedRectangle> Fill;
};

// The screen of the character selection: a button over each portal, the skins, and one of several buttons below.
class CharacterSelectionUIController : public OffsetedUIController {
 public:
  enum class EquipButtonState { Locked, Select };

  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnter(const CharacterSkinGroup& previewed);
  CharacterTutorialController& TutorialController() const;

  void SelectCharacter(const CharacterSkinGroup& character);
  void SelectSkin(int slot);
  void EnableUiForPortals(bool enable);
  struct Hiding {
    bool instant = false;
    bool fromSelect = false;  // a hero was chosen
    bool changeStateToHome = false;
  };
  void HideCharScreenSeq(const Hiding& how);
  void OpenTryItDialog();
  void PlayCharacterBuySeq(const FCCharacterController& bought);
  void ToggleScoreMultipler(bool enable, int score);
  void UpdateTicketCurrency(int tokens);

  // --- Each shows its button in place of the others. ---
  void ToggleBuyButton(int price);
  void ToggleBoxOpenButton(bool hasBoxes);
  void ToggleEquipButton(EquipButtonState state, CharacterType type);
  void ToggleRZFirstSpecialOfferButton() { ShowOnly(FirstBuyGameActionButton); }

  // --- Called by its sequences. ---
  void UnlockCharacterAfterSkinPurchase() { EnableUiForPortals(true); }
  void ChangeStateToHomeScreen();
  void ShowBuilder();
  void OnShowTransitionEnd();
  void MoveCameraToBonusSkinState();  // gives its place to a bonus skin; unused in this edition

  std::vector<engine::Ref<GameActionButton>> CharacterButtons;  // over the side portals
  std::vector<engine::Ref<GameActionButton>> SkinButtons;       // each with a CharacterSkinController

 private:
  void ShowOnly(const engine::Ref<GameActionButton>& shown);

  // These carry their actions in the template.
  engine::Ref<GameActionButton> CharacterButtonSelected, CloseButton, SelectGameActionButton, BuyGameActionButton;
  engine::Ref<GameActionButton> CharacterBoxOpenGameActionButton, LockGameActionButton, FirstBuyGameActionButton;
  engine::Ref<GameActionButton> TokenButton;
  engine::Ref<CharacterSpecialOfferButtonController> SpecialOfferButton;
  engine::Ref<Localizer> LockedTextLocalizer, BuyButtonLocalizer, BoxOpenLocalizer;
  engine::Ref<ImageTextController> TokensImageTextController, BonusMultiplierTextController;
  engine::Ref<engine::SceneObject> BonusMultiplierImage;
  engine::Ref<sequencing::PloverSequence> SkinSelectSeq, SkinDeselectSeq, MultiplierScoreSeq;
  engine::Ref<sequencing::PloverSequence> CharacterSelectionUIShowHide, CharacterBuySeq;
  engine::Ref<CharacterTutorialController> tutorial_;

  bool UiShown = false;
  size_t SkinSelected = 0;
};

}  // namespace game
