/*
 * Ties the names of a boss's values to the members that hold them, from health and speed to
 * prefabs and sounds; BossCharacterManager takes the ship and its animation machine from here.
 */
#include "runner/boss/boss_data.h"

#include "audio/audio_event_data.h"
#include "engine/objects/scene_object.h"
#include "runner/core/streaming/world_data.h"

namespace game {

CLASS(BossData);

void BossData::BossFightSound::Describe(engine::Fields& f) { f("type", type)("Lib", Lib); }

void BossData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  // The text is the key, not the member: a member can be renamed freely as long as its text stays
  // the same.
  f("Type", Type)("MaxHealth", MaxHealth)("AttackPower", AttackPower)("HealthToCrazy", HealthToCrazy);
  f("BossLowerHealthPercent", BossLowerHealthPercent)("Qtedatas", Qtedatas)("nextWorld", nextWorld);
  f("RunAwayCharacterDistance", RunAwayCharacterDistance)("BossExtraDistance", BossExtraDistance);
  f("SpeedFactor", SpeedFactor)("SpeedBlendDistance", SpeedBlendDistance);
  f("BossPrefab", BossPrefab)("ASMprefab", ASMprefab)("EnvironmentPrefab", EnvironmentPrefab);
  f("BossFightBackgroundPrefab", BossFightBackgroundPrefab);
  f("BackgroundColorTop", BackgroundColorTop)("BackgroundColorBottom", BackgroundColorBottom);
  f("BossScale", BossScale)("BossScaleVector", BossScaleVector);
  f("BossFightSoundLib", BossFightSoundLib)("IconName", IconName);
}

}  // namespace game
