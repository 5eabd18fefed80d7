// The game's one program: without words it starts the game, with them what ARCHITECTURE.md lists under "Programs".
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <cstdio>

#include "app/bot/monkey.h"
#include "app/check_content.h"
#include "app/command_line.h"
#include "app/scripting/block_trials.h"
#include "app/scripting/level_trials.h"
#include "app/scripting/playthrough.h"
#include "app/scripting/script.h"
#include "app/scripting/session.h"
#include "app/scripting/simulation.h"
#include "app/window.h"
#include "engine/platform/log_watch.h"
#include "engine/platform/system.h"
#include "engine/storage/files.h"
#include "engine/storage/temporary_folder.h"
#include "engine/text/format.h"

// Without a command the game plays in a window; the other commands work without one, print what
// they find and answer through the exit code: 0 for success, 1 for failure, 2 for a wrong command
// line. A script or monkey takes two processes. The first has no resume option, so it becomes the
// watcher and starts this program again with one; that child plays the session. A child killed by
// SIGKILL is started again if it left a resume file, and the store carries its progress over. The
// other commands do their work in the first process.
extern char** environ;

namespace {

using namespace game;

int RunScript(const CommandLine& line) {
  const std::string& file = line.file;
  const std::optional<std::string> text = engine::ReadFile(file);
  if (!text) {
    std::fprintf(stderr, "there is no script %s\n", file.c_str());
    return 1;
  }
  ScriptOptions script;
  script.session.store = line.Text("store");
  script.session.seed = uint64_t(line.Number("seed", 1));
  script.session.sound = line.Text("sound");
  script.session.stepped = true;
  script.pictures = line.Text("pictures");
  script.framesPerSecond = line.Number("fps", 60);
  script.resumeFile = line.Text("resume");
  if (auto resume = engine::ReadFile(script.resumeFile)) {  // after a kill: the line and the clock
    // The file holds two numbers with a space between: "12 5000" sets linesDone to 12 and starts
    // the session's clock at 5000 ticks of local time.
    size_t space = resume->find(' ');
    int64_t done = 0, ticks = 0;
    engine::ParseNumber(resume->substr(0, space), done);
    engine::ParseNumber(resume->substr(space + 1), ticks);
    script.linesDone = size_t(done);
    script.session.start = {ticks, engine::DateKind::Local};
    // Watch takes a resume file found after a SIGKILL as the wish to go on. A stale one would make
    // it restart after a kill that the script didn't ask for.
    engine::DeleteFileSafely(script.resumeFile);
  }
  const std::optional<std::string> failure = Script(script).Run(*text);
  if (failure) std::fprintf(stderr, "%s:%s\n", file.c_str(), failure->c_str());
  return failure ? 1 : 0;
}

int RunMonkey(const CommandLine& line) {
  MonkeyOptions plan;
  plan.session.store = line.Text("store");
  plan.session.seed = uint64_t(line.Number("seed", 1));
  plan.pictures = line.Text("pictures");
  // Drawing costs time, so the monkey draws only when pictures are wanted.
  plan.session.draw = !plan.pictures.empty();
  plan.session.stepped = true;
  plan.seconds = line.Number("seconds", plan.seconds);
  plan.resumeFile = line.Text("resume");
  Monkey monkey(plan);
  const std::optional<std::string> failure = monkey.Play();
  std::printf("%s\n", monkey.Report().c_str());
  if (failure) std::fprintf(stderr, "%s\n", failure->c_str());
  return failure ? 1 : 0;
}

// Shared with the signal handler, hence atomic. 0 means that no child runs; it must not reach
// kill(), which would then signal the whole process group.
std::atomic<pid_t> watchedProcess = 0;
std::atomic<bool> interrupted = false;

// Ctrl-C and the like end the watched process first; this one then tidies up.
void PassOnSignal(int signal) {
  if (watchedProcess > 0) kill(watchedProcess, signal);
  interrupted = true;
}

// Runs the same command in a process of its own, so that it can be killed like the real program and be started again.
int Watch(const CommandLine& line) {
  // Outlives all restarts, so that each child finds the store and the resume file of the one
  // before.
  const engine::TemporaryFolder folder;
  std::vector<std::string> words{"rufo", line.command};
  if (!line.file.empty()) words.push_back(line.file);
  std::map<std::string, std::string> all = line.options;
  // A store named on the command line is kept, but resume is always replaced. Its presence sends
  // the child to RunScript or RunMonkey; without it the child would become a watcher too and start
  // yet another.
  all.try_emplace("store", folder.Path() + "/store");
  all["resume"] = folder.Path() + "/resume";
  for (auto& [name, value] : all) words.insert(words.end(), {"--" + name, value});
  // Collected only when words is complete: a vector that grows moves its strings, and pointers
  // taken earlier would dangle.
  std::vector<char*> pointers;
  for (auto& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  for (int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, PassOnSignal);
  int status = 0;
  // Goes round again only after a SIGKILL with a resume file present. A normal exit, a crash or a
  // kill without that file ends the loop.
  do {
    pid_t child = 0;
    if (posix_spawn(&child, "/proc/self/exe", nullptr, nullptr, pointers.data(), environ) != 0) {
      std::perror("spawn");
      return 1;
    }
    watchedProcess = child;
    waitpid(child, &status, 0);
    // The child is reaped, and the system may give its number to another process, which must not
    // receive our signals.
    watchedProcess = 0;
  } while (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL && engine::FileExists(all["resume"]));
  if (WIFSIGNALED(status)) std::fprintf(stderr, "the program ended by signal %d\n", WTERMSIG(status));
  return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

// One session for each seed from the given one on. After a failure it goes on with the next.
int WatchMonkeys(CommandLine line) {
  // With seed 5 and 3 sessions the seeds are 5, 6 and 7.
  const int sessions = line.Number("sessions", 1), first = line.Number("seed", 1);
  const int seconds = line.Number("seconds", MonkeyOptions().seconds);
  // Watch hands all remaining options on to the child, which plays a single session.
  line.options.erase("sessions");
  int failures = 0;
  for (int seed = first; seed < first + sessions && !interrupted; ++seed) {
    line.options["seed"] = std::to_string(seed);
    if (Watch(line) == 0) continue;
    std::fprintf(stderr, "repeat it: ./play monkey --seconds %d --seed %d\n\n", seconds, seed);
    ++failures;
  }
  std::printf("%d sessions of %d seconds, %d failed\n", sessions, seconds, failures);
  return failures > 0 || interrupted ? 1 : 0;
}

// Fails when anything was logged as an error.
int RunSimulation(const CommandLine& line) {
  bool failed = false;
  // Stands before the session and outlives it, so that errors logged while it opens count too.
  const engine::LogWatch watch([&](const engine::LogMessage& m) {
    if (!IsFault(m)) return;
    std::fprintf(stderr, "%s\n", m.text.c_str());
    failed = true;
  });
  SimulationOptions plan;
  plan.draw = line.Has("draw");  // drawing makes it as slow as playing
  // With drawing the defaults are 1 run of 30 seconds, otherwise those of SimulationOptions.
  plan.runs = line.Number("runs", plan.draw ? 1 : plan.runs);
  plan.seconds = line.Number("seconds", plan.draw ? 30 : plan.seconds);
  plan.world = line.Number("world", plan.world);
  plan.seed = uint32_t(line.Number("seed", 1));
  plan.quality = engine::EnumValue<Quality>(line.Text("quality")).value_or(Quality::Undefined);
  {
    const engine::TemporaryFolder folder;
    SessionOptions options;
    options.store = folder.Path();
    options.seed = plan.seed;
    options.draw = plan.draw;
    options.stepped = true;
    Session session(options);
    // Blocks win over a level if both are given. Either trial takes 20 runs by default, not the
    // number in plan.
    if (line.Has("blocks")) {
      std::printf("%s", TryBlocks(session, {line.Text("blocks"), line.Number("runs", 20), plan.seed}).c_str());
      return failed ? 1 : 0;
    }
    if (line.Has("level")) {
      std::printf("%s", TryLevel(session, {line.Number("level", 1), line.Number("runs", 20), plan.seed}).c_str());
      return failed ? 1 : 0;
    }
    const SimulationResult result = Simulate(session, plan);
    std::printf("%s", result.Report().c_str());
    // Too few finished runs are a failure even if nothing was logged.
    failed = failed || result.runs < plan.runs;
  }
  return failed ? 1 : 0;
}

int Run(const CommandLine& line) {
  // Answered before the content is looked for, so that it works without any.
  if (line.Has("help") || line.Has("version")) {
    std::printf("Rufo Run %s\n%s", engine::System::AppVersion().c_str(), line.Has("help") ? CommandLine::Usage() : "");
    return 0;
  }
  if (const std::string content = engine::ContentBesideProgram(); !engine::FolderExists(content))
    throw std::runtime_error("The game's content is missing: there is no folder " + content + ".");
  if (line.command.empty()) return PlayInWindow(line);

  // The last argument 0 keeps a driver that the environment already names. The window has returned
  // above and so keeps its real drivers.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);  // unless somebody wants to watch
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  if (line.Has("resume")) prctl(PR_SET_PDEATHSIG, SIGKILL);  // nobody else ends a session whose watcher is gone
  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // SDL would make a window's closing of Ctrl-C, and nobody looks for that
  if (line.command == "script") return line.Has("resume") ? RunScript(line) : Watch(line);
  if (line.command == "monkey") return line.Has("resume") ? RunMonkey(line) : WatchMonkeys(line);
  if (line.command == "simulate") return RunSimulation(line);
  if (line.command == "playthrough")
    return PlayThrough({.hours = line.Real("hours", 8), .seed = uint32_t(line.Number("seed", 1))}) ? 0 : 1;
  const int faults = CheckAllContent();
  std::printf("Faults in content: %d\n", faults);
  return faults ? 1 : 0;
}

}  // namespace

int main(int count, char** values) {
  try {
    return Run(CommandLine::Parse({values + 1, values + count}));
  } catch (const UsageError& error) {
    std::fprintf(stderr, "%s\n%s", error.what(), CommandLine::Usage());
    return 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
