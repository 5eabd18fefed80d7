#include "engine/objects/object.h"

#include <deque>
#include <mutex>
#include <vector>

#include "engine/content/describe.h"

namespace engine {

namespace {

// Places outlive every root: a reference kept too long must still find its place, with another id in it.
struct Places {
  std::mutex lock;  // objects are made and ended on any thread
  std::deque<detail::Place> all;
  std::vector<detail::Place*> free;
  uint32_t lastId = 0;
};
Places& ThePlaces() {
  static auto* places = new Places;
  return *places;
}

}  // namespace

Object::Object() {
  Places& places = ThePlaces();
  std::lock_guard guard(places.lock);
  if (places.free.empty()) {
    places.free.push_back(&places.all.emplace_back());
  }
  place_ = places.free.back();
  places.free.pop_back();
  id_ = ++places.lastId;
  *place_ = {this, id_};
}

Object::~Object() {
  ForgetReferences();
  Places& places = ThePlaces();
  std::lock_guard guard(places.lock);
  places.free.push_back(place_);
}

void Object::ForgetReferences() { *place_ = {}; }

const std::string& Object::Name() const { return Class().Name(); }

std::string Object::ToText() const { return Name() + " (" + Class().Name() + ")"; }

const ClassInfo& Object::Class() const {
  if (!class_) class_ = &ClassInfo::Of(typeid(*this));
  return *class_;
}

}  // namespace engine
