#include "foundation/common/display_obstructions.h"

#include "foundation/logging/assert.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using namespace engine;

CLASS(DisplayObstructionsProvider)
    .Call("_OnDisplayObstructionsInfoChange", &DisplayObstructionsProvider::OnDisplayObstructionsInfoChange);

namespace {

ScreenOrientation ParseOrientation(const Json& document) {
  const std::string& name = document["orientation"].AsText();
  if (name == "portrait") return ScreenOrientation::Portrait;
  if (name == "portraitUpsideDown") return ScreenOrientation::PortraitUpsideDown;
  if (name == "landscapeLeft") return ScreenOrientation::LandscapeLeft;
  if (name == "landscapeRight") return ScreenOrientation::LandscapeRight;
  throw ArgumentRangeError("Unknown orientation from JSON " + document.Write(), "orientation");
}

float Pixels(const Json& number) {
  int value = 0;
  ParseNumber(ScalarText(number), value);
  return float(value);
}

}  // namespace

std::string DisplayObstruction::ToText() const {
  return Format("Rect: {0}, IsTransparent: {1}",
                Format("(x:{0:F2}, y:{1:F2}, width:{2:F2}, height:{3:F2})", Rect.x, Rect.y, Rect.width, Rect.height),
                IsTransparent);
}

std::string DisplayObstructionsInfo::ToText() const {
  std::vector<std::string> texts;
  for (const DisplayObstruction& obstruction : Obstructions) texts.push_back(obstruction.ToText());
  return Format("Orientation: {0}, Obstructions: {1}", NameOf(Orientation),
                StringUtils::CollectionToCommaDelimitedString(texts));
}

DisplayObstructionsInfo DisplayObstructionsProvider::ParseInfo(const std::string& json) {
  DisplayObstructionsInfo info;
  if (!StringUtils::HasText(json)) return info;
  const Json document = Json::Parse(json);
  info.Orientation = ParseOrientation(document);
  for (const Json& area : SimpleJsonUtils::EnsureJsonArray(document["obstructions"])) {
    info.Obstructions.push_back({{Pixels(area["x"]), Pixels(area["y"]), Pixels(area["width"]), Pixels(area["height"])},
                                 ScalarText(area["transparent"]) == "true"});
  }
  return info;
}

const DisplayObstructionsInfo& DisplayObstructionsProvider::Info() {
  if (!currentInfo_) currentInfo_ = ParseInfo(LoadInfo());
  return *currentInfo_;
}

void DisplayObstructionsProvider::OnDisplayObstructionsInfoChange(std::string json) {
  currentInfo_ = ParseInfo(json);
  OnInfoChange(*currentInfo_);
}

}  // namespace game
