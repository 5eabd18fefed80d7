#pragma once
#include "engine/objects/component.h"
#include "runner/character/enums.h"
#include "runner/core/collision/collision_cache.h"

namespace game {

class CharacterInstance;
class CharacterPathKinematics;
class MainCharacterAnimationController;

// Turns what happens in a run into the selected hero's animation.
class CharacterAnimationController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartRun(CharacterInstance& character, bool withIntro);
  void SetCharacter(CharacterInstance* character);
  void ResetToStartPosition() { Reset(false); }
  void OnUpdate();
  void EndRun() { HideAllProps(); }
  void HideAllProps();
  void SetAnimationAction(CharacterAction action);
  void OnLaneChange(int lane);
  void OnPortalStart();
  void OnNearMissStart(CollideType type);
  void OnCrash();  // by the kinematics' crash mode
  void OnHitFront();
  void OnSideHitLeft();
  void OnSideHitRight();
  void OnWobbleStart(bool shakeCamera);
  void OnWobbleEnd();

 private:
  void Reset(bool withIntro);
  void Hit(HitAction action);
  void OnPostStateChangeEvent(int layer, int previousState, int newState);

  engine::Ref<CharacterPathKinematics> characterPathKinematics;
  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;
  engine::Ref<CharacterInstance> characterInstance;
  float MinLaneChangeSpeed = 0.8f;  // of his lane-change clips, while he runs at 12 or less
  float MaxLaneChangeSpeed = 1.1f;  // at 36 or more
};

}  // namespace game
