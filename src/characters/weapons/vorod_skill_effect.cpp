#include "characters/weapons/vorod_skill_effect.h"

#include "engine/drawing/particle_system.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "shell/main.h"

namespace game {

CLASS(VorodSkillEffect).MustBind();

VorodSkillEffect* VorodSkillEffect::Instance() {
  const auto& hero = Main::Instance().characterManager->SelectedCharacter;
  return hero ? hero->characterController->Node().GetBelow<VorodSkillEffect>(false) : nullptr;
}

void VorodSkillEffect::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("effect_AddHp", effect_AddHp)("effect_AddATK", effect_AddATK)("effect_Heal", effect_Heal);
  f("effect_Score", effect_Score)("effect_Gold", effect_Gold);
}

void VorodSkillEffect::PlaySkillEffect(const std::vector<SkillType>& skills) { StartRoutine(PlayInTurn(skills)); }

engine::Routine VorodSkillEffect::PlayInTurn(std::vector<SkillType> skills) {
  for (SkillType skill : skills) {
    Play(skill);
    co_await engine::Seconds{0.5f};
  }
}

void VorodSkillEffect::Play(SkillType skill) {
  switch (skill) {
    case SkillType::Gold:
      return effect_Gold->Play();
    case SkillType::Score:
      return effect_Score->Play();
    case SkillType::Heal:
      return effect_Heal->Play();
    case SkillType::AddATK:
      return effect_AddATK->Play();
    case SkillType::AddHp:
      return effect_AddHp->Play();
    default:
      return;
  }
}

void VorodSkillEffect::HideCharacterEffect() {
  for (auto& effect : {effect_AddHp, effect_AddATK, effect_Heal, effect_Score, effect_Gold}) effect->Stop();
}

}  // namespace game
