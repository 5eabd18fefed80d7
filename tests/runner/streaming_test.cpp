// Which blocks a run goes on with.
#include <gtest/gtest.h>

#include "runner/core/streaming/run_configuration.h"
#include "runner/marker_run.h"

namespace game {
namespace {

using Types = LevelBlockTypes;

struct Streaming : MarkerRun {
  Streaming() {
    Begin();
    run->runConfiguration->gagdetConfiguration.CurrentChance = 0;
    stage.PlayerSpeed = 14;
    stage.LevelBlockItems = List("ordinary");
    stage.CheckpointLevelBlockItems = List("checkpoint");
  }
  WorldStreamingController& Choice() { return *run->worldStreamingController; }
  static LevelBlocks List(const char* name) {
    LevelBlocks blocks(SelectionGroupMode::Sequential, 1);
    auto& block = engine::NewAsset<LevelBlockData>();
    block.SetName(name);
    blocks.SelectionItems = {{block}};
    return blocks;
  }
  StageData& stage = engine::NewAsset<StageData>();
};

TEST(Streaming, PortalsKeepAwayFromTheStartAndFromEachOther) {
  const struct {
    int worldsBuilt;
    std::string lists;
  } cases[] = {{1, "RunStart Basic Basic Portal Basic "}, {0, "RunStart PortalSideWorld Basic PortalSideWorld Basic "}};
  for (auto& c : cases) {
    Streaming test;
    Main::Instance().builderManager->BuilderLogic->State.CurrentWorldIndex = c.worldsBuilt;
    RunConfiguration& chances = *test.run->runConfiguration;
    chances.portalConfiguration.LevelArray = {14};
    chances.specialConfiguration.LevelArray = {};
    test.Choice().ResetToStartPosition(true, false);
    std::string lists;
    for (int i = 0; i < 5; ++i) {
      chances.SetChance(Types::Portal, 1000);
      test.Choice().EvaluateAndSet(test.stage);
      lists += engine::NameOf(test.stage.CurrentLevelBlocksType) + " ";
      test.stage.GetLevelBlock(Types::None);
    }
    EXPECT_EQ(lists, c.lists);
  }
}

TEST(Streaming, ABlockNamesItsSuccessorWithinItsStage) {
  Streaming test;
  LevelBlockBehaviour& previous = *test.run->ActiveLevelBlockBehaviour;
  previous.LevelBlock = engine::NewAsset<LevelBlockData>();
  auto& successor = engine::NewAsset<LevelBlockData>();
  successor.SetName("successor");
  previous.LevelBlock->Sucessors = {successor};
  const int here = test.Choice().CurrentStageIndex;
  const struct {
    int stageBefore;
    bool normalStage;
    Types wanted;
    const char* next;
  } cases[] = {{here, true, Types::None, "successor"},
               {here + 1, true, Types::None, "ordinary"},
               {here, false, Types::None, "ordinary"},
               {here, true, Types::Checkpoint, "checkpoint"}};
  for (auto& c : cases) {
    EXPECT_EQ(test.Choice().GetNextLevelBlock(c.stageBefore, &previous, test.stage, c.normalStage, c.wanted)->Name(),
              c.next);
  }
}

TEST(Streaming, ANewWorldBeginsWithItsOwnStageThoughTheOldListWasUsedUp) {
  Streaming test;
  for (int i = 0; i < 20 && !test.stage.WasLastLevelBlockSpawned(); ++i) {
    test.Choice().EvaluateAndSet(test.stage);
    test.stage.GetLevelBlock(Types::None);
  }
  ASSERT_TRUE(test.stage.WasLastLevelBlockSpawned());
  WorldData& fever = *test.run->universeData->FeverWorld;
  test.Choice().SwitchToNewWorld(fever, true, fever.Stages[0]->PlayerSpeed, false);
  int blocks = 0;
  test.Choice().GetNextWorldStage(blocks);
  EXPECT_EQ(test.Choice().CurrentState, WorldStreamingController::State::RunStart);
}

TEST(Streaming, ARideBeginsOnlyInAWorldThatHasOne) {
  using State = WorldStreamingController::State;
  for (bool isRide : {true, false}) {
    Streaming test;
    RunnerStateData& data = *test.run->runnerStateData;
    const engine::Ref<WorldData> before = test.Choice().CurrentWorldData;
    WorldData& world = isRide ? *test.run->universeData->FeverWorld : *test.run->universeData->AllWorlds[1];
    test.Choice().SwitchToFeverStage(world, 16);
    EXPECT_EQ(test.Choice().CurrentState == State::GadgetStart, isRide);
    EXPECT_EQ(data.GadgetStage.Get(), isRide ? world.Stages[0].Get() : nullptr);
    EXPECT_EQ(data.PreviousWorld, isRide ? before : nullptr) << "the way back";
  }
}

TEST(Streaming, AForcedPhaseDoesntWaitForTheEndOfTheList) {
  Streaming test;
  test.stage.LevelBlockItems.NumberOfLevels = 9;
  test.stage.BossLevelBlockCrazyItems = test.List("crazy");
  test.Choice().SwitchToBossPortal();
  test.Choice().EvaluateAndSet(test.stage);
  test.stage.GetLevelBlock(Types::None);
  test.Choice().ForceChangeStageX(WorldStreamingController::State::BossCrazy);
  test.Choice().EvaluateAndSet(test.stage);
  EXPECT_EQ(test.stage.GetLevelBlock(Types::None)->Name(), "crazy");
}

TEST(Streaming, EverySideWorldLeadsToAPortal) {
  Streaming test;
  RunnerController& run = *test.run;
  for (auto& side : run.universeData->SideWorlds) {
    SCOPED_TRACE(side->Name());
    run.RemoveAllLevelBlocks();
    run.characterPathKinematics->WorldSpacePosition = run.characterPathKinematics->CurrentLanePosition = {0, 0, 3};
    test.Choice().SwitchToNewWorld(*side, true, side->Stages[0]->PlayerSpeed, false);
    run.LoadInitialWorldLevelBlock(nullptr);
    auto onPortal = [&] { return run.ActiveLevelBlockBehaviour->LevelBlock->Type == Types::Portal; };
    for (int i = 0; i < 60 * 120 && !onPortal(); ++i) test.Fly(24);
    EXPECT_TRUE(onPortal());
  }
}

}  // namespace
}  // namespace game
