#pragma once
#include "engine/geometry/curve.h"
#include "runner/track/pickups/pickup.h"

namespace game {

// A gold button. It turns, flies to the hero when a magnet pulls it, and is two buttons while gold counts double.
class Coin : public Pickup {
 public:
  enum class State { Single, WaitingForDoubleAnimation, WaitingForSingleAnimation, Double, Spawning };

  Coin() { Boost = BoostType::Coin; }
  void Describe(engine::Fields&) override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnPlaced() override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnDoubleCoins(bool start) override;
  void OnCustomTriggerEnter() override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  void TriggerEndAction() override { Animate(State::Spawning, SquashClip); }
  void PlayCoinSpawnAnimation() { Animate(State::Spawning, SpawnClip); }
  void StartMagnetAnimation() { InMagnetAnimation = true; }

 private:
  void ShowLook(bool doubled, bool atOnce);
  void Animate(State state, const engine::Curve& clip);
  void UpdateCoinVacuumPosition(const CharacterPathKinematics& hero, float distance);

  engine::Ref<engine::SceneObject> Mesh;
  engine::Ref<engine::SceneObject> DoubleMesh;
  engine::Ref<engine::SceneObject> GlowMesh;        // left out at low quality
  AudioEventObject DoubleGoldBar;                   // in place of the trigger sound while gold counts double
  engine::Curve ChangeClip, SpawnClip, SquashClip;  // the mesh's size over seconds
  float RotationSpeed = 100;                        // degrees a second
  float RotationOffset = 20;                        // degrees for each unit along the track
  float DoubleCoinsAnimationDelay = 0.2f, DoubleCoinsTimer = 0;
  State CurrentState = State::Single;
  const engine::Curve* playing_ = nullptr;
  float played_ = 0, turned_ = 0;
  bool InMagnetAnimation = false;
};

}  // namespace game
