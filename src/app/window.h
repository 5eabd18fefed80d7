#pragma once

namespace game {

struct CommandLine;

// The game as a player has it: in a window, until it is closed. Returns the program's exit code.
int PlayInWindow(const CommandLine& line);

}  // namespace game
