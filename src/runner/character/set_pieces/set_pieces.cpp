#include "runner/character/set_pieces/set_pieces.h"

#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

// --- the slot ---

void SetPieces::Enter(SetPiece& piece) {
  End();
  current_ = &piece;
}

void SetPieces::End() {
  if (SetPiece* piece = std::exchange(current_, nullptr)) piece->End();
}

void SetPieces::Step(float deltaTime) {
  if (current_) current_->Step(deltaTime);
}

void SetPieces::Land() {
  if (current_) current_->Land();
}

void SetPieces::Listen(CharacterAnimationEvents& events, bool on) {
  auto listen = [on](auto& event, auto& piece, auto handler) {
    event.Remove(&piece, handler);
    if (on) event.Add(&piece, handler);
  };
  listen(events.OnLandingStart, landing, &Landing::OnLandingStart);
  listen(events.OnLandingEnd, landing, &Landing::OnLandingEnd);
  listen(events.OnTransitionStart, rooftops, &RooftopPassage::OnTransitionStart);
  listen(events.OnTransitionUpEnd, rooftops, &RooftopPassage::OnTransitionUpEnd);
  listen(events.OnCustomTransitionUpEnd, rooftops, &RooftopPassage::OnCustomTransitionUpEnd);
  listen(events.OnTransitionGroundTouch, rooftops, &RooftopPassage::OnTransitionGroundTouch);
  listen(events.OnTransitionDownEnd, rooftops, &RooftopPassage::OnTransitionDownEnd);
  listen(events.OnLongJumpEnterCallBack, superJump, &SuperJump::OnLongJumpEnter);
  listen(events.OnMidAirLongJumpThrow, superJump, &SuperJump::OnLongJumpMidAirThrow);
  listen(events.OnMidAirLongJumpBoom, superJump, &SuperJump::OnLongJumpMidAirBoom);
  listen(events.OnEndCraneJump, crane, &CraneSwing::OnEndCraneJump);
  listen(events.OnKiteEnd, kite, &KiteFlight::OnKitingEnd);
  listen(events.OnKiteReleased, kite, &KiteFlight::OnKiteReleased);
  listen(events.OnSnowballEnd, snowball, &SnowballRide::OnSnowballEnd);
}

// --- what the pieces have in common ---

bool SetPiece::Active() const { return slot_.Current() == this; }
void SetPiece::Enter() { slot_.Enter(*this); }

void SetPiece::Leave() {
  if (Active()) slot_.End();
}

CharacterPathKinematics& SetPiece::Hero() const { return slot_.hero; }
RunnerController& SetPiece::Run() const { return *Hero().runnerController; }
PickUpsController& SetPiece::Boosts() const { return *Run().pickUpsController; }
FCCharacterController& SetPiece::Figure() const { return *Hero().characterController; }
MainCharacterAnimationController& SetPiece::Animation() const { return *Hero().mainCharacterAnimationController; }
void SetPiece::Play(CharacterAction action) const { Animation().SetAnimationAction(action); }

void SetPiece::CarryOff() {
  if (Run().InSuperpower) Run().EndSuperpower();
  slot_.wall.Withdraw();
  Hero().ResetJump(true);
  Enter();
}

void SetPiece::CountGoal(GoalType goal) { Main::Instance().runnerTaskDataManager->TryToUpdateGoal(goal, 1); }

}  // namespace game
