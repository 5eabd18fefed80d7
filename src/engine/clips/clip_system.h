#pragma once
// Moves the running clip players on, once a frame, then calls what their clips' events name. Private to the players.
#include "engine/clips/clip_animation.h"

namespace engine {

class ClipSystem {
 public:
  ClipSystem();
  void Add(ClipAnimation& player) { players_.push_back(&player); }
  void Remove(ClipAnimation& player) { std::erase(players_, &player); }
  // Events between two times of a clip: the first included, the last not.
  void FindEvents(ClipAnimation& player, AnimationClip& clip, float from, float to);

 private:
  struct DueEvent {
    Ref<ClipAnimation> player;
    Ref<AnimationClip> clip;
    size_t number;
  };
  void Update();
  static void Call(const DueEvent& due);

  std::vector<ClipAnimation*> players_;
  std::vector<DueEvent> due_;
};

}  // namespace engine
