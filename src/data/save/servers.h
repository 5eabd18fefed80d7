#pragma once
#include <string>

#include "engine/content/describe.h"

namespace game {

// The addresses of our servers, from content/settings/servers.json. Where one is empty, nothing is asked of it.
struct Servers {
  std::string GameChina, GameGlobal, GameDevelopment;  // scheme and host
  std::string TablesChina, TablesGlobal;               // scheme, host and "/project": where newer tables lie
  DESCRIBE(GameChina, GameGlobal, GameDevelopment, TablesChina, TablesGlobal)

  static Servers& Get();
};

}  // namespace game
