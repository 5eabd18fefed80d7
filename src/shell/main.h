#pragma once
// The root object, on the scene object "Main" of the first scene. It owns every manager for the app's life, creates,
// wires, initialises and ticks them in a fixed order (src/app/main.cpp), and tells them of pause, resume, back and
// quit. Everyone reaches the managers here: Main::Instance().rzItemMgr->GetItemInfo(id).
#include <memory>
#include <string_view>
#include <vector>

#include "engine/platform/date_time.h"
#include "engine/platform/device.h"
#include "shell/enums.h"
#include "shell/main_helper.h"

namespace engine {
class Button;
class SceneObject;
}  // namespace engine

namespace game {

class ABTestManager;
class AppTiming;
class AssetBundleManager;
class BossCharacterManager;
class BoxesManager;
class BuilderManager;
class BuildStoryManager;
class CameraFollowPlayer;
class CharacterManager;
class CharacterUICameraMgr;
class CoinChangeAniController;
class ConfigDispatcher;
class DataMgr;
class DefaultGridConfiguration;
class EnvironmentShaderController;
class FCEventBus;
class FCEventingAppSession;
class FCGameStateManager;
class FeverManager;
class GadgetsManager;
class GameAudioEventManager;
class GameLevelManager;
class GuideUIController;
class ItemConfigCache;
class ItemConfigManager;
class MainMissionManager;
class ModelToUIMgr;
class NewPlayerGiftUIMgr;
class PerformanceManager;
class PlayerAttributeManager;
class RewardsManager;
class RTCharacterMgr;
class RunnerAttributeMgr;
class RunnerManager;
class RunnerSkillManager;
class RunnerTaskDataManager;
class RZGameManager;
class RZItemMgr;
class RZPlayerInfoMgr;
class RZRunnerConfigurationMgr;
class RZTimeDateMgr;
class RZTokenCollectMgr;
class SpecialEventsManager;
class StateControllerManager;
class StatesData;
class UIManager;
class VIVivorMgr;
class ViVivorGuideMgr;
class ViVivorOpenfunMgr;
class WeaponTrailUIMgr;
class WorldLoader;
class WorldsManager;
class ZIZMainManager;
class ZIZShopManager;
struct ITestController;

class Main : public MainHelper {
 public:
  Main();
  ~Main() override;
  static Main& Instance();  // NullReference while there is none
  static engine::SceneObject& MainUI();
  static engine::SceneObject& MainOverlayUI();

  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;
  void FrameTick() override;
  void LateTick() override;
  bool OnBackPress() override;
  void PauseApp(bool quitting) override;
  void ResumeApp() override;

  void ShowUIType(game::ShowUIType layout);  // screens call it when they open; the hero shown in menus poses for it
  void SendActivityMessage(std::string_view text);  // to the device side's host
  void FlushDebugStatus(bool isDebug);
  static void SetGuideBox(int& collected, int& perBox);  // so that exactly one box of raccoons fills

  bool IsInitSysteamMgr = false;  // the game's managers are initialised with the player's record
  game::ShowUIType ShowUItype = game::ShowUIType::main;
  float nSpeedRatio = 1;         // of the hero's forward speed
  bool Open_FeverSystem = true;  // the run's display shows the fever
  bool levelOpen = false;        // every level can be entered
  int nCurPage = 0;              // where the level select opens

  // Created by the root.
  engine::Ref<FCEventBus> eventBus;  // the app-wide one
  engine::Ref<AppTiming> appTiming;
  engine::Ref<FCEventingAppSession> AppSession;
  engine::Ref<FCGameStateManager> gameStateManager;
  engine::Ref<RunnerManager> runnerManager;
  engine::Ref<BoxesManager> boxesManager;
  engine::Ref<BuildStoryManager> buildStoryManager;
  engine::Ref<GadgetsManager> gadgetsManager;
  engine::Ref<ConfigDispatcher> configDispatcher;
  engine::Ref<ItemConfigCache> itemConfigCache;
  engine::Ref<ItemConfigManager> itemConfigManager;
  engine::Ref<AssetBundleManager> assetBundleManager;
  engine::Ref<WorldLoader> worldLoader;
  engine::Ref<RZGameManager> RZGameMgr;
  engine::Ref<GameLevelManager> gameLevelManager;
  engine::Ref<RunnerAttributeMgr> runnerAttributeMgr;
  engine::Ref<PlayerAttributeManager> playerAttributeManager;
  engine::Ref<RZItemMgr> rzItemMgr;
  engine::Ref<ABTestManager> abTestManager;
  engine::Ref<RZRunnerConfigurationMgr> rzRunnerConfigurationMgr;
  engine::Ref<ZIZShopManager> zizShopManager;
  engine::Ref<ZIZMainManager> zizMainManager;
  engine::Ref<VIVivorMgr> viVivorMgr;
  engine::Ref<RZTimeDateMgr> rzTimeDateMgr;
  engine::Ref<RZPlayerInfoMgr> rzPlayerInfoMgr;
  engine::Ref<ViVivorGuideMgr> viVivorGuideMgr;
  engine::Ref<ViVivorOpenfunMgr> viVivorOpenfunMgr;
  engine::Ref<WeaponTrailUIMgr> weaponTrailUIMgr;
  engine::Ref<NewPlayerGiftUIMgr> newPlayerGiftUIMgr;
  engine::Ref<CoinChangeAniController> coinChangeAniController;
  engine::Ref<RunnerSkillManager> runnerSkillManager;
  engine::Ref<FeverManager> feverManager;
  engine::Ref<RZTokenCollectMgr> RZTokenCollectManager;
  engine::Ref<RunnerTaskDataManager> runnerTaskDataManager;

  // Components of the first scene; those that it doesn't author are added to the root.
  engine::Ref<DataMgr> dataMgr;
  engine::Ref<UIManager> uiManager;
  engine::Ref<StateControllerManager> SceneControllerManager;
  engine::Ref<PerformanceManager> performanceManager;
  engine::Ref<MainMissionManager> mainMissionManager;
  engine::Ref<SpecialEventsManager> specialEventsManager;
  engine::Ref<RewardsManager> rewardsManager;
  engine::Ref<EnvironmentShaderController> environmentShaderController;
  engine::Ref<GameAudioEventManager> gameAudioEventManager;
  engine::Ref<BuilderManager> builderManager;
  engine::Ref<WorldsManager> worldsManager;
  engine::Ref<CameraFollowPlayer> cameraFollowPlayer;
  engine::Ref<GuideUIController> guideUIController;
  engine::Ref<CharacterManager> characterManager;
  engine::Ref<RTCharacterMgr> rtCharacterMgr;
  engine::Ref<ModelToUIMgr> modelToUIMgr;
  engine::Ref<CharacterUICameraMgr> characterUICameraMgr;
  engine::Ref<BossCharacterManager> bossCharacterManager;

  // Authored data.
  engine::Ref<StatesData> StateData;
  engine::Ref<DefaultGridConfiguration> defaultGridConfiguration;

 protected:
  static void SetInstance(Main* main);  // a test's smaller root registers itself, too

 private:
  void InstantiateObjects();
  void FindComponents();
  void ApplyProperties();
  void InitStartupObjects();
  void InitObjects();
  bool PassIntro();
  void Login();
  void StartEnterGameProcess();
  void ErrorEnter(int code, const std::string& message);
  void InitSystemMgr();
  void ReportLoginProgress(int id, const char* name, int seconds);
  void OnFirstStateChange();
  void OnSceneLoaded(std::string path);
  void ShowDebug();
  template <class T, class... A>
  void Create(engine::Ref<T>& member, A&&... arguments);
  template <class T>
  void Find(engine::Ref<T>& member);

  std::vector<std::unique_ptr<engine::Object>> managers_;  // in the order of their creation
  std::unique_ptr<ITestController> testController_;
  engine::Ref<engine::Button> debugButton;  // five taps show the debug layer
  engine::DeviceObject hostActivity_;
  engine::DateTime startTime;  // of the login
  int IntroFrameDelay = 0;     // frames until everything is initialised
  int count = 0;               // taps on the debug button
  bool mInitSystemMgr = false;
};

}  // namespace game
