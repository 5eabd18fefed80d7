// What is heard in the menus that open over the hub.
#include <set>

#include "runner/core/runner_state.h"
#include "shell/states/game_states.h"
#include "town_game.h"

namespace game {
namespace {

using enum GameStates;

bool IsHubHeard() {
  return std::ranges::any_of(Main::Instance().gameAudioEventManager->MusicController->Tracks, [](auto& track) {
    return track->IsPlaying() && track->ClipDataMain()->Clip()->Path() == "music/menu";
  });
}

TEST(MenuMusic, GivesWayToAllOther) {
  struct {
    const char* why;
    std::vector<GameStates> way;  // from the hub
    const char* music;
  } cases[] = {{"a menu", {GameLevel}, "music/screens "},
               {"a card", {PlayerInfo}, "music/screens "},
               {"a menu over another one", {BountyBoxes, RZShopState}, "music/screens "},
               {"a menu in place of another one", {RZShopState, SkinState}, "music/screens "},
               {"back in the hub", {MainMissionState, Home}, "music/menu "},
               {"the town keeps the hub's", {BuilderState}, "music/menu "},
               {"also below a card", {BuilderState, SignIn}, "music/menu "}};
  for (auto& c : cases) {
    SCOPED_TRACE(c.why);
    TownGame game;
    for (const GameStates state : c.way) {
      game.States().ChangeState(state);
      game.Frames(3);
    }
    EXPECT_EQ(game.Music(), c.music);
  }
}

TEST(MenuMusic, GoesOnFromMenuToMenu) {
  TownGame game;
  game.States().ChangeState(RZShopState);
  game.Music();
  const AudioEvent& piece = *Main::Instance().gameAudioEventManager->MusicController->Tracks[0];
  const float before = piece.GetSourceTime();
  game.States().ChangeState(SkinState);
  game.Frames(30);
  EXPECT_NEAR(piece.GetSourceTime(), before + 0.5f, 0.05f);
}

TEST(HubMusic, BeginsWithAnyOfItsThreeParts) {
  TownGame game;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  std::set<int> parts;
  for (int i = 0; i < 20; ++i) {
    audio.SetMusicState(MusicState::StopAll);
    game.Frames(40);
    audio.SetMusicState(MusicState::Hub);
    const AudioEvent& hub = *audio.MusicController->Tracks[size_t(audio.ActiveMusicTrack)];
    parts.insert(int(3 * hub.GetSourceTime() / hub.GetSourceLength() + 0.01f));
  }
  EXPECT_EQ(parts, std::set({0, 1, 2}));
}

TEST(MenuMusic, LetsTheHubsPieceGoOnAfterAGlance) {
  TownGame game;
  game.Music();
  const GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  const AudioEvent& hub = *audio.MusicController->Tracks[size_t(audio.ActiveMusicTrack)];
  const float before = hub.GetSourceTime();
  game.States().ChangeState(RZShopState);
  game.Frames(6);
  game.States().ChangeState(Home);
  game.Frames(6);
  EXPECT_NEAR(hub.GetSourceTime(), before + 0.2f, 0.05f);
}

TEST(MenuMusic, LeadsToARunWithoutTheHubs) {
  TownGame game;
  game.States().ChangeState(SpecialEventState);
  game.Seconds(0.6);
  game.player.Tap("Card[1]/GoBtn");
  EXPECT_FALSE(IsHubHeard());
}

TEST(MenuMusic, IsHeardAsSoonAsAnEventIsGivenUp) {
  TownGame game;
  game.States().ChangeState(SpecialEventState);
  game.Seconds(0.6);
  game.player.Tap("Card[1]/GoBtn");
  game.PassThroughHub();
  EXPECT_EQ(game.Music(), "music/run ");
  game.States().StateOf<RunnerState>().TryToEndGame(true);
  EXPECT_EQ(Player::State(), "SpecialEventState");
  EXPECT_EQ(game.Music(), "music/screens ");
}

TEST(MenuMusic, FollowsALevelThatIsLeftWithoutTheHubs) {
  TownGame game;
  game.States().ChangeState(GameLevel);
  game.player.Tap("GameLevel/Level_0_0/btn_Go");
  game.player.Tap("GameLevelEnter/btn_enter");
  game.PassThroughHub();
  game.States().StateOf<RunnerState>().TryToEndGame(true);
  game.Frames(3);
  EXPECT_EQ(Player::State(), "GameLevel");
  EXPECT_FALSE(IsHubHeard());
  EXPECT_EQ(game.Music(), "music/screens ");
}

}  // namespace
}  // namespace game
