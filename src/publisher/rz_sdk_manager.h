#pragma once
#include <string>

#include "engine/objects/object.h"

namespace game {

// The publisher's SDK behind its facade.
class RZSDKManager : public engine::Object {
 public:
  // The SDK's answer after each login: the player's A/B group. It starts the search for newer tables.
  void OnABTestVersionCallBack(const std::string& answer);

 private:
  void FireFinishConfigDownCallback();
};

}  // namespace game
