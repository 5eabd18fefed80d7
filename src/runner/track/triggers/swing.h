#pragma once
#include "runner/track/triggers/base_trigger.h"

namespace engine {
class StatePlayer;
}

namespace game {

// A crane: the hero grabs its hook, swings along with it and flies off. Its clip says when he may move again and when
// he lets go.
class Swing : public BaseTrigger {
 public:
  void Describe(engine::Fields&) override;
  void OnInstantiate() override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  engine::Vec3 DeSpawnPosition() const override;
  void OnSwingRelease();
  void OnSwingEnd();

 protected:
  void TriggerAction() override;

 private:
  engine::Ref<engine::StatePlayer> Animator;
  engine::Ref<engine::SceneObject> HookJoint;  // he hangs from it
  bool IsSwinging = false;
};

}  // namespace game
