#pragma once
// The parts of the screen that the system covers: status bar, notch, home indicator.
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "foundation/enums.h"

namespace game {

// Unused in this edition.
struct DisplayObstruction {
  engine::Rect Rect;  // pixels
  bool IsTransparent = false;
  std::string ToText() const;
};

struct DisplayObstructionsInfo {
  ScreenOrientation Orientation = ScreenOrientation::Portrait;  // the only one the game is shown in
  std::vector<DisplayObstruction> Obstructions;
  std::string ToText() const;
};

class DisplayObstructionsProvider : public engine::Component {
 public:
  const DisplayObstructionsInfo& Info();
  engine::Event<const DisplayObstructionsInfo&> OnInfoChange;
  void OnDisplayObstructionsInfoChange(std::string json);  // a message of the device side

  // { "orientation": "portrait",
  //   "obstructions": [{ "x": 0, "y": 0, "width": 1080, "height": 80, "transparent": true }] }
  static DisplayObstructionsInfo ParseInfo(const std::string& json);

 protected:
  virtual std::string LoadInfo() { return {}; }

 private:
  std::optional<DisplayObstructionsInfo> currentInfo_;
};

}  // namespace game
