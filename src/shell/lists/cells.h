#pragma once
// The way to fill a list that is short enough to have an object for each entry. A layout group on the parent places
// them. For long lists there is UIInfiniteTable.
//
//   FillCells<RewardItemNode>(*list_, *cell_, rewards, [](RewardItemNode& cell, const ItemPair& reward) {
//     cell.Init(reward[0], reward[1], false);
//   });
#include "engine/objects/scene_object.h"

namespace game {

// A copy of the template as the parent's last child. Its root must have a Cell.
template <class Cell>
Cell& AddCell(engine::SceneObject& parent, const engine::SceneObject& original) {
  engine::SceneObject& copy = engine::Instantiate(original, &parent);
  copy.SetActive(true);  // the original may wait hidden within the screen
  return *engine::Ref<Cell>(copy.Get<Cell>());
}

inline void ClearCells(engine::SceneObject& parent) {
  while (parent.ChildCount() > 0) engine::Destroy(parent.Children().back());
}

// Replaces all children of the parent with one cell for each entry.
template <class Cell, class Entries, class Fill>
void FillCells(engine::SceneObject& parent, const engine::SceneObject& original, const Entries& entries, Fill fill) {
  ClearCells(parent);
  for (const auto& entry : entries) fill(AddCell<Cell>(parent, original), entry);
}

}  // namespace game
