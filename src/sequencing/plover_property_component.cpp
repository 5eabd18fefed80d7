#include "sequencing/plover_property_component.h"

#include "engine/objects/scene_object.h"
#include "sequencing/plover_log.h"

namespace sequencing {

using engine::Object;
using engine::SceneObject;

Object* FindTarget(Object* object, const engine::ClassInfo& type) {
  if (!object || object->Class().IsA(type)) return object;
  auto* node = dynamic_cast<SceneObject*>(object);
  if (auto* component = dynamic_cast<engine::Component*>(object)) node = &component->Node();
  if (&type == &engine::ClassOf<SceneObject>()) return node;
  return node ? node->Get(type) : nullptr;
}

Object* PloverPropertyComponent::OnActor(const SceneObject& actor) const {
  const engine::ClassInfo& wanted = m_TargetComponent ? m_TargetComponent->Class() : *targetType;
  return FindTarget(const_cast<SceneObject*>(&actor), wanted);
}

void PloverPropertyComponent::SetTargets(const PloverActorList& actors) {
  bool same = overridden_ && overridenTargets_.size() == actors.size();
  overridden_ = true;
  if (actors.empty()) return overridenTargets_.clear();
  for (size_t i = 0; i < actors.size(); ++i) {
    if (!actors[i]) {
      PloverLog::ErrorT("Plover", "Object {0}/{1} is null when setting actor list on {2}!", i, actors.size(),
                        ToString());
      return;
    }
    same = same && FindTarget(overridenTargets_[i].Get(), engine::ClassOf<SceneObject>()) == actors[i].Get();
  }
  if (same) return;
  for (auto& actor : actors) {  // before anything changes: the targets stay when one doesn't suit
    if (OnActor(*actor)) continue;
    PloverAssert::IsTrue(false, "Failed to find component of type {0} on {1}!", targetType->Name(), actor->ToText());
  }
  overridenTargets_.clear();
  for (auto& actor : actors) overridenTargets_.emplace_back(OnActor(*actor));
  OnSetTargets(actors.size());
}

std::string PloverPropertyComponent::ToString() const {
  const Object* target = m_TargetComponent.Get();
  return engine::Format("{0} on {1} ({2})", m_MemberName, target ? target->ToText() : "nothing",
                        target ? target->Id() : 0u);
}

}  // namespace sequencing
