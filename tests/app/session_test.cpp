// What the window's system reports, as the game meets it.
#include "app/scripting/session.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/temporary_folder.h"

namespace game {
namespace {

SessionOptions Offscreen(const engine::TemporaryFolder& folder) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  SessionOptions options;
  options.store = folder.Path();
  options.stepped = true;
  return options;
}

void Report(int change) {
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = Uint8(change);
  SDL_PushEvent(&event);
}

TEST(Session, PaintsAWindowThatIsResizedAsItLosesTheFocus) {
  const engine::TemporaryFolder folder;
  Session session(Offscreen(folder));
  session.Frame(Session::kStep);
  int drawn = 0;
  engine::Camera::AfterDrawing().Add({nullptr, [&](engine::Camera&) { ++drawn; }});
  for (auto [first, second] : {std::pair(SDL_WINDOWEVENT_SIZE_CHANGED, SDL_WINDOWEVENT_FOCUS_LOST),
                               std::pair(SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_SIZE_CHANGED)}) {
    session.SetPaused(false);
    drawn = 0;
    Report(first);
    Report(second);
    session.HandleWindow();
    EXPECT_GT(drawn, 0);
  }
}

TEST(Session, EndsProperlyWhenAnUncoveredWindowCantBePainted) {
  const engine::TemporaryFolder folder;
  Session session(Offscreen(folder));
  std::string exception;
  const engine::LogWatch watch([&](const engine::LogMessage& message) {
    if (message.type == engine::LogType::Exception) exception = message.text;
  });
  session.Frame(Session::kStep);
  session.HandleWindow();  // a newer SDL tells first that the new window has the focus, which would end the pause
  engine::Camera::AfterDrawing().Add({nullptr, [](engine::Camera&) { throw std::runtime_error("no picture"); }});
  session.SetPaused(true);
  session.Frame(Session::kStep);
  EXPECT_FALSE(session.Over());
  Report(SDL_WINDOWEVENT_EXPOSED);
  session.HandleWindow();
  EXPECT_NE(exception.find("no picture"), std::string::npos) << exception;
  EXPECT_TRUE(session.Over());
}

}  // namespace
}  // namespace game
