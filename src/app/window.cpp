#include "app/window.h"

#include <SDL2/SDL.h>
#include <malloc.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include "app/bot/any_state.h"
#include "app/command_line.h"
#include "app/load_ahead.h"
#include "app/player.h"
#include "app/scripting/session.h"
#include "engine/drawing/screen.h"
#include "engine/platform/frame_pacer.h"
#include "engine/platform/log_watch.h"
#include "engine/platform/notices.h"
#include "engine/storage/folder_lock.h"
#include "engine/storage/store.h"
#include "engine/storage/temporary_folder.h"
#include "engine/text/json.h"
#include "foundation/logging/engine_log_handler.h"
#include "foundation/logging/file_logger.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_manager.h"
#include "shell/main.h"

namespace game {

namespace {

using Clock = engine::FramePacer::Clock;

constexpr double kLoadingTime = 0.006;     // seconds after each frame, until all is there
constexpr double kLoadingBarTime = 0.030;  // while the loading bar is all that moves
constexpr double kLongestFrame = 0.1;      // seconds: what opened while the machine was busy still plays from its start

std::string Variable(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

std::string PlayerFolder() {
  if (const std::string data = Variable("XDG_DATA_HOME"); data.starts_with("/")) return data + "/rufo-run";
  const std::string home = Variable("HOME");
  return (home.empty() ? "." : home) + "/.local/share/rufo-run";
}

// Without a display SDL falls back to a driver that shows nothing. That is right only when it was asked for. Before
// SDL has started only the variables tell; afterwards it shows whether the display that they name is still there.
void RequireDisplay() {
  if (!Variable("SDL_VIDEODRIVER").empty()) return;
  const char* driver = SDL_GetCurrentVideoDriver();
  const bool named = !Variable("DISPLAY").empty() || !Variable("WAYLAND_DISPLAY").empty();
  if (!named || (driver && std::string_view(driver) == "offscreen"))
    throw std::runtime_error("There is no display to show the game on.");
}

// The store may have to tell of damage before the game's texts are loaded.
void TranslateNotices(const std::string& language) {
  const std::string file = engine::ContentBesideProgram() + "/texts/message_boxes.json";
  const engine::Json texts = engine::Json::Parse(engine::ReadFile(file).value_or("{}"));
  std::map<std::string, std::string> sentences;
  for (const auto& [english, own] : texts.GetMembers()) sentences[english] = own[language].AsText();
  engine::Notices::Translate(std::move(sentences));
}

void SetIcon() {
  const std::string file = engine::AppFolders().content + "/icon.png";
  if (auto icon = engine::DecodeImage(engine::ReadFile(file).value_or(""))) engine::Screen::Instance().SetIcon(*icon);
}

int RefreshRate() {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(engine::Screen::Instance().Window()), 0), &mode);
  return mode.refresh_rate;
}

void RunFrames(Session& session, std::string stateToOpen) {
  if (!stateToOpen.empty()) Player::FinishGuide();
  auto last = Clock::now();
  engine::FramePacer pacer(last, RefreshRate());
  LoadAhead ahead;
  auto frame = [&] {
    session.HandleWindow();
    const auto now = Clock::now();
    session.Frame(std::min(std::chrono::duration<double>(now - std::exchange(last, now)).count(), kLongestFrame));
    engine::Notices::ShowNew();
    ahead.Continue(Player::State() == "RZLoading" ? kLoadingBarTime : kLoadingTime);
    std::this_thread::sleep_until(pacer.Next(Clock::now()));
  };
  while (!session.Over()) {
    frame();
    if (!stateToOpen.empty() && Player::State() == "Home") Player(frame).Open(std::exchange(stateToOpen, {}), {});
  }
}

// Saves all progress at the game's end, once.
class LastSave {
 public:
  explicit LastSave(Session& session) { playing = &session; }
  ~LastSave() { playing = nullptr; }
  static bool Save() {
    Session* session = std::exchange(playing, nullptr);
    if (!session) return true;
    session->World().SendAppQuit();
    return engine::Store::Instance().Save();
  }

 private:
  static inline Session* playing = nullptr;
};

// X11's library ends the program when the display goes away. What is unsaved is saved before that: at the exit itself
// it would be too late, as much that the save needs is destroyed by then.
void SaveWhenDisplayIsLost() {
  using Handler = int (*)(void* display);
  void* library = SDL_LoadObject("libX11.so.6");
  auto* set =
      library ? reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(library, "XSetIOErrorHandler")) : nullptr;
  if (!set) return;
  static const pid_t game = getpid();
  set([](void*) {
    if (getpid() == game) {  // and not the process that SDL forks for a message box
      engine::Notices::Tell("The display went away.");
      LastSave::Save();
    }
    std::_Exit(1);
    return 0;
  });
}

// Whether the game ended well, with all progress saved.
bool Play(const std::string& store, const CommandLine& line) {
  std::string exception;
  const engine::LogWatch watch([&, main = std::this_thread::get_id()](const engine::LogMessage& message) {
    const bool fatal = message.type == engine::LogType::Exception || message.type == engine::LogType::Assert;
    if (fatal && std::this_thread::get_id() == main && exception.empty()) exception = message.text;
  });
  SessionOptions options;
  options.store = store;
  options.seed = uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
  Session session(options);
  const LastSave lastSave(session);
  if (line.Text("language") == "en") L10n::ChangeLanguage("en", true);  // it starts in Chinese
  RequireDisplay();
  SetIcon();
  Main::Instance().FlushDebugStatus(line.Has("debug"));
  RunFrames(session, line.Text("open"));

  const bool failed = EngineLogHandler::IsExceptionAlreadyDispatched();
  if (failed) engine::Notices::Tell("The game had to end: {0}\nIts log is {1}", {exception, FileLogger::LogPath()});
  const bool saved = lastSave.Save();
  engine::Notices::ShowNew();
  return saved && !failed;
}

}  // namespace

int PlayInWindow(const CommandLine& line) {
  if (line.Has("open") && NeedsData(*engine::EnumValue<GameStates>(line.Text("open"))))
    throw std::runtime_error(line.Text("open") +
                             " can't be opened by itself: it needs what the screen before it hands over.");
  RequireDisplay();
  // One heap for the main thread and one for all others, before any of them begins. With a heap each, those that decode
  // pictures and make sounds would leave 50 MB free that nobody else can use.
  mallopt(M_ARENA_MAX, 2);
  TranslateNotices(line.Text("language", LanguageCodes::Chinese));
  // SDL makes a window's closing of SIGTERM, and the game saves; a terminal that goes away shall do the same.
  std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
  // A closed pipe or a limit on file sizes makes a write fail, which the game can tell; it mustn't end without a save.
  for (int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, SIG_IGN);
  SaveWhenDisplayIsLost();

  std::optional<engine::TemporaryFolder> trial;  // trying a screen leaves the player's own progress alone
  const std::string store = line.Has("store")  ? line.Text("store")
                            : line.Has("open") ? trial.emplace().Path()
                                               : PlayerFolder();
  const engine::FolderLock lock(store);
  if (lock.HeldByAnother()) {
    engine::Notices::Tell("The game is already running on {0}.", {store});
    engine::Notices::ShowNew();
    return 1;
  }
  try {
    return Play(store, line) ? 0 : 1;
  } catch (const std::runtime_error& error) {  // who starts the game from a menu sees no terminal
    engine::Notices::Tell("The game can't start: {0}", {error.what()});
    engine::Notices::ShowNew();
    return 1;
  }
}

}  // namespace game
