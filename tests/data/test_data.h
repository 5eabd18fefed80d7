#pragma once
// A player's device with the game's real content: the root object with the managers of the data layer, as the game
// wires them. It can be closed, killed and started again on the same store.
#include <filesystem>
#include <functional>
#include <memory>
#include <thread>

#include "app/wiring.h"
#include "characters/grades/vi_vivor_mgr.h"
#include "characters/items/player_attribute_manager.h"
#include "data/config/data_mgr.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/objects/world.h"
#include "engine/platform/date_time.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/store.h"
#include "foundation/events/common_events.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/threading/executor.h"
#include "foundation/threading/timer_manager.h"
#include "popups/alert_state.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "runner/character/character_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shops/arena/ziz_main_manager.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

// The root without the start-up and the frames of the whole game.
class DataRoot : public Main {
 public:
  void StartUp() override { SetInstance(this); }
  void OnEnable() override {}
  void OnDisable() override {}
  void FirstFrame() override {}
  void FrameTick() override {}
  void LateTick() override {}
};

class TestData {
 public:
  TestData() : folder_(MakeFolder()) {
    engine::Clock::Use(&clock);
    Start();
  }
  ~TestData() {
    world_.reset();
    engine::Clock::Use(nullptr);
    std::filesystem::remove_all(folder_);
  }
  TestData(const TestData&) = delete;

  void Start() {
    world_ =
        std::make_unique<engine::World>(engine::WorldOptions{{.persistent = folder_, .cache = folder_ + "/cache"}});
    engine::SetConsoleLog(false);
    engine::SceneObject& root = engine::NewObject("Main");
    Main& main = root.Add<DataRoot>();
    UserPrefs::SetMainExecutor(&root.Add<MainExecutor>());
    main.dataMgr = root.Add<DataMgr>();
    main.characterManager = root.Add<CharacterManager>();
    managers_ = std::make_unique<Managers>();
    main.eventBus = managers_->bus;
    main.gameStateManager = managers_->states;
    managers_->states.AllStates.push_back(std::make_unique<AlertState>(managers_->states, GameStates::Alert));
    main.rzItemMgr = managers_->items;
    main.rzTimeDateMgr = managers_->time;
    main.rzPlayerInfoMgr = managers_->profile;
    main.playerAttributeManager = managers_->attributes;
    main.viVivorMgr = managers_->gear;
    main.zizMainManager = managers_->arena;
    main.RZTokenCollectManager = managers_->tokens;
    ConnectLayers(main);
    Frames(2);  // the tables are there now
  }
  // As the root does it once the publisher's login is over.
  void EnterGame() {
    NetMgr& net = NetMgr::Instance();
    net.InitNet(Main::Instance().Node());
    net.Login();
    net.SaveToServer(UpdateType::enterGameCount, net.m_body->enterGameCount + 1);
    managers_->time.Init();
    managers_->gear.Init();
    managers_->items.Init();
    Main::Instance().IsInitSysteamMgr = true;
    managers_->items.CheckInitRole();
  }
  void Kill() { End(); }  // only what was saved is left
  void Close() {
    GoToBackground();
    End();
  }
  void GoToBackground() {
    Main::Instance().eventBus->FireEvent(CommonEvents::APP_PAUSE, true);
    GameDataManager::SaveAll();
  }

  void Frames(int count = 1, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) {
      clock.Advance(seconds);
      world_->Frame(seconds);
      TimerManager::Instance().Tick();
    }
  }
  void Run(double seconds) { Frames(int(seconds * 10 + 0.5)); }
  bool WaitFor(const std::function<bool()>& condition) {  // for what comes over the network
    for (int i = 0; i < 500 && !condition(); ++i) {
      Frames(1, 0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return condition();
  }

  LoginBody& Record() { return *NetMgr::Instance().m_body; }
  RZItemMgr& Items() { return managers_->items; }
  ViVivorSkinMgr& Skins() { return *managers_->gear.Skin; }
  RZTimeDateMgr& Time() { return managers_->time; }
  std::string Errors() { return std::exchange(errors_, {}); }  // since the last question
  const std::string& Folder() const { return folder_; }        // the persistent one

  engine::SteppedClock clock{engine::DateTime::Of(2026, 1, 5, 12), 8 * 3600 * engine::DateTime::kTicksPerSecond};

 private:
  struct Managers {
    FCEventBus bus;
    FCGameStateManager states;
    RZItemMgr items;
    RZTimeDateMgr time;
    RZPlayerInfoMgr profile;
    PlayerAttributeManager attributes;
    VIVivorMgr gear;
    ZIZMainManager arena;
    RZTokenCollectMgr tokens;
  };
  static std::string MakeFolder() {
    std::string name = std::filesystem::temp_directory_path() / "rufo-data-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("can't make a folder for the test");
    return name;
  }
  void End() {
    UserPrefs::SetMainExecutor(nullptr);
    managers_.reset();
    world_.reset();
  }

  std::string folder_, errors_;
  engine::LogWatch watch_{[this](const engine::LogMessage& m) {
    if (m.type != engine::LogType::Plain && m.type != engine::LogType::Warning) errors_ += m.text + "\n";
  }};
  std::unique_ptr<engine::World> world_;
  std::unique_ptr<Managers> managers_;
};

}  // namespace game
