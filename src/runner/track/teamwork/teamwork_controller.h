#pragma once
#include "engine/objects/component.h"

namespace sequencing {
class PloverSequence;
}

namespace game {

class BigTeamworkRaccoonObstacle;
class CharacterInstance;
class CharacterManager;
class RunnerController;
class TeamworkAnimationController;
enum class TeamworkAnimationAction : int;

// The rescue of a friend whom a guard holds. When the hero rams the guard, the friend dashes ahead and clears the lane
// while the guard is knocked out; when he passes by, both are gone. The run owns one and steps it; a guard that is
// placed while there is no other rescue begins the next.
class TeamworkController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(CharacterManager& characters, RunnerController& run);  // only the first call counts
  void SpawnTrappedCharacter();                                    // some hero other than the runner
  void PrepareTeamwork(BigTeamworkRaccoonObstacle& guard);         // does nothing without a friend
  void OnUpdate(float deltaTime);
  void OnLateUpdate();
  void Reset();  // guard and friend go
  void EndRun();

  engine::Ref<CharacterInstance> TrappedCharacter;  // there from the placing of his guard to the rescue's end

 private:
  void PrepareTrappedCharacter(engine::SceneObject& guard);
  void PrepareRaccoon();
  void SetTeamworkAnimationAction(TeamworkAnimationAction action);
  void ListenToCheckpoint(bool on);
  void ListenToClips();
  void MoveWithPlayer();
  void TryDespawnRaccoon();
  void TryDespawnTrappedCharacter();
  engine::SceneObject& FriendModel() const;

  // --- what the checkpoint tells ---
  void OnTeamworkAlert();
  void OnTeamworkCheckpointHit();
  void OnTeamworkExit();

  // --- what the clips tell ---
  void OnFriendDashStart();
  void OnFriendDashEnd();
  void OnRaccoonKO();
  void OnSlowMotionStart();
  void OnSequenceEnd();
  void OnRaccoonPushbackStart() { ShouldClearWithRaccoon = true; }
  void OnRaccoonPushbackEnd() { ShouldClearWithRaccoon = false; }
  void OnRaccoonDisappear();
  void OnRaccoonScratch(bool on);
  void OnRaccoonDespawn();

  engine::Ref<TeamworkAnimationController> TrappedAnimationController, RaccoonAnimationController;
  engine::Ref<engine::SceneObject> RaccoonScratchMarksSequenceReference, TeamworkDashSequenceReference;
  engine::Ref<sequencing::PloverSequence> RaccoonScratchMarksSequence, TeamworkDashSequence;  // lent to the two models

  engine::Ref<RunnerController> runnerController;
  engine::Ref<CharacterManager> characterManager;
  engine::Ref<BigTeamworkRaccoonObstacle> RaccoonObstacleToDespawn;
  engine::Ref<engine::SceneObject> PreviousTrappedParent;
  float DistanceToCharacterOnImpact = 0;  // how far the two stay ahead of the hero
  bool ShouldDespawnRaccoon = false, ShouldClearWithDash = false, ShouldClearWithRaccoon = false;
  bool ShouldMoveWithPlayer = false, shouldDespawnFriend_ = false;
};

}  // namespace game
