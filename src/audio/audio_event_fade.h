#pragma once
#include "audio/enums.h"

namespace game {

struct AudioEventDataFade;

// The volume of a sound that comes or goes. One that turns round midway has only the rest of its way to go.
struct AudioEventFade {
  float FadeVolume = 0;
  EFadeDirection FadeDirection = EFadeDirection::Idle;
  const AudioEventDataFade* FadeData = nullptr;  // of the record that plays

  bool IsActive() const { return FadeDirection != EFadeDirection::Idle; }
  void Initialize(const AudioEventDataFade& data) { *this = {0, EFadeDirection::Idle, &data}; }
  void Reset() { *this = {0, EFadeDirection::Idle, FadeData}; }
  // To full volume, or to silence; below 0 seconds: as long as the record says.
  void StartFadeIn(bool skip, float seconds) { Start(EFadeDirection::FadeIn, skip, seconds); }
  void StartFadeOut(bool skip, float seconds) { Start(EFadeDirection::FadeOut, skip, seconds); }
  void OnUpdate(float deltaTime);
  std::string ToString() const;

  float FadeSpeed = 0;  // change of Accu in a second
  float Accu = 0;       // how far the fade is: 0 is silent, 1 full

 private:
  void Start(EFadeDirection direction, bool skip, float seconds);
};

}  // namespace game
