/*
 * Feeds the state machine that animates the jetbike or its rider. The three lists say which
 * actions this controller supports, and an action's position in its list is the number that the
 * machine knows it by. OnAwake looks up the machine's parameters by name and keeps their indices,
 * which the setters then use, so it has to run before them. Actions and jump indices go in as
 * triggers, while the lasting conditions are plain booleans.
 */
#include "runner/powers/gadgets/jetbike_animation_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"

namespace game {

CLASS(JetbikeAnimationController);
CLASS(JetbikeAnimationEvents)
    .Call("OnStartGadgetAppear", &JetbikeAnimationEvents::OnStartGadgetAppear)
    .Call("OnEndGadgetAppear", &JetbikeAnimationEvents::OnEndGadgetAppear)
    .Call("OnSetRandomJumpIndex", &JetbikeAnimationEvents::OnSetRandomJumpIndex)
    .Call("OnCrashGadget", &JetbikeAnimationEvents::OnCrashGadget)
    .Call("OnRestartGadget", &JetbikeAnimationEvents::OnRestartGadget)
    .Needs(ClipEvent, "OnStartGadgetAppear", "OnEndGadgetAppear", "DuckStart", "DuckEnd", "CrashEnd");

// The names by which the machines know the positions in the lists below.
ENUM(RiderAction, None, Left, Right, Duck, GadgetStart, GadgetEnd, SuperJump, Fall, SaveMe, SaveMeLarge, Jump, Hit)
ENUM(RiderHitAction, None, Crash, CrashSmall, CrashLarge, CrashLeft, CrashRight, Left, Right, WallSlam)
ANIMATION_ENUM("RiderAction", RiderAction);
ANIMATION_ENUM("RiderHitAction", RiderHitAction);
ANIMATION_ENUM("JetbikeAction", JetbikeAction);

// The order must match RiderAction entry for entry: Duck is at position 3 in both. An action put
// into the middle of one list alone would shift the later ones and play the wrong animations.
std::span<const CharacterAction> JetbikeAnimationController::SupportedActions() const {
  using enum CharacterAction;
  // The array is static because the returned span only points at it and must not outlive it.
  static constexpr CharacterAction kActions[] = {None,      Left, Right,  Duck,        GadgetStart, GadgetEnd,
                                                 SuperJump, Fall, SaveMe, SaveMeLarge, Jump,        Hit};
  return kActions;
}

// This follows RiderHitAction in the same way, from None at 0 to WallSlam at 8.
std::span<const HitAction> JetbikeAnimationController::SupportedHitActions() const {
  using enum HitAction;
  static constexpr HitAction kActions[] = {None,       Crash, CrashSmall, CrashLarge, CrashLeft,
                                           CrashRight, Left,  Right,      WallSlam};
  return kActions;
}

std::span<const FightAction> JetbikeAnimationController::SupportedFightActions() const {
  // Two fight actions are enough here, so Kick has position 1 whatever its value in FightAction
  // is.
  static constexpr FightAction kActions[] = {FightAction::None, FightAction::Kick};
  return kActions;
}

void JetbikeAnimationController::OnAwake() {
  BaseAnimationController::OnAwake();
  AnimationStateMachine& machine = *animationStateMachine;
  // Until these lookups have run the indices are -1, which names no parameter.
  jetbikeAction_ = machine.FindParameterIndex("JetbikeAction");
  inAir_ = machine.FindParameterIndex("InAir");
  inFinalChase_ = machine.FindParameterIndex("InFinalChase");
  jumpIndex_ = machine.FindParameterIndex("JumpIndex");
  isVictory_ = machine.FindParameterIndex("IsVictory");
}

void JetbikeAnimationController::SetJetbikeAction(JetbikeAction action) {
  // Unlike the lists above, the enum's own value is sent, so reordering JetbikeAction changes what
  // the machine receives.
  animationStateMachine->SetIntTriggerParameter(jetbikeAction_, int(action));
}

void JetbikeAnimationController::SetJumpIndex(int index) {
  animationStateMachine->SetIntTriggerParameter(jumpIndex_, index);
}

void JetbikeAnimationController::SetAnimationInAir(bool inAir) {
  // A boolean stays as it is until the next call, so the caller must also report the landing.
  animationStateMachine->SetBoolParameter(inAir_, inAir);
}

void JetbikeAnimationController::SetAnimationInFinalChase(bool inFinalChase) {
  animationStateMachine->SetBoolParameter(inFinalChase_, inFinalChase);
}

void JetbikeAnimationController::SetAnimationIsVictory(bool isVictory) {
  animationStateMachine->SetBoolParameter(isVictory_, isVictory);
}

}  // namespace game
