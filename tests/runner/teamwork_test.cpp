// The guard who bars the middle lane, and the rescue of the friend whom he may hold.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_state_data.h"
#include "runner/raccoon_run.h"
#include "runner/track/teamwork/teamwork_checkpoint.h"
#include "runner/track/teamwork/teamwork_controller.h"

namespace game {
namespace {

// Plays a run up to a guard checkpoint and checks what becomes of the hero, the guard and the
// friend. A hero left in his lane charges and rams the guard; one moved to the left runs by. The
// fixture counts the ramming events and waits on positions or on the friend's disappearance, after
// which the tests compare speed, lane, animation and what is still active in the scene.
struct GuardRun : RaccoonRun {
  GuardRun() : checkpoint(Put<TeamworkCheckpoint>("guard", 60)), guard(*checkpoint.bigTeamworkRaccoonObstacle) {
    own.push_back(&guard);
    RunnerEvents::Instance().OnTeamworkCheckpointHit.Add({run.Get(), [this] { ++rammed; }});
  }
  void ExpectSwipesWork() {
    const int lane = hero->CurrentLane;
    player.Swipe("right");
    Frames(10);
    EXPECT_EQ(hero->CurrentLane, lane + 1);
    EXPECT_NEAR(hero->RunningSpeed, 14, 0.1f);
    EXPECT_EQ(Errors(), "");
  }
  void RunPast() {
    // Read once before the wait, so the goal stays fixed whatever happens to the checkpoint's node
    // meanwhile.
    const float z = checkpoint.Node().Position().z;
    Until([&] { return hero->WorldSpacePosition.z > z + 35; }, 10);
  }
  CharacterInstance* Friend() const { return run->teamworkController->TrappedCharacter.Get(); }
  float UntilTheFriendIsGone() {
    // Without this check a friend who was never there would count as gone after no time at all.
    EXPECT_TRUE(Friend());
    return Until([&] { return !Friend(); }, 10);
  }

  // Must stay declared before guard: members are initialised in this order, and guard is taken out
  // of checkpoint.
  TeamworkCheckpoint& checkpoint;
  BigTeamworkRaccoonObstacle& guard;
  int rammed = 0;
};

TEST(Guard, IsChargedAndRammed) {
  GuardRun test;
  test.Until([&] { return test.Ahead(test.checkpoint) < 8; });
  EXPECT_GT(test.hero->RunningSpeed, 15);
  test.RunPast();
  EXPECT_EQ(test.rammed, 1);
  EXPECT_EQ(test.guard.Hp, 1);
  EXPECT_FALSE(test.hero->GameOver);
  test.ExpectSwipesWork();
}

TEST(Guard, WhoPassesBesideHimTakesSwipesAgain) {
  GuardRun test;
  test.Move(MoveActions::Left);
  test.RunPast();
  EXPECT_EQ(test.rammed, 0);
  test.ExpectSwipesWork();
}

TEST(Guard, WhoPassesHimOrHasHimClearedStopsFlyingAtOnce) {
  for (const bool cleared : {false, true}) {
    GuardRun test;
    const auto isIn = [&](const char* state) {
      return Hero().animationStateMachine->Layers[0].CurrentState->Name == state;
    };
    if (!cleared) test.Move(MoveActions::Left);
    test.Until([&] { return test.Ahead(test.checkpoint) < 15; });
    EXPECT_TRUE(isIn("Charge"));
    if (cleared) test.checkpoint.HandleClear(ClearType::Shockwave, {});
    test.Until([&] { return !test.hero->IsSpeedIncreased(); });
    // Only two frames are granted between the fall of the speed and the return to Run.
    test.Frames(2);
    EXPECT_TRUE(isIn("Run")) << cleared;
  }
}

TEST(Rescue, TheFreedFriendKnocksTheGuardOutAndDashesOff) {
  GuardRun test;
  EXPECT_NE(test.Friend()->CharacterType, Hero().CharacterType);
  EXPECT_LT(test.UntilTheFriendIsGone(), 10);
  EXPECT_EQ(test.rammed, 1);
  EXPECT_FALSE(test.guard.Node().Active());
  EXPECT_EQ(test.Errors(), "");
}

TEST(Rescue, BothAreGoneWhenHePassesBy) {
  GuardRun test;
  test.Move(MoveActions::Left);
  EXPECT_LT(test.UntilTheFriendIsGone(), 10);
  test.Frames();
  EXPECT_EQ(test.rammed, 0);
  EXPECT_FALSE(test.guard.Node().Active());
  EXPECT_EQ(test.Errors(), "");
}

TEST(Rescue, EndsWithTheRoadOrTheRun) {
  GuardRun test;
  // Looked up while the friend exists, since the way to the cage leads through him and it is
  // checked after he is gone.
  engine::SceneObject& cage = *test.Friend()->characterController->Node().FindBelow("Cage");
  EXPECT_TRUE(cage.Active());
  test.run->RemoveAllLevelBlocks();
  EXPECT_FALSE(test.Friend() || cage.Active());
  // A second checkpoint in the same run must trap a friend again, so that the end of the run has
  // one to remove.
  test.Put<TeamworkCheckpoint>("guard", 60);
  EXPECT_TRUE(test.Friend());
  test.run->EndRun();
  EXPECT_FALSE(test.Friend());
  EXPECT_EQ(Characters().LoadedCharacters.size(), 1u);
  EXPECT_EQ(test.Errors(), "");
}

}  // namespace
}  // namespace game
