/*
 * Shows a long table with just enough row objects to fill the window. A new count sets the
 * content's length and, until the table has started, a routine that waits a frame, does the first
 * Refresh and calls onLoadEnd. From then on scroll events lead to Refresh, which parks the rows
 * that left the range and has CreateItem reuse them for entries that came in. A reused row still
 * holds its former entry, so onReposition must fill it completely.
 */
#include "shell/lists/ui_infinite_table.h"

#include <algorithm>
#include <cmath>

#include "engine/interface/scroll_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"

namespace game {

using engine::Vec2;
using engine::Vec3;

CLASS(UIInfiniteTable).MustBind();

void UIInfiniteTableItem::OnShow(Vec3 position) const { mObj->SetLocalPosition(position); }
// A parked row stays active and is only moved away.
void UIInfiniteTableItem::OnHide() const { mObj->SetLocalPosition(Vec3(10000)); }

void UIInfiniteTable::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("mLayout", mLayout)("mColumns", mColumns)("mItemSize", mItemSize)("mSpcaing", mSpcaing);
  f("mTopSpcaing", mTopSpcaing)("mAddLength", mAddLength)("tempItem", tempItem);
}

void UIInfiniteTable::StartUp() {
  engine::Ref<engine::SceneObject> window = Node().Parent();
  mScrollTrans = window->Get<engine::UiRect>();
  mContentTrans = Get<engine::UiRect>();
  engine::Ref(window->Get<engine::ScrollRect>())->OnValueChanged.Add(this, &UIInfiniteTable::OnValueChanged);
  // The pivot lies on the edge where the content starts, which FirstVisibleLine and PositionOf
  // take as their origin.
  mContentTrans->SetPivot(mLayout == Layout::Vertical ? Vec2(0.5f, 1) : Vec2(0, 0.5f));
}

// The delayed start ends with a deactivation, such as that of a screen that another one covers at once.
void UIInfiniteTable::OnEnable() {
  if (!mIsInitEnd && mTableDataCount > 0) StartRoutine(OnDelayCreateItem());
}

float UIInfiniteTable::LengthOf(int lines, int axis) const {
  // There is one gap fewer than lines: 10 lines of 100 with gaps of 10, 20 before and 30 after
  // give 20 + 1090 + 30 = 1140.
  return mTopSpcaing + std::ceil(mItemSize[axis] * float(lines) + mSpcaing[axis] * float(lines - 1)) + mAddLength;
}

void UIInfiniteTable::SetTableDataCount(int count) {
  if (std::exchange(mTableDataCount, count) == count) return;
  Vec2 size(0);
  // Rounds up to whole lines: 10 entries in 3 columns make (10 + 2) / 3 = 4.
  size[Along()] = LengthOf((count + mColumns - 1) / mColumns, Along());
  engine::Ref(Get<engine::UiRect>())->SetSizeDelta(size);
  if (!mIsInitEnd && Running()) StartRoutine(OnDelayCreateItem());
}

engine::Routine UIInfiniteTable::OnDelayCreateItem() {
  co_await engine::NextFrame{};
  // Set before onLoadEnd, so that a RefreshData called from there takes effect.
  mIsInitEnd = true;
  Refresh();
  if (onLoadEnd) onLoadEnd();
}

void UIInfiniteTable::OnValueChanged(Vec2) {
  if (mIsInitEnd) Refresh();
}

int UIInfiniteTable::FirstVisibleLine() const {
  const Vec2 position = mContentTrans->AnchoredPosition();
  const float passed = mLayout == Layout::Vertical ? position.y : -position.x - mTopSpcaing;
  return int(std::max(passed, 0.0f) / (mItemSize + mSpcaing)[Along()]);
}

Vec3 UIInfiniteTable::PositionOf(int dataIndex) const {
  const Vec2 step = mItemSize + mSpcaing;
  const float along = mTopSpcaing + mItemSize[Along()] / 2 + step[Along()] * float(dataIndex / mColumns);
  const float across = step[1 - Along()] * (float(dataIndex % mColumns) - float(mColumns - 1) / 2);
  return mLayout == Layout::Vertical ? Vec3(across, -along, 0) : Vec3(along, -across, 0);
}

void UIInfiniteTable::Refresh() {
  const int line = FirstVisibleLine();
  // Measured each time: the window has its size only after the first layout, and the screen may change its shape.
  const int lines = int(std::ceil(mScrollTrans->Size()[Along()] / mItemSize[Along()])) + 1;
  // Scrolling within a line changes nothing. The extra line covers a window that cuts through a
  // line at both ends.
  if (line == mCurLineIndex && lines == mMaxLineCount) return;
  mCurLineIndex = line;
  mMaxLineCount = lines;

  const int first = line * mColumns;
  const int end = std::min((line + lines) * mColumns, mTableDataCount);
  // From the back, so that erasing skips no row. Parking comes before creating, so the freed rows
  // can be used at once.
  for (size_t i = mItemList.size(); i-- > 0;) {
    const UIInfiniteTableItem& item = mItemList[i];
    if (item.mDataIndex >= first && item.mDataIndex < end) continue;
    item.OnHide();
    mUnusedItemQueue.push_back(item);
    mItemList.erase(mItemList.begin() + long(i));
  }
  for (int index = first; index < end; ++index) {
    if (!FindItem(index)) CreateItem(index);
  }
}

void UIInfiniteTable::RefreshData() {
  if (!mIsInitEnd) return;
  // No line is -1, so Refresh can't return early; no entry is -1 either, so every row is parked
  // and handed out again.
  mCurLineIndex = -1;
  for (UIInfiniteTableItem& item : mItemList) item.mDataIndex = -1;
  Refresh();
}

void UIInfiniteTable::CreateItem(int dataIndex) {
  UIInfiniteTableItem item;
  if (!mUnusedItemQueue.empty()) {
    item = mUnusedItemQueue.front();
    mUnusedItemQueue.pop_front();
  } else if (tempItem) {
    // The number stays with the object for good, whichever entry it shows.
    item = {engine::Instantiate(*tempItem, &Node()), childCount++};
    item.mObj->SetLocalScale(Vec3(1));
    item.mObj->layer = Node().layer;
    item.mObj->SetActive(true);
    if (onGetItemComponent) onGetItemComponent(*item.mObj);
  } else {
    return engine::LogError("ResourcesLoad错误，找不到对应资源：" + Name());
  }
  item.mDataIndex = dataIndex;
  item.OnShow(PositionOf(dataIndex));
  // Listed before the callback, so GetItemChildIndexByIndex already finds the row from there.
  mItemList.push_back(item);
  if (onReposition) onReposition(*item.mObj, dataIndex, item.mChildIndex);
}

const UIInfiniteTableItem* UIInfiniteTable::FindItem(int dataIndex) const {
  const auto found = std::ranges::find(mItemList, dataIndex, &UIInfiniteTableItem::mDataIndex);
  return found == mItemList.end() ? nullptr : &*found;
}

int UIInfiniteTable::GetSuggestPos() const {
  constexpr float kFarthest = 600;
  const float overhang = LengthOf(mTableDataCount, int(engine::Axis::Vertical)) - mScrollTrans->Size().y;
  // A length of 1140 in a window of 800 gives 340; content that fits gives 0.
  return int(std::clamp(overhang, 0.0f, kFarthest));
}

int UIInfiniteTable::GetItemChildIndexByIndex(int index) const {
  const UIInfiniteTableItem* item = FindItem(index);
  return item ? item->mChildIndex : 0;
}

}  // namespace game
