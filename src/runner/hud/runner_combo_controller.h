#pragma once
#include <optional>

#include "audio/audio_event_object.h"
#include "engine/objects/component.h"
#include "runner/track/enums.h"

namespace engine {
class Text;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

// Counts raccoons that are hit in quick succession, and shows a panel for three or more, or for those that a power
// took. The run's display owns it and steps it by the run's clock.
class RunnerComboController : public engine::Component {
 public:
  enum class ComboType { None, Normal, Shockwave, Epic, Checkpoint, Superpower, TeamworkCheckpoint };

  void Describe(engine::Fields&) override;
  void Init();
  void EndRun();
  void OnUpdate(float deltaTime);
  void SetRaccoonsValue();  // the panel's sequence calls it when the number is to change
  void AmplifyRaccoonCount() { Replay("RaccoonAmplify"); }

  ComboType ActiveComboType = ComboType::None;

 private:
  void OnRaccoonHit(ClearType type);
  void OnTeamworkCheckpointHit();
  void EnableComboUI(bool enable);
  void Replay(const char* bookmark);
  void ResetTimersAndCount();

  engine::Ref<engine::Text> RaccoonImageText;
  engine::Ref<sequencing::PloverSequence> RaccoonSequence;
  AudioEventObject ComboAudio;
  float HitTimeAmount = 0.85f;           // seconds within which the next hit continues a streak
  float DisplayTimeAmount = 2;           // seconds that the panel stays after the last one
  float HitTimer = 0, DisplayTimer = 0;  // what is left of them
  bool IsDisplayActive = false;
  int RaccoonsHit = 0;
  std::optional<ClearType> LastRaccoonClearType;
};

}  // namespace game
