#include "engine/sound/audio_clip.h"

#include "engine/sound/sound_mixer.h"

namespace engine {

CLASS(AudioClip);

namespace {

std::unique_ptr<Object> ReadRecording(const std::string& file, const std::string&, const ClassInfo& type) {
  if (!ClassOf<AudioClip>().IsA(type)) return nullptr;
  auto clip = std::make_unique<AudioClip>();
  clip->file = file;
  clip->OnLoad();
  return clip;
}
[[maybe_unused]] const bool readers = [] {
  Resources::AddReader("wav", ReadRecording);
  Resources::AddReader("ogg", ReadRecording);
  return true;
}();

}  // namespace

void AudioClip::Describe(Fields& f) {
  Asset::Describe(f);
  recipe.Describe(f);
}

void AudioClip::OnLoad() {
  Sound();  // finds what is wrong with it
  if (!recipe.loops) Prepare();
}

void AudioClip::Prepare() const {
  if (SoundMixer::Shared().Heard()) Sound()->Prepare();
}

const std::shared_ptr<const Samples>& AudioClip::Sound() const {
  if (sound_) return sound_;
  try {
    sound_ = file.empty() ? Render(recipe) : ReadSamples(file);
  } catch (const std::runtime_error& error) {
    ReportContent(Path(), 0, "", error.what());
  }
  if (!sound_) sound_ = std::make_shared<Samples>(Synth::kRate, 1, Samples::Data());
  return sound_;
}

}  // namespace engine
