#include "app/load_ahead.h"

#include <malloc.h>

#include <chrono>

#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"

namespace game {

using namespace engine;

// What others are made of comes first, so that each file takes a moment alone; a run is entered sooner than most
// screens. Pictures are decoded meanwhile, and go to the graphics side as long as the loading bar is on.
LoadAhead::LoadAhead() {
  ReadPictures();
  for (const char* folder : {"materials", "meshes"}) Read(folder);
  for (const char* folder : {"Atlases", "town", "clips", "sound_events", "machines", "characters", "bosses", "track",
                             "scenes", "Prefabs", "sequences", "screens"})
    Read(folder);
  KeepRoom();
}

// A few are decoded at a time: each takes 20 MB until it is on the graphics side.
void LoadAhead::ReadPictures() {
  constexpr size_t kAtATime = 3;
  const std::vector<std::string> paths = Resources::List("atlases");
  for (size_t i = 0; i < paths.size() + kAtATime; ++i) {
    if (i < paths.size()) steps_.push_back([path = paths[i]] { Resources::Load<Texture>(path); });
    if (i < kAtATime) continue;
    steps_.push_back([path = paths[i - kAtATime]] {
      if (auto* picture = Resources::Load<Texture>(path)) picture->GlTexture();
    });
  }
}

// Memory that no one has used yet costs its first user 10 to 20 us a page: half of the frame in which the hub or the
// first run opens. So the heap gets that much room while the loading bar is on, and keeps it.
void LoadAhead::KeepRoom() {
  constexpr int kMegabytes = 24;             // the hub's and a run's
  steps_.push_back([] { malloc_trim(0); });  // decoding and reading have left much free, all over the heap
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
  auto room = std::make_shared<std::vector<std::string>>();
  for (int i = 0; i < kMegabytes; ++i) steps_.push_back([room] { room->emplace_back(1 << 20, ' '); });
  steps_.push_back([room] { room->clear(); });
}

void LoadAhead::Read(const char* folder) {
  for (const std::string& path : Resources::List(folder)) {
    if (path.starts_with("scenes/gallery")) continue;  // no player sees it
    steps_.push_back([path] {
      if (!Resources::Load<Asset>(path)) Resources::Load<SceneObject>(path);
    });
  }
}

bool LoadAhead::Continue(double seconds) {
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::duration<double>(seconds);
  while (next_ < steps_.size()) {
    steps_[next_++]();
    if (Clock::now() >= end) break;
  }
  return next_ < steps_.size();
}

}  // namespace game
