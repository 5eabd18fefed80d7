#include "runner/effects/character_base_fvx_config.h"

#include "engine/platform/log.h"
#include "foundation/util/string_utils.h"

namespace game {

using engine::Ref;
using engine::SceneObject;

CLASS(CharacterBaseFVXConfig);

void FVXInfo::Describe(engine::Fields& f) {
  f("Descript", Descript)("EffectName_DevADD", EffectName_DevADD)("rootName", rootName);
  f.Optional("FVX_Prefab", FVX_Prefab)("LocalPos", LocalPos)("LocalRot", LocalRot);
}

void CharacterBaseFVXConfig::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("FVX_List", FVX_List)("Boss_FVX_List", Boss_FVX_List)("Fever_FVX_List", Fever_FVX_List);
}

std::unique_ptr<CharacterBaseFVXConfig> CharacterBaseFVXConfig::Copy() const {
  auto copy = std::make_unique<CharacterBaseFVXConfig>();
  copy->FVX_List = FVX_List;
  copy->Boss_FVX_List = Boss_FVX_List;
  copy->Fever_FVX_List = Fever_FVX_List;
  return copy;
}

SceneObject& CharacterBaseFVXConfig::Make(const FVXInfo& info) const {
  SceneObject* parent = RootSceneObject.Get();
  if (StringUtils::HasText(info.rootName)) {
    // His own joint first: another hero in the scene has one of the same name.
    SceneObject* named = parent->FindBelow(info.rootName);
    if (!named) named = engine::FindObject(info.rootName);
    if (named) parent = named;
  }
  SceneObject& effect = engine::Instantiate(*info.FVX_Prefab, parent);
  effect.SetLocalPosition(info.LocalPos);
  effect.SetLocalEuler(info.LocalRot);
  effect.SetActive(false);
  return effect;
}

void CharacterBaseFVXConfig::InitBaseEffectDic() {
  for (auto& [name, effect] : std::exchange(BaseEffectDic, {}))
    if (effect) engine::Destroy(effect.Get());
  for (auto& info : FVX_List) {
    if (Find(BaseEffectDic, info.EffectName_DevADD))
      engine::LogError("Two effects of a hero are named " + info.EffectName_DevADD);
    AddBaseEffectDic(info);
  }
}

void CharacterBaseFVXConfig::AddBaseEffectDic(const FVXInfo& info) {
  auto [place, isNew] = BaseEffectDic.try_emplace(std::string(StringUtils::Trim(info.EffectName_DevADD)));
  if (isNew && info.FVX_Prefab) place->second = Make(info);
}

void CharacterBaseFVXConfig::RevertFVX_List(FVXList_Type type) {
  if (type == FVXList_Type::None) return;
  const bool boss = type == FVXList_Type::BossFight;
  for (auto& info : boss ? Boss_FVX_List : Fever_FVX_List) {
    if (!info.FVX_Prefab) continue;
    auto& effect = (boss ? BossEffectDic : FeverEffectDic)[std::string(StringUtils::Trim(info.EffectName_DevADD))];
    if (!effect) effect = Make(info);
  }
}

void CharacterBaseFVXConfig::RevertFVX_List(std::vector<Ref<SceneObject>>& objects, FVXList_Type type) {
  if (type == FVXList_Type::None) return;
  for (auto& info : type == FVXList_Type::BossFight ? Boss_FVX_List : Fever_FVX_List)
    objects.push_back(info.FVX_Prefab ? Make(info) : engine::NewObject(info.EffectName_DevADD));
}

const Ref<SceneObject>* CharacterBaseFVXConfig::Find(const Effects& effects, std::string_view name) {
  auto found = effects.find(StringUtils::Trim(name));
  return found == effects.end() ? nullptr : &found->second;
}

void CharacterBaseFVXConfig::SetActive(const Effects& effects, std::string_view name, bool active) {
  if (auto* effect = Find(effects, name); effect && *effect) (*effect)->SetActive(active);
}

void CharacterBaseFVXConfig::HideAll(const Effects& effects) {
  for (auto& [name, effect] : effects)
    if (effect) effect->SetActive(false);
}

void CharacterBaseFVXConfig::ReturnBaseFVX(std::string_view name, Ref<SceneObject>& found) const {
  if (auto* effect = Find(BaseEffectDic, name)) found = *effect;
}

}  // namespace game
