/*
 * Picks the next level block from an authored list by the list's mode: in order, by weight, evenly
 * at random or from shuffled rounds. The ordered modes walk SelectionItems with SequentialIndex
 * and differ only in whether Reset shuffles it first. DovrelsShuffle walks a copy,
 * TempShufflePool, with an index of its own and shuffles that copy again when it is used up.
 */
#include "runner/core/streaming/level_blocks.h"

#include "engine/geometry/random.h"
#include "foundation/logging/assert.h"
#include "runner/core/streaming/level_block_data.h"

namespace game {

using engine::Random;
using Mode = SelectionGroupMode;

namespace {

bool IsShuffledAtReset(Mode mode) {
  return mode == Mode::Permutation || mode == Mode::LevelNoRepeat || mode == Mode::StageNoRepeat;
}

// A weighted draw; the number of items when rounding lets it run off the end.
size_t DrawByWeight(const std::vector<LevelBlockItem>& items) {
  // Weights 10 and 30 sum to 40. A random value of 0.5 makes rest 20, which is 10 after the first
  // item and -20 after the second, so index 1 is drawn. When all weights are 0 the first item is
  // returned.
  float rest = 0;
  for (const LevelBlockItem& item : items) rest += float(item.RandomWeight);
  rest *= Random::Shared().Value();
  for (size_t i = 0; i < items.size(); ++i) {
    rest -= float(items[i].RandomWeight);
    if (rest <= 0) return i;
  }
  return items.size();
}

// Two rounds in a row never meet with the same block.
void MendSeam(std::vector<LevelBlockItem>& list, const engine::Ref<LevelBlockData>& last) {
  if (list.size() > 1 && list[0].ItemValue == last)
    std::swap(list[0], list[size_t(Random::Shared().Range(1, int(list.size())))]);
}

}  // namespace

void LevelBlockItem::Describe(engine::Fields& f) { f("ItemValue", ItemValue)("RandomWeight", RandomWeight); }

void LevelBlocks::Describe(engine::Fields& f) {
  f("SelectionItems", SelectionItems)("SelectionMode", SelectionMode)("NumberOfLevels", NumberOfLevels);
}

void LevelBlocks::ShuffleListItems(Items& list) {
  if (list.empty()) return;
  auto last = list.back().ItemValue;
  // Each place is filled from itself or a later one, so places already settled stay as they are.
  // Drawing from the whole list at each step would favour some orders.
  for (int i = 0, count = int(list.size()); i < count; ++i)
    std::swap(list[size_t(i)], list[size_t(Random::Shared().Range(i, count))]);
  MendSeam(list, last);
}

void LevelBlocks::DovrelsShuffleSelectionList(Items& list) {
  if (list.empty()) return;
  // Copied before the list is emptied, since the seam is mended against the end of the old round.
  auto last = list.back().ItemValue;
  AvailablePool.assign(list.begin(), list.end());
  list.clear();
  // Drawing by weight without putting back: each item lands in the round once, and heavier ones
  // tend to come earlier.
  while (!AvailablePool.empty()) {
    size_t drawn = std::min(DrawByWeight(AvailablePool), AvailablePool.size() - 1);
    list.push_back(AvailablePool[drawn]);
    AvailablePool.erase(AvailablePool.begin() + long(drawn));
  }
  MendSeam(list, last);
}

void LevelBlocks::Reset() {
  SequentialIndex = DovrelShuffleSequentialIndex = 0;
  if (IsShuffledAtReset(SelectionMode)) ShuffleListItems(SelectionItems);
  if (SelectionMode != Mode::DovrelsShuffle) return;
  TempShufflePool.assign(SelectionItems.begin(),
                         SelectionItems.end());  // this round; the shuffle shows after the next reset
  DovrelsShuffleSelectionList(SelectionItems);
}

int LevelBlocks::GetVariationCount() const {
  Assert::State(SelectionMode == Mode::Probability, "Unimplemented GetVariationCount: {0}",
                engine::NameOf(SelectionMode));
  return int(std::count_if(SelectionItems.begin(), SelectionItems.end(),
                           [](const LevelBlockItem& item) { return item.RandomWeight > 0; }));
}

// Items of weight 0 are passed over. The tries are limited by the size of the pool, so a round in
// which all weigh 0 still ends and gives the last item looked at.
const LevelBlockItem* LevelBlocks::NextOfShuffled() {
  const LevelBlockItem* item = nullptr;
  for (size_t tries = std::max<size_t>(TempShufflePool.size(), 1); tries > 0; --tries) {
    if (TempShufflePool.empty()) Reset();
    if (DovrelShuffleSequentialIndex >= int(TempShufflePool.size())) {
      DovrelsShuffleSelectionList(TempShufflePool);
      DovrelShuffleSequentialIndex = 0;
    }
    // The pointer leads into the pool, so what it shows may change at the next shuffle.
    item = &TempShufflePool[size_t(DovrelShuffleSequentialIndex++)];
    if (item->RandomWeight > 0) break;
  }
  return item;
}

const LevelBlockItem* LevelBlocks::GetItem() {
  if (SelectionItems.empty()) return nullptr;
  int count = int(SelectionItems.size());
  switch (SelectionMode) {
    case Mode::Sequential:
    case Mode::LevelOrder:
    case Mode::StageOrder:
    case Mode::Permutation:
    case Mode::LevelNoRepeat:
    case Mode::StageNoRepeat:
      // With three items the fourth call finds the index at 3 and starts again at 0. The order
      // stays the same, as only Reset shuffles for these modes.
      if (SequentialIndex >= count) SequentialIndex = 0;
      return &SelectionItems[size_t(SequentialIndex++)];
    case Mode::Probability:
      return &SelectionItems[std::min(DrawByWeight(SelectionItems), size_t(count) - 1)];
    case Mode::DovrelsShuffle:
      return NextOfShuffled();
    case Mode::Repeat:
      return &SelectionItems[0];
    case Mode::Random:
      break;
  }
  // Random ends up here and ignores the weights.
  return &SelectionItems[size_t(Random::Shared().Range(0, count))];
}

}  // namespace game
