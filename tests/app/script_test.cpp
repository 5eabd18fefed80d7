// Scripts judge the whole game, so they must fail when they should.
#include "app/scripting/script.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/storage/files.h"
#include "engine/storage/store.h"

namespace game {
namespace {

using ::testing::HasSubstr;

struct ScriptTest : ::testing::Test {
  ScriptTest() {
    if (!mkdtemp(folder.data())) throw std::runtime_error("can't make a folder for the test");
  }
  ~ScriptTest() override { std::filesystem::remove_all(folder); }

  // Why it failed, or "held". Each script has a store of its own.
  std::string Play(const std::string& text) {
    ScriptOptions options;
    options.session.store = folder + "/" + std::to_string(++played);
    options.session.draw = false;
    options.session.stepped = true;
    return Script(options).Run(text).value_or("held");
  }

  std::string folder = std::filesystem::temp_directory_path() / "rufo-script-test-XXXXXX";
  int played = 0;
};

TEST_F(ScriptTest, AnErrorFailsItInEveryRoot) {
  const std::string damaged = "set prefs all_message {broken\n";  // the login will log an error
  EXPECT_THAT(Play(damaged + "wait 1"), HasSubstr("2: wait 1\n  an error was logged"));
  EXPECT_THAT(Play(damaged + "restart\nwait 1"), HasSubstr("3: wait 1\n  an error was logged"));
  EXPECT_THAT(Play("scene scenes/gallery/skins\n" + damaged + "restart\nwait 1"), HasSubstr("is damaged"));
  EXPECT_EQ(Play("allow is damaged\n" + damaged + "restart\nwait 1\nexpect log is damaged"), "held");
}

TEST_F(ScriptTest, AnErrorWhileTheSessionIsMadeFailsIt) {
  for (const char* store : {"/1/store", "/2/store"}) engine::WriteFileSafely(folder + store, "no store");
  EXPECT_THAT(Play(""), HasSubstr("an error was logged"));
  EXPECT_EQ(Play("allow something else\nallow store.damaged\nwait 0.1"), "held");
}

TEST_F(ScriptTest, ALineThatFailsSaysWhy) {
  struct {
    const char* line;
    const char* reason;
  } cases[] = {
      {"dance", "scripts know no dance"},
      {"give item 2", "expected `give item ID COUNT`"},
      {"screen wide high", "is no number"},
      {"expect not hidden Nothing", "found: it holds"},
      {"expect prefs Missing = 1", "found: no such key"},
      {"wait quit 0.1", "it never held; at the end: it runs on"},
      {"action Dance", "there is no action Dance"},
      {"action Go", "the action was refused"},  // while the splash shows
  };
  for (auto& c : cases) EXPECT_THAT(Play(c.line), HasSubstr(c.reason)) << c.line;
}

TEST_F(ScriptTest, PrefsKeepTheirKindOverARestart) {
  EXPECT_EQ(Play(R"(set prefs Count 3
                    set prefs Share 0.5
                    set prefs Name red fox
                    set prefs Time "12"
                    restart
                    expect prefs Count = 3
                    expect prefs Share = 0.5
                    expect prefs Name = red fox
                    expect not prefs Name = red)"),
            "held");
  const engine::Store store(folder + "/1/store");
  EXPECT_EQ(store.GetInt("Count"), 3);
  EXPECT_EQ(store.GetText("Time"), "12");
}

TEST_F(ScriptTest, APlayerWhoFinishedTheGuideStartsInTheHub) {
  EXPECT_EQ(Play(R"(finish guide
                    wait state Home 10
                    expect record isPassBaseRunnerTutorial = 1
                    action BackButton
                    wait not state Home 1
                    expect state Exit)"),
            "held");
}

}  // namespace
}  // namespace game
