// The run under a player who swipes wildly, walks away in the middle of things and comes back.
#include <gtest/gtest.h>
#include <malloc.h>

#include <climits>
#include <functional>

#include "app/scripting/simulation.h"
#include "audio/audio_event_manager.h"
#include "audio/game_audio_event_manager.h"
#include "engine/geometry/random.h"
#include "engine/objects/time.h"
#include "engine/platform/desk_device.h"
#include "engine/sound/audio_source.h"
#include "runner/core/game_time.h"
#include "runner/core/rz_runner_configuration_mgr.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/hero_run.h"
#include "runner/hud/save_me_state.h"

int64_t AllocationsSoFar();

namespace game {
namespace {

// What can be under way when the player leaves.
ENUM(Happening, Portal, Fever, Snowball, Kite, Clearing, Superpower, RunSlowMotion, SlowMotion, Crash)

struct RoughRun : HeroRun {
  void Start(Happening happening) {
    const auto& worlds = run->universeData->SideWorlds;
    switch (happening) {
      case Happening::Portal:
        return run->TriggerPortal(worlds[size_t(random.Range(0, int(worlds.size())))].Get(),
                                  PortalConfigType::SideWorld, true);
      case Happening::Fever:
        return run->TriggerFever();
      case Happening::Snowball:
        return hero->StartSnowball(4);
      case Happening::Kite:
        return hero->StartKiting(2, 0);
      case Happening::Clearing:
        return run->ClearWithPower(2);
      case Happening::Superpower:
        return run->StartSuperpower();
      case Happening::RunSlowMotion:
        return GameTime::StartSlowMotion(2, 0.3f, 0.1f);
      case Happening::SlowMotion:
        return GameTimeScale::StartSlowMotion(2, 0.3f, 0.1f);
      case Happening::Crash:
        while (!hero->GameOver) {
          hero->GodMode = false;
          Hit();
        }
    }
  }
  void Swipe(int times) {
    static const char* kWays[] = {"left", "right", "up", "down"};
    for (int i = 0; i < times && Player::State() == "Runner"; ++i) {
      player.Swipe(kWays[random.Range(0, 4)]);
      Frames(random.Range(0, 12));
    }
  }
  void LoseFocus() {
    Running().SetPaused(true);
    Frames(random.Range(0, 3));
    Running().SetPaused(false);
    Frames();
  }
  // Leads on or away from whatever screen that is. Screens may still be on their way in, so no button is looked for.
  void Choose(bool away) {
    const std::string state = Player::State();
    if (state == "Runner") player.Press(engine::Key::Escape);
    if (state == "ZIZPause") States().FireAction(away ? GameAction::No : GameAction::Yes);
    if (state == "SaveMe" && away) States().FireAction(GameAction::Close);
    if (state == "SaveMe" && !away) States().FireAction(GameAction::SaveMe, ObtainmentType::Purchase);
    if (state == "GameOver") States().FireAction(away ? GameAction::Close : GameAction::Restart);
    if (state == "Home") LeaveHub();
    Frames(2);
    run = static_cast<RunnerController*>(States().StateOf<RunnerState>().sceneController.Get());
    if (run) hero = run->characterPathKinematics;
  }
  void GoHome() {
    for (int i = 0; i < 400 && Player::State() != "Home"; ++i) Choose(true);
    Frames(120);  // the music changes
  }
  engine::Random random{7};
};

// All that there is in the world, or all that sounds.
template <class T>
int Count(const std::function<bool(const T&)>& counts) {
  int count = 0;
  for (engine::SceneObject* root : engine::RootObjects())
    for (const T* part : root->GetAllBelow<T>()) count += counts(*part);
  return count;
}

// Without the device's journal, which grows until it has its full length.
int64_t MemoryInUse() {
  static_cast<engine::DeskDevice&>(engine::Device::Current()).ClearJournal();
  return int64_t(mallinfo2().uordblks);
}

TEST(RoughUse, LeavesTheMenusAsTheyWere) {
  RoughRun test;
  const int kinds = int(NamesOf(Happening()).Items().size());
  // What a first boss leaves behind stays for the next one, whenever he happens to come.
  Main::Instance().rzRunnerConfigurationMgr->RunConfig()->bossConfiguration.BossUnlockTimes = INT_MAX;
  int parts = 0;
  int64_t memory = 0;
  auto isKept = [](auto& part) { return part.Node().Name() != "AudioEvent"; };  // made when many sounds play at once
  for (int cycle = 0; cycle < 3 * kinds; ++cycle) {
    const Happening happening = Happening(cycle % kinds);
    SCOPED_TRACE(engine::NameOf(happening));
    while (Player::State() != "Runner") test.Choose(false);
    test.Swipe(test.random.Range(0, 8));
    if (Player::State() == "Runner" && !test.hero->GameOver) test.Start(happening);
    test.Swipe(test.random.Range(0, 8));
    if (test.random.Range(0, 3) == 0) test.LoseFocus();
    for (int more = test.random.Range(0, 5); more > 0; --more) test.Choose(false);
    test.GoHome();
    ASSERT_EQ(Player::State(), "Home");
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(Main::Instance().gameAudioEventManager->CurrentMusicState, MusicState::Hub);
    EXPECT_EQ(Count<engine::AudioSource>([](auto& source) { return source.IsPlaying(); }), 1);
    EXPECT_EQ(test.Errors(), "");
    if (cycle == kinds) {
      parts = Count<engine::Component>(isKept);
      memory = MemoryInUse();
    }
  }
  EXPECT_EQ(Count<engine::Component>(isKept), parts);
  EXPECT_LT(MemoryInUse() - memory, 200'000);  // a run's track takes millions
}

// Something new may need memory when it begins, and once a minute the record is saved; what lasts takes none.
TEST(RoughUse, StepsTakeNoMemory) {
  RoughRun test;
  for (Happening happening : {Happening::Portal, Happening::Snowball, Happening::Kite, Happening::Clearing,
                              Happening::Superpower, Happening::RunSlowMotion}) {
    int fewest = 300;
    for (int time = 0; time < 4; ++time) {
      test.Start(happening);
      int steps = 0;
      for (int i = 0; i < 300; ++i) {
        test.hero->GodMode = true;
        LetBotPlay();
        const int64_t before = AllocationsSoFar();
        test.Frames();
        steps += AllocationsSoFar() != before;
      }
      fewest = std::min(fewest, steps);
    }
    EXPECT_LT(fewest, 10) << engine::NameOf(happening);
    EXPECT_EQ(test.Errors(), "");
  }
}

}  // namespace
}  // namespace game
