#include "runner/core/streaming/track_rows.h"

#include <sstream>

#include "engine/content/origins.h"
#include "engine/text/format.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {

using engine::Vec3;

namespace {

constexpr float kSpacing = 1.5f;        // of coins that stand in a line
constexpr float kArcHeight = 1.6f;      // where the hero's middle is at the top of a jump
constexpr float kRoadHalfWidth = 2.3f;  // with its hems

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

const PlaceableObject* FirstPrefab(const PlaceableData* kind) {
  return kind && !kind->PrefabPairs.empty() ? kind->GetPrefabForWorld(kind->PrefabPairs[0].World) : nullptr;
}

// A plain obstacle that the hero can't jump over, slide under or climb.
bool ClosesLane(const PlaceableProxyData& placement) {
  constexpr float kHighestHurdle = 1;
  const PlaceableObject* prefab = FirstPrefab(placement.placeableData.Get());
  if (!prefab || &prefab->Class() != &engine::ClassOf<CollidableObject>()) return false;
  using enum CollidableTypes;
  const CollidableTypes type = static_cast<const CollidableObject*>(prefab)->CollidableType;
  return (type == Barrier || type == Indestructible || type == NonClimb) && prefab->ObstacleSize.y > kHighestHurdle;
}

PlaceableProxyData& NewPlacement(const PlaceableObject& prefab, PlaceableData& kind) {
  auto* made = static_cast<PlaceableProxyData*>(prefab.CorrespondingType().Create());
  made->SetName(kind.Name());
  made->placeableData = kind;
  return static_cast<PlaceableProxyData&>(engine::KeepAsset(made));
}

}  // namespace

void TrackRows::Report(const std::string& place, const std::string& reason) const {
  const std::string quoted = "\"" + place + "\"";
  if (author_)
    engine::ReportContent(*author_, row_, quoted, reason);
  else
    engine::ReportContent("", 0, quoted, reason);
}

TrackRows::Columns TrackRows::Split(const std::string& row, size_t columns) {
  row_ = row;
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
  int closed = 0;
  for (int lane = 0; lane < 3; ++lane) {
    const size_t first = placements_.size();
    Place(columns.things[size_t(lane)], float(lane - 1) * RoadBehaviour::LaneWidth, columns.z, 0);
    if (first < placements_.size() && ClosesLane(*placements_[first])) ++closed;
  }
  if (closed == 3) Report(row, "it closes all three lanes");
}

void TrackRows::ReadSides(const std::string& row, float offset, float end) {
  Columns columns = Split(row, 2);
  if (columns.z + offset >= end) return;
  for (size_t side = 0; side < 2; ++side) Place(columns.things[side], side == 0 ? -1 : 1, columns.z + offset, end);
}

void TrackRows::Place(const std::string& text, float x, float z, float end) {
  if (text == ".") return;
  Thing thing(text);
  std::string path = "track/things/" + thing.name;
  auto* prepared = engine::Resources::Load<PlaceableProxyData>(path);  // a placement with more to it than its place
  auto* kind = prepared ? prepared->placeableData.Get() : engine::Resources::Load<PlaceableData>(path);
  const PlaceableObject* prefab = FirstPrefab(kind);
  if (!prefab && !prepared) return Report(text, "there is no such thing in track/things, or it has no template");
  Vec3 size = prefab ? prefab->ObstacleSize : Vec3(0);
  if (end > 0 && z + size.z > end) Report(text, "it reaches into the next level block");
  float spacing = std::max(kSpacing, size.z), middle = float(thing.count - 1) / 2;
  for (int i = 0; i < thing.count; ++i) {
    PlaceableProxyData& placement = prepared ? *engine::Resources::Copy(*prepared) : NewPlacement(*prefab, *kind);
    Vec3 position(x, thing.height, z + spacing * float(i));
    if (thing.arc) {
      float fromTop = (float(i) - middle) / (middle + 1);
      position.y += kArcHeight * (1 - fromTop * fromTop);
      position.z = z + spacing * (float(i) - middle);
    }
    if (end > 0) {  // beside the road: such things are made for the right side
      position.x = x * (kRoadHalfWidth + size.x / 2);
      placement.RenderFlipX = x < 0;
    }
    placement.PlaceAt(position);
    placements_.push_back(placement);
  }
}

}  // namespace game
