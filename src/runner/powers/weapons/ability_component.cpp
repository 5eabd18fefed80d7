/*
 * Makes an ability from each template under the hero's node, gives it the run and executes it by
 * name until Dispose destroys it.
 */
#include "runner/powers/weapons/ability_component.h"

#include "engine/objects/scene_object.h"
#include "runner/powers/weapons/abilities.h"

namespace game {

CLASS(AbilityComponent);

void AbilityMap::Describe(engine::Fields& f) { f("abilityName", abilityName)("ability", ability); }

void AbilityComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("abilityMaps", abilityMaps);
}

void AbilityComponent::Init(RunnerController& run) {
  // Without this a second Init would leave the old abilities in use, because emplace does not
  // replace an entry that exists.
  Dispose();
  for (const AbilityMap& map : abilityMaps) {
    engine::Ref<BaseAbility> ability = engine::Instantiate(*map.ability, &Node()).Get<BaseAbility>();
    ability->Init(run);
    m_Abilitys.emplace(map.abilityName, ability);
  }
}

void AbilityComponent::Dispose() {
  for (auto& [name, ability] : m_Abilitys)
    if (ability) engine::Destroy(&ability->Node());
  m_Abilitys.clear();
}

void AbilityComponent::Execute(AbilityName name) {
  if (auto found = m_Abilitys.find(name); found != m_Abilitys.end()) found->second->Execute();
}

}  // namespace game
