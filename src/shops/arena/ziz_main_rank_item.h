#pragma once
#include <vector>

#include "data/config/shop_tables.h"
#include "data/save/arena_records.h"
#include "engine/objects/component.h"

namespace engine {
class Text;
class UiRect;
}  // namespace engine

namespace game {

class PlayerHeadComponent;
class UIInfiniteTable;
class UIList;

// One row of the arena's leaderboard.
class ZIZMainRankItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Refresh(int index);                             // in the list of the view that it is in
  void Show(const ArenaPlayerInfo& player, int rank);  // 0: he has none

 private:
  engine::Ref<engine::SceneObject> selfBgImg;
  engine::Ref<engine::Text> rankText, notRankText, nameText, scoreText;
  engine::Ref<PlayerHeadComponent> m_head;
  std::vector<engine::Ref<engine::SceneObject>> rankImgs;  // the medals
};

// The leaderboard. Its rows slide into place each time that it is filled.
class ZIZMainRankView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void Init(const std::vector<ArenaPlayerInfo>& players);
  void OnLeave();

  std::vector<ArenaPlayerInfo> Players;

 private:
  engine::Ref<engine::UiRect> m_ListRoot;
  engine::Ref<engine::SceneObject> m_NilText;
  engine::Ref<UIInfiniteTable> m_Table;
  engine::Ref<UIList> m_List;
};

// One band of ranks with what it wins.
class ZIZMainRewardsItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(const GameRank& band);

 private:
  engine::Ref<engine::SceneObject> m_Bg2;  // marks the player's own band
  engine::Ref<engine::Text> m_First, m_TextRank;
  engine::Ref<engine::SceneObject> m_ItemRoot, m_ItemPrefab;
};

// All bands of ranks.
class ZIZMainRewardsView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();

 private:
  engine::Ref<engine::UiRect> m_ListRoot;
  engine::Ref<engine::SceneObject> m_ItemPrefab;
};

}  // namespace game
