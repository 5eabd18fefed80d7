// The end of a run: the offer with a mission, giving up, and the result.
#include <gtest/gtest.h>

#include "app/scripting/script.h"
#include "audio/audio_mixer_extension.h"
#include "audio/game_audio_event_manager.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/objects/time.h"
#include "engine/platform/desk_device.h"
#include "engine/sound/audio_mixer.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/rewards/boxes_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/hero_run.h"
#include "runner/hud/main_mission_save_me_state.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/default_grid_configuration.h"

namespace game {
namespace {

TEST(MissionOffer, HighlightsWhatStandsBetweenBars) {
  EXPECT_EQ(HighlightMissionText("Hit |10| raccoons"), "Hit <color=#E73911>10</color> raccoons");
  EXPECT_EQ(HighlightMissionText("Run |far"), "Run <color=#E73911>far</color>");
}

TEST(MissionOffer, ShowsProgressAndWholeSeconds) {
  HeroRun game;
  MainMissionManager& missions = *Main::Instance().mainMissionManager;
  missions.mainMissionGoalsState.missionInfos = {{.id = missions.CurMissionId(), .curNum = 8, .totalNum = 10}};
  game.run->Pause();
  game.player.Open("MainMissionSaveMeState", {});
  game.Frames(28);
  EXPECT_EQ(Player::TextOf("MainMissionSaveMe/TimeTxt"), "3");
  EXPECT_EQ(Player::TextOf("MainMissionSaveMe/AmountText"), "8/10");
  EXPECT_NE(Player::TextOf("MainMissionSaveMe/MissionDesc").find("<color=#E73911>"), std::string::npos);

  auto& screen = *Player::Find("MainMissionSaveMe")->Get<MainMissionSaveMeUIController>();
  screen.ShowMission(*missions.GetMainMissionConfigById(missions.CurMissionId()), 8 + 3, 10);
  EXPECT_EQ(Player::Find("MainMissionSaveMe/FillAmount")->Get<engine::Image>()->FillAmount(), 1);
  EXPECT_TRUE(Player::Find("MainMissionSaveMe/CompleteText"));
  EXPECT_FALSE(Player::Find("MainMissionSaveMe/AmountText"));
  game.player.Tap("MainMissionSaveMe/ButtonTokens");
  EXPECT_EQ(Player::State(), "Runner");
}

TEST(GiveUp, MutesTheMusicAndResumesOrEndsTheRun) {
  HeroRun game;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  game.player.Open("GiveUp", {});
  EXPECT_TRUE(audio.MuteMusic());
  EXPECT_TRUE(game.run->Paused);
  game.player.Tap("GiveUp/ButtonNo");
  EXPECT_EQ(Player::State(), "Runner");
  EXPECT_FALSE(game.run->Paused);
  EXPECT_FALSE(audio.MuteMusic());

  game.player.Open("GiveUp", {});
  game.player.Tap("GiveUp/ButtonYes");
  EXPECT_EQ(Player::State(), "GameOver");
  EXPECT_EQ(game.Data().FinishType, "cancel");
}

TEST(GiveUp, LeavesTheMusicToThePlayerWhoHadMutedIt) {
  HeroRun game;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  audio.SetMuteMusic(true);
  game.player.Open("GiveUp", {});
  game.player.Tap("GiveUp/ButtonNo");
  EXPECT_TRUE(AudioMixerExtension::IsMuted(*audio.Mixer, "Music"));
  audio.SetMuteMusic(false);
  EXPECT_FALSE(AudioMixerExtension::IsMuted(*audio.Mixer, "Music"));
}

struct Result : HeroRun {
  Result(int raccoons, int perBox, int inBar, int held) {
    Boxes().SetRaccoonsHit(inBar);
    Main::Instance().defaultGridConfiguration->boxesManagerConfig.BoxesParametersConfig.RaccoonsPerBox = perBox;
    Boxes().AddRaccoonBox(held, "beat");
    Data().RaccoonsHit = raccoons;
    Data().Score = 6000;
    States().StateOf<RunnerState>().TryToEndGame(false);
  }
  static BoxesManager& Boxes() { return *Main::Instance().boxesManager; }
  static std::string Text(const std::string& node) { return Player::TextOf("GameOver/" + node); }
};

TEST(Result, CountsTheScoreAndThenFillsTheBar) {
  Result game(4, 3, 1, 0);
  game.Frames(10);
  EXPECT_EQ(game.Text("m_ScoreText"), "0");
  game.Frames(38);
  EXPECT_NEAR(std::stoi(game.Text("m_ScoreText").erase(1, 1)), 3000, 100);
  game.Frames(92);
  EXPECT_EQ(game.Text("m_ScoreText"), "6,000");
  EXPECT_FALSE(Player::Find("GameOver/Flyers"));
  EXPECT_EQ(game.Text("ProgressBar"), "1/3");
  game.Frames(8);
  EXPECT_TRUE(Player::Find("GameOver/Flyers"));
  game.Frames(120);
  EXPECT_EQ(game.Text("ProgressBar"), "2/3");
  game.player.Tap("GameOver/GuideButtonClose");
  EXPECT_EQ(Main::Instance().RZGameMgr->CurrentRunnerType, RunnerType::None);
}

TEST(Result, OfALostLevelLiesBeforeThePictureOfItsEnd) {
  for (bool won : {false, true}) {
    HeroRun game;
    GameLevelManager& levels = *Main::Instance().gameLevelManager;
    levels.SetCurrLevelInfo(*levels.GetLevelInfo(1));
    Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Level;
    game.run->runnerUiController->CaptureCamera();
    levels.IsVectory = won;
    game.States().StateOf<RunnerState>().TryToEndGame(false);
    ASSERT_EQ(Player::State(), "GameLevelEnd");
    const engine::SceneObject& scene = game.States().CurrentState->sceneController->Node();
    EXPECT_EQ(scene.Find("img_Bg")->ActiveSelf(), !won);
    EXPECT_EQ(scene.Find("DefaultGameOverBackground")->ActiveSelf(), won);
  }
}

TEST(Result, AVideoCreditsTheGoldOnceMore) {
  HeroRun game;
  game.hero->BossQTETime = true;  // he stands until the first video is ready
  game.Frames(600);
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const int before = items.GetCurrency(ItemType::Gold);
  game.Data().GoldBarsCollected = 12345;
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  game.Frames(60);
  EXPECT_EQ(Player::TextOf("GameOver/GetGoldText"), "12,345");
  EXPECT_EQ(Player::TextOf("TopPanel/Gold/Amount"), std::to_string(before));
  game.Frames(60);
  EXPECT_EQ(Player::TextOf("TopPanel/Gold/Amount"), std::to_string(before + 12345));
  for (auto [answer, gold] : {std::pair{"Decline", 12345}, {"Accept", 24690}}) {
    game.player.Tap("GameOver/VideoButton");
    game.Frames(5);
    game.player.Tap(std::string("DeviceSheet/") + answer);
    game.Frames(20);
    EXPECT_EQ(items.GetCurrency(ItemType::Gold) - before, gold);
  }
  EXPECT_EQ(Player::State(), "Home");
  game.Kill();
  game.EnterHub();
  EXPECT_EQ(Main::Instance().rzItemMgr->GetCurrency(ItemType::Gold) - before, 24690);
}

// The player has taken the offer of a video, and the device side says nothing.
struct SaveMeVideo : HeroRun {
  SaveMeVideo() {
    hero->BossQTETime = true;  // he stands until the first video is ready
    Frames(600);
    Data().CrashEnded = true;
    Frames(30);
    Script::Desk().AnswerNext("showRewardAd", {});
    player.Tap("SaveMe/ButtonFree");
    EXPECT_EQ(engine::Time::Scale(), 0);
  }
};

TEST(SaveMeVideo, SilenceLeavesTheOfferAndLetsTheTimeRunAgain) {
  SaveMeVideo game;
  game.Frames(630);
  EXPECT_EQ(engine::Time::Scale(), 1);
  EXPECT_EQ(Player::State(), "SaveMe");
}

TEST(SaveMeVideo, LeavingTheOfferDuringTheSilenceLetsTheTimeRunAtOnce) {
  SaveMeVideo game;
  game.Frames(40);  // Back isn't taken at once
  game.States().FireAction(GameAction::BackButton);
  EXPECT_EQ(Player::State(), "GameOver");
  EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST(Result, TurnsRaccoonsIntoBoxes) {
  struct {
    int raccoons, perBox, inBar, held, boxes, left;
  } cases[] = {{5, 2, 1, 0, 3, 0}, {5, 2, 1, 3, 4, 0}, {5, 12, 3, 0, 0, 8}, {5, 0, 1, 0, 0, 1}};
  for (auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    Result game(c.raccoons, c.perBox, c.inBar, c.held);
    game.Frames(360);
    EXPECT_EQ(game.Boxes().GetBoxAmountByType(BoxType::Raccoon), c.boxes);
    EXPECT_EQ(game.Boxes().CurRaccoonsHit, c.left);
    EXPECT_EQ(game.Errors().empty(), c.perBox > 0);
  }
}

TEST(Result, FillsOneBoxInTheGuideWhateverTheBarHeld) {
  HeroRun game;
  NetMgr::Instance().m_body->finishGuideStep = GuideStep::FirstRaccoon;
  BoxesManager& boxes = Result::Boxes();
  boxes.SetRaccoonsHit(1);  // as at each start before his first box
  game.States().StateOf<RunnerState>().TryToEndGame(false);
  EXPECT_EQ(boxes.GetBoxAmountByType(BoxType::Raccoon), 1);
}

}  // namespace
}  // namespace game
