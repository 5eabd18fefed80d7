#pragma once

namespace game {

class GameAudioEventManager;

// Silence for a while, after which music and sound are as the player had them. Mutes are counted, so it takes back
// only those that it made.
class TemporaryMute {
 public:
  void Begin(GameAudioEventManager& audio);
  void End(GameAudioEventManager& audio);

 private:
  bool mutedMusic_ = false, mutedSfx_ = false;
};

}  // namespace game
