#pragma once
// The parts of the builder's screen that speak of whole worlds.
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class ClipAnimation;
class Image;
class Text;
}  // namespace engine

namespace game {

// Says that the shown world is locked, or that it has just been opened. In its authored texts each letter "n" begins a
// new line.
class RZBuilderLockInfo : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetState(bool on);
  void SetLockRootState(bool on);  // each of the two sides also shows or hides the whole panel
  void SetUnlockRootState(bool on);
  void SetLockWorldName(const std::string& name, const std::string& lockText);  // without a text, the general one
  void SetUnLockWorldName(int worldIndex);
  void SetUnlockWorldIcon(int worldIndex);
  void PlayIntroSeq();

 private:
  engine::Ref<engine::Text> LockWorldName, LockWorldDes, UnLockWorldName, UnLockWorldDes;
  engine::Ref<engine::Image> UnLockImg;
  engine::Ref<engine::SceneObject> Lock_Root, Unlock_Root;
  engine::Ref<engine::ClipAnimation> anim;
  std::vector<std::string> WorldIcon, UnlockWorldTitle, UnlockWorldDescript;  // by world
};

// The banner over a world that has become whole.
class RZBuilderEndingController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetNameAndState(const std::string& name, bool on);

 private:
  engine::Ref<engine::Text> worldname_text;
};

// The confetti for a whole world, and for the arrival at the next.
class RZBuilderFinishFXController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void HideALL();
  void SetState(bool intro);

 private:
  engine::Ref<engine::SceneObject> FinishIntroFX, FinishOutroFX;
};

}  // namespace game
