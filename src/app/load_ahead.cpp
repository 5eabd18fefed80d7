#include "app/load_ahead.h"

#include <malloc.h>

#include <chrono>

#include "engine/drawing/material.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/texture.h"
#include "engine/objects/scene_object.h"

namespace game {

using namespace engine;

// What others are made of comes first, so that each file takes a moment alone; a run is entered sooner than most
// screens.
LoadAhead::LoadAhead() : pictures_(Resources::List("atlases")) {
  for (const char* folder : {"materials", "meshes", "Atlases", "town", "clips", "sound_events", "machines",
                             "characters", "bosses", "track", "scenes", "Prefabs", "sequences", "screens"})
    Read(folder);
  KeepRoom();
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
    steps_.push_back([this, path] {
      if (Resources::Load<Asset>(path)) return;
      if (const SceneObject* object = Resources::Load<SceneObject>(path)) CompileShaders(*object);
    });
  }
}

// A driver needs some milliseconds to make a shader ready: too long for the frame of a run that first draws with it,
// and too long for a frame that makes several ready.
void LoadAhead::CompileShaders(const SceneObject& object) {
  for (Renderer* renderer : object.GetAllBelow<Renderer>()) {
    const auto* moved = dynamic_cast<SkinnedMeshRenderer*>(renderer);
    const bool skinned = moved && moved->mesh && moved->mesh->Skinned();
    for (const Ref<Material>& material : renderer->SharedMaterials()) {
      steps_.push_front([material, skinned] {
        if (material) material->GetShader().Variant(material->Pack().mix, skinned);
      });
    }
  }
}

// Pictures are decoded beside the main thread, a few at a time: each takes 20 MB until it is on the graphics side. That
// can take most of a tenth of a second, so a frame has one at most.
void LoadAhead::ContinuePictures() {
  constexpr size_t kAtATime = 3;
  for (; decoding_.size() < kAtATime && nextPicture_ < pictures_.size(); ++nextPicture_)
    if (auto* picture = Resources::Load<Texture>(pictures_[nextPicture_])) decoding_.push_back(picture);
  const auto decoded = std::ranges::find_if(decoding_, [](const auto& picture) { return picture->Decoded(); });
  if (decoded == decoding_.end()) return;
  (*decoded)->GlTexture();
  decoding_.erase(decoded);
}

bool LoadAhead::Continue(double seconds) {
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::duration<double>(seconds);
  ContinuePictures();
  while (!steps_.empty() && Clock::now() < end) {
    const std::function<void()> step = std::move(steps_.front());
    steps_.pop_front();
    step();  // may put others in front
  }
  return !steps_.empty() || !decoding_.empty();
}

}  // namespace game
