#include "engine/platform/notices.h"

#include <SDL2/SDL.h>
#include <langinfo.h>
#include <locale.h>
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
// would go on holding the store; and a request to end the game has to close it, and keeps further ones closed.
class Boxes {
 public:
  Boxes() {
    static const bool watchesForks = pthread_atfork(nullptr, nullptr, Begin) == 0;
    open = watchesForks;
    for (size_t i = 0; i < std::size(kEnds); ++i) previous_[i] = std::signal(kEnds[i], Close);
  }
  ~Boxes() {
    open = false;
    for (size_t i = 0; i < std::size(kEnds); ++i) std::signal(kEnds[i], previous_[i]);
    if (shared->end != 0) std::raise(shared->end);
  }
  static bool GameEnds() { return shared->end != 0; }

 private:
  static constexpr int kEnds[] = {SIGTERM, SIGINT};

  struct Shared {
    std::atomic<pid_t> box = 0;
    std::atomic<int> end = 0;  // the signal that asked for it
  };
  static Shared* NewShared() {
    void* memory = mmap(nullptr, sizeof(Shared), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    return memory == MAP_FAILED ? new Shared : new (memory) Shared;
  }

  static void Begin() {  // in the new process
    if (!open) return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    shared->box = getpid();
    if (shared->end != 0) _exit(1);
  }
  static void Close(int signal) {
    shared->end = signal;
    if (shared->box > 0) kill(shared->box, SIGKILL);
  }

  static inline Shared* const shared = NewShared();  // memory that both processes see
  static inline bool open = false;
  void (*previous_[std::size(kEnds)])(int);
};

// SDL draws boxes in the environment's locale, and leaves them empty when that has no Chinese signs or isn't installed.
void ChooseLocale() {
  const locale_t own = newlocale(LC_CTYPE_MASK, "", nullptr);
  const bool fits = own && std::string_view(nl_langinfo_l(CODESET, own)) == "UTF-8";
  if (own) freelocale(own);
  if (!fits) setenv("LC_ALL", "C.UTF-8", 1);
}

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
  if (shown == told.size() || Boxes::GameEnds()) return;
  ChooseLocale();
  const Boxes boxes;
  while (shown < told.size() && !Boxes::GameEnds()) {
    const std::string sentence = told[shown++];
    guard.unlock();
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, window ? SDL_GetWindowTitle(window) : "", sentence.c_str(),
                             window);
    guard.lock();
  }
}

}  // namespace engine
