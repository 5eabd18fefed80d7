#pragma once
#include "runner/character/character_animation_events.h"
#include "runner/powers/gadgets/base_animation_controller.h"

namespace game {

ENUM(JetbikeAction, None, SpeedRampStart, ChaseIntro, FinalChaseStart, JetbikeEnd)

// The gadget stage has two of these, which get the same calls: one moves the bike, the other the hero who rides it.
class JetbikeAnimationController : public BaseAnimationController {
 public:
  void OnAwake() override;
  void SetJetbikeAction(JetbikeAction action);
  void SetJumpIndex(int index);
  void SetAnimationInAir(bool inAir);
  void SetAnimationInFinalChase(bool inFinalChase);
  void SetAnimationIsVictory(bool isVictory);

 private:
  std::span<const CharacterAction> SupportedActions() const override;
  std::span<const HitAction> SupportedHitActions() const override;
  std::span<const FightAction> SupportedFightActions() const override;

  int jetbikeAction_ = -1, inAir_ = -1, inFinalChase_ = -1, jumpIndex_ = -1, isVictory_ = -1;  // parameters' indices
};

// What the rider's clips tell the gadget stage, besides all that the hero's own clips can.
class JetbikeAnimationEvents : public CharacterAnimationEvents {
 public:
  void OnStartGadgetAppear() { OnGadgetAppearStart(); }
  void OnEndGadgetAppear() { OnGadgetAppearEnd(); }
  void OnSetRandomJumpIndex() { SetRandomJumpIndex(); }
  void OnCrashGadget() { OnGadgetCrash(); }
  void OnRestartGadget() { OnGadgetRestart(); }

  engine::Event<> OnGadgetAppearStart, OnGadgetAppearEnd, SetRandomJumpIndex, OnGadgetCrash, OnGadgetRestart;
};

}  // namespace game
