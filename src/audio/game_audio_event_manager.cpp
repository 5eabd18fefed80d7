#include "audio/game_audio_event_manager.h"

#include <algorithm>

#include "audio/audio_event_data.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_mixer.h"
#include "engine/sound/audio_source.h"
#include "foundation/prefs/user_prefs.h"

namespace game {

CLASS(GameAudioEventManager);

namespace {
constexpr const char *SettingsMuteSfxName = "Bl.GameAudio.Mute.Sfx",
                     *SettingsMuteMusicName = "Bl.GameAudio.Mute.MusicSongs";
constexpr float kFadeSeconds = 0.8f;
constexpr double kSoon = 0.5;  // seconds between coins
}  // namespace

void GameAudioEventManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BtnPressSound", BtnPressSound)("Music", Music);
}

void GameAudioEventManager::Init() {
  auto mute = [](const char* group, const char* setting) {
    if (UserPrefs::GetBool(setting))
      engine::Resources::Load<engine::AudioMixerGroup>(group)->SetVolume(engine::AudioMixerGroup::kSilence);
  };
  mute("mixer/Music", SettingsMuteMusicName);
  mute("mixer/SFX", SettingsMuteSfxName);
  engine::Unbuilt("music on the beat, and the sounds of rewards and the builder");
}

void GameAudioEventManager::RegisterDelegates(engine::Event<>& crashStarted, engine::Event<>& fallStarted) {
  for (engine::Event<>* started : {&crashStarted, &fallStarted}) {
    started->Remove(this, &GameAudioEventManager::PlayOutro);
    started->Add(this, &GameAudioEventManager::PlayOutro);
  }
}

float GameAudioEventManager::CoinRamp::Next(float first, float step, float highest) {
  const double now = engine::Time::UnscaledSeconds();
  const bool isSoon = now - std::exchange(last, now) <= kSoon;
  return value = isSoon ? std::min(value + step, highest) : first;
}

// --- music ---

AbstractAudioEventData* GameAudioEventManager::MusicOf(MusicState state) const {
  if (state == MusicState::Run && WorldMusic) return WorldMusic.Get();
  if (state == MusicState::Rooftop && WorldRooftopMusic) return WorldRooftopMusic.Get();
  if (state == MusicState::Gadget && GadgetMusic) return GadgetMusic.Get();
  auto found = Music.find(engine::NameOf(state));
  return found == Music.end() ? nullptr : found->second.Get();
}

void GameAudioEventManager::SetMusicState(MusicState state) {
  PreviousMusicState = std::exchange(CurrentMusicState, state);
  if (state == MusicState::None || state == MusicState::StopAll) return FadeOutMusic();
  AbstractAudioEventData* record = MusicOf(state);
  AudioEventData* music = record ? record->GetAudioEventData() : nullptr;
  if (music && !music->AudioDefinitions.empty()) PlayMusic(*music);
}

void GameAudioEventManager::PlayMusic(AudioEventData& music) {
  auto plays = [&](const Track& track) { return track.music == &music && track.source->IsPlaying(); };
  size_t next = tracks_[0].share <= tracks_[1].share ? 0 : 1;
  if (plays(tracks_[1 - next])) next = 1 - next;
  Track& track = tracks_[next];
  track.leaves = false;
  tracks_[1 - next].leaves = true;
  if (plays(track)) return;  // it goes on, or comes back
  const AudioEventDataClip& clip = music.AudioDefinitions.front();
  if (!track.source) {
    track.source = Node().Add<engine::AudioSource>();
    track.source->output = engine::Resources::Load<engine::AudioMixerGroup>("mixer/Music");
  }
  track.music = music;
  track.share = 1;
  track.source->Stop();
  track.source->SetClip(clip.Clip());
  track.source->loop = clip.Clip()->recipe.loops;
  track.source->volume = clip.Volume;
  track.source->pitch = clip.Pitch;
  track.source->Play();
}

void GameAudioEventManager::FadeOutMusic() {
  for (Track& track : tracks_) track.leaves |= track.source && track.source->loop;  // others end soon
}

void GameAudioEventManager::FrameTick() {
  const float step = engine::Time::UnscaledDelta() / kFadeSeconds;
  for (Track& track : tracks_) {
    if (track.share == (track.leaves ? 0.0f : 1.0f) || !track.music) continue;
    track.share = std::clamp(track.share + (track.leaves ? -step : step), 0.0f, 1.0f);
    track.source->volume = track.music->AudioDefinitions.front().Volume * track.share;
    if (track.share == 0) track.source->Stop();
  }
}

}  // namespace game
