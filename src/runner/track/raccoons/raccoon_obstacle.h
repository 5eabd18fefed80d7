#pragma once
#include "runner/track/raccoons/raccoon_character_controller.h"
#include "runner/track/triggers/audio_trigger.h"

namespace game {

class ParticleSystemComponent;
class RaccoonHpBarController;

// What raccoons may wear in a season.
struct AddOnConfig {
  RaccoonsConfigType raccoonsConfigType = RaccoonsConfigType::Default;
  std::vector<engine::Ref<engine::SceneObject>> AddOns;
  void Describe(engine::Fields&);
  engine::SceneObject* GetRandomAddOn() const;                              // null when there are none
  static RaccoonsConfigType ParseRaccoonConfigType(std::string_view text);  // of the remote configuration
};

// What a raccoon of some level is worth.
struct RaccoonLevelConfig {
  game::RaccoonLevel RaccoonLevel = game::RaccoonLevel::Level1;
  int HitWorth = 1;                       // raccoons that it counts for
  std::vector<AddOnConfig> AddOnConfigs;  // no run puts them on
  DESCRIBE(RaccoonLevel, HitWorth, AddOnConfigs)
};

// A raccoon on the track. It notices the hero, who strikes it when he runs into it: as long as it has hit points left
// it is pushed back, then it flies away and counts for the run. Base of all kinds of raccoons.
class RaccoonObstacle : public AudioTrigger {
 public:
  void Describe(engine::Fields&) override;
  void OnInstantiate() override;
  void Init(RunnerController& runnerController, const PlaceableProxyData& data, engine::Vec3 offset,
            engine::Vec3 characterPosition) override;
  void OnUpdate(float deltaTime, CharacterPathKinematics& hero) override;
  void OnDeSpawn(PrefabPoolManager& pool) override;
  void OnCustomTriggerEnter() override { OnRaccoonHit(ClearType::Hit); }
  void HandleClear(ClearType type, engine::Vec3) override { OnRaccoonHit(type); }
  bool CanDespawnOnClearType(ClearType) const override { return false; }
  bool CanClearWithShockwave() const override { return true; }
  ParticleType GetDestructionType() const override { return ParticleType::None; }
  engine::Vec3 DeSpawnPosition() const override;
  engine::Vec3 NearPoolMovePosition() const override;
  void OffsetWorld(engine::Vec3 offset) override;
  void TriggerStartAction() override;

  virtual void OnRaccoonHit(ClearType type);  // the hero runs into it, or a power reaches it
  void OnHandSwordHit(ClearType type);        // his thrown sword does
  void SetMoveWithPlayer(float side);         // it sticks to the picture, at that side of its middle
  void OnRaccoonDisappear();                  // its puff
  void ResetPushback();                       // it stands where it is, and can be struck again
  void ResetBounceback();

  game::RaccoonType raccoonType = game::RaccoonType::Basic;
  int Hp = 1;
  int Atk = 1;  // what a special one takes from the hero's health
  engine::Ref<RaccoonCharacterController> raccoon;

 protected:
  struct Slide {
    engine::Vec3 from{0}, to{0};
    float percentage = 0;
  };

  virtual void ResetOnInit();
  virtual float GetTriggerDistance(float speed);
  virtual void Trigger();  // it notices the hero
  virtual void OnRegularHit() { StartPushBack(); }
  virtual void OnFinalHit(ClearType type);
  virtual void Defeat(bool withCollision);
  void StartPushBack();
  void StartBounceBack();
  void SmashWhenDefeatEnds();  // big ones break all around them where they come down; call it once
  void DetermineAndSetLevel();
  engine::Vec3 GetClearPosition() const;

  game::RaccoonLevel CurrentLevel = game::RaccoonLevel::Level1;
  float CurrentPlayerSpeed = 0, DistanceToCharacter = 0;
  bool Triggered = false, BouncingBack = false, PushingBack = false;

 private:
  void SpawnRaccoon();
  void OnDefeatEnd();
  const RaccoonLevelConfig& GetLevelConfig(game::RaccoonLevel level) const;
  float GetCurrentBlockSpeed() const;
  void StayAhead(const CharacterPathKinematics& hero);
  void SetRaccoonScale();
  void HandlePushBouncingBack(float deltaTime);
  void Move(Slide& slide, float deltaTime);
  void StrikeBack();
  void TakeBlow(ClearType type);
  void TryUpdateGoal();
  void OnRaccoonDespawn();
  void LeaveScreen();

  // Authored.
  std::vector<RaccoonLevelConfig> LevelConfigs;
  engine::Ref<engine::SceneObject> RaccoonPrefab, RaccoonPrefabLowQuality;  // its figure, with a controller
  std::vector<engine::Ref<engine::SceneObject>> RaccoonPrefab_list;         // one of several
  engine::Ref<engine::SceneObject> Smoke;                                   // the puff of a blow
  engine::Ref<RaccoonHpBarController> hpBarScript;                          // optional

  engine::Ref<ParticleSystemComponent> Smack;  // the puff's particles
  engine::Quat DefaultRotation = engine::kNoRotation;
  int TotalHP = 1, HitWorth = 1;
  float ScaleFloat = 0;
  Slide push_, bounce_;
  engine::Vec3 figurePlace_{0};  // where it stands until the hero sweeps it along
  float swept_ = 0;              // how far he has
  bool CanHit = true, FlaggedForDespawn = false, IsMovingWithPlayer = false;
  // A special one strikes back once. A power reaches it in many frames, and a shield takes only the first blow.
  bool hasStruck_ = false;
};

}  // namespace game
