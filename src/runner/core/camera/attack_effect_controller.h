#pragma once
#include <vector>

#include "engine/content/resources.h"
#include "engine/objects/component.h"

namespace game {

class BlurEffect;
class ShakeCamera;

// How a hit is felt: a blurred picture, a jitter, and a hero who stands still for a moment.
class AttackEffectConfig : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  float ShackTimes = 0.5f, BlurTimes = 0.2f;  // seconds
  float FreezeFlameScale = 0.1f;              // the speed of his clips meanwhile
  bool BlurEffect_Enable = false, Shake_Enable = false, FreezeFlame_Enable = false;
  int FreezeFlameCount = 1;  // 2 and 3 freeze for two frames, all others for one
  int Blur_Step = 0;         // its strength
  float Center_X = 0, Center_Y = 0;
};

// Plays them on the run camera, at high quality only. A new one cuts the last one short.
class AttackEffectController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnDisable() override { Stop(); }
  void SetConfigData(int index);  // of the hit: 0 basic, 1 weak, 2 normal, 3 strong

  std::vector<engine::Ref<AttackEffectConfig>> AtkFXList;

 private:
  void Stop();
  void DisableBlurEffect();
  engine::Routine Freeze(int frames, float speed);

  engine::Ref<AttackEffectConfig> BasicEffectConfig;  // for those that the list lacks
  bool frozen_ = false;
};

}  // namespace game
