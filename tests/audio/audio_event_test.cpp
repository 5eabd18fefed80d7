#include <gtest/gtest.h>

#include <set>

#include "allocations.h"
#include "audio/audio_event_behaviour.h"
#include "audio/audio_event_data.h"
#include "audio/audio_event_manager.h"
#include "audio/audio_event_music_controller.h"
#include "audio/audio_event_object.h"
#include "engine/objects/scene_object.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "engine/sound/sound_mixer.h"
#include "engine/test_world.h"

namespace game {
namespace {

constexpr int kAutoDelete = int(EAudioEventAttributes::AutoDelete);

// Clips of one second, of four, and of a twentieth.
class Sounds {
 public:
  explicit Sounds(int poolSize = 4) {
    AudioEventManager::Init(poolSize);
    world->AddStep(engine::World::Step::Begin, [this] {
      if (runs) AudioEventManager::OnUpdate();
    });
  }
  AudioEventData& Record(const char* clip = "second") {
    auto& data = engine::NewAsset<AudioEventData>();
    data.AudioDefinitions.resize(1);
    data.AudioDefinitions[0].ClipReference = engine::Resources::Load<engine::AudioClip>(clip);
    return data;
  }
  AudioEvent* Play(AudioEventData& data, int attributes = kAutoDelete) {
    AudioEvent* event = AudioEventManager::CreateAudioEvent(&data, nullptr, attributes);
    if (event) event->Play();
    return event;
  }
  static std::vector<engine::AudioSource*> Heard() {
    std::vector<engine::AudioSource*> heard;
    for (engine::SceneObject* root : engine::RootObjects())
      for (auto* source : root->GetAllBelow<engine::AudioSource>())
        if (source->IsPlaying()) heard.push_back(source);
    return heard;
  }
  engine::TestWorld world{
      {"second.json", R"({ "class": "AudioClip", "layers": [{ "hertz": 200, "hold": 1, "decay": 0.001 }] })"},
      {"four.json", R"({ "class": "AudioClip", "layers": [{ "hertz": 300, "hold": 4, "decay": 0.001 }] })"},
      {"tick.json", R"({ "class": "AudioClip", "layers": [{ "hertz": 900, "hold": 0.05, "decay": 0.001 }] })"},
      {"mixer/SFX.json", R"({ "class": "AudioMixerGroup" })"}};
  bool runs = true;
};

// --- the pool ---

TEST(AudioEventManager, GivesAFullPoolToTheStrongest) {
  Sounds sounds(3);
  AudioEventData &low = sounds.Record(), &normal = sounds.Record(), &high = sounds.Record();
  low.Priority = EPriority::Low;
  high.Priority = EPriority::High;
  AudioEvent* kept = sounds.Play(low, 0);  // its owner gives it back
  AudioEvent* first = sounds.Play(low);
  AudioEvent* second = sounds.Play(normal);
  EXPECT_FALSE(sounds.Play(low));
  EXPECT_EQ(sounds.Play(normal), first);
  EXPECT_FALSE(sounds.Play(normal));
  EXPECT_EQ(sounds.Play(high), second);
  EXPECT_EQ(low.InstanceCounter, 1);
  EXPECT_EQ(sounds.Heard().size(), 3u);
  sounds.world.Run(1.1);
  EXPECT_FALSE(AudioEventManager::IsAnyAudioPlaying());
  EXPECT_EQ(normal.InstanceCounter + high.InstanceCounter, 0);
  EXPECT_EQ(low.InstanceCounter, 1);
  AudioEventManager::DeleteAudioEvent(kept);
  AudioEventManager::DeleteAudioEvent(kept);  // once more changes nothing
  EXPECT_EQ(low.InstanceCounter, 0);
  std::set<AudioEvent*> all;
  for (int i = 0; i < 4; ++i) all.insert(sounds.Play(normal));
  EXPECT_EQ(all.size(), 4u);  // three and none
  EXPECT_EQ(sounds.world.Errors(), "");
}

TEST(AudioEventManager, LimitsARecord) {
  Sounds sounds;
  AudioEventData& data = sounds.Record();
  data.InstanceLimit = 2;
  data.OverlappingLimitRelativeLength = 0.5f;
  EXPECT_TRUE(sounds.Play(data));
  EXPECT_FALSE(sounds.Play(data));
  sounds.world.Run(0.45);
  EXPECT_FALSE(sounds.Play(data));
  sounds.world.Run(0.1);
  EXPECT_TRUE(sounds.Play(data));
  data.OverlappingLimitRelativeLength = 0;
  EXPECT_FALSE(sounds.Play(data));
  sounds.world.Run(0.6);
  EXPECT_TRUE(sounds.Play(data));
}

TEST(AudioEventManager, OutlivesThoseWhoCarryItsSounds) {
  Sounds sounds(2);
  AudioEventData& data = sounds.Record();
  for (int i = 0; i < 5; ++i) {
    engine::SceneObject& carrier = engine::NewObject("carrier");
    carrier.SetLocalPosition({0, 0, 5});
    AudioEvent* event = AudioEventManager::CreateAudioEvent(&data, &carrier, kAutoDelete);
    ASSERT_TRUE(event) << i;
    event->Play();
    EXPECT_EQ(event->Node().Position().z, 5);
    sounds.world.Frames(2);
    engine::Destroy(&carrier);
    EXPECT_TRUE(sounds.Heard().empty());
    EXPECT_EQ(data.InstanceCounter, 0);
    sounds.world.Frames(2);
  }
  data.Attributes = EAudioEventDataAttributes::StopOnSceneChange;
  AudioEventData& lasting = sounds.Record();
  sounds.Play(data);
  sounds.Play(lasting);
  AudioEventManager::OnLevelLoaded();
  EXPECT_EQ(data.InstanceCounter, 0);
  EXPECT_EQ(lasting.InstanceCounter, 1);
  engine::Destroy(&lasting);  // the record is gone, and its sound ends with it
  sounds.world.Frames(2);
  EXPECT_TRUE(sounds.Heard().empty());
  EXPECT_TRUE(sounds.Play(data) && sounds.Play(data));
  EXPECT_EQ(sounds.world.Errors(), "");
}

TEST(AudioEventManager, TakesNoMemoryOnceWarm) {
  Sounds sounds(8);
  AudioEventData& data = sounds.Record("tick");
  data.AudioDefinitions.resize(4, data.AudioDefinitions[0]);
  data.PlayMode = EPlayMode::RandomNoRepeat;
  data.FadeInOut.FadeOutTime = {0.05f, 0.1f};
  AudioEventObject sound;
  sound.audioEventData = data;
  engine::SceneObject& burst = engine::NewObject("burst");
  burst.SetActive(false);
  burst.Add<AudioEventBehaviour>().audioEventData = data;
  engine::SoundMixer::Shared().SetHeard(true);
  data.AudioDefinitions[0].Clip()->Sound()->Wait();  // the thread that makes it takes memory, too
  auto play = [&] {
    for (int i = 0; i < 300; ++i) {
      sound.Play();
      burst.SetActive(i % 2 == 0);
      sounds.world.Frames(3);
    }
  };
  play();
  const int64_t before = AllocationsSoFar();
  play();
  EXPECT_EQ(AllocationsSoFar() - before, 0);
}

// --- one sound ---

TEST(AudioEvent, FadesInAndOut) {
  Sounds sounds;
  AudioEventData& data = sounds.Record("four");
  data.FadeInOut.FadeInTime = data.FadeInOut.FadeOutTime = {1, 1};
  data.AudioDefinitions[0].Volume = 0.5f;
  auto info = std::make_shared<AudioEventInfo>();
  AudioEvent& event = *AudioEventManager::CreateAudioEvent(&data, nullptr, kAutoDelete);
  event.SetVolume(1.7f);
  event.SetPitch(9);
  EXPECT_EQ(event.Volume(), 1);
  EXPECT_EQ(event.Pitch(), 5);
  event.SetPitch(1);
  event.PlayFullArg(true, 0, info, 0, true, false);
  EXPECT_EQ(info->EventState, int(EAudioEventState::Playing));
  EXPECT_EQ(info->CurrentClip->Path(), "four");
  auto volume = [&] { return sounds.Heard().at(0)->volume; };
  EXPECT_EQ(volume(), 0);
  sounds.world.Run(0.5);
  EXPECT_NEAR(volume(), 0.25f, 0.01f);
  sounds.world.Run(0.7);
  EXPECT_EQ(volume(), 0.5f);
  event.Stop(false);
  sounds.world.Run(0.5);
  EXPECT_TRUE(event.IsStopping());
  EXPECT_NEAR(volume(), 0.25f, 0.01f);
  event.PlayFullArg(true, 0, info, 0, true, false);  // it comes back from where it is
  sounds.world.Run(0.25);
  EXPECT_NEAR(volume(), 0.375f, 0.02f);
  event.Stop(false);
  sounds.world.Run(0.8);
  EXPECT_TRUE(sounds.Heard().empty());
  EXPECT_EQ(info->EventState, int(EAudioEventState::Stopped));  // also told at the very end
  EXPECT_EQ(data.InstanceCounter, 0);

  data.FadeInOut.FadeOutTime = {0, 0};
  AudioEvent* next = sounds.Play(data);
  next->Stop(false);
  EXPECT_FALSE(next->IsPlaying());
}

TEST(AudioEvent, KeepsToTheSoundClock) {
  Sounds sounds;
  AudioEventData& data = sounds.Record();
  data.LoopMode = ELoopMode::LoopSingle;
  data.AudioDefinitions[0].Volume = 0.25f;
  sounds.world.Run(0.5);
  const double now = AudioEvent::DspTime();
  AudioEvent& event = *AudioEventManager::CreateAudioEvent(&data, nullptr, 0);
  event.PlayFullArg(false, 0, nullptr, now + 0.5, true, false);
  EXPECT_EQ(sounds.Heard().at(0)->volume, 0.25f);  // from its first sample on
  sounds.world.Run(0.4);
  EXPECT_EQ(event.GetSourceTime(), 0);
  event.Stop(false);  // before it began
  EXPECT_FALSE(event.IsPlaying());

  event.PlayFullArg(false, 0, nullptr, now + 1, true, false);
  sounds.world.Run(1.6);  // at 2.0, one second into its loop
  EXPECT_TRUE(event.IsPlaying());
  event.StopDelayed(AudioEvent::DspTime() + 0.3, true);
  sounds.world.Run(0.2);
  event.Play();  // it stays after all
  sounds.world.Run(2);
  EXPECT_TRUE(event.IsPlaying() && !sounds.Heard().empty());
  event.StopDelayed(AudioEvent::DspTime() + 0.3, true);
  sounds.world.Run(0.25);
  EXPECT_TRUE(event.IsPlaying());
  sounds.world.Run(0.1);
  EXPECT_FALSE(event.IsPlaying());
  event.Play();
  event.Pause(true);
  sounds.world.Run(2);
  EXPECT_NEAR(event.GetSourceTime(), 0, 0.02);
  event.Pause(false);
  sounds.world.Run(0.3);
  EXPECT_NEAR(event.GetSourceTime(), 0.3, 0.02);
}

TEST(AudioEvent, GoesOnFromClipToClip) {
  Sounds sounds;
  AudioEventData& data = sounds.Record("four");
  data.LoopMode = ELoopMode::LoopCycle;
  data.AudioDefinitions.push_back(data.AudioDefinitions[0]);
  data.AudioDefinitions[0].LeadOutLength = 0.5f;
  data.AudioDefinitions[1].LeadInLength = 0.5f;
  data.AudioDefinitions[1].ClipReference = engine::Resources::Load<engine::AudioClip>("second");
  AudioEvent& event = *sounds.Play(data, 0);
  auto heard = [&] {
    std::string all;
    for (auto* source : sounds.Heard()) all += source->Clip()->Path() + (source->Time() > 0 ? " " : "? ");
    return all;
  };
  sounds.world.Run(1.9);
  EXPECT_EQ(heard(), "four ");
  sounds.world.Run(0.2);
  EXPECT_EQ(heard(), "four second? ");  // chosen ahead
  sounds.world.Run(1.6);                // their musical ends meet at 3.5 s; by then one is gone, the other there
  EXPECT_EQ(heard(), "four second ");
  EXPECT_EQ(sounds.Heard()[0]->volume, 0);
  EXPECT_EQ(sounds.Heard()[1]->volume, 1);
  sounds.world->Frame(2);  // a hitch longer than the clip doesn't end the cycle
  sounds.world.Run(0.1);
  EXPECT_EQ(heard(), "four ");
  event.Stop(true);
  EXPECT_EQ(heard(), "");
}

TEST(AudioEvent, RefusesPitchZero) {
  Sounds sounds;
  AudioEventData& data = sounds.Record();
  AudioEventObject sound;
  sound.Play();
  sound.audioEventData = data;
  sound.Play(0, 1);
  sound.Play(1, 0);
  EXPECT_TRUE(sounds.Heard().empty());
  engine::SceneObject& place = engine::NewObject("place");
  place.SetPosition({1, 2, 3});
  sound.PlayOnPosition(place);
  EXPECT_EQ(sounds.Heard().at(0)->Node().Position(), engine::Vec3(1, 2, 3));
  AudioEvent* event = AudioEventManager::CreateAudioEvent(&data, nullptr, kAutoDelete);
  event->SetPitch(0);
  event->Play();
  data.AudioDefinitions[0].Pitch = 0;
  sounds.world.Run(0.2);
  EXPECT_TRUE(sounds.Heard().empty());
  const std::string errors = sounds.world.Errors();
  EXPECT_EQ(std::count(errors.begin(), errors.end(), '!'), 2) << "once for each: " << errors;
}

TEST(AudioEvent, PlaysEachClipOfACycleInItsOwnWay) {
  Sounds sounds;
  AudioEventData& data = sounds.Record();
  data.LoopMode = ELoopMode::LoopCycle;
  data.AudioDefinitions.push_back(sounds.Record("four").AudioDefinitions[0]);
  data.AudioDefinitions[1].Volume = 0.25f;
  AudioEvent* event = sounds.Play(data);
  std::set<std::pair<bool, float>> heard;  // whether it is the long clip, and its record's volume
  for (int i = 0; i < 60; ++i) {
    sounds.world.Run(0.5);
    heard.insert({event->GetSourceLength() > 2, event->ClipDataMain()->Volume});
  }
  EXPECT_EQ(heard, (std::set<std::pair<bool, float>>{{false, 1.0f}, {true, 0.25f}}));
}

TEST(AudioEventBehaviour, PlaysWithItsObject) {
  Sounds sounds;
  AudioEventData& data = sounds.Record();
  data.LoopMode = ELoopMode::LoopSingle;
  data.FadeInOut.FadeOutTime = {0.2f, 0.2f};
  data.SetName("hum");
  engine::SceneObject& object = engine::NewObject("fan");
  object.SetActive(false);
  auto& behaviour = object.Add<AudioEventBehaviour>();
  behaviour.audioEventData = data;
  object.SetActive(true);
  sounds.world.Run(3);
  EXPECT_EQ(sounds.Heard().size(), 1u);
  object.SetActive(false);
  sounds.world.Run(0.1);
  EXPECT_EQ(sounds.Heard().size(), 1u);
  sounds.world.Run(0.2);
  EXPECT_EQ(sounds.Heard().size(), 0u);
  EXPECT_EQ(data.InstanceCounter, 0);
}

// --- music ---

// Track 0 has four seconds in bars of two, track 1 has one second with a lead-in of a quarter.
struct Music : Sounds {
  Music() {
    controller.Init();
    first.AudioDefinitions[0].BeatsPerMinute = 120;
    second.AudioDefinitions[0].LeadInLength = 0.25f;
    controller.MusicSetTrackData(0, first);
    controller.MusicSetTrackData(1, second);
  }
  float TimeOf(size_t track) { return controller.Tracks[track]->GetSourceTime(); }

  AudioEventMusicController& controller = engine::NewObject("Music").Add<AudioEventMusicController>();
  AudioEventData &first = Record("four"), &second = Record();
};

TEST(MusicController, ATrackTakesOverOnTheNextBar) {
  Music music;
  music.controller.MusicPlay(0, 1, 1);
  music.world.Run(0.5);
  music.controller.MusicSetTrackData(0, music.first);  // doesn't restart it
  music.controller.MusicPlayOnMusicBeat(0, true, true, 1, -1, -1, true);
  music.world.Run(1.4);
  EXPECT_NEAR(music.TimeOf(0), 1.9, 0.02);
  EXPECT_NEAR(music.TimeOf(1), -0.1, 0.02) << "in its lead-in";
  music.world.Run(0.2);
  EXPECT_FALSE(music.controller.Tracks[0]->IsPlaying());
  EXPECT_FALSE(music.controller.StingPlayOnNextMusicBeat(music.first, 1, 0, true, true, 1, 1)) << "it has no tempo";
  EXPECT_TRUE(music.controller.Stings.empty());
}

TEST(MusicController, AStitchedTrackFollowsAndStingsGoBackToThePool) {
  Music music;
  music.controller.MusicPlayStitch(1, 0, 1, 1, 0);
  music.controller.StingPlay(music.second, 1, 1);
  EXPECT_TRUE(music.controller.IsStingPlaying(music.second));
  music.controller.MixedBGM(true);
  music.world.Run(1.5);
  EXPECT_NEAR(music.TimeOf(0), 0.5, 0.03);
  EXPECT_EQ(music.controller.Tracks[0]->Volume(), 0);
  EXPECT_TRUE(music.controller.Stings.empty());
}

}  // namespace
}  // namespace game
