#pragma once
#include "engine/object.h"

namespace game {

// The balances that the top panel shows, on their way to the real ones.
class CoinChangeAniController : public engine::Object {};

}  // namespace game
