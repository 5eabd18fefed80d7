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
  void EndRun() {}
  void OnCrash();  // by the kinematics' crash mode
  void OnHitFront();
  void OnSideHitLeft();
  void OnSideHitRight();
  void OnWobbleStart(bool shakeCamera);
  void OnWobbleEnd();

 private:
  void Reset(bool withIntro);
  void Hit(HitAction action);

  engine::Ref<CharacterPathKinematics> characterPathKinematics;
  engine::Ref<MainCharacterAnimationController> mainCharacterAnimationController;
};

}  // namespace game
