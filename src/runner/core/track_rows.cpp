#include "runner/core/track_rows.h"

#include <sstream>

#include "engine/format.h"
#include "runner/core/placeable_data.h"
#include "runner/core/road_behaviour.h"
#include "runner/track/placeable_object.h"

namespace game {

namespace {

constexpr float kSpacing = 1.5f;        // of coins that stand in a line
constexpr float kArcHeight = 1.6f;      // where the hero's middle is at the top of a jump
constexpr float kRoadHalfWidth = 2.3f;  // with its hems

void Report(const std::string& row, const std::string& reason) {
  engine::ReportContent("", 0, "\"" + row + "\"", reason);
}

struct Thing {  // "coin*6+1.2"
  std::string name;
  int count = 1;
  float height = 0;
  bool arc = false;

  explicit Thing(const std::string& text) {
    size_t raise = text.find('+'), several = text.find_first_of("*^");
    name = text.substr(0, std::min(raise, several));
    if (several != std::string::npos) engine::ParseNumber(text.substr(several + 1, raise - several - 1), count);
    if (raise != std::string::npos) engine::ParseNumber(text.substr(raise + 1), height);
    arc = several != std::string::npos && text[several] == '^';
  }
};

}  // namespace

TrackRows::Columns TrackRows::Split(const std::string& row, size_t columns) {
  std::istringstream words(row);
  Columns split;
  std::string word;
  if (!(words >> word) || !engine::ParseNumber(word, split.z)) Report(row, "expected a distance first");
  while (words >> word) split.things.push_back(word);
  if (split.things.size() != columns) {
    Report(row, engine::Format("expected {0} things after the distance, \".\" for none", columns));
    split.things.resize(columns, ".");
  }
  return split;
}

void TrackRows::ReadLanes(const std::string& row) {
  Columns columns = Split(row, 3);
  for (int lane = 0; lane < 3; ++lane) {
    Place(columns.things[size_t(lane)], float(lane - 1) * RoadBehaviour::LaneWidth, columns.z, false);
  }
}

void TrackRows::ReadSides(const std::string& row, float offset, float end) {
  Columns columns = Split(row, 2);
  if (columns.z + offset >= end) return;
  Place(columns.things[0], -1, columns.z + offset, true);
  Place(columns.things[1], 1, columns.z + offset, true);
}

void TrackRows::Place(const std::string& text, float x, float z, bool onSide) {
  if (text == ".") return;
  Thing thing(text);
  auto* kind = engine::Resources::Load<PlaceableData>("track/things/" + thing.name);
  PlaceableObject* prefab =
      kind && !kind->PrefabPairs.empty() ? kind->GetPrefabForWorld(kind->PrefabPairs[0].World) : nullptr;
  if (!prefab) return Report(text, "there is no such thing in track/things, or it has no template");
  float spacing = std::max(kSpacing, prefab->ObstacleSize.z), middle = float(thing.count - 1) / 2;
  for (int i = 0; i < thing.count; ++i) {
    std::unique_ptr<PlaceableProxyData> placement(
        static_cast<PlaceableProxyData*>(prefab->CorrespondingType().Create()));
    placement->SetName(kind->Name());
    placement->placeableData = kind;
    placement->Position = {x, thing.height, z + spacing * float(i)};
    if (thing.arc) {
      float fromTop = (float(i) - middle) / std::max(middle + 1, 1.0f);
      placement->Position.y += kArcHeight * (1 - fromTop * fromTop);
      placement->Position.z = z + spacing * (float(i) - middle);
    }
    if (onSide) {  // things for the roadside are made for the right one
      placement->Position.x = x * (kRoadHalfWidth + prefab->ObstacleSize.x / 2);
      placement->RenderFlipX = x < 0;
    }
    placements_.push_back(std::move(placement));
  }
}

}  // namespace game
