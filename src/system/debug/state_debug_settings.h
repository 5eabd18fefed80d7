#pragma once
// The debug panels that lie on a game state's screen; content/states/ names them as "DebugController".
#include "shell/states/state_debug_panel.h"
#include "system/debug/debug_settings.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
class RunnerController;

// Hidden behind one button, whose action Debug comes back through its state as ShowDebugMenu.
class FCDebugSettings : public DebugSettings, public IStateDebugPanel {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states) override;
  void ShowDebugMenu() override;
  void CloseGUIDebug() override;

 protected:
  static bool IsFullDebug();  // else its buttons can't be seen

  engine::Ref<GameActionButton> DBGButton;
  engine::Ref<engine::SceneObject> DBGPanel;

 private:
  engine::Ref<engine::Image> DBGButtonPanel;
  engine::Ref<engine::SceneObject> DBGButtonText;
};

// The hub's panel, which also leads to the tools with a window of their own.
class HomeDebugSettings : public FCDebugSettings {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states) override;
  void ShowDebugMenu() override;
  void CloseGUIDebug() override;
  void ShowUserTestDebugMenu();  // only what a test player needs
  void OpenGmPanel() { OpenTool(*GM_Panel); }
  void OpenTokenPanel() { OpenTool(*TokenDebug_Panel); }
  void SendLogs();

 private:
  void OpenTool(engine::SceneObject& tool);
  engine::Ref<engine::SceneObject> GM_Panel, TokenDebug_Panel, DBGUserTestPanel;
  engine::Ref<GameActionButton> GoToNormalDebug;
};

// The run's panel: pause, god mode, the event's task, the boosts' times, and the keys 4 to 9 for powers.
class RunnerDebugSettings : public FCDebugSettings {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states) override;
  void LateTick() override;

 private:
  void ToggleDebugPause();
  void ToggleGodMode();
  void ShowSpecialEvent(const RunnerController& run);
  void ShowBoosts(const RunnerController& run);
  static void HandleKeys(RunnerController& run);

  engine::Ref<engine::Text> DoubleCoinsLeftTime, ShieldLeftTime, MagnetLeftTime, PnlStageInfo, PnlSpecialEvent;
  engine::Ref<engine::SceneObject> PnlPickup;
  engine::Ref<engine::Button> DebugPauseButton, GodmodeButton;
};

// The strip of buttons on the settings screen.
class SettingsDebugSettings : public engine::Component {
 public:
  void Close();
  void FullMenu();
  void SendLogs();
};

// Shows and hides its object for the buttons of the debug layer.
class DebugWindow : public engine::Component {
 public:
  void Show(bool show);
};

}  // namespace game
