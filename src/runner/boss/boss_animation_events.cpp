/*
 * Passes the events in a boss's clips on to whoever listens. Moments without arguments are copied
 * into a queue by Tell, and OnUpdate empties it after the base class has done its step. Events
 * with arguments skip the queue and call their delegate directly, if one is set.
 */
#include "runner/boss/boss_animation_events.h"

#include "animation/animation_state_machine.h"
#include "audio/audio_event_data.h"
#include "foundation/logging/bl_log.h"

namespace game {

// The one name serves as the text that clips call and as the enumerator that picks the listener,
// so renaming a moment also changes what the clips have to call.
#define MOMENT(name) Call(#name, &BossAnimationEvents::Tell<BossAnimationEvents::name>)

CLASS(BossAnimationEvents)
    .MOMENT(FireAndClearBuilderSwitchCallback)
    .MOMENT(OnFadeOutTransitionBackground)
    .MOMENT(OnRunnerTransitionToQteIntroAnimation)
    .MOMENT(OnCageOpenToTransformationAnimation)
    .MOMENT(OnTransformationTransitionToBossCrashAnimation)
    .MOMENT(OnTransformationSwapCharacters)
    .MOMENT(OnCagelessWinToBossSpecialCrash)
    .MOMENT(OnShipDestroyed)
    .MOMENT(OnLeftFootJumpDirt)
    .MOMENT(OnRightFootJumpDirt)
    .MOMENT(OnHubEndAnimationEnd)
    .MOMENT(OnIntroStorySpawnEnd)
    .MOMENT(OnAttack)
    .MOMENT(OnQteExpireTransitionToRunnerAnimation)
    .MOMENT(OnSpecialAttack)
    .MOMENT(OnOutroExit)
    .MOMENT(ResetToRunning)
    .MOMENT(HideExtraParts)
    .MOMENT(HideBossCallback)
    .MOMENT(MoveIntoBossNextStep)
    .Call("ShowExtraParts", &BossAnimationEvents::ShowExtraParts)
    .Call("ShowBossEffect", &BossAnimationEvents::ShowBossEffect)
    .Call("HideBossEffect", &BossAnimationEvents::HideBossEffect)
    .Call("PlayBossTalkSound", &BossAnimationEvents::PlayBossTalkSound)
    .Call("PlayCharacterAudioEvent", &BossAnimationEvents::PlayCharacterAudioEvent)
    .Needs(MachineParameter, "Action", "QteStart", "Qte", "QteEnd", "DirtyDrop")
    .Needs(MachineState, "End")
    .Needs(ClipEvent, "OnSpecialAttack");

void BossAnimationEvents::OnUpdate() {
  // The base goes first, so that moments told during its step are passed on in this same call.
  BaseAnimationEvents::OnUpdate();
  // The size is read anew each time round: a moment added by a callback is still called in this
  // pass, and if the second of three callbacks runs Cleanup, the third isn't called. Iterators
  // wouldn't survive either change.
  for (size_t i = 0; i < CallbacksToCall.size(); ++i) {
    const engine::Delegate<void()> callback = CallbacksToCall[i];  // it may add to the list, or empty it
    if (callback) callback();
  }
  CallbacksToCall.clear();
}

void BossAnimationEvents::Cleanup() {
  CallbacksToCall.clear();
  // OnAttack is used as a count: it is 12, so listeners 0 to 11 are forgotten and its own stays. A
  // moment inserted before it is forgotten as well.
  std::fill_n(listeners_.begin(), int(OnAttack), engine::Delegate<void()>());
}

void BossAnimationEvents::ShowExtraParts(float blendStart, float animationEnd, bool followCurve) {
  if (ShowExtraPartsCallback) ShowExtraPartsCallback(blendStart, animationEnd, followCurve);
}

void BossAnimationEvents::ShowBossEffect(int index) {
  if (ShowBossFVX) ShowBossFVX(index);
}

void BossAnimationEvents::HideBossEffect(int index) {
  if (HideBossFVX) HideBossFVX(index);
}

void BossAnimationEvents::PlayBossTalkSound(SoundType type) {
  if (PlayBossSound) PlayBossSound(type);
}

void BossAnimationEvents::PlayCharacterAudioEvent(Sound rufo, Sound bodo, Sound oskar, Sound selka, Sound pimmi) {
  // The clips give the sounds in another order than CharacterType has. Pimmi's comes last in the
  // call but fourth here, where type 4 finds it at index 3. The check below keeps None, which
  // would give a negative index, away from the array.
  const Sound inOrderOfHeroes[] = {rufo, selka, bodo, pimmi, oskar};
  if (CharacterType < game::CharacterType::Rufo || CharacterType > game::CharacterType::Oskar)
    return BlLog::ErrorT("BossAnimationEvents", "Unhandled character type: {0}", engine::NameOf(CharacterType));
  PlayOneShotAudioEvent(inOrderOfHeroes[int(CharacterType) - 1]);
}

}  // namespace game
