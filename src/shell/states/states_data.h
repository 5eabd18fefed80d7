#pragma once
// The table of screens: for each game state one file content/states/NAME.json that says how it opens and what it shows.
#include <string>
#include <vector>

#include "engine/content/resources.h"

namespace game {

enum class GameStates : int;

// Default closes what lies above the target, or everything; Stack opens over the current state.
ENUM(StateMode, Default, Stack)

struct StateData {
  GameStates GameState{};  // the file's name
  StateMode Mode = StateMode::Default;
  std::string Name;             // in events and logs; the file's name when it gives no other
  std::string SceneController;  // path of its scene, such as "scenes/hub"; "" for none
  std::string UIController;     // path of its screen, such as "screens/Home"; "" for none
  std::string DebugController;  // path of the panel that lies on its screen while the debug switch is on; "" for none
  bool OverlayUI = false;       // the screen hangs over all others
  bool HomeUI = false;          // it hangs below all others
  bool IsFullscreen = false;    // nothing below it can be seen

  DESCRIBE(Mode, Name, SceneController, UIController, DebugController, OverlayUI, HomeUI, IsFullscreen)
};

class StatesData : public engine::Asset {
 public:
  void OnLoad() override;
  const StateData* Find(GameStates state) const;  // null when it has no file

  std::vector<StateData> States;
};

}  // namespace game
