#pragma once
#include "engine/objects/component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

class ItemNode;
struct MallGoods;

// The details of an item, over whatever screen asked for them. CreateMenuTipsManager keeps the one for the whole app.
class ItemShowTips : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void Open(int itemId, int count, bool isEquipped);
  void Close();

 private:
  void ShowAttributes(int itemId);

  engine::Ref<engine::Button> m_CloseButton;
  engine::Ref<engine::Text> m_NameText;
  engine::Ref<engine::Text> m_LvText;  // the quality
  engine::Ref<engine::Text> m_DescriptionText;
  engine::Ref<engine::SceneObject> m_PropertyList;
  engine::Ref<engine::SceneObject> m_PropertyPrefab;  // one row of it
  engine::Ref<ItemNode> m_showItem;
};

// The same for something that the mall sells, with a button that fires Buy with the offer's id.
class BuyItemTips : public ItemShowTips {
 public:
  void Describe(engine::Fields&) override;
  void Open(const MallGoods& offer, bool isEquipped);

 private:
  engine::Ref<engine::Button> m_BuyButton;
};

}  // namespace game
