/*
 * Keeps a list of listeners for each id and each key, made when the first listener is added, and
 * calls the whole list within FireEvent.
 */
#include "foundation/events/event_bus.h"

#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

void EventBus::Add(Listeners& listeners, const OnEvent& listener) {
  Assert::NotNull(listener, "listener");
  if (!listeners.Has(listener)) listeners.Add(listener);
}

void EventBus::AddListener(std::string_view eventKey, const OnEvent& listener) {
  // The key is copied into a string only here; the other lookups use the view as it is, which the
  // map's std::less<> allows.
  Add(byKey_[std::string(eventKey)], listener);
}
void EventBus::RemoveListener(int eventId, const OnEvent& listener) {
  Assert::NotNull(listener, "listener");
  // Uses find, not [], so that removing from an unknown id makes no empty list.
  if (auto found = byId_.find(eventId); found != byId_.end()) found->second.Remove(listener);
}
void EventBus::RemoveListener(std::string_view eventKey, const OnEvent& listener) {
  Assert::NotNull(listener, "listener");
  if (auto found = byKey_.find(eventKey); found != byKey_.end()) found->second.Remove(listener);
}

void EventBus::FireEvent(int eventId, const Value& eventData) const {
  if (auto found = byId_.find(eventId); found != byId_.end()) found->second(eventData);
}
void EventBus::FireEvent(std::string_view eventKey, const Value& eventData) const {
  if (auto found = byKey_.find(eventKey); found != byKey_.end()) found->second(eventData);
}

}  // namespace game
