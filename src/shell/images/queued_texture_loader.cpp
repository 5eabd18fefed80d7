/*
 * Decodes queued pictures in the order they came, within a time budget for each call of OnUpdate.
 * The number from EnqueueWorker is what CancelWorker needs, and it works only while the picture
 * still waits. The queue is shared by all callers under one root, as the methods are static.
 */
#include "shell/images/queued_texture_loader.h"

#include <chrono>
#include <deque>

#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"

namespace game {

namespace {

struct TextureLoadWorker {
  int uid;
  std::string buffer;
  QueuedTextureLoader::OnWorkCompleted onWorkCompleted;
};
struct WorkerQueue {
  std::deque<TextureLoadWorker> workers;
  int lastUid = 1000;
};
engine::PerRoot<WorkerQueue> queue;

}  // namespace

int QueuedTextureLoader::EnqueueWorker(std::string buffer, OnWorkCompleted onWorkCompleted) {
  // The number is raised before it is used, so the first one handed out is 1001.
  queue->workers.push_back({++queue->lastUid, std::move(buffer), std::move(onWorkCompleted)});
  return queue->lastUid;
}

void QueuedTextureLoader::CancelWorker(int uid) {
  std::erase_if(queue->workers, [&](const TextureLoadWorker& worker) { return worker.uid == uid; });
}

void QueuedTextureLoader::OnUpdate() {
  using Clock = std::chrono::steady_clock;
  constexpr std::chrono::milliseconds kWorkLoadTimePerFrame(9);
  const Clock::time_point begin = Clock::now();
  // The clock is read only between pictures, so a slow one can overrun the 9 milliseconds.
  while (!queue->workers.empty() && Clock::now() - begin <= kWorkLoadTimePerFrame) {
    TextureLoadWorker worker = std::move(queue->workers.front());
    // The worker leaves the queue before its callback runs, so a callback may enqueue or cancel
    // without disturbing it.
    queue->workers.pop_front();
    if (!worker.onWorkCompleted) continue;  // nobody waits for it any more
    engine::Texture* texture = nullptr;
    if (GetImageFileFormat(worker.buffer) != ImageFileFormat::Unknown) {
      texture = &engine::NewAsset<engine::Texture>();
      if (!texture->LoadImage(worker.buffer)) Destroy(std::exchange(texture, nullptr));
    }
    worker.onWorkCompleted(texture);
  }
}

ImageFileFormat QueuedTextureLoader::GetImageFileFormat(std::string_view buffer) {
  // At least one byte must follow the signature, which is 8 bytes long for PNG and 2 for JPEG.
  if (buffer.size() >= 9 && buffer.starts_with("\x89PNG\r\n\x1A\n")) return ImageFileFormat::PNG;
  if (buffer.size() >= 3 && buffer.starts_with("\xFF\xD8")) return ImageFileFormat::JPEG;
  return ImageFileFormat::Unknown;
}

}  // namespace game
