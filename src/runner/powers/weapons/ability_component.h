#pragma once
#include <map>
#include <vector>

#include "engine/objects/component.h"
#include "runner/track/enums.h"

namespace game {

class BaseAbility;
class RunnerController;

struct AbilityMap {
  AbilityName abilityName = AbilityName::Kuani;
  engine::Ref<engine::SceneObject> ability;  // a template with a BaseAbility
  void Describe(engine::Fields&);
};

// The weapons of a hero, on his model. It holds one ability of each kind from the start of a run to its end; pickups
// execute them by name.
class AbilityComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run);
  void Dispose();
  void Execute(AbilityName name);  // does nothing when he has no such weapon

 private:
  std::vector<AbilityMap> abilityMaps;
  std::map<AbilityName, engine::Ref<BaseAbility>> m_Abilitys;
};

}  // namespace game
