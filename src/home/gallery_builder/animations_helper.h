#pragma once
#include <string>
#include <string_view>

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"

namespace game {

// What an attraction's clip tells a character, a raccoon or an effect by the scale of an empty node: x is the number of
// the clip to play, from 1; y is 1 while it is to be seen. Unused in this edition.
struct AnimClipDataObj {
  engine::Ref<engine::SceneObject> NameSource;
  int ClipIndex = 0;  // -1: none
  bool IsVisible = true;
  std::string ToText() const;
};

// Unused in this edition.
struct AnimationsHelper {
  static AnimClipDataObj GetAnimClipData(engine::SceneObject* animClipTransform);  // for null: the first clip, seen
  static void SampleLastFrame(engine::ClipAnimation* animation);                   // of its default clip
};

// A clip that is taken from the resource cache, and lies on a player as its default clip until it is released.
class LoadedClip {
 public:
  bool Load(engine::ClipAnimation& player, std::string_view path);  // in place of the last one; false for a bad path
  bool Play(engine::ClipAnimation& player, std::string_view path) { return Load(player, path) && player.Play(); }
  void Release();  // it stops, and the pose stays

  explicit operator bool() const { return clip_ && player_; }
  engine::ClipState& State() const { return *player_->State(clip_->Name()); }

 private:
  engine::Ref<engine::ClipAnimation> player_;
  engine::Ref<engine::AnimationClip> clip_;
};

}  // namespace game
