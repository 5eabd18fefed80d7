// What stands on the track and starts something: triggers, obstacles that move, and how they move.
#include <gtest/gtest.h>

#include "data/config/run_tables.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/time.h"
#include "engine/test_world.h"
#include "progression/levels/game_level_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_events.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/track_rows.h"
#include "runner/effects/performance_manager.h"
#include "runner/hero_run.h"
#include "runner/track/obstacles/animated_obstacle.h"
#include "runner/track/obstacles/moving_obstacle.h"
#include "runner/track/obstacles/timeline.h"
#include "runner/track/obstacles/triggered_moving_obstacle.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "runner/track/triggers/drown_trigger.h"
#include "runner/track/triggers/kite_controller.h"
#include "runner/track/triggers/rope_slide_trigger.h"
#include "runner/track/triggers/slow_motion_trigger.h"
#include "runner/track/triggers/tutorial_trigger.h"

namespace game {
namespace {

using engine::Vec3;

// The road holds nothing but what the test brings.
struct TriggerRun : HeroRun {
  TriggerRun() {
    // Tests in which the hero has to be vulnerable switch this off themselves.
    hero->GodMode = true;
    // Clears away what the run has laid out so far, before the test brings its own things.
    Step();
  }
  // As a row of a level block has it; the middle is lane 1.
  PlaceableObject& Bring(const std::string& thing, float ahead, int lane = 1) {
    std::vector<engine::Ref<PlaceableProxyData>> placements;
    std::string row = std::to_string(ahead);
    // For a thing 60 ahead in lane 0 the row reads "60.000000 thing . .", a dot being an empty
    // lane.
    for (int i = 0; i < 3; ++i) row += i == lane ? " " + thing : " .";
    TrackRows(placements).ReadLanes(row);
    const Vec3 here = {0, 0, hero->WorldSpacePosition.z};
    // Remembered here, so that Step spares it when it clears the road.
    mine_.push_back(placements[0]->SpawnPlaceableObject(*run, *run->prefabPoolManager, here, hero->WorldSpacePosition,
                                                        Worlds::World1));
    return *mine_.back();
  }
  template <class T>
  T& Enter(const PlaceableProxyData& data) {
    T& trigger = Put<T>(1, -50, {1, 1, 1});
    // Takes the trigger out of the run's list again, so that it is entered by the call below and
    // not by the run. This counts on Put having appended it last.
    run->NearObstacles.pop_back();
    trigger.Init(*run, data, Vec3(0), Vec3(0));
    trigger.OnCustomTriggerEnter();
    return trigger;
  }
  void Step() {
    // The run may lay new things at any time, so the road is cleared before every frame. Waits
    // have to go through Step; bare Frames would let foreign obstacles in.
    for (auto* list : {&run->NearObstacles, &run->LowFarAwayObjects})
      for (auto& object : *list)
        if (!IsMine(*object)) run->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*object);
    Frames();
  }
  template <class F>
  float Until(F holds, float most = 15) {  // seconds
    // The condition is asked before the first step, so one that holds already takes 0 seconds.
    // Running into the limit, by default 900 frames, is no failure in itself: the caller has to
    // check what it waited for.
    int frames = 0;
    for (; !holds() && float(frames) < most * 60; ++frames) Step();
    return float(frames) / 60;
  }
  void Seconds(float seconds) {
    // A condition that never holds makes Until use up its whole time, so 0.5 becomes 30 steps.
    Until([] { return false; }, seconds);
  }
  void Swipe(MoveActions move) {
    hero->QueueMoveAction(move, true);
    // The move is only queued above; this frame lets the hero take it up before the test looks at
    // him.
    Step();
  }
  float Z() const { return hero->WorldSpacePosition.z; }
  float Height() const { return hero->WorldSpacePosition.y; }

 private:
  bool IsMine(const PlaceableObject& object) const {
    // The parts of a group are known by their parent, as only the group itself is in mine_.
    const PlaceableObject* top = object.ParentPlaceable ? object.ParentPlaceable.Get() : &object;
    return std::find(mine_.begin(), mine_.end(), top) != mine_.end();
  }
  std::vector<engine::Ref<PlaceableObject>> mine_;
};

TEST(MovingObstacles, MeetTheHeroWhereTheyArePlacedWhateverHisSpeed) {
  TriggerRun test;
  PlaceableObject& spool = test.Bring("rolling_spool", 60, 0);
  float meeting = test.Z() + 60;
  // At 14 a second the hero needs 60 / 14 = 4.3 s to the meeting point. The spool comes towards
  // him at 5 a second, so it starts about 21.4 beyond that point.
  EXPECT_NEAR(spool.Node().Position().z, meeting + 60 / 14.0f * 5, 0.1f);
  test.Seconds(1);
  // From here on he would arrive too early for a spool that kept to its first timetable.
  test.hero->IncreaseSpeed(6, 0, false);
  const float before = test.Z();
  test.run->OffsetTo000();
  // The shift changes all positions along the track, so the meeting point moves by as much as the
  // hero did.
  meeting += test.Z() - before;
  test.Until([&] { return test.Z() >= meeting; });
  EXPECT_NEAR(spool.Node().Position().z, meeting, 0.5f);
  const float passed = spool.Node().Position().z;
  // Twelve frames are 0.2 s, in which the spool covers 0.2 * 5 = 1.
  for (int i = 0; i < 12; ++i) test.Step();
  EXPECT_NEAR(spool.Node().Position().z, passed - 1, 0.1f);  // it drives on
}

TEST(MovingObstacles, ACartSlidesAsTheHeroComesNear) {
  TriggerRun test;
  auto& cart = static_cast<ObstacleGroup&>(test.Bring("cart_right", 60, 0));
  auto x = [&] { return cart.CollidableObjects[0]->Node().Position().x; };
  test.Until([&] { return cart.Node().Position().z - test.Z() < 38.5f; });
  // At this distance the cart still stands at its start; 0.45 s later it is about halfway, and
  // after 0.95 s it has arrived at 0.
  EXPECT_FLOAT_EQ(x(), -1.25f);
  test.Seconds(0.45f);
  EXPECT_NEAR(x(), -0.6f, 0.1f);
  test.Seconds(0.5f);
  EXPECT_FLOAT_EQ(x(), 0);

  auto& late = static_cast<ObstacleGroup&>(test.Bring("cart_left", 20, 2));  // he is long past its point
  // One frame has to do: a cart placed too late stands at its end at once instead of sliding in
  // front of him.
  test.Step();
  EXPECT_FLOAT_EQ(late.CollidableObjects[0]->Node().Position().x, 0);
}

TEST(MovingObstacles, AGroupWithATriggerWaitsForItAndIsNotThereBefore) {
  for (const bool hits : {true, false}) {
    TriggerRun test;
    test.Bring("gold_switch", 20);
    const int gold = test.Data().GoldBarsCollected;
    // The switch is in the middle lane, so one step to the left misses it.
    if (!hits) test.Swipe(MoveActions::Left);
    const float start = test.Z();
    // By now he is past the switch, which was 20 ahead, and can return to its lane without
    // touching it.
    test.Until([&] { return test.Z() > start + 24; });
    if (!hits) test.Swipe(MoveActions::Right);  // into the hidden gold
    test.Until([&] { return test.Z() > start + 55; });
    EXPECT_EQ(test.Data().GoldBarsCollected - gold, hits ? 10 : 0);
    EXPECT_EQ(test.Errors(), "");
  }
}

TEST(MovingObstacles, OnlyWhoHitsASwitchGetsItsGoldAndThatOnce) {
  for (const BoostType power : {BoostType::Shield, BoostType::Magnet, BoostType::Power}) {
    for (const bool hits : {false, true}) {
      TriggerRun test;
      // He stays in the middle lane here, so a switch in lane 0 is missed. No power may fetch its
      // gold from there, nor double the gold of a switch that he hits.
      test.Bring("gold_switch", 40, hits ? 1 : 0);
      const int gold = test.Data().GoldBarsCollected;
      test.run->pickUpsController->PickupBoost(power);
      const float start = test.Z();
      test.Until([&] { return test.Z() > start + 80; });
      EXPECT_EQ(test.Data().GoldBarsCollected, gold + (hits ? 10 : 0)) << engine::NameOf(power);
    }
  }
}

TEST(MovingObstacles, OnlyTheFirstOfAQueueShowsItsLamps) {
  TriggerRun test;
  auto& single = *engine::Resources::Load<TriggeredMovingObstacleData>("track/things/cart_left");
  MovingObstacleData queue;
  queue.placeableData = engine::Resources::Load<MovingObstacleData>("track/things/rolling_spool")->placeableData;
  // The same cart twice gives a group of two members that both have lamps, so only their place in
  // the queue can tell them apart.
  queue.CollidablesData = {single.CollidablesData[0], single.CollidablesData[0]};
  PerformanceManager& performance = *Main::Instance().performanceManager;
  for (const bool low : {false, true}) {
    // Set before the group is spawned, so that its members are set up for this quality.
    performance.DeviceQuality = low ? Quality::Low : Quality::High;
    // Spawned directly and not through Bring, so it isn't in mine_; that does no harm as long as
    // no Step follows.
    auto& group = static_cast<ObstacleGroup&>(*queue.SpawnPlaceableObject(
        *test.run, *test.run->prefabPoolManager, {0, 0, test.Z() + 50}, Vec3(0), Worlds::World1));
    auto shines = [&](size_t i) {
      return group.CollidableObjects[i]->Node().Find("Lamps")->Get<engine::MeshRenderer>()->Enabled();
    };
    // With high quality the first one shines and the second doesn't; with low quality both stay
    // dark.
    EXPECT_EQ(shines(0), !low);
    EXPECT_FALSE(shines(1));
  }
}

TEST(AnimatedObstacles, DoTheirRoutineOnceTheirGroupSetsOff) {
  TriggerRun test;
  engine::SceneObject& part = engine::NewObject("Part");
  AnimatedObstacleData data;
  // The preset picks the timeline to play: 0 is the one built below, -1 is none, and then the part
  // must not move even when triggered.
  for (const int preset : {-1, 0}) {
    auto& obstacle = test.Put<AnimatedObstacle>(1, -50, {1, 1, 1});
    test.run->NearObstacles.pop_back();
    auto& moves = obstacle.Timelines.emplace_back().TimelineTransformations.emplace_back();
    moves.Transform = part;
    auto& rise = moves.TimedTransformations.emplace_back().Transformation;
    rise.Transformations.emplace_back().TransformationEnd = {0, 2, 0};
    // The curve runs from 0 to 1 within a second, so the 1.5 s after the trigger cover the whole
    // rise to 2.
    rise.Transformations[0].TransformationCurve = engine::Curve::Linear(0, 0, 1, 1);
    data.AnimationPreset = preset;
    obstacle.Init(*test.run, data, Vec3(0), Vec3(0));
    obstacle.OnPlaced();
    test.Seconds(0.5f);
    // Being placed is not enough to start the routine.
    EXPECT_EQ(part.LocalPosition().y, 0);
    obstacle.TriggerStartAction();
    test.Seconds(1.5f);
    EXPECT_NEAR(part.LocalPosition().y, preset < 0 ? 0 : 2, 0.05f);
    obstacle.OnDeSpawn(*test.run->prefabPoolManager);
    // The part is used again in the next round, which counts on finding it at 0.
    EXPECT_EQ(part.LocalPosition().y, 0);
  }
}

TEST(SpeedRamps, ThrowWhoRunsThemToTheirEnd) {
  TriggerRun test;
  int entered = 0;
  RunnerEvents::Instance().OnSpeedRampEnter.Add({test.run.Get(), [&] { ++entered; }});
  test.Bring("speed_ramp", 10);
  // The super jump marks the end of the ramp; until then he only runs faster.
  test.Until([&] { return test.hero->AnimateSuperJump; });
  EXPECT_EQ(entered, 1);
  EXPECT_GT(test.hero->CurrentSpeed, 20);
  const float start = test.Z();
  test.Until([&] { return !test.hero->AnimateSuperJump; });
  EXPECT_NEAR(test.Z() - start, 46, 1.5f);
  test.Seconds(0.3f);
  EXPECT_EQ(test.hero->CurrentSpeed, 14);
  EXPECT_EQ(test.Height(), 0);

  test.Bring("speed_ramp", 10);
  test.Until([&] { return test.hero->CurrentSpeed > 16; });
  // He leaves the second ramp halfway, after it has sped him up but before its end, so he loses
  // the speed and isn't thrown.
  test.Swipe(MoveActions::Left);
  test.Seconds(1.5f);
  EXPECT_FALSE(test.hero->AnimateSuperJump);
  EXPECT_EQ(test.hero->CurrentSpeed, 14);
}

TEST(Snowpiles, AreChargedIntoAndLeftInASnowball) {
  TriggerRun test;
  PlaceableObject& pile = test.Bring("snowpile", 60);
  test.Until([&] { return test.hero->CurrentSpeed > 14; });
  // The charge starts 2.45 s of normal running before the pile: 14 * 2.45 = 34.3.
  EXPECT_NEAR(pile.Node().Position().z - test.Z(), 14 * 2.45f, 0.5f);
  test.Until([&] { return test.hero->InSnowball(); });
  EXPECT_EQ(test.hero->CurrentSpeed, 17);  // the frame's; then the charge is over
  test.Step();
  EXPECT_EQ(test.hero->CurrentSpeed, 14);
  auto* middle = pile.Node().Find("Middle")->Get<engine::MeshRenderer>();
  EXPECT_FALSE(middle->Enabled());

  auto* second = test.Bring("snowpile", 10).Node().Find("Middle")->Get<engine::MeshRenderer>();
  // In 4.6 s he runs about 64, far past the second pile 10 ahead. It must neither break nor make
  // the snowball last longer.
  EXPECT_NEAR(test.Until([&] { return !test.hero->InSnowball(); }), 4.6f, 0.1f);
  EXPECT_TRUE(second->Enabled());
  EXPECT_EQ(test.hero->CurrentSpeed, 14);
}

TEST(Balloons, CarryTheHeroAndLetHimGo) {
  TriggerRun test;
  PlaceableObject& balloon = test.Bring("balloon", 10);
  test.Until([&] { return test.hero->IsSwinging(); });
  test.Seconds(1);
  // The balloon travels along with him instead of staying where it was placed.
  EXPECT_NEAR(balloon.Node().Position().z, test.Z(), 0.5f);
  EXPECT_GT(test.Height(), 3);
  test.Swipe(MoveActions::Left);
  EXPECT_EQ(test.hero->CurrentLane, 1);  // he holds on with both hands
  // One second has passed already, so the whole ride takes about two.
  EXPECT_NEAR(test.Until([&] { return !test.hero->IsSwinging(); }), 1, 0.1f);
  // The same swipe that was refused in the air works as soon as he has let go.
  test.Swipe(MoveActions::Left);
  EXPECT_EQ(test.hero->CurrentLane, 0);
  test.Until([&] { return test.hero->IsOnGround; });
  EXPECT_EQ(test.Height(), 0);
}

TEST(Kites, GlideToTheirEndAlsoWhenTheWorldMoves) {
  TriggerRun test;
  test.Bring("kite", 10);
  // Counted from where he is now; the kite itself hangs 10 ahead, so the glide covers about 70.
  float end = test.Z() + 80;
  test.Until([&] { return test.hero->IsKiting(); });
  test.Seconds(2);
  EXPECT_NEAR(test.Height(), 11, 0.01f);
  engine::SceneObject& eagle = *test.run->characterController->kiteController->Node().Find("Eagle/Bird");
  EXPECT_TRUE(eagle.Active());
  const float before = test.Z();
  test.run->OffsetTo000();
  // The end lies on the track and moves with it, so it is corrected by the same shift as the hero.
  end += test.Z() - before;
  test.Until([&] { return !test.hero->IsKiting(); });
  EXPECT_NEAR(test.Z(), end, 0.5f);
  test.Until([&] { return test.hero->IsOnGround; });
  EXPECT_LT(test.Z(), end + 40);
  test.Seconds(1);
  // The bird goes only some time after the landing, hence the extra second.
  EXPECT_FALSE(eagle.Active());
}

TEST(Walls, AreRunAlongFromTheLaneBesideThem) {
  TriggerRun test;
  test.Swipe(MoveActions::Left);
  test.Seconds(0.2f);
  // The first swipe has brought him to lane 0; this one leads off the track, where a wall would
  // have to be.
  test.Swipe(MoveActions::Left);
  EXPECT_FALSE(test.hero->isOnWall());  // there is none
  test.Bring("wall_left", 5);
  const float start = test.Z();
  // The wall begins 5 ahead, so after 10 he is beside it.
  test.Until([&] { return test.Z() > start + 10; });
  test.Swipe(MoveActions::Left);
  test.Seconds(0.5f);
  EXPECT_TRUE(test.hero->isOnWall());
  EXPECT_NEAR(test.Height(), 1.4f, 0.25f);
  test.run->SuperpowerBlast();  // leaves him his way down
  test.Until([&] { return !test.hero->isOnWall(); });
  // He comes down where the wall ends, 44 from the start, and not where the blast struck.
  EXPECT_NEAR(test.Z() - start, 44, 1);
  test.Seconds(0.6f);
  EXPECT_EQ(test.Height(), 0);
  test.Swipe(MoveActions::Left);
  // With the wall behind him, the outermost lane is again the last one.
  EXPECT_FALSE(test.hero->isOnWall());
}

TEST(Triggers, ARopeBeginsAndEnds) {
  TriggerRun test;
  RopeSlideTriggerData data;
  data.SpeedIncrease = 5;
  data.SlidingFOV = 66;
  auto& rope = test.Enter<RopeSlideTrigger>(data);
  test.Step();
  EXPECT_TRUE(test.hero->IsSliding());
  // The normal 14 and the increase of 5.
  EXPECT_EQ(test.hero->CurrentSpeed, 19);
  test.hero->StopSliding();
  rope.OnCustomTriggerEnter();  // once for each placement
  EXPECT_FALSE(test.hero->IsSliding());
  // Init makes the trigger ready again, as if it had been placed anew.
  rope.Init(*test.run, data, Vec3(0), Vec3(0));
  rope.OnCustomTriggerEnter();
  EXPECT_TRUE(test.hero->IsSliding());
  // The same kind of trigger ends a slide when this is off, so a rope needs one at either end.
  data.EnableSliding = false;
  test.Enter<RopeSlideTrigger>(data);
  EXPECT_FALSE(test.hero->IsSliding());
}

TEST(Triggers, TimeGoesSlowlyForTheMovesThatCount) {
  TriggerRun test;
  using Moves = SlowMotionMoves;
  CharacterPathKinematics& hero = *test.hero;
  const struct {
    int moves;
    bool onGround, jumps, ducks, slow;
  } cases[] = {{Moves::Running, true, false, false, true},
               {Moves::Running | Moves::Jumping, false, true, false, true},
               {Moves::Running, false, true, false, false},
               {Moves::Ducking, true, false, true, true},
               {Moves::Ducking, true, false, false, false}};
  for (auto& now : cases) {
    // The time scale is shared by all tests and has to be normal before each case, or a slowdown
    // would leak into the next.
    GameTime::Reset();
    // The hero's state is set by hand, and no frame runs before the check, as a frame could
    // overwrite it.
    hero.IsOnGround = hero.IsNearGround = now.onGround;
    hero.AnimateJump = now.jumps;
    hero.IsDucking = now.ducks;
    SlowMotionTriggerData data;
    data.SlowMotionDuration = 1;
    data.SlowMotionTimeScale = 0.25f;
    data.SlowMotionTriggerType = now.moves;
    test.Enter<SlowMotionTrigger>(data);
    // Twenty frames are a third of a second, well within the slowdown of one second.
    for (int i = 0; i < 20; ++i) GameTime::Advance(1 / 60.0f);
    EXPECT_EQ(GameTime::TimeScaling() < 1, now.slow) << now.moves << now.onGround << now.ducks;
  }
  GameTime::Reset();
}

TEST(Triggers, WaterDrownsOnlyWhoIsNotProtected) {
  TriggerRun test;
  test.Enter<DrownTrigger>(PlaceableProxyData());
  EXPECT_FALSE(test.hero->GameOver);
  test.hero->GodMode = false;
  // With GodMode off, only the protection that follows a rescue keeps him from drowning now.
  test.hero->OnSaveMe(test.hero->WorldSpacePosition, CrashMode::Normal);
  test.Enter<DrownTrigger>(PlaceableProxyData());
  EXPECT_FALSE(test.hero->GameOver) << "he has just been paid for";
  // The same water has to end the run once that protection is over.
  test.Until([&] { return !test.hero->IsSaveMeInProgress(); });
  test.Enter<DrownTrigger>(PlaceableProxyData());
  EXPECT_TRUE(test.hero->GameOver);
}

TEST(Triggers, AForcedGuideWaitsForItsMove) {
  TriggerRun test;
  LoginBody& record = *NetMgr::Instance().m_body;
  record.isPassBaseRunnerTutorial = 0;
  TutorialTriggerData data;
  data.GuideType = GuideType::Force;
  data.GuideFun = GuideFun::Left;
  data.StepType = GuideStepType::Finish;
  test.Enter<TutorialTrigger>(data);
  // The progress is recorded even though no guide is shown.
  EXPECT_EQ(record.isPassBaseRunnerTutorial, 1);
  EXPECT_FALSE(test.run->Paused);  // protected, he needs no guide

  test.hero->GodMode = false;
  data.StepType = GuideStepType::LastTutorialStep;
  test.Enter<TutorialTrigger>(data);
  EXPECT_TRUE(test.run->Paused);
  test.Swipe(MoveActions::Right);
  // Any other move than the one asked for leaves the run waiting.
  EXPECT_TRUE(test.run->Paused);
  test.Swipe(MoveActions::Left);
  EXPECT_FALSE(test.run->Paused);
  test.Seconds(1);
  // The move that ends the pause isn't swallowed: he also changes lanes by it.
  EXPECT_EQ(test.hero->CurrentLane, 0);
}

// The hint goes with the move that it shows, or with its time; he steers all along.
TEST(Triggers, AHintLeavesHimHisSwipes) {
  for (const bool obeys : {true, false}) {
    TriggerRun test;
    test.hero->GodMode = false;
    GameLevelManager& levels = *Main::Instance().gameLevelManager;
    levels.currData = &*GameLevelDataMgr::List().begin();
    levels.CurrLevelInfo()->IsFirst = true;
    TutorialTriggerData data;
    data.GuideFun = GuideFun::Left;
    data.Speed = 0.5f;
    data.During = 1;
    test.Enter<TutorialTrigger>(data);
    EXPECT_TRUE(test.run->IsShouGuide());
    EXPECT_EQ(engine::Time::Scale(), 0.5f);
    // Pressed as a key and not queued on the hero, so the input takes the way on which a guide
    // could hold it back.
    if (obeys) test.player.Press(engine::Key::Left);
    // A hint of one second takes two at half speed; 2.2 s see it out however it is counted.
    test.Seconds(obeys ? 0.2f : 2.2f);
    EXPECT_FALSE(test.run->IsShouGuide());
    EXPECT_EQ(engine::Time::Scale(), 1);
    test.player.Press(engine::Key::Right);
    test.Seconds(0.2f);
    // Both start in lane 1. After left and right he is back there; who ignored the hint has only
    // gone right, to lane 2.
    EXPECT_EQ(test.hero->CurrentLane, obeys ? 1 : 2);
  }
}

// How long the hint would still have stayed doesn't matter.
TEST(Triggers, ALessonTakesThePlaceOfAHint) {
  TriggerRun test;
  test.hero->GodMode = false;
  test.run->ShowGuide(GuideFun::Left, 0);
  test.run->OnlyRecActions(GuideFun::Left, false);
  // These three calls stand for a running hint: its picture, its move and its slowdown.
  test.run->TimeScale(0.5f, 1);
  TutorialTriggerData data;
  data.GuideType = GuideType::Force;
  data.GuideFun = GuideFun::Right;
  test.Enter<TutorialTrigger>(data);
  // Long enough for the hint to run out, even at half speed; its end must not release the lesson.
  test.Seconds(3);
  EXPECT_TRUE(test.run->Paused && test.run->IsShouGuide());
  test.Swipe(MoveActions::Right);
  EXPECT_FALSE(test.run->Paused);
}

// --- how things move ---

struct Moved : engine::TestWorld {
  // The world is the base class and so exists before this object is made in it.
  engine::SceneObject& node = engine::NewObject("Node");
  TransformTransformation Slide(LoopType loop, engine::Curve curve = engine::Curve::Linear(0, 0, 1, 1)) {
    TransformTransformation slide;
    slide.Transform = node;
    slide.LoopType = loop;
    slide.Transformations.emplace_back();
    // The end is an offset from the start: a node that begins at 1 arrives at 5.
    slide.Transformations[0].TransformationEnd = {4, 0, 0};
    slide.Transformations[0].TransformationCurve = curve;
    return slide;
  }
  float X() const { return node.LocalPosition().x; }
};

TEST(Transformations, LoopSwingOrStop) {
  const struct {
    LoopType loop;
    std::vector<float> x;                             // every quarter of a second
  } cases[] = {{LoopType::None, {1, 2, 3, 4, 4, 4}},  // the last pose is that of the frame before it is over
               {LoopType::Loop, {1, 2, 3, 4, 1, 2}},
               {LoopType::PingPong, {1, 2, 3, 4, 5, 4}}};
  for (auto& now : cases) {
    Moved test;
    test.node.SetLocalPosition({1, 0, 0});
    auto slide = test.Slide(now.loop);
    slide.SetStartValues();
    std::vector<float> x;
    for (size_t i = 0; i < now.x.size(); ++i) {
      // The pose is set before the frame's time is added, so the first call still shows the start
      // and the fifth the pose at 1 s. There Loop is back at 1, while PingPong reaches 5 and
      // turns.
      slide.UpdateTransform(0.25f, false);
      x.push_back(test.X());
    }
    EXPECT_EQ(x, now.x) << engine::NameOf(now.loop);
    slide.Reset();
    // SetStartValues has noted the pose of 1, and Reset returns to it rather than to 0.
    EXPECT_EQ(test.X(), 1);
  }
}

TEST(Transformations, SwingBackAlsoWhenAShorterFrameFollowsTheEnd) {
  Moved test;
  auto slide = test.Slide(LoopType::PingPong);
  // The time goes 0.6, 1.2, 1.1, 0.5. At 1.1 it is still beyond the end but already on its way
  // back, and must not turn a second time. The frame of 0 only shows the pose reached, 0.5 * 4 =
  // 2.
  for (const float frame : {0.6f, 0.6f, 0.1f, 0.6f, 0.0f}) slide.UpdateTransform(frame, false);
  EXPECT_NEAR(test.X(), 2, 1e-4f);  // 0.5 s, on the way back from 1.2 s
  // The same at the other end: 0.5 falls to -0.1, then rises to -0.05 and 0.5 without turning
  // again below 0.
  for (const float frame : {0.6f, 0.05f, 0.55f, 0.0f}) slide.UpdateTransform(frame, false);
  EXPECT_NEAR(test.X(), 2, 1e-4f);  // 0.5 s again, on the way up from -0.1 s
}

TEST(Transformations, ACurveThatOvershootsStopsAtTheEnd) {
  Moved test;
  auto slide = test.Slide(LoopType::None, engine::Curve::Constant(1.5f));
  slide.UpdateTransform(0.1f, false);
  // A value of 1.5 would lead to 6, but the pose is held at the end, 4.
  EXPECT_EQ(test.X(), 4);
}

TEST(Timelines, EachThingHappensAtItsTimeAndOnce) {
  Moved test;
  auto& particles = engine::NewObject("Sparks").Add<engine::ParticleSystem>();
  particles.Emit(5);
  particles.Stop();
  Timeline timeline;
  timeline.TimelineTransformations.emplace_back().Transform = test.node;
  auto& timed = timeline.TimelineTransformations[0].TimedTransformations.emplace_back();
  timed.TriggerTime = 0.5f;
  timed.Transformation = test.Slide(LoopType::None);
  for (auto [method, at] : {std::pair(TimelineMethod::Play, 0.3f), std::pair(TimelineMethod::Stop, 0.8f)}) {
    TimelineAction& action = timeline.TimelineActions.emplace_back();
    action.Component = particles.Node();
    action.Method = method;
    action.TriggerTime = at;
  }
  timeline.Init();
  // Time that passes before the trigger doesn't count, although this second is longer than either
  // action would wait.
  timeline.OnUpdate(1);
  EXPECT_FALSE(particles.Playing());  // it waits for its start
  timeline.OnTrigger();
  test.node.SetLocalPosition({2, 0, 0});  // counted from where it is when its time comes
  // Steps of an eighth add up exactly, so the time is 0.5 here: Play at 0.3 is done, and the slide
  // is due but hasn't moved the node yet.
  for (int i = 0; i < 4; ++i) timeline.OnUpdate(0.125f);
  EXPECT_TRUE(particles.Playing());
  EXPECT_EQ(test.X(), 2);
  for (int i = 0; i < 3; ++i) timeline.OnUpdate(0.125f);
  // The time is 0.875, so the slide has run for 0.375. Its pose is one frame behind, at 0.25,
  // which makes 2 + 4 * 0.25 = 3.
  EXPECT_EQ(test.X(), 3);
  EXPECT_EQ(particles.ParticleCount(), 0u);  // stopped, and nothing of them left
  timeline.ResetAll();
  // Back to where the node was at Init, not to the 2 from which the slide set off.
  EXPECT_EQ(test.X(), 0);
}

}  // namespace
}  // namespace game
