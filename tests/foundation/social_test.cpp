#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/device.h"
#include "engine/test_world.h"
#include "foundation/common/currency_manager.h"
#include "foundation/logging/assert.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/social/permissions.h"
#include "foundation/social/push_manager.h"
#include "foundation/social/reminder_plugin.h"
#include "foundation/social/remote_images.h"
#include "foundation/social/social_users.h"

namespace game {
namespace {

using namespace engine;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

struct SocialTest : ::testing::Test {
  SocialTest() { Clock::Use(&clock); }
  ~SocialTest() override { Clock::Use(nullptr); }
  void Listen(int event) {
    bus.AddListener(event,
                    {&bus, [this, event](const Value& data) {
                       auto* document = data.As<Json>();
                       heard.push_back(std::to_string(event) + " " + (document ? document->Write() : data.ToText()));
                     }});
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
  SteppedClock clock{DateTime::Of(2026, 1, 5, 12), 8 * 3600 * DateTime::kTicksPerSecond};
  TestWorld world;
  EventBus bus;
  std::vector<std::string> heard;
};

// --- currencies ---

struct Purse : CurrencyStateStore {
  std::shared_ptr<CurrencyState> LoadCurrencyState() override {
    return std::make_shared<CurrencyState>(Json::Parse(stored));
  }
  void SaveCurrencyState(const CurrencyState& state) override { stored = WriteQuotedJson(state.ToJson()); }
  std::string stored = R"({"accounts": {"id": "gold", "balance": 10}, "pushRewarded": "True"})";
};

TEST_F(SocialTest, AccountsAnnounceWhatChanged) {
  Purse purse;
  CurrencyManager manager;
  manager.currencyStateStore = &purse;
  manager.eventBus = &bus;
  std::vector<std::string> changes;
  bus.AddListener(CommonEvents::CURRENCY_BALANCE_CHANGE,
                  {&bus, [&](const Value& data) {
                     auto* change = data.As<CurrencyBalanceChangeEvent>();
                     changes.push_back(Format("{0}>{1}", change->OldBalance, change->Account->Balance));
                   }});
  manager.Init();
  const CurrencyState::Account gold = manager.GetAccount("gold");
  EXPECT_TRUE(manager.currencyState->PushSubscribeRewarded);
  EXPECT_FALSE(gold->CanDebit(11));
  EXPECT_TRUE(gold->CanDebit(10));
  EXPECT_THROW(gold->CanDebit(-1), ArgumentError);
  EXPECT_EQ(manager.TakeCurrency("gold", 30, "", "", "", false, false), -20);
  EXPECT_TRUE(gold->CanDebit(0));
  EXPECT_EQ(manager.PurchasedCurrency(gold, 0, "", true, "", true, false), -20);
  EXPECT_THAT(changes, ElementsAre("10>-20"));
  EXPECT_EQ(
      purse.stored,
      R"({"accounts":[{"id":"gold","balance":"-20"}],"paidUser":"true","pushRewarded":"true","youtubeRewarded":"false"})");
  EXPECT_FALSE(manager.WriteChanges(false) || manager.TrySetPaidUser(true, true));
  manager.RestoreState(std::make_shared<CurrencyState>(), false);
  EXPECT_TRUE(manager.currencyState->PaidUser && manager.AreChanges());
  EXPECT_THROW(manager.GetAccount("gold"), std::out_of_range);
}

// --- permissions ---

struct Permissions : PermissionManager {
  std::vector<NativePermission*> InitPermissions() const override {
    return {&NativePermission::Microphone(), &NativePermission::Camera()};
  }
};
struct StrictPhone : PermissionPlugin {
  PermissionState CheckPermission(const NativePermission&) override { return answer; }
  PermissionState RequestPermission(const NativePermission&) override { return answer; }
  PermissionState answer = PermissionState::Denied;
};

struct PermissionTest : SocialTest {
  template <class Plugin>
  Plugin& Start() {
    Plugin& plugin = NewObject("Permissions").Add<Plugin>();
    plugin.permissionManager = &manager;
    manager.permissionPlugin = &plugin;
    manager.Init();
    return plugin;
  }
  Permissions manager;
};

TEST_F(PermissionTest, ADesktopGrantsAtOnce) {
  Start<PermissionPlugin>();
  NativePermission& microphone = NativePermission::Microphone();
  EXPECT_EQ(microphone.State, PermissionState::Request);
  EXPECT_TRUE(manager.CheckOrRequestPermissionGranted(microphone));
  EXPECT_EQ(UserPrefs::GetString("PermissionManager.Permission.Microphone"),
            R"({"Id":"Microphone","PermissionState":"3","PermissionRequestsLeft":"1"})");
}

TEST_F(PermissionTest, ARefusalIsRecordedAsOne) {
  StrictPhone& phone = Start<StrictPhone>();
  NativePermission& microphone = NativePermission::Microphone();
  for (int left = 1; left >= 0; --left) {
    EXPECT_FALSE(manager.CheckOrRequestPermissionGranted(microphone));
    EXPECT_EQ(microphone.PermissionRequestsLeft, left);
    manager.Init();
    EXPECT_EQ(microphone.State, left ? PermissionState::Request : PermissionState::Denied);
  }
  phone.answer = PermissionState::Granted;
  manager.OnAppResume();
  EXPECT_TRUE(manager.CheckPermissionGranted(microphone));
}

TEST_F(PermissionTest, AnswersComeFromTheDevice) {
  Start<PermissionPlugin>();
  Device::Send("Permissions", "_OnRequestedPermissionResult", R"({"Camera": "true", "Microphone": false})");
  world.Frames();
  EXPECT_EQ(NativePermission::Camera().State, PermissionState::Granted);
  EXPECT_EQ(NativePermission::Microphone().State, PermissionState::Denied);
  EXPECT_THROW(manager.OnRequestedPermissionResult(R"({"Contacts": true})"), std::out_of_range);
}

// --- notifications ---

TEST_F(SocialTest, NotificationsBecomeEvents) {
  PushManager manager;
  PushPlugin& plugin = NewObject("Push").Add<PushPlugin>();
  plugin.pushManager = &manager;
  manager.pushPlugin = &plugin;
  manager.eventBus = &bus;
  manager.Init();
  for (int event : {CommonEvents::PUSH_START, CommonEvents::PUSH_RECEIVE, CommonEvents::PUSH_REGISTRATION})
    Listen(event);
  EXPECT_THROW(manager.UnsubscribeFromPushNotifications(), InvalidOperationError);
  Device::Send("Push", "_SetPushNotificationStart", R"({"id": 1})");
  Device::Send("Push", "_OnPushNotification", R"({"id": 2})");
  Device::Send("Push", "_OnPushNotification", R"({"text": "nameless"})");
  Device::Send("Push", "_OnPushNotification", "{");
  Device::Send("Push", "_SetSubscribedToPushNotifications", "True");
  world.Frames();
  EXPECT_THAT(Heard(), ElementsAre(R"(-110 {"id":1})", R"(-111 {"id":2})"));
  const std::string errors = world.Errors();
  EXPECT_THAT(errors, HasSubstr("Push notification payload is missing 'id' field"));
  EXPECT_THAT(errors, HasSubstr("Push notification payload is not parsable"));
  EXPECT_TRUE(manager.ArePushNotificationsAvailable());
  EXPECT_FALSE(UserPrefs::GetBool("PushManager.DidAutoSubscribe"));
  manager.SubscribeToPushNotifications(false);
  manager.SubscribeToPushNotifications(false);
  EXPECT_TRUE(UserPrefs::GetBool("PushManager.DidAutoSubscribe"));
  manager.UnsubscribeFromPushNotifications();
  EXPECT_THAT(Heard(), ElementsAre("-152 True", "-152 False"));
  manager.SubscribeToPushNotifications(true);
  world->SetAppPaused(true);
  EXPECT_TRUE(manager.SubscribedToPushNotifications());
  world->SetAppPaused(false);
  EXPECT_FALSE(manager.SubscribedToPushNotifications());
}

TEST_F(SocialTest, RemindersComeAMinuteFromNowAtTheEarliest) {
  const DateTime now = DateTime::UtcNow();
  EXPECT_EQ(ReminderPlugin::SetReminder(1, "run", now.AddDays(-1), false).FireTime, now.AddSeconds(60));
  EXPECT_EQ(ReminderPlugin::SetReminder(1, "run", now.AddDays(1).ToLocal(), false).FireTime, now.AddDays(1));
  EXPECT_TRUE(ReminderPlugin::SetReminder(1, "run", now, false).Sound);
  UserPrefs::SetBool("ReminderPlugin.SoundEnabled", false);
  EXPECT_FALSE(ReminderPlugin::SetReminder(1, "run", now, false).Sound);
}

// --- other players ---

struct Stranger : BasicSocialUser {
  std::string Name;
};
struct StrangerReader : AbstractSocialUserUnmarshaller<Stranger> {
  Stranger UnmarshalUser(const Json& node) const override {
    Assert::HasText(node["name"].AsText(), "name");
    return {{"SI"}, node["name"].AsText()};
  }
  Json MarshalUser(const Stranger& user) const override { return Json::Members{{"name", user.Name}}; }
};
struct Downloader : ISocialUserDownloader {
  bool IsDownloadInProgress() const override { return busy; }
  void StartDownload() override { ++started; }
  bool busy = false;
  int started = 0;
};

TEST_F(SocialTest, StrangersAreKeptForADay) {
  Looper::OfCurrentThread();
  auto downloader = std::make_shared<Downloader>();
  auto worker = std::make_shared<SocialUserWorker<Stranger>>();
  worker->socialUserPersister = std::make_shared<SocialUserPersister>();
  worker->socialUserUnmarshaller = std::make_shared<StrangerReader>();
  worker->Init();
  SocialUserManager<Stranger> manager;
  manager.eventBus = &bus;
  manager.socialUserWorker = worker;
  manager.socialUserDownloader = downloader;
  manager.Init();
  Listen(CommonEvents::SOCIAL_USERS_RELOADED);
  EXPECT_TRUE(manager.ShouldDownloadStrangers() && !manager.HasAnyUsers());

  bus.FireEvent(CommonEvents::PUSH_RECEIVE, Value::Of(Json::Parse(R"({"id": 1, "social": "false"})")));
  EXPECT_EQ(downloader->started, 0);
  bus.FireEvent(CommonEvents::PUSH_RECEIVE, Value::Of(Json::Parse(R"({"id": 1, "social": true})")));
  EXPECT_EQ(downloader->started, 1);

  downloader->busy = true;
  manager.PostUpdateUsers(Json::Parse(R"({"ss": {"name": "late"}})"));
  downloader->busy = false;
  EXPECT_FALSE(manager.IsLoadingUsers());
  manager.PostUpdateUsers(Json::Parse(R"({"ss": [{"name": "cat"}, {}, {"name": "fox"}]})"));
  EXPECT_TRUE(manager.IsLoadingUsers());
  for (int i = 0; i < 5000 && manager.IsLoadingUsers(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Looper::OfCurrentThread()->LoopOnce();
  }
  EXPECT_THAT(Heard(), ElementsAre("-502 "));
  ASSERT_EQ(manager.Strangers->size(), 2);
  EXPECT_EQ((*manager.Strangers)[1].Name, "fox");

  EXPECT_FALSE(manager.ShouldDownloadStrangers());
  clock.Advance(-1);
  EXPECT_TRUE(manager.ShouldDownloadStrangers()) << "the clock went back";
  clock.Advance(1 + 86400);
  EXPECT_TRUE(manager.ShouldDownloadStrangers());
  EXPECT_EQ(worker->LoadUsers()->size(), 2);
}

// --- pictures ---

struct TwoPictures : RemoteImagesHandler {
  bool ShouldUseAdditionalImage() const override { return two; }
  void Report(const TaskFeedback<Null>& feedback, char what) {
    if (what == 's') CheckStartedAndCallback(&feedback);
    if (what == 'c') CheckCanceledAndCallback(&feedback);
    if (what == 'f') CheckFinishedAndCallback(&feedback);
    if (what == 'e') CheckErrorAndCallback(&feedback, std::make_exception_ptr(std::runtime_error("lost")));
  }
  bool two = true;
};

TEST(RemoteImages, TwoPicturesReportAsOne) {
  std::string told;
  const TaskFeedback<Null> feedback({nullptr, [&] { told += 's'; }}, {nullptr, [&] { told += 'c'; }},
                                    {nullptr, [&](Null) { told += 'f'; }},
                                    {nullptr, [&](std::exception_ptr error) { told += error ? 'e' : '?'; }});
  struct {
    const char *reports, *told;
  } cases[] = {{"ssff", "sf"}, {"ssfe", "se"}, {"ssef", "se"}, {"sscf", "sc"},
               {"ssfc", "sc"}, {"ssce", "se"}, {"ssf", "s"}};
  TwoPictures pictures;
  for (auto& c : cases) {
    SCOPED_TRACE(c.reports);
    told.clear();
    pictures.PrepareAsync(&feedback, true);
    for (const char* what = c.reports; *what; ++what) pictures.Report(feedback, *what);
    EXPECT_EQ(told, c.told);
  }
  told.clear();
  pictures.PrepareAsync(&feedback, false);
  EXPECT_EQ(told, "sc") << "one is under way";
  pictures.two = false;
  pictures.Report(feedback, 'f');
  EXPECT_EQ(told, "scf");
}

TEST(RemoteImages, ReadsPicturesFromFiles) {
  TestWorld world;
  const std::string path = world.Folder() + "/picture";
  std::unique_ptr<Texture> texture;
  auto load = [&](std::string_view bytes) {
    BlFile::WriteAllBytes(path, bytes);
    return TextureLoader::TryLoadImageFile(path, texture);
  };
  EXPECT_EQ(TextureLoader::TryLoadImageFile(path, texture), ImageLoadResult::FileNotExistsError);
  EXPECT_EQ(load(""), ImageLoadResult::FileEmptyError);
  EXPECT_EQ(load("\x89PNG\r\n\x1a\n and no more"), ImageLoadResult::TextureLoadError);
  EXPECT_EQ(load(EncodePng({1, 1, std::vector<uint8_t>(4)})), ImageLoadResult::TextureLoadError);
  EXPECT_EQ(load(EncodePng({2, 3, std::vector<uint8_t>(24)})), ImageLoadResult::Loaded);
  EXPECT_EQ(texture->Height(), 3);
  EXPECT_EQ(TextureLoader::GetImageFormat("\xff\xd8"), ImageFormat::Unknown);
  EXPECT_EQ(TextureLoader::GetImageFormat("\xff\xd8 "), ImageFormat::Jpeg);
  EXPECT_EQ(TextureLoader::GetImageFormat("\x89PNG\r\n\x1a\n"), ImageFormat::Unknown);
}

}  // namespace
}  // namespace game
