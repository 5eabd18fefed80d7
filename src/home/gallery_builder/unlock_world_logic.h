#pragma once
#include "engine/objects/component.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class BuilderScrollController;
class WorldController;

// The celebration of a finished world. Its sequence sweeps a reflection over the attractions, moves the next world's
// clouds away and asks for the scroll there.
class BuilderUnlockWorldController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnAppQuit() override { IsApplicationQuitting = true; }
  void Init(WorldController& previousWorld, WorldController& unlockingWorld);
  void OnUpdate();
  void UnlockWorld();
  bool IsUnlocked() const { return AnimationPlayed; }

  // --- for its sequence ---
  void SetShineColor(engine::Color color);
  void SetReflectionColor(engine::Color color) { ReflectionColor = color; }
  void SetReflectionOffset(float offsetY) { ReflectionTilingOffset.w = ReflectionOffsetY = offsetY; }
  void MoveClouds();
  void ScrollToNextWorld();
  engine::Color ReflectionColor = engine::kClear;
  float ReflectionOffsetY = 0;

 private:
  void UnlockWorldFinish(sequencing::PloverSequence&);

  engine::Ref<sequencing::PloverSequence> UnlockingSequence;
  engine::Vec4 ReflectionTilingOffset{1, 1, 0, 0};
  engine::Ref<WorldController> previousWorld_, UnlockingWorld;
  bool AnimationPlayed = false, IsApplicationQuitting = false;
};

// Makes that celebration, starts the scroll when it asks for it, and ends it. Unused in this edition.
class UnlockWorldLogic : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(BuilderScrollController& scrollController);
  void OnUpdate();
  void PlayUnlockWorldEffect(WorldController& previousWorld, WorldController& unlockingWorld);

 private:
  void OnWorldCelebrationFinish();
  void OnUnlockScrollEnd();

  engine::Ref<engine::SceneObject> BuilderUnlockWorldControllerPrefab;
  engine::Ref<BuilderUnlockWorldController> UnlockWorldInstance;
  engine::Ref<BuilderScrollController> scrollController_;
};

}  // namespace game
