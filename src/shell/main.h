#pragma once
// The root object, on the scene object "Main". It owns every manager for the app's life; src/app/ creates and wires them.
// Everyone reaches them here: Main::Instance().rzItemMgr->GetItemInfo(id).
#include "engine/component.h"

namespace game {

class ABTestManager;
class BuilderManager;
class CameraFollowPlayer;
class CharacterManager;
class ConfigDispatcher;
class DataMgr;
class EnvironmentShaderController;
class FCEventBus;
class FCGameStateManager;
class GameAudioEventManager;
class GameLevelManager;
class MainMissionManager;
class PerformanceManager;
class PlayerAttributeManager;
class RunnerAttributeMgr;
class RunnerManager;
class RunnerTaskDataManager;
class RZGameManager;
class RZItemMgr;
class RZPlayerInfoMgr;
class RZRunnerConfigurationMgr;
class RZTimeDateMgr;
class RZTokenCollectMgr;
class SpecialEventsManager;
class VIVivorMgr;
class ZIZMainManager;

class Main : public engine::Component {
 public:
  static Main& Instance();  // NullReference while there is none

  void StartUp() override;

  engine::Ref<FCEventBus> eventBus;  // the app-wide one
  engine::Ref<ABTestManager> abTestManager;
  engine::Ref<CharacterManager> characterManager;
  engine::Ref<ConfigDispatcher> configDispatcher;
  engine::Ref<DataMgr> dataMgr;
  engine::Ref<FCGameStateManager> gameStateManager;
  engine::Ref<RZItemMgr> rzItemMgr;
  engine::Ref<RZPlayerInfoMgr> rzPlayerInfoMgr;
  engine::Ref<RZTimeDateMgr> rzTimeDateMgr;
  engine::Ref<VIVivorMgr> viVivorMgr;
  engine::Ref<ZIZMainManager> zizMainManager;
  engine::Ref<RunnerManager> runnerManager;
  engine::Ref<RZGameManager> RZGameMgr;
  engine::Ref<GameLevelManager> gameLevelManager;
  engine::Ref<RunnerAttributeMgr> runnerAttributeMgr;
  engine::Ref<PlayerAttributeManager> playerAttributeManager;
  engine::Ref<RZRunnerConfigurationMgr> rzRunnerConfigurationMgr;
  engine::Ref<RZTokenCollectMgr> RZTokenCollectManager;
  engine::Ref<RunnerTaskDataManager> runnerTaskDataManager;
  engine::Ref<PerformanceManager> performanceManager;
  engine::Ref<MainMissionManager> mainMissionManager;
  engine::Ref<SpecialEventsManager> specialEventsManager;
  engine::Ref<EnvironmentShaderController> environmentShaderController;
  engine::Ref<GameAudioEventManager> gameAudioEventManager;
  engine::Ref<BuilderManager> builderManager;
  engine::Ref<CameraFollowPlayer> cameraFollowPlayer;

  bool IsInitSysteamMgr = false;  // the game's managers are initialised
};

}  // namespace game
