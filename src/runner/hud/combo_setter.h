#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
class Sprite;
class StatePlayer;
class Text;
}  // namespace engine

namespace game {

// The badge in the run's display that counts taps and swipes at a boss, and enemies in a fever. Each count pops it and
// gives it the next colour.
class ComboSetter : public engine::Component {
 public:
  static constexpr int kSwipes = 0, kFever = 1, kTaps = 2;  // its labels

  void Describe(engine::Fields&) override;
  void SetBGIndex(int label);
  void SetTargetSpriteAndTargetCombo(int combo);  // shown when the pop calls ChangeBackgroundAndCombo
  void PlayAnimation();
  void ResetAnimator();
  void ChangeBackgroundAndCombo();
  void ResetALL();
  void ReFreshCountText(int count);  // at once

 private:
  std::vector<engine::Ref<engine::Sprite>> BGIcon_List;    // the colours, in turn
  std::vector<engine::Ref<engine::Sprite>> Discript_List;  // for each label its cloth,
  std::vector<engine::Vec2> BG_Pos;                        // its place
  std::vector<engine::Ref<engine::SceneObject>> Words;     // and its word
  engine::Ref<engine::Image> Target_Image, BG_Image;
  engine::Ref<engine::Text> Target_Text;
  engine::Ref<engine::StatePlayer> animator;
  engine::Ref<engine::Sprite> Target_Sprite;
  int Target_Combo = 0;
  size_t Target_SpriteIndex = 0;
};

}  // namespace game
