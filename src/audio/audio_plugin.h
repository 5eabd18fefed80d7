#pragma once

namespace game {

struct AudioPlugin {
  static void ForceToSpeaker() {}  // a desktop has no earpiece
};

}  // namespace game
