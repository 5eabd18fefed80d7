#pragma once
#include "runner/character/character_animation_events.h"
#include "runner/powers/gadgets/base_animation_controller.h"

namespace game {

ENUM(TeamworkAnimationAction, None, TeamworkIdle, TeamworkAlert, TeamworkAction)

// What the clips of the freed friend and of the guard tell the rescue.
class TeamworkAnimationEvents : public CharacterAnimationEvents {
 public:
  void OnEndOfSequence() { OnSequenceEnd(); }
  void OnDespawnRaccoon() { OnRaccoonDespawn(); }
  void OnFriendStartDash() { OnFrienDashStart(); }
  void OnFriendEndDash() { OnFriendDashEnd(); }
  void OnRaccoonPushbackStart() { OnRaccoonStartPushback(); }
  void OnRaccoonPushbackEnd() { OnRaccoonEndPushback(); }
  void OnRaccoonKnockOut() { OnRaccoonKO(); }
  void OnDisappearRaccoon() { OnRaccoonDisappear(); }
  void OnRaccoonScratchFloor(bool on) { OnRaccoonScratch(on); }
  void OnStartSlowMotion() { OnSlowMotionStart(); }
  void OnMissTeamwork() { OnTeamworkMiss(); }

  engine::Event<> OnFrienDashStart, OnFriendDashEnd, OnRaccoonKO, OnSlowMotionStart, OnSequenceEnd, OnTeamworkMiss;
  engine::Event<> OnRaccoonStartPushback, OnRaccoonEndPushback, OnRaccoonDisappear, OnRaccoonDespawn;
  engine::Event<bool> OnRaccoonScratch;
};

// Takes over the friend's model, or the guard's, for a rescue.
class TeamworkAnimationController : public BaseAnimationController {
 public:
  void SetAnimationAction(TeamworkAnimationAction action);  // does nothing while it has no model
  TeamworkAnimationEvents& Events() const;
};

}  // namespace game
