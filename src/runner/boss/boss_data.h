#pragma once
#include "engine/content/resources.h"
#include "runner/boss/qte_data.h"

namespace engine {
class SceneObject;
}

namespace game {

class AbstractAudioEventData;
class WorldData;

ENUM(BossSubType, Normal, NoBossFight, SpecialEvent, BountyBox)

// One boss: his strength, how he flies, what he looks like and how he ends. A stage names the boss that is met in it;
// his attacks are things on that stage's boss blocks. The asset's name stands for him in the saved health.
class BossData : public engine::Asset {
 public:
  struct BossFightSound {
    SoundType type = SoundType::Talk_Intro;
    std::vector<engine::Ref<AbstractAudioEventData>> Lib;  // one of them is drawn
    void Describe(engine::Fields&);
  };

  void Describe(engine::Fields&) override;
  int LowerHealthRemind() const { return int(MaxHealth * BossLowerHealthPercent / 100); }
  bool HasBossFight() const { return Type != BossSubType::NoBossFight; }

  BossSubType Type = BossSubType::Normal;
  float MaxHealth = 1000;
  int AttackPower = 10;              // of his shots
  std::vector<int> HealthToCrazy;    // at the first of them he may go wild
  float BossLowerHealthPercent = 0;  // below it he complains
  std::vector<QTEData> Qtedatas;     // the windows that follow his defeat
  engine::Ref<WorldData> nextWorld;  // his defeat leads to that world's boss

  float RunAwayCharacterDistance = 10;  // he keeps so far ahead of the hero
  float BossExtraDistance = 10;         // and appears so much further, at a speed of 12
  float SpeedFactor = 3;                // so much faster or slower than the hero he flies to get there,
  float SpeedBlendDistance = 20;        // from this distance on

  engine::Ref<engine::SceneObject> BossPrefab, ASMprefab;  // templates: the ship, and the machine that animates it
  engine::Ref<engine::SceneObject> EnvironmentPrefab, BossFightBackgroundPrefab;  // of the fight's scene; optional
  engine::Color BackgroundColorTop = engine::kWhite, BackgroundColorBottom = engine::kWhite;
  engine::Vec3 BossScale{1};  // during the fight
  float BossScaleVector = 0;  // the share of the way to scale 1 that a frame takes when the final sequence begins
  std::vector<BossFightSound> BossFightSoundLib;
  std::string IconName;  // in BossIcon/
};

}  // namespace game
