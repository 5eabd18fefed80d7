#pragma once
#include "data/config/shop_tables.h"
#include "data/config/table.h"
#include "engine/content/enum_names.h"
#include "engine/interface/event_system.h"
#include "engine/objects/component.h"
#include "shell/main.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

ENUM(ZIZTab, Main, Shop)

// The bar at the lower edge that leads between the arena and its shop (@widgets/arena/tabs).
class ZIZCommonBottomTab : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void SetCurrentTab(ZIZTab tab);

 private:
  engine::Ref<GameActionButton> m_ButtonZIZ, m_ButtonShop, m_ButtonBack;
  engine::Ref<engine::SceneObject> m_ImageZIZ, m_ImageSelectedZIZ, m_ImageShop, m_ImageSelectedShop;
};

// The panel on the arena's screen where a video gives a ticket. Its price is only shown: tickets can't be bought.
class ZIZMainGetTicket : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void InitPanel();

 private:
  void WatchVideo();

  engine::Ref<engine::Button> m_CloseBtn, m_ShowADBtn;
  engine::Ref<engine::Text> m_BuyPrice;
  engine::Ref<engine::Image> m_BuyIcon;
};

// A milestone of the arena's shop that shows its tip while it is pressed. Unused in this edition.
class ZIZShopTotalItem : public engine::Component, public engine::IPointerPress {
 public:
  void Describe(engine::Fields&) override;
  void OnPointerDown(engine::PointerEvent&) override;
  void OnPointerUp(engine::PointerEvent&) override;
  void OnPointerCancel(engine::PointerEvent& event) override { OnPointerUp(event); }
  void SetReciveState();

 private:
  engine::Ref<GameActionButton> btn_recive;
  engine::Ref<engine::Text> tx_state;
  engine::Ref<engine::SceneObject> Tips;
};

class ZIZMainRewardItem : public ZIZShopTotalItem {};

// One draw of the arena's shop as a cell that can be chosen. Unused in this edition.
class ZIZShopItemUI : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitData(const ZIZShopData& row);
  void ResetDisplay();

  const ZIZShopData* shopData = nullptr;

 private:
  engine::Ref<engine::SceneObject> bgSelected, border;
};

// One item cell for each reward, in place of what the parent holds.
void FillRewardCells(engine::SceneObject& parent, const engine::SceneObject& cell, const ItemPairs& rewards);

}  // namespace game
