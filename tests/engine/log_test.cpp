#include "engine/platform/log.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/objects/per_root.h"

namespace engine {

// Exported, so that stacks know its name. As it has a text to free, optimised builds don't leave it before it logs.
[[gnu::noinline]] void FailDeepInside() { LogError(std::string("broken")); }

namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;
using ::testing::StartsWith;

struct LogTest : ::testing::Test {
  LogTest() {
    SetConsoleLog(false);
    AddLogListener([this](const LogMessage& message) { heard.push_back(message); });
  }
  ~LogTest() override { detail::EndRoot(); }
  std::vector<std::string> Texts() const {
    std::vector<std::string> texts;
    for (auto& message : heard) texts.push_back(message.text);
    return texts;
  }
  std::vector<LogMessage> heard;
};

TEST_F(LogTest, ListenersHearEverythingWhileTheConsoleIsOff) {
  Log("plain");
  LogWarning("careful");
  FailDeepInside();
  EXPECT_THAT(Texts(), ElementsAre("plain", "careful", "broken"));
  EXPECT_EQ(heard[1].type, LogType::Warning);
  EXPECT_THAT(heard[1].stack, IsEmpty());
  EXPECT_THAT(heard[2].stack, HasSubstr("engine::FailDeepInside()\n"));
}

TEST_F(LogTest, AnExceptionShowsItsKindAndPlace) {
  LogException(std::out_of_range("no such lane"), "HeroMotion::FrameTick");
  EXPECT_EQ(heard[0].type, LogType::Exception);
  EXPECT_EQ(heard[0].text, "out_of_range: no such lane");
  EXPECT_THAT(heard[0].stack, StartsWith("HeroMotion::FrameTick\n"));
}

TEST_F(LogTest, ListenersMayLogAndLeave) {
  int other = 0;
  AddLogListener([&](const LogMessage& message) {
    RemoveLogListener(other);
    if (message.text == "first") Log("answer");
  });
  other = AddLogListener([](const LogMessage&) { ADD_FAILURE() << "was removed before its turn"; });
  Log("first");
  EXPECT_THAT(Texts(), ElementsAre("first", "answer"));
}

TEST_F(LogTest, ThreadsTakeTurns) {
  std::vector<std::thread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([] {
      for (int n = 0; n < 500; ++n) Log("x");
    });
  }
  for (auto& thread : threads) thread.join();
  EXPECT_EQ(heard.size(), 2000u);
}

TEST_F(LogTest, TheRootsEndRestoresTheStream) {
  detail::EndRoot();
  EXPECT_TRUE(ConsoleLog());
  ::testing::internal::CaptureStderr();
  LogWarning("to the console only");
  EXPECT_EQ(::testing::internal::GetCapturedStderr(), "warning: to the console only\n");
  EXPECT_THAT(heard, IsEmpty());
}

}  // namespace
}  // namespace engine
