#include "app/scripting/session.h"

#include <SDL2/SDL.h>

#include <algorithm>

#include "app/game.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/screen.h"
#include "engine/platform/input.h"
#include "engine/platform/log.h"
#include "engine/sound/sound_output.h"

namespace game {

namespace {
constexpr int64_t kChina = 8 * 3600 * engine::DateTime::kTicksPerSecond;
}

bool IsFault(const engine::LogMessage& message) {
  constexpr const char* kReports[] = {
      "EvaluateConditions:", "RunnerReportRecordManager.Instance.CostTime:", "TouchPos:", "CDN_URI", "GetPlatformId:"};
  return message.type != engine::LogType::Plain && message.type != engine::LogType::Warning &&
         std::ranges::none_of(kReports, [&](auto text) { return message.text.find(text) != std::string::npos; });
}

Session::Session(const SessionOptions& options) : options_(options), clock_(options.start, kChina) {
  Open();
  StartGame();
}

Session::~Session() { End(); }

void Session::Open() {
  if (options_.stepped) engine::Clock::Use(&clock_);
  world_ = std::make_unique<engine::World>(
      engine::WorldOptions{{.persistent = options_.store, .cache = options_.store + "/cache"}, options_.seed});
  engine::Screen& screen = engine::Screen::Instance();
  engine::SetConsoleLog(false);  // the failure is told once, by whoever catches it
  const bool opened =
      screen.Open({.size = options_.size, .title = "Rufo Run", .draw = options_.draw, .fitDisplay = !options_.stepped});
  engine::SetConsoleLog(true);
  if (!opened) throw std::runtime_error(screen.Failure());
  screen.ShowFrames(!options_.stepped);  // a script asks for the frames that it wants to see
  world_->AddStep(engine::World::Step::Draw, engine::DrawScene);
  auto& sound = engine::SoundOutput::Shared();
  if (!options_.sound.empty())
    sound.OpenFile(options_.sound);
  else if (!options_.stepped)
    sound.OpenDevice();
}

void Session::End() {
  if (!world_) return;
  world_->SendAppQuit();
  world_.reset();
  engine::Clock::Use(nullptr);
}

void Session::Restart() {
  End();
  Open();
  StartGame();
}

bool Session::ShowScene(std::string_view path) {
  End();
  Open();
  return world_->LoadScene(path) != nullptr;
}

engine::DateTime Session::ClockTime() const { return {clock_.UtcTicks() + kChina, engine::DateKind::Local}; }

void Session::SetPaused(bool paused) {
  world_->SetAppPaused(paused);
  engine::SoundOutput::Shared().SetPaused(paused);
}

void Session::Frame(double seconds) {
  clock_.Advance(seconds);
  if (world_->AppPaused()) return;  // a countdown that nobody sees stands still
  world_->Frame(seconds);
  engine::Screen::Instance().Present();
}

void Session::HandleWindow(int change) {
  switch (change) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
      if (!SDL_GetKeyboardFocus()) return;  // another program's window is still in use
      [[fallthrough]];
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return SetPaused(false);
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return engine::Screen::Instance().WindowResized();
  }
}

void Session::HandleWindow() {
  SDL_Event event;
  bool damaged = false;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) world_->Quit();
    if (event.type == SDL_WINDOWEVENT) {
      const int change = event.window.event;
      HandleWindow(change);
      damaged |= change == SDL_WINDOWEVENT_EXPOSED || change == SDL_WINDOWEVENT_SIZE_CHANGED;
    }
    // The wheel turns over windows behind others, too. No frame would use it up until the player is back.
    if (event.type != SDL_MOUSEWHEEL || !world_->AppPaused()) engine::Input::Handle(event);
  }
  // Uncovered or resized in the background, where no frame would paint it. On a tiling desktop the window that takes
  // the focus also takes room, and either may be told first; Wayland tells only the new size.
  if (!damaged || !world_->AppPaused()) return;
  world_->Paint();
  engine::Screen::Instance().Present();
}

}  // namespace game
