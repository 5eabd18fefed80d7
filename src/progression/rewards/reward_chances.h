#pragma once
#include <string>

namespace game {

// What each box and each star of the special event gives with which chance: read from the tables that draw, so that
// the player is told what holds.
std::string RewardChances();

}  // namespace game
