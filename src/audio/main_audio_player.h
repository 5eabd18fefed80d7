#pragma once
// Sounds without records: clips by name for scenes that need no more. One song, a few short effects, and layers for
// sounds that go with an animation. Lives on an object that outlasts the scenes.
#include <array>
#include <span>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class AudioClip;
class AudioSource;
}  // namespace engine

namespace game {

// Unused in this edition.
class MainAudioPlayer : public engine::Component {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  static constexpr int MaxSfxSounds = 7;

  // A source that knows where it was paused.
  struct BlAudioSource {
    engine::Ref<engine::AudioSource> source;
    Clip clip;            // what it is meant to play
    float PauseTime = 0;  // seconds
    bool StopOnSceneChange = true;

    void SetClip(const Clip& next);
    void Play(bool resumePlaying, bool stopOnSceneChange, float startAtTime);
    void Pause();
    void Stop();
  };

  // Two sources, so that one sound fades out while the next begins.
  struct AudioLayer {
    std::array<engine::Ref<engine::AudioSource>, 2> sources;
    int Index = 0;                            // the current one
    float Volume = 1;                         // set by its fade
    float UserVolume = 1;                     // set by the caller
    float FadeInSpeed = 0, FadeOutSpeed = 0;  // a second

    engine::AudioSource& Current() const { return *sources[size_t(Index)]; }
    engine::AudioSource& Other() const { return *sources[size_t(1 - Index)]; }
    engine::AudioSource* Play(const Clip& clip, bool loop, float pitch, float userVolume, float fadeInTime);
    void Stop(float fadeOutTime);
    void StopAll();
    void Update(float deltaTime);
    bool IsPlaying() const;
  };

  void StartUp() override;
  void LateTick() override;
  Clip LoadAudioClip(std::string_view name) const;

  void PlayOneShotSoundSFX(const Clip& clip, float pitch, bool stopOnSceneChange, float volume = 1);
  void PlayOneShotSoundSFX(const Clip& clip, float pitch) { PlayOneShotSoundSFX(clip, pitch, true); }
  void PlayOneShotSoundSFX(const Clip& clip, bool stopOnSceneChange) {
    PlayOneShotSoundSFX(clip, 1, stopOnSceneChange);
  }
  void PlayOneShotSoundSFX(std::string_view name, bool stopOnSceneChange = true);
  void PlayOneShotSoundSFX(std::span<const Clip> clips);  // one of them
  void PlayOneShotSoundSFX(std::span<const std::string> names, bool stopOnSceneChange = true);
  void PlayOneShotSoundSFX(const Clip& clip, float pitch, double delay);  // seconds of game time
  void PlayOneShotSoundSFX(std::span<const std::string> names, double delay);
  void StopAllSfx(bool forceStop = true, bool sceneChanged = true);
  bool IsPlayingSfx() const;
  bool IsPlayingSfxClip(const Clip& clip) const;
  void SetMuteSfx(bool mute);

  void PlayBackgroundMusic(const Clip& clip, bool loop, bool resumeIfPaused = false, bool stopOnSceneChange = true,
                           float startAtTime = 0);
  void PlayBackgroundMusic(std::span<const Clip> clips, bool loop);  // one of them
  void PlayBackgroundMusic(std::span<const std::string> names, bool loop);
  void PauseBackgroudMusic() { BackgroundMusic.Pause(); }
  void StopBackgroundMusic(bool force = true, bool sceneChanged = true);
  bool IsPlayingBackgroundMusic() const;
  float BackgroundMusicVolume() const;
  void SetBackgroundMusicVolume(float volume);
  float BackgroundMusicPitch() const;
  void SetBackgroundMusicPitch(float pitch);
  void SetMuteMusic(bool mute);

  engine::AudioSource* AnimationSoundPlay(const Clip& clip, bool loop, float fadeInTime, int layer = 0);
  engine::AudioSource* AnimationSoundPlay(std::string_view name, bool loop, float fadeInTime, int layer = 0);
  void AnimationSoundPause(int layer = 0);
  void AnimationSoundResume(int layer = 0);
  void AnimationSoundStop(float fadeOutTime, int layer = 0) { Layer(layer).Stop(fadeOutTime); }
  void AnimationSoundSetVolume(float volume, int layer = 0) { Layer(layer).UserVolume = volume; }
  void AnimationSoundSetPitch(float pitch, int layer = 0);
  bool AnimationSoundIsPlaying(int layer = 0) { return Layer(layer).IsPlaying(); }
  bool AnimationSoundIsPlayingClip(const Clip& clip, int layer = 0);
  void AnimationSoundStopAllLayers();

  void StopAllSounds();
  void StopSfxAndBackgroundSoundsOnSceneChange();
  bool IsPlaying() const;

 private:
  engine::Ref<engine::AudioSource> AddSource();
  AudioLayer& Layer(int layer) { return AnimationAudioLayers.at(size_t(layer)); }
  engine::Routine PlayLater(Clip clip, float pitch, double delay);

  BlAudioSource BackgroundMusic;
  std::vector<BlAudioSource> SfxSounds;  // the last one started first
  std::array<AudioLayer, 2> AnimationAudioLayers;
  bool muteSfx_ = false, muteMusic_ = false;
};

}  // namespace game
