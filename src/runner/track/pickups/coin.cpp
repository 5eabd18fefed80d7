#include "runner/track/pickups/coin.h"

#include "audio/game_audio_event_manager.h"
#include "engine/objects/scene_object.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

using engine::Vec3;

CLASS(Coin);

namespace {
constexpr float kPullSpeed = 80;  // of a coin that has nearly arrived
}

void Coin::Describe(engine::Fields& f) {
  Pickup::Describe(f);
  f("Mesh", Mesh)("DoubleMesh", DoubleMesh)("GlowMesh", GlowMesh)("DoubleGoldBar", DoubleGoldBar);
  f("ChangeClip", ChangeClip)("SpawnClip", SpawnClip)("SquashClip", SquashClip);
  f("RotationSpeed", RotationSpeed)("RotationOffset", RotationOffset)("DoubleCoinsAnimationDelay",
                                                                      DoubleCoinsAnimationDelay);
}

void Coin::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  Pickup::Init(run, data, offset, characterPosition);
  InMagnetAnimation = false;
  run.AddPlaceableToUpdate(*this);
  Mesh->SetLocalPosition(Vec3(0));
  ShowLook(run.pickUpsController->DoubleCoinsOn, true);
  if (GlowMesh) GlowMesh->SetActive(!Main::Instance().performanceManager->UseLowQuality());
}

void Coin::OnPlaced() {
  Pickup::OnPlaced();
  turned_ = std::fmod(Node().Position().z * RotationOffset, 360.0f);
  Mesh->SetLocalRotation(engine::EulerRotation({0, turned_, 0}));
}

// --- looks ---

void Coin::ShowLook(bool doubled, bool atOnce) {
  if (DoubleMesh) DoubleMesh->SetActive(doubled);
  Animate(doubled ? State::Double : State::Single, ChangeClip);
  if (!atOnce) return;
  playing_ = nullptr;
  Mesh->SetLocalScale(Vec3(1));
}

void Coin::Animate(State state, const engine::Curve& clip) {
  CurrentState = state;
  playing_ = clip.keys.empty() ? nullptr : &clip;
  played_ = 0;
}

void Coin::OnDoubleCoins(bool start) {
  State from = start ? State::Single : State::Double;
  State waits = start ? State::WaitingForDoubleAnimation : State::WaitingForSingleAnimation;
  State waited = start ? State::WaitingForSingleAnimation : State::WaitingForDoubleAnimation;
  if (CurrentState != from && CurrentState != waited) return;
  DoubleCoinsTimer = 0;
  CurrentState = waits;
}

// --- each frame ---

void Coin::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  if (!Node().Active()) return;  // it waits for the switch that shows it
  if (hero.GameOver && InMagnetAnimation) {
    InMagnetAnimation = false;
    Node().SetActive(false);
  }
  const PickUpsController& pickups = *runnerController->pickUpsController;
  if (!PickedUp && (InMagnetAnimation || pickups.MagnetInProgress)) {
    float distance = glm::distance(hero.WorldSpacePosition, Node().Position());
    if (InMagnetAnimation)
      UpdateCoinVacuumPosition(hero, distance);
    else if (distance <= pickups.DefaultMagnetRange)
      StartMagnetAnimation();
  }
  if (CurrentState == State::WaitingForDoubleAnimation || CurrentState == State::WaitingForSingleAnimation) {
    DoubleCoinsTimer += deltaTime;
    if (DoubleCoinsTimer > DoubleCoinsAnimationDelay) ShowLook(CurrentState == State::WaitingForDoubleAnimation, false);
  }
  if (playing_) {
    played_ += deltaTime;
    Mesh->SetLocalScale(Vec3(playing_->Evaluate(played_)));
    if (played_ >= playing_->Duration()) playing_ = nullptr;
  }
  turned_ += RotationSpeed * deltaTime;
  Mesh->SetLocalRotation(engine::EulerRotation({0, turned_, 0}));
}

void Coin::UpdateCoinVacuumPosition(const CharacterPathKinematics& hero, float distance) {
  float away = engine::Clamp01(distance / runnerController->pickUpsController->DefaultMagnetRange);
  Node().SetPosition(
      engine::MoveTowards(Node().Position(), hero.WorldSpacePosition, (1 - away) * kPullSpeed * GameTime::DeltaTime()));
  if (hero.WorldSpacePosition.z + 0.01f >= Node().Position().z) OnCustomTriggerEnter();
}

void Coin::OnCustomTriggerEnter() {
  if (PickedUp) return;
  PickUpsController& pickups = *runnerController->pickUpsController;
  pickups.CoinCollected();
  InMagnetAnimation = false;
  GameAudioEventManager& audio = *Main::Instance().gameAudioEventManager;
  AudioEventObject sound = pickups.DoubleCoinsOn ? DoubleGoldBar : AudioEventOnTrigger;
  sound.Volume = audio.GetCoinVolume();
  sound.Pitch = audio.GetCoinPitch();
  std::swap(sound, AudioEventOnTrigger);
  Pickup::OnCustomTriggerEnter();
  std::swap(sound, AudioEventOnTrigger);
}

void Coin::OnDeSpawn(PrefabPoolManager& pool) {
  runnerController->RemovePlaceableFromUpdate(*this);
  Pickup::OnDeSpawn(pool);
}

}  // namespace game
