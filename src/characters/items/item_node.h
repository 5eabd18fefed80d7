#pragma once
#include "data/config/table.h"
#include "data/enums.h"
#include "engine/interface/event_system.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

// The cell in which every screen shows an item (@widgets/item_cell): frame, picture, count and markers. A tap calls the
// handler that its screen gave it; without one it opens the item's tips, if it was filled that way.
class ItemNode : public engine::Component, public engine::IPointerClick, public engine::IPointerPress {
 public:
  using ClickAction = engine::Delegate<void(ItemNode&)>;

  void Describe(engine::Fields&) override;

  // These forget the handler and the look. An item that the table lacks is an error of the table.
  void Init(int itemId, int count, bool clickOpensTips, bool isEquipped = false,
            FramIconBgType frame = FramIconBgType::Default, bool showFrame = true);
  void InitItemInfo(const ItemPair& reward, bool isFirst);  // not the first time: marked as received
  void Clear();

  int ItemId() const { return itemId_; }
  int ItemCount() const { return itemCount_; }
  bool ItemIsEquiped() const { return isEquipped_; }
  void SetClickAction(ClickAction action) { m_onClickAction = std::move(action); }

  void SetItemCount(int count);    // writes the label, and hides it for 0
  void ShowItemCount(bool show);   // the label with what lies under it
  void ShowItemCounts(bool show);  // the label alone
  void ShowItemIcon(bool show);
  void ShowItemIsEquip(bool show);
  void SetItemColorBgByQuality(int quality);

  // Its looks.
  void ShowItemMarked(bool dark);
  void OnLocked();
  void OnUnLocked();
  void OnSelected();
  void OnNoSelected();  // another one is chosen: dark and locked
  void OnCancelSelect() { Reset2Normal(); }
  void Reset2Normal();
  void State();  // plain, with lock and check put away

  void OnPointerClick(engine::PointerEvent&) override;
  void OnPointerUp(engine::PointerEvent&) override;

 private:
  void ShowPictures(FramIconBgType frame);

  engine::Ref<engine::Image> m_ItemLVImage;  // the frame
  engine::Ref<engine::Image> m_IconImage;
  engine::Ref<engine::Image> m_FeagmentsBj;  // frame and icon of a fragment
  engine::Ref<engine::Image> m_FeagmentsIcon;
  engine::Ref<engine::SceneObject> m_IsEquippedGO;
  engine::Ref<engine::Text> m_CountText;
  engine::Ref<engine::Image> m_DiMarked;  // under the count
  engine::Ref<engine::Image> m_Locked;
  engine::Ref<engine::Image> m_Checkmark;
  engine::Ref<engine::SceneObject> Geted;  // marks a reward that was received

  int itemId_ = 0;
  int itemCount_ = 0;
  bool isEquipped_ = false;
  bool m_needClickFuc = false;  // a tap opens the tips
  ClickAction m_onClickAction;
};

// A cell with "x5" below it (@widgets/counted_cell).
class BottomNumItemNode : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int itemId, int count);
  int CountFontSize() const { return m_TextSize; }
  void SetFontSize(int size);

 private:
  engine::Ref<ItemNode> m_Item;
  engine::Ref<engine::Text> m_TextCount;
  int m_TextSize = 32;
};

// An item's large picture with its amount. RZItemMgr::GetItemIcon makes one.
class ItemIconController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(int itemId, int amount);

 private:
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Text> Amount;
};

}  // namespace game
