#pragma once
#include "runner/character/base_animation_events.h"

namespace game {

// Receives the events of a raccoon's machine: plays its sounds, and tells its obstacle what has happened.
class RaccoonAnimationEvents : public BaseAnimationEvents {
 public:
  void Describe(engine::Fields&) override;

  void PlayRaccoonAudioEvent(Sound basic, Sound big, Sound runner, Sound flyer, Sound splitter);
  void EndAlert() { OnAlertEnd(); }
  void DefeatEnd() { OnDefeatEnd(); }
  void RaccoonDisappear() { OnRaccoonDisappear(); }
  void Despawn() { OnDespawn(); }
  void MoveWithPlayer(float side) { OnScreenSlam(side); }

  engine::Event<> OnAlertEnd, OnDefeatEnd, OnRaccoonDisappear, OnDespawn;
  engine::Event<float> OnScreenSlam;
  int RaccoonAudioIndex = 0;  // the index of its own sound among the five
};

// The same for the enemies of the fever.
class FeverAnimationEvents : public RaccoonAnimationEvents {};

}  // namespace game
