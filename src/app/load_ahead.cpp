#include "app/load_ahead.h"

#include <chrono>

#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"

namespace game {

using namespace engine;

// What others are made of comes first, so that each file takes a moment alone; a run is entered sooner than most
// screens. Pictures are decoded meanwhile, and go to the graphics side as long as the loading bar is on.
LoadAhead::LoadAhead() {
  for (const char* folder : {"atlases", "materials", "meshes"}) Read(folder);
  for (const std::string& path : Resources::List("atlases")) {
    steps_.push_back([path] {
      if (auto* picture = Resources::Load<Texture>(path)) picture->GlTexture();
    });
  }
  for (const char* folder : {"Atlases", "clips", "sound_events", "machines", "characters", "bosses", "track", "scenes",
                             "Prefabs", "sequences", "screens"})
    Read(folder);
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
