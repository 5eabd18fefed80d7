#pragma once
// Makes and ends the scenes and screens of the states in the stack, shows those that can be seen and ticks them.
#include <vector>

#include "audio/audio_event_object.h"
#include "engine/objects/component.h"

namespace engine {
class SceneObject;
}

namespace game {

class BaseGameState;
class FCGameStateManager;

class StateControllerManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;

  void Init();
  void InstantiateState(BaseGameState& state);
  void DestroyState(BaseGameState& state);
  void OnUpdate();  // of everything that can be seen, the lowest first
  void OnLateUpdate();

  bool IsFullDebug() const { return isFullDebug_; }  // debug panels show all they have
  void SetDebugMode(bool full);

  // For widgets: where their actions go.
  static FCGameStateManager* GetCurrentGameStateManager();

  AudioEventObject AudioEventOpen, AudioEventClose;  // of states that open over others
  engine::Ref<engine::SceneObject> TransformRootUIMain, TransformRootUIDebug, TransformRootUIOverlay,
      TransformRootUIHome;

 private:
  void LoadState(BaseGameState& state);
  void PlayOpenSound(BaseGameState& state);
  std::vector<engine::Ref<BaseGameState>> LoadedStates;  // as the stack of states
  bool isFullDebug_ = false;
};

}  // namespace game
