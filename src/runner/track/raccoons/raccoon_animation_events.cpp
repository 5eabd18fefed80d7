#include "runner/track/raccoons/raccoon_animation_events.h"

#include "animation/animation_state_machine.h"
#include "audio/audio_event_data.h"

namespace game {

CLASS(RaccoonAnimationEvents)
    .Call("PlayRaccoonAudioEvent", &RaccoonAnimationEvents::PlayRaccoonAudioEvent)
    .Call("EndAlert", &RaccoonAnimationEvents::EndAlert)
    .Call("DefeatEnd", &RaccoonAnimationEvents::DefeatEnd)
    .Call("RaccoonDisappear", &RaccoonAnimationEvents::RaccoonDisappear)
    .Call("Despawn", &RaccoonAnimationEvents::Despawn)
    .Call("MoveWithPlayer", &RaccoonAnimationEvents::MoveWithPlayer)
    .Needs(ClipEvent, "EndAlert", "DefeatEnd", "RaccoonDisappear", "Despawn")
    .Needs(MachineParameter, "State", "AnimType", "RaccoonType", "RaccoonLevel", "ChangeLane", "AnimationIndex",
           "VideoAvailable");
CLASS(FeverAnimationEvents);

void RaccoonAnimationEvents::Describe(engine::Fields& f) {
  BaseAnimationEvents::Describe(f);
  f("RaccoonAudioIndex", RaccoonAudioIndex);
}

void RaccoonAnimationEvents::PlayRaccoonAudioEvent(Sound basic, Sound big, Sound runner, Sound flyer, Sound splitter) {
  const Sound sounds[] = {basic, big, runner, flyer, splitter};
  PlayOneShotAudioEvent(size_t(RaccoonAudioIndex) < std::size(sounds) ? sounds[RaccoonAudioIndex] : basic);
}

}  // namespace game
