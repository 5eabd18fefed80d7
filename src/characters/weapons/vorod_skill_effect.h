#pragma once
#include "data/enums.h"
#include "engine/objects/component.h"

namespace engine {
class ParticleSystem;
}  // namespace engine

namespace game {

// The glitter on the hero when a skill begins to act. Every hero carries one.
class VorodSkillEffect : public engine::Component {
 public:
  static VorodSkillEffect* Instance();  // the selected hero's; null when he has none

  void Describe(engine::Fields&) override;
  void PlaySkillEffect(const std::vector<SkillType>& skills);  // one after the other
  void Play(SkillType skill);                                  // some skills have none
  void HideCharacterEffect();

 private:
  engine::Routine PlayInTurn(std::vector<SkillType> skills);

  engine::Ref<engine::ParticleSystem> effect_AddHp, effect_AddATK, effect_Heal, effect_Score, effect_Gold;
};

}  // namespace game
