#pragma once
#include <string>

#include "engine/objects/delegate.h"

namespace game {

// What saving and downloading need to know from the publisher's SDK.
struct PublisherAccount {
  engine::Delegate<std::string()> OpenId;  // the player's; "" before the login
  engine::Delegate<bool()> IsActivity;     // the SDK runs and the player is logged in
  engine::Delegate<std::string()> AppId;
  engine::Delegate<std::string()> GetVersionNumber;
  engine::Delegate<int()> GetPlatformId;
  engine::Delegate<void()> Login;
};

}  // namespace game
