// How a run is paused, offered to go on, and ended.
#include "runner/core/runner_state.h"

#include <gtest/gtest.h>

#include "audio/audio_event_music_controller.h"
#include "audio/game_audio_event_manager.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/objects/scene_object.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "foundation/events/common_events.h"
#include "progression/levels/game_level_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_entry_data.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/test_game.h"

namespace game {
namespace {

class RunGame : public TestGame {
 public:
  RunGame() {
    EnterHub().FinishMissions();
    Record().finishGuideStep = Record().doingGuideStep = GuideStep::Farewell;
  }
  LoginBody& Record() { return *NetMgr::Instance().m_body; }
  RunnerStateData& Run() { return *Main::Instance().runnerManager->runnerStateData; }
  RunnerController& Controller() {
    return *static_cast<RunnerController*>(States().StateOf<RunnerState>().sceneController.Get());
  }
  int Gold() { return Main::Instance().rzItemMgr->GetCurrency(ItemType::Gold); }

  RunGame& Go() {
    LeaveHub();
    Frames(2);
    return *this;
  }
  std::string After(GameAction action, const engine::Value& data = {}) {
    States().FireAction(action, data);
    Frames(2);
    return Player::State();
  }
  void GoOn(const RunnerEntryData& entry) {
    States().ChangeState(&States().StateOf<RunnerState>(), engine::Value::Of(entry));
    Frames(2);
  }
};

TEST(RunState, PausesOnlyWhenThePlayerMay) {
  RunGame game;
  game.Go().Frames(120);  // no pause in the first two seconds
  RZGameManager& kind = *Main::Instance().RZGameMgr;
  game.Record().finishGuideStep = GuideStep::WayToTown;
  EXPECT_EQ(game.After(GameAction::Pause), "Runner") << "the guide hasn't come to it";
  game.Record().finishGuideStep = GuideStep::FirstRepair;
  game.States().OnAppPause();
  EXPECT_EQ(Player::State(), "Runner") << "nor may the guide be left alone with a paused run";
  kind.m_RunnerSkill = true;
  EXPECT_EQ(game.After(GameAction::Pause), "Runner") << "a skill's video plays";
  kind.m_RunnerSkill = false;
  EXPECT_FALSE(game.Controller().Paused);

  EXPECT_EQ(game.After(GameAction::BackButton), "ZIZPause");
  EXPECT_TRUE(game.Controller().Paused);
  game.GoOn({.AfterGiveUp = true});
  EXPECT_FALSE(game.Controller().Paused);
  game.After(GameAction::SpecialEventGameOver);
  EXPECT_EQ(game.After(GameAction::Pause), "Runner") << "the end is shown";
}

TEST(RunState, ACrashIsOfferedByTheTableAndTheGuide) {
  struct {
    const char* why;
    int runs, guideStep;
    const char* state;
  } cases[] = {{"the first offer", 1, GuideStep::Farewell, "SaveMe"},
               {"the guide comes first", 1, GuideStep::FirstBox, "GameOver"},
               {"no offer is left", 99, GuideStep::Farewell, "GameOver"}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.why);
    RunGame game;
    game.Go();
    game.Record().doingGuideStep = c.guideStep;
    game.Run().NumberOfRunsInRunSession = c.runs;
    game.Run().CrashEnded = true;
    game.States().FireAction(GameAction::bossQteClick);  // he still taps
    game.Frames(3);
    EXPECT_EQ(Player::State(), c.state);
  }
}

TEST(RunState, EndsOnceAndGoesOnWhateverItsBoxesHold) {
  const int unknown = -1, known = 1;
  for (const std::vector<int>& boxes : {std::vector<int>{}, {unknown}, {known, unknown}}) {
    SCOPED_TRACE(boxes.size());
    RunGame game;
    game.Go();
    const int runs = game.Record().enterEndlessCount, gold = game.Gold();
    game.Run().GoldBarsCollected = 5;
    game.Run().GadgetsBox = game.Run().BossBox = boxes;
    game.States().StateOf<RunnerState>().TryToEndGame(false);
    game.States().StateOf<RunnerState>().TryToEndGame(true);
    game.Frames(2);
    EXPECT_EQ(game.Gold(), gold + 5);
    for (int frame = 0; frame < 400 && Player::State() != "GameOver"; ++frame) {
      if (Player::State() == "AlertCommonReward") game.States().FireAction(GameAction::Close);  // what a chest held
      game.Frames();
    }
    EXPECT_EQ(Player::State(), "GameOver");
    EXPECT_EQ(game.Record().enterEndlessCount, runs + 1);
  }
}

TEST(RunState, OffersGadgetsOnlySoOften) {
  RunGame game;
  game.Go();
  Main::Instance().runnerManager->getMoreGadgetsConfig.MaxShowAmountPerSession = 2;
  for (const char* state : {"GetMoreGadgets", "GetMoreGadgets", "Runner"}) {
    EXPECT_EQ(game.After(GameAction::GetMoreGadgets, GadgetType::JetBike), state);
    if (Player::State() != "Runner") game.GoOn({.AfterGetGadgets = true});
    EXPECT_FALSE(game.Controller().Paused);
  }
}

TEST(RunState, AVideoGivesTheRewardOfALevelOnceMore) {
  RunGame game;
  GameLevelData level;
  level.Id = 7;
  level.worldId = 1;
  level.stageName = "speed_16";
  level.levelLreward = {{int(ItemType::Gold), 30}};
  Main::Instance().gameLevelManager->currData = &level;
  GameLevelInfo& won = *Main::Instance().gameLevelManager->GetLevelInfo(7);
  won.IsFirst = false;
  won.missionState = 1;
  Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Level;
  game.GoOn({.FromHome = true});
  const int gold = game.Gold();
  game.After(GameAction::GameLevelVectory);
  EXPECT_EQ(game.Gold(), gold + 30);
  auto video = [&](const char* which) {
    Main::Instance().eventBus->FireEvent(CommonEvents::AD_SHOW_COMPLETE, which);
    return game.Gold() - gold;
  };
  EXPECT_EQ(video("7"), 30) << "another video";
  EXPECT_EQ(video("101"), 60);
  EXPECT_EQ(video("101"), 60);
}

TEST(RunState, CoinsInARowSoundHigherAndLouder) {
  RunGame game;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  auto hear = [&](int framesBefore, float volume, float pitch) {
    game.Frames(framesBefore);
    EXPECT_FLOAT_EQ(audio.GetCoinVolume(), volume);
    EXPECT_FLOAT_EQ(audio.GetCoinPitch(), pitch);
  };
  hear(60, 0.5f, 1);
  hear(18, 0.52f, 1.04f);
  hear(18, 0.54f, 1.08f);
  hear(36, 0.5f, 1);
}

TEST(RunState, TheMusicFollowsTheRun) {
  RunGame game;
  EXPECT_EQ(game.Music(), "music/menu ");
  game.Go();
  EXPECT_EQ(game.Music(), "music/run ");
  game.Controller().InGadgetStage = game.Run().CrashEnded = true;
  game.Frames(2);
  game.GoOn({.AfterCrash = true});
  EXPECT_EQ(game.Music(), "music/jetbike ") << "it goes on where he is saved";
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  EXPECT_EQ(game.Music(), "music/menu ") << "the result isn't looked at in silence";
}

TEST(RunState, TheOutroBeginsOnTheNextBar) {
  RunGame game;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  game.Go().Frames(30);
  const AudioEvent& music = *audio.MusicController->Tracks[size_t(audio.ActiveMusicTrack)];
  const double nextBar = AudioEvent::DspTime() - double(music.GetSourceTime()) + 4 * 60 / 140.0;
  game.Controller().characterPathKinematics->OnFxCrashStarted();
  ASSERT_EQ(audio.MusicController->Stings.size(), 1u);
  const AudioEvent& outro = *audio.MusicController->Stings[0];
  while (AudioEvent::DspTime() < nextBar - 0.05) game.Frames();
  EXPECT_TRUE(music.IsPlaying());
  EXPECT_EQ(outro.GetSourceTime(), 0);
  game.Frames(10);
  EXPECT_FALSE(music.IsPlaying());
  EXPECT_NEAR(outro.GetSourceTime(), AudioEvent::DspTime() - nextBar, 0.002);
}

TEST(RunState, MutesLastOverARestartAndAreCounted) {
  RunGame game;
  auto audio = [] { return Main::Instance().gameAudioEventManager; };
  auto volumes = [&] { return std::pair(*audio()->Mixer->Volume("Music"), *audio()->Mixer->Volume("SFX")); };
  audio()->SetMuteMusic(true);
  audio()->SetMuteSfx(true);
  audio()->SaveUserPrefs();
  game.Restart();
  game.EnterHub();
  EXPECT_EQ(volumes(), std::pair(-80.0f, -80.0f));
  audio()->SetMuteMusic(true);
  audio()->SetMuteMusic(false);
  audio()->SetMuteSfx(false);
  game.Frames(60);
  EXPECT_EQ(volumes(), std::pair(-80.0f, 0.0f));
}

TEST(RunState, EveryPieceOfMusicKnowsItsTempo) {
  RunGame game;
  const std::vector<std::string> paths = engine::Resources::List("sound_events/music");
  ASSERT_FALSE(paths.empty());
  for (const std::string& path : paths) {
    const AudioEventDataClip& piece = engine::Resources::Load<AudioEventData>(path)->AudioDefinitions.at(0);
    EXPECT_EQ(piece.BeatsPerMinute, piece.Clip()->recipe.tempo) << path;
  }
}

}  // namespace
}  // namespace game
