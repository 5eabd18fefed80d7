#pragma once

namespace game {

// What a phone decides about sound; a desktop has no earpiece and one volume.
struct AudioPlugin {
  static constexpr float DeviceVolume = 0.5f;
  static void ForceToSpeaker() {}
  static void SetCorrectAudioSessionType() {}
};

}  // namespace game
