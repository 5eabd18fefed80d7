#pragma once
// Lets effects slow down, stand still and go on with the run, though the engine plays them by its own clock. Effects
// join by a PausableComponent.
#include <vector>

#include "engine/objects/object.h"

namespace engine {
class ClipAnimation;
class ParticleSystem;
class StatePlayer;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

struct GameTimeManager {
  template <class T>
  using List = std::vector<engine::Ref<T>>;

  static void Init();  // follows the run's clock from now on
  static void SetTimeScale(float scale);
  static void ResetAll();  // at the end of a run: normal speed, and nothing plays on

  // Each player counts once, however often it is added.
  static void TryAddToParticleSystemList(const List<engine::ParticleSystem>& players);
  static void TryAddToAnimationsList(const List<engine::ClipAnimation>& players);
  static void TryAddToAnimatorsList(const List<engine::StatePlayer>& players);
  static void TryAddToPloverSequenceList(const List<sequencing::PloverSequence>& players);
  static void TryRemoveFromParticleSystemList(const List<engine::ParticleSystem>& players);
  static void TryRemoveFromAnimationsList(const List<engine::ClipAnimation>& players);
  static void TryRemoveFromAnimatorsList(const List<engine::StatePlayer>& players);
  static void TryRemoveFromPloverSequenceList(const List<sequencing::PloverSequence>& players);
};

}  // namespace game
