#pragma once
#include <cstdint>

#include "engine/objects/routine.h"

namespace game {

// How far the extraction of an archive has come.
struct DecompressInfo {
  float Progress = 0;  // 0 to 1
  bool FailedDecompressing = false;
  bool Done = false;
};

// Looks after the memory and the files of the game's own content. Loading is engine::Resources::Load.
struct ResourceManager {
  // Frees the graphics memory of pictures and meshes that weren't drawn for some minutes. References stay valid.
  static void UnloadUnusedResources();
  // This edition's content comes unpacked: it is done at once.
  static engine::Routine ExtractArchive(DecompressInfo& info, int64_t requiredFreeSpace);
};

}  // namespace game
