#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "runner/character/enums.h"

namespace game {

class CharacterInstance;
class CharacterPathKinematics;
class JetBikeController;
class JetbikeAnimationController;
class JetpackBossController;
class LevelBlockData;
class RunnerController;
enum class JetbikeAction : int;

// The gadget stage of a run: the hero mounts the jetbike, the picture cuts through white to the gadget's world, the
// chase there gets faster and faster, and a portal ends it. The run controller leads through these steps; the hero's
// animation controller steps this one and passes his actions on to it.
class RunnerGadgetsController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(RunnerController& run);  // only the first call counts
  void EndRun();

  // --- the steps of a stage, in their order ---
  void PrepareJetbike(CharacterInstance& character);
  void SetGadgetStageLength(float chaseLength, float speedChaseLength);
  void OnWhiteScreenToGadgetStage();
  void OnGadgetStageToTeleportEnd(bool isVictory);
  void OnWhiteScreenFromGadgetStage();  // called at every change of world
  void DismountToCheer();               // a run that is won on the bike ends on his feet

  // --- from the hero; these do nothing unless he rides ---
  void OnUpdate(float deltaTime);
  void TrySetAnimationAction(CharacterAction action);
  void TrySetFightAction(FightAction action);
  void TrySetHitAnimationAction(HitAction action);
  void TrySetAnimationInAir(bool inAir);
  void TrySetShadowValues(float shadowYOffset, float shadowFade);
  void ChangeJetbikeRenderQueue(bool overTunnel);  // also when he doesn't

  // --- for a jetpack boss who flies ahead of him ---
  float DistanceToPlayer() const;
  float BossMovementSpeed() const;
  void OnBossIntroEnd();
  void OnBoxCollect();

  engine::Ref<JetBikeController> jetBikeController;
  engine::Ref<JetbikeAnimationController> characterAnimationController;  // of the rider
  engine::Ref<JetbikeAnimationController> jetbikeAnimationController;    // of the bike
  engine::Ref<JetpackBossController> jetpackBossController;
  std::vector<engine::Vec3> BossMovementNodes;  // the boss's way, from the stage's blocks
  bool Enabled = false;                         // he rides
  float ChaseDistance = 0;                      // of the whole stage
  float SpeedChaseDistance = 0;                 // of its fast part
  float CurrentSpeedIncrease = 0;
  float CurrentDistanceRan = 0;

 private:
  template <class F>
  void ForBothRigs(F call);
  void SetJetbikeAction(JetbikeAction action);
  void Subscribe(bool on);
  void Reset();
  void EnableSuperSpeed(bool on);
  CharacterPathKinematics& Hero() const;

  // --- handlers of the run's events and of the rider's clips ---
  void OnSpeedRampEnter();
  void OnLevelBlockSpawned(const LevelBlockData& block, engine::Vec3 position);
  void OnLevelBlockEntered(const LevelBlockData& block);
  void OffsetWorld(engine::Vec3 offset);
  void GadgetCrash();
  void GadgetRestart();
  void OnDuckStart();
  void OnDuckEnd();
  void OnEnableAnimatedCamera(float blendStart, float blendEnd, bool followCurve, bool clamp);
  void OnDisableAnimatedCamera();
  void SetRandomJumpIndex();

  engine::Ref<RunnerController> runnerController;
  engine::Ref<CharacterInstance> characterInstance;  // while he rides
  float PreviousWorldZPosition = 0;
  float MinDistance = 0;  // the lead that the boss tries to keep
  bool IsSuperSpeed = false, InBossChase = false;
};

}  // namespace game
