// What the window's system reports, as the game meets it.
#include "app/scripting/session.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/temporary_folder.h"

namespace game {
namespace {

TEST(Session, EndsProperlyWhenAnUncoveredWindowCantBePainted) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  const engine::TemporaryFolder folder;
  SessionOptions options;
  options.store = folder.Path();
  options.stepped = true;
  Session session(options);
  std::string exception;
  const engine::LogWatch watch([&](const engine::LogMessage& message) {
    if (message.type == engine::LogType::Exception) exception = message.text;
  });
  session.Frame(Session::kStep);
  engine::Camera::AfterDrawing().Add({nullptr, [](engine::Camera&) { throw std::runtime_error("no picture"); }});
  session.SetPaused(true);
  session.Frame(Session::kStep);
  EXPECT_FALSE(session.Over());
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_EXPOSED;
  SDL_PushEvent(&event);
  session.HandleWindow();
  EXPECT_NE(exception.find("no picture"), std::string::npos) << exception;
  EXPECT_TRUE(session.Over());
}

}  // namespace
}  // namespace game
