#include "engine/platform/notices.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <vector>

namespace engine {

namespace {

// These outlive the root: the last save fails while it ends.
std::mutex lock;
std::vector<std::string> told;
size_t shown = 0;  // how many of them

}  // namespace

void Notices::Tell(const std::string& sentence) {
  std::fprintf(stderr, "%s\n", sentence.c_str());
  const std::lock_guard guard(lock);
  if (std::find(told.begin(), told.end(), sentence) == told.end()) told.push_back(sentence);
}

void Notices::ShowNew() {
  std::unique_lock guard(lock);
  while (shown < told.size()) {
    const std::string sentence = told[shown++];
    guard.unlock();
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, window ? SDL_GetWindowTitle(window) : "", sentence.c_str(),
                             window);
    guard.lock();
  }
}

}  // namespace engine
