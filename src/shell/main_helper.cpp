#include "shell/main_helper.h"

#include "engine/objects/scene_object.h"
#include "engine/platform/input.h"
#include "foundation/common/app_plugin.h"
#include "foundation/threading/executor.h"

namespace game {

void MainHelper::StartUp() { mainExecutor = Node().Add<MainExecutor>(); }

void MainHelper::FrameTick() {
  if (engine::Input::KeyReleased(engine::Key::Escape)) OnBackPress();
}

void MainHelper::OnAppPause(bool paused) {
  if (!Started) return;
  if (paused)
    PauseApp(false);
  else
    ResumeApp();
}

std::optional<engine::Key> MainHelper::GetKeyCode() {
  for (int key = int(engine::Key::None) + 1; key < int(engine::Key::Count); ++key)
    if (engine::Input::KeyHeld(engine::Key(key))) return engine::Key(key);
  return std::nullopt;
}

void MainHelper::QuitApp() {
  OnAppQuit();
  AppPlugin::Quit();
}

void MainHelper::OnAppQuit() {
  const bool inBackground = engine::World::Instance().AppPaused();  // then all is saved and reported already
  if (Started && !inBackground && !std::exchange(quitting_, true)) PauseApp(true);
}

}  // namespace game
