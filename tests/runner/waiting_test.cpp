// What waits while something carries the hero goes on when all of it is over, in whatever order it comes and goes.
#include <gtest/gtest.h>

#include "runner/hero_run.h"
#include "runner/hud/save_me_state.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {
namespace {

ENUM(Doing, Superpower, Snowball, Kite, Portal, Fever, Jetbike, SaveMe)

struct BusyRun : HeroRun {
  // Starts each thing by a call on the run or the hero, so no pickup has to be met on the road
  // first. SaveMe is the exception that plays frames of its own, and these come on top of the
  // count given in the table.
  void Begin(Doing doing) {
    switch (doing) {
      case Doing::Superpower:
        return run->StartSuperpower();
      case Doing::Snowball:
        return hero->StartSnowball(3);
      case Doing::Kite:
        return hero->StartKiting(2, 0);
      case Doing::Portal:
        return run->TriggerPortal(run->universeData->AllWorlds[1].Get(), PortalConfigType::Default, true);
      case Doing::Fever:
        return run->TriggerFever();
      case Doing::Jetbike:
        return run->TryStartGadget(GadgetType::JetBike);
      case Doing::SaveMe:
        // The action belongs to the SaveMe state, so frames are played until the player is in it.
        // The limit of 600 lets a run that doesn't get there go on to the checks instead of
        // hanging.
        hero->MakeCharacterCrash(false);
        for (int i = 0; i < 600 && Player::State() != "SaveMe"; ++i) Step();
        States().FireAction(GameAction::SaveMe, ObtainmentType::Free);
    }
  }
  void Step() {
    hero->GodMode = true;
    ClearRoad();
    Frames();
  }
  bool BoostsWait() { return run->pickUpsController->BoostsPaused; }
  bool IsCarried() { return run->IsTeleporting() || run->InSuperpower || hero->InSnowball() || hero->IsKiting(); }
};

TEST(Waiting, EndsWithTheLastThatCarriesHim) {
  const struct {
    Doing first;
    int frames;  // until the second begins
    Doing second;
  } cases[] = {
      {Doing::Kite, 200, Doing::Superpower},  {Doing::Snowball, 120, Doing::Superpower},
      {Doing::Superpower, 30, Doing::Portal}, {Doing::Snowball, 60, Doing::Portal},
      {Doing::Superpower, 0, Doing::Fever},   {Doing::Fever, 24, Doing::Portal},
      {Doing::Superpower, 0, Doing::Jetbike}, {Doing::Superpower, 0, Doing::SaveMe},
      {Doing::Jetbike, 24, Doing::SaveMe},    {Doing::Superpower, 24, Doing::Jetbike},
      {Doing::SaveMe, 6, Doing::Superpower},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(testing::Message() << engine::NameOf(c.first) << ", after " << c.frames << " frames "
                                    << engine::NameOf(c.second));
    BusyRun test;
    test.Begin(c.first);
    for (int i = 0; i < c.frames; ++i) test.Step();
    test.Begin(c.second);
    // Counts the frames on which he is carried while the boosts run on. With a kite and then a
    // superpower, the end of the kite must not let the boosts go while the superpower lasts.
    int tooEarly = 0;
    for (int i = 0; i < 600; ++i) {
      test.Step();
      // The kite is ended by hand on the 61st step; the cases without one get the same call.
      if (i == 60) test.hero->StopKiting();
      tooEarly += test.IsCarried() && !test.BoostsWait();
    }
    EXPECT_EQ(tooEarly, 0);
    EXPECT_FALSE(test.IsCarried());
    EXPECT_FALSE(test.BoostsWait());
    EXPECT_TRUE(test.hero->CanMove);
    const int lane = test.hero->CurrentLane;
    // The swipe goes right from lane 0 and left from any other, so that there is a lane to change
    // to. Flags alone would not show that he obeys again.
    test.player.Swipe(lane == 0 ? "right" : "left");
    for (int i = 0; i < 20; ++i) test.Step();
    EXPECT_NE(test.hero->CurrentLane, lane);
  }
}

}  // namespace
}  // namespace game
