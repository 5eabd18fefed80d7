#pragma once

namespace game {

// Counted mutes and slow changes of the mixer's groups.
struct AudioMixerExtension {
  static void OnInit() {}
  static void OnUpdate(float /*deltaTime*/) {}
};

}  // namespace game
