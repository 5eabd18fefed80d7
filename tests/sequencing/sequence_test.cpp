// Playing, stopping and the order of things on a timeline.
#include <gtest/gtest.h>

#include "engine/text/format.h"
#include "sequencing/plover_overseer.h"
#include "stage.h"

namespace sequencing {
namespace {

// Says the names of the given frames: Calls(3) is "3" on frame 3.
std::string Calls(std::initializer_list<int> frames) {
  std::string events;
  for (int frame : frames)
    events += engine::Format("{0}{{ \"At\": {1}, \"Args\": [\"{1}\"] }}", events.empty() ? "" : ", ", frame);
  return "{ \"Member\": \"Dummy.Say\", \"Events\": [" + events + "] }";
}

TEST(Playing, FiresEachFrameOnceWhateverTheStep) {
  for (double step : {1 / 17.0, 1 / 60.0, 0.5, 0.001}) {
    SCOPED_TRACE(step);
    Stage stage(R"({ "Duration": 0.5, "Tracks": [)" + Calls({0, 1, 2, 3, 9, 14}) + "] }");
    stage.sequence.Play(true, false);
    for (double time = 0; time < 1.2; time += step) stage.sequence.CustomUpdate(step);
    EXPECT_EQ(stage.Heard(), "0 1 2 3 9 14 end");
    EXPECT_FALSE(stage.sequence.Playing());
    EXPECT_EQ(stage.sequence.CurrentTime(), 0);
  }
}

TEST(Playing, CountsFramesDespiteRounding) {
  Stage stage("{}");
  EXPECT_EQ(stage.sequence.Duration(), 2);
  for (int frame = 0; frame < 100000; ++frame) {
    ASSERT_EQ(stage.sequence.GetFrameForTime(stage.sequence.GetTimeForFrame(frame)), frame);
  }
  EXPECT_EQ(stage.sequence.GetFrameForTime(31 / 30.0), 31);
  EXPECT_EQ(stage.sequence.GetFrameForTime(0.9999), 29);
}

TEST(Playing, MovesContinuousEventsOnceAStepAndToTheirExactEnd) {
  Stage stage(
      R"({ "Tracks": [ { "Member": "Dummy.Level", "Events": [ { "At": 1, "For": 4, "From": 0, "To": 4 } ] } ] })");
  stage.dummy.tells = true;
  stage.sequence.Play(true, false);
  for (double delta : {0.02, 0.1, 0.01, 0.2, 0.1}) stage.sequence.CustomUpdate(delta);
  // The steps evaluate 0, 0.02, 0.12, 0.13 and 0.33 s; the event lies on 0.033 to 0.167 s.
  EXPECT_EQ(stage.Heard(), "2.600 2.900 4.000 end");
}

TEST(Playing, FromABookmarkRunsToTheNextStop) {
  Stage stage(
      R"({ "Bookmarks": [ { "Name": "Show" }, { "At": 5, "Type": "Stop" }, { "Name": "Hide", "At": 6 }, { "At": 9, "Type": "Stop" } ],
      "Tracks": [ )" +
      Calls({0, 5, 6, 9}) +
      R"(, { "Member": "Dummy.Level", "Events": [ { "For": 5, "To": 1 }, { "At": 6, "For": 3, "To": 0 } ] } ] })");
  stage.sequence.Play("Show", false);
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "0 5 end");
  EXPECT_EQ(stage.dummy.level, 1);
  stage.sequence.Play("Hide", false);
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "6 9 end");
  EXPECT_EQ(stage.dummy.level, 0);
  stage.sequence.Play("Show", true);  // all of it before it returns
  EXPECT_EQ(stage.Heard(), "0 5 end");
  EXPECT_EQ(stage.dummy.level, 1);
  EXPECT_THROW(stage.sequence.Play("Sow", false), std::invalid_argument);
  EXPECT_FALSE(stage.sequence.Playing());
}

TEST(Playing, PausesWithinAFrameAndGoesOnThere) {
  Stage stage(R"({ "Duration": 0.3, "Bookmarks": [ { "Name": "Halt", "At": 2, "Type": "Pause" } ], "Tracks": [ )" +
              Calls({1, 2, 3}) + "] }");
  stage.sequence.Play(true, false);
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "1 2 pause");
  stage.sequence.Resume();
  stage.world.Frames(1, 0.001);
  stage.sequence.Pause();  // from outside: what happened on this frame is over
  stage.sequence.Resume();
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "pause 3 end");
}

TEST(Playing, WaitsForItsDelay) {
  Stage stage(R"({ "Duration": 1, "Tracks": [ )" + Calls({0, 2}) + "] }");
  stage.sequence.Play(true, false, PloverSequencePlayFlags::kNone, 0.2);
  stage.sequence.CustomUpdate(0.1);
  EXPECT_EQ(stage.Heard(), "");
  stage.sequence.CustomUpdate(0.18);  // 0.08 s beyond: frame 2
  EXPECT_EQ(stage.Heard(), "0 2");
}

TEST(Playing, InstantlyAlwaysReturns) {
  const char* endless[] = {
      R"({ "Bookmarks": [ { "Name": "Idle" }, { "At": 9, "Type": "Loop" } ], "Tracks": [ )",
      R"({ "Bookmarks": [ { "Name": "Idle" } ], "Tracks": [ { "Events": [ { "At": 9, "GoTo": "Idle" } ] }, )",
      R"({ "Bookmarks": [ { "Name": "Idle", "At": 9 } ], "Tracks": [ { "Events": [ { "At": 9, "GoTo": "Idle" } ] }, )",
      R"({ "Bookmarks": [ { "Name": "Idle" } ], "Loop": true, "Tracks": [ )",
  };
  for (const char* start : endless) {
    SCOPED_TRACE(start);
    Stage stage(start + Calls({0, 8}) + "] }");
    stage.sequence.Play(true, true);
    EXPECT_EQ(stage.Heard(), "0 8 end");
  }
}

TEST(Playing, GivesUpOnJumpsThatLetNoTimePass) {
  Stage stage(
      R"({ "Bookmarks": [ { "Name": "Here", "At": 3 } ], "Tracks": [ { "Events": [ { "At": 3, "GoTo": "Here" } ] } ] })");
  stage.sequence.Play(true, false);
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "end");
  EXPECT_NE(stage.world.Errors().find("jumps about at frame 3"), std::string::npos);
}

TEST(Playing, GoesBackAsOftenAsItShall) {
  Stage stage(R"({ "Duration": 0.4, "Bookmarks": [ { "Name": "Again", "At": 2 } ],
      "Tracks": [ )" +
              Calls({1, 2, 5}) + R"(, { "Events": [ { "At": 4, "GoTo": "Again", "Times": 2 } ] } ] })");
  for (int round = 0; round < 2; ++round) {
    stage.sequence.Play(true, false);
    stage.world.Run(2);
    EXPECT_EQ(stage.Heard(), "1 2 2 2 5 end");
  }
}

TEST(Playing, LoopsBetweenBookmarksUntilItIsPlayedElsewhere) {
  Stage stage(
      R"({ "Duration": 1, "Bookmarks": [ { "Name": "Show" }, { "At": 2 }, { "At": 5, "Type": "Loop" }, { "Name": "Hide", "At": 6 }, { "At": 7, "Type": "Stop" } ],
      "Tracks": [ )" +
      Calls({0, 3, 6}) + "] }");
  stage.sequence.Play("Show", false);
  stage.sequence.CustomUpdate(0.35);
  stage.sequence.CustomUpdate(0);  // frames 0 to 10: twice through 2 to 5, with the rest of the step in the third round
  EXPECT_EQ(stage.Heard(), "0 3 3 3");
  stage.sequence.Play("Hide", false);
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "6 end");
}

TEST(Playing, LeavesItToListenersWhatComesNext) {
  for (bool steps : {false, true}) {  // at once, as screens do for their first picture
    SCOPED_TRACE(steps);
    Stage stage(R"({ "Duration": 0.2, "Bookmarks": [ { "Name": "Second", "At": 3 } ], "Tracks": [ )" + Calls({1, 4}) +
                "] }");
    bool again = true;
    stage.sequence.e_OnEndDelegate.Add({&stage.dummy, [&](PloverSequence& s) {
                                          if (!std::exchange(again, false)) return;
                                          s.Play("Second", false);
                                          if (steps) s.CustomUpdate(0.01);
                                        }});
    stage.sequence.Play(true, false);
    stage.world.Run(1);
    EXPECT_EQ(stage.Heard(), "1 4 end 4 end");  // from the bookmark, not from the start
  }
}

TEST(Playing, ObeysItsOwnEvents) {
  struct {
    const char* name;
    void (*act)(PloverSequence&);
    const char* heard;  // in the step that reaches 3 frames beyond the event
    const char* later;
  } cases[] = {
      {"two jumps",
       [](PloverSequence& s) {
         s.JumpToFrame(30);
         s.JumpToFrame(20);
       },
       "20 21 23", "26 end"},
      {"stopped and played",
       [](PloverSequence& s) {
         s.Stop();
         s.Play("Second", false);
       },
       "end 20", "21 23 26 end"},
      {"with a delay", [](PloverSequence& s) { s.Play("Second", false, {}, 0.5); }, "", "20 21 23 26 end"},
      {"instantly", [](PloverSequence& s) { s.Play("Second", true); }, "20 21 23 26 end", ""},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.name);
    Stage stage(R"({ "Duration": 1.2, "Bookmarks": [ { "Name": "Second", "At": 20 }, { "At": 27, "Type": "Stop" } ],
        "Tracks": [ { "Member": "Dummy.Burst", "Events": [ { "At": 5 } ] }, )" +
                Calls({6, 20, 21, 23, 26, 30}) + "] }");
    stage.dummy.onBurst = [&] {
      stage.Heard();
      c.act(stage.sequence);
    };
    stage.sequence.Play(true, false);
    stage.sequence.CustomUpdate(8.5 / 30);
    stage.sequence.CustomUpdate(0);
    EXPECT_EQ(stage.Heard(), c.heard);
    stage.world.Run(2);
    EXPECT_EQ(stage.Heard(), c.later);
  }
}

TEST(Playing, NeverLeavesItsTimeline) {
  Stage stage(
      R"({ "Duration": 0.5, "Tracks": [ { "Member": "Dummy.Level", "Events": [ { "For": 15, "From": 0, "To": 15 } ] } ] })");
  stage.sequence.Play(true, false);
  stage.world.Run(0.3);
  stage.sequence.SetTimeScale(-1);
  stage.world.Run(1);
  EXPECT_EQ(stage.sequence.CurrentTime(), 0);
  EXPECT_EQ(stage.dummy.level, 0);
  stage.sequence.SetTimeScale(1);
  stage.sequence.JumpToTime(-5);
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "end");
  EXPECT_EQ(stage.world.Errors(), "");
}

TEST(Playing, SurvivesAnErrorInACall) {
  Stage stage(R"({ "Duration": 0.2, "Tracks": [ { "Member": "Dummy.Burst", "Events": [ { "At": 1 } ] } ] })");
  stage.dummy.onBurst = [] { throw std::runtime_error("dud"); };
  stage.sequence.Play(true, false);
  stage.sequence.CustomUpdate(0.1);
  EXPECT_THROW(stage.sequence.CustomUpdate(0.1), std::runtime_error);
  stage.dummy.onBurst = nullptr;
  stage.sequence.Play(true, true);
  EXPECT_EQ(stage.Heard(), "burst burst end");
}

TEST(Playing, AppliesValuesBeforeABarrier) {
  Stage stage(R"({ "Duration": 0.2, "Tracks": [
      { "Member": "Dummy.Burst", "Events": [ { "At": 2, "Barrier": true } ] },
      { "Member": "Dummy.Level", "Events": [ { "For": 4, "From": 0, "To": 4 } ] } ] })");
  float levelAtBurst = 0;
  stage.dummy.onBurst = [&] { levelAtBurst = stage.dummy.level; };
  stage.sequence.Play(true, false);
  stage.sequence.CustomUpdate(2.5 / 30);
  stage.sequence.CustomUpdate(0);
  EXPECT_EQ(levelAtBurst, 2);
  EXPECT_FLOAT_EQ(stage.dummy.level, 2.5f);
}

TEST(Playing, ShowsItsBeginningInTheNextPictureAlsoWhenItsStepHasPassed) {
  Stage stage(R"({ "PlayOnEnable": true, "Tracks": [ )" + Calls({0, 1}) +
              R"(, { "Member": "Dummy.Level", "Events": [ { "For": 30, "From": 5, "To": 6 } ] } ] })");
  stage.object.SetActive(false);
  stage.Heard();
  stage.world->AddStep(engine::World::Step::Clips, [&] {  // after all frame ticks
    if (stage.object.Active()) return;
    stage.object.SetActive(true);
    stage.dummy.SetLevel(1);  // whoever switches it on may go on with setting it up
  });
  stage.world.Frames(1);
  EXPECT_EQ(stage.dummy.level, 5);
  EXPECT_EQ(stage.Heard(), "0");
  stage.world.Frames(3);
  EXPECT_EQ(stage.Heard(), "1");
}

TEST(Playing, BeginsWithinAFrameWhatBeginningsStartButNotForEver) {
  Stage stage(R"({ "Tracks": [ { "Member": "Dummy.Burst", "Events": [ {} ] } ] })");
  engine::SceneObject& other = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("stage"));
  Dummy& second = *other.Get<Dummy>();
  auto handOn = [](PloverSequence& from, PloverSequence& to) {
    from.Stop();
    to.Play(true, false);
  };
  stage.dummy.onBurst = [&] { handOn(stage.sequence, *other.Get<PloverSequence>()); };
  second.onBurst = [&] { handOn(*other.Get<PloverSequence>(), stage.sequence); };
  stage.world->AddStep(engine::World::Step::Clips, [&] {
    if (second.heard.empty()) stage.sequence.Play(true, false);
  });
  stage.world.Frames(1);
  EXPECT_EQ(stage.Heard(), "burst end");
  EXPECT_EQ(second.heard, "burst");
}

TEST(Playing, NeedsItsObject) {
  Stage stage(R"({ "PlayOnEnable": true, "Duration": 0.2, "Tracks": [ )" + Calls({1}) + "] }");
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "1 end");
  stage.object.SetActive(false);
  stage.sequence.Play(true, false);
  EXPECT_FALSE(stage.sequence.Playing());
  stage.object.SetActive(true);
  stage.world.Frames(1);
  stage.object.SetActive(false);
  EXPECT_EQ(stage.Heard(), "end");
  stage.sequence.SetPlayOnEnable(false);
  stage.sequence.Play(true, false,
                      PloverSequencePlayFlags::kPlayIfDisabled | PloverSequencePlayFlags::kPersistOnDisable);
  stage.object.SetActive(true);
  stage.object.SetActive(false);
  EXPECT_TRUE(stage.sequence.Playing());

  engine::SceneObject& asleep = *new engine::SceneObject("asleep");
  asleep.SetActive(false);
  asleep.SetParent(&engine::NewObject("stage"), false);
  PloverSequence& never = asleep.Add<PloverSequence>();
  int ends = 0;
  never.e_OnEndDelegate.Add({&stage.dummy, [&](PloverSequence&) { ++ends; }});
  never.Play(true, true);
  EXPECT_EQ(ends, 1);  // nobody waits for it in vain
  EXPECT_NE(stage.world.Errors().find("never started up"), std::string::npos);
}

TEST(Playing, EndsWhatAJumpLeavesBehind) {
  Stage stage(R"({ "Duration": 1, "Tracks": [
      { "Member": "Dummy.Level", "Events": [ { "For": 10, "From": 0, "To": 10 } ] },
      { "Member": "Dummy.Tint", "Events": [ { "For": 30, "From": "#000000", "To": "#FFFFFF" } ] } ] })");
  stage.dummy.tells = true;
  stage.sequence.Play(true, false);
  stage.sequence.CustomUpdate(4.5 / 30);
  stage.sequence.CustomUpdate(0);
  stage.sequence.JumpToFrame(15);
  stage.sequence.CustomUpdate(0);
  EXPECT_EQ(stage.Heard(), "0.000 4.500 4.000");  // as it was at the frame that was left
  EXPECT_FLOAT_EQ(stage.dummy.tint.r, 0.5f);
}

TEST(Playing, FromTheMiddleOfAnEventBringsItToItsEnd) {
  for (bool instant : {false, true}) {
    SCOPED_TRACE(instant);
    Stage stage(R"({ "Duration": 1, "Bookmarks": [ { "Name": "Middle", "At": 5 } ],
        "Tracks": [ { "Member": "Dummy.Level", "Events": [ { "For": 10, "From": 0, "To": 10 } ] } ] })");
    stage.sequence.Play("Middle", instant);
    stage.world.Run(1.2);
    EXPECT_EQ(stage.dummy.level, 10);
  }
}

TEST(Playing, MayBeStoppedByWhatAJumpEnds) {
  Stage stage(R"({ "Duration": 1, "Tracks": [
      { "Member": "Dummy.Level", "Then": "Dummy.SetShine", "Events": [ { "For": 10, "From": 0, "To": 10 } ] }, )" +
              Calls({20}) + "] }");
  stage.sequence.Play(true, false);
  stage.sequence.CustomUpdate(0.1);
  stage.dummy.onShine = [&] { stage.sequence.Stop(); };
  stage.sequence.JumpToFrame(20);
  stage.sequence.CustomUpdate(0.1);
  EXPECT_EQ(stage.Heard(), "end");
}

TEST(Playing, MissesNothingWhenWhatAJumpEndsPausesIt) {
  Stage stage(R"({ "Duration": 1, "Bookmarks": [ { "Name": "Far", "At": 20 } ], "Tracks": [
      { "Member": "Dummy.Level", "Then": "Dummy.SetShine", "Events": [ { "For": 10, "From": 0, "To": 10 } ] },
      { "Events": [ { "At": 5, "GoTo": "Far" } ] }, )" +
              Calls({20, 21}) + "] }");
  stage.sequence.Play(true, false);
  stage.sequence.CustomUpdate(8.5 / 30);  // 3 frames more than to the jump
  stage.dummy.onShine = [&] { stage.sequence.Pause(); };
  stage.sequence.CustomUpdate(0);
  stage.dummy.onShine = nullptr;
  stage.sequence.Resume();
  stage.world.Run(1);
  EXPECT_EQ(stage.Heard(), "pause 20 21 end");
}

TEST(Sequences, OfNoLengthAreRefused) {
  Stage stage(R"({ "Duration": 0 })");
  stage.sequence.Play(true, true);
  EXPECT_FALSE(stage.sequence.Playing());
  EXPECT_NE(stage.world.Errors().find("has no length"), std::string::npos);
}

TEST(Sequences, ShareTheirWarmUp) {
  Stage stage(R"({ "Name": "often" })");
  PloverSequence& often = stage.sequence;
  PloverSequence& never = engine::NewObject("never").Add<PloverSequence>();
  for (int i = 0; i < 8; ++i) engine::NewObject("more").Add<PloverSequence>();
  stage.world.Frames(1);
  auto allocated = [](PloverSequence& s, int most) { return PloverOverseer::GetAllocatedWarmupFrames(s, most); };
  stage.world.Frames(2);
  EXPECT_EQ(allocated(never, 1000), 200);  // nobody has played yet
  often.Play(true, false);
  EXPECT_EQ(allocated(never, 1000), 67);
  EXPECT_EQ(allocated(often, 1000), 200);
  EXPECT_EQ(allocated(often, 50), 50);
  for (int i = 0; i < 3; ++i) allocated(often, 1000);
  EXPECT_EQ(allocated(often, 1000), 0);  // until the next frame
  stage.world.Frames(1);
  PloverOverseer::SetMaximumSequenceWarmupFramesPerFrame(0);
  EXPECT_EQ(allocated(often, 1000), 200);
}

TEST(Sequences, MayEndTheirOwnObject) {
  Stage stage(
      R"({ "Duration": 0.2, "Tracks": [ { "Member": "Dummy.Burst", "Events": [ { "At": 1 }, { "At": 1 } ] } ] })");
  stage.dummy.onBurst = [&] { Destroy(&stage.object); };
  stage.sequence.Play(true, false);
  stage.world.Run(1);
  EXPECT_EQ(stage.world.Errors(), "");
}

}  // namespace
}  // namespace sequencing
