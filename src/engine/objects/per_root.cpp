#include "engine/objects/per_root.h"

#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <vector>

namespace engine {

namespace {

struct Entry {
  void (*destroy)(void*);
  void* owner;
};
std::mutex rootsMutex;
std::vector<Entry> entries;  // in order of making
bool ending = false;

}  // namespace

bool RootIsEnding() {
  std::lock_guard lock(rootsMutex);
  return ending;
}

namespace detail {

void RequireRoot() {
  if (RootIsEnding()) throw std::logic_error("a per-root object was asked for during the teardown");
}

void OnRootEnd(void (*destroy)(void*), void* owner) {
  std::lock_guard lock(rootsMutex);
  entries.push_back({destroy, owner});
}

void ForgetRootEnd(void* owner) {
  std::lock_guard lock(rootsMutex);
  std::erase_if(entries, [owner](const Entry& entry) { return entry.owner == owner; });
}

void EndRoot() {
  std::unique_lock lock(rootsMutex);
  ending = true;
  while (!entries.empty()) {
    const Entry entry = entries.back();
    entries.pop_back();
    lock.unlock();
    entry.destroy(entry.owner);
    lock.lock();
  }
  ending = false;
}

}  // namespace detail

}  // namespace engine
