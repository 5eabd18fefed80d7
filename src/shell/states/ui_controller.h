#pragma once
#include <vector>

#include "audio/audio_event_object.h"
#include "engine/objects/component.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class FCGameStateManager;

// Base of a game state's screen, on the root of its template. It lives as long as the state is loaded.
class UIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;

  virtual void OnAwake() {}   // once, with scene and screen made
  virtual void OnUpdate() {}  // each frame while the state can be seen
  virtual void OnLateUpdate() {}
  void OnLoad();  // plays OnLoadSequences from their start

  engine::Ref<FCGameStateManager> gameStateManager;  // from OnAwake on
  AudioEventObject OpenDialogSound;                  // in place of the common one
  std::vector<engine::Ref<sequencing::PloverSequence>> OnLoadSequences;
};

}  // namespace game
