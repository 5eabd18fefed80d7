/*
 * Plays one record on two sources: the main one carries the clip that is heard, the other the next
 * clip of a cycle, and GoOn swaps them when the main one ends. PlayFullArg chooses a clip, starts
 * it and registers the event with the manager, whose tick then drives fades, scheduled stops and
 * cycles through OnUpdate until Stop unregisters it. Exact starts and ends are scheduled on the
 * sound clock, and the per-frame code follows with fades and state bits. Initialize must come
 * first, since PlayFullArg does nothing without a record.
 */
#include "audio/audio_event.h"

#include <algorithm>

#include "audio/audio_event_data.h"
#include "audio/audio_event_manager.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/sound_mixer.h"
#include "engine/text/format.h"

namespace game {

CLASS(AudioEvent);

namespace {
constexpr double kNever = 30 * 24 * 3600;  // seconds from now
constexpr float kNextClipAhead = 2;        // seconds before its end, the next clip of a cycle is chosen
// Both in seconds: how much earlier the next clip begins when neither has a lead to overlap, and a delayed fade-out.
constexpr double kStichingOverlappingOffset = 0, kFadeCompensation = 0;

// "Playing, Paused"
template <class Bits>
std::string BitNames(int bits) {
  std::string names;
  for (const auto& item : NamesOf(Bits{}).Items())
    if (bits & item.value || bits == item.value) names += (names.empty() ? "" : ", ") + item.name;
  return names;
}

}  // namespace

double AudioEvent::DspTime() { return engine::SoundMixer::Shared().Clock(); }

// What its object's sleep silenced goes on.
void AudioEvent::OnEnable() {
  // The Playing bit outlives the sleep while the source doesn't, so PlayFullArg takes this as a
  // fresh start and chooses a clip again. PlayModeIndex and info_ are passed by value and so
  // survive the reset and the move inside.
  if (IsPlaying() && !sourceMain_->IsPlaying()) PlayFullArg(true, playMode_.PlayModeIndex, info_, 0, true, false);
}
void AudioEvent::OnDestroy() { AudioEventManager::DestroyAudioEvent(this); }

// The fades keep pointers into the record, so it must outlive them; ResetForPool drops both. The
// attribute is added with OR, since the manager has already set the caller's attributes.
void AudioEvent::Initialize(AudioEventData& data) {
  data_ = data;
  clipMain_ = clipAux_ = nullptr;
  if (data.Attributes == EAudioEventDataAttributes::StopOnSceneChange)
    EventAttributes |= int(EAudioEventAttributes::StopOnSceneChange);
  volumeInitial_ = data.Volume.Value();
  pitchInitial_ = data.Pitch.Value();
  CopyAudioSourceSettings(*sourceMain_, data.SourceData);
  CopyAudioSourceSettings(*sourceAux_, data.SourceData);
  fadeMain_.Initialize(data.FadeInOut);
  crossFadeMain_.Initialize(data.CrossFade);
  crossFadeAux_.Initialize(data.CrossFade);
  playMode_.Reset();
}

void AudioEvent::CopyAudioSourceSettings(engine::AudioSource& source, const AudioSourceData& data) {
  source.dopplerLevel = data.dopplerLevel;
  source.minDistance = data.minDistance;
  source.maxDistance = data.maxDistance;
  source.pan = data.panStereo;
  source.spatialBlend = data.spatialBlend;
  source.spread = data.spread;
  source.bypassEffects = data.bypassEffects;
  source.bypassListenerEffects = data.bypassListenerEffects;
  source.bypassReverbZones = data.bypassReverbZones;
  source.rolloffMode = data.rolloffMode;
  source.output = data.MixerGroup ? data.MixerGroup : AudioEventManager::EffectsGroup();
}

// Stop comes first, while info_ is still held, so that whoever watches it reads state 0 and no
// clip. Listeners of OnEventDestroy stay on the event when it goes back to the pool.
void AudioEvent::ResetForPool() {
  Stop(true);
  SetMute(false);
  EventAttributes = 0;
  info_ = nullptr;
  data_ = nullptr;
  clipMain_ = clipAux_ = nullptr;
  volumeInitial_ = pitchInitial_ = volume_ = pitch_ = 1;
  startPoint_ = 0;
  startDelayDspTime_ = stopDelayDspTime_ = 0;
  playMode_.Reset();
  fadeMain_ = crossFadeMain_ = crossFadeAux_ = {};
}

// --- start and stop ---

void AudioEvent::ChooseClip(engine::AudioSource& source, const AudioEventDataClip*& slot, int playModeIndex) {
  const AudioEventDataClip* clip = playMode_.Choose(*data_, playModeIndex);
  if (!clip) return;
  slot = clip;
  source.SetClip(clip->Clip());
  startPoint_ = clip->GetRandomStartPoint();
}

void AudioEvent::PrepareMainClip(int playModeIndex, bool resetPlayMode) {
  // A playing source keeps its clip. After a call ahead of time, PlayFullArg needs clipAlreadySet,
  // or it would choose again.
  if (!data_ || sourceMain_->IsPlaying()) return;
  if (resetPlayMode) playMode_.Reset();
  ChooseClip(*sourceMain_, clipMain_, playModeIndex);
}

void AudioEvent::Play() { PlayFullArg(true, 0, nullptr, 0, true, false); }

void AudioEvent::PlayFullArg(bool withFade, int playModeIndex, std::shared_ptr<AudioEventInfo> info, double start,
                             bool resetPlayMode, bool clipAlreadySet) {
  if (!data_) return;
  const double now = DspTime();
  if (IsPlaying()) {
    if (Is(EAudioEventState::DelayedStop)) {
      // The scheduled stop is moved out of the way: thirty days off for a looping clip, else to
      // the clip's natural end. A 10 s clip at 4 s and pitch 2 has (10 - 4) / 2 = 3 s left.
      sourceMain_->StopAt(now + (data_->LoopMode == ELoopMode::LoopSingle ? kNever : SecondsLeft()));
      if (sourceAux_->Clip()) sourceAux_->StopAt(now + kNever);
      Set(EAudioEventState::DelayedStop, false);
      Set(EAudioEventState::DelayedFade, false);
    }
    fadeMain_.StartFadeIn(false, -1);
    // Left set, this bit would make OnUpdate stop the sound once the fade-in above is over.
    Set(EAudioEventState::Stopping, false);
  }
  const bool isFresh = !sourceMain_->IsPlaying();
  if (isFresh) {
    if (!clipAlreadySet) PrepareMainClip(playModeIndex, resetPlayMode);
    volumeInitial_ = data_->Volume.Value();
    pitchInitial_ = data_->Pitch.Value();
    crossFadeMain_.StartFadeIn(true, 0);
    sourceAux_->SetClip(nullptr);
    sourceMain_->SetTime(0);
    sourceMain_->loop = data_->LoopMode == ELoopMode::LoopSingle;
    sourceMain_->StopAt(now + kNever);
    EventState = int(EAudioEventState::Playing);
    beganInFrame_ = engine::Time::Frame();
    if (start <= now)
      SourcePlay(withFade);
    else
      SourcePlayDelayed(start, withFade);
    // Registered before the first OnUpdate below, which may stop the sound for a zero pitch and
    // must then find it on the list to remove.
    AudioEventManager::RegisterActiveAudioEvent(this);
  }
  info_ = std::move(info);
  // updateLoop is false here, so GoOn can't take a source that isn't sounding yet for one that has
  // ended.
  if (isFresh) OnUpdate(0, false);  // so that its first frame has the right volume and pitch
}

void AudioEvent::SourcePlay(bool withFade) {
  if (sourceMain_->Clip()) {
    sourceMain_->Play();
    sourceMain_->SetTime(startPoint_);
  }
  fadeMain_.StartFadeIn(!withFade, -1);
}

void AudioEvent::SourcePlayDelayed(double start, bool withFade) {
  Set(EAudioEventState::DelayedPlay, true);
  if (!sourceMain_->Clip()) return;
  startDelayDspTime_ = start;
  sourceMain_->PlayAt(start);
  sourceMain_->SetTime(startPoint_);
  // A fade can't run before the sound does: the volume stays at 0 until OnUpdate reaches the start
  // time and begins it.
  Set(EAudioEventState::DelayedFade, withFade);
  if (withFade)
    fadeMain_.Reset();
  else
    fadeMain_.StartFadeIn(true, 0);
}

void AudioEvent::Stop(bool immediate) {
  if (!sourceMain_ || !sourceAux_) return;
  // A sound that waits for its start, or began in this very frame, has nothing to fade and ends at
  // once.
  const bool isHeard = IsPlaying() && !Is(EAudioEventState::DelayedPlay) && beganInFrame_ != engine::Time::Frame();
  if (!immediate && data_ && isHeard) {
    fadeMain_.StartFadeOut(false, -1);
    // With a fade-out time of 0 the fade is idle right away, and the code below ends the sound
    // now.
    if (fadeMain_.IsActive()) return Set(EAudioEventState::Stopping, true);
  }
  EventState = 0;
  fadeMain_.Reset();
  for (auto& source : {sourceMain_, sourceAux_}) {
    source->Stop();
    source->SetClip(nullptr);
  }
  TellInfo();
  AudioEventManager::UnregisterActiveAudioEvent(this);
}

void AudioEvent::StopDelayed(double end, bool immediate) {
  if (!data_) return;
  stopDelayDspTime_ = end;
  sourceMain_->StopAt(end);
  if (sourceAux_->Clip()) sourceAux_->StopAt(end);
  // DelayedFade serves delayed starts and delayed stops alike. Its meaning follows from which of
  // the other two bits is on, so one is cleared before the other is set.
  Set(EAudioEventState::DelayedPlay, false);
  Set(EAudioEventState::DelayedStop, true);
  Set(EAudioEventState::DelayedFade, !immediate);
}

void AudioEvent::Pause(bool pause) {
  Set(EAudioEventState::Paused, pause);
  for (auto& source : {sourceMain_, sourceAux_}) pause ? source->Pause() : source->Resume();
}

void AudioEvent::Release() { EventAttributes |= int(EAudioEventAttributes::AutoDelete); }

// --- each frame ---

void AudioEvent::OnUpdate(float deltaTime, bool updateLoop) {
  if (!data_) return Stop(true);
  if (IsPlaying() && StopAtPitchZero()) return;
  TellInfo();
  const double now = DspTime();
  if (Is(EAudioEventState::DelayedPlay)) {
    if (startDelayDspTime_ > now) return ApplyVolumes();
    Set(EAudioEventState::DelayedPlay, false);
    if (Is(EAudioEventState::DelayedFade)) fadeMain_.StartFadeIn(false, -1);
    Set(EAudioEventState::DelayedFade, false);
  }
  for (AudioEventFade* fade : {&fadeMain_, &crossFadeMain_, &crossFadeAux_}) fade->OnUpdate(deltaTime);
  // Comes after the fades have moved, so the sound ends in the frame that its fade-out does. A
  // fade-out from StopDelayed doesn't set Stopping: there the clock ends it.
  if (IsStopping() && !fadeMain_.IsActive()) Stop(true);
  if (Is(EAudioEventState::DelayedStop)) UpdateDelayedStop(now);
  if (!IsPlaying()) return;
  if (data_->LoopMode == ELoopMode::LoopCycle) UpdateCycle(now);
  if (updateLoop && !sourceMain_->IsPlaying()) GoOn();
  // GoOn may have stopped the sound, or swapped in a clip with a pitch of its own.
  if (!IsPlaying() || StopAtPitchZero()) return;
  ApplyVolumes();
  TellInfo();
}

void AudioEvent::UpdateDelayedStop(double now) {
  if (Is(EAudioEventState::DelayedFade)) {
    // A range is drawn anew each frame until the fade begins, and the drawn length is handed on so
    // that the fade fits: with a stop at 100 s and 2 s of fade-out it starts at 98 s.
    const float seconds = data_->FadeInOut.FadeOutTime.Value();
    if (seconds <= 0) Set(EAudioEventState::DelayedFade, false);
    if (now >= stopDelayDspTime_ - (kFadeCompensation + double(seconds))) {
      fadeMain_.StartFadeOut(false, seconds);
      Set(EAudioEventState::DelayedFade, false);
    }
  }
  if (now >= stopDelayDspTime_) Stop(true);
}

// Chooses the next clip ahead, so that it begins on the very sample, and blends the leads of the two.
void AudioEvent::UpdateCycle(double now) {
  const float length = GetSourceLength(), time = float(sourceMain_->Time());
  // Positions are in clip seconds: a 10 s clip chooses its successor after 8 s, a 3 s clip after
  // 1.5 s, as half its length is less than two seconds.
  if (!sourceAux_->Clip() && sourceMain_->IsPlaying() && length - time < std::min(kNextClipAhead, length * 0.5f)) {
    const double end = now + SecondsLeft();
    const bool stopsBefore = Is(EAudioEventState::DelayedStop) && stopDelayDspTime_ <= end;
    if (!stopsBefore) ChooseClip(*sourceAux_, clipAux_, playMode_.PlayModeIndex);
    if (!stopsBefore && sourceAux_->Clip()) {
      // The old musical end meets the new musical start: with 1 s of lead-out and 0.5 s of lead-in
      // the next clip begins 1.5 s before the end, or 1 s before it at pitch 1.5.
      const float overlap = clipMain_->LeadOutLength + clipAux_->LeadInLength;
      sourceAux_->loop = false;
      sourceAux_->PlayAt(end - (overlap > 0 ? double(overlap / ClipPitch()) : kStichingOverlappingOffset));
      // StopDelayed reached only sources that had a clip, so a stop already scheduled is passed on
      // to this one.
      sourceAux_->StopAt(Is(EAudioEventState::DelayedStop) ? stopDelayDspTime_ : now + kNever);
      sourceMain_->StopAt(end);
      if (overlap <= 0) crossFadeAux_.StartFadeIn(true, 0);  // nothing to blend: it is heard from its first sample
    }
  }
  if (Is(EAudioEventState::CrossFade) || !sourceAux_->Clip()) return;
  const float out = clipMain_->LeadOutLength, in = clipAux_->LeadInLength;
  if (out + in <= 0 || length - (out + in) > time) return;
  Set(EAudioEventState::CrossFade, true);
  crossFadeMain_.StartFadeOut(false, out);
  crossFadeAux_.StartFadeIn(false, in);
}

void AudioEvent::GoOn() {
  if (data_->LoopMode == ELoopMode::OneShot) return Stop(true);
  if (data_->LoopMode == ELoopMode::LoopSingle || !sourceMain_->Running()) return;
  if (sourceAux_->IsPlaying()) {
    std::swap(sourceMain_, sourceAux_);
    std::swap(clipMain_, clipAux_);
  } else {  // one long frame swallowed the end
    ChooseClip(*sourceMain_, clipMain_, playMode_.PlayModeIndex);
    sourceMain_->Play();
    if (!sourceMain_->IsPlaying()) return Stop(true);
  }
  sourceAux_->SetClip(nullptr);
  Set(EAudioEventState::CrossFade, false);
  // The cross-fades belong to the places, not to the sources that changed them, so the new main
  // source is set to full volume and the other to silence.
  crossFadeMain_.StartFadeIn(true, 0);
  crossFadeAux_.StartFadeOut(true, 0);
}

float AudioEvent::ClipPitch() const { return pitch_ * pitchInitial_ * (clipMain_ ? clipMain_->Pitch : 1); }

bool AudioEvent::StopAtPitchZero() {
  // OnUpdate asks this before SecondsLeft divides by the same pitch. After true the sources have
  // no clips left, and the caller must return.
  if (ClipPitch() > 0) return false;
  engine::LogError(engine::Format("Unable to play audio with pitch set to 0! SourceMain: {0}, SourceAux: {1}",
                                  sourceMain_->Name(), sourceAux_->Name()));
  Stop(true);
  return true;
}

void AudioEvent::ApplyVolumes() {
  // For example 0.8 drawn, 0.5 from the caller, 1 from the clip and a fade at 0.5 give 0.2. Both
  // sources take the volume and pitch of the main clip until GoOn swaps them.
  const float volume = volumeInitial_ * volume_ * (clipMain_ ? clipMain_->Volume : 1) * fadeMain_.FadeVolume;
  sourceMain_->volume = volume * crossFadeMain_.FadeVolume;
  sourceAux_->volume = volume * crossFadeAux_.FadeVolume;
  sourceMain_->pitch = sourceAux_->pitch = ClipPitch();
}

void AudioEvent::TellInfo() {
  if (info_) *info_ = {EventState, sourceMain_->Clip()};
}

// --- what others ask ---

void AudioEvent::SetVolume(float volume) { volume_ = std::clamp(volume, 0.0f, 1.0f); }
void AudioEvent::SetPitch(float pitch) { pitch_ = std::clamp(pitch, 0.0f, 5.0f); }
void AudioEvent::SetMute(bool mute) { sourceMain_->mute = sourceAux_->mute = mute; }

const AudioEventDataClip* AudioEvent::GetActiveAudioEventDataClip() const {
  const size_t index = size_t(playMode_.PlayModeIndex);
  return data_ && index < data_->AudioDefinitions.size() ? &data_->AudioDefinitions[index] : nullptr;
}

float AudioEvent::GetSourceTime() const {
  if (!sourceMain_) return 0;
  // Negative during the lead-in: 0.2 s into a clip with 0.5 s of lead gives -0.3.
  return float(sourceMain_->Time()) - (ClipDataMain() ? clipMain_->LeadInLength : 0);
}

float AudioEvent::GetSourceLength() const {
  const engine::AudioClip* clip = sourceMain_ ? sourceMain_->Clip() : nullptr;
  return clip ? clip->Length() : 0;
}

std::string AudioEvent::ToString() const {
  return engine::Format(
      "[AudioEvent: {0}\nVolume={1:F2}, Pitch={2:F2}, IsPlaying={3}\nAttr={4}\nState={5}\n{6}\nTime={7:F2} / {8:F2}]",
      data_ ? data_->Name() : "none", volume_, pitch_, IsPlaying(), BitNames<EAudioEventAttributes>(EventAttributes),
      BitNames<EAudioEventState>(EventState), fadeMain_.ToString(), sourceMain_ ? sourceMain_->Time() : 0,
      GetSourceLength());
}

std::string AudioEvent::RenderDebugGui(bool full) const {
  return full ? ToString() : engine::Format("[AudioEvent: {0}]", data_ ? data_->Name() : "none");
}

double AudioEvent::SecondsLeft() const {
  return (double(GetSourceLength()) - sourceMain_->Time()) / double(ClipPitch());
}

}  // namespace game
