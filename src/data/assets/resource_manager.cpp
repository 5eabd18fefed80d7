#include "data/assets/resource_manager.h"

#include "engine/content/resources.h"

namespace game {

void ResourceManager::UnloadUnusedResources() {
  constexpr double kUnusedSeconds = 300;  // long enough that the next run finds what the last one drew
  engine::Resources::UnloadUnused(kUnusedSeconds);
}

engine::Routine ResourceManager::ExtractArchive(DecompressInfo& info, int64_t /*requiredFreeSpace*/) {
  info.Progress = 1;
  info.Done = true;
  co_return;
}

}  // namespace game
