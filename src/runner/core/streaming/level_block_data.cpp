/*
 * Loads authored track blocks and their scenery. Once a block is read, its lane rows and then its
 * scenery's side rows are turned into placements beside the ones written singly, and the whole
 * list is sorted by distance.
 */
#include "runner/core/streaming/level_block_data.h"

#include "engine/content/origins.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/track_rows.h"

namespace game {

CLASS(LevelBlockData);
CLASS(SceneryData);

void LevelBlockData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("Length", Length)("PlayerSpeed", PlayerSpeed)("Type", Type)("SubType", SubType)("Sucessors", Sucessors);
  f("Placeables", Placeables)("MovementNodes", MovementNodes)("RoadWidth", RoadWidth)("Rows", Rows)("Scenery", Scenery);
}

void SceneryData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("Length", Length)("Rows", Rows);
}

void LevelBlockData::OnLoad() {
  if (Length <= 0) engine::ReportContent(*this, "Length", Name(), "a level block needs a Length above 0");
  TrackRows rows(Placeables, this);
  for (const std::string& row : Rows) rows.ReadLanes(row);
  rows.ComeFrom(Scenery.Get());
  // The scenery is laid end to end until the block is covered: a Length of 24 under a block of 60
  // starts at 0, 24 and 48. The step is at least 1, because a scenery Length of 0 would keep the
  // loop from ending.
  for (int start = 0; Scenery && start < Length; start += std::max(Scenery->Length, 1)) {
    for (const std::string& row : Scenery->Rows) rows.ReadSides(row, float(start), float(Length));
  }
  // The track places them in this order and waits at the first that is too far ahead.
  std::stable_sort(Placeables.begin(), Placeables.end(),
                   [](auto& a, auto& b) { return a->Position.z < b->Position.z; });
}

}  // namespace game
