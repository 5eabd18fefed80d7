#include "runner/powers/weapons/ability_component.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"

namespace game {

CLASS(AbilityComponent);

void AbilityMap::Describe(engine::Fields& f) { f("abilityName", abilityName)("ability", ability); }

void AbilityComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("abilityMaps", abilityMaps);
}

void AbilityComponent::Init(RunnerController&) {}
void AbilityComponent::Dispose() {}
void AbilityComponent::Execute(AbilityName) { engine::Unbuilt("weapons"); }

}  // namespace game
