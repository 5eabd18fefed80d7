#pragma once
// The app-wide channel: listeners of an integer id or of a text key are called at once, with one piece of data. The ids
// in use stand in common_events.h; the keys are server paths whose answer has been handled. Main thread only.
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/objects/delegate.h"
#include "engine/objects/value.h"

namespace game {

using OnEvent = engine::Delegate<void(const engine::Value&)>;

class EventBus : public engine::Object {
 public:
  // A listener (an object and its function) is held once for each id or key. What listeners add or remove during a
  // firing counts from the next one on.
  void AddListener(int eventId, const OnEvent& listener) { Add(byId_[eventId], listener); }
  void AddListener(std::string_view eventKey, const OnEvent& listener);
  void RemoveListener(int eventId, const OnEvent& listener);
  void RemoveListener(std::string_view eventKey, const OnEvent& listener);

  void FireEvent(int eventId, const engine::Value& eventData = {}) const;
  void FireEvent(std::string_view eventKey, const engine::Value& eventData = {}) const;

 private:
  using Listeners = engine::Event<const engine::Value&>;
  static void Add(Listeners& listeners, const OnEvent& listener);
  std::unordered_map<int, Listeners> byId_;
  std::map<std::string, Listeners, std::less<>> byKey_;
};

}  // namespace game
