#pragma once

namespace game {

// Loads everything that is authored and prints what is wrong with it. Returns the number of faults.
int CheckAllContent();

}  // namespace game
