#include "engine/platform/device.h"

#include <mutex>

#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/desk_device.h"
#include "engine/platform/log.h"

namespace engine {

namespace {

struct Message {
  std::string node, method, text;
  float after;      // seconds from the frame that takes it over
  double due = -1;  // unscaled
};

struct Post {
  std::mutex lock;
  std::vector<Message> arrived;  // from any thread
  std::vector<Message> waiting;
  std::unique_ptr<Device> device;
};
PerRoot<Post> post;

void Deliver(const Message& message) {
  SceneObject* node = FindObject(message.node);
  if (!node) return LogWarning("A device message found no object " + message.node + " for " + message.method + ".");
  for (Component* component : std::vector(node->Components())) {
    const Operation* operation = component->Class().FindCall(message.method, 1);
    if (!operation) continue;
    try {
      const Value text(message.text);
      operation->call(*component, {&text, 1});
    } catch (const std::exception& error) {
      LogException(error, "device message " + message.method);
    }
    return;
  }
  LogWarning(message.node + " has no operation " + message.method + " for a device message.");
}

}  // namespace

Device& Device::Current() {
  if (!post->device) post->device = std::make_unique<DeskDevice>();
  return *post->device;
}

void Device::Use(std::unique_ptr<Device> device) { post->device = std::move(device); }

void Device::Send(std::string node, std::string method, std::string text, float seconds) {
  std::lock_guard guard(post->lock);
  post->arrived.push_back({std::move(node), std::move(method), std::move(text), seconds});
}

void Device::DeliverMessages() {
  if (!post.Exists()) return;
  std::vector<Message>& waiting = post->waiting;
  {
    std::lock_guard guard(post->lock);
    for (Message& message : post->arrived) {
      message.due = Time::UnscaledSeconds() + double(message.after);
      waiting.push_back(std::move(message));
    }
    post->arrived.clear();
  }
  for (size_t i = 0; i < waiting.size();) {
    if (!Reached(Time::UnscaledSeconds(), waiting[i].due)) {
      ++i;
      continue;
    }
    Message message = std::move(waiting[i]);
    waiting.erase(waiting.begin() + long(i));
    Deliver(message);
  }
}

}  // namespace engine
