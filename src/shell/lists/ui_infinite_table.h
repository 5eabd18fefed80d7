#pragma once
#include <deque>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class UiRect;
}

namespace game {

ENUM(UIInfiniteTableLayout, Horizontal, Vertical)  // the direction in which it scrolls

// One row object of a table.
struct UIInfiniteTableItem {
  engine::Ref<engine::SceneObject> mObj;
  int mChildIndex = 0;  // counts the objects in the order of their making
  int mDataIndex = -1;  // of the entry that it shows

  void OnShow(engine::Vec3 position) const;
  void OnHide() const;  // parks it far outside of the window
};

// A list of any length with objects only for the rows in view; they are used again while the player scrolls. It stands
// on the content of a ScrollRect, whose node is its parent and its window. Rows appear a frame after the first count.
class UIInfiniteTable : public engine::Component {
 public:
  using Layout = UIInfiniteTableLayout;

  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;

  int TableDataCount() const { return mTableDataCount; }
  void SetTableDataCount(int count);
  void Refresh();                                 // for the present scroll position
  void RefreshData();                             // hands out every row in view again
  int GetSuggestPos() const;                      // how far the content overhangs the window, at most 600
  int GetItemChildIndexByIndex(int index) const;  // of the object that shows that entry; 0 when none does

  engine::Delegate<void(engine::SceneObject&, int /*dataIndex*/, int /*childIndex*/)> onReposition;  // fill the row
  engine::Delegate<void(engine::SceneObject&)> onGetItemComponent;  // a row object was made
  engine::Delegate<void()> onLoadEnd;                               // the first rows stand

  Layout mLayout = Layout::Vertical;
  int mColumns = 1;  // rows side by side, across the direction of scrolling
  engine::Vec2 mItemSize{100};
  engine::Vec2 mSpcaing{0};
  float mTopSpcaing = 0;  // before the first line
  float mAddLength = 0;   // after the last
  engine::Ref<engine::SceneObject> tempItem;

 private:
  engine::Routine OnDelayCreateItem();
  void OnValueChanged(engine::Vec2);
  void CreateItem(int dataIndex);
  const UIInfiniteTableItem* FindItem(int dataIndex) const;
  int Along() const { return mLayout == Layout::Vertical ? 1 : 0; }  // as an index into sizes
  float LengthOf(int lines, int axis) const;
  int FirstVisibleLine() const;
  engine::Vec3 PositionOf(int dataIndex) const;

  engine::Ref<engine::UiRect> mScrollTrans;  // the window
  engine::Ref<engine::UiRect> mContentTrans;
  int mMaxLineCount = 1;   // lines that exist as objects
  int mCurLineIndex = -1;  // the first of them
  int mTableDataCount = 0;
  int childCount = 0;  // objects made so far
  bool mIsInitEnd = false;
  std::vector<UIInfiniteTableItem> mItemList;
  std::deque<UIInfiniteTableItem> mUnusedItemQueue;
};

}  // namespace game
