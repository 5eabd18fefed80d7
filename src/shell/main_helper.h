#pragma once
#include <optional>

#include "engine/objects/component.h"

namespace engine {
enum class Key : int;
}

namespace game {

class MainExecutor;

// The root's side towards the engine: the main thread's tasks, the back key, pause, resume and quit.
class MainHelper : public engine::Component {
 public:
  void StartUp() override;
  void FirstFrame() override { Started = true; }
  void FrameTick() override;  // the back key
  void OnAppPause(bool paused) override;
  void OnAppQuit() override;                       // the window was closed
  void QuitApp();                                  // saves as before a pause, then ends the app
  static std::optional<engine::Key> GetKeyCode();  // the first key that is held

  virtual bool OnBackPress() = 0;
  virtual void PauseApp(bool quitting) = 0;
  virtual void ResumeApp() = 0;

  engine::Ref<MainExecutor> mainExecutor;  // the main thread's tasks; it ticks before the root

 private:
  bool Started = false;  // before its first frame the app can't pause
  bool quitting_ = false;
};

}  // namespace game
