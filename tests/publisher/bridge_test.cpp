// The calls into the SDK, and the two things that its receiver does by itself.
#include "engine/storage/files.h"
#include "publisher/publisher_game.h"

namespace game {
namespace {

using engine::Value;
using namespace ::testing;

std::vector<Value> ArgumentsFor(const SdkOperation& operation) {
  const std::map<char, Value> samples = {{'i', 1},    {'l', int64_t(2)}, {'f', 3.0f},     {'d', 4.0},
                                         {'b', true}, {'s', "text"},     {'-', "dropped"}};
  std::vector<Value> arguments;
  for (char kind : operation.arguments) arguments.push_back(samples.at(kind));
  return arguments;
}

TEST(Bridge, EveryOperationReachesTheDeviceOnceItIsBound) {
  PublisherGame game;
  RZSDK unbound;
  const auto& journal = game.Desk().Journal();
  EXPECT_EQ(SdkOperations().size(), 154u);
  for (const SdkOperation& operation : SdkOperations()) {
    SCOPED_TRACE(operation.name);
    std::vector<Value> arguments = ArgumentsFor(operation);
    const std::vector<SdkListener> listeners(operation.slots.size());
    const size_t before = journal.size();
    EXPECT_THAT(unbound.Call(operation.name, arguments, listeners).ToText(), AnyOf("", "0", "False"));
    EXPECT_EQ(journal.size(), before);

    RZSDK::Instance().Call(operation.name, arguments, listeners);
    const std::string_view method = operation.method ? operation.method : operation.name;
    ASSERT_EQ(journal.size(), before + !method.empty());
    if (method.empty()) continue;
    std::erase(arguments, Value("dropped"));
    EXPECT_EQ(journal.back().method, method);
    EXPECT_TRUE(journal.back().arguments == arguments);
  }
  EXPECT_THAT(game.Calls("login"), ElementsAre("1 text 1 1 1"));
  EXPECT_THROW(RZSDK::Instance().Call("startVibrate", {5}), std::invalid_argument);  // it takes 64 bits
}

TEST(Bridge, AnErrorIsPostedOnceInARowAndCutToSize) {
  PublisherGame game;
  for (int i = 0; i < 3; ++i) {  // from one place, so that the call stack is the same too
    engine::LogError("twice");
    if (i == 1) engine::LogWarning("between");
  }
  engine::LogError(std::string(20000, 'x'));
  engine::LogError(std::string(10231, 'y') + "狐");
  RZSDK::Instance().Call("setIsOpenCollcetLog", {false});
  engine::LogError("unheard");
  const auto twice = StartsWith("Error: twice\nstack trace: ");
  EXPECT_THAT(game.Calls("postErrorLog"),
              ElementsAre(twice, twice, "Error: " + std::string(10233, 'x'), EndsWith("y\uFFFD")));
}

TEST(Bridge, ACaptureStaysInItsFolder) {
  PublisherGame game;
  const std::string folder = engine::AppFolders().persistent;
  const std::string names[] = {"../x", "a/../../x", "..",          std::string("..\0", 3),
                               "/x",   "",          "day/one.png", "截图 (1).png"};
  for (const std::string& name : names) game.Message("getCapture", name);
  EXPECT_THAT(game.Calls("getCaptureCompleted"),
              ElementsAre(folder + "/captures/day/one.png", folder + "/captures/截图 (1).png"));
  EXPECT_THAT(engine::ListFiles(folder + "/captures", true), ElementsAre("day/one.png", "截图 (1).png"));
  EXPECT_FALSE(engine::FileExists(folder + "/x"));
}

}  // namespace
}  // namespace game
