#include "characters/skins/skin_scene_ui_controller.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/skins/vi_vivor_skin_mgr.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/scroll_rect.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "foundation/events/common_events.h"
#include "foundation/text/localization_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/images/palette.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Value;

CLASS(SuitItemController).MustBind();
CLASS(SkinIconItemController).MustBind();
CLASS(SkinSceneUIController).MustBind();

namespace {

constexpr int kSuitsInRow = 4;

void ReportVisit() {
  std::string owned;
  for (int id : Skins().GetHasSkins()) owned += (owned.empty() ? "" : ",") + std::to_string(id);
  const AliCloudSkinEnter record(Skins().HasBoughtSkin(), "[" + owned + "]");
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::Skin_Enter, record);
}

}  // namespace

// --- cells ---

void SuitItemController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SelectTag", SelectTag)("IconSprite", IconSprite)("HasImg", HasImg)("WearImg", WearImg)("LockImg", LockImg);
  f("ClickBtn", ClickBtn);
}

void SuitItemController::InitData(FCGameStateManager& states, const skinSuit_config& suit) {
  suitId_ = suit.Id;
  if (Skins().HasBoughtSkin() || suit.Id == kGuideSuit)
    ClickBtn->RegisterClick(states, GameAction::Suit_Select, Value::Of(suit));
  IconSprite->SetSprite(RZItemMgr::GetItemIconImageName(suit.iconLarge));
  ClickBtn->Node().SetName("SuitItem" + std::to_string(suit.Id));  // the guide finds it by this name
}

void SuitItemController::RefreshSelectSuitBySuitItem(const skinSuit_config* selected) {
  const bool isSelected = selected && selected->Id == suitId_;
  SelectTag->SetActive(isSelected);
  HasImg->SetActive(!isSelected);
  LockImg->SetActive(!Skins().CheckSuitHasBySuitId(suitId_));
  WearImg->SetActive(Skins().CheckSuitWearBySuitId(suitId_));
}

void SkinIconItemController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ClickBtn", ClickBtn)("SelectImg", SelectImg)("IconSprite", IconSprite);
}

void SkinIconItemController::InitData(FCGameStateManager& states, const skin_config& skin, bool isSelected) {
  if (Skins().HasBoughtSkin()) ClickBtn->RegisterClick(states, GameAction::Skin_Select, Value::Of(skin));
  IconSprite->SetSprite(RZItemMgr::GetItemIconById(skin.itemId));
  SelectImg->SetActive(isSelected);
}

// --- the screen ---

void SkinSceneUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseBtn", CloseBtn)("BuyBtn", BuyBtn)("HaveBtn", HaveBtn)("WearBtn", WearBtn)("LockBtn", LockBtn);
  f("BuyPriceText", BuyPriceText)("BuyPriceImage", BuyPriceImage)("LockText", LockText)("LockTipsText", LockTipsText);
  f("ShopBtn", ShopBtn)("SuitNameText", SuitNameText)("SkinNameText", SkinNameText)("SkinIconGrid", SkinIconGrid);
  f("SkinIconItem", SkinIconItem)("SuitGrid", SuitGrid)("SuitItem", SuitItem)("SuitGridScroll", SuitGridScroll);
  f("LoadMask", LoadMask).Optional("ChangeCharacter_seq", ChangeCharacter_seq);
}

void SkinSceneUIController::OnAwake() {
  Skins().TopUpForFirstPurchase();  // it decides what can be selected below
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  ShopBtn->RegisterClick(*gameStateManager, GameAction::Shop);
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &SkinSceneUIController::ColorPrice});
  InitSuitItem();
  ReportVisit();
}

void SkinSceneUIController::InitSuitItem() {
  const auto suits = Skins().GetSkinSuitList();
  while (SuitItemControllers.size() < suits.size())
    SuitItemControllers.emplace_back(AddCell<SuitItemController>(SuitGrid->Node(), *SuitItem));
  RefreshFirstPurchase();
  const skinSuit_config* worn = Skins().curSkinSuit;
  const int wanted = Skins().HasBoughtSkin() && worn ? worn->Id : kGuideSuit;
  auto shown = std::ranges::find(suits, wanted, &skinSuit_config::Id);
  if (shown == suits.end()) shown = suits.begin();  // newer tables have dropped it
  if (shown != suits.end()) SetCurSelectSuitItem(*shown, false);
  ScrollToSuit(int(shown - suits.begin()), int(suits.size()));
}

void SkinSceneUIController::RefreshFirstPurchase() {
  const bool hasBought = Skins().HasBoughtSkin();
  LoadMask->SetActive(!hasBought);
  SuitGridScroll->SetAxes(false, hasBought);
  const auto suits = Skins().GetSkinSuitList();
  for (size_t i = 0; i < suits.size(); ++i) SuitItemControllers[i]->InitData(*gameStateManager, *suits[i]);
}

void SkinSceneUIController::ScrollToSuit(int index, int suitCount) {
  const int row = index / kSuitsInRow;
  const bool isInMiddle = row != 0 && row < suitCount / kSuitsInRow - 1;  // then some of the row above stays in view
  const float rows = isInMiddle ? (float(row) - 0.3f) * 0.7f : float(row);
  engine::UiRect& grid = *SuitGridScroll->Content();
  grid.SetAnchoredPosition({grid.AnchoredPosition().x, rows * SuitGrid->CellSize().y});
}

bool SkinSceneUIController::IsSuitGridScrollDraing() const { return SuitGridScroll->Dragging(); }

void SkinSceneUIController::PlaySuitSeq() {
  if (ChangeCharacter_seq) ChangeCharacter_seq->Play("Intro", false);
}

const skin_config* SkinSceneUIController::SetCurSelectSuitItem(const skinSuit_config* suit, bool isWear) {
  // The first purchase is offered whatever he wears, and a tap on it is always answered.
  const bool hasBought = Skins().HasBoughtSkin();
  if (!suit || (hasBought && CurSelectSuitItem && CurSelectSuitItem->Id == suit->Id && !isWear)) return nullptr;
  if (isWear) RefreshFirstPurchase();
  CurSelectSuitItem = skinSuit_configMgr::Find(suit->Id);
  const bool holdsWorn = hasBought && Skins().CheckSuitWearBySuitId(suit->Id);
  CurSelectSkinItem = skin_configMgr::Find(holdsWorn ? Skins().GetCurWearingSkin() : suit->skins.at(0));
  RefreshSelectSuit();
  return CurSelectSkinItem;
}

bool SkinSceneUIController::SetCurSelectSkitItem(const skin_config& skin) {
  if (CurSelectSkinItem && CurSelectSkinItem->Id == skin.Id) return false;
  CurSelectSkinItem = skin_configMgr::Find(skin.Id);
  RefreshSelectSuit();
  return true;
}

void SkinSceneUIController::RefreshSelectSuit() {
  for (auto& cell : SuitItemControllers) cell->RefreshSelectSuitBySuitItem(CurSelectSuitItem);
  if (!CurSelectSuitItem || !CurSelectSkinItem) return;
  SuitNameText->SetText(CurSelectSuitItem->name);
  SkinNameText->SetText(CurSelectSkinItem->name);
  RefreshButtons(*CurSelectSkinItem);
  RefreshLock(*CurSelectSkinItem);
  RefreshSkinIcons();
}

void SkinSceneUIController::RefreshButtons(const skin_config& skin) {
  BuyPriceImage->SetSprite(RZItemMgr::GetItemIconById(skin.priceType));
  BuyPriceText->SetText(std::to_string(skin.priceNum));
  ColorPrice();

  // The guide finds only active objects, so while it lasts the button hides by turning edge-on.
  const SkinInfoType state = Skins().GetSkinInfoTypeBySkinId(skin.itemId);
  const bool isForSale = state == SkinInfoType::Unlocking;
  BuyBtn->Node().SetActive(isForSale || !Main::Instance().viVivorGuideMgr->IsTutorialDone());
  BuyBtn->Node().SetLocalEuler({0, isForSale ? 0 : 90, 0});
  HaveBtn->Node().SetActive(state == SkinInfoType::Wearing);
  WearBtn->Node().SetActive(state == SkinInfoType::Unlocked);
  LockBtn->Node().SetActive(state == SkinInfoType::CantUnlock);

  const Value row = Value::Of(skin);
  BuyBtn->RegisterClick(*gameStateManager, GameAction::Buy, row);
  HaveBtn->RegisterClick(*gameStateManager, GameAction::Skin_Selected, row);
  WearBtn->RegisterClick(*gameStateManager, GameAction::Skin_Wear, row);
}

void SkinSceneUIController::ColorPrice(const Value&) {
  if (!CurSelectSkinItem) return;
  const skin_config& skin = *CurSelectSkinItem;
  const bool canPay = Main::Instance().rzItemMgr->JudgeCurrencyEnnough(ItemType(skin.priceType), skin.priceNum);
  BuyPriceText->SetColor(PriceColor(canPay));
}

void SkinSceneUIController::RefreshLock(const skin_config& skin) {
  const bool isEventReward = ViVivorSkinMgr::IsSpecialEventRewardSkin(skin.itemId);
  LockTipsText->SetActive(isEventReward);
  LockBtn->RegisterClick(*gameStateManager, GameAction::Skin_CantUnlock, Value::Of(skin));
  LockBtn->SetInteractable(isEventReward);  // it leads there
  if (isEventReward)
    LockText->SetText(L10n::GetText("Goto"));
  else if (ViVivorSkinMgr::IsChapterRewardSkin(skin.itemId))
    LockText->SetText(L10n::GetText("NeedCompleteChapterUnlock"));
  else if (const skin_config* first = skin_configMgr::Find(CurSelectSuitItem->skins.at(0)))
    LockText->SetText(L10n::GetText("NeedUnlock", first->name));
}

// The icons are used again: the one that was just tapped must outlive its tap.
void SkinSceneUIController::RefreshSkinIcons() {
  const std::vector<int>& ids = CurSelectSuitItem->skins;
  while (SkinIconItemControllers.size() < ids.size())
    SkinIconItemControllers.emplace_back(AddCell<SkinIconItemController>(*SkinIconGrid, *SkinIconItem));
  for (size_t i = 0; i < SkinIconItemControllers.size(); ++i) {
    const skin_config* skin = i < ids.size() ? skin_configMgr::Find(ids[i]) : nullptr;
    SkinIconItemControllers[i]->Node().SetActive(skin != nullptr);
    if (skin) SkinIconItemControllers[i]->InitData(*gameStateManager, *skin, skin == CurSelectSkinItem);
  }
}

}  // namespace game
