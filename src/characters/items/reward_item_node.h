#pragma once
#include <memory>

#include "characters/items/item_node.h"

namespace game {

// A reward in a list (@widgets/reward_cell): the item's cell with "X400" below it. A tap on one that can be selected
// fires SelectedItem with the cell's own ItemPair, so that two equal rewards can be told apart by its address.
class RewardItemNode : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int itemId, int itemCount, bool isActiveSelected);
  void AppearAfter(float seconds);  // it pops in by itself; this lets it wait for its turn

  ItemNode& Item() const { return *m_Item; }
  int ItemConfigId() const { return m_Item->ItemId(); }
  int ItemCount() const { return m_Item->ItemCount(); }

  bool IsSelected = false;

 private:
  void OnClick(ItemNode&);

  engine::Ref<ItemNode> m_Item;
  engine::Ref<engine::Text> m_NameLable;
  engine::Ref<engine::Text> CountText;  // the cell's own, which stays hidden
  std::shared_ptr<ItemPair> m_ItemInfo;
};

}  // namespace game
