// The display over a run.
#include <gtest/gtest.h>

#include "characters/items/player_attribute_manager.h"
#include "data/config/run_tables.h"
#include "engine/interface/image.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/tutorial/tutorial_helper.h"
#include "runner/core/runner_events.h"
#include "runner/core/rz_game_manager.h"
#include "runner/hero_run.h"
#include "runner/hud/runner_combo_controller.h"
#include "runner/hud/runner_ui_controller.h"
#include "runner/powers/runner_skill_manager.h"
#include "shell/states/game_states.h"
#include "shell/text/image_text_controller.h"

namespace game {
namespace {

struct Display : HeroRun {
  Display() {
    hero->BossQTETime = true;  // he stands, so nothing on the road adds to what a test counts
    Main::Instance().RZGameMgr->m_RunnerSkill = false;
  }
  RunnerUIController& Hud() { return *run->runnerUiController; }
  static bool Sees(const std::string& path) { return Player::Find("Runner/" + path); }
  static std::string Text(const std::string& path) { return Player::TextOf("Runner/" + path); }
  void HitRaccoon(ClearType type, int framesAfter) {
    RunnerEvents::Instance().OnRaccoonHit(type);
    Frames(framesAfter);
  }
  void Finger(float x) {
    engine::Input::TouchMoves(0, {x, 300});
    Frames();
  }
};

TEST(RunDisplay, RefusesThePauseForTwoSeconds) {
  TestGame game;
  game.EnterHub().FinishMissions();
  game.States().FireAction(GameAction::Go);
  while (Player::State() != "Runner") game.Frames();
  for (auto [frames, state] : {std::pair{110, "Runner"}, {20, "ZIZPause"}}) {
    game.Frames(frames);
    Main::Instance().RZGameMgr->m_RunnerSkill = false;
    game.States().FireAction(GameAction::Pause);
    EXPECT_EQ(Player::State(), state);
  }
}

TEST(RunDisplay, ShowsTheBossesBarOnlyInEndlessRuns) {
  Display game;
  game.Hud().SetBossHPBarProgress(37.9f, 100);
  game.Hud().SetBossFightLeftTime(75);
  game.Hud().ShowBossHPBar("King");
  EXPECT_EQ(game.Text("lb_bossFightHealth"), "37/100");
  EXPECT_EQ(game.Text("lb_bossFightLeftTime"), "01:15");
  auto& fill = *Player::Find("Runner/pg_bossHp/Health")->Get<engine::Image>();
  EXPECT_FLOAT_EQ(fill.FillAmount(), 0.379f);
  game.Hud().SetBossHPBarProgress(0, 0);
  EXPECT_EQ(fill.FillAmount(), 0);

  game.Hud().HideBossHPBar();
  Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Level;
  game.Hud().ShowBossHPBar("King");
  EXPECT_FALSE(game.Sees("pg_bossHp"));
  Main::Instance().RZGameMgr->CurrentRunnerType = RunnerType::Endless;
}

TEST(RunDisplay, TheGuideShowsOneArrowAndLaterItsHand) {
  Display game;
  game.run->ShowGuide(GuideFun::Up, 0.5f);
  game.Frames(90);
  game.run->ShowGuide(GuideFun::Left, 0.5f);
  game.Frames(110);
  EXPECT_TRUE(game.Sees("mLeftArrow"));
  for (auto* hidden : {"mUpArrow", "mDownArrow", "mRightArrow", "CloseButton", "GuideEffectShouyindao"})
    EXPECT_FALSE(game.Sees(hidden)) << hidden;
  game.Frames(30);
  ASSERT_TRUE(game.Sees("GuideEffectShouyindao"));
  const float before = Player::Find("Runner/Finger")->LocalPosition().x;
  game.Frames(10);
  EXPECT_LT(Player::Find("Runner/Finger")->LocalPosition().x, before);
}

TEST(RunDisplay, AnnouncesEachSpeedAndShowsTheMultiplier) {
  Display game;
  for (int step = 0; step < 2; ++step) {
    EXPECT_FALSE(game.Sees("NandutishengAni"));
    game.Hud().PlayNandutishengUIEF();
    game.Frames(60);
    EXPECT_TRUE(game.Sees("NandutishengAni"));
    game.Frames(60);
  }
  const auto& multiplier = *Player::Find("Runner/Multiplier")->Get<ImageTextController>();
  const int town = Main::Instance().playerAttributeManager->ScoreAdd() / 100;
  EXPECT_EQ(multiplier.GetCurrentValue(), town);
  Main::Instance().runnerSkillManager->Choose(*SkillDataMgr::Find(2));
  game.Frames();
  EXPECT_EQ(multiplier.GetCurrentValue(), town + 1);
  game.Data().Score = 95;
  game.Data().Multiplier = 10;
  game.Hud().IncreaseMultiplier();
  EXPECT_EQ(game.Data().Score, 180);
}

TEST(Combo, ShowsForStreaksAndPowersOnly) {
  using enum ClearType;
  struct {
    std::vector<ClearType> hits;
    int framesBetween;
    const char* shown;
  } cases[] = {{{Hit}, 0, ""},
               {{Hit, Hit, Hit}, 48, "3"},
               {{Hit, Hit, Hit}, 56, ""},
               {{Shockwave, SuperjumpSmash}, 5, "2"},
               {{SuperpowerHit}, 0, "1"}};
  Display game;
  for (auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    for (size_t i = 0; i < c.hits.size(); ++i) game.HitRaccoon(c.hits[i], i + 1 < c.hits.size() ? c.framesBetween : 7);
    EXPECT_FALSE(game.Sees("ComboPanel")) << "it waits 0.15 s";
    game.Frames(6);
    EXPECT_EQ(game.Text("RaccoonImageText"), c.shown);
    game.Frames(110);
    EXPECT_EQ(game.Text("RaccoonImageText"), c.shown);
    game.Frames(25);
    EXPECT_FALSE(game.Sees("ComboPanel"));
  }
}

TEST(QuickTimeWindow, CountsEachTurnOfASwipeAndPaysRaccoonsAtTheEnd) {
  Display game;
  const QTEData window{.Qtetype = BossQTEType::slide,
                       .QteTime = 1,
                       .QteRefreshTime = 1,
                       .QteGoldRewardPerSlice = 1.5f,
                       .BasicGoldReward = 5};
  const int before = game.Data().RaccoonsHit;
  MainMissionManager& missions = *Main::Instance().mainMissionManager;
  missions.SkipMissions(14);  // the next one is about raccoons
  game.Hud().InitBossFightQteSlider(window);
  EXPECT_TRUE(game.Sees("QteSliceTutorialObject"));
  engine::Input::TouchBegins(0, {200, 300});
  game.Frames();
  for (float x : {215.0f, 220.0f, 260.0f, 250.0f}) game.Finger(x);  // too short; one; goes on; too short a turn
  EXPECT_EQ(game.Text("BossFightQTESliceText"), "1");
  EXPECT_FALSE(game.Sees("QteSliceTutorialObject"));
  for (float x : {240.0f, 260.0f, 240.0f, 260.0f, 240.0f, 260.0f}) game.Finger(x);
  engine::Input::TouchEnds(0, {260, 300});
  game.Frames(15);
  EXPECT_EQ(game.Text("BossFightQTESliceText"), "7");
  game.Frames(40);
  EXPECT_EQ(game.Data().RaccoonsHit - before, 15);
  EXPECT_EQ(missions.GetFillAmount(15), 15);
  EXPECT_FALSE(game.Sees("BossFightQTESlice"));

  game.Hud().InitBossFightQteSlider(window);
  EXPECT_FALSE(game.Sees("QteSliceTutorialObject")) << "only the first window ever begins with it";
}

TEST(QuickTimeWindow, CountsStrokesOfTheHeldMouseClicksAndKeys) {
  using engine::Input;
  Display game;
  game.Hud().InitBossFightQteSlider({.Qtetype = BossQTEType::slide, .QteTime = 2, .QteRefreshTime = 1});
  const auto expect = [&](const char* count) {
    game.Frames();
    EXPECT_EQ(game.Text("BossFightQTESliceText"), count);
  };
  Input::MouseMoves({200, 300});
  for (bool down : {true, false}) Input::MouseButton(0, down);
  game.Frames();
  expect("1");
  Input::MouseButton(0, true);
  game.Frames();
  for (float x : {260.0f, 200.0f, 260.0f}) {
    Input::MouseMoves({x, 300});
    game.Frames();
  }
  Input::MouseButton(0, false);
  game.Frames();
  expect("4");
  for (engine::Key key : {engine::Key::Left, engine::Key::D}) Input::KeyChanges(key, true);
  game.Frames();
  expect("6");
}

TEST(QuickTimeWindow, PaysGoldForEachKeyAndEachOfAtMostFiveFingersAndStandsInAPause) {
  Display game;
  const int before = game.Data().GoldBarsCollected;
  MainMissionManager& missions = *Main::Instance().mainMissionManager;
  missions.SkipMissions(22);  // the next one is about gold
  game.Hud().InitBossFightQteSlider({.Qtetype = BossQTEType::hit, .QteTime = 1, .QteGoldRewardPerSlice = 2});
  for (int finger = 0; finger < 6; ++finger) engine::Input::TouchBegins(finger, {100 + 20 * float(finger), 300});
  game.Frames(4);
  EXPECT_EQ(game.Data().GoldBarsCollected - before, 10);
  EXPECT_EQ(game.Text("BossFightQTESliceText"), "5");
  EXPECT_TRUE(game.Sees("tap_coin[5]"));
  for (int finger = 0; finger < 6; ++finger) engine::Input::TouchEnds(finger, {100, 300});
  engine::Input::KeyChanges(engine::Key::Left, true);
  game.Frames();
  EXPECT_EQ(game.Data().GoldBarsCollected - before, 12);
  EXPECT_EQ(missions.GetFillAmount(23), 12);
  game.run->Pause();
  game.Frames(90);
  EXPECT_TRUE(game.Sees("BossFightQTEClickSlider"));
  game.run->Resume(1);
  game.Frames(60);
  EXPECT_FALSE(game.Sees("BossFightQTEClickSlider"));
}

TEST(QuickTimeArrow, PointsTheWayOfItsSwipe) {
  Display game;
  const std::pair<SwipeDirection, engine::Vec3> cases[] = {{SwipeDirection::Up, {0, 1, 0}},
                                                           {SwipeDirection::Down, {0, -1, 0}},
                                                           {SwipeDirection::Left, {-1, 0, 0}},
                                                           {SwipeDirection::Right, {1, 0, 0}}};
  for (auto& [direction, way] : cases) {
    game.Hud().ShowQteAtkHUD(direction);
    const engine::Vec3 tip = Player::Find("Runner/QTEATTACKCtrl")->LocalRotation() * engine::Vec3(-1, 0, 0);
    EXPECT_GT(glm::dot(tip, way), 0.99f) << engine::NameOf(direction);
  }
}

TEST(TutorialHand, ComesAndGoesByItsTimersAndWithItsScreen) {
  TestGame game;
  game.EnterHub();
  auto shown = [] { return Player::Find("tutorial_hand/RenderersRoot") != nullptr; };
  TutorialHelper::ShowForDuration(0.5f);
  game.Frames(25);
  EXPECT_TRUE(shown());
  game.Frames(10);
  EXPECT_FALSE(shown());

  engine::Object owner;
  int shows = 0;
  for (bool popup : {false, true}) {
    TutorialHelper::ShowWithDelay(0.5f, GameStates::Home, {&owner, [&] { ++shows; }});
    if (popup) game.player.Open("Exit", {});
    game.Frames(40);
    EXPECT_EQ(shown(), !popup);
    TutorialHelper::Hide();
  }
  EXPECT_EQ(shows, 1);
  TutorialHelper::ShowWithDelay(0.5f);
  TutorialHelper::SetDisabled(true);
  game.Frames(40);
  EXPECT_FALSE(shown());
}

}  // namespace
}  // namespace game
