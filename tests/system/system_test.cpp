#include <gmock/gmock.h>

#include "app/scripting/script.h"
#include "audio/game_audio_event_manager.h"
#include "data/save/game_data_manager.h"
#include "engine/platform/desk_device.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"
#include "foundation/events/common_events.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/localization_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/lists/infinite_scroll_view_controller.h"
#include "shell/lists/scroll_view_controller.h"
#include "shell/states/game_states.h"
#include "shops/popup_game.h"
#include "system/debug/debug_settings.h"
#include "system/debug/debug_settings_controller.h"
#include "system/debug/gm_ui_controller.h"
#include "system/debug/performance_tools.h"
#include "system/legal/age_gate_state.h"
#include "system/settings/links.h"
#include "system/settings/settings_state.h"

namespace game {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class System : public PopupGame {
 protected:
  void Open(GameStates state) {
    States().ChangeState(state);
    Wait(0.4);
  }
  template <class T>
  T& OnScreen() {
    return *States().CurrentState->uiController->Node().GetBelow<T>();
  }
  void ConfirmDeletion(const std::string& answer) {
    Script::Desk().AnswerNext("cancelAccountData", {});
    player.Tap("DeleteData/ConfirmButton");
    engine::Device::Send("RZSdk", "cancelAccountDataCallback", answer);
    Frames(2);
  }
};

TEST_F(System, ADeletedAccountLeavesNothingBehind) {
  const std::string file = engine::Store::Instance().Path();
  const std::string log = engine::AppFolders().persistent + "/BlAppLog2025-12-24-18-00-00.txt";  // on no list
  engine::AppendToFile(log, "A store that was damaged since");
  const int startGold = Count(2);
  Give(2, 7654);
  GameDataManager::SaveAll();
  Open(GameStates::DeleteData);
  Wait(0.6);
  player.Tap("DeleteData/ConfirmButton");
  Wait(1.5);
  EXPECT_EQ(Player::TextOf("DeleteData/Heading"), "游戏账号注销重要提醒");

  for (const char* refusal : {R"({"code":1})", R"({"code":"0"})", "{}", "[", ""}) {
    ConfirmDeletion(refusal);
    Wait(1.1);
    ASSERT_FALSE(Running().Over()) << refusal;
    ASSERT_TRUE(UserPrefs::HasKey(GameDataKey::ALL_MESSAGE)) << refusal;
  }

  ConfirmDeletion(R"({"code":0})");
  GameDataManager::SaveAll();  // as any saver may within the last second
  Wait(0.9);
  EXPECT_FALSE(Running().Over());
  Wait(0.2);
  EXPECT_TRUE(Running().Over());
  EXPECT_THAT(engine::ReadFile(file).value_or(""), Not(HasSubstr("=")));
  EXPECT_FALSE(engine::FileExists(file + ".bak"));
  EXPECT_FALSE(engine::FileExists(log));

  Restart();
  Wait(3);
  EXPECT_EQ(Count(2), startGold);
}

TEST_F(System, TheSettingsRowsFollowStoreAndFlags) {
  using enum SettingsCellType;
  Links::Get().Support = "https://example.org/help";  // without any page there are no legal terms
  Open(GameStates::Settings);
  const SettingsData online{.GameCenterAvailable = true, .PushNotificationsAvailable = true, .AgeGatePassed = true};
  const struct {
    StoreGroup group;
    SettingsData data;
    std::vector<SettingsCellType> rows;
  } cases[] = {
      {StoreGroup::None, {}, {Music, SoundFX, ReminderSound, LegalTerms, Quality}},
      {StoreGroup::None,
       online,
       {GooglePlay, Achievemetns, Notifications, Music, SoundFX, ReminderSound, LegalTerms, InterestAds, Quality}},
      {StoreGroup::Amazon, online, {Notifications, Music, SoundFX, ReminderSound, LegalTerms, InterestAds, Quality}},
      {StoreGroup::China, online, {Music, SoundFX, ReminderSound, LegalTerms, Quality}},
      {StoreGroup::Bemobi, online, {Music, SoundFX, LegalTerms, Quality}},
  };
  for (const auto& c : cases) {
    OnScreen<SettingsUIController>().ReloadScrollView(c.data, c.group);
    Frames(2);
    std::vector<SettingsCellType> rows;
    for (const auto& cell : OnScreen<ScrollViewController>().Items())
      rows.push_back(static_cast<SettingsCellData&>(*cell).SettingsType);
    EXPECT_EQ(rows, c.rows) << engine::NameOf(c.group);
  }
}

TEST_F(System, EachLegalPageHasItsRowInView) {
  Links& links = Links::Get();
  links.Site = links.Support = links.EulaChinese = "https://example.org";
  Open(GameStates::LegalTerms);
  EXPECT_NO_THROW(player.Tap("LegalTerms/ButtonCell[3]"));
}

TEST_F(System, AChosenQualityIsStored) {
  Open(GameStates::Settings);
  player.Tap("Settings/ButtonHigh");
  EXPECT_THAT(UserPrefs::GetString("PerformanceManager.QualitySetting"),
              testing::ContainsRegex("overrideQuality\": ?\"?3"));
}

TEST_F(System, CountriesAreSortedByTheirNames) {
  L10n::ChangeLanguage("en", true);
  Open(GameStates::CountryOverride);
  std::vector<std::string> codes;
  for (const auto& cell : OnScreen<ScrollViewController>().Items())
    codes.push_back(static_cast<CountryCellData&>(*cell).CountryCode);
  ASSERT_EQ(codes.size(), 195u);
  codes.resize(4);
  EXPECT_THAT(codes, ElementsAre("AF", "AL", "DZ", "AD"));
}

TEST_F(System, TheYearWheelStepsWhileAnArrowIsHeldAndWraps) {
  Open(GameStates::AgeGate);
  const auto& screen = OnScreen<AgeGateUIController>();
  EXPECT_EQ(screen.GetYear(), -1);
  player.Hold("AgeGate/ButtonLeft", 24);  // 0.4 s: steps at 0, 0.15 and 0.3
  Wait(0.4);
  EXPECT_EQ(screen.GetYear(), 2012);  // it starts after the 16-year-olds, born in 2010
  for (int i = 0; i < 15; ++i) {
    player.Tap("AgeGate/ButtonLeft");
    Wait(0.2);
  }
  EXPECT_EQ(screen.GetYear(), 1900);
  EXPECT_EQ(OnScreen<InfiniteScrollViewController>().CurrentIndex(), 127);
  player.Drag("AgeGate/Wheel", {-190, 0});
  Wait(2);
  EXPECT_GT(screen.GetYear(), 2020);
}

TEST_F(System, TheGameWallGivesTheMutesBackAsTheyWere) {
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  audio.SetMuteMusic(true);
  Open(GameStates::Orbwall);
  EXPECT_TRUE(audio.MuteSfx());
  Main::Instance().eventBus->FireEvent(CommonEvents::NATIVE_DIALOG_CANCEL);
  EXPECT_EQ(Player::State(), "Home");
  EXPECT_TRUE(audio.MuteMusic());
  EXPECT_FALSE(audio.MuteSfx());
}

TEST_F(System, OnlyWellFormedCommandsChangeTheInventory) {
  const struct {
    const char* command;
    int item, change;
  } cases[] = {{"gold.500", 2, 500}, {"gold.500.7", 2, 500},       {"gold.5x", 2, 0},           {"Gold.5", 2, 0},
               {"gold", 2, 0},       {"item.500001.3", 500001, 3}, {"item.500001", 500001, -1}, {"item.1001.3", 2, 0}};
  for (const auto& c : cases) {
    const int before = Count(c.item);
    GmUIController::Run(c.command);
    EXPECT_EQ(Count(c.item) - before, c.change) << c.command;
  }
  EXPECT_TRUE(Logged("there is no item 1001"));
}

class Tuned : public engine::Object {
 public:
  void Describe(engine::Fields& f) override {
    f("GoalAmount", amount).Label("Goal", -10, 10)("RunSpeed", speed).Label("Speed", 0, 10);
  }
  void Opened() { ++openings; }
  void Reset() { speed = 0; }
  int amount = 0, openings = 0;
  float speed = 9.5f;
};
DEBUG_CLASS(Tuned, "Tuning")
    .DebugLabel(&Tuned::openings, "Opened")
    .DebugInit(&Tuned::Opened)
    .DebugMethod("Reset", &Tuned::Reset);

TEST_F(System, MarkedMembersBecomeControls) {
  Tuned tuned;
  DebugSettingsController& controller = DebugSettingsController::Instance();
  DebugSettings& panel = controller.CreateDebugMenu("debug/layer", Main::MainOverlayUI(), true);
  controller.InsertDebuggableObject(0, &tuned);
  controller.AddDebuggableObject(&tuned);
  Frames();
  player.Tap("DebugLayer/GUI");
  EXPECT_FALSE(Player::Find("DebugLayer/Tuning[2]"));
  EXPECT_EQ(Player::TextOf("DebugLayer/Value"), "Opened 1");

  player.Tap("RunSpeed/btn_right");
  EXPECT_EQ(tuned.speed, 10);
  EXPECT_EQ(Player::TextOf("RunSpeed"), "RS: 10.00");
  player.Tap("RunSpeed/Slider");
  EXPECT_NEAR(tuned.speed, 5, 0.2);
  player.Tap("DebugLayer/Reset");
  EXPECT_EQ(tuned.speed, 0);

  player.Tap("GoalAmount/btn_left");  // stops at zero, whatever the minimum
  EXPECT_EQ(tuned.amount, 0);
  panel.CallSliderMethod(0, 2.7f);
  EXPECT_EQ(tuned.amount, 2);
  panel.CallSliderMethod(0, -2.7f);
  EXPECT_EQ(tuned.amount, -2);
}

TEST(TimingHistogram, ABoundBelongsToTheBucketAbove) {
  TimingHistogram histogram;
  for (float seconds : {0.010f, 0.066f, 0.0659f, 0.0659f}) histogram.AppendTiming(seconds);
  EXPECT_EQ(histogram.ToString(),
            "Frames: 4\n0-10: 0 (0.00 %)\n10-12: 1 (25.00 %)\n12-15: 0 (0.00 %)\n15-20: 0 (0.00 %)\n20-25: 0 (0.00 %)\n"
            "25-32: 0 (0.00 %)\n32-40: 0 (0.00 %)\n40-50: 0 (0.00 %)\n50-66: 2 (50.00 %)\n66-∞: 1 (25.00 %)");
}

}  // namespace game
