#pragma once
#include "engine/objects/world.h"
#include "runner/character/enums.h"

namespace game {

class CharacterInstance;
class JetBikeController;
class RunnerController;

// The gadget stage of a run.
class RunnerGadgetsController : public engine::Component {
 public:
  void Init(RunnerController&) {}
  void EndRun() {}
  void PrepareJetbike(CharacterInstance&) { engine::Unbuilt("gadgets"); }
  void OnWhiteScreenToGadgetStage() {}
  void OnWhiteScreenFromGadgetStage() {}
  void OnGadgetStageToTeleportEnd(bool /*victory*/) {}
  void OnUpdate(float /*deltaTime*/) {}
  void TrySetAnimationAction(CharacterAction) {}
  void TrySetFightAction(FightAction) {}
  void TrySetHitAnimationAction(HitAction) {}
  void TrySetAnimationInAir(bool) {}
  void TrySetShadowValues(float /*height*/, float /*distance*/) {}
  void SetGadgetStageLength(float chaseLength, float speedChaseLength) {
    ChaseDistance = chaseLength;
    SpeedChaseDistance = speedChaseLength;
  }
  engine::Ref<JetBikeController> jetBikeController;  // once he rides it
  bool Enabled = false;                              // the hero rides the gadget
  float ChaseDistance = 0, SpeedChaseDistance = 0;
};

}  // namespace game
