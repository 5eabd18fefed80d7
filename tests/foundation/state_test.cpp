#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "foundation/state/dialog_state_manager.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

ENUM(Key, Go, Fail, Again);

struct Room;
using RoomMachine = StateMachine<Room, Key>;

// Writes down what happens to it: "home exit>run 5".
struct Room : RoomMachine::State, IDialogState {
  Room(RoomMachine& manager, std::string n, std::vector<std::string>& l) : State(manager), name(std::move(n)), log(l) {}
  const std::string& Name() const override { return name; }
  void Write(const char* what, Room* other, const Value& data) {
    log.push_back(name + " " + what + (other ? other->name : "-") + " " + data.ToText());
  }
  Room* OnPreEnter(Room* from, const Value& data) override {
    Write("preenter<", from, data);
    return reroute ? reroute : this;
  }
  void OnPreExit(Room* to, const Value& data) override { Write("preexit>", to, data); }
  void OnExit(Room* to, const Value& data) override { Write("exit>", to, data); }
  void OnEnter(Room* from, const Value& data) override { Write("enter<", from, data); }
  void OnAction(Key key, const Value&) override {
    log.push_back(name + " " + NameOf(key));
    if (key == Key::Go) ChangeState(target);
    if (key == Key::Fail) throw std::runtime_error("broken handler");
    if (key == Key::Again) stateManager->FireAction(Key::Again);
  }
  void OnUpdate() override {
    State::OnUpdate();
    if (update) update();
  }
  bool CanOpen() override { return canOpen; }
  bool AutoClear() override { return true; }
  bool BlockOtherDialogs(IDialogState*) override { return blocks; }

  std::string name;
  std::vector<std::string>& log;
  Room *reroute = nullptr, *target = nullptr;
  std::function<void()> update;
  bool canOpen = true, blocks = false;
};

struct PlainMachine : RoomMachine {
  void ToNullState() override {}
};

struct GameMachine : GameStateManager<Room, Key> {
  bool CanLoadLevel() override { return loads; }
  std::string LoadLevelName() override { return "scenes/none"; }
  Pair<Room*, Value> GetEntryStateAndData() override { return {entry, 1}; }
  bool OnBackPress() override { return false; }
  void ToNullState() override {}
  Room* entry = nullptr;
  bool loads = false;
};

struct Dialogs : DialogStateManager<Room, Key> {
  bool OnBackPress() override { return false; }
};

struct StateTest : ::testing::Test {
  TestWorld world;
  std::vector<std::string> log;
  PlainMachine plain;
  GameMachine game;
  Room home{game, "home", log}, run{game, "run", log}, shop{game, "shop", log};
  std::vector<std::string> Log() { return std::exchange(log, {}); }
  void NextFrame() {
    StateManager::AfterUpdate();
    game.Tick();
  }
};

TEST_F(StateTest, AChangeRunsInFixedSteps) {
  Room a{plain, "a", log}, b{plain, "b", log};
  auto raise = [&](const char* name) {
    return [this, name](Room* other, const Value&) {
      log.push_back(std::string(name) + " " + (other ? other->name : "-"));
    };
  };
  plain.OnStatePreExit.Add(&plain, raise("event preexit"));
  plain.OnStatePreEnter.Add(&plain, raise("event preenter"));
  plain.OnStateExit.Add(&plain, raise("event exit"));
  plain.OnStateEnter.Add(&plain, raise("event enter"));
  plain.ChangeState(&a);
  Log();
  EXPECT_TRUE(plain.ChangeState(&b, 5));
  EXPECT_THAT(Log(), ElementsAre("a preexit>b 5", "event preexit b", "b preenter<a 5", "event preenter a", "a exit>b 5",
                                 "event exit b", "b enter<a 5", "event enter a"));
  EXPECT_TRUE(plain.ChangeState(&b)) << "it is there already";
  EXPECT_THAT(Log(), IsEmpty());
  plain.ForceStateReload = true;
  plain.ChangeState(&b);
  EXPECT_EQ(Log().size(), 8);
  EXPECT_FALSE(plain.ForceStateReload);
  plain.ChangeState(nullptr);
  EXPECT_THAT(Log(), ElementsAre("b preexit>- ", "event preexit -", "b exit>- ", "event exit -"));
  EXPECT_FALSE(plain.IsActive());
}

TEST_F(StateTest, AStateCanSendOnToAnother) {
  Room a{plain, "a", log}, b{plain, "b", log}, c{plain, "c", log};
  b.reroute = &c;
  plain.ChangeState(&a);
  plain.ChangeState(&b);
  EXPECT_EQ(plain.CurrentState, &c);
  EXPECT_EQ(plain.PreviousState, &a);
}

TEST_F(StateTest, OneActionAFrameAndNoneDuringAChange) {
  game.ChangeState(&home);
  EXPECT_FALSE(game.FireAction(Key::Again)) << "the change's own frame";
  NextFrame();
  home.target = &run;
  EXPECT_TRUE(game.FireAction(Key::Go, "gift"));
  EXPECT_EQ(log.back(), "run enter<home gift") << "the action's data goes on";
  EXPECT_FALSE(game.FireAction(Key::Go));
  NextFrame();
  StateManager::SetActionAndUpdateBlocked(true);
  EXPECT_FALSE(game.FireAction(Key::Go));
  *StateManager::IsActionBlocked = false;
  EXPECT_FALSE(StateManager::IsActionAndUpdateBlocked());
  EXPECT_FALSE(game.FireAction(Key::Go));
}

TEST_F(StateTest, ABrokenHandlerLocksNothing) {
  game.ChangeState(&home);
  NextFrame();
  EXPECT_THROW(game.FireAction(Key::Fail, 1), std::runtime_error);
  EXPECT_THROW(game.FireAction(Key::Again), ArgumentError) << "an action fired within an action";
  home.target = &run;
  EXPECT_TRUE(game.FireAction(Key::Go));
  EXPECT_EQ(log.back(), "run enter<home ");
}

TEST_F(StateTest, AChangeMayWaitForAScene) {
  game.ChangeState(&home);
  NextFrame();
  game.loads = true;
  EXPECT_TRUE(game.ChangeState(&run));
  EXPECT_EQ(game.CurrentState, &home);
  EXPECT_EQ(game.InclusiveCurrentState, &run);
  NextFrame();
  EXPECT_FALSE(game.FireAction(Key::Go)) << "still changing";
  EXPECT_FALSE(game.ChangeState(&shop));
  game.OnLevelWasLoaded(0);
  EXPECT_EQ(game.CurrentState, &run);
}

TEST_F(StateTest, ARefusedChangeIsTriedAgain) {
  game.ChangeState(&home);
  EXPECT_TRUE(home.EnqueueStateChange(&run, 3));
  EXPECT_FALSE(home.EnqueueStateChange(&shop));
  EXPECT_EQ(game.CurrentState, &home);
  NextFrame();
  EXPECT_EQ(game.CurrentState, &run);
  EXPECT_EQ(log.back(), "run enter<home 3");
}

TEST_F(StateTest, StatesOpenByThemselvesOneAFrame) {
  game.ChangeState(&home);
  std::string checked;
  home.update = [&] {
    game.TryToAutoOpen([&] {
      for (int i = 0; i < 9; ++i) game.TryToAutoOpen([] { return false; });
      checked += 'a';
      return false;
    });
    game.TryToAutoOpen([&] {
      checked += 'b';
      return game.CheckAndOpenState(&shop, 9);
    });
    game.TryToAutoOpen([&] {
      checked += 'c';
      return false;
    });
  };
  NextFrame();
  EXPECT_EQ(checked, "ab");
  EXPECT_EQ(log.back(), "shop enter<home 9");
  NextFrame();
  run.canOpen = false;
  std::vector<IAutoOpenState*> waiting{&run, &home};
  EXPECT_TRUE(game.CheckAndOpenStates(waiting));
  EXPECT_THAT(waiting, ElementsAre(&run));
  EXPECT_FALSE(game.OnActionExecuting);
}

TEST_F(StateTest, PreparesTheEntryStateWithoutEnteringIt) {
  EXPECT_THROW(game.Init(), ArgumentError);
  game.entry = &home;
  game.Init();
  EXPECT_THAT(log, ElementsAre("home preenter<- 1"));
  EXPECT_FALSE(game.IsActive());
}

TEST_F(StateTest, ADialogGoesWithItsGameState) {
  Dialogs dialogs;
  Room gift{dialogs, "gift", log}, news{dialogs, "news", log};
  game.dialogStateManager = &dialogs;
  game.ChangeState(&home);
  NextFrame();
  EXPECT_TRUE(dialogs.CloseCurrentDialogIfPresent());
  EXPECT_TRUE(dialogs.OpenDialog(&gift));
  gift.blocks = true;
  EXPECT_FALSE(dialogs.OpenDialog(&news));
  EXPECT_FALSE(game.CheckAndOpenState(&shop, {}));
  dialogs.CloseDialogOnMainStateExit(7);
  Log();
  game.ChangeState(&run);
  EXPECT_THAT(Log(), ElementsAre("home preexit>run ", "run preenter<home ", "gift preexit>- 7", "gift exit>- 7",
                                 "home exit>run ", "run enter<home "));
  EXPECT_FALSE(dialogs.IsActive());
}

}  // namespace
}  // namespace game
