#include "runner/core/level_block_data.h"

#include "runner/core/placeable_data.h"
#include "runner/core/track_rows.h"

namespace game {

CLASS(LevelBlockData);
CLASS(SceneryData);

LevelBlockData::LevelBlockData() = default;
LevelBlockData::~LevelBlockData() = default;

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
  TrackRows rows(written_);
  for (const std::string& row : Rows) rows.ReadLanes(row);
  if (Scenery && (Scenery->Length <= 0 || Length % Scenery->Length != 0)) {
    engine::ReportContent("", 0, Name(), "its length is no multiple of its scenery's");
    Scenery = nullptr;
  }
  for (int start = 0; Scenery && start < Length; start += Scenery->Length) {
    for (const std::string& row : Scenery->Rows) rows.ReadSides(row, float(start), float(Length));
  }
  for (auto& placement : written_) Placeables.push_back(placement.get());
  // The track places them in this order and waits at the first that is too far ahead.
  std::stable_sort(Placeables.begin(), Placeables.end(),
                   [](auto& a, auto& b) { return a->Position.z < b->Position.z; });
}

}  // namespace game
