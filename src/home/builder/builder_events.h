#pragma once
#include "engine/objects/delegate.h"
#include "engine/objects/per_root.h"

namespace game {

struct AttractionUpgradeData;

// How the attraction builder's scene, logic, boss and screen tell one another what has happened.
struct BuilderEvents {
  using UpgradeEvent = engine::Event<const AttractionUpgradeData&>;

  static BuilderEvents& Get() { return *instance_; }

  // The steps of an upgrade.
  UpgradeEvent OnAttractionUpgradeStart;
  UpgradeEvent OnAttractionUpgradeUiAnimationsStart;
  UpgradeEvent OnAttractionUpgradeIntroStart;
  UpgradeEvent OnAttractionUpgradeCharactersStart;
  UpgradeEvent OnAttractionUpgradeCameraZoomOutStart;
  UpgradeEvent OnAttractionUpgradeMultiplierVfxStart;
  UpgradeEvent OnAttractionUpgradeOutroStart;
  UpgradeEvent OnAttractionUpgradeFinish;  // also when it is cancelled

  engine::Event<> OnWorldUnlockCelebrationFinish, OnWorldUnlockFinish;
  engine::Event<int, int, bool> OnBuilderScrollStart;  // old world, new world, whether the sound changes with it
  engine::Event<int, int, bool> OnBuilderScrollEnd;    // old world, new world, whether it was just unlocked
  engine::Event<> OnShowUIAnimationFinished, OnHideUIAnimationFinished;
  engine::Event<> OnBossWelcomeAnimationFinished, OnIntroStoryFlyByFinished;
  engine::Event<> OnBossCloseIntroAnimationFinished, OnBossCloseOutroAnimationFinished;
  engine::Event<> OnMakeBuilderVisible;

 private:
  static engine::PerRoot<BuilderEvents> instance_;
};

inline engine::PerRoot<BuilderEvents> BuilderEvents::instance_;

}  // namespace game
