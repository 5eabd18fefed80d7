/*
 * Gives the game one front for its sound: mutes that are kept in the user's settings, music by
 * state, and the builder's ambience. SetMusicState hands a state to the controller's machine, and
 * the methods registered here by name put a record on the next track, cut the active one and go
 * over to the next. Mutes and builder volumes go to AudioMixerExtension. Init must come first,
 * since it makes the tracks, finds the state parameter and applies the stored mutes.
 */
#include "audio/game_audio_event_manager.h"

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "audio/audio_event_manager.h"
#include "audio/audio_event_music_controller.h"
#include "audio/audio_mixer_extension.h"
#include "engine/objects/time.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "foundation/logging/assert.h"
#include "foundation/logging/bl_log.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

namespace {

constexpr const char* Tag = "GameAudioEventManager";
// Keys of the stored settings: under a new name, a choice saved before would no longer be found.
constexpr const char* SettingsMuteSfxName = "Bl.GameAudio.Mute.Sfx";
constexpr const char* SettingsMuteMusicName = "Bl.GameAudio.Mute.MusicSongs";
constexpr const char* MusicStateParameterName = "MusicState";
constexpr const char* MixerParamNameSfx = "SFX";
constexpr const char* MixerParamNameSfxGameLoopable = "SFXGameLoopable";
constexpr const char* MixerParamNameMusic = "Music";
constexpr const char* MixerParamNameSfxBuilderAmbientIncompleteVolume = "SFXBuilderAmbientIncompleteVolume";
constexpr const char* MixerParamNameSfxBuilderAmbientCompleteVolume = "SFXBuilderAmbientCompleteVolume";
constexpr double kSoon = 0.5;  // seconds between coins
constexpr int kPreloadsAFrame = 5;

using Front = GameAudioEventManager;

// The pool doesn't take it back by itself.
AudioEvent* PlayAmbience(const Front::Data& data) {
  // Attributes of 0 leave out AutoDelete, so the caller must keep the event and end it with
  // DeleteAudioEvent.
  AudioEvent* event = AudioEventManager::CreateAudioEvent(data->GetAudioEventData(), nullptr, 0);
  if (event)
    event->Play();
  else
    BlLog::ErrorT(Tag, "Audio pool exhausted. Make sure that AudioEvent instances are deleted or increase the pool.");
  return event;
}

}  // namespace

ANIMATION_ENUM("MusicState", MusicState);
CLASS(PreloadAudioHolder);
CLASS(GameAudioEventManager)
    .Call("ChangeActiveMusicTrack", &Front::ChangeActiveMusicTrack)
    .Call("SetNextActiveTrackAudio", &Front::SetNextActiveTrackAudio)
    .Call("SetWorldMusicAsNextActiveTrackAudio", &Front::SetWorldMusicAsNextActiveTrackAudio)
    .Call("SetWorldRooftopMusicAsNextActiveTrackAudio", &Front::SetWorldRooftopMusicAsNextActiveTrackAudio)
    .Call("SetGadgetMusicAsNextActiveTrackAudio", &Front::SetGadgetMusicAsNextActiveTrackAudio)
    .Call("PlayMusicOnNextActiveTrack", &Front::PlayMusicOnNextActiveTrack)
    .Call("PlayMusicOnNextActiveTrackImmediately", &Front::PlayMusicOnNextActiveTrack)
    .Call("PlayOrGoOn", &Front::PlayOrGoOn)
    .Call("PrepareMusic", &Front::PrepareMusic)
    .Call("SetNewRunStateMusic", &Front::SetNewRunStateMusic)
    .Call("PlayOutroSting", &Front::PlayOutroSting)
    .Call("SetBuilderData", &Front::SetBuilderData)
    .Call("PlayBuilderSfx", &Front::PlayBuilderSfx)
    .Call("StopBuilderSfx", &Front::StopBuilderSfx)
    .Needs(MachineParameter, MusicStateParameterName);

void PreloadAudioHolder::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("AudioForPreload", AudioForPreload);
}

void PreloadAudioHolder::PreloadAudio() const {
  AudioEventManager::StartPreloadingAudio(AudioForPreload, kPreloadsAFrame);
}

void Front::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("MusicController", MusicController)("Mixer", Mixer)("NewGadgetMusic", NewGadgetMusic);
  f("CoinsSpendSound", CoinsSpendSound)("CoinsGainSound", CoinsGainSound)("GemsSpendSound", GemsSpendSound);
  f("GemsGainSound", GemsGainSound)("TokensSpendSound", TokensSpendSound)("TokensGainSound", TokensGainSound);
  f("BtnPressSound", BtnPressSound)("StatesOpenSound", StatesOpenSound)("StatesCloseSound", StatesCloseSound);
  f("VorodAdvancedSound", VorodAdvancedSound)("VorodLevelUpSound", VorodLevelUpSound);
  f("ReceiveRwardsSound", ReceiveRwardsSound)("SettingsToggleSound", SettingsToggleSound);
  f("WeaponUpgradeSound", WeaponUpgradeSound)("RunnerAudioForPreload", RunnerAudioForPreload);
  f("BuilderAmbientIncompleteVolumeCurve", BuilderAmbientIncompleteVolumeCurve);
  f("BuilderAmbientCompleteVolumeCurve", BuilderAmbientCompleteVolumeCurve);
  f("BuilderMinVolumeDb", BuilderMinVolumeDb)("BuilderMaxVolumeDb", BuilderMaxVolumeDb);
  f("BuilderAmbientSfxAudios", BuilderAmbientSfxAudios);
}

void Front::Init() {
  MusicController->Init();
  musicStateParameterIndex_ = MusicController->Machine->FindParameterIndex(MusicStateParameterName);
  SetMuteSfx(UserPrefs::GetBool(SettingsMuteSfxName, muteSfx_), true);
  muteMusic_ = UserPrefs::GetBool(SettingsMuteMusicName, muteMusic_);
  // SetMuteMusic would blend over DefaultBlendTime; here the stored choice goes to the mixer at
  // once.
  AudioMixerExtension::Mute(*Mixer, MixerParamNameMusic, muteMusic_, true);
  RunnerAudioForPreload->PreloadAudio();
}

float Front::CoinRamp::Next(float first, float step, float highest) {
  const double now = engine::Time::UnscaledSeconds();
  // The exchange stores this call's time and gives back the last one, so the half second counts
  // from the latest call. With first 1, step 0.1 and highest 1.2, quick calls give 1, 1.1, 1.2 and
  // 1.2; after a longer gap it is 1 again.
  const bool isSoon = now - std::exchange(last, now) <= kSoon;
  return value = isSoon ? std::min(value + step, highest) : first;
}

// --- mutes ---

void Front::SetMuteMusic(bool mute) {
  muteMusic_ = mute;
  // Each call is counted, so a mute must be matched by one unmute. The choice is written to the
  // settings only by SaveUserPrefs.
  AudioMixerExtension::Mute(*Mixer, MixerParamNameMusic, mute, false);
}

void Front::SetMuteSfx(bool mute, bool instant) {
  muteSfx_ = mute;
  AudioMixerExtension::Mute(*Mixer, MixerParamNameSfx, mute, instant);
}

void Front::SaveUserPrefs() const {
  UserPrefs::SetBool(SettingsMuteSfxName, muteSfx_);
  UserPrefs::SetBool(SettingsMuteMusicName, muteMusic_);
  UserPrefs::Save();
}

bool Front::GameMuteSfxLoopable() const { return AudioMixerExtension::IsMuted(*Mixer, MixerParamNameSfxGameLoopable); }
void Front::SetGameMuteSfxLoopable(bool mute) {
  AudioMixerExtension::Mute(*Mixer, MixerParamNameSfxGameLoopable, mute, true);
}

// --- music ---

void Front::SetMusicState(MusicState state) {
  PreviousMusicState = std::exchange(CurrentMusicState, state);
  IsMusicHeld = false;
  if (musicStateParameterIndex_ < 0) return;  // before Init
  // Set by index, past the controller's SetTrigger, whose test for the same value would hold back
  // a repeated state. The step of the machine has to follow, so that it sees the new value within
  // this call.
  MusicController->Machine->SetIntTriggerParameter(musicStateParameterIndex_, int(state));
  MusicController->Machine->CustomUpdate(0.01f);
}

void Front::RegisterDelegates(engine::Event<>& crashStarted, engine::Event<>& fallStarted) {
  for (engine::Event<>* started : {&crashStarted, &fallStarted}) {
    // Removing first keeps one registration for an event that is passed again; with two, PlayOutro
    // would run twice.
    started->Remove(this, &Front::PlayOutro);
    started->Add(this, &Front::PlayOutro);
  }
}

void Front::PrepareMusic(Data data) const {
  const AudioEventData* record = data ? data->GetAudioEventData() : nullptr;
  if (!record) return;
  for (const AudioEventDataClip& definition : record->AudioDefinitions)
    if (const engine::AudioClip* clip = definition.Clip()) clip->Prepare();
}

void Front::MixedMusicWithSound(bool silent) {
  if (MusicController) MusicController->MixedBGM(silent);
}

void Front::SetNextActiveTrackAudio(Data data) { MusicController->MusicSetTrackData(GetNextActiveMusicTrack(), data); }

void Front::SetGadgetMusicAsNextActiveTrackAudio() {
  SetNextActiveTrackAudio(NewGadgetMusic);
  PlayMusicOnNextActiveTrack(false);
}

void Front::PlayMusicOnNextActiveTrack(bool /*resetPlayBackMode*/) {
  // The order matters: ActiveMusicTrack names the old track for the stop and, after the change,
  // the new one for the play. The stop is immediate, so the music is cut and not faded out.
  MusicController->MusicStop(ActiveMusicTrack, true);
  ChangeActiveMusicTrack();
  MusicController->MusicPlay(ActiveMusicTrack, 1, 1);
}

void Front::PlayOrGoOn(Data data) {
  const AudioEvent* active = MusicController->Tracks[size_t(ActiveMusicTrack)].Get();
  // Music that is just stopping with this same record is taken up again on its own track, without
  // the cut. Otherwise the record goes to the next track. The entry in Tracks is used without a
  // test, so Init must have run.
  if (active->IsStopping() && active->Data() == data->GetAudioEventData())
    return MusicController->MusicPlay(ActiveMusicTrack, 1, 1);
  SetNextActiveTrackAudio(data);
  PlayMusicOnNextActiveTrack(true);
}

void Front::SetNewRunStateMusic() {
  const MusicState state = MusicStateOfRun ? MusicStateOfRun() : MusicState::Run;
  if (state != MusicState::Run) return SetMusicState(state);
  if (!WorldMusic) return BlLog::ErrorT(Tag, "该场景的音效为空");
  SetWorldMusicAsNextActiveTrackAudio();
  PlayMusicOnNextActiveTrack(false);
}

void Front::PlayOutroSting(Data data) {
  // The active track sets the bar and is told to end there, not with an immediate stop. If it only
  // waits for its start while the next track is still heard, that one sets the bar instead.
  MusicController->StingPlayOnNextMusicBeat(data, ActiveMusicTrack, GetNextActiveMusicTrack(), true, false, 1, 1);
}

// --- the builder ---

void Front::SetBuilderData(int worldIndex, float upgradeProgress, bool restartAmbientSfxs) {
  builderWorldIndex_ = worldIndex;
  auto mix = [&](const char* group, const engine::Curve& curve) {
    // The curve gives the share of the way between both limits: with -40 and 0 dB and a curve
    // value of 0.25, the group gets -30 dB, at once.
    const float decibels = engine::Lerp(BuilderMinVolumeDb, BuilderMaxVolumeDb, curve.Evaluate(upgradeProgress));
    AudioMixerExtension::SetFloat(*Mixer, group, decibels, 0);
  };
  mix(MixerParamNameSfxBuilderAmbientCompleteVolume, BuilderAmbientCompleteVolumeCurve);
  mix(MixerParamNameSfxBuilderAmbientIncompleteVolume, BuilderAmbientIncompleteVolumeCurve);
  // The world index and both volumes are in place before the loops start, since PlayBuilderSfx
  // picks its records by that index.
  if (restartAmbientSfxs) PlayBuilderSfx();
}

void Front::PlayBuilderSfx() {
  Assert::IsTrue(size_t(builderWorldIndex_) < BuilderAmbientSfxAudios.size(),
                 "World {0} has no ambience: add it to BuilderAmbientSfxAudios.", builderWorldIndex_);
  StopBuilderSfx();  // loops that were forgotten would play for ever
  const MusicBuilderTypeData& world = BuilderAmbientSfxAudios[size_t(builderWorldIndex_)];
  builderAmbience_ = {PlayAmbience(world.RuinedWorldAudio), PlayAmbience(world.CompletedWorldAudio)};
}

void Front::StopBuilderSfx() {
  // The member is emptied before the events are deleted, so a second call finds nothing to delete.
  // An entry is null when the pool refused that loop.
  for (auto& event : std::exchange(builderAmbience_, {}))
    if (event) AudioEventManager::DeleteAudioEvent(event.Get());
}

}  // namespace game
