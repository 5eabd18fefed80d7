/*
 * Moves Accu between 0 and 1 at a steady speed and reads the volume from the record's curve, until
 * the end is reached and the fade is idle.
 */
#include "audio/audio_event_fade.h"

#include <algorithm>

#include "audio/audio_event_data.h"
#include "engine/text/format.h"

namespace game {

void AudioEventFade::Start(EFadeDirection direction, bool skip, float seconds) {
  if (!FadeData) return;
  const bool comes = direction == EFadeDirection::FadeIn;
  if (seconds < 0) seconds = (comes ? FadeData->FadeInTime : FadeData->FadeOutTime).Value();
  FadeDirection = seconds > 0 && !skip ? direction : EFadeDirection::Idle;
  if (IsActive()) {
    FadeSpeed = 1 / seconds;
    // A 2 s fade-in that takes over at volume 0.4 has 0.6 to go at 0.5 a second: 1.2 s.
    Accu = FadeVolume;
  } else {
    FadeVolume = comes ? 1 : 0;
  }
}

std::string AudioEventFade::ToString() const {
  return engine::Format("[Volume={0:F2}, Mode={1}, Accu={2:F2}]", FadeVolume, engine::NameOf(FadeDirection), Accu);
}

void AudioEventFade::OnUpdate(float deltaTime) {
  if (!IsActive()) return;
  const bool comes = FadeDirection == EFadeDirection::FadeIn;
  Accu = std::clamp(Accu + (comes ? FadeSpeed : -FadeSpeed) * deltaTime, 0.0f, 1.0f);
  // Fade-out curves run forwards in time, hence 1 - Accu.
  FadeVolume = comes ? FadeData->FadeInCurve.Evaluate(Accu) : FadeData->FadeOutCurve.Evaluate(1 - Accu);
  FadeVolume = std::clamp(FadeVolume, 0.0f, 1.0f);
  if (Accu == (comes ? 1.0f : 0.0f)) FadeDirection = EFadeDirection::Idle;
}

}  // namespace game
