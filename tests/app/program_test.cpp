// The program itself, as somebody meets it on a command line: what it says, and its exit code.
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <filesystem>

#include "engine/storage/files.h"
#include "engine/storage/folder_lock.h"
#include "engine/storage/store.h"
#include "engine/storage/temporary_folder.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using ::testing::HasSubstr;

struct Program : ::testing::Test {
  struct Outcome {
    int code;
    std::string said;
  };
  // A shell line in the test's folder, in which $rufo is the program.
  Outcome Shell(const std::string& line) {
    const int status =
        std::system(("cd " + folder.Path() + "; rufo=" + program + "; (" + line + ") >said 2>&1").c_str());
    return {WEXITSTATUS(status), engine::ReadFile(folder.Path() + "/said").value_or("")};
  }
  // Starts the game, and sends it the signal as soon as the shell's condition holds. The second driver is never used;
  // but a newer SDL shows no message boxes where "offscreen" is the only one.
  Outcome PlayUntil(const std::string& condition, const std::string& signal) {
    return Shell(
        "SDL_VIDEODRIVER=offscreen,wayland SDL_AUDIODRIVER=dummy $rufo --store store & game=$!;"
        "for try in $(seq 600); do " +
        condition +
        " && break; sleep 0.2; done;"
        "kill -" +
        signal + " $game; wait $game");
  }
  // The program reads the content beside it, so a copy of the program can be given other content.
  void CopyProgram() {
    fs::copy_file(program, folder.Path() + "/rufo");
    program = folder.Path() + "/rufo";
  }
  void CopyContent() {
    fs::copy(engine::ContentBesideProgram(), folder.Path() + "/content", fs::copy_options::recursive);
  }

  engine::TemporaryFolder folder;
  std::string program = fs::path(engine::ContentBesideProgram()).parent_path() / "rufo";
};

TEST_F(Program, AnswersItsWords) {
  struct {
    const char* words;
    int code;
    const char* says;
  } cases[] = {
      {"--help", 0, "usage: play"},
      {"--version", 0, "Rufo Run 1."},
      {"--fast", 2, "There is no option --fast.\nusage:"},
      {"fly", 2, "There is no command fly."},
      {"script", 2, "script needs a file."},
      {"script a.txt --fps abc", 2, "--fps needs a number"},
      {"script a.txt --pictures", 2, "--pictures needs a folder."},
      {"simulate --runs 0", 2, "--runs needs a number from 1."},
      {"simulate --world 99", 2, "--world needs a number from 0 to "},
      {"simulate --blocks nosuch", 2, "no block has nosuch in its path"},
      {"--open Nowhere", 2, "--open needs the name of a game state"},
      {"", 1, "There is no display"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.words);
    const Outcome outcome = Shell(std::string("env -u DISPLAY -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER $rufo ") + c.words);
    EXPECT_EQ(outcome.code, c.code);
    EXPECT_THAT(outcome.said, HasSubstr(c.says));
  }
}

TEST_F(Program, SaysWhatItLacks) {
  const Outcome withoutDrawing = Shell("SDL_VIDEODRIVER=dummy $rufo --store store");
  EXPECT_EQ(withoutDrawing.code, 1);
  EXPECT_THAT(withoutDrawing.said, testing::MatchesRegex("[^\n]*Can't draw: [^\n]*\n"));
  const Outcome displayGone = Shell(
      "env -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER -u XDG_RUNTIME_DIR DISPLAY=:4711 timeout 60 $rufo --store store");
  EXPECT_EQ(displayGone.code, 1);
  EXPECT_THAT(displayGone.said, HasSubstr("There is no display"));
  CopyProgram();
  const Outcome withoutContent = Shell("$rufo");
  EXPECT_EQ(withoutContent.code, 1);
  EXPECT_THAT(withoutContent.said, HasSubstr("content is missing"));
}

TEST_F(Program, ASecondCopyLeavesTheStoreAlone) {
  const engine::FolderLock first(folder.Path() + "/store");
  const Outcome second = Shell("SDL_VIDEODRIVER=offscreen $rufo --store store");
  EXPECT_EQ(second.code, 1);
  EXPECT_THAT(second.said, HasSubstr("游戏已经在运行了"));
  EXPECT_THAT(engine::ListFiles(folder.Path() + "/store"), testing::IsEmpty());
}

TEST_F(Program, SavesWhenItsTerminalGoes) {
  EXPECT_EQ(PlayUntil("mv store/store earlier", "HUP").code, 0);
  EXPECT_TRUE(engine::FileExists(folder.Path() + "/store/store"));
}

TEST_F(Program, TellsOfASaveThatFails) {
  engine::MakeFolders(folder.Path() + "/store/store/in-the-way");
  const Outcome outcome = PlayUntil("grep -q 存档 said", "TERM");
  EXPECT_EQ(outcome.code, 1);
  EXPECT_THAT(outcome.said, HasSubstr("存档无法保存到store/store"));
}

// Without a display the boxes are zenity's, which this one stands in for. A newer SDL asks for its version first.
TEST_F(Program, ARequestToEndClosesItsMessageBoxes) {
  engine::WriteFileSafely(folder.Path() + "/zenity",
                          "#!/bin/sh\n[ \"$1\" != --version ] || exec echo 3.44.0\necho box >>boxes; exec sleep 60");
  fs::permissions(folder.Path() + "/zenity", fs::perms::owner_all);
  ::setenv("PATH", (folder.Path() + ":" + std::getenv("PATH")).c_str(), 1);
  ::unsetenv("DISPLAY");
  program = "'env --default-signal=INT " + program + "'";  // a shell makes what it starts beside it deaf to Ctrl-C
  for (const char* signal : {"TERM", "INT"}) {
    SCOPED_TRACE(signal);
    engine::Store store(folder.Path() + "/store/store");
    for (const char* record : {"all_message", "ziz_message"}) store.SetText(record, "{");
    store.Save();
    EXPECT_EQ(PlayUntil("test -s boxes", signal).code, 0);
    EXPECT_EQ(engine::ReadFile(folder.Path() + "/boxes"), "box\n");
    engine::DeleteFile(folder.Path() + "/boxes");
  }
}

TEST_F(Program, NamesFileAndLineOfEachMistakeInContent) {
  CopyProgram();
  CopyContent();
  struct {
    const char* file;
    const char* text;  // null: the file is missing
    const char* says;
  } mistakes[] = {
      {"screens/Wrong.json", "{\n\"include\": \"@widgets/button\",\n\"UiRect\": {\"Sise\": 1}}",
       "screens/Wrong.json:3: "},
      {"screens/Twice.json", R"({"name": "a", "name": "b"})", "screens/Twice.json:1: name: this key is given twice"},
      {"screens/Unbound.json", "{\n\"ExitUIController\": {}}",
       "screens/Unbound.json:2: ExitUIController.ButtonYes: no node of that name"},
      {"screens/Exit.json", "{\n\"include\": \"@widgets/message\",\n\"text\": \"no.such_text\"}",
       "screens/Exit.json:3: "},
      {"states/Exit.json", nullptr, "states/Exit.json: there is no such file"},
      {"tables/GameReliveData.json", R"([{"Id": 1}, {"Id": 1}])", "Id: this id is given twice"},
      {"track/worlds/woolly_peaks.json", "{\"class\": \"WorldData\",\n\"Stages\": []}",
       "worlds/woolly_peaks.json:2: Stages: "},
      {"track/blocks/short.json", "{\"class\": \"LevelBlockData\",\n\"Length\": 0}",
       "blocks/short.json:2: short: a level block needs"},
      {"track/blocks/shut.json",
       "{\"class\": \"LevelBlockData\", \"Length\": 40, \"Rows\": [\n\"5 . . .\",\n\"9 crate crate crate\"]}",
       "blocks/shut.json:3: \"9 crate crate crate\": it closes all three lanes"},
      {"shaders/wrong.glsl", "#pragma vertex\nvoid main() { nonsense; }\n#pragma fragment\nvoid main() {}\n",
       "shaders/wrong.glsl doesn't compile"},
      {"texts/extra.json", "{\n\"extra.shop\": { \"zh\": \"商店\" } }",
       "texts/extra.json:2: extra.shop: has no English text"},
      {"tables/Extra.json", "[\n{ \"name\": \"极品\" }]", "Extra.json:2: 极品: there is no such text"},
      {"cut.png", "\x89PNG", "cut"},
  };
  for (auto& m : mistakes) {
    const std::string path = folder.Path() + "/content/" + m.file;
    engine::DeleteFile(path);
    if (m.text) engine::AppendToFile(path, m.text);
  }
  const Outcome outcome = Shell("$rufo check-content");
  EXPECT_EQ(outcome.code, 1);
  for (auto& m : mistakes) EXPECT_THAT(outcome.said, HasSubstr(m.says));
}

}  // namespace
}  // namespace game
