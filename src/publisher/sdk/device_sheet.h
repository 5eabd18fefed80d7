#pragma once
#include "engine/objects/component.h"
#include "engine/platform/desk_device.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace game {

// Stands in for a window of the publisher's SDK on a desktop: a plain text with one or two buttons, over the whole
// game. It is no game state, since the game knows nothing of the SDK's windows.
class DeviceSheet : public engine::Component {
 public:
  static void ShowForDeskDevice();  // from now on, whenever it has one; nothing on another device
  static bool IsOpen();             // any of them
  static bool OnBackPress();        // declines the topmost one; false when none is open

  void Describe(engine::Fields&) override;

 private:
  static DeviceSheet* Topmost();
  static void Open(const engine::DeskDevice::Sheet& sheet);
  void Close(bool accepted);

  engine::Ref<engine::Text> Message;
  engine::Ref<engine::Button> Accept, Decline;
  engine::DeskDevice::Sheet sheet_;
};

}  // namespace game
