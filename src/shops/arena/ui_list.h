#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Text;
}

namespace game {

class UIInfiniteTable;
class ZIZMainRankItem;

// The arena's leaderboard: lets each row of its table show the rank that it is given.
class UIList : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void Refresh();

  int mDataCount = 100;

 private:
  void OnRowMade(engine::SceneObject& row);
  void OnRowPlaced(engine::SceneObject& row, int dataIndex, int childIndex);

  engine::Ref<UIInfiniteTable> mInfiniteTable;
  std::vector<engine::Ref<ZIZMainRankItem>> mListItem;  // in the order of their making
};

// A row that shows nothing but its number, from 1 on. Unused in this edition.
class UIListItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Refresh(int index);

 private:
  engine::Ref<engine::Text> mId;
};

}  // namespace game
