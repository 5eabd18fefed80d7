#include "characters/skins/character_customizations.h"

#include "foundation/logging/assert.h"
#include "runner/effects/projectile_config.h"

namespace game {

CLASS(CharacterCustomizations);
CLASS(CharacterAnimaCustomizations);
CLASS(SkinShowEffectCustomizations);

void CharacterCustomizations::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("CharacterSkinGroups", CharacterSkinGroups)("LerpForHologramAnimation", LerpForHologramAnimation);
  f("HologramAnimationIntensity", HologramAnimationIntensity)("HologramAnimationSpeed", HologramAnimationSpeed);
  f("HologramAnimationCurveUp", HologramAnimationCurveUp)("HologramAnimationCurveDown", HologramAnimationCurveDown);
  f("ProjectilesConfiguration", ProjectilesConfiguration);
  f("TunnelReference", TunnelReference)("KiteReference", KiteReference)("SnowballReference", SnowballReference);
  f("MagnetReference", MagnetReference)("ShieldReference", ShieldReference)("DoubleCoinReference", DoubleCoinReference);
  f("PowerReference", PowerReference)("CoinPickupReference", CoinPickupReference);
  f("VertigoReference", VertigoReference)("SmackReference", SmackReference)("HitSmokeReference", HitSmokeReference);
  f("FloorFallSmokeReference", FloorFallSmokeReference)("RopeSparksReference", RopeSparksReference);
  f("FireworksReference", FireworksReference)("WaterSplashReference", WaterSplashReference);
  f("CheckpointHitReference", CheckpointHitReference)("SaveMeChargeReference", SaveMeChargeReference);
}

CharacterSkinGroup* CharacterCustomizations::GetSkinGroupBySkinId(std::string_view id) const {
  for (auto& group : CharacterSkinGroups)
    if (group->Id == id) return group.Get();
  return nullptr;
}

engine::SceneObject* CharacterCustomizations::GetSkinAnimationStateMachineBySkinId(std::string_view id) const {
  const CharacterSkinGroup* group = GetSkinGroupBySkinId(id);
  return group ? group->AnimationStateMachine.Get() : nullptr;
}

bool CharacterCustomizations::GetWeaponIsMerge(std::string_view id) const {
  const CharacterSkinGroup* group = GetSkinGroupBySkinId(id);
  return group && group->IsUseWeaponMerge;
}

CharacterType CharacterCustomizations::GetCharacterTypeBySkinId(std::string_view id) const {
  const CharacterSkinGroup* group = GetSkinGroupBySkinId(id);
  return group ? group->CharacterType : CharacterType::None;
}

CharacterSkinGroup& CharacterCustomizations::GetSkinGroupByType(CharacterType type) const {
  const auto found =
      std::ranges::find_if(CharacterSkinGroups, [&](auto& group) { return group->CharacterType == type; });
  Assert::IsTrue(found != CharacterSkinGroups.end(), "Character of type {0} doesn't exist in the List.",
                 engine::NameOf(type));
  return **found;
}

std::vector<engine::Ref<CharacterSkinGroup>> CharacterCustomizations::GetCharactersExceptType(
    CharacterType except, std::optional<int> worldIndex) const {
  std::vector<engine::Ref<CharacterSkinGroup>> others;
  for (size_t i = 0; i < CharacterSkinGroups.size() && !(worldIndex && *worldIndex < int(i)); ++i)
    if (CharacterSkinGroups[i]->CharacterType != except) others.push_back(CharacterSkinGroups[i]);
  return others;
}

// --- clips of their own ---

void CharacterAnimaCustomizations::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("CharacterAnimGroups", CharacterAnimGroups);
}

void CharacterAnimaCustomizations::OnLoad() {
  for (const CharacterAnimaGroup& group : CharacterAnimGroups)
    for (const auto& [state, paths] : group.animaList) CharacterAnimaGroups[group.characterId][state] = paths;
}

const CharacterAnimaCustomizations::ClipPaths& CharacterAnimaCustomizations::GetAnimaDicByCharacterId(
    const std::string& characterId) const {
  static const ClipPaths kNone;
  const auto found = CharacterAnimaGroups.find(characterId);
  return found == CharacterAnimaGroups.end() ? kNone : found->second;
}

// --- entrances ---

void SkinShowEffectCustomizations::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("SkinEffectInfos", SkinEffectInfos);
}

std::vector<FVXInfo> SkinShowEffectCustomizations::GetSkinShowEffectFVXInfoByCharacterId(
    const std::string& characterId) const {
  const auto found = std::ranges::find(SkinEffectInfos, characterId, &SkinEffectGroup::characterId);
  return found == SkinEffectInfos.end() ? std::vector<FVXInfo>() : found->fVXInfos;
}

}  // namespace game
