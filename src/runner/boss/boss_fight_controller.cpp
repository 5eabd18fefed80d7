/*
 * A boss fight is run here from the choice of the boss to the saving of his health. Init or
 * IniActiveBossData spawns ship and scene, StartRun begins the fight, and a routine brings the
 * boss in at the end of that frame. From then on OnUpdate flies the ship relative to the hero,
 * clip events fire the shots, and blows that cost health meet in TakeDamage. EndRun saves, then
 * restores the surroundings and clears the scene. Scene being set is the sign that a fight has
 * been prepared, and CurrentState tells how far it has come.
 */
#include "runner/boss/boss_fight_controller.h"

#include "audio/audio_event_data.h"
#include "audio/game_audio_event_manager.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/bl_log.h"
#include "foundation/threading/timer_manager.h"
#include "foundation/util/static_random.h"
#include "runner/boss/boss_animation_events.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_fight_scene.h"
#include "runner/boss/boss_obstacle.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_input_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/streaming/level_block_behaviour.h"
#include "runner/core/streaming/placeable_data.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/universe_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/screen_fades.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/main.h"

namespace game {

using Action = BossFightAnimationAction;
using engine::Vec3;

CLASS(BossFightController).MustBind();

namespace {

// DamageBoss compares its attack argument with these names to choose clip, effect and spoken line.
constexpr const char *kKunai = "KunaiProjectile", *kSword = "SwordProjectile";
constexpr float kReferenceSpeed = 12;  // the hero's speed for which BossExtraDistance is meant
constexpr float kReached = 0.5f;       // the hero has reached the beaten ship when he is so close
constexpr float kDebugHealth = 12;     // one blow of the sword
constexpr float kWhiteGoes = 2.5f;     // times a second

}  // namespace

BossFightController::BossFightController() = default;
BossFightController::~BossFightController() = default;

void BossFightController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RunnerController", runnerController)("BossFightScenePrefab", BossFightScenePrefab)("FlybyDelay", FlybyDelay);
  f("BossHideDelay", BossHideDelay);
}

CharacterPathKinematics& BossFightController::Hero() const { return *runnerController->characterPathKinematics; }
RunnerUIController& BossFightController::Display() const { return *runnerController->runnerUiController; }
BossCharacterManager& BossFightController::Ships() { return *Main::Instance().bossCharacterManager; }
BossShipController& BossFightController::Ship() { return *Ships().bossShipController; }
BossAnimationEvents& BossFightController::ShipEvents() {
  return *Ships().GetAnimationEvents(AnimationCallbackTarget::Ship);
}
MainCharacterAnimationController& BossFightController::HeroAnimation() const {
  return *runnerController->runnerStateData->ActiveCharacter->mainCharacterAnimationController;
}

// --- a fight begins ---

void BossFightController::Init(BossData* worldBoss, bool isBossFightActive) {
  bossData = NextWorldBossData = worldBoss;
  BossQteFail = false;
  // Without an active fight the boss is only remembered; ship and scene come when
  // IniActiveBossData is called later.
  if (isBossFightActive) IniActiveBossData();
}

// What is left of another fight or a visit goes first, so beginning twice does no harm.
void BossFightController::IniActiveBossData() {
  CleanupScene();
  const StageData* stage = runnerController->worldStreamingController->GetCurrentStage();
  // A boss named by the stage takes precedence over the world's.
  if (stage && stage->bossData) bossData = stage->bossData;
  // The cleanup has already run, so Scene is empty and StartRun will do nothing.
  if (!bossData) return BlLog::ErrorT("BossFightController", "the stage of a boss fight names no boss");
  // Normally the world's boss stays the next one, even if the stage has named another for now. A
  // world without a boss, or a bounty box, makes the present boss the next one too.
  if (!NextWorldBossData || bossData->Type == BossSubType::BountyBox) NextWorldBossData = bossData;
  Ships().SpawnBoss(*bossData);
  Ships().SubscribeForAnimationEvents({this, &BossFightController::OnEndStateReached});
  Scene = engine::Instantiate(*BossFightScenePrefab, &Node()).Get<BossFightScene>();
  Scene->CameraController->Init(*Main::Instance().cameraFollowPlayer);
  if (bossData->BossFightBackgroundPrefab)
    engine::Instantiate(*bossData->BossFightBackgroundPrefab, &Scene->Node())
        .Get<BossFightBackground>()
        ->Init(bossData->BackgroundColorTop, bossData->BackgroundColorBottom);
  // The environment is made now but stays hidden.
  if (bossData->EnvironmentPrefab) engine::Instantiate(*bossData->EnvironmentPrefab, &Scene->Node()).SetActive(false);
}

void BossFightController::StartRun() {
  if (!Scene) return;
  BossPlayIn = CanMove = true;
  isCrazying = false;
  BossFightDuration = 0;
  // Each of these lets one spoken line be played once in a run.
  DamageByKunaiFirstTime = DamageBySpecialAttackFirstTime = HealthLowerLimitedFirstTime = true;
  // The pointer leads into the save state that is created here, so it is valid only as long as
  // that object lives; CleanupScene clears both.
  BossSaveState = &BossFightSaveState.emplace().GetBossPersistentState(bossData->Name(), bossData->MaxHealth);
  runnerController->runnerStateData->SetBossHealth(bossData->MaxHealth, GetBossHp());
  // Health may come from an earlier fight, so the ship can start damaged: 400 of 1000 is 40
  // percent, which is Engine2. It needs the save state set above, for without it the share counts
  // as full.
  Ships().SetBossStage(Calculate3Stages(100 * GetBossHealthOnEnd()).stage);
  // He stays unseen until ShowIntro has placed him, or he would show for a moment at an old
  // position.
  Ships().SetBossVisible(false);
  StartRoutine(ShowIntro());
  Hero().EnterGameOnInroEnd();
  // A superpower or a crash that begins in this very frame would never end without its clip.
  if (!runnerController->InSuperpower && !Hero().GameOver) HeroAnimation().SetAnimationAction(CharacterAction::Start);
  ListenToShip();
  ResetBossToInitScale();
  Main::Instance().environmentShaderController->SetWorldCurvatureEnabled(false, false);
  Main::Instance().gameAudioEventManager->SetMusicState(MusicState::BossMusic);
  ShowYard(true);
}

// Wherever he is met, it looks like the yard in which the raccoons' chief lives. A white flash hides the change, unless
// the run ends.
void BossFightController::ShowYard(bool on) {
  // Null takes the yard away again.
  runnerController->worldStreamingController->ShowWorld(on ? runnerController->universeData->BossWorld.Get() : nullptr);
  if (Hero().GameOver) return;
  FadeInFadeOutController& white = *Main::Instance().cameraFollowPlayer->FadeInFadeOutOfWhiteController;
  // Full white at once, then it fades at 2.5 a second, so it is gone in about 0.4 seconds.
  white.FadeInInstant();
  white.FadeOut(kWhiteGoes, 0);
}

// The clips decide when things happen: a shot leaves, extra parts appear or a sound plays at the
// moment the animation reports it, not when the action is set.
void BossFightController::ListenToShip() {
  BossAnimationEvents& events = ShipEvents();
  events.Listen(BossAnimationEvents::OnSpecialAttack, {this, &BossFightController::SpawnProjectile});
  events.Listen(BossAnimationEvents::ResetToRunning, {this, [] { Ships().SetBossAnimation(Action::Running); }});
  events.Listen(BossAnimationEvents::HideExtraParts, {this, &BossFightController::HideExtraParts});
  events.ShowExtraPartsCallback = {this, &BossFightController::ShowExtraParts};
  events.ShowBossFVX = {&Ship(), &BossShipController::ShowBossFVX};
  events.HideBossFVX = {&Ship(), &BossShipController::HideBossFVX};
  events.PlayBossSound = {this, &BossFightController::BossPlaySound};
}

// At the end of the frame, when the hero is in his place and the display is set up.
engine::Routine BossFightController::ShowIntro() {
  co_await engine::EndOfFrame{};
  // Actions left over from before would compete with the intro.
  Ships().ResetAnimationTriggers();
  // From here on Shoot() is obeyed and the fight's duration counts.
  CurrentState = State::RunnerNormal;
  PlaceInFrontOfHero();
  StartAnimatingBoss(Action::FightIntro);
  Display().SetBossHPBarProgress(GetBossHp(), bossData->MaxHealth);
  Display().ShowBossHPBar(bossData->IconName);
}

void BossFightController::StartAnimatingBoss(Action action) {
  Ships().SetBossVisible(true);
  Ships().SetBossAnimation(action);
  // A step of no time lets the machine take up the action now, so his first visible frame shows
  // the right pose.
  Ships().OnUpdate(0);
}

// --- he flies ---

float BossFightController::GetBossDistance() const {
  // In the outro his place is level with the hero, so MoveShip lets the hero catch up.
  return CurrentState == State::Outro ? 0 : bossData->RunAwayCharacterDistance;
}

// The extra distance grows with the hero's speed, so that closing it looks alike at each speed. At
// 18, an extra of 10 becomes 15, and with RunAwayCharacterDistance 10 he appears 25 ahead.
void BossFightController::PlaceInFrontOfHero() {
  const float extra = bossData->BossExtraDistance * Hero().RunningSpeed / kReferenceSpeed;
  Ships().SetPosition({0, 0, Hero().WorldSpacePosition.z + GetBossDistance() + extra});
}

// Puts him straight at his place, without the gradual approach of MoveShip.
void BossFightController::ResetBossPositionToCharacterPosition() {
  if (NeedsUpdate()) Ships().SetPosition({0, 0, Hero().WorldSpacePosition.z + GetBossDistance()});
}

void BossFightController::OnUpdate(float deltaTime) {
  // A cleanup asked for earlier is done here, once, and the rest of the frame is skipped because
  // the ship it would move is gone.
  if (std::exchange(HubEndCleanUpTrigger, false)) return CleanupScene();
  if (CanMove && CurrentState != State::End)
    MoveShip(deltaTime);
  else if (QTEState && !Hero().BossQTETime)
    AwaitHero();
  if (GameLimitedTimer) GameLimitedTimer->OnUpdate(deltaTime);
  if (CurrentState == State::RunnerNormal) BossFightDuration += deltaTime;
  // The ship is moved before its animation is stepped, so the clips play at this frame's place.
  Ships().OnUpdate(deltaTime);
}

void BossFightController::OnLateUpdate() {
  if (!Scene) return;
  Scene->CameraController->OnUpdate();
  Scene->OnLateUpdate();
}

// The further he is from his place before the hero, the more his speed differs from the hero's.
void BossFightController::MoveShip(float deltaTime) {
  const Vec3 place = Ship().Node().Position();
  // Positive when the ship is too near the hero, negative when it is too far ahead.
  const float behind = Hero().WorldSpacePosition.z + GetBossDistance() - place.z;
  // With a speed of 0 both limits below are 0 as well, so the ship stops when the hero's run is
  // over.
  const float heroSpeed = Hero().GameOver ? 0 : Hero().RunningSpeed;
  const float fullSpeed = behind > 0 ? heroSpeed * bossData->SpeedFactor : heroSpeed / bossData->SpeedFactor;
  // At his place he flies exactly as fast as the hero. With a hero's speed of 12, SpeedFactor 3
  // and SpeedBlendDistance 20, being 10 too near gives halfway from 12 to 36, thus 24; being 10
  // too far gives halfway from 12 to 4, thus 8.
  const float speed = engine::Lerp(heroSpeed, fullSpeed, std::abs(behind) / bossData->SpeedBlendDistance);
  Ships().SetPosition(place + Vec3(0, 0, speed * deltaTime));
}

// The beaten ship stands and shrinks to its true size while the hero runs up to it.
void BossFightController::AwaitHero() {
  engine::SceneObject& ship = Ship().Node();
  const bool reached = Hero().WorldSpacePosition.z >= ship.Position().z - kReached;
  // The share is taken of what is left, once a frame: from scale 2 with a share of 0.1 it goes to
  // 1.9 and then 1.81. Since that only approaches 1, arrival sets it exactly.
  ship.SetLocalScale(engine::Lerp(ship.LocalScale(), Vec3(1), reached ? 1 : bossData->BossScaleVector));
  // This holds the hero at the ship and also ends the calls from OnUpdate.
  if (reached) Hero().BossQTETime = true;
}

void BossFightController::PlayFlyingDirection(bool left) {
  Ships().SetBossAnimation(left ? Action::FlyingLeft : Action::FlyingRight);
}

// Hero, ship and swipes stand still while the parts are shown. HideExtraParts is the counterpart
// that lets the run go on, so a clip that reports the one must report the other.
void BossFightController::ShowExtraParts(float blendStart, float animationEnd, bool followCurve) {
  Ship().ShowExtraParts(blendStart, animationEnd, followCurve);
  Hero().BossQTETime = true;
  runnerController->runnerInputController->CanReciveSwipe = CanMove = false;
}

void BossFightController::HideExtraParts() {
  Ship().HideExtraParts();
  resumeRun();
}

// --- he is hit ---

float BossFightController::GetBossHealthOnEnd() const {
  // Without a save state, or with no maximum to divide by, he counts as unhurt.
  return BossSaveState && bossData->MaxHealth > 0 ? GetBossHp() / bossData->MaxHealth : 1;
}

// Splits health into thirds and scales what is left of the current third by 3. So 80 percent is
// Engine1 with 42, 50 is Engine2 with 51 and 20 is Boss with 60. Exactly 66 or 33 belongs to the
// lower stage.
BossFightController::StageProgress BossFightController::Calculate3Stages(float healthPercent) {
  if (healthPercent > 66) return {BossFightAnimationStage::Engine1, (healthPercent - 66) * 3};
  if (healthPercent > 33) return {BossFightAnimationStage::Engine2, (healthPercent - 33) * 3};
  return {BossFightAnimationStage::Boss, healthPercent * 3};
}

// Blows that land during a crash or after the hero's end are dropped, not kept for later.
bool BossFightController::CanBeHurt() const {
  return CanShoot() && !Hero().GameOver && !runnerController->CrashInProgress;
}

// Clip, effect and spoken lines come before the health is taken, because TakeDamage may already
// start the defeat.
void BossFightController::DamageBoss(float damage, const std::string& attack) {
  if (!CanBeHurt()) return;
  const bool kunai = attack == kKunai;
  Ships().SetBossVisible(true);
  Ships().SetBossAnimation(kunai ? Action::Hit : Action::Running);
  if (kunai) Ship().PlayBodyHitEffect();  // the other weapons bring effects of their own
  if (kunai && std::exchange(DamageByKunaiFirstTime, false)) BossPlaySound(SoundType::Talk_AttackKunaiFirstTime);
  if (attack == kSword && std::exchange(DamageBySpecialAttackFirstTime, false))
    BossPlaySound(SoundType::Talk_AttackSwordFirstTime);
  // Judged by the health after this blow: with a limit of 300, a blow of 10 at 305 leaves 295 and
  // he complains. A limit of 0 can't be undercut, so such a boss says nothing.
  const bool low = std::max(GetBossHp() - damage, 0.0f) < float(bossData->LowerHealthRemind());
  // The low test comes first, so that an earlier blow doesn't use up the one time.
  if (low && std::exchange(HealthLowerLimitedFirstTime, false))
    BossPlaySound(SoundType::Talk_HealthLowerRemindFirstTime);
  TakeDamage(damage);
}

// For blows that mustn't interrupt his current clip: they cost health and count as hits, but bring
// no line either.
void BossFightController::DamageBossWithoughHitAnim(float damage) {
  if (!CanBeHurt()) return;
  Ship().PlayBodyHitEffect();
  TakeDamage(damage);
}

// Only looks like a hit: health, hit count and display stay as they are.
void BossFightController::FakeDamageBoss() {
  if (!CanBeHurt()) return;
  Ships().SetBossVisible(true);
  Ships().SetBossAnimation(Action::Hit);
}

// All loss of health goes through here, which keeps the run's data, the save state and the bar
// equal. Callers check CanBeHurt first, as the save state is used unchecked. Health stops at 0, so
// too strong a blow still counts as an exact defeat.
void BossFightController::TakeDamage(float damage) {
  RunnerStateData& data = *runnerController->runnerStateData;
  data.RemainingBossHealth = BossSaveState->CurrentHealth = std::max(GetBossHp() - damage, 0.0f);
  ++data.NumberOfHits;
  Display().SetBossHPBarProgress(GetBossHp(), bossData->MaxHealth);
  if (IsBossDead()) OnDefeat();
}

// Leaves him a little health instead of beating him, so that the defeat still comes through a real
// blow.
void BossFightController::DebugChangeBossHealth() {
  if (!CanShoot()) return;
  runnerController->runnerStateData->RemainingBossHealth = BossSaveState->CurrentHealth = kDebugHealth;
  Display().SetBossHPBarProgress(GetBossHp(), bossData->MaxHealth);
}

void BossFightController::PlaySwordAbilityHited() {
  if (!CanShoot()) return;
  // The sword's hit is played at true size; ResetBossToInitScale gives him back the size of the
  // fight.
  Ship().Node().SetLocalScale(Vec3(1));
  Ships().SetBossAnimation(Action::SpecialAttackHit);
}

void BossFightController::ResetBossToInitScale() {
  if (CanShoot()) Ship().Node().SetLocalScale(bossData->BossScale);
}

void BossFightController::BossPlaySound(SoundType type) {
  // The first entry of this type that has sounds is used, and one of them drawn. If there is none,
  // he stays silent.
  for (const auto& sounds : bossData->BossFightSoundLib)
    if (sounds.type == type && !sounds.Lib.empty())
      return ShipEvents().PlayOneShotAudioEvent(StaticRandom::NextElement(sounds.Lib));
}

// --- he attacks; a beaten boss doesn't, for that would cut his last clips short ---

void BossFightController::Shoot() {
  // The ordinary attack also waits for the state RunnerNormal, so he can't shoot before his intro
  // has been started.
  if (CanShoot() && CurrentState == State::RunnerNormal) Ships().SetBossAnimation(Action::Shooting);
}

// Only starts the clip; the projectile itself is made by SpawnProjectile when the clip reports
// OnSpecialAttack.
void BossFightController::FireProjectile() {
  if (CanShoot()) Ships().SetBossAnimation(Action::SpecialShooting);
}

void BossFightController::DropWeapon(WeaponType type) {
  if (CanShoot()) Ships().DropWeapon(type);
}

void BossFightController::SpawnProjectile() {
  // Tested again, since he may have been beaten between the start of the clip and its event.
  if (!CanShoot()) return;
  const Vec3 from = Ship().Node().Position();
  // Twice the gap carries the shot as far behind the hero as it began before him: from 10 ahead it
  // flies 20 and ends 10 past where he is now.
  const float pastTheHero = 2 * std::abs(from.z - Hero().WorldSpacePosition.z);
  FireAtHero(*runnerController, *Scene->placeableData, from, pastTheHero, Scene->PlaceableDataSpeed,
             bossData->AttackPower);
}

void BossFightController::ToCrazy(int health) {
  // Only the first entry counts: at 300, a health of 300 or less makes him wild. A boss with an
  // empty list stays calm.
  if (!CanShoot() || bossData->HealthToCrazy.empty() || health > bossData->HealthToCrazy[0]) return;
  runnerController->worldStreamingController->SwitchToBossCrazy();
  // The track is switched at each call, but effects and clip start only when he turns wild, so
  // they aren't restarted.
  if (std::exchange(isCrazying, true)) return;
  Ship().PlayCrazyEffects();
  StartAnimatingBoss(Action::Crazy);
}

// Ends the wild phase and may be called when he is calm, as long as a fight is set up.
void BossFightController::ToNormal() {
  if (!Scene) return;
  isCrazying = false;
  runnerController->worldStreamingController->SwitchToBossSedative();
  Ship().StopCrazyEffects();
}

void BossFightController::PlayCharacterQTEAttackDefend(int index) { HeroAnimation().QteDefend(index); }
void BossFightController::PlayCharacterQteAttackDefendSuccess(int index) { HeroAnimation().QteDefendSuccess(index); }

// --- the time left ---

void BossFightController::OnStartUIBossFightLeftTime() {
  // An id of 0 means that no timer runs, so starting twice doesn't add a second one.
  if (mTimeId == 0) mTimeId = TimerManager::Instance().DoTimer(1, {this, &BossFightController::ShowLeftTime}, 0);
}

void BossFightController::OnStopBossFightLeftCDTime() {
  // The id is cleared before the timer is removed, so stopping again does nothing.
  if (mTimeId != 0) TimerManager::Instance().Remove(std::exchange(mTimeId, 0));
}

void BossFightController::ShowLeftTime(float) {
  // Whole seconds less one, but not below 0: 9.6 left shows 8, and 0.7 shows 0.
  if (GameLimitedTimer) Display().SetBossFightLeftTime(std::max(int(GameLimitedTimer->Timer()) - 1, 0));
}

// --- the fight ends ---

void BossFightController::OnAppPause(bool paused) {
  // A paused app may be ended by the system without further notice, so his health is written now.
  if (paused) SaveBossHealth();
}

void BossFightController::SaveBossHealth() {
  if (BossFightSaveState) BossFightSaveState->Save();
}

// The order matters: a beaten boss is struck from the save state before it is written, so his old
// health isn't kept, and CleanupScene comes last because it discards that state.
void BossFightController::EndRun() {
  if (BossSaveState && IsBossDead()) BossFightSaveState->DeleteBossState(bossData->Name());
  SaveBossHealth();
  Main::Instance().gameAudioEventManager->MixedMusicWithSound(false);
  OnBossFightExit();
  CleanupScene();
}

void BossFightController::OnBossFightExit() {
  Display().HideBossHPBar();
  BossFightDuration = 0;
  GameLimitedTimer.reset();
  // What StartRun did to the surroundings is undone only if it was done, and only once, so a
  // second exit causes no further flash.
  if (!std::exchange(BossPlayIn, false)) return;
  Main::Instance().environmentShaderController->SetWorldCurvatureEnabled(true, true);
  ShowYard(false);
}

// Clears a fight at whatever point it stands, also before a new one. It doesn't save, so health
// that should last has to be written beforehand.
void BossFightController::CleanupScene() {
  CurrentState = State::None;
  QTEState = windowOpen_ = HubEndCleanUpTrigger = false;
  // The pointer goes before the state that it leads into.
  BossSaveState = nullptr;
  BossFightSaveState.reset();
  // An intro that still waits for the end of its frame would otherwise reach for a ship that is
  // gone.
  StopRoutines();
  Ships().DespawnBossWithCagedCharacter();
  // Background and environment are children of the scene's object and go with it.
  if (Scene) engine::Destroy(&Scene->Node());
}

}  // namespace game
