/*
 * Builds the shop's cards and switches its loading page. For each pack the controller instantiates
 * the card prefab under its root, looks up two sprites by the pack's SpriteName, lets the card
 * fill itself and then ties the card's buttons to the Buy action. Init prepares the screen when
 * the shop is entered.
 */
#include "shops/mall/rz_shop_ui_controller.h"

#include "data/config/shop_tables.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(RZShopItem).MustBind();
CLASS(RZShopUIController).MustBind();

void RZShopItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("buybtn1", buybtn1)("buybtn2", buybtn2)("PurchaseCurrencyIcon", PurchaseCurrencyIcon)("Card", Card);
  f("PurchaseCount", PurchaseCount)("CostCount", CostCount);
}

void RZShopItem::initItem(const PayConfig& pack, engine::Sprite* picture, engine::Sprite* card) {
  iapid = pack.IapId;
  PurchaseCount->SetText(pack.Title);
  CostCount->SetText(pack.ShowPrice);
  if (card) Card->SetSprite(card);
  if (!picture) return;
  PurchaseCurrencyIcon->SetSprite(picture);
  // Fits the image to the new sprite; without a picture the size stays as authored too.
  PurchaseCurrencyIcon->SetNativeSize();
}

// The id goes along as the action's data, so initItem has to run first; otherwise both buttons
// would be registered with an empty id.
void RZShopItem::RegisiterbuyButton(FCGameStateManager& states) {
  for (auto& button : {buybtn1, buybtn2}) button->RegisterClick(states, GameAction::Buy, iapid);
}

void RZShopUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("ShopItemRoot", ShopItemRoot)("ShopItemPrefab", ShopItemPrefab)("LoadingPage", LoadingPage);
  f("closeButton", closeButton)("Atlas", Atlas)("Cards", Cards)("TitleAnimation", TitleAnimation);
}

void RZShopUIController::initializeItem(const PayConfig& pack) {
  RZShopItem& item = *engine::Instantiate(*ShopItemPrefab, ShopItemRoot.Get()).Get<RZShopItem>();
  // Looked up with find, since operator[] would add an empty entry for a name that has no card.
  const auto card = Cards.find(pack.SpriteName);
  item.initItem(pack, Atlas->Find(pack.SpriteName), card == Cards.end() ? nullptr : card->second.Get());
  item.RegisiterbuyButton(*gameStateManager);
}

void RZShopUIController::Init() {
  closeButton->RegisterClick(*gameStateManager, GameAction::Close);
  HideLoadingPage();  // while another screen lay over the shop, it didn't hear how a purchase ended
  TitleAnimation->Play(true, false);
}

void RZShopUIController::ShowLoadingPage() { LoadingPage->SetActive(true); }
void RZShopUIController::HideLoadingPage() { LoadingPage->SetActive(false); }

}  // namespace game
