#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/test_world.h"
#include "foundation/logging/bl_log.h"
#include "foundation/logging/file_logger.h"
#include "foundation/prefs/user_prefs.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;
using ::testing::MatchesRegex;
using ::testing::StartsWith;

constexpr const char* kBanner = "################### STARTED NEW LOG SESSION ###################";

struct LogTest : ::testing::Test {
  LogTest() {
    Clock::Use(&clock);
    SetConsoleLog(false);
    AddLogListener([this](const LogMessage& message) { console.push_back(message.text); });
  }
  ~LogTest() override { Clock::Use(nullptr); }
  std::vector<std::string> Lines(const std::string& path = FileLogger::LogPath()) {
    std::vector<std::string> lines;
    std::istringstream text(ReadFile(path).value_or(""));
    for (std::string line; std::getline(text, line);) lines.push_back(line);
    return lines;
  }
  SteppedClock clock{DateTime::Of(2026, 1, 5, 12), int64_t(8) * 3600 * DateTime::kTicksPerSecond};
  TestWorld world;
  std::vector<std::string> console;
};

TEST_F(LogTest, LaysOutItsLines) {
  BlLog::SetMainThread();
  world.Frames(3);
  BlLog::Info("{0} stays", "this");
  BlLog::Info("{0} stays");
  BlLog::WarnT("Net", std::out_of_range("no row"), "table {0}", 7);
  std::thread([] { BlLog::Verbose("elsewhere"); }).join();
  std::string head = "2026-01-05 12:00:00\\.000 \\(t[0-9]+";
  EXPECT_THAT(Lines(), ElementsAre(kBanner, MatchesRegex("INFO    " + head + " f3\\) -- this stays"),
                                   MatchesRegex("INFO    " + head + " f3\\) -- \\{0\\} stays"),
                                   MatchesRegex("WARN    " + head + " f3\\) -- #Net -- table 7 <out_of_range: no row>"),
                                   MatchesRegex("VERBOSE " + head + "\\) -- elsewhere")));
  EXPECT_EQ(console.size(), 4);
}

TEST_F(LogTest, TheConsoleGetsNoStackAndNoEndlessLines) {
  BlLog::Error("broken");
  EXPECT_EQ(console.back(), Lines()[1]);
  EXPECT_GT(Lines().size(), 3) << "the call stack follows";
  BlLog::Info(std::string(6000, 'x'));
  EXPECT_EQ(console.back().size(), 5120);
  EXPECT_GT(Lines().back().size(), 6000);
}

TEST_F(LogTest, NothingPassesBelowTheLevel) {
  BlLog::SetLevel(LogLevel::WARN);
  BlLog::Info("{0}{7}", 1);
  BlLog::SetLevel(LogLevel::NONE);
  BlLog::Error("x");
  EXPECT_THAT(console, IsEmpty());
  EXPECT_THAT(Lines(), IsEmpty());
}

TEST_F(LogTest, KeepsAFileForEachStart) {
  std::vector<std::string> paths;
  for (int start = 0; start < 3; ++start) {
    BlLog::Info("start");
    paths.push_back(FileLogger::LogPath());
    world.Restart();
    clock.Advance(1);
  }
  BlLog::Info("start");
  paths.push_back(FileLogger::LogPath());
  EXPECT_THAT(paths[0], testing::EndsWith("/store/BlAppLog2026-01-05-12-00-00.txt"));
  EXPECT_EQ(FileLogger::LogPaths(), paths);
  EXPECT_EQ(Lines(paths[0]).size(), 2);

  FileLogger::Clear();
  EXPECT_FALSE(FileExists(paths[0]));
  EXPECT_FALSE(UserPrefs::HasKey("FileLogger.LogFilePaths"));
  EXPECT_THAT(Lines(), ElementsAre(kBanner));
}

TEST_F(LogTest, AFullDiskEndsNothing) {
  MakeFolders(world.Folder() + "/store/BlAppLog2026-01-05-12-00-00.txt");
  BlLog::Info("one");
  BlLog::Info("two");
  EXPECT_THAT(console, ElementsAre(StartsWith("The log file can't be written."), HasSubstr("one"), HasSubstr("two")));
}

}  // namespace
}  // namespace game
