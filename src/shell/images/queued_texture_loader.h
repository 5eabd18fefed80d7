#pragma once
#include <string>
#include <string_view>

#include "engine/content/enum_names.h"
#include "engine/objects/delegate.h"

namespace engine {
class Texture;
}

namespace game {

ENUM(ImageFileFormat, Unknown, JPEG, PNG)

// Turns downloaded pictures into textures, a few milliseconds' worth a frame. Whoever uses it calls OnUpdate each
// frame. Unused in this edition.
class QueuedTextureLoader {
 public:
  using OnWorkCompleted = engine::Delegate<void(engine::Texture*)>;  // null when it is no PNG or JPEG

  static int EnqueueWorker(std::string buffer, OnWorkCompleted onWorkCompleted);  // its number
  static void CancelWorker(int uid);
  static void OnUpdate();
  static ImageFileFormat GetImageFileFormat(std::string_view buffer);
};

}  // namespace game
