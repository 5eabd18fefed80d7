#pragma once
// The whole game, with a hand on the desk device that plays the publisher's SDK.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/platform/desk_device.h"
#include "publisher/sdk/rz_sdk.h"
#include "publisher/sdk_center_manager.h"
#include "shell/test_game.h"

namespace game {

class PublisherGame : public TestGame {
 public:
  PublisherGame() { Player::FinishGuide(); }

  static SdkCenterManager& Sdk() { return SdkCenterManager::Instance(); }
  static engine::DeskDevice& Desk() { return dynamic_cast<engine::DeskDevice&>(engine::Device::Current()); }
  void Wait(double seconds) { Frames(int(seconds * 60)); }
  void Skip(double seconds) { Running().Frame(seconds); }  // in one frame
  void Message(const std::string& method, const std::string& text) {
    engine::Device::Send(RZSDK::kReceiver, method, text);
    Frames();
  }

  // The arguments of each call of that method so far, as a text.
  static std::vector<std::string> Calls(std::string_view method, std::string_view containing = "") {
    std::vector<std::string> calls;
    for (const auto& call : Desk().Journal())
      if (call.method == method && call.Text().find(containing) != std::string::npos) calls.push_back(call.Text());
    return calls;
  }

  std::string log;

 private:
  engine::LogWatch watch_{[this](const engine::LogMessage& message) { log += message.text + "\n"; }};
};

}  // namespace game
