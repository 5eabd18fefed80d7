// The hero in a real run, driven by moves and swipes.
#include <gtest/gtest.h>

#include "engine/drawing/screen.h"
#include "engine/geometry/box_collider.h"
#include "foundation/logging/bl_log.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_blending_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/streaming/run_configuration.h"
#include "runner/hero_run.h"
#include "runner/hud/save_me_state.h"
#include "runner/track/obstacles/collidable_projectile.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/triggers/portal.h"

int64_t AllocationsSoFar();  // counted by the test of the endless track

namespace game {
namespace {

using engine::Vec3;

TEST(Hero, ChangesLanes) {
  using M = MoveActions;
  const struct {
    const char* what;
    std::vector<M> moves;  // a frame apart
    int lane;
  } cases[] = {
      {"there is no lane beyond the last", {M::Left, M::None, M::None, M::None, M::Left}, 0},
      {"a second swipe waits for the first change", {M::Right, M::None, M::None, M::None, M::Left, M::Left}, 0},
      {"the other way it turns back", {M::Left, M::Right}, 1},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.what);
    HeroRun test;
    for (M move : c.moves) move == M::None ? test.Frames() : test.Move(move);
    test.Frames(10);
    EXPECT_EQ(test.hero->CurrentLane, c.lane);
    EXPECT_FLOAT_EQ(test.hero->WorldSpacePosition.x, 1.25f * float(c.lane - 1));
  }
}

TEST(Hero, CanBeThrownIntoAnotherLaneAndHeldBack) {
  HeroRun test;
  CharacterPathKinematics& hero = *test.hero;
  auto covers = [&] {
    const float start = hero.WorldSpacePosition.z;
    test.FramesOnAClearRoad(10);
    return hero.WorldSpacePosition.z - start;
  };
  for (int time = 0; time < 8; ++time) {
    const int before = hero.CurrentLane;
    hero.JumpToRandomFreeLane();
    test.FramesOnAClearRoad(10);
    EXPECT_NE(hero.CurrentLane, before);
    EXPECT_FLOAT_EQ(hero.WorldSpacePosition.x, 1.25f * float(hero.CurrentLane - 1));
  }
  const float usual = covers();
  hero.SetDeltaTimeSlowDown(0.5f);
  EXPECT_NEAR(covers(), usual / 2, 0.01f);
  hero.ResumeDeltaTime();
  EXPECT_NEAR(covers(), usual, 0.01f);

  test.Frames();
  hero.DefeatCharacter(test.Put(1, 50, {1, 1, 1}));  // whatever his health
  EXPECT_TRUE(hero.GameOver);
  EXPECT_EQ(test.Data().CrashedObstacleId, "obstacle");
}

TEST(Hero, JumpsTwoHighAndComesDownFasterOnASwipe) {
  HeroRun test;
  auto jump = [&](int downAfter) {
    float highest = 0;
    int frames = 0;
    test.Move(MoveActions::Up);
    for (; test.hero->IsInTheAir() && frames < 200; ++frames) {
      if (frames == downAfter) test.hero->QueueMoveAction(MoveActions::Down, false);
      highest = std::max(highest, test.hero->WorldSpacePosition.y);
      test.Frames();
    }
    test.Frames(30);
    EXPECT_EQ(test.hero->WorldSpacePosition.y, 0);
    return std::pair(highest, frames);
  };
  const auto [height, time] = jump(-1);
  EXPECT_NEAR(height, 2, 0.02f);
  EXPECT_LT(jump(12).second, time - 10);
}

TEST(Hero, SlidesAgainAfterAWhileOnly) {
  HeroRun test;
  test.Move(MoveActions::Down, 2);  // his clip says so, at its first step
  EXPECT_TRUE(test.hero->IsDucking);
  EXPECT_FALSE(test.hero->CanDuck());
  test.Frames(60);
  EXPECT_FALSE(test.hero->IsDucking);
}

// What the hero does about an obstacle, and what comes of it.
TEST(Hero, MeetsObstacles) {
  using M = MoveActions;
  const struct {
    const char* thing;
    M move;
    float distance;  // at which he makes it
    int hits;
    float height;  // that he gets to
  } cases[] = {{"jump", M::None, 0, 1, 0},     {"jump", M::Up, 5, 0, 2},    {"duck", M::None, 0, 1, 0},
               {"duck", M::Down, 3, 0, 0},     {"crate", M::None, 0, 1, 0}, {"crate", M::Left, 6, 0, 0},
               {"step", M::None, 0, 0, 0.35f}, {"ramp", M::None, 0, 0, 1}};
  for (auto& c : cases) {
    SCOPED_TRACE(std::string(c.thing) + " " + engine::NameOf(c.move));
    HeroRun test;
    const float place = test.hero->WorldSpacePosition.z + 18;
    test.Place(c.thing, 18);
    float highest = 0;
    bool moved = c.move == M::None;
    for (int i = 0; i < 150 && test.hero->WorldSpacePosition.z < place + 6; ++i) {
      if (!moved && place - test.hero->WorldSpacePosition.z < c.distance) {
        moved = true;
        test.hero->QueueMoveAction(c.move, true);
      }
      test.Frames();
      highest = std::max(highest, test.hero->WorldSpacePosition.y);
    }
    EXPECT_EQ(Main::Instance().runnerManager->runnerStateData->BeHurtCnt, c.hits);
    EXPECT_NEAR(highest, c.height, 0.1f);
  }
}

TEST(Hero, WobblesAtASideContactAndIsHitByASecondOneSoonAfter) {
  const struct {
    int pause;  // frames
    int hits;
  } cases[] = {{80, 1}, {100, 0}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.pause);
    HeroRun test;
    test.Put(0, -1, {1, 2, 60});
    const int health = Main::Instance().runnerAttributeMgr->m_hp = 5;
    test.Move(MoveActions::Left, 8);
    EXPECT_TRUE(test.hero->IsInWobble());
    EXPECT_EQ(test.hero->CurrentLane, 1);  // it threw him back
    test.Frames(c.pause - 8);
    EXPECT_EQ(test.Health(), health);
    test.Move(MoveActions::Left, 8);
    EXPECT_EQ(test.Health(), health - c.hits);
    EXPECT_EQ(test.Errors(), "");
  }
}

TEST(Hero, FallsOnceAndByWhatHeRanInto) {
  const struct {
    float height;
    int attack;  // of a projectile
    int health;
    CrashMode mode;
    int left;
  } cases[] = {{0.8f, 0, 1, CrashMode::Small, 0},
               {1.2f, 0, 1, CrashMode::Normal, 0},
               {1.2f, 3, 3, CrashMode::Large, 0},
               {1.2f, 3, 5, CrashMode::Large, 2}};
  for (auto& c : cases) {
    SCOPED_TRACE(std::to_string(c.height) + " high, attack " + std::to_string(c.attack));
    HeroRun test;
    Main::Instance().runnerAttributeMgr->m_hp = c.health;
    int falls = 0;
    test.hero->OnFxCrashStarted.Add({test.hero.Get(), [&] { ++falls; }});
    if (c.attack) {
      auto& shot = test.Put<CollidableProjectile>(1, 2, {1, c.height, 1});
      shot.ReSetIniPos(shot.Node().Position());  // it stays until he has passed the start of its flight
      shot.Atk = c.attack;
    } else {
      test.Put(1, 2, {1, c.height, 1});
    }
    test.Frames(20);
    EXPECT_EQ(test.Health(), c.left);
    EXPECT_EQ(falls, c.left ? 0 : 1);
    EXPECT_EQ(test.run->runnerStateData->BeHurtCnt, 1);
    EXPECT_EQ(test.hero->CurrentCrashMode, c.mode);
    EXPECT_EQ(test.Errors(), "");
  }
}

TEST(Hero, SlamsIntoWallsInSuperJumpsWhateverHisHealth) {
  HeroRun test;
  Main::Instance().runnerAttributeMgr->m_hp = 5;
  test.Put(1, 6, {1, 6, 1});
  test.hero->SuperJump(test.hero->WorldSpacePosition, engine::Curve::Constant(2), 30, {});
  test.Frames(40);
  EXPECT_TRUE(test.hero->GameOver);
  EXPECT_EQ(test.hero->CurrentCrashMode, CrashMode::WallSlam);
  EXPECT_EQ(test.Health(), 5);
}

TEST(Hero, ClimbsToTheRooftopsAndDropsBack) {
  HeroRun test;
  CharacterPathKinematics& hero = *test.hero;
  hero.GodMode = true;
  test.Move(MoveActions::Left, 10);
  hero.AddRooftopTransition(true, {0, 9, 0});
  test.Frames(30);
  EXPECT_EQ(hero.WorldSpacePosition.x, 0);
  EXPECT_NEAR(hero.CurrentSpeed, 12, 0.1f);
  test.Frames(210);
  EXPECT_EQ(hero.RooftopHeight, 9);
  EXPECT_EQ(hero.WorldSpacePosition.y, 8.75f);  // from where he has climbed to, down onto them
  hero.AddRooftopTransition(false, {0, 0, 0});
  test.FramesOnAClearRoad(240);
  EXPECT_EQ(hero.RooftopHeight, 0);
  EXPECT_EQ(hero.WorldSpacePosition.y, 0);
  EXPECT_FALSE(hero.IsInTheAir() || hero.GameOver);
}

TEST(Hero, SinksBackAfterAKiteFlight) {
  HeroRun test;
  CharacterPathKinematics& hero = *test.hero;
  hero.GodMode = true;
  hero.StartKiting(2, 0.5f);
  test.Frames(180);
  EXPECT_EQ(hero.WorldSpacePosition.y, 11);
  hero.StopKiting();
  float fastest = 0;
  for (int i = 0; i < 240; ++i) {
    const float before = hero.WorldSpacePosition.y;
    test.ClearRoad();  // a pickup could bring him down at once
    test.Frames();
    fastest = std::max(fastest, before - hero.WorldSpacePosition.y);
  }
  EXPECT_EQ(hero.WorldSpacePosition.y, 0);
  EXPECT_LT(fastest, 0.3f);  // he glides
}

TEST(Hero, FallsOffRooftopsUnlessHeIsProtected) {
  for (bool isProtected : {false, true}) {
    HeroRun test;
    test.hero->RooftopHeight = test.hero->WorldSpacePosition.y = 5;
    test.hero->GodMode = isProtected;
    test.Frames(15);
    EXPECT_EQ(test.hero->GameOver, !isProtected);
    if (isProtected)
      EXPECT_EQ(test.hero->WorldSpacePosition.y, 4.75f);
    else
      EXPECT_EQ(test.hero->CurrentCrashMode, CrashMode::Fall);
  }
}

TEST(Hero, PassesOneTriggerInAFrameWhereverTheOriginIs) {
  using Types = DynamicTriggerTypes;
  HeroRun test;
  CharacterPathKinematics& hero = *test.hero;
  const float z = hero.WorldSpacePosition.z + 3;
  hero.ClearDynamicTriggers();
  hero.EnqueueDynamicTrigger({Types::StartFadingSpecialHorizon, {0, 0, z}});
  hero.EnqueueDynamicTrigger({Types::IncomingTransitionDown, {0, 0, z}});
  hero.EnqueueDynamicTrigger({Types::IncomingTransitionDown, {0, 0, z - 1}});
  EXPECT_NEAR(hero.DistanceToDynamicTrigger(Types::StartFadingSpecialHorizon), 3, 0.5f);
  test.run->OffsetTo000();
  std::vector<size_t> left;
  while (hero.DynamicTriggers() > 0 && left.size() < 60) {
    test.Frames();
    left.push_back(hero.DynamicTriggers());
  }
  ASSERT_GE(left.size(), 5u);
  EXPECT_EQ(left[left.size() - 3], 2u);
  EXPECT_EQ(left[left.size() - 2], 1u);
  EXPECT_GT(hero.DistanceToDynamicTrigger(Types::StartTransitionUp), 1e6f);
}

TEST(Hero, StandsStillWhenHeIsSavedRightBeforeAClimb) {
  for (float distance : {5.0f, 500.0f}) {
    HeroRun test;
    CharacterPathKinematics& hero = *test.hero;
    hero.ClearDynamicTriggers();
    hero.EnqueueDynamicTrigger(
        {DynamicTriggerTypes::StartTransitionUp, {0, 0, hero.WorldSpacePosition.z + distance}, {0, 9, 0}});
    hero.OnSaveMe(hero.WorldSpacePosition, CrashMode::Normal);
    const float z = hero.WorldSpacePosition.z;
    test.Frames(5);
    EXPECT_EQ(hero.WorldSpacePosition.z == z, distance < 14);
    hero.OnSaveMeEnd();
    test.Frames(5);
    EXPECT_GT(hero.WorldSpacePosition.z, z + 0.5f);
    test.player.Swipe("left");
    test.Frames(5);
    EXPECT_EQ(hero.CurrentLane, 0);
  }
}

TEST(Hero, WaitsForTheMoveThatAForcedGuideShows) {
  HeroRun test;
  test.run->Pause();
  test.hero->OnlyRecActions(MoveActions::Up, true);
  test.Move(MoveActions::Left, 3);
  EXPECT_TRUE(test.run->Paused);
  EXPECT_EQ(test.hero->CurrentLane, 1);
  test.Move(MoveActions::Up, 3);
  EXPECT_FALSE(test.run->Paused);
  EXPECT_TRUE(test.hero->IsInTheAir());

  test.hero->ResetGuide();
  test.Move(MoveActions::Right);
  EXPECT_EQ(test.hero->GetPreviousAction(), MoveActions::Right);
  test.Frames(31);
  EXPECT_EQ(test.hero->GetPreviousAction(), MoveActions::None);
}

TEST(Hero, RunsAlongAWallThatAllowsItUnhurt) {
  HeroRun test;
  test.Move(MoveActions::Left, 10);
  test.hero->OfferWall(0, 2, 2);
  test.hero->SetAllowedInputFilter(0);
  test.Move(MoveActions::Left);
  EXPECT_TRUE(test.hero->isOnWall());
  test.hero->ResetInput();
  test.FramesOnAClearRoad(60);  // he has climbed it
  const int health = test.Health();
  test.Hit();
  test.Move(MoveActions::Right, 10);
  EXPECT_EQ(test.Health(), health);
  EXPECT_EQ(test.hero->CurrentLane, 0);
}

TEST(Hero, SlowsDownAtTheEndOfEachLevel) {
  HeroRun test;
  for (int level = 0; level < 2; ++level) {
    const float speed = test.hero->CurrentSpeed;
    test.hero->LerpSpeedOfCharacterToPause(1);
    test.Frames(10);
    EXPECT_LT(test.hero->CurrentSpeed, speed);
    EXPECT_GT(test.hero->CurrentSpeed, speed / 2);
    test.Frames(60);
    EXPECT_EQ(test.hero->CurrentSpeed, 0);
    test.hero->StartRun(test.hero->WorldSpacePosition, false);
    test.Frames();
    EXPECT_EQ(test.hero->CurrentSpeed, speed);
  }
}

TEST(Hero, GoesWhereHisClipsTakeHim) {
  HeroRun test;
  const float z = test.hero->WorldSpacePosition.z;
  engine::SceneObject& root = *test.run->characterController->RootJoint;
  for (float joint : {-0.5f, -0.75f, 0.0f, -0.25f}) {  // at 0 the next movement begins
    root.SetLocalPosition({0, 0, joint});
    test.hero->OnLateUpdate();
  }
  EXPECT_FLOAT_EQ(test.hero->WorldSpacePosition.z, z + 1);
}

TEST(Hero, IsProtectedForAMomentAfterAHitAndFallsWithoutHealth) {
  HeroRun test;
  const int own = test.Health();
  Main::Instance().runnerAttributeMgr->RunningBeHit(3);  // healed
  const int health = test.Health();
  test.Hit();
  test.Hit();
  EXPECT_EQ(test.Health(), health - 1);
  for (int i = 1; i < health; ++i) {
    EXPECT_FALSE(test.hero->GameOver);
    test.hero->GodMode = false;
    test.Hit();
  }
  EXPECT_TRUE(test.hero->GameOver);
  test.Frames(240);
  EXPECT_EQ(Player::State(), "SaveMe");

  test.States().FireAction(GameAction::SaveMe, ObtainmentType::Purchase);
  test.Frames(120);
  EXPECT_EQ(Player::State(), "Runner");
  EXPECT_EQ(test.Health(), own);
  EXPECT_FALSE(test.hero->GameOver || test.hero->IsSaveMeInProgress());
  EXPECT_EQ(test.Errors(), "");
}

TEST(Hero, StaysProtectedOnceHeHasWonAnEvent) {
  HeroRun test;
  Main::Instance().runnerAttributeMgr->m_hp = 5;
  test.Hit();
  test.hero->TriggerEndOfSpecialEvent(false);
  test.Frames(90);  // longer than the hit protects him
  EXPECT_TRUE(test.hero->GodMode);
}

TEST(Hero, ASecondRunBeginsAnew) {
  HeroRun test;
  test.Frames(300);
  const int64_t score = Main::Instance().runnerManager->runnerStateData->Score;
  EXPECT_GT(score, 300);
  test.States().StateOf<RunnerState>().TryToEndGame(false);
  test.States().StateOf<RunnerState>().TryToEndGame(false);  // twice is once
  test.Frames(3);
  EXPECT_EQ(Player::State(), "GameOver");
  EXPECT_EQ(NetMgr::Instance().m_body->enterEndlessCount, 2) << "this run, and the guide's";
  test.States().FireAction(GameAction::Restart);  // it was meant for an offer that has just run out
  test.Frames(36);
  EXPECT_EQ(Player::State(), "GameOver");
  test.States().FireAction(GameAction::Restart);
  test.PassThroughHub();
  test.Frames(30);
  EXPECT_LT(Main::Instance().runnerManager->runnerStateData->Score, score / 2);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Hero, RunsWithoutTakingMemory) {
  HeroRun test;
  auto step = [&](int seconds) {
    for (int i = 0; i < seconds * 60; ++i) {
      test.hero->GodMode = true;
      for (auto& object : test.run->NearObstacles)  // another world makes itself ready
        if (auto* portal = dynamic_cast<Portal*>(object.Get())) portal->Colliders.clear();
      if (i % 50 == 0) test.hero->QueueMoveAction(i % 100 ? MoveActions::Up : MoveActions::Down, false);
      if (i % 70 == 0) test.hero->QueueMoveAction(i % 140 ? MoveActions::Left : MoveActions::Right, false);
      test.run->OnUpdate();
      test.run->OnLateUpdate();
    }
  };
  test.run->runConfiguration->portalConfiguration.LevelArray.clear();   // another world may take memory
  test.run->runConfiguration->checkpointConfiguration = {{}, 1000000};  // and so may a friend who waits at a checkpoint
  // A rare one: its first time shall not be the last minute.
  test.run->pickUpsController->PickupBoost(BoostType::Power);
  step(1200);  // until each kind of thing has been on the road
  BlLog::SetLevel(LogLevel::NONE);
  const int64_t before = AllocationsSoFar();
  step(60);
  EXPECT_EQ(AllocationsSoFar(), before);
}

TEST(Swipes, CountInTheirDirectionOnceTheyAreLongEnough) {
  HeroRun test;
  int heard = 0;
  RunnerInputController& input = *test.run->runnerInputController;
  input.SwipeIndex = {&input, [&](int direction) { heard = direction; }};
  const struct {
    float angle, inches;  // clockwise from straight up
    bool lifted;
    int direction;  // 1 up, 2 down, 3 left, 4 right
    bool onlyUpAndDown = false;
  } cases[] = {{0, 0.17f, false, 1},  {0, 0.16f, false, 0},  {90, 0.23f, false, 4},      {90, 0.21f, false, 0},
               {0, 0.12f, true, 1},   {0, 0.1f, true, 0},    {30, 0.3f, false, 1},       {40, 0.3f, false, 4},
               {150, 0.3f, false, 2}, {300, 0.3f, false, 3}, {80, 0.3f, false, 1, true}, {260, 0.3f, false, 2, true}};
  const auto play = [&](const auto& c, float pixelsPerInch) {
    SCOPED_TRACE(std::to_string(c.angle) + " degrees, " + std::to_string(c.inches) + " inches");
    heard = 0;
    input.SetSwipeSwipeSettings(c.onlyUpAndDown);
    TouchWrapper touch;
    touch.Position = {200, 200, 0};
    input.HandleTouch(touch);
    const float angle = c.angle * engine::kDegreesToRadians;
    touch.Position += Vec3(std::sin(angle), std::cos(angle), 0) * c.inches * pixelsPerInch;
    touch.Phase = c.lifted ? engine::TouchPhase::Ended : engine::TouchPhase::Moved;
    input.HandleTouch(touch);
    EXPECT_EQ(heard, c.direction);
  };
  for (auto& c : cases) play(c, 96);  // nobody knows the screen's density
  engine::Screen::Instance().SetResolution(engine::Screen::Instance().Size() / 2);
  for (auto& c : cases) play(c, 48);
}

TEST(Swipes, CountFromTheSameSpeedOnInAnyFrameRate) {
  HeroRun test;
  int heard = 0;
  RunnerInputController& input = *test.run->runnerInputController;
  input.SwipeIndex = {&input, [&](int) { ++heard; }};
  for (float rate : {30.0f, 60.0f, 144.0f}) {
    for (auto [inchesPerSecond, count] : {std::pair{1.0f, 0}, {2.0f, 1}}) {
      SCOPED_TRACE(std::to_string(rate) + " frames a second, " + std::to_string(inchesPerSecond) + " inches");
      heard = 0;
      test.Running().Frame(1 / rate);
      TouchWrapper touch;
      input.HandleTouch(touch);
      touch.Phase = engine::TouchPhase::Moved;
      for (float seconds = 0; seconds < 0.3f; seconds += 1 / rate) {
        touch.Position.x += inchesPerSecond * 96 / rate;
        input.HandleTouch(touch);
      }
      EXPECT_EQ(heard, count);
    }
  }
}

TEST(CameraHeight, EasesFromWhereEarlierBlendsHaveBroughtIt) {
  CameraBlendingController heights(engine::Curve::Linear(0, 0, 1, 1));
  heights.AddBlendState(2, 0.5f);
  EXPECT_FLOAT_EQ(heights.UpdateBlendStep(0.125f), 0.5f);
  heights.AddBlendState(0, 0.25f);
  EXPECT_FLOAT_EQ(heights.UpdateBlendStep(0.125f), 0.5f);  // half the way down from 1
  for (int i = 0; i < 2; ++i) EXPECT_FLOAT_EQ(heights.UpdateBlendStep(0.125f), 0);
  EXPECT_EQ(heights.BlendStatesCount(), 1u);
  for (int i = 0; i < 20; ++i) heights.AddBlendState(float(i), 1);
  EXPECT_EQ(heights.LastHeight(), 9);  // more don't fit
  heights.HardReset(5);
  EXPECT_EQ(heights.UpdateBlendStep(0), 5);
}

}  // namespace
}  // namespace game
