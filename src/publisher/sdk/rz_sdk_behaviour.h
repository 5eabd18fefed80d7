#pragma once
#include <string>
#include <thread>

#include "engine/objects/component.h"
#include "engine/platform/log.h"
#include "publisher/sdk/rz_sdk.h"

namespace game {

// Receives the SDK's messages, on the scene object that RZSDK makes for it, and hands each to the listener of its slot.
// It also sends the log's errors to the SDK, and takes a picture of the screen when the SDK asks for one.
class RZSDKBehaviour : public engine::Component {
 public:
  static RZSDKBehaviour* Instance();  // null before the bridge is bound
  void StartUp() override;
  void OnDestroy() override;

  template <SdkSlot slot>
  void PassTo(const std::string& text) {
    RZSDK::Instance().Deliver(slot, text);
  }
  void Ignore(const std::string&) {}
  void order_id(const std::string& id);
  void getCapture(const std::string& name);  // of a file in the folder "captures"

 private:
  void HandleMessage(const engine::LogMessage& message);
  engine::Routine CaptureScreenshot2(std::string path);

  engine::Ref<RZSDK> bridge_;
  engine::LogMessage last_{engine::LogType::Plain, "", ""};
  std::thread::id mainThread_;
  int listener_ = 0;
  bool posting_ = false;  // an error on the way to the SDK must not be posted in turn
};

}  // namespace game
