#include "engine/platform/notices.h"

#include <SDL2/SDL.h>
#include <pthread.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstdio>
#include <mutex>
#include <vector>

#include "engine/text/format.h"

namespace engine {

namespace {

// These outlive the root: the last save fails while it ends.
std::mutex lock;
std::map<std::string, std::string> translations;
std::vector<std::string> told;
size_t shown = 0;  // how many of them

// SDL shows a box in a forked process and waits for it, deaf to signals. That process must not outlive the game, for it
// would go on holding the store; and a request to end the game has to close it.
class BoxProcess {
 public:
  BoxProcess() : previous_(std::signal(SIGTERM, Close)) {
    static const bool once = [] {
      void* shared = mmap(nullptr, sizeof(*process), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
      if (shared != MAP_FAILED) process = new (shared) std::atomic<pid_t>;
      return pthread_atfork(nullptr, nullptr, Begin) == 0;
    }();
    asked = 0;
    open = once;
  }
  ~BoxProcess() {
    open = false;
    std::signal(SIGTERM, previous_);
    if (asked) std::raise(SIGTERM);
  }

 private:
  static void Begin() {
    if (!open) return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (process) *process = getpid();
  }
  static void Close(int) {
    asked = 1;
    if (process && *process > 0) kill(*process, SIGKILL);
  }

  static inline std::atomic<pid_t>* process = nullptr;  // in memory that both processes see
  static inline volatile std::sig_atomic_t asked = 0;
  static inline bool open = false;
  void (*previous_)(int);
};

}  // namespace

void Notices::Translate(std::map<std::string, std::string> sentences) {
  const std::lock_guard guard(lock);
  translations = std::move(sentences);
}

void Notices::Tell(const std::string& sentence, std::initializer_list<std::string> arguments) {
  const std::lock_guard guard(lock);
  const auto own = translations.find(sentence);
  const std::vector<FormatArgument> list(arguments.begin(), arguments.end());
  const std::string text = FormatList(own == translations.end() ? sentence : own->second, list.data(), list.size());
  std::fprintf(stderr, "%s\n", text.c_str());
  if (std::ranges::count(told, text) == 0) told.push_back(text);
}

void Notices::ShowNew() {
  std::unique_lock guard(lock);
  while (shown < told.size()) {
    const std::string sentence = told[shown++];
    guard.unlock();
    const BoxProcess process;
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, window ? SDL_GetWindowTitle(window) : "", sentence.c_str(),
                             window);
    guard.lock();
  }
}

}  // namespace engine
