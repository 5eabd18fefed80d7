#include "engine/objects/component.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(Component);

void Component::Describe(Fields& f) { f("Enabled", enabled_); }

const std::string& Component::Name() const { return node_ ? node_->Name() : Object::Name(); }

void Component::SetUp(const ClassInfo& type, SceneObject& node) {
  node_ = &node;
  hooks_ = type.Hooks();
}

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (!node_ || !node_->Active() || !startedUp_ || switchingOn_) return;
  if (enabled)
    World::Instance().StartRunning(*this);
  else
    World::Instance().StopRunning(*this);
}

void Component::SetResting(bool resting) {
  if (resting_ == resting) return;
  resting_ = resting;
  if (running_) World::Instance().RestingChanged(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) { return World::Instance().Start(*this, std::move(routine)); }
void Component::StopRoutine(RoutineHandle routine) { World::Instance().Stop(routine); }
void Component::StopRoutines() { World::Instance().StopRoutinesOf(*this); }

void Component::Invoke(std::string_view operation, float seconds) {
  const Operation* call = Class().FindCall(operation, 0);
  if (!call) {
    LogError(ToText() + " has no operation " + std::string(operation) + " to call later.");
    return;
  }
  World::Instance().CallLater(Delegate<void()>(this, [this, call] { call->call(*this, {}); }), seconds, operation);
}
void Component::CancelInvoke(std::string_view operation) { World::Instance().CancelCalls(*this, nullptr, operation); }
void Component::CancelInvokes() { World::Instance().CancelCalls(*this, nullptr, {}); }
void Component::InvokeLater(Delegate<void()> call, float seconds) {
  World::Instance().CallLater(std::move(call), seconds, {});
}
void Component::CancelLater(const Delegate<void()>& call) { World::Instance().CancelCalls(*this, &call, {}); }
bool Component::WaitsFor(const Delegate<void()>& call) { return World::Instance().WaitsFor(call); }

}  // namespace engine
