// When the hero's actions tell the game what, how he looks meanwhile, and where the camera of his special motions
// stands.
#include "runner/character/main_character_animation_controller.h"

namespace game {

using Action = CharacterAction;
using Fight = FightAction;
using Events = CharacterAnimationEvents;

namespace {
constexpr float kAsLongAsItLasts = 1e6f;
}

// Those of the rooftops belong to the heights that his kinematics give him; those of powers to their cameras.
const std::vector<MainCharacterAnimationController::Moment<Action>> MainCharacterAnimationController::kMoments = {
    {Action::HomeToRunner, 0, &Events::OnLandingStart},
    {Action::HomeToRunner, 0.3f, &Events::OnLandingEnd},
    {Action::HomeToRunner, 0.3f, &Events::OnIntroEnd},
    {Action::Duck, 0, &Events::OnDuckStart},
    {Action::Duck, 0.6f, &Events::OnDuckEnd, true},
    {Action::SaveMe, 0, &Events::OnSaveMeChargeVfx},
    {Action::SaveMe, 0.5f, &Events::OnSaveMeEnd, true},
    {Action::SaveMeLarge, 0, &Events::OnSaveMeChargeVfx},
    {Action::SaveMeLarge, 0.5f, &Events::OnSaveMeEnd, true},
    {Action::Portal, 1, &Events::OnEnableInput, true},

    {Action::RooftopIn, 0, &Events::OnTransitionStart},
    {Action::RooftopIn, 2.1f, &Events::OnTransitionUpPeak},
    {Action::RooftopIn, 2.8f, &Events::OnTransitionGroundTouch},
    {Action::RooftopIn, 2.9f, &Events::OnTransitionUpEnd, true},
    {Action::RooftopOut, 0, &Events::OnTransitionStart},
    {Action::RooftopOut, 2.3f, &Events::OnTransitionDownEnd, true},

    {Action::SuperJump, 0, &Events::OnLongJumpEnterCallBack},
    {Action::SuperJump, 0.25f, &Events::OnMidAirLongJump},
    {Action::SuperJump, 0.25f, &Events::OnMidAirLongJumpThrow},
    {Action::SuperJump, 0.6f, &Events::OnMidAirLongJumpBoom},
    {Action::StartRoping, 0.1f, &Events::OnRopeSlideStartVfx},
    {Action::EndRoping, 0, &Events::OnRopeSlideEndVfx},
    {Action::EndKiting, 0.5f, &Events::OnKiteReleased, true},
    {Action::EndKiting, 1.1f, &Events::OnKiteEnd, true},
    {Action::EndSnowball, 0.6f, &Events::OnSnowballEnd, true},

    {Action::Superpower, 0.7f, &Events::OnSuperpowerIntroEnd},
    {Action::Superpower, 0.7f, &Events::OnSuperPowerTunnel},
    {Action::Superpower, 0.8f, &Events::OnSuperpowerBurst},
    {Action::Superpower, 3.3f, &Events::OnSuperpowerForwardEnd},
    {Action::Superpower, 3.4f, &Events::OnSuperpowerBlast},
    {Action::Superpower, 4, &Events::OnSuperpowerEnd, true},
    {Action::SwordAbility, 2.4f, &Events::OnSwordEnd, true},
    {Action::FireBallAbility, 1.6f, &Events::OnFireBallEnd, true},

    {Action::StartFever, 1, &Events::OnLoadingFever},
    {Action::StartFever, 1.6f, &Events::OnLoadFeverEnd, true},
    {Action::StartFever, 1.6f, &Events::OnDisableAnimatedCamera, true},
    {Action::FeverSprint, 0.15f, &Events::OnFeverSprintAttack, true},
};

const std::vector<MainCharacterAnimationController::Moment<Fight>> MainCharacterAnimationController::kFightMoments = {
    {Fight::Kick, 0.1f, &Events::OnTackleAction1},
    {Fight::Kick1, 0.1f, &Events::OnTackleAction1},
    {Fight::Kick2, 0.1f, &Events::OnTackleAction2},
    {Fight::Kick3, 0.1f, &Events::OnTackleAction3},
    {Fight::Kick4, 0.1f, &Events::OnTackleAction4},
    {Fight::Kick, 0.8f, &Events::OnSmackEnd},
    {Fight::Kick1, 0.8f, &Events::OnSmackEnd},
    {Fight::Kick2, 0.8f, &Events::OnSmackEnd},
    {Fight::Kick3, 0.8f, &Events::OnSmackEnd},
    {Fight::Kick4, 0.8f, &Events::OnSmackEnd},
    {Fight::CheckpointCharge, 0.05f, &Events::OnCheckpointChargeVfx},
    {Fight::CheckpointCharge, 3, &Events::OnCheckpointChargeBroken},  // while he still charges, he begins again
    {Fight::CheckpointChargeLoop, 3, &Events::OnCheckpointChargeBroken},
    {Fight::CheckpointImpact, 0.4f, &Events::OnCheckpointHitVfx},
    {Fight::CheckpointImpact, 0.4f, &Events::OnCheckPointBreakDoorHitVfx},
    {Fight::CheckpointImpact, 0.8f, &Events::OnCheckpointEndVfx},
};

// Without one he runs, or is in the air.
const std::vector<MainCharacterAnimationController::Pose<Action>> MainCharacterAnimationController::kPoses = {
    {Action::Duck, 0.6f, "duck"},
    {Action::RooftopIn, 1.1f, "run"},
    {Action::RooftopIn, 1.3f, "land"},  // bends his knees
    {Action::RooftopIn, 1.7f, "jump"},
    {Action::RooftopIn, 2.35f, "spin"},
    {Action::RooftopIn, 2.9f, "jump"},
    {Action::RooftopOut, 0.1f, "run"},
    {Action::RooftopOut, 0.5f, "jump"},
    {Action::RooftopOut, 1.1f, "spin"},
    {Action::RooftopOut, 1.7f, "jump"},
    {Action::RooftopOut, 1.9f, "land"},
    {Action::RooftopOut, 2.3f, "run"},
    {Action::SuperJump, 0.3f, "jump"},
    {Action::SuperJump, kAsLongAsItLasts, "spin"},
    {Action::CraneJump, kAsLongAsItLasts, "hang"},
    {Action::StartRoping, kAsLongAsItLasts, "hang"},
    {Action::StartKiting, kAsLongAsItLasts, "hang"},
    {Action::StartSnowball, kAsLongAsItLasts, "spin"},
    {Action::SideRun, kAsLongAsItLasts, "run"},
    {Action::Superpower, 0.7f, "land"},
    {Action::Superpower, 4, "fly"},
    {Action::SwordAbility, 2.4f, "kick"},
    {Action::FireBallAbility, 1.6f, "kick"},
    {Action::StartFever, 1.6f, "wave"},
    {Action::FeverSprint, 0.4f, "kick"},
    {Action::RunCheer, 1.2f, "wave"},
};

const std::vector<MainCharacterAnimationController::Pose<Fight>> MainCharacterAnimationController::kFightPoses = {
    {Fight::Kick, 0.4f, "kick"},
    {Fight::Kick1, 0.4f, "kick"},
    {Fight::Kick2, 0.4f, "kick"},
    {Fight::Kick3, 0.4f, "kick"},
    {Fight::Kick4, 0.4f, "kick"},
    {Fight::CheckpointCharge, 3, "fly"},
    {Fight::CheckpointChargeLoop, 3, "fly"},
    {Fight::CheckpointImpact, 0.4f, "kick"},
};

const std::vector<MainCharacterAnimationController::View> MainCharacterAnimationController::kViews = {
    {Action::None, {0, 3.6f, -5.5f}, 13.7f, 58},
    {Action::RooftopIn, {0, 2.6f, -6.5f}, 2, 62},
    {Action::RooftopOut, {0, 4.4f, -6}, 22, 62},
    {Action::SuperJump, {0, 3.6f, -6.5f}, 16, 64},
    {Action::CraneJump, {0, 3, -7}, 8, 60},
    {Action::StartKiting, {0, 3.8f, -6.5f}, 16, 62},
    {Action::StartSnowball, {0, 4.2f, -6.5f}, 16, 62},
    {Action::Superpower, {0, 2.4f, -4.6f}, 8, 70},
    {Action::SwordAbility, {0, 3, -5}, 10, 60},
    {Action::StartFever, {0, 2.2f, -4.4f}, 8, 56},
};

}  // namespace game
