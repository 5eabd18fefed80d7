// The game's one program: without words it starts the game, with them what ARCHITECTURE.md lists under "Programs".
#include <SDL2/SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <map>
#include <thread>

#include "app/scripting/script.h"
#include "app/scripting/session.h"
#include "app/scripting/simulation.h"
#include "data/config/tables.h"
#include "engine/content/resources.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "foundation/logging/engine_log_handler.h"

extern char** environ;

namespace {

using namespace game;

struct Arguments {
  std::vector<std::string> words;              // without the options
  std::map<std::string, std::string> options;  // --seed 3
  std::string Option(const std::string& name, const std::string& fallback = {}) const {
    auto found = options.find(name);
    return found == options.end() ? fallback : found->second;
  }
  int Number(const std::string& name, int fallback) const {
    int number = fallback;
    engine::ParseNumber(Option(name), number);
    return number;
  }
};

Arguments Parse(int count, char** values) {
  Arguments parsed;
  for (int i = 1; i < count; ++i) {
    std::string word = values[i];
    if (!word.starts_with("--"))
      parsed.words.push_back(word);
    else if (i + 1 < count)
      parsed.options[word.substr(2)] = values[++i];
  }
  return parsed;
}

std::string PlayerFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME")) return std::string(data) + "/rufo-run";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : ".") + "/.local/share/rufo-run";
}

int Play(const Arguments& arguments) {
  SessionOptions options;
  options.store = arguments.Option("store", PlayerFolder());
  options.seed = uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
  Session session(options);
  using Clock = std::chrono::steady_clock;
  constexpr auto kFrame = std::chrono::microseconds(16667);
  constexpr double kLongest = 0.1;  // seconds: what opened while the machine was busy still plays from its start
  auto last = Clock::now();
  while (!session.Over()) {
    session.HandleWindow();
    auto now = Clock::now();
    session.Frame(std::min(std::chrono::duration<double>(now - last).count(), kLongest));
    last = now;
    std::this_thread::sleep_until(now + kFrame);
  }
  return EngineLogHandler::IsExceptionAlreadyDispatched() ? 1 : 0;
}

int RunScript(const Arguments& arguments) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);  // unless somebody wants to watch
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  const std::string& file = arguments.words.at(1);
  const std::optional<std::string> text = engine::ReadFile(file);
  if (!text) {
    std::fprintf(stderr, "there is no script %s\n", file.c_str());
    return 1;
  }
  ScriptOptions script;
  script.session.store = arguments.Option("store");
  script.session.seed = uint64_t(arguments.Number("seed", 1));
  script.session.sound = arguments.Option("sound");
  script.session.stepped = true;
  script.pictures = arguments.Option("pictures");
  script.framesPerSecond = arguments.Number("fps", 60);
  script.resumeFile = arguments.Option("resume");
  if (auto resume = engine::ReadFile(script.resumeFile)) {  // after a kill: the line and the clock
    size_t space = resume->find(' ');
    int64_t line = 0, ticks = 0;
    engine::ParseNumber(resume->substr(0, space), line);
    engine::ParseNumber(resume->substr(space + 1), ticks);
    script.linesDone = size_t(line);
    script.session.start = {ticks, engine::DateKind::Local};
    engine::DeleteFileSafely(script.resumeFile);
  }
  const std::optional<std::string> failure = Script(script).Run(*text);
  if (failure) std::fprintf(stderr, "%s:%s\n", file.c_str(), failure->c_str());
  return failure ? 1 : 0;
}

std::atomic<pid_t> scriptProcess = 0;

// Ctrl-C and the like end the script's process first; this one then tidies up.
void PassOnSignal(int signal) {
  if (scriptProcess > 0) kill(scriptProcess, signal);
}

// Runs the script in a process of its own, so that it can be killed like the real program and be started again.
int WatchScript(const Arguments& arguments, char** values) {
  std::string folder = std::filesystem::temp_directory_path() / "rufo-script-XXXXXX";
  if (!mkdtemp(folder.data())) {
    std::perror("no folder for the script");
    return 1;
  }
  std::vector<std::string> words(values, values + 1);
  for (auto& word : arguments.words) words.push_back(word);
  std::map<std::string, std::string> all = arguments.options;
  all.try_emplace("store", folder + "/store");
  all["resume"] = folder + "/resume";
  for (auto& [name, value] : all) words.insert(words.end(), {"--" + name, value});
  std::vector<char*> pointers;
  for (auto& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  for (int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, PassOnSignal);
  int status = 0;
  do {
    pid_t child = 0;
    if (posix_spawn(&child, "/proc/self/exe", nullptr, nullptr, pointers.data(), environ) != 0) {
      std::perror("spawn");
      return 1;
    }
    scriptProcess = child;
    waitpid(child, &status, 0);
    scriptProcess = 0;
  } while (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL && engine::FileExists(all["resume"]));
  std::filesystem::remove_all(folder);
  if (WIFSIGNALED(status)) std::fprintf(stderr, "the program ended by signal %d\n", WTERMSIG(status));
  return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

// Fails when anything was logged as an error.
int RunSimulation(const Arguments& arguments) {
  std::string folder = std::filesystem::temp_directory_path() / "rufo-simulate-XXXXXX";
  if (!mkdtemp(folder.data())) {
    std::perror("no folder for the simulation");
    return 1;
  }
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  bool failed = false;
  const engine::LogWatch watch([&](const engine::LogMessage& m) {
    if (!IsFault(m)) return;
    std::fprintf(stderr, "%s\n", m.text.c_str());
    failed = true;
  });
  {
    SessionOptions options;
    options.store = folder;
    options.seed = uint64_t(arguments.Number("seed", 1));
    options.draw = false;
    options.stepped = true;
    Session session(options);
    const SimulationResult result = Simulate(session, arguments.Number("runs", 10), arguments.Number("world", -1));
    std::printf("%d runs, %lld steps, %.0f steps/s, hash %016llx\n", result.runs, static_cast<long long>(result.steps),
                double(result.steps) / result.seconds, static_cast<unsigned long long>(result.hash));
    failed = failed || result.runs < arguments.Number("runs", 10);
  }
  std::filesystem::remove_all(folder);
  return failed ? 1 : 0;
}

int CheckContent() {
  std::string folder = std::filesystem::temp_directory_path() / "rufo-check-XXXXXX";
  if (!mkdtemp(folder.data())) return 1;
  int faults = 0;
  {
    engine::World world(engine::WorldOptions{{.persistent = folder, .cache = folder}});
    CheckTables();  // and the texts, by which the trees are checked
    for (const std::string& path : engine::Resources::List("")) {
      engine::Resources::Load(path, engine::ClassOf<engine::Object>());
      const std::string folder = path.substr(0, path.find('/'));
      if (folder == "tables" || folder == "texts" || folder == "settings" || folder == "states" || folder == "device")
        continue;  // no scene trees
      if (auto* tree = engine::Resources::Load<engine::SceneObject>(path)) engine::CheckContent(*tree, path + ".json");
    }
    faults = engine::ContentFaults();
  }
  std::filesystem::remove_all(folder);
  std::printf("%d faults in content\n", faults);
  return faults ? 1 : 0;
}

}  // namespace

int main(int count, char** values) {
  Arguments arguments = Parse(count, values);
  std::string word = arguments.words.empty() ? "" : arguments.words[0];
  if (word.empty()) return Play(arguments);
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // SDL would make a window's closing of Ctrl-C, which only Play looks for
  if (word == "script" && arguments.words.size() > 1) {
    return arguments.options.contains("resume") ? RunScript(arguments) : WatchScript(arguments, values);
  }
  if (word == "simulate") return RunSimulation(arguments);
  if (word == "check-content") return CheckContent();
  std::fprintf(stderr,
               "usage: play [script FILE [--pictures DIR] [--sound FILE] [--seed N] [--fps N] [--store DIR] | simulate "
               "[--runs N] [--seed S] [--world N] | check-content]\n");
  return 2;
}
