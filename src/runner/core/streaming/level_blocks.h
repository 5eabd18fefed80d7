#pragma once
#include "engine/content/describe.h"
#include "runner/core/enums.h"

namespace game {

class LevelBlockData;

struct LevelBlockItem {
  engine::Ref<LevelBlockData> ItemValue;
  int RandomWeight = 10;  // 0 keeps it out of weighted draws while others remain
  void Describe(engine::Fields&);
};

// An authored list of level blocks with the rule by which the next one is drawn. Where it stands, and the order of its
// items, is kept in the stage that holds it until the next Reset.
class LevelBlocks {
 public:
  LevelBlocks() = default;
  LevelBlocks(SelectionGroupMode mode, int numberOfLevels) : SelectionMode(mode), NumberOfLevels(numberOfLevels) {}
  void Describe(engine::Fields&);

  std::vector<LevelBlockItem> SelectionItems;
  SelectionGroupMode SelectionMode = SelectionGroupMode::DovrelsShuffle;
  int NumberOfLevels = 5;  // how many blocks of this list follow one another in a run

  bool IsValid() const { return !SelectionItems.empty(); }
  const LevelBlockItem* GetItem();  // null without items
  int GetVariationCount() const;    // how many blocks a weighted draw (Probability) chooses from
  void Reset();                     // a new round: shuffled ones don't begin with what came last

 private:
  using Items = std::vector<LevelBlockItem>;
  void ShuffleListItems(Items& list);
  void DovrelsShuffleSelectionList(Items& list);
  const LevelBlockItem* NextOfShuffled();

  Items TempShufflePool;  // the present round of DovrelsShuffle
  Items AvailablePool;    // those that its shuffle has still to place
  int SequentialIndex = 0, DovrelShuffleSequentialIndex = 0;
};

}  // namespace game
