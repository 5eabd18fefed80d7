/*
 * Runs the boss's appearances as a state machine. The Play methods start an animation, set the
 * matching state and register a handler for its end. Some handlers raise a builder event directly,
 * while others only change the state and leave the rest to OnUpdate, which hides him, times the
 * next fly-by or reports the outro. TrySpawnBoss has to come before the animations, and most of
 * them do nothing or report their end without him.
 */
#include "home/gallery_builder/hub_builder_boss_logic.h"

#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/logging/bl_log.h"
#include "foundation/util/static_random.h"
#include "home/builder/builder_events.h"
#include "home/hub/boss_animation_crm_source.h"
#include "runner/boss/boss_animation_events.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_ship_controller.h"
#include "shell/main.h"

namespace game {

using Action = BossFightAnimationAction;
using Loop = BossBuilderLoopAnimation;
using Self = HubBuilderBossLogic;

CLASS(HubBuilderBossLogic);

namespace {

// Far indices start at 0, so -1 can't be mistaken for one.
constexpr int kClose = -1;
constexpr int kFarAnimations = 2;

}  // namespace

// Draws by weight. With the default builder weights 1, 1 and 0.1 the sum is 2.1: a draw below 1
// gives the first loop, below 2 the second, and the rest, about one in twenty-one, the action.
Loop BossAnimationsConfig::Pick(float actionChance) const {
  const float drawn = StaticRandom::NextFloat(CloseLoop1Chance + CloseLoop2Chance + actionChance);
  if (drawn < CloseLoop1Chance) return Loop::CloseLoop1;
  // The test for a zero weight keeps the action out of the hub's choice even if the draw lands on
  // the sum itself.
  return drawn < CloseLoop1Chance + CloseLoop2Chance || actionChance <= 0 ? Loop::CloseLoop2 : Loop::CloseAction1;
}

// Returns the raw weight, not a probability: 0.1 for the action means about 5 percent beside two
// loops of weight 1.
float BossAnimationsConfig::GetChanceForAnimation(Loop animation) const {
  if (animation == Loop::CloseLoop1) return CloseLoop1Chance;
  return animation == Loop::CloseLoop2 ? CloseLoop2Chance : CloseAction1Chance;
}

void HubBuilderBossLogic::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("AnimationsConfig", AnimationsConfig)("LoopMode", LoopMode);
}

void HubBuilderBossLogic::Init(BossCharacterManager& bossCharacterManager) { boss_ = bossCharacterManager; }

void HubBuilderBossLogic::SetCRMSource(engine::Component* source) { CRMSource = source; }

void HubBuilderBossLogic::OnUpdate() {
  if (state_ == State::NotSpawned) return;
  // Kept from before the boss is updated, so that an outro ending during that update is told apart
  // from one that ended earlier. Its event then waits for the next frame.
  const State before = state_;
  boss_->OnUpdate(engine::Time::Delta());
  if (state_ == State::ShouldCheckFarAnimation && engine::Time::Seconds() > timeToCheckFarAnimation) {
    PlayFarAnimationsFromTimeToTime(false);
  } else if (state_ == State::WaitToPlayFarAnimation) {
    HideBoss();
    // If a fly-by is given up at 20 seconds, the default interval of 7 puts the next draw after
    // 27.
    timeToCheckFarAnimation = engine::Time::Seconds() + double(AnimationsConfig.FarAnimationInterval);
    state_ = State::ShouldCheckFarAnimation;
  } else if (state_ == State::DisableAfterAnimation) {
    state_ = State::Spawned;
    HideBoss();
  } else if (state_ == State::ShouldCallCloseOutroCallbackNextFrame && before == state_) {
    // The state is reset before the event goes out, so a listener that starts another animation
    // keeps the state it sets.
    state_ = State::Spawned;
    BuilderEvents::Get().OnBossCloseOutroAnimationFinished();
  }
}

// --- the ship ---

void HubBuilderBossLogic::TrySpawnBoss(BossData* bossData, int worldIndex) {
  if (!bossData)
    return BlLog::ErrorT("BuilderBossLogic", "TrySpawnBoss() Cannot spawn the boss. BossData for World {0} is not set.",
                         worldIndex);
  // A boss already spawned from the same data is reused as long as his ship exists.
  if (bossData_ != bossData || !boss_->bossShipController) boss_->SpawnBoss(*bossData);
  bossData_ = bossData;
  // Must be set before HideBoss, which ignores a boss that isn't spawned.
  state_ = State::Spawned;
  SetPosition(kClose);
  HideBoss();
}

void HubBuilderBossLogic::TryDespawnBoss() {
  // Marks him as gone and reads the old state in one step, so a second call returns at once.
  if (std::exchange(state_, State::NotSpawned) == State::NotSpawned) return;
  // Cleared before the despawn, while the boss's animation events can still be asked for.
  SetSwitchCallback({});
  boss_->DespawnBossWithCagedCharacter();
  bossData_ = nullptr;
}

void HubBuilderBossLogic::HideBoss() {
  if (state_ != State::NotSpawned) boss_->SetBossVisible(false);
}

// Hangs the ship on a far anchor or, for the close position, on the source's root. A far index
// without an anchor also falls back to the root. Without a source an error is logged and the ship
// is left with no parent.
void HubBuilderBossLogic::SetPosition(int farIndex) {
  auto* source = dynamic_cast<IBossAnimationCRMSource*>(CRMSource.Get());
  if (!source) BlLog::ErrorT("BuilderBossLogic", "Missing CRM Source.");
  engine::SceneObject* anchor = source && farIndex != kClose ? source->GetFarAnimationCRM(farIndex) : nullptr;
  if (source && !anchor) anchor = source->GetRoot();
  if (boss_->bossShipController) boss_->bossShipController->Node().SetParent(anchor, false);
}

void HubBuilderBossLogic::SetSwitchCallback(engine::Delegate<void()> callback) {
  if (BossAnimationEvents* events = boss_->GetAnimationEvents(AnimationCallbackTarget::Ship))
    events->Listen(BossAnimationEvents::FireAndClearBuilderSwitchCallback, std::move(callback));
}

void HubBuilderBossLogic::PlayAnimation(Action action) { boss_->SetBossAnimation(action); }

void HubBuilderBossLogic::Play(Action action, State state, void (Self::*atEnd)()) {
  boss_->SetBossVisible(true);
  PlayAnimation(action);
  SetSwitchCallback({this, atEnd});
  state_ = state;
}

// Only sets the state; the next OnUpdate hides him and returns to Spawned.
void HubBuilderBossLogic::DisableAfterAnimation() {
  if (state_ != State::NotSpawned) state_ = State::DisableAfterAnimation;
}

// --- the welcome ---

void HubBuilderBossLogic::PlayWelcomeAnimation(bool onHUB) {
  // Without a boss the end is reported at once, so listeners waiting for the welcome can go on.
  if (state_ == State::NotSpawned || !bossData_) return OnWelcomeAnimationFinished();
  boss_->SetParent(Main::Instance().Node());  // so that he stays in view while the worlds move
  boss_->SetPosition(engine::Vec3(0));
  Play(onHUB ? Action::HUBBossIntro : Action::BuilderWelcomeNoCage, State::Welcome,
       onHUB ? &Self::OnHUBIntroAnimationFinished : &Self::OnWelcomeAnimationFinished);
}

void HubBuilderBossLogic::OnWelcomeAnimationFinished() { BuilderEvents::Get().OnBossWelcomeAnimationFinished(); }

void HubBuilderBossLogic::OnHUBIntroAnimationFinished() { BuilderEvents::Get().OnIntroStoryFlyByFinished(); }

// --- far away ---

void HubBuilderBossLogic::PlayFarAnimationsFromTimeToTime(bool firstEnter) {
  if (state_ == State::NotSpawned) return;
  const float chance = firstEnter ? AnimationsConfig.FarAnimationInitialChance : AnimationsConfig.FarAnimationChance;
  // A chance of 0.7 wins about seven draws in ten. A lost draw leads to another full interval of
  // waiting.
  if (chance > StaticRandom::NextFloat())
    PlayFarAnimation();
  else
    WaitToPlayFarAnimation();
}

void HubBuilderBossLogic::PlayFarAnimation() {
  if (state_ == State::NotSpawned) return;
  const int farIndex = engine::Random::Shared().Range(0, kFarAnimations);
  SetPosition(farIndex);
  Play(Action::BuilderFar, State::Far, &Self::OnFarAnimationFinished);
  // The same index has chosen the anchor above, so place and animation belong together.
  boss_->SetBuilderFarAnimationIndex(farIndex);
}

void HubBuilderBossLogic::OnFarAnimationFinished() {
  // If StopPlayingFarAnimationsFromTimeToTime changed the state during the fly-by, he finishes it
  // and is then hidden, with no further draw.
  if (state_ == State::Far)
    WaitToPlayFarAnimation();
  else
    DisableAfterAnimation();
}

// --- up close ---

void HubBuilderBossLogic::PlayCloseIntroAnimation() {
  if (state_ == State::NotSpawned) return OnBossCloseIntroAnimationFinished();
  SetPosition(kClose);
  Play(Action::BuilderCloseIntro, State::CloseIntro, &Self::OnBossCloseIntroAnimationFinished);
}

void HubBuilderBossLogic::OnBossCloseIntroAnimationFinished() {
  BuilderEvents::Get().OnBossCloseIntroAnimationFinished();
}

void HubBuilderBossLogic::PlayRandomCloseLoopAnimation() {
  if (state_ == State::NotSpawned) return;
  SetPosition(kClose);
  // The method names itself as the handler for the end, so each loop draws the next one. After a
  // despawn the check above ends the chain.
  Play(Action::BuilderCloseLoop, State::CloseLoop, &Self::PlayRandomCloseLoopAnimation);
  boss_->SetBossBuilderLoopAnimation(LoopMode == BossLoopModeType::Hub ? AnimationsConfig.PickRandomHUBAnimation()
                                                                       : AnimationsConfig.PickRandomBuilderAnimation());
}

// The end comes in two steps: the handler only sets a state, and OnUpdate raises the event from
// it.
void HubBuilderBossLogic::PlayCloseOutroAnimation() {
  if (state_ == State::NotSpawned) return OnBossCloseOutroAnimationFinished();
  SetPosition(kClose);
  Play(Action::BuilderCloseOutro, State::CloseOutro, &Self::OnBossCloseOutroAnimationFinished);
}

}  // namespace game
