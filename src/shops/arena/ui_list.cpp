/*
 * Connects an infinite table to its rank rows: one callback collects the item of each row made,
 * the other tells that item which data it now shows.
 */
#include "shops/arena/ui_list.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "shell/lists/ui_infinite_table.h"
#include "shops/arena/ziz_main_rank_item.h"

namespace game {

CLASS(UIList).MustBind();
CLASS(UIListItem).MustBind();

void UIList::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("mDataCount", mDataCount)("mInfiniteTable", mInfiniteTable);
}

void UIList::StartUp() {
  // Set before rows are made, since a row made unheard would shift the indices of mListItem.
  mInfiniteTable->onGetItemComponent = {this, &UIList::OnRowMade};
  mInfiniteTable->onReposition = {this, &UIList::OnRowPlaced};
}

void UIList::Refresh() {
  mInfiniteTable->SetTableDataCount(mDataCount);
  mInfiniteTable->RefreshData();
}

void UIList::OnRowMade(engine::SceneObject& row) { mListItem.emplace_back(row.Get<ZIZMainRankItem>()); }

void UIList::OnRowPlaced(engine::SceneObject&, int dataIndex, int childIndex) {
  // Relies on childIndex following the order of making; at() throws for an unknown row.
  mListItem.at(size_t(childIndex))->Refresh(dataIndex);
}

void UIListItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("mId", mId);
}

// Index 0 shows as 1.
void UIListItem::Refresh(int index) { mId->SetText(std::to_string(index + 1)); }

}  // namespace game
