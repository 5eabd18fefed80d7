#include "runner/track/raccoons/raccoon_obstacle.h"

#include "data/save/login_body.h"
#include "engine/drawing/camera.h"
#include "engine/geometry/box_collider.h"
#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/date_time.h"
#include "engine/text/format.h"
#include "foundation/logging/assert.h"
#include "foundation/util/static_random.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_events.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/particle_system_component.h"
#include "runner/effects/performance_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/raccoons/raccoon_hp_bar_controller.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

using engine::Vec3;

CLASS(RaccoonObstacle);

namespace {

constexpr float kPushBackDistance = 14, kBounceBackDistance = 27;
constexpr float kSlideSpeed = 60;          // faster than the hero
constexpr float kScaleStartDistance = 50;  // it is larger than life until the hero is so near
constexpr float kStartScale = 1.75f;
constexpr float kReach = 3.6f;                    // its colliders stick out so far towards the hero
constexpr float kBeatenStays = 15;                // behind the hero: it still flies
constexpr float kSweptAhead = 1.5f;               // of a hero who runs through it
constexpr Vec3 kPuffPosition{0, -0.14f, 1.08f};   // seen from the raccoon's middle
constexpr float kBaseDefeatAspectRatio = 1.778f;  // height by width of the picture in whose middle he would hang

// Percent, by the speed of the stage.
float Level2Chance(int speed) {
  static constexpr std::pair<int, float> kChances[] = {{16, 20},  {18, 40},  {20, 60},  {22, 80},
                                                       {24, 100}, {26, 100}, {28, 100}, {30, 100}};
  for (auto& [of, chance] : kChances)
    if (of == speed) return chance;
  return 0;
}

GoalType GoalOf(RaccoonType type) {
  switch (type) {
    case RaccoonType::Basic:
      return GoalType::HitBasicRaccoons;
    case RaccoonType::Big:
      return GoalType::HitBigRaccoons;
    case RaccoonType::Runner:
      return GoalType::HitRunningRaccoons;
    case RaccoonType::Flyer:
      return GoalType::HitFlyingRaccons;
    case RaccoonType::MadScientist:
      return GoalType::HitScientistRaccons;
    default:
      return GoalType::HitRaccoons;
  }
}

}  // namespace

void RaccoonObstacle::Describe(engine::Fields& f) {
  AudioTrigger::Describe(f);
  f("RaccoonType", raccoonType)("Hp", Hp)("Atk", Atk)("LevelConfigs", LevelConfigs)("RaccoonPrefab", RaccoonPrefab);
  f("RaccoonPrefab_list", RaccoonPrefab_list)("RaccoonPrefabLowQuality", RaccoonPrefabLowQuality)("Smoke", Smoke);
  f.Optional("hpBarScript", hpBarScript);
}

void AddOnConfig::Describe(engine::Fields& f) { f("raccoonsConfigType", raccoonsConfigType)("AddOns", AddOns); }

engine::SceneObject* AddOnConfig::GetRandomAddOn() const {
  return AddOns.empty() ? nullptr : StaticRandom::NextElement(AddOns).Get();
}

RaccoonsConfigType AddOnConfig::ParseRaccoonConfigType(std::string_view text) {
  return text == "halloween" ? RaccoonsConfigType::Halloween : RaccoonsConfigType::Default;
}

// --- from the pool and back ---

void RaccoonObstacle::OnInstantiate() {
  SpawnRaccoon();
  AudioTrigger::OnInstantiate();
  TotalHP = Hp;
}

void RaccoonObstacle::SpawnRaccoon() {
  engine::SceneObject* prefab = RaccoonPrefab.Get();
  if (!RaccoonPrefab_list.empty())
    if (auto& one = StaticRandom::NextElement(RaccoonPrefab_list)) prefab = one.Get();
  const auto& performance = Main::Instance().performanceManager;
  if (performance && performance->UseLowQuality() && RaccoonPrefabLowQuality) prefab = RaccoonPrefabLowQuality.Get();
  raccoon = engine::Instantiate(*prefab, &Node()).Get<RaccoonCharacterController>();
  raccoon->Preload();
  figurePlace_ = raccoon->Node().LocalPosition();
  raccoon->AnimationEvents().OnRaccoonDisappear.Add(this, &RaccoonObstacle::OnRaccoonDisappear);
  raccoon->AnimationEvents().OnDespawn.Add(this, &RaccoonObstacle::OnRaccoonDespawn);
  if (raccoon->ColliderJoint)
    for (auto& collider : Colliders) collider->Node().SetParent(raccoon->ColliderJoint.Get(), false);
  if (!Smoke) return;
  engine::SceneObject& puff = engine::Instantiate(*Smoke, raccoon->AnimatedJoint.Get());
  puff.SetLocalPosition(kPuffPosition);
  Smack = puff.Get<ParticleSystemComponent>();
}

void RaccoonObstacle::Init(RunnerController& run, const PlaceableProxyData& data, Vec3 offset, Vec3 characterPosition) {
  AudioTrigger::Init(run, data, offset, characterPosition);
  ResetOnInit();
  DetermineAndSetLevel();
  run.AddPlaceableToUpdate(*this);
  raccoon->Init(true, Node().Position().y, raccoonType, CurrentLevel);
  raccoon->SetEnvironmentColors(Main::Instance().environmentShaderController->environmentConfig.RaccoonValues);
  DistanceToCharacter = Node().Position().z - characterPosition.z;
  SetRaccoonScale();
}

void RaccoonObstacle::ResetOnInit() {
  DefaultRotation = Node().Rotation();
  IsMovingWithPlayer = FlaggedForDespawn = Triggered = PushingBack = BouncingBack = false;
  ScaleFloat = 0;
  CanHit = true;
  raccoon->Reset();
  raccoon->Node().SetLocalPosition(figurePlace_);
  swept_ = 0;
  hasStruck_ = false;
  if (hpBarScript) hpBarScript->InitHpBar(TotalHP);
  TryEnableShadows(true);
}

void RaccoonObstacle::DetermineAndSetLevel() {
  const LevelBlockBehaviour* block = runnerController->ActiveLevelBlockBehaviour.Get();
  const float chance = block && block->stageData ? Level2Chance(block->stageData->PlayerSpeed) : 0;
  const bool second = StaticRandom::NextFloat(100) <= chance && raccoonType != RaccoonType::Flyer;
  CurrentLevel = second ? RaccoonLevel::Level2 : RaccoonLevel::Level1;
  HitWorth = GetLevelConfig(CurrentLevel).HitWorth;
}

const RaccoonLevelConfig& RaccoonObstacle::GetLevelConfig(game::RaccoonLevel level) const {
  for (auto& config : LevelConfigs)
    if (config.RaccoonLevel == level) return config;
  throw InvalidOperationError(
      engine::Format("Raccoon level config not found:{0}     {1}", engine::NameOf(level), LevelConfigs.size()));
}

void RaccoonObstacle::OnDeSpawn(PrefabPoolManager& pool) {
  AudioTrigger::OnDeSpawn(pool);
  Hp = TotalHP;
  LeaveScreen();
  runnerController->RemovePlaceableFromUpdate(*this);
  Node().SetRotation(DefaultRotation);
  BouncingBack = PushingBack = false;
}

Vec3 RaccoonObstacle::DeSpawnPosition() const {
  return PlaceableObject::DeSpawnPosition() + Vec3(0, 0, FlaggedForDespawn ? kBeatenStays : 0);
}

// The hero strikes before he is there.
Vec3 RaccoonObstacle::NearPoolMovePosition() const { return AudioTrigger::NearPoolMovePosition() - Vec3(0, 0, kReach); }

void RaccoonObstacle::OffsetWorld(Vec3 offset) {
  AudioTrigger::OffsetWorld(offset);
  for (Vec3* place : {&push_.from, &push_.to, &bounce_.from, &bounce_.to}) *place += offset;
}

void RaccoonObstacle::TriggerStartAction() {
  raccoon->SetAnimationState(RaccoonCharacterController::AnimationState::SpawnFromSky);
  raccoon->OnUpdate(0.01f);
}

// --- each frame ---

float RaccoonObstacle::GetCurrentBlockSpeed() const {
  const LevelBlockBehaviour* block = runnerController->ActiveLevelBlockBehaviour.Get();
  return block && block->stageData ? float(block->stageData->PlayerSpeed) : Hero().RunningSpeed;
}

void RaccoonObstacle::OnUpdate(float deltaTime, CharacterPathKinematics& hero) {
  AudioTrigger::OnUpdate(deltaTime, hero);
  CurrentPlayerSpeed = GetCurrentBlockSpeed();
  DistanceToCharacter = std::abs(Node().Position().z - hero.WorldSpacePosition.z);
  SetRaccoonScale();
  // Behind the hero it would pass close by the camera, over the buttons.
  const bool passed = Node().Position().z < hero.WorldSpacePosition.z - 1;
  if (hpBarScript && passed) hpBarScript->Node().SetActive(false);
  raccoon->OnUpdate(deltaTime);
  if (Cleared) StayAhead(hero);
  if (!Triggered && DistanceToCharacter < GetTriggerDistance(CurrentPlayerSpeed)) {
    ++runnerController->runnerStateData->RaccoonTypesImprCount[raccoonType];
    Trigger();
  }
  HandlePushBouncingBack(deltaTime);
}

// Behind him, a beaten one would hide him from the camera. Only its figure moves: the run goes on as if it stood there.
void RaccoonObstacle::StayAhead(const CharacterPathKinematics& hero) {
  const float behind = hero.WorldSpacePosition.z + kSweptAhead - raccoon->RootJoint->Position().z;
  if (behind <= 0 || hero.GameOver) return;
  swept_ += behind;
  raccoon->Node().SetPosition(raccoon->Node().Position() + Vec3(0, 0, behind));
}

void RaccoonObstacle::SetRaccoonScale() {
  if (ScaleFloat >= 1) return;
  ScaleFloat = 1 - engine::Clamp01(DistanceToCharacter / kScaleStartDistance);
  Node().SetLocalScale(Vec3(engine::Lerp(kStartScale, 1.0f, ScaleFloat)));
}

float RaccoonObstacle::GetTriggerDistance(float speed) { return speed * 1.6f + StaticRandom::NextFloat(); }

void RaccoonObstacle::Trigger() {
  Triggered = true;
  raccoon->PlayAlert();
}

// --- blows ---

// Whether a special raccoon strikes back. It doesn't at the waves that protect the hero: after a hit, with a second
// life, or when his shield takes a blow, which would send the next wave, and so on. Nor when the whole road is cleared,
// for the sword or a beaten boss, and it goes with the rest.
static bool Provokes(ClearType type) {
  return type != ClearType::SnowballHit && type != ClearType::SaveMe && type != ClearType::Shield &&
         type != ClearType::LaneClearBlast;
}

void RaccoonObstacle::OnRaccoonHit(ClearType type) {
  CharacterPathKinematics& hero = Hero();
  if (Cleared || !CanHit || hero.GameOver) return;
  if (raccoonType == RaccoonType::Special) {
    if (!Provokes(type) || std::exchange(hasStruck_, true)) return;
    hero.CurrentCrashMode = CrashMode::Normal;  // or he would fall as he did the last time, perhaps into water
    hero.HandleCharacterHit(hero.PreviousWorldSpacePosition, false, Atk);
    return;
  }
  if (Smack && raccoonType != RaccoonType::Fever) Smack->Play();
  if (!hero.IsFightActionState()) return;
  if (type == ClearType::Hit) StrikeBack();
  TakeBlow(type);
}

void RaccoonObstacle::OnHandSwordHit(ClearType type) {
  const CharacterPathKinematics& hero = Hero();
  if (CanHit && !hero.GameOver && hero.IsFightActionState()) TakeBlow(type);
}

// How the hero strikes.
void RaccoonObstacle::StrikeBack() {
  CharacterPathKinematics& hero = Hero();
  if (hero.InFever) {
    runnerController->runnerStateData->ActiveCharacter->mainCharacterAnimationController->SetAnimationInSprint(true);
    return hero.AttackSprint(bool(runnerController->SprintTarget));
  }
  if (hero.IsDucking) return;
  FightAction kick = FightAction::Kick;
  const auto& skate = runnerController->characterController->SkateTransform;
  if (skate && skate->Active()) {
    static constexpr FightAction kKicks[] = {FightAction::Kick1, FightAction::Kick2, FightAction::Kick3};
    kick = kKicks[engine::Random(uint64_t(engine::Clock::Current().UtcTicks())).Range(0, 3)];
  }
  hero.SetFightAction(kick, false);
}

void RaccoonObstacle::TakeBlow(ClearType type) {
  Hp -= Main::Instance().runnerAttributeMgr->Attack();
  if (type == ClearType::RaccoonPushback || Hp <= 0)
    OnFinalHit(type);
  else
    OnRegularHit();
  CanHit = false;
  PlayTriggerSound();
  if (raccoonType == RaccoonType::Big)
    runnerController->ShakeCamera(Hp <= 0 ? ShakeType::KillElite : ShakeType::HitElite);
  if (hpBarScript) hpBarScript->SetHpBar(Cleared ? 0 : Hp);
}

void RaccoonObstacle::OnFinalHit(ClearType type) {
  RunnerController& run = *runnerController;
  Main& root = Main::Instance();
  Cleared = true;
  TryUpdateGoal();
  ++run.runnerStateData->RaccoonTypesHitCount[raccoonType];
  run.AddToRaccoonBalanceAndUpdateUI(HitWorth);
  Defeat(type == ClearType::Hit);
  TryEnableShadows(false);
  FlaggedForDespawn = true;
  if (type == ClearType::SuperpowerHit)
    raccoon->SpawnSuperpowerHitEffect(run.runnerStateData->ActiveCharacter->CharacterType);
  if (!Hero().InFever) RunnerEvents::Instance().OnRaccoonHit(type);
  // The lessons of a first run leave the controls off. That run comes again, at a later step, when the app ended in it.
  const LoginBody& record = Record();
  const bool isFirstRun = record.doingGuideStep == GuideStep::FirstRun;
  if (run.runnerInputController->IsInputEnabled() || !(isFirstRun || record.enterEndlessCount == 0)) return;
  run.runnerInputController->EnableInput(true);
  if (!isFirstRun) return;
  root.viVivorGuideMgr->isShowHit = true;
  root.viVivorGuideMgr->TriggerGuide();
}

void RaccoonObstacle::Defeat(bool withCollision) {
  raccoon->PlayDefeat(withCollision && runnerController->CanKnockRaccoonsIntoScreen(),
                      runnerController->CurrentSpeed());
}

// For the event in its own runs, else for the present mission.
void RaccoonObstacle::TryUpdateGoal() {
  Main& root = Main::Instance();
  const GoalType own = GoalOf(raccoonType);
  if (!root.specialEventsManager->IsPlayerInSpecialEventRunner) {
    if (root.mainMissionManager->IsRunnerMainMissionEnabled()) root.runnerTaskDataManager->TryToUpdateGoal(own, 1);
    return;
  }
  const auto& goal = root.specialEventsManager->CurrencyGoalState;
  if (goal && (goal->GoalType == GoalType::HitRaccoons || goal->GoalType == own))
    root.runnerTaskDataManager->TryToUpdateGoal(goal->GoalType, 1);
}

// --- sliding away ---

void RaccoonObstacle::StartPushBack() {
  if (std::exchange(PushingBack, true)) return;
  raccoon->PlayRecover();
  const Vec3 from = Node().Position();
  push_ = {from, from + Vec3(0, 0, kPushBackDistance)};
}

void RaccoonObstacle::StartBounceBack() {
  BouncingBack = true;
  const Vec3 from = Node().Position();
  bounce_ = {from, from + Vec3(0, 0, kBounceBackDistance)};
}

Vec3 RaccoonObstacle::GetClearPosition() const {
  const Vec3 joint = raccoon->RootJoint->Position();
  return {Node().Position().x, joint.y, joint.z - swept_};
}

void RaccoonObstacle::Move(Slide& slide, float deltaTime) {
  const float seconds = (slide.to.z - slide.from.z) / (Hero().RunningSpeed + kSlideSpeed);
  slide.percentage = engine::Clamp01(slide.percentage + deltaTime / seconds);
  Node().SetPosition(engine::Lerp(slide.from, slide.to, slide.percentage));
  runnerController->ClearObstaclesWithRaccoon(GetClearPosition(), false);
}

// It knocks over what stands in its way.
void RaccoonObstacle::HandlePushBouncingBack(float deltaTime) {
  if (PushingBack) {
    if (push_.percentage < 1) {
      Move(push_, deltaTime);
    } else {
      return ResetPushback();
    }
  }
  if (!BouncingBack) return;
  if (bounce_.percentage < 1)
    Move(bounce_, deltaTime);
  else
    ResetBounceback();
}

void RaccoonObstacle::ResetPushback() {
  PushingBack = false;
  CanHit = true;
}

void RaccoonObstacle::ResetBounceback() { BouncingBack = false; }

// --- the end ---

void RaccoonObstacle::SmashWhenDefeatEnds() {
  raccoon->AnimationEvents().OnDefeatEnd.Add(this, &RaccoonObstacle::OnDefeatEnd);
}

void RaccoonObstacle::OnDefeatEnd() { runnerController->ClearObstaclesWithRaccoon(GetClearPosition(), true); }

void RaccoonObstacle::OnRaccoonDisappear() {
  const bool big = raccoonType == RaccoonType::Big || raccoonType == RaccoonType::TeamworkBig;
  const bool fever = raccoonType == RaccoonType::Fever;
  if (fever) engine::Time::SetScale(1);
  runnerController->vfxManager->Play(fever ? ParticleType::DisappearFeverMonster : ParticleType::DisappearPuff,
                                     raccoon->AnimatedJoint->Position(), big ? 2.2f : 1, nullptr);
}

void RaccoonObstacle::OnRaccoonDespawn() {
  LeaveScreen();
  runnerController->RemovePlaceableObjectFromTheWorldAndDespawnAtTheEndOfFrame(*this);
}

void RaccoonObstacle::SetMoveWithPlayer(float side) {
  CameraFollowPlayer& view = *Main::Instance().cameraFollowPlayer;
  const engine::Vec2 picture = view.camera->PixelSize();
  IsMovingWithPlayer = true;
  Node().SetParent(&view.Node());
  Node().SetLocalPosition({(kBaseDefeatAspectRatio - picture.y / picture.x) * 0.25f * side, -1.45f, 6});
  runnerController->SetCanKnockRaccoonsIntoScreen(false);
  runnerController->OnCleanUp.Add(this, &RaccoonObstacle::OnRaccoonDespawn);
}

void RaccoonObstacle::LeaveScreen() {
  if (!std::exchange(IsMovingWithPlayer, false)) return;
  runnerController->SetCanKnockRaccoonsIntoScreen(true);
  runnerController->OnCleanUp.Remove(this, &RaccoonObstacle::OnRaccoonDespawn);
}

}  // namespace game
