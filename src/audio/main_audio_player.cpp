#include "audio/main_audio_player.h"

#include <algorithm>

#include "audio/audio_event_data.h"
#include "engine/geometry/random.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"

namespace game {

using engine::AudioSource;

CLASS(MainAudioPlayer);

namespace {

bool AppPaused() { return engine::World::Instance().AppPaused(); }

void Empty(AudioSource& source) {
  source.Stop();
  source.volume = 0;
  source.SetClip(nullptr);
}

template <class T>
const T* OneOf(std::span<const T> list) {
  return list.empty() ? nullptr : &list[size_t(SoundRandom().Range(0, int(list.size())))];
}

}  // namespace

void MainAudioPlayer::StartUp() {
  Node().survivesLoads = true;
  BackgroundMusic.source = AddSource();
  for (AudioLayer& layer : AnimationAudioLayers)
    for (auto& source : layer.sources) source = AddSource();
  SfxSounds.reserve(MaxSfxSounds + 1);
}

void MainAudioPlayer::LateTick() {
  for (AudioLayer& layer : AnimationAudioLayers) layer.Update(engine::Time::SmoothDelta());
}

engine::Ref<AudioSource> MainAudioPlayer::AddSource() { return Node().Add<AudioSource>(); }

MainAudioPlayer::Clip MainAudioPlayer::LoadAudioClip(std::string_view name) const {
  return engine::Resources::Load<engine::AudioClip>(name);
}

void MainAudioPlayer::StopAllSounds() {
  StopBackgroundMusic();
  StopAllSfx();
  AnimationSoundStopAllLayers();
}

void MainAudioPlayer::StopSfxAndBackgroundSoundsOnSceneChange() {
  StopAllSfx(false, true);
  StopBackgroundMusic(false, true);
}

bool MainAudioPlayer::IsPlaying() const {
  return IsPlayingSfx() || IsPlayingBackgroundMusic() ||
         std::any_of(AnimationAudioLayers.begin(), AnimationAudioLayers.end(),
                     [](auto& layer) { return layer.IsPlaying(); });
}

// --- one source ---

void MainAudioPlayer::BlAudioSource::SetClip(const Clip& next) {
  if (next != clip) PauseTime = 0;
  clip = next;
  source->SetClip(next);
}

void MainAudioPlayer::BlAudioSource::Play(bool resumePlaying, bool stopOnSceneChange, float startAtTime) {
  StopOnSceneChange = stopOnSceneChange;
  if (resumePlaying && source->Clip() == clip.Get() && source->IsPlaying()) return;
  source->Stop();
  source->SetClip(clip);
  source->SetTime(double(resumePlaying && PauseTime > 0 ? PauseTime : startAtTime));
  PauseTime = 0;
  source->Play();
}

void MainAudioPlayer::BlAudioSource::Pause() {
  if (!source->IsPlaying()) return;
  PauseTime = float(source->Time());
  source->Stop();
}

void MainAudioPlayer::BlAudioSource::Stop() { SetClip(nullptr); }

// --- effects ---

void MainAudioPlayer::PlayOneShotSoundSFX(const Clip& clip, float pitch, bool stopOnSceneChange, float volume) {
  if (AppPaused()) return;
  auto chosen =
      std::find_if(SfxSounds.begin(), SfxSounds.end(), [](auto& sound) { return !sound.source->IsPlaying(); });
  if (chosen == SfxSounds.end()) {
    if (int(SfxSounds.size()) <= MaxSfxSounds) {
      chosen = SfxSounds.emplace(SfxSounds.end());
      chosen->source = AddSource();
    } else {
      chosen = SfxSounds.begin() + MaxSfxSounds - 1;
    }
  }
  std::rotate(SfxSounds.begin(), chosen, chosen + 1);
  BlAudioSource& sound = SfxSounds.front();
  sound.SetClip(clip);
  sound.source->loop = false;
  sound.source->mute = muteSfx_;
  sound.source->pitch = pitch;
  sound.source->volume = volume;
  sound.Play(false, stopOnSceneChange, 0);
}

void MainAudioPlayer::PlayOneShotSoundSFX(std::string_view name, bool stopOnSceneChange) {
  PlayOneShotSoundSFX(LoadAudioClip(name), stopOnSceneChange);
}
void MainAudioPlayer::PlayOneShotSoundSFX(std::span<const Clip> clips) {
  if (const Clip* clip = OneOf(clips)) PlayOneShotSoundSFX(*clip, false);
}
void MainAudioPlayer::PlayOneShotSoundSFX(std::span<const std::string> names, bool stopOnSceneChange) {
  if (const std::string* name = OneOf(names)) PlayOneShotSoundSFX(*name, stopOnSceneChange);
}
void MainAudioPlayer::PlayOneShotSoundSFX(const Clip& clip, float pitch, double delay) {
  StartRoutine(PlayLater(clip, pitch, delay));
}
void MainAudioPlayer::PlayOneShotSoundSFX(std::span<const std::string> names, double delay) {
  if (const std::string* name = OneOf(names)) StartRoutine(PlayLater(LoadAudioClip(*name), 1, delay));
}

engine::Routine MainAudioPlayer::PlayLater(Clip clip, float pitch, double delay) {
  co_await engine::Seconds{float(delay)};
  PlayOneShotSoundSFX(clip, pitch, true);
}

void MainAudioPlayer::StopAllSfx(bool forceStop, bool sceneChanged) {
  StopRoutines();
  for (BlAudioSource& sound : SfxSounds)
    if (forceStop || sound.StopOnSceneChange == sceneChanged) sound.Stop();
}

bool MainAudioPlayer::IsPlayingSfx() const {
  return std::any_of(SfxSounds.begin(), SfxSounds.end(), [](auto& sound) { return sound.source->IsPlaying(); });
}
bool MainAudioPlayer::IsPlayingSfxClip(const Clip& clip) const {
  return std::any_of(SfxSounds.begin(), SfxSounds.end(),
                     [&](auto& sound) { return sound.source->IsPlaying() && sound.clip == clip; });
}

void MainAudioPlayer::SetMuteSfx(bool mute) {
  muteSfx_ = mute;
  for (BlAudioSource& sound : SfxSounds) sound.source->mute = mute;
  for (AudioLayer& layer : AnimationAudioLayers)
    for (auto& source : layer.sources) source->mute = mute;
}

// --- music ---

void MainAudioPlayer::PlayBackgroundMusic(const Clip& clip, bool loop, bool resumeIfPaused, bool stopOnSceneChange,
                                          float startAtTime) {
  if (AppPaused()) return;
  BackgroundMusic.SetClip(clip);
  BackgroundMusic.source->loop = loop;
  BackgroundMusic.source->mute = muteMusic_;
  BackgroundMusic.Play(resumeIfPaused, stopOnSceneChange, startAtTime);
}
void MainAudioPlayer::PlayBackgroundMusic(std::span<const Clip> clips, bool loop) {
  if (const Clip* clip = OneOf(clips)) PlayBackgroundMusic(*clip, loop);
}
void MainAudioPlayer::PlayBackgroundMusic(std::span<const std::string> names, bool loop) {
  if (const std::string* name = OneOf(names)) PlayBackgroundMusic(LoadAudioClip(*name), loop);
}

void MainAudioPlayer::StopBackgroundMusic(bool force, bool sceneChanged) {
  if (Node().Active()) StopRoutines();
  if (force || BackgroundMusic.StopOnSceneChange == sceneChanged) BackgroundMusic.Stop();
}

bool MainAudioPlayer::IsPlayingBackgroundMusic() const { return BackgroundMusic.source->IsPlaying(); }
float MainAudioPlayer::BackgroundMusicVolume() const { return BackgroundMusic.source->volume; }
void MainAudioPlayer::SetBackgroundMusicVolume(float volume) { BackgroundMusic.source->volume = volume; }
float MainAudioPlayer::BackgroundMusicPitch() const { return BackgroundMusic.source->pitch; }
void MainAudioPlayer::SetBackgroundMusicPitch(float pitch) { BackgroundMusic.source->pitch = pitch; }
void MainAudioPlayer::SetMuteMusic(bool mute) { BackgroundMusic.source->mute = muteMusic_ = mute; }

// --- sounds of animations ---

AudioSource* MainAudioPlayer::AnimationSoundPlay(const Clip& clip, bool loop, float fadeInTime, int layer) {
  return Layer(layer).Play(clip, loop, 1, 1, fadeInTime);
}
AudioSource* MainAudioPlayer::AnimationSoundPlay(std::string_view name, bool loop, float fadeInTime, int layer) {
  return AnimationSoundPlay(LoadAudioClip(name), loop, fadeInTime, layer);
}
void MainAudioPlayer::AnimationSoundPause(int layer) { Layer(layer).Current().Pause(); }
void MainAudioPlayer::AnimationSoundResume(int layer) {
  if (!AppPaused()) Layer(layer).Current().Play();
}
void MainAudioPlayer::AnimationSoundSetPitch(float pitch, int layer) { Layer(layer).Current().pitch = pitch; }
bool MainAudioPlayer::AnimationSoundIsPlayingClip(const Clip& clip, int layer) {
  const AudioSource& source = Layer(layer).Current();
  return source.IsPlaying() && clip == source.Clip();
}
void MainAudioPlayer::AnimationSoundStopAllLayers() {
  for (AudioLayer& layer : AnimationAudioLayers) layer.StopAll();
}

AudioSource* MainAudioPlayer::AudioLayer::Play(const Clip& clip, bool loop, float pitch, float userVolume,
                                               float fadeInTime) {
  if (AppPaused()) return nullptr;
  FadeInSpeed = fadeInTime > 0 ? 1 / fadeInTime : 0;
  UserVolume = userVolume;
  Volume = fadeInTime > 0 ? 0 : 1;
  AudioSource& source = Current();
  source.Stop();
  source.SetClip(clip);
  source.loop = loop;
  source.pitch = pitch;
  source.volume = Volume * UserVolume;
  source.Play();
  return &source;
}

void MainAudioPlayer::AudioLayer::Stop(float fadeOutTime) {
  FadeOutSpeed = fadeOutTime > 0 ? 1 / fadeOutTime : 0;
  if (fadeOutTime <= 0) Empty(Current());
  Index = 1 - Index;
  Empty(Current());
}

void MainAudioPlayer::AudioLayer::StopAll() {
  for (auto& source : sources) Empty(*source);
}

void MainAudioPlayer::AudioLayer::Update(float deltaTime) {
  AudioSource &current = Current(), &other = Other();
  if (current.IsPlaying()) {
    Volume = std::min(1.0f, Volume + FadeInSpeed * deltaTime);
    current.volume = Volume * UserVolume;
  } else {
    current.SetClip(nullptr);
  }
  if (FadeOutSpeed <= 0) return;
  other.volume = std::max(0.0f, other.volume - FadeOutSpeed * deltaTime);
  if (other.volume > 0 && other.IsPlaying()) return;
  Empty(other);
  FadeOutSpeed = 0;
}

bool MainAudioPlayer::AudioLayer::IsPlaying() const {
  return std::any_of(sources.begin(), sources.end(),
                     [](auto& source) { return source->IsPlaying() && source->volume > 0; });
}

}  // namespace game
