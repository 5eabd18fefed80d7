// What is heard in the menus that open over the hub.
#include "runner/core/runner_state.h"
#include "shell/states/game_states.h"
#include "town_game.h"

namespace game {
namespace {

using enum GameStates;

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

}  // namespace
}  // namespace game
