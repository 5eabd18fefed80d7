#include "characters/selection/character_selection_ui_controller.h"

#include "characters/selection/character_selection_state.h"
#include "characters/skins/character_skin_group.h"
#include "data/items/rz_item_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "home/builder/builder_events.h"
#include "progression/tutorial/screen_tutorials.h"
#include "runner/character/fc_character_controller.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/images/dividers_ui_controller.h"
#include "shell/images/ui_graphics.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/text/image_text_controller.h"
#include "shell/text/localizer.h"
#include "shops/offers/special_offer_state.h"

namespace game {

CLASS(CharacterSkinController).MustBind();
CLASS(CharacterSelectionUIController).MustBind();
BIND_MEMBERS(CharacterSelectionUIController)
    .Call<&CharacterSelectionUIController::ChangeStateToHomeScreen>("ChangeStateToHomeScreen")
    .Call<&CharacterSelectionUIController::ShowBuilder>("ShowBuilder")
    .Call<&CharacterSelectionUIController::OnShowTransitionEnd>("OnShowTransitionEnd")
    .Call<&CharacterSelectionUIController::MoveCameraToBonusSkinState>("MoveCameraToBonusSkinState")
    .Call<&CharacterSelectionUIController::UnlockCharacterAfterSkinPurchase>("UnlockCharacterAfterSkinPurchase");

std::optional<std::string> RescueTextKey(CharacterType type) {
  switch (type) {
    case CharacterType::Selka:
      return "character.rescue_selka";
    case CharacterType::Bodo:
      return "character.rescue_bodo";
    case CharacterType::Pimmi:
      return "character.rescue_pimmi";
    case CharacterType::Oskar:
      return "character.rescue_oskar";
    default:
      return std::nullopt;
  }
}

void CharacterSkinController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Image", image_)("Marker", Marker)("DividersUiController", dividers_)("Fill", Fill);
}

void CharacterSkinController::SetData(engine::Sprite* sprite, bool markerVisible, int numberOfSkinParts) {
  image_->SetSprite(sprite);
  Marker->SetActive(markerVisible);
  dividers_->Node().SetActive(numberOfSkinParts > 0);
  dividers_->ShowDividers(numberOfSkinParts);
  Fill->SetFillAmount(0);  // parts can't be won in this edition
}

void CharacterSelectionUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("CharacterButtons", CharacterButtons)("CharacterButtonSelected", CharacterButtonSelected);
  f("CloseButton", CloseButton)("TokenButton", TokenButton)("SkinButtons", SkinButtons);
  f("SelectGameActionButton", SelectGameActionButton)("BuyGameActionButton", BuyGameActionButton);
  f("CharacterBoxOpenGameActionButton", CharacterBoxOpenGameActionButton);
  f("LockGameActionButton", LockGameActionButton)("FirstBuyGameActionButton", FirstBuyGameActionButton);
  f("SpecialOfferButton", SpecialOfferButton)("LockedTextLocalizer", LockedTextLocalizer);
  f("BuyButtonLocalizer", BuyButtonLocalizer)("BoxOpenLocalizer", BoxOpenLocalizer);
  f("TokensImageTextController", TokensImageTextController)("BonusMultiplierImage", BonusMultiplierImage);
  f("BonusMultiplierTextController", BonusMultiplierTextController)("MultiplierScoreSeq", MultiplierScoreSeq);
  f("SkinSelectSeq", SkinSelectSeq)("SkinDeselectSeq", SkinDeselectSeq)("CharacterBuySeq", CharacterBuySeq);
  f("CharacterSelectionUIShowHide", CharacterSelectionUIShowHide)("CharacterTutorialController", tutorial_);
}

void CharacterSelectionUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  TokenButton->RegisterClick(*gameStateManager, GameAction::Shop, true);
  for (size_t i = 0; i < CharacterButtons.size(); ++i)
    CharacterButtons[i]->RegisterClick(*gameStateManager, GameAction::Character, int(i) + 1);
  for (size_t i = 0; i < SkinButtons.size(); ++i)
    SkinButtons[i]->RegisterClick(*gameStateManager, GameAction::Skin, int(i));
}

void CharacterSelectionUIController::OnEnter(const CharacterSkinGroup& previewed) {
  SelectCharacter(previewed);
  UpdateTicketCurrency(Main::Instance().rzItemMgr->GetCurrency(ItemType::Token));
  if (!std::exchange(UiShown, true)) CharacterSelectionUIShowHide->Play("Show", false);
}

CharacterTutorialController& CharacterSelectionUIController::TutorialController() const { return *tutorial_; }

void CharacterSelectionUIController::SelectCharacter(const CharacterSkinGroup& character) {
  SpecialOfferButton->SetCharacterId(character.Id);
  const auto skins = character.UnlockableSkins();
  for (size_t i = 0; i < SkinButtons.size(); ++i) {
    SkinButtons[i]->Node().SetActive(i < skins.size());
    if (i >= skins.size()) continue;
    engine::Ref(SkinButtons[i]->Get<CharacterSkinController>())
        ->SetData(skins[i]->Picture(), i == SkinSelected, skins[i]->SkinPartCount());
  }
}

void CharacterSelectionUIController::SelectSkin(int slot) {
  if (slot < 0 || slot >= int(SkinButtons.size())) return;
  const auto play = [this](sequencing::PloverSequence& sequence) {
    sequence.SetActorParameter("Skin", SkinButtons[SkinSelected]->Node());
    sequence.Play("Run", false);
  };
  if (SkinButtons[SkinSelected]->Node().LocalScale().x > 1) play(*SkinDeselectSeq);
  SkinSelected = size_t(slot);
  play(*SkinSelectSeq);
}

void CharacterSelectionUIController::EnableUiForPortals(bool enable) {
  for (auto* buttons : {&CharacterButtons, &SkinButtons})
    for (auto& button : *buttons) button->SetEnabled(enable);
  for (auto& button : {SelectGameActionButton, CharacterBoxOpenGameActionButton, BuyGameActionButton,
                       LockGameActionButton, CharacterButtonSelected, CloseButton})
    button->SetEnabled(enable);
}

void CharacterSelectionUIController::HideCharScreenSeq(const Hiding& how) {
  UiShown = false;
  SpecialOfferButton->Visible = false;
  CharacterSelectionUIShowHide->SetBoolParameter("ChangeStateToHome", how.changeStateToHome);
  CharacterSelectionUIShowHide->SetBoolParameter("FromSelect", how.fromSelect);
  CharacterSelectionUIShowHide->Play("Hide", how.instant);
}

void CharacterSelectionUIController::OpenTryItDialog() {
  CharacterSelectionUIShowHide->SetBoolParameter("TryIt", true);
}

void CharacterSelectionUIController::PlayCharacterBuySeq(const FCCharacterController& bought) {
  auto parts = std::make_shared<sequencing::PloverActorList>();
  for (auto& renderer : bought.AllRenderers()) parts->emplace_back(renderer->Node());
  CharacterBuySeq->SetActorListParameter("Renderers", parts);
  EnableUiForPortals(false);
  CharacterBuySeq->Play(true, false);
}

void CharacterSelectionUIController::ToggleScoreMultipler(bool enable, int score) {
  BonusMultiplierImage->SetActive(enable);
  BonusMultiplierTextController->SetValue(score);
  if (enable) return MultiplierScoreSeq->Play(true, false);
  MultiplierScoreSeq->Stop();
  BonusMultiplierTextController->Node().SetLocalScale(engine::Vec3(1));
}

void CharacterSelectionUIController::UpdateTicketCurrency(int tokens) { TokensImageTextController->SetValue(tokens); }

void CharacterSelectionUIController::ShowOnly(const engine::Ref<GameActionButton>& shown) {
  for (auto& button : {SelectGameActionButton, BuyGameActionButton, CharacterBoxOpenGameActionButton,
                       LockGameActionButton, FirstBuyGameActionButton})
    button->Node().SetActive(button == shown);
}

void CharacterSelectionUIController::ToggleBuyButton(int price) {
  ShowOnly(BuyGameActionButton);
  BuyButtonLocalizer->Localize("argument_with_sprite", price);
}

void CharacterSelectionUIController::ToggleBoxOpenButton(bool hasBoxes) {
  ShowOnly(CharacterBoxOpenGameActionButton);
  BoxOpenLocalizer->Localize(hasBoxes ? "character.locked_open_btn" : "not_enough.buy_chest");
}

void CharacterSelectionUIController::ToggleEquipButton(EquipButtonState state, CharacterType type) {
  if (state == EquipButtonState::Select) return ShowOnly(SelectGameActionButton);
  ShowOnly(LockGameActionButton);
  if (const auto key = RescueTextKey(type)) LockedTextLocalizer->Localize(*key);
}

void CharacterSelectionUIController::ChangeStateToHomeScreen() {
  gameStateManager->StateOf<CharacterSelectionState>().NavigateToHomeScreen();
}

void CharacterSelectionUIController::ShowBuilder() { BuilderEvents::Get().OnMakeBuilderVisible(); }

void CharacterSelectionUIController::OnShowTransitionEnd() {
  SpecialOfferButton->Visible = SpecialOfferButton->CanShow();
  gameStateManager->StateOf<CharacterSelectionState>().OnTransitionEnd();
}

void CharacterSelectionUIController::MoveCameraToBonusSkinState() {
  constexpr int kBeforeTheRoom = 11;
  Node().SetActive(false);
  Main::Instance().uiManager->UICamera->order = kBeforeTheRoom;
}

}  // namespace game
