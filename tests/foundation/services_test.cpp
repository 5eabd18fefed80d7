#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <latch>

#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/device.h"
#include "engine/platform/system.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"
#include "engine/test_world.h"
#include "foundation/common/android_plugin_manager.h"
#include "foundation/common/app_plugin.h"
#include "foundation/common/display_obstructions.h"
#include "foundation/events/common_events.h"
#include "foundation/io/files.h"
#include "foundation/io/version.h"
#include "foundation/logging/bl_log.h"
#include "foundation/logging/engine_log_handler.h"
#include "foundation/prefs/app_session.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/threading/coroutine_executor.h"
#include "foundation/threading/task_feedback.h"
#include "foundation/threading/thread_executor.h"
#include "foundation/util/resources_cache.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::MatchesRegex;

struct ServiceTest : ::testing::Test {
  ServiceTest() { Clock::Use(&clock); }
  ~ServiceTest() override { Clock::Use(nullptr); }
  void Pass(double seconds) {
    clock.Advance(seconds);
    world.Frames();
  }
  SteppedClock clock{DateTime::Of(2026, 1, 5, 12), 0};
  TestWorld world;
};

// --- the end by an exception ---

struct ExceptionTest : ServiceTest {
  ExceptionTest() {
    EngineLogHandler::SetMainExecutor(&NewObject("Main").Add<MainExecutor>());
    EngineLogHandler::RegisterMe();
    BlLog::SetMainThread();
    SetConsoleLog(false);
  }
  int Count(std::string_view errors, std::string_view part) {
    int count = 0;
    for (size_t at = 0; (at = errors.find(part, at)) != errors.npos; ++at) ++count;
    return count;
  }
};

TEST_F(ExceptionTest, TheFirstOneEndsTheApp) {
  LogError("only an error");
  EXPECT_FALSE(world->Quitting());
  LogException(std::runtime_error("first"), "here");
  LogException(std::runtime_error("second"), "there");
  EXPECT_TRUE(world->Quitting());
  EXPECT_TRUE(EngineLogHandler::IsExceptionAlreadyDispatched());
  EXPECT_EQ(Count(world.Errors(), "Exception with message"), 1);
}

TEST_F(ExceptionTest, AFailingWorkerIsReportedAndStops) {
  ThreadExecutor worker("Miner");
  worker.SetSleepMillis(1);
  std::latch failed(1);
  worker.Post({nullptr, [&] {
                 failed.count_down();
                 throw std::runtime_error("no gold");
               }});
  failed.wait();
  std::string errors;
  for (int i = 0; i < 1000 && !world->Quitting(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    world.Frames();
  }
  errors = world.Errors();
  EXPECT_TRUE(world->Quitting());
  EXPECT_EQ(Count(errors, "ERROR"), 2) << errors;  // the worker's own line, and the end of the app
  EXPECT_THAT(errors, HasSubstr("Inside ThreadExecutor named 'Miner': no gold"));
  worker.Post({nullptr, [] { ADD_FAILURE() << "ran after the failure"; }});
}

// --- work beside the main thread ---

TEST_F(ServiceTest, AWorkersReportsComeBackInOrder) {
  MainExecutor& main = NewObject("Main").Add<MainExecutor>();
  std::vector<std::string> log;
  const int here = BlThread::CurrentThreadId();
  auto write = [&](std::string word) {
    EXPECT_EQ(BlThread::CurrentThreadId(), here);
    log.push_back(word);
  };
  TaskFeedback<int> feedback({nullptr, [&] { write("start"); }}, {nullptr, [&] { write("cancel"); }},
                             {nullptr, [&](int gold) { write("finish " + std::to_string(gold)); }},
                             {nullptr, [&](std::exception_ptr) { write("error"); }});
  ExecutorTaskFeedbackWrapper<int> wrapped(feedback, main);
  std::latch done(2);
  {
    ThreadExecutor worker("Miner");
    EXPECT_THROW(worker.SetSleepMillis(-1), ArgumentError);
    worker.Post({nullptr, [&] {
                   EXPECT_NE(BlThread::CurrentThreadId(), here);
                   wrapped.OnStart();
                   wrapped.OnFinish(5);
                   done.count_down();
                 }});
    SimpleWorker::RunAsync([&] {
      done.count_down();
      throw std::runtime_error("dropped");
    });
    done.wait();
  }
  EXPECT_TRUE(log.empty());
  world.Frames();
  EXPECT_THAT(log, ElementsAre("start", "finish 5"));
  EXPECT_THROW(TaskFeedback<int>({}, {}, {}, {}), ArgumentNullError);
}

TEST_F(ServiceTest, LongWorkIsDoneStepByStep) {
  CoroutineExecutor executor(&NewObject("Main").Add<AppPlugin>());
  std::string log;
  auto work = [&](char name, int steps) {
    return Steps(nullptr, [&log, name, steps]() mutable {
      log += name;
      return --steps > 0;
    });
  };
  executor.PostDelayed(work('c', 1), 5);
  executor.PostDelayed(work('b', 2), 1);
  Steps never = work('x', 1);
  executor.Post(never);
  executor.Post(work('a', 2));
  EXPECT_EQ(executor.RemoveAllSchedules(never), 1);
  Pass(2);
  EXPECT_EQ(log, "a");
  for (int i = 0; i < 5; ++i) Pass(0);
  EXPECT_EQ(log, "aabb");
  Pass(5);
  Pass(0);
  executor.Post(work('d', 1));
  Pass(0);
  Pass(0);
  EXPECT_EQ(log, "aabbcd");

  SetConsoleLog(false);
  executor.Post({nullptr, [&]() -> bool {
                   log += '!';
                   throw std::runtime_error("a bad step");
                 }});
  Pass(0);
  executor.Post(work('e', 1));
  for (int i = 0; i < 3; ++i) Pass(0);
  EXPECT_EQ(log, "aabbcd!e") << "a task that fails isn't tried again";
}

// --- files ---

TEST_F(ServiceTest, AReaderWriterKeepsItsErrors) {
  JsonFileReaderWriter file(world.Folder() + "/addons.json");
  EXPECT_TRUE(file.ReadJson().IsNull());
  EXPECT_EQ(file.SaveTime(), DateTime{});
  EXPECT_TRUE(file.WriteJson(Json::Members{{"id", 1}}));
  EXPECT_EQ(file.SaveTime(), DateTime::UtcNow());
  EXPECT_EQ(file.ReadJson()["id"].AsText(), "1");
  EXPECT_TRUE(file.WriteJson({}));
  EXPECT_TRUE(file.ReadJson().IsNull());
  EXPECT_EQ(world.Errors(), "");
  std::ofstream(file.FilePath()) << "{";
  EXPECT_TRUE(file.ReadJson().IsNull());
  EXPECT_THAT(world.Errors(), HasSubstr("Cannot parse JSON from file " + file.FilePath()));
  EXPECT_THROW(SimpleFileReaderWriter(" "), ArgumentNullError);
}

TEST_F(ServiceTest, FilesComeAndGo) {
  const std::string folder = world.Folder() + "/a/b", path = folder + "/picture";
  BlDirectory::CreateDirectory(folder);
  BlFile::WriteAllBytes(path, "one");
  BlFile::WriteAllBytes(path, std::string("t\0o", 3));
  EXPECT_EQ(BlFile::ReadAllBytes(path), std::string("t\0o", 3));
  EXPECT_THAT(ListFiles(folder), ElementsAre("picture"));
  EXPECT_ANY_THROW(BlFile::Copy(path, path));
  EXPECT_TRUE(BlFile::Delete(path));
  EXPECT_FALSE(BlFile::Delete(path));
  EXPECT_ANY_THROW(BlFile::ReadAllBytes(path));
  EXPECT_TRUE(BlDirectory::Delete(world.Folder() + "/a", true));
  EXPECT_FALSE(BlDirectory::Delete(world.Folder() + "/a", true));
}

TEST(VersionUtils, ComparesNumbers) {
  EXPECT_GT(VersionUtils::ParseMissingToZero("2.10.3"), VersionUtils::ParseMissingToZero("2.9.15.7"));
  EXPECT_EQ(VersionUtils::ParseMissingToZero("1.2"), (Version{1, 2, 0, 0}));
  for (const char* bad : {"1", "1.x", "1.2.3.4.5", ""})
    EXPECT_THROW(VersionUtils::ParseMissingToZero(bad), ArgumentError);
}

// --- sessions and running times ---

TEST_F(ServiceTest, CountsTheTimeTheAppRuns) {
  UserPrefs::SetLong("AdManager.TimeSpentInApp", TimeSpan::Seconds(3600).ticks);
  {
    AppTiming timing;
    EXPECT_THROW(timing.StartTime(), InvalidOperationError);
    timing.Init();
    EXPECT_THROW(timing.Init(), InvalidOperationError);
    EXPECT_TRUE(timing.IsFirstStart() && timing.IsAppUpdate());
    EXPECT_EQ(timing.FirstStartRunningDuration(), TimeSpan::Seconds(3600));
    clock.Advance(5);
    EXPECT_EQ(timing.StartRunningDuration(), TimeSpan{}) << "the clock is read once a frame";
    Pass(5);
    timing.OnAppPause();
    clock.Advance(1000);
    timing.OnAppResume();
    EXPECT_EQ(timing.PauseDuration(), TimeSpan::Seconds(1000));
    EXPECT_EQ(timing.StartRunningDuration(), TimeSpan::Seconds(10));
    EXPECT_EQ(timing.GetRunningTime("never reset", TimeSpan{7}), TimeSpan{7});
    EXPECT_EQ(timing.GetRunningTime("never reset"), timing.FirstStartRunningDuration());
    Pass(10);
    timing.OnAppPause();
  }
  EXPECT_THAT(UserPrefs::GetString("AppTiming.RunningTimes"), HasSubstr(R"({"id":"!start","time":"200000000"})"));
  world.Restart();
  AppTiming timing;
  timing.Init();
  EXPECT_FALSE(timing.IsFirstStart() || timing.IsAppUpdate());
  EXPECT_EQ(timing.FirstStartRunningDuration(), TimeSpan::Seconds(3620));
  EXPECT_EQ(timing.StartRunningDuration(), TimeSpan{});
}

TEST_F(ServiceTest, ALongPauseEndsASession) {
  struct Session : EventingAppSession {
    void AddNewSessionEvent(TimeSpan duration) override { told.push_back(duration.TotalSeconds()); }
    std::vector<double> told;
  } session;
  AppTiming timing;
  EventBus bus;
  std::vector<double> fired;
  bus.AddListener(CommonEvents::NEW_SESSION,
                  {&bus, [&](const Value& data) { fired.push_back(data.As<TimeSpan>()->TotalSeconds()); }});
  timing.Init();
  session.appTiming = &timing;
  session.eventBus = &bus;
  session.Init();
  EXPECT_THAT(session.told, ElementsAre(0));
  for (double pause : {179, 181, -5000}) {  // the last one: the clock was set back
    Pass(60);
    session.OnAppPause();
    Pass(pause);
    session.OnAppResume();
  }
  EXPECT_EQ(session.SessionId(), 1);
  EXPECT_THAT(fired, ElementsAre(60 + 179 + 60));
  EXPECT_THAT(session.told, ElementsAre(0, 299));
  EXPECT_EQ(session.PauseDuration(), TimeSpan::Seconds(181));
}

// --- the device side ---

TEST_F(ServiceTest, TheAppKnowsItself) {
  EXPECT_THAT(AppPlugin::Uid(), MatchesRegex("CLIENT_EDITOR_[-_A-Za-z0-9=]+"));
  EXPECT_EQ(AppPlugin::Uid(), AppPlugin::Uid());
  const std::string token = AppPlugin::AppToken();
  EXPECT_THAT(token, MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  UserPrefs::Save();
  world.Restart();
  EXPECT_EQ(AppPlugin::AppToken(), token);
  const std::string server = AppPlugin::ServerBaseUrl();
  AppPlugin::SetDevelServerEnabled(true);
  EXPECT_NE(AppPlugin::ServerBaseUrl(), server);
  System::SetReach(NetworkReach::Carrier);
  EXPECT_TRUE(AppPlugin::IsNetworkAvailable() && !AppPlugin::IsLanOrWiFiNetworkAvailable());
}

TEST_F(ServiceTest, DeviceMessagesBecomeEvents) {
  SceneObject& main = NewObject("Main");
  EventBus bus;
  std::vector<std::string> heard;
  bus.AddListener(CommonEvents::APP_ACTIVATION, {&bus, [&](const Value& data) { heard.push_back(data.ToText()); }});
  bus.AddListener(CommonEvents::OnInterstitialCancelled, {&bus, [&](const Value&) { heard.push_back("cancelled"); }});
  main.Add<AppPlugin>();
  Device::Send("Main", "_OnAppActivation", "too early");
  world.Frames();
  main.Get<AppPlugin>()->eventBus = &bus;
  Device::Send("Main", "_OnAppActivation", "link");
  Device::Send("Main", "_WVInterCancelled", "");
  world.Frames();
  EXPECT_THAT(heard, ElementsAre("link", "cancelled"));
}

TEST_F(ServiceTest, CallsObjectsOfTheDeviceSide) {
  struct Phone : Device {
    DeviceObject Find(std::string_view name, std::string_view field) override {
      return {std::string(name), std::string(field)};
    }
    DeviceObject New(std::string_view name, const std::vector<Value>&) override { return {std::string(name), {}}; }
    Value Call(const DeviceObject& object, std::string_view method, const std::vector<Value>& arguments) override {
      if (method == "getWindow") return Value::Of(DeviceObject{"Window", {}});
      return object.className + "." + std::string(method) + (arguments.empty() ? "" : " " + arguments[0].ToText());
    }
  };
  Device::Use(std::make_unique<Phone>());
  AndroidPluginManager& device = AndroidPluginManager::Instance();
  EXPECT_TRUE(device.CallMethod("Mail", "send").IsNone());
  device.AddNewObject("Mail");
  EXPECT_EQ(device.CallMethod("Mail", "send", {5}), Value("Mail.send 5"));
  EXPECT_EQ(device.CallAnActivityRef("getWindow", "close"), Value("Window.close"));
}

TEST_F(ServiceTest, ReadsWhatCoversTheScreen) {
  auto& provider = NewObject("Main").Add<DisplayObstructionsProvider>();
  EXPECT_TRUE(provider.Info().Obstructions.empty());
  int changes = 0;
  provider.OnInfoChange.Add(&provider, [&](const DisplayObstructionsInfo&) { ++changes; });
  provider.OnDisplayObstructionsInfoChange(
      R"({"orientation": "landscapeLeft", "obstructions": {"x": 0, "y": "5", "width": 1080, "height": 80, "transparent": "true"}})");
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(provider.Info().Orientation, ScreenOrientation::LandscapeLeft);
  ASSERT_EQ(provider.Info().Obstructions.size(), 1);
  EXPECT_EQ(provider.Info().Obstructions[0].Rect, (Rect{0, 5, 1080, 80}));
  EXPECT_THROW(provider.OnDisplayObstructionsInfoChange(R"({"orientation": "up"})"), ArgumentRangeError);
  EXPECT_EQ(provider.Info().Obstructions.size(), 1);
}

// --- resources ---

struct Clip : Asset {
  using Asset::MarkUsed;
  void Unload() override { ++unloads; }
  int unloads = 0;
};
CLASS(Clip);

TEST(Resources, OnlyWhatWasNotDrawnForLongIsUnloaded) {
  const std::string file = R"({ "class": "Clip" })";
  TestWorld world({{"old.json", file}, {"recent.json", file}, {"sound.json", file}});
  Clip& old = *Resources::Load<Clip>("old");
  Clip& recent = *Resources::Load<Clip>("recent");
  const Clip& neverDrawn = *Resources::Load<Clip>("sound");
  old.MarkUsed();
  world.Run(2);
  recent.MarkUsed();
  Resources::UnloadUnused(1);
  Resources::UnloadUnused(1);
  EXPECT_EQ(old.unloads, 1);
  EXPECT_EQ(recent.unloads + neverDrawn.unloads, 0);
}

TEST(ResourcesCache, CountsItsUsers) {
  TestWorld world{{"clips/wave.json", R"({"class": "Clip"})"}};
  using Clips = ResourcesCache<Clip>;
  Clips::Load("clips/wave");
  auto* wave = Clips::Load("clips/wave");
  Clip& clip = *wave->Ref;
  EXPECT_EQ(Clips::GetOrLoad("clips/wave")->Count, 2);
  Clips::Unload("clips/wave");
  EXPECT_EQ(clip.unloads, 0);
  Clips::Unload(&clip);
  EXPECT_EQ(clip.unloads, 1);
  EXPECT_EQ(Clips::Find("clips/wave"), nullptr);
  Clips::Unload("clips/wave");
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Clips::Load("clips/none"), nullptr) << "a failed load leaves nothing behind";
  EXPECT_THAT(world.Errors(), HasSubstr("There is no Clip at clips/none"));
}

}  // namespace
}  // namespace game
