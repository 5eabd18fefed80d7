// Something begins while a set piece is under way: afterwards the hero runs as ever.
#include <gtest/gtest.h>

#include "data/items/rz_item_mgr.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/button.h"
#include "runner/character/fc_character_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/hud/save_me_state.h"
#include "runner/laid_run.h"
#include "runner/powers/fever_controller.h"
#include "runner/powers/fever_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/game_states.h"
#include "shell/states/ui_controller.h"

namespace game {
namespace {

// One row of the table at the end of the suite; block is a path below track/blocks/, as Lay takes
// it.
struct SetPiece {
  const char* name;
  const char* block;
  float from, to;  // the stretch of the block in which it is interrupted
  // If set, the tests queue a move to the left before every frame on the way to the chosen place.
  bool leansLeft = false;
};

// googletest prints the parameter through this, and the suite takes the same text as the test's
// name. So each name has to be unique and made of letters, digits and underscores.
void PrintTo(const SetPiece& piece, std::ostream* out) { *out << piece.name; }

ENUM(Interruption, Fever, Portal, Crash, EndOfRun)

struct InterruptedRun : LaidRun {
  template <class F>
  bool Until(F holds, float mostSeconds = 25) {
    // The condition is asked before each frame and once more for the result, so a condition that
    // also does something does it at least once and maybe once too often. The limit counts 60
    // frames to a second: 25 seconds are 1500 frames. GodMode is set anew for every frame,
    // whatever the last one did to it.
    for (int frame = 0; !holds() && float(frame) < mostSeconds * 60; ++frame) {
      hero->GodMode = true;
      if (clearsRoad) ClearRoad();
      Frames();
    }
    return holds();
  }
  void Seconds(float seconds) {
    // The condition never holds, so the time runs out in full, with the same care for every frame
    // as in Until.
    Until([] { return false; }, seconds);
  }

  // The ASSERTs in the helpers leave only the helper, so the caller has to wrap this in
  // ASSERT_NO_FATAL_FAILURE to stop as well.
  void Interrupt(Interruption how) {
    switch (how) {
      case Interruption::Fever:
        return StartFever();
      case Interruption::Portal:
        run->TriggerPortal(run->universeData->AllWorlds[1].Get(), PortalConfigType::Default, true);
        // From here on Until clears the road before every frame, until RunAgain ends that.
        clearsRoad = true;
        return Seconds(4);
      case Interruption::Crash:
        return CrashAndBeSaved();
      case Interruption::EndOfRun:
        // RunAgain turns clearsRoad off, so it can only be turned on after it.
        RunAgain();
        clearsRoad = true;
    }
  }
  // As soon as the button lets the player.
  void StartFever() {
    run->feverController->AddEnergyByCoin(Main::Instance().feverManager->MaxEnergy);
    auto& button =
        *States().StateOf<RunnerState>().uiController->Node().FindBelow("FeverButton")->Get<engine::Button>();
    Frames();
    // The action below goes straight to the states and not through the button, so this wait is
    // what holds the test to what a player could do.
    ASSERT_TRUE(Until([&] { return button.Interactable(); }));
    States().FireAction(GameAction::Fever);
    ASSERT_TRUE(Until([&] { return hero->InFever; }));
    clearsRoad = true;
    Seconds(2);
  }
  void CrashAndBeSaved() {
    // The gems come first, as the rescue below is bought.
    Main::Instance().rzItemMgr->AddCurrency(ItemType::Gems, 100, GameItemChangedReason::GM);
    hero->MakeCharacterCrash(false);
    ASSERT_TRUE(Until([&] { return Player::State() != "Runner"; }));
    Frames(2);
    States().FireAction(GameAction::SaveMe, ObtainmentType::Purchase);
    // Unlike the other interruptions this one doesn't have the road cleared. It waits until the
    // laid block is behind him instead, so that the checks take place on the empty road.
    ASSERT_TRUE(Until([&] { return Player::State() == "Runner" && !hero->IsSaveMeInProgress() && !IsOnBlock(); }));
    Seconds(3);
  }
  // Ends the run by way of the home screen and starts a new one. The new run has its own track, so
  // a test has to call Lay again before it looks at Covered or IsOnBlock.
  void RunAgain() {
    States().StateOf<RunnerState>().TryToEndGame(true);
    Frames(2);
    States().ChangeState(GameStates::Home);
    Frames(2);
    StartRun();
    clearsRoad = false;
  }

  // First what can be read off at once, then the moves, as these change his lane and height. All
  // are EXPECTs, so one failure doesn't hide the others.
  void ExpectHimToRunAsEver() {
    EXPECT_TRUE(run->runnerInputController->IsInputEnabled());
    EXPECT_LT(hero->WorldSpacePosition.y, 0.01f);
    EXPECT_EQ(hero->CurrentSpeed, float(run->ActiveLevelBlockBehaviour->stageData->PlayerSpeed));
    EXPECT_FALSE(hero->canMoveToWall());
    const CameraFollowPlayer& camera = *Main::Instance().cameraFollowPlayer;
    EXPECT_EQ(camera.CurrentFollowMode, CameraFollowMode::Normal);
    EXPECT_FALSE(camera.CameraOverridenY) << "the camera stays up";
    const auto& fist = *run->characterController->RightHandJoint->FindBelow("Fist")->Get<engine::ParticleSystem>();
    EXPECT_FALSE(fist.Playing()) << "it glows as at a gate";
    const float x = hero->WorldSpacePosition.x;
    // Lane 0 goes right and any other goes left, so that the move has a lane to go to. More than 1
    // sideways within half a second counts as a change.
    Move(hero->CurrentLane == 0 ? MoveActions::Right : MoveActions::Left);
    EXPECT_TRUE(Until([&] { return std::abs(hero->WorldSpacePosition.x - x) > 1; }, 0.5f)) << "he keeps his lane";
    Move(MoveActions::Up);
    EXPECT_TRUE(Until([&] { return hero->WorldSpacePosition.y > 1; }, 0.5f)) << "he doesn't jump";
    // He has to be down again before the slide is asked for, or that check would depend on the
    // jump.
    EXPECT_TRUE(Until([&] { return !hero->IsInTheAir(); }, 1.5f)) << "he doesn't land";
    Move(MoveActions::Down);
    EXPECT_TRUE(Until([&] { return hero->IsDucking; }, 0.5f)) << "he doesn't slide";
  }
  bool clearsRoad = false;
};

class Interruptions : public testing::TestWithParam<SetPiece> {};

TEST_P(Interruptions, LeaveNothingOfTheSetPiece) {
  // Both ends of the stretch count: from 20 to 57 the moments are 20, 32.3, 44.7 and 57. With
  // fewer than two the division below would be by zero.
  constexpr int kMoments = 4;
  const SetPiece& piece = GetParam();
  InterruptedRun test;
  for (Interruption how : {Interruption::Fever, Interruption::Portal, Interruption::Crash, Interruption::EndOfRun}) {
    for (int moment = 0; moment < kMoments; ++moment) {
      const float at = engine::Lerp(piece.from, piece.to, float(moment) / (kMoments - 1));
      SCOPED_TRACE(testing::Message() << engine::NameOf(how) << " at " << at);
      test.Lay(piece.block);
      // The left move is queued inside the condition because that is asked before every frame.
      ASSERT_TRUE(test.Until([&] {
        if (piece.leansLeft) test.hero->QueueMoveAction(MoveActions::Left, true);
        return test.Covered() >= at;
      }));
      ASSERT_NO_FATAL_FAILURE(test.Interrupt(how));
      test.ExpectHimToRunAsEver();
      // Every round ends with a fresh run, so that nothing is carried into the next, not even
      // clearsRoad.
      test.RunAgain();
    }
  }
  EXPECT_EQ(test.Errors(), "");
}

// Whatever carries him waits, too. He sets off slowly, so his way counts, not the time.
TEST_P(Interruptions, GoOnAfterAPause) {
  constexpr int kWay = 12;
  const SetPiece& piece = GetParam();
  InterruptedRun test;
  for (float share : {0.25f, 0.5f, 0.75f}) {
    const float at = engine::Lerp(piece.from, piece.to, share);
    SCOPED_TRACE(at);
    // The first index is whether he paused, false being 0 and true 1; the second is the place,
    // from 1 to 12 beyond the interruption.
    float heights[2][kWay];
    for (bool pauses : {false, true}) {
      auto comesTo = [&](float place) {
        return test.Until([&] {
          if (piece.leansLeft) test.hero->QueueMoveAction(MoveActions::Left, true);
          return test.Covered() >= place;
        });
      };
      test.Lay(piece.block);
      ASSERT_TRUE(comesTo(at));
      if (pauses) {
        test.player.Press(engine::Key::Escape);
        // A long wait: if anything went on moving him in the meantime, his heights afterwards
        // would differ from those of the run without a pause.
        test.Frames(300);
        ASSERT_EQ(Player::State(), "ZIZPause");
        test.States().FireAction(GameAction::Yes);
      }
      for (int i = 0; i < kWay; ++i) {
        // It stops in the first frame at or past the place, which needn't be the same spot in both
        // runs; the comparison below therefore allows 0.5.
        ASSERT_TRUE(comesTo(at + 1 + float(i)));
        heights[pauses][i] = test.hero->WorldSpacePosition.y;
      }
      test.RunAgain();
    }
    for (int i = 0; i < kWay; ++i) EXPECT_NEAR(heights[0][i], heights[1][i], 0.5f) << i << " further on";
  }
}

// The numbers are distances covered on the block, not times. The rooftops come twice, once for
// each of two stretches, under different names.
INSTANTIATE_TEST_SUITE_P(
    SetPieces, Interruptions,
    testing::Values(SetPiece{"Wall", "common/wall", 20, 57, true}, SetPiece{"Kite", "common/kite", 23, 120},
                    SetPiece{"Roofs", "denim_street/rooftops", 25, 100},
                    SetPiece{"EndOfRoofs", "denim_street/rooftops", 132, 156},
                    SetPiece{"Snowball", "peaks/snowball", 15, 100}, SetPiece{"Ramp", "common/launch", 25, 90},
                    SetPiece{"Balloon", "common/balloon", 23, 80}, SetPiece{"Checkpoint", "common/checkpoint", 15, 60},
                    SetPiece{"Guard", "common/guard", 35, 90}, SetPiece{"Rope", "common/rope", 20, 62},
                    SetPiece{"Crane", "harbour/crane", 20, 75}, SetPiece{"Springboard", "common/springboard", 18, 74}),
    testing::PrintToStringParamName());

// Over a whole jump's take-off points, so that one of them lands in the very frame in which he touches it.
TEST(Kites, CarryHimAlsoWhenHeLandsOnThem) {
  InterruptedRun test;
  for (int frame = 0; frame < 16; ++frame) {
    SCOPED_TRACE(frame);
    test.Lay("common/kite");
    test.Until([&] { return test.Covered() >= 5; });
    // Each round takes off one frame later than the one before, 0 to 15 frames after the same
    // mark.
    test.Frames(frame);
    test.Move(MoveActions::Up);
    // The result isn't asked for here: if he misses the kite, the height a second later tells.
    test.Until([&] { return test.hero->CurrentRunnerState == MotionState::Kiting; }, 2);
    test.Seconds(1);
    EXPECT_GT(test.hero->WorldSpacePosition.y, 3);
    test.RunAgain();
  }
}

ENUM(UnderWay, Superpower, Snowball, Kite)

TEST(SetPieces, BeginAsEverWithinAnother) {
  // begins is the distance covered at which the block's own set piece is expected; the other one
  // starts 12 before it, for the wall at 6.
  const struct {
    const char* block;
    float begins;
  } pieces[] = {{"common/kite", 22}, {"common/balloon", 22}, {"common/wall", 18}, {"peaks/snowball", 26}};
  InterruptedRun test;
  engine::SceneObject& camera = Main::Instance().cameraFollowPlayer->Node();
  for (auto& piece : pieces) {
    for (UnderWay underWay : {UnderWay::Superpower, UnderWay::Snowball, UnderWay::Kite}) {
      SCOPED_TRACE(testing::Message() << piece.block << " within " << engine::NameOf(underWay));
      test.Lay(piece.block);
      ASSERT_TRUE(test.Until([&] { return test.Covered() >= piece.begins - 12; }));
      if (underWay == UnderWay::Superpower) test.run->StartSuperpower();
      if (underWay == UnderWay::Snowball) test.hero->StartSnowball(4);
      if (underWay == UnderWay::Kite) test.hero->StartKiting(2, 0);
      // The least height of the camera above him over the whole block, so a single bad frame is
      // enough to fail.
      float overHim = 10;
      ASSERT_TRUE(test.Until([&] {
        overHim = std::min(overHim, camera.Position().y - test.hero->WorldSpacePosition.y);
        // The kite started by hand is ended by hand, 45 after the block's own piece begins: at 67
        // for a piece that begins at 22.
        if (underWay == UnderWay::Kite && test.Covered() >= piece.begins + 45) test.hero->StopKiting();
        return !test.IsOnBlock();
      }));
      EXPECT_GT(overHim, 0) << "he left the picture";
      // Time to come down and for the camera to settle before the checks.
      test.Seconds(3);
      test.ExpectHimToRunAsEver();
      test.RunAgain();
    }
  }
  EXPECT_EQ(test.Errors(), "");
}

}  // namespace
}  // namespace game
