/*
 * Plays music on a fixed set of tracks, and short stings beside it. Track turns an index into an
 * event or null, and PrepareForTrack also sets its volume and pitch. Whatever shall happen on the
 * beat asks NextBar for a time on the sound clock and gives it both to the stop of the old music
 * and to PlayOnBar, so the two meet there. Stings come from the pool and stay in Stings until
 * their destroy event takes them out. Init must run first, since it makes the tracks.
 */
#include "audio/audio_event_music_controller.h"

#include "animation/animation_state_machine.h"
#include "audio/audio_event_manager.h"
#include "audio/audio_mixer_extension.h"
#include "engine/sound/audio_mixer.h"

namespace game {

using Music = AudioEventMusicController;

CLASS(AudioEventMusicController)
    .Call("MusicSetTrackData", &Music::MusicSetTrackData)
    .Call("MusicPlay", &Music::MusicPlay)
    .Call("MusicPlayStitch", &Music::MusicPlayStitch)
    .Call("MusicTweak", &Music::MusicTweak)
    .Call("MusicStop", &Music::MusicStop)
    .Call("MusicStopAll", &Music::MusicStopAll)
    .Call("MusicPlayOnMusicBeat", &Music::MusicPlayOnMusicBeat)
    .Call("StingPlay", &Music::StingPlay)
    .Call("StingPlayOnNextMusicBeat", &Music::StingPlayOnNextMusicBeat)
    .Call("StopAllStings", &Music::StopAllStings)
    .Call("MixedBGM", &Music::MixedBGM)
    .Call("MixerMute", &Music::MixerMute)
    .Call("SetTrigger", &Music::SetTrigger)
    .Call("SetMixerSnapshot", &Music::SetMixerSnapshot);

namespace {

constexpr float kLongestWait = 100;  // seconds
constexpr size_t kUsualStings = 4;

// Only -1 and below leave a value alone: 0 passes the test, so a volume of 0 does silence the
// event.
void Tweak(AudioEvent& event, float volume, float pitch) {
  if (volume > -1) event.SetVolume(volume);
  if (pitch > -1) event.SetPitch(pitch);
}

// When the next bar of a track begins, on the sound clock: now for a silent one, never for one without a tempo.
std::optional<double> NextBar(const AudioEvent* track) {
  if (!track || !track->IsPlaying()) return AudioEvent::DspTime();
  const AudioEventDataClip* clip = track->GetActiveAudioEventDataClip();
  if (!clip || clip->BeatsPerMinute <= 0) return std::nullopt;
  const float bar = clip->GetBeatsPerMinuteTimer(), time = track->GetSourceTime();
  // The wait runs to the end of the bar under way: with bars of 2 s and 5 s played, floor(2.5) + 1
  // = 3, so it is 3 * 2 - 5 = 1 s. Exactly on a bar line, at 4 s, it is a whole bar of 2 s and not
  // 0.
  const float wait = bar * (std::floor(time / bar) + 1) - time;
  return wait <= kLongestWait ? std::optional(AudioEvent::DspTime() + double(wait)) : std::nullopt;
}

// So that the clip's musical start, after its lead-in, falls on that time.
void PlayOnBar(AudioEvent& event, double bar, bool withFade, bool resetPlayMode) {
  // The clip has to be prepared first, since the lead-in is read from it. With a bar at 20 s and a
  // lead-in of 0.5 s, the event starts at 19.5 s.
  event.PrepareMainClip(0, resetPlayMode);
  const float leadIn = event.ClipDataMain() ? event.ClipDataMain()->LeadInLength : 0;
  event.PlayFullArg(withFade, 0, nullptr, bar - double(leadIn), resetPlayMode, true);
}

}  // namespace

void Music::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Machine", Machine)("MaxTracks", MaxTracks);
}

void Music::Init() {
  Stings.reserve(kUsualStings);
  // Both lists grow together, so one index serves a track and its info. A second call finds the
  // tracks there and adds none.
  while (int(Tracks.size()) < MaxTracks) {
    Tracks.emplace_back(AudioEventManager::CreateAudioEventInstance());
    trackInfos_.push_back(std::make_shared<AudioEventInfo>());
  }
}

// --- tracks ---

AudioEvent* Music::Track(int track) const {
  // A negative index turns into a huge size_t, so the one comparison refuses it as well.
  return size_t(track) < Tracks.size() ? Tracks[size_t(track)].Get() : nullptr;
}

AudioEvent* Music::PrepareForTrack(int track, float volume, float pitch) {
  AudioEvent* event = Track(track);
  if (event) Tweak(*event, volume, pitch);
  return event;
}

void Music::MusicSetTrackData(int track, Data data) {
  AudioEvent* event = Track(track);
  AudioEventData* record = data ? data->GetAudioEventData() : nullptr;
  // The same record has to leave here, before the Stop, or setting it again would cut music that
  // is playing.
  if (!event || !record || record == event->Data()) return;
  event->Stop(true);
  event->Initialize(*record);
}

void Music::MusicPlay(int track, float volume, float pitch) {
  if (AudioEvent* event = PrepareForTrack(track, volume, pitch)) event->Play();
}

void Music::MusicPlayStitch(int track1, int track2, float volume, float pitch, float start) {
  if (track1 == track2) return;
  AudioEvent* first = PrepareForTrack(track1, volume, pitch);
  AudioEvent* second = PrepareForTrack(track2, volume, pitch);
  if (!first || !second) return;
  const double begins = std::max(double(start), AudioEvent::DspTime());  // a time that is past means now
  first->PlayFullArg(true, 0, trackInfos_[size_t(track1)], begins, true, false);
  // Counted from the corrected time: with a start of 0, a clock at 12 s and a first clip of 8 s,
  // the second track begins at 20 s. Only the first one gets the fade.
  second->PlayFullArg(false, 0, trackInfos_[size_t(track2)], begins + double(first->GetSourceLength()), true, false);
}

void Music::MusicStop(int track, bool immediate) {
  if (AudioEvent* event = Track(track)) event->Stop(immediate);
}

void Music::MusicStopAll(bool immediate) {
  for (int track = 0; track < MaxTracks; ++track) MusicStop(track, immediate);
}

void Music::MusicPlayWhenAlone(int track, const Data& data) {
  AudioEvent* event = Track(track);
  if (!event) return;
  auto isOther = [event](const engine::Ref<AudioEvent>& other) {
    return other && other != event && other->IsPlaying();
  };
  // While another track or sting is heard, a track that is already stopping is left alone, so a
  // call in each frame doesn't stop it anew. An empty reference in either list counts as silent.
  if (std::ranges::any_of(Tracks, isOther) || std::ranges::any_of(Stings, isOther)) {
    if (!event->IsStoppingOrStopped()) event->Stop(false);
  } else if (event->IsStoppingOrStopped()) {
    MusicSetTrackData(track, data);
    MusicPlay(track, 1, 1);
  }
}

void Music::MusicPlayOnMusicBeat(int trackToStop, bool stopMusic, bool stopMusicImmediate, int trackToPlay,
                                 float volume, float pitch, bool resetPlayMode) {
  AudioEvent* playing = Track(trackToStop);
  // The bar is taken once, before anything changes, so the old track's stop and the new one's
  // start share the same time. For a missing track NextBar gives the present time, so playing must
  // still be tested after it.
  const std::optional<double> bar = NextBar(playing);
  if (!playing || !Track(trackToPlay) || !bar) return;
  if (stopMusic && playing->IsPlaying()) playing->StopDelayed(*bar, stopMusicImmediate);
  PlayOnBar(*PrepareForTrack(trackToPlay, volume, pitch), *bar, !stopMusicImmediate, resetPlayMode);
}

void Music::MixedBGM(bool silent) {
  for (int track = 0; track < MaxTracks; ++track) MusicTweak(track, silent ? 0 : 1, -1);
}

// --- stings ---

AudioEvent* Music::CreateSting(const Data& data, float volume, float pitch) {
  AudioEvent* sting = AudioEventManager::CreateAudioEvent(data ? data->GetAudioEventData() : nullptr, nullptr,
                                                          int(EAudioEventAttributes::AutoDelete));
  if (!sting) return nullptr;
  Tweak(*sting, volume, pitch);
  sting->OnEventDestroy.Add(this, &Music::OnStingDestroy);
  Stings.emplace_back(sting);
  return sting;
}

void Music::OnStingDestroy(AudioEvent* sting) {
  sting->OnEventDestroy.Remove(this, &Music::OnStingDestroy);
  std::erase(Stings, sting);
}

void Music::StingPlay(Data data, float volume, float pitch) {
  if (AudioEvent* sting = CreateSting(data, volume, pitch)) sting->Play();
}

bool Music::StingPlayOnNextMusicBeat(Data data, int track, int previousTrack, bool stopMusic, bool stopMusicImmediate,
                                     float volume, float pitch) {
  AudioEvent* measured = Track(track);
  if (!measured || !data) return false;
  AudioEvent* previous = Track(previousTrack);
  const bool waits = measured->EventState & (int(EAudioEventState::DelayedPlay) | int(EAudioEventState::DelayedFade));
  const bool dropped = measured->IsPlaying() && waits && previous && previous->IsPlaying();
  // A track that only waits for its start gives no bar to follow. While the previous one is still
  // heard, the waiting one is stopped and measured becomes the previous, so the bar and the stop
  // below belong to music that is heard.
  if (dropped) std::exchange(measured, previous)->Stop(true);
  const std::optional<double> bar = NextBar(measured);
  if (!bar) return false;
  if (stopMusic && measured->IsPlaying()) measured->StopDelayed(*bar, stopMusicImmediate);
  if (AudioEvent* sting = CreateSting(data, volume, pitch)) PlayOnBar(*sting, *bar, !stopMusicImmediate, true);
  return !dropped;
}

void Music::StopAllStings() {
  for (auto& sting : Stings)
    if (sting) sting->Stop(true);
}

bool Music::IsStingPlaying(Data data) const {
  const AudioEventData* record = data ? data->GetAudioEventData() : nullptr;
  const auto found = std::ranges::find_if(Stings, [&](auto& sting) { return sting && sting->Data() == record; });
  return found != Stings.end() && (*found)->IsPlaying();
}

// --- mixer and machine ---

void Music::MixerMute(engine::Ref<engine::AudioMixer> mixer, const std::string& group, bool mute) {
  if (mixer) AudioMixerExtension::Mute(*mixer, group, mute, false);
}

void Music::SetMixerSnapshot(engine::Ref<engine::AudioMixerSnapshot> snapshot, float blendTime) {
  if (snapshot) snapshot->MoveTo(blendTime);
}

void Music::SetTrigger(const std::string& name, int value) {
  if (name == currentlySetTrigger_ && value == currentlySetParameter_) return;
  const int index = Machine->FindParameterIndex(name);
  if (index < 0) return;
  Machine->SetIntTriggerParameter(index, value);
  // Remembered only once the machine has taken it, so a name that it doesn't know is looked up
  // again on the next call.
  currentlySetTrigger_ = name;
  currentlySetParameter_ = value;
}

}  // namespace game
