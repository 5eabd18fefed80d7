#pragma once
// The authored data of the playable characters, in content/characters/. The CharacterManager holds one of each.
#include <map>
#include <optional>

#include "characters/skins/character_skin_group.h"
#include "engine/geometry/curve.h"
#include "runner/effects/character_base_fvx_config.h"

namespace game {

class ProjectilesConfiguration;

// All characters, and what they carry and send out in runs. Of two groups that fit a look-up the first counts.
class CharacterCustomizations : public engine::Asset {
 public:
  using Prefab = engine::Ref<engine::SceneObject>;
  void Describe(engine::Fields&) override;

  // These answer null, false or None for an unknown id.
  CharacterSkinGroup* GetSkinGroupBySkinId(std::string_view id) const;
  CharacterSkinGroup* GetSkinDataBySkinId(std::string_view id) const { return GetSkinGroupBySkinId(id); }
  CharacterSkinGroup* GetSkinGroupBySkinData(const CharacterSkinGroup& group) const {
    return GetSkinGroupBySkinId(group.Id);
  }
  engine::SceneObject* GetSkinAnimationStateMachineBySkinId(std::string_view id) const;
  bool GetWeaponIsMerge(std::string_view id) const;
  CharacterType GetCharacterTypeBySkinId(std::string_view id) const;

  CharacterSkinGroup& GetSkinGroupByType(CharacterType type) const;  // raises an error when there is none
  // With a world's index only those at places up to that index.
  std::vector<engine::Ref<CharacterSkinGroup>> GetCharactersExceptType(CharacterType except,
                                                                       std::optional<int> worldIndex) const;

  std::vector<engine::Ref<CharacterSkinGroup>> CharacterSkinGroups;
  float LerpForHologramAnimation = 0, HologramAnimationIntensity = 1, HologramAnimationSpeed = 0.5f;
  engine::Curve HologramAnimationCurveUp = engine::Curve::EaseInOut(0, 0, 1, 1);
  engine::Curve HologramAnimationCurveDown = engine::Curve::EaseInOut(0, 1, 1, 0);
  engine::Ref<game::ProjectilesConfiguration> ProjectilesConfiguration;
  Prefab TunnelReference, KiteReference, SnowballReference;
  Prefab MagnetReference, ShieldReference, DoubleCoinReference, PowerReference, CoinPickupReference;
  Prefab VertigoReference, SmackReference, FloorFallSmokeReference, HitSmokeReference, RopeSparksReference;
  Prefab FireworksReference, WaterSplashReference, CheckpointHitReference, SaveMeChargeReference;
};

struct CharacterAnimaList {
  std::string stateName;
  std::vector<std::string> animPaths;  // one for each of the state's variants
  DESCRIBE(stateName, animPaths)
};
struct CharacterAnimaGroup {
  std::string characterId;
  std::vector<CharacterAnimaList> animaList;
  DESCRIBE(characterId, animaList)
};

// Clips that a character plays in place of those that the heroes' machine names.
class CharacterAnimaCustomizations : public engine::Asset {
 public:
  using ClipPaths = std::map<std::string, std::vector<std::string>>;  // by state
  void Describe(engine::Fields&) override;
  void OnLoad() override;
  const ClipPaths& GetAnimaDicByCharacterId(const std::string& characterId) const;  // empty for an unknown one

 private:
  std::vector<CharacterAnimaGroup> CharacterAnimGroups;
  std::map<std::string, ClipPaths> CharacterAnimaGroups;
};

struct SkinEffectGroup {
  std::string characterId;
  std::vector<FVXInfo> fVXInfos;
  DESCRIBE(characterId, fVXInfos)
};

// The effects with which a skin makes its entrance.
class SkinShowEffectCustomizations : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  std::vector<FVXInfo> GetSkinShowEffectFVXInfoByCharacterId(const std::string& characterId) const;

 private:
  std::vector<SkinEffectGroup> SkinEffectInfos;
};

}  // namespace game
