#include "runner/track/teamwork/teamwork_animation_controller.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"

namespace game {

CLASS(TeamworkAnimationEvents)
    .Call("OnEndOfSequence", &TeamworkAnimationEvents::OnEndOfSequence)
    .Call("OnDespawnRaccoon", &TeamworkAnimationEvents::OnDespawnRaccoon)
    .Call("OnFriendStartDash", &TeamworkAnimationEvents::OnFriendStartDash)
    .Call("OnFriendEndDash", &TeamworkAnimationEvents::OnFriendEndDash)
    .Call("OnRaccoonPushbackStart", &TeamworkAnimationEvents::OnRaccoonPushbackStart)
    .Call("OnRaccoonPushbackEnd", &TeamworkAnimationEvents::OnRaccoonPushbackEnd)
    .Call("OnRaccoonKnockOut", &TeamworkAnimationEvents::OnRaccoonKnockOut)
    .Call("OnDisappearRaccoon", &TeamworkAnimationEvents::OnDisappearRaccoon)
    .Call("OnRaccoonScratchFloor", &TeamworkAnimationEvents::OnRaccoonScratchFloor)
    .Call("OnStartSlowMotion", &TeamworkAnimationEvents::OnStartSlowMotion)
    .Call("OnMissTeamwork", &TeamworkAnimationEvents::OnMissTeamwork)
    .Needs(MachineParameter, "Action");
CLASS(TeamworkAnimationController);
ANIMATION_ENUM("TeamworkAction", TeamworkAnimationAction);

void TeamworkAnimationController::SetAnimationAction(TeamworkAnimationAction action) {
  if (IsInitedAndActive()) animationStateMachine->SetIntTriggerParameter(ParameterActionIndex, int(action));
}

TeamworkAnimationEvents& TeamworkAnimationController::Events() const {
  return dynamic_cast<TeamworkAnimationEvents&>(*baseAnimationEvents);
}

}  // namespace game
