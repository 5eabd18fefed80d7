// The hero's set pieces and powers, on an empty road.
#include <gtest/gtest.h>

#include "audio/audio_event_music_controller.h"
#include "audio/game_audio_event_manager.h"
#include "engine/drawing/camera.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/snowball_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/hero_run.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/triggers/kite_controller.h"

namespace game {
namespace {

using engine::Vec3;

struct EmptyRun : HeroRun {
  using Events = CharacterAnimationEvents;
  // Until it holds, at most so many seconds; gives the seconds.
  template <class F>
  float Until(F holds, float most = 20) {
    int frames = 0;
    for (; !holds() && float(frames) < most * 60; ++frames) Step();
    return float(frames) / 60;
  }
  void Seconds(float seconds) {
    for (int i = 0; i < int(seconds * 60 + 0.5f); ++i) Step();
  }
  void Step() {
    for (auto* list : {&run->NearObstacles, &run->LowFarAwayObjects})
      while (!list->empty()) run->RemovePlaceableObjectFromTheWorld(*list->back());
    hero->GodMode = true;
    Frames();
    highest = std::max(highest, Height());
  }
  float Height() const { return hero->WorldSpacePosition.y; }
  MainCharacterAnimationController& Animation() { return *Data().ActiveCharacter->mainCharacterAnimationController; }
  float highest = 0;
};

TEST(SetPieces, ASuperJumpFollowsItsCurveForItsDistance) {
  EmptyRun test;
  engine::Curve arc = engine::Curve::EaseInOut(0, 0, 0.5f, 5);
  arc.keys.push_back({1, 0});
  const float start = test.hero->WorldSpacePosition.z;
  test.hero->SuperJump(test.hero->WorldSpacePosition, arc, 42, {.shockwaveOnLand = true, .hasOwnCamera = true});
  test.Move(MoveActions::Down);  // doesn't end it
  const float seconds = test.Until([&] { return !test.hero->AnimateSuperJump; });
  EXPECT_NEAR(seconds, 42 / test.hero->CurrentSpeed, 0.06f);
  EXPECT_NEAR(test.hero->WorldSpacePosition.z - start, 42, 0.8f);
  EXPECT_NEAR(test.highest, 5, 0.05f);
  test.Seconds(0.2f);
  EXPECT_EQ(test.Height(), 0);

  test.hero->CurrentSpeed = 0;
  test.hero->SuperJump(test.hero->WorldSpacePosition, arc, 42, {.shockwaveOnLand = true, .hasOwnCamera = true});
  EXPECT_FALSE(test.hero->AnimateSuperJump);  // he would never land
  EXPECT_EQ(test.Errors(), "");
}

TEST(SetPieces, OntoTheRooftopsAndDownAgain) {
  EmptyRun test;
  test.Move(MoveActions::Left, 10);
  const Vec3 start = test.hero->WorldSpacePosition;
  test.hero->AddRooftopTransition(true, {0, 9, start.z + 34.8f});
  test.Step();
  EXPECT_EQ(test.hero->WorldSpacePosition.x, 0);
  test.Until([&] { return test.hero->TransitionUpTime() < 0; });
  EXPECT_NEAR(test.hero->WorldSpacePosition.z - start.z, 34.8f, 1);  // where the first rooftop is
  EXPECT_EQ(test.hero->RooftopHeight, 9);
  EXPECT_NEAR(test.Height(), 9, 0.01f);
  test.Seconds(1);
  EXPECT_NEAR(test.Height(), 8.75f, 0.01f);  // nobody falls who is protected: he treads on the air between the roofs

  test.hero->AddRooftopTransition(false, Vec3(0));
  EXPECT_NEAR(test.Until([&] { return test.hero->TransitionDownTime() < 0; }), 2.3f, 0.05f);
  EXPECT_EQ(test.hero->RooftopHeight, 0);
  EXPECT_EQ(test.Height(), 0);
  EXPECT_EQ(test.Errors(), "");
}

TEST(SetPieces, TheRooftopsMusicEndsWithThem) {
  EmptyRun test;
  auto heard = [] {
    GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
    return audio.MusicController->Tracks[size_t(audio.ActiveMusicTrack)]->Data()->Path();
  };
  const std::string street = heard();
  test.run->StartRooftopTransition(true, {0, 9, test.hero->WorldSpacePosition.z + 34.8f});
  test.Seconds(4);
  EXPECT_EQ(heard(), street + "_roofs");
  test.run->StartRooftopTransition(false, Vec3(0));
  test.Seconds(3);
  EXPECT_EQ(heard(), street);
}

TEST(SetPieces, AKiteRisesTenHoldsAndComesDown) {
  EmptyRun test;
  test.hero->StartKiting(2, 0.5f);
  test.Seconds(3);
  EXPECT_NEAR(test.Height(), 11, 0.01f);
  const float speed = test.run->characterPathKinematics->CurrentSpeed;
  test.Move(MoveActions::Up, 10);
  test.Move(MoveActions::Right, 10);
  EXPECT_NEAR(test.Height(), 11, 0.01f);
  EXPECT_EQ(test.hero->CurrentLane, 2);
  test.hero->StopKiting();
  test.Seconds(2);
  EXPECT_EQ(test.Height(), 0);
  EXPECT_EQ(test.hero->CurrentSpeed, speed - 2);
  test.Move(MoveActions::Up, 5);
  EXPECT_TRUE(test.hero->AnimateJump);
  EXPECT_EQ(test.Errors(), "");
}

TEST(SetPieces, ASwipeDownAsAKiteEndsDoesNotKeepItInHisHands) {
  EmptyRun test;
  test.hero->StartKiting(2, 0);
  test.Seconds(2);
  test.hero->StopKiting();
  test.Move(MoveActions::Down);
  test.Seconds(3);
  EXPECT_EQ(test.Height(), 0);
  EXPECT_EQ(Main::Instance().cameraFollowPlayer->CurrentFollowMode, CameraFollowMode::Normal);
}

TEST(SetPieces, ACrashOnAKiteLeavesNothingOfItToTheSavedHero) {
  EmptyRun test;
  CharacterPathKinematics& hero = *test.hero;
  const float far = Main::Instance().cameraFollowPlayer->camera->farClip, speed = hero.CurrentSpeed;
  hero.StartKiting(2, 0);
  test.Seconds(0.3f);
  hero.FallDown(CrashMode::WallSlam);
  hero.OnSaveMe({0, 0, hero.WorldSpacePosition.z}, CrashMode::WallSlam);
  test.Seconds(1);
  EXPECT_EQ(Main::Instance().cameraFollowPlayer->camera->farClip, far);
  EXPECT_EQ(hero.CurrentSpeed, speed);
  test.Move(MoveActions::Up, 5);
  EXPECT_TRUE(hero.AnimateJump);
  test.Seconds(1);
  hero.StopKiting();  // where it would have ended
  test.Seconds(0.2f);
  EXPECT_EQ(test.Height(), 0);
  EXPECT_EQ(test.Errors(), "");
}

// Such as a snow pile where he gets up. Else nothing would hurt him any more, and he couldn't win a level.
TEST(SetPieces, HisProtectionEndsAlsoWhenSomethingCarriesASavedHeroOff) {
  EmptyRun test;
  test.run->OnSaveMe(CrashMode::Normal);
  test.hero->StartSnowball(1);
  test.Seconds(6);
  EXPECT_FALSE(test.hero->IsSaveMeInProgress());
}

TEST(SetPieces, AFireBallThatHeTakesAsHeGetsUpLeavesHimHisSwipes) {
  EmptyRun test;
  test.run->OnSaveMe(CrashMode::Normal);
  test.run->pickUpsController->PickupBoost(BoostType::FireBall);
  test.Seconds(4);
  EXPECT_TRUE(test.run->runnerInputController->IsInputEnabled());
}

TEST(SetPieces, AHeroSavedWithAKiteFliesUntilTheRooftopsEnd) {
  EmptyRun test;
  CharacterPathKinematics& hero = *test.hero;
  hero.RooftopHeight = 9;
  hero.OnSaveMeWithKite({0, 7, hero.WorldSpacePosition.z});
  test.Frames(120);  // without protection
  EXPECT_FALSE(hero.GameOver);
  EXPECT_NEAR(test.Height(), 20, 0.01f);
  test.run->StartRooftopTransition(false, Vec3(0));
  test.Seconds(3);
  EXPECT_EQ(test.Height(), 0);
  EXPECT_FALSE(hero.IsInTheAir());
  EXPECT_EQ(test.Errors(), "");
}

TEST(SetPieces, AJumpEndsTheSpeedOfTheSuperJumpBeforeOnly) {
  EmptyRun test;
  CharacterPathKinematics& hero = *test.hero;
  const float speed = hero.CurrentSpeed;
  for (float left : {0.0f, 6.0f}) {
    hero.IncreaseSpeed(6, 0, false);
    if (left == 0) hero.SuperJump(hero.WorldSpacePosition, engine::Curve::Constant(2), 20, {.resetsSpeed = true});
    if (left != 0) test.Move(MoveActions::Up);
    test.Seconds(2.5f);
    EXPECT_EQ(hero.CurrentSpeed, speed + left);
  }
}

TEST(SetPieces, HeJumpsOntoAWallAndStaysThereAtWhateverHeightHeMeetsIt) {
  EmptyRun test;
  CharacterPathKinematics& hero = *test.hero;
  test.Move(MoveActions::Left, 10);
  for (int frames = 2; frames < 48; frames += 3) {
    SCOPED_TRACE(frames);
    hero.OfferWall(0, 1.4f, 2);
    test.Move(MoveActions::Up, frames);
    test.Move(MoveActions::Left);
    test.Seconds(1);
    EXPECT_TRUE(hero.isOnWall());
    EXPECT_NEAR(test.Height(), 1.4f, 0.01f);
    hero.LeaveWall();
    test.Seconds(1);
    EXPECT_EQ(test.Height(), 0);
  }
}

TEST(SetPieces, ARopeThatTakesHimOffAWallLeavesHimOnTheRoad) {
  EmptyRun test;
  test.hero->OfferWall(0, 1.4f, 4);
  for (int swipe = 0; swipe < 2; ++swipe) {
    test.hero->QueueMoveAction(MoveActions::Left, true);
    test.Seconds(0.5f);
  }
  EXPECT_TRUE(test.hero->isOnWall());
  test.hero->StartSliding(60, 0, 1);
  test.hero->StopSliding();
  test.Seconds(2);
  EXPECT_EQ(test.Height(), 0);
}

TEST(SetPieces, ASnowballIsFasterForASecondAfterASwipe) {
  EmptyRun test;
  const float speed = test.hero->CurrentSpeed;
  test.hero->StartSnowball(4);
  test.Step();
  test.Move(MoveActions::Up, 30);
  EXPECT_EQ(test.hero->CurrentSpeed, speed + 10);
  test.Move(MoveActions::Up, 50);  // another second from now on, not faster
  EXPECT_EQ(test.hero->CurrentSpeed, speed + 10);
  test.Seconds(0.4f);
  EXPECT_EQ(test.hero->CurrentSpeed, speed);
  EXPECT_TRUE(test.hero->InSnowball());
  test.Seconds(4);
  EXPECT_FALSE(test.hero->InSnowball());
  EXPECT_EQ(test.hero->CurrentRunnerState, MotionState::Running);
  EXPECT_EQ(test.Errors(), "");
}

TEST(SetPieces, ASnowballEndsAlsoWhenHeTakesSomethingAsItBursts) {
  for (BoostType taken : {BoostType::Power, BoostType::FireBall}) {
    SCOPED_TRACE(engine::NameOf(taken));
    EmptyRun test;
    const SnowballController& ball = *test.run->characterController->snowballController;
    test.hero->StartSnowball(1);
    while (ball.ActiveState != SnowballState::Explode) test.Step();
    test.run->pickUpsController->PickupBoost(taken);
    test.Seconds(2);
    EXPECT_FALSE(test.hero->InSnowball());
  }
}

TEST(SetPieces, WhatBeginsEndsTheOneBefore) {
  EmptyRun test;
  CharacterPathKinematics& hero = *test.hero;
  const float speed = hero.CurrentSpeed, far = Camera().camera->farClip;
  const engine::Curve flat = engine::Curve::Constant(2);
  hero.StartSliding(70, 0, 5);
  hero.StartKiting(2, 0);
  EXPECT_FALSE(hero.IsSliding());
  test.Seconds(1);
  hero.SuperJump(hero.WorldSpacePosition, flat, 42, {.hasOwnCamera = true});
  EXPECT_FALSE(hero.IsKiting());
  EXPECT_EQ(Camera().camera->farClip, far);
  test.Step();
  EXPECT_EQ(hero.CurrentSpeed, speed);
  hero.StopKiting();  // its end on the track comes as ever
  test.Seconds(0.3f);
  EXPECT_TRUE(hero.AnimateSuperJump);
  hero.StartSnowball(3);
  EXPECT_FALSE(hero.AnimateSuperJump);
  hero.SuperJump(hero.WorldSpacePosition, flat, 42, {.hasOwnCamera = true});
  EXPECT_FALSE(hero.InSnowball());
  EXPECT_EQ(hero.CurrentRunnerState, MotionState::Running);
  test.Seconds(6);
  EXPECT_EQ(test.Height(), 0);
  EXPECT_EQ(test.Errors(), "");
}

TEST(SetPieces, ARunThatEndsInOneLeavesNothingToTheNext) {
  for (bool kite : {true, false}) {
    SCOPED_TRACE(kite ? "kite" : "snowball");
    EmptyRun test;
    const float far = Main::Instance().cameraFollowPlayer->camera->farClip;
    kite ? test.hero->StartKiting(2, 0) : test.hero->StartSnowball(9);
    test.Seconds(1);
    test.States().StateOf<RunnerState>().TryToEndGame(false);
    test.Frames(3);
    test.States().FireAction(GameAction::Restart);
    test.Frames(60);
    EXPECT_EQ(Main::Instance().cameraFollowPlayer->camera->farClip, far);
    const FCCharacterController& figure = *test.Data().ActiveCharacter->characterController;
    EXPECT_FALSE(figure.snowballController->Node().ActiveSelf());
    EXPECT_FALSE(figure.kiteController->Node().ActiveSelf());
  }
}

TEST(SetPieces, ACheckpointsChargeGoesOnAfterAJump) {
  EmptyRun test;
  const float speed = test.hero->CurrentSpeed;
  int charges = 0;
  test.Animation().characterAnimationEvents->OnCheckpointChargeVfx.Add({test.hero.Get(), [&] { ++charges; }});
  test.hero->StartCheckpointCharge(70, 6);
  test.Seconds(0.2f);
  EXPECT_EQ(test.hero->CurrentSpeed, speed + 6);
  EXPECT_EQ(charges, 1);
  test.Move(MoveActions::Up);
  test.Seconds(1.6f);
  EXPECT_EQ(charges, 2);
  test.hero->EndCheckpointCharge();
  test.Move(MoveActions::Up);
  test.Seconds(1.6f);
  EXPECT_EQ(charges, 2);
  EXPECT_EQ(test.hero->CurrentSpeed, speed);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Powers, TheSuperpowerGathersRushesAndEnds) {
  EmptyRun test;
  const float speed = test.hero->CurrentSpeed;
  test.hero->StartSuperPower();
  test.Seconds(0.5f);
  EXPECT_FLOAT_EQ(test.hero->CurrentSpeed, speed * 0.1f);
  test.Seconds(1);
  EXPECT_EQ(test.hero->CurrentSpeed, speed * 2);
  test.hero->ResetSuperpower();  // a rooftop cuts it short
  test.Step();
  EXPECT_EQ(test.hero->CurrentSpeed, speed);
  test.Seconds(4);  // nothing of it comes later
  EXPECT_EQ(test.hero->CurrentSpeed, speed);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Powers, ASuperpowerGotAsHeIsSavedBeginsWhenHeIsUpAndEnds) {
  EmptyRun test;
  test.run->OnSaveMe(CrashMode::Normal);
  test.run->StartSuperpower();
  const float speed = test.hero->CurrentSpeed;
  test.Seconds(2);
  EXPECT_GT(test.hero->CurrentSpeed, speed);
  test.Seconds(5);
  EXPECT_FALSE(test.run->InSuperpower);
  EXPECT_TRUE(test.run->runnerInputController->IsInputEnabled());
}

TEST(Powers, TheSwordHoldsHimOnTheMiddleLaneUntilItsEnd) {
  EmptyRun test;
  test.Move(MoveActions::Left, 10);
  test.Move(MoveActions::Up, 10);
  int ended = 0;
  test.Animation().characterAnimationEvents->OnSwordEnd.Add({test.hero.Get(), [&] { ++ended; }});
  test.hero->StartSwordAbility();
  const Vec3 start = test.hero->WorldSpacePosition;
  EXPECT_EQ(start.x, 0);
  EXPECT_EQ(start.y, 0);
  test.Seconds(1);
  EXPECT_EQ(test.hero->WorldSpacePosition.z, start.z);
  test.Seconds(2);
  EXPECT_EQ(ended, 1);
}

TEST(Powers, AFeversAttackGoesTheAskedWay) {
  EmptyRun test;
  using Told = engine::Event<> CharacterAnimationEvents::*;
  using E = CharacterAnimationEvents;
  const Told kinds[] = {&E::OnTracleFeverAciton1, &E::OnTracleFeverAciton2, &E::OnTracleFeverAciton3,
                        &E::OnTracleFeverAciton4, &E::OnTracleFeverAciton5, &E::OnTracleFeverAciton6};
  int counts[6] = {};
  for (int i = 0; i < 6; ++i)
    (*test.Animation().characterAnimationEvents.*kinds[i]).Add({test.hero.Get(), [&counts, i] { ++counts[i]; }});
  for (int i = 0; i < 300; ++i) {
    test.hero->FeverAttack(true);
    test.Animation().OnUpdate(0.01f);
  }
  for (int i = 0; i < 6; ++i) EXPECT_NEAR(counts[i], i % 2 ? 100 : 0, i % 2 ? 40 : 0) << i;
}

// What the game waits for comes, whatever the hero does next.
TEST(HeroActions, AnActionThatIsCutShortStillTellsItsEnd) {
  using E = CharacterAnimationEvents;
  const struct {
    CharacterAction action;
    engine::Event<> E::*end;
  } cases[] = {{CharacterAction::Duck, &E::OnDuckEnd},
               {CharacterAction::SaveMe, &E::OnSaveMeEnd},
               {CharacterAction::EndKiting, &E::OnKiteEnd},
               {CharacterAction::EndSnowball, &E::OnSnowballEnd}};
  for (auto& c : cases) {
    SCOPED_TRACE(engine::NameOf(c.action));
    EmptyRun test;
    int told = 0;
    (*test.Animation().characterAnimationEvents.*c.end).Add({test.hero.Get(), [&] {
                                                               ++told;
                                                               test.Animation().SetAnimationInSaveMe(false);
                                                             }});
    test.Animation().SetAnimationInSaveMe(c.action == CharacterAction::SaveMe);
    test.Animation().SetAnimationAction(c.action);
    test.Step();
    EXPECT_EQ(told, 0);
    test.Animation().SetAnimationAction(CharacterAction::Start);
    test.Step();
    EXPECT_EQ(told, 1);
    test.Seconds(2);
    EXPECT_EQ(told, 1);
  }
}

}  // namespace
}  // namespace game
