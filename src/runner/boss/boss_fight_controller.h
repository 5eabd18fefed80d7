#pragma once
#include <string>

#include "engine/objects/world.h"

namespace game {

class BossStageData;

// The boss fight of a run.
class BossFightController : public engine::Component {
 public:
  bool isBossShow() const { return false; }  // its scene exists
  void Init(const BossStageData& /*stage*/, int /*worldIndex*/, bool /*active*/) {}
  void StartFlyby(bool /*fromIntroStory*/) {}  // shows itself at the beginning of a run
  void StartPreview() {}
  void IniActiveData(bool /*newBoss*/) {}
  void PlayOutro(engine::Vec3 /*position*/) {}
  void IniActiveBossData(bool /*newBoss*/) { engine::Unbuilt("boss fights"); }
  void StartRun(engine::Vec3 /*position*/, bool /*once*/) {}
  void EndRun() {}
  void CleanAllCallback() {}
  void CleanupScene() {}
  bool NeedsUpdate() const { return false; }
  void OnUpdate(float /*deltaTime*/) {}
  void OnLateUpdate(float /*deltaTime*/) {}
  void Pause() {}
  void Resume() {}
  void OnStartUIBossFightLeftTime() {}
  void OnStopBossFightLeftCDTime() {}
  void DamageBoss(float /*amount*/, const std::string& /*attack*/) {}
  void PlaySwordAbilityHited() {}
  void ResetBossToInitScale() {}
  void HandleQteSuccess() {}
  void HandleQteFailed() {}
  void QteAgain() {}
  void resumeRun() { engine::Unbuilt("the run after a boss fight"); }
  float GetBossHealthOnEnd() const { return 0; }
  void ResetBossPositionToCharacterPosition() {}

  bool BossPlayIn = false;  // a fight has begun and isn't over
  bool CanMove = true;
  bool IsQTESceneEnabled = false;  // the run stands while it shows
  bool BossQteFail = false;
  int QTEState = 0;  // of the quick-time event that runs
};

}  // namespace game
