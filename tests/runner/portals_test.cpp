// Ways out of a world and into another one.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "runner/character/character_instance.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/level_block_data.h"
#include "runner/core/streaming/road_behaviour.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/hero_run.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {
namespace {

using engine::Vec3;

struct PortalRun : HeroRun {
  // Through the white, and some steps on.
  void Arrive() {
    for (int i = 0; i < 300 && run->IsTeleporting(); ++i) Frames();
    EXPECT_FALSE(run->IsTeleporting());
    const float z = hero->WorldSpacePosition.z;
    hero->GodMode = true;
    Frames(30);
    EXPECT_GT(hero->WorldSpacePosition.z, z + 5);
  }
  void Enter(WorldData* world, PortalConfigType type) {
    run->TriggerPortal(world, type, true);
    EXPECT_TRUE(run->IsTeleporting());
    Arrive();
  }
  UniverseData& Universe() { return *run->universeData; }
  WorldData* World(int index) { return Universe().AllWorlds[size_t(index)].Get(); }
};

TEST(Portals, LeadToASideWorldAndBack) {
  PortalRun test;
  RunnerStateData& data = test.Data();
  WorldData* side = test.Universe().SideWorlds[0].Get();
  test.run->SetCurrentSpeed(18);
  test.Enter(side, PortalConfigType::SideWorld);
  EXPECT_EQ(data.CurrentWorld, side);
  EXPECT_TRUE(test.run->IsInSideStageWorld());
  test.Place("portal", 5).OnCustomTriggerEnter();
  test.Arrive();
  EXPECT_NE(data.CurrentWorld, side);
  EXPECT_GE(test.run->CurrentSpeed(), 18);  // as he left
}

TEST(Portals, ReturnToTheWorldThatHeCameFrom) {
  PortalRun test;
  test.Enter(test.World(1), PortalConfigType::Default);
  EXPECT_EQ(test.Errors(), "");
  EXPECT_EQ(test.Data().PreviousWorld, test.World(0));
  test.Enter(test.World(2), PortalConfigType::Default);
  EXPECT_EQ(test.Data().CurrentWorld, test.World(0));
  EXPECT_EQ(test.Data().SavePreworld, test.World(1));
  EXPECT_FALSE(test.Data().PreviousWorld);
}

TEST(Portals, ChangeNothingOnceHeHasFallen) {
  PortalRun test;
  while (!test.hero->GameOver) {
    test.hero->GodMode = false;
    test.Hit();
  }
  PlaceableObject& portal = test.Place("portal", 5);
  test.Data().PreviousWorld = test.World(1);
  portal.OnCustomTriggerEnter();
  test.run->TriggerPortal(test.World(2), PortalConfigType::SideWorld, true);
  EXPECT_FALSE(test.run->IsTeleporting());
  EXPECT_EQ(test.run->PortType(), PortalConfigType::Default);
  EXPECT_EQ(test.Data().PreviousWorld, test.World(1));
}

TEST(Portals, TakeHimAlsoWhenHeRunsIntoSomethingInThatStep) {
  HeroRun test;
  test.run->TriggerPortal(test.run->universeData->AllWorlds[1].Get(), PortalConfigType::Default, true);
  test.hero->HandleCharacterHit(test.hero->WorldSpacePosition, true, 1000);
  EXPECT_FALSE(test.hero->GameOver);
}

TEST(Portals, ToABossNeedAStageForHim) {
  for (bool hasStage : {true, false}) {
    PortalRun test;
    WorldData* yard = test.Universe().BossWorld.Get();
    auto stages = yard->BossStages;
    if (!hasStage) yard->BossStages.clear();
    test.Enter(test.World(1), PortalConfigType::Default);  // the boss is not on the way back
    test.run->PortalToBossStage(true);
    test.Errors();
    test.Enter(yard, PortalConfigType::BossCrazy);
    EXPECT_EQ(test.Data().CurrentWorld, yard);
    EXPECT_EQ(test.Data().IsInBossWorld, hasStage);
    EXPECT_EQ(test.Data().IsBossFightActive, hasStage);
    EXPECT_EQ(test.Errors().empty(), hasStage);
    yard->BossStages = stages;
  }
}

TEST(HeadStart, TakesHimToTheWorldsFifthStageOrItsLast) {
  for (size_t stages : {8, 5, 2}) {
    SCOPED_TRACE(stages);
    PortalRun test;
    WorldData& world = *test.Data().CurrentWorld;
    const auto all = world.Stages;
    world.Stages.resize(std::min(stages, all.size()));
    test.Move(MoveActions::Left, 20);
    test.run->TriggerHeadStart();
    test.Arrive();
    EXPECT_EQ(test.Data().CurrentWorld, &world);
    EXPECT_EQ(test.hero->CurrentLane, 1);
    EXPECT_EQ(test.run->ActiveLevelBlockBehaviour->stageData,
              world.Stages[std::min<size_t>(4, world.Stages.size() - 1)]);
    EXPECT_EQ(test.Errors(), "");
    world.Stages = all;
  }
}

TEST(Portals, LeadIntoTheGadgetsStageAndOut) {
  PortalRun test;
  test.run->TryStartGadget(GadgetType::JetBike);
  test.run->TryTriggerTeleportToGadgetStage();
  test.Arrive();
  EXPECT_TRUE(test.run->InGadgetStage);
  EXPECT_EQ(test.Data().CurrentWorld, test.Universe().GetWorldForGadgetType(GadgetType::JetBike));
  test.Enter(test.World(1), PortalConfigType::Default);
  EXPECT_FALSE(test.run->InGadgetStage);
  EXPECT_EQ(test.Data().GadgetInfo.GadgetType, GadgetType::None);
}

TEST(Portals, AFeverHasTwoLanes) {
  PortalRun test;
  test.run->TriggerFever();
  EXPECT_FALSE(test.hero->CanMove);
  test.Frames(110);  // his clip leads there
  EXPECT_TRUE(test.hero->InFever && test.hero->CanMove);
  EXPECT_EQ(RoadBehaviour::LaneCount(), 2);
  test.Enter(test.World(1), PortalConfigType::Default);
  EXPECT_FALSE(test.hero->InFever);
  EXPECT_EQ(RoadBehaviour::LaneCount(), 3);
}

TEST(Portals, LeadFromABossBackToTheWorldOfTheRun) {
  PortalRun test;
  const auto& all = test.Universe().AllWorlds;
  test.Data().IsBossFightActive = true;
  EXPECT_EQ(test.run->ChooseNextWorld({all[2]}, all[1].Get()), test.Data().CurrentWorld.Get());
}

// However the gate goes: he runs on as before, and hears the player.
TEST(Checkpoints, LeaveNothingBehind) {
  for (const char* way : {"burst", "blown away", "flown over", "burst in a storm"}) {
    SCOPED_TRACE(way);
    PortalRun test;
    test.run->ClearAllNearAndFarObstacles({.includeNonCollidables = true});
    test.Frames();
    const float speed = test.hero->CurrentSpeed;
    const Vec3 place = test.hero->WorldSpacePosition + Vec3(0, 0, 30);
    PlaceableObject& gate =
        *engine::Resources::Load<PlaceableProxyData>("track/things/checkpoint")
             ->SpawnPlaceableObject(*test.run, *test.run->prefabPoolManager, place, place, Worlds::World1);
    if (way == std::string("burst in a storm")) test.run->ClearWithPower(2);
    test.Frames(30);
    EXPECT_GT(test.hero->CurrentSpeed, speed);
    if (way == std::string("blown away")) test.run->ClearObstaclesWithRaccoon(gate.Node().Position(), true);
    if (way == std::string("flown over"))
      test.hero->SuperJump(test.hero->WorldSpacePosition, engine::Curve::EaseInOut(0, 5, 1, 5), 40, {});
    test.Frames(100);
    EXPECT_EQ(test.hero->CurrentSpeed, speed);
    test.player.Swipe("left");
    test.Frames(20);
    EXPECT_EQ(test.hero->CurrentLane, 0);
    EXPECT_FALSE(test.run->characterController->effect_CheckPoint_loop->Node().Active());
    auto& clips = *test.run->character->mainCharacterAnimationController->animationStateMachine;
    EXPECT_NE(clips.Layers[0].CurrentState->Name, "Charge") << "he flies on";
    EXPECT_EQ(test.Errors(), "");
  }
}

TEST(Checkpoints, MayBeAheadWhenTheRunEnds) {
  PortalRun test;
  test.run->ClearAllNearAndFarObstacles({.includeNonCollidables = true});
  const Vec3 place = test.hero->WorldSpacePosition + Vec3(0, 0, 30);
  engine::Resources::Load<PlaceableProxyData>("track/things/checkpoint")
      ->SpawnPlaceableObject(*test.run, *test.run->prefabPoolManager, place, place, Worlds::World1);
  const float speed = test.hero->CurrentSpeed;
  test.Frames(30);
  ASSERT_GT(test.hero->CurrentSpeed, speed) << "he doesn't charge";
  test.hero->MakeCharacterCrash(false);
  test.Frames(240);
  test.States().StateOf<RunnerState>().TryToEndGame(true);
  test.Frames(5);
  EXPECT_EQ(test.Errors(), "");
}

TEST(Fever, AimsAtTheNearestRaccoonIfItIsOnHisLane) {
  PortalRun test;
  test.run->RemoveAllLevelBlocks();
  auto put = [&](int lane, float ahead) -> CollidableObject& {
    auto& object = engine::NewObject("Raccoon").Add<CollidableObject>();
    object.CollidableType = CollidableTypes::Raccoon;
    object.Node().SetPosition({1.25f * float(lane - 1), 0, test.hero->WorldSpacePosition.z + ahead});
    test.run->LowFarAwayObjects.push_back(object);
    return object;
  };
  put(1, 30);
  CollidableObject& near = put(2, 20);
  test.run->OnLaneChange(true);
  EXPECT_FALSE(test.run->SprintTarget);
  test.hero->CurrentLane = 2;
  test.run->OnLaneChange(false);
  EXPECT_EQ(test.run->SprintTarget, &near);
  test.run->LowFarAwayObjects.clear();
}

}  // namespace
}  // namespace game
