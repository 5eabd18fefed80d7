#pragma once
// The root object, on the scene object "Main". It owns every manager for the app's life; src/app/ creates and wires them.
// Everyone reaches them here: Main::Instance().rzItemMgr->GetItemInfo(id).
#include "engine/component.h"

namespace game {

class ABTestManager;
class CharacterManager;
class ConfigDispatcher;
class DataMgr;
class FCEventBus;
class FCGameStateManager;
class RZItemMgr;
class RZPlayerInfoMgr;
class RZTimeDateMgr;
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

  bool IsInitSysteamMgr = false;  // the game's managers are initialised
};

}  // namespace game
