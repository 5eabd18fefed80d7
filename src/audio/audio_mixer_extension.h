#pragma once
#include <string_view>

namespace engine {
class AudioMixer;
}

namespace game {

// Mutes of the mixer's groups that several ask for: a group is heard again once each of them has taken its own back.
// And slow changes of their volumes, in decibels.
struct AudioMixerExtension {
  static constexpr float ParameterValueMin = -80;   // decibels of silence
  static constexpr float ParameterValueMax = 0;     // decibels of full volume
  static constexpr float DefaultBlendTime = 0.75f;  // seconds

  static void OnInit();
  static void OnUpdate(float deltaTime);
  static void Mute(engine::AudioMixer& mixer, std::string_view group, bool mute, bool instant);
  static bool IsMuted(engine::AudioMixer& mixer, std::string_view group);
  // False when the mixer has no such group.
  static bool SetFloat(engine::AudioMixer& mixer, std::string_view group, float target, float blendTime);
};

}  // namespace game
