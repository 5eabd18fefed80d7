#include "runner/hud/runner_combo_controller.h"

#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "runner/core/runner_events.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(RunnerComboController).MustBind().Needs(engine::Bookmark, "Show", "Stop", "Raccoon", "RaccoonAmplify");
BIND_MEMBERS(RunnerComboController).Call<&RunnerComboController::SetRaccoonsValue>("SetRaccoonsValue");

namespace {
constexpr int EpicRaccoonsHitRequired = 3;
constexpr float ShowAtTimeAmount = 0.7f;  // of the hit timer: the panel waits a moment for further hits
}  // namespace

void RunnerComboController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("RaccoonImageText", RaccoonImageText)("RaccoonSequence", RaccoonSequence)("ComboAudio", ComboAudio);
  f("HitTimeAmount", HitTimeAmount)("DisplayTimeAmount", DisplayTimeAmount);
}

void RunnerComboController::Init() {
  EndRun();  // it hears each hit once, also when a run follows another
  RunnerEvents::Instance().OnRaccoonHit.Add(this, &RunnerComboController::OnRaccoonHit);
  RunnerEvents::Instance().OnTeamworkCheckpointHit.Add(this, &RunnerComboController::OnTeamworkCheckpointHit);
  ResetTimersAndCount();
}

void RunnerComboController::EndRun() {
  RunnerEvents::Instance().OnRaccoonHit.Remove(this, &RunnerComboController::OnRaccoonHit);
  RunnerEvents::Instance().OnTeamworkCheckpointHit.Remove(this, &RunnerComboController::OnTeamworkCheckpointHit);
}

void RunnerComboController::OnRaccoonHit(ClearType type) {
  ++RaccoonsHit;
  if (ActiveComboType <= ComboType::Normal) {
    const bool smashed = type == ClearType::Shockwave || type == ClearType::SuperjumpSmash;
    if (smashed && LastRaccoonClearType == ClearType::Shockwave && HitTimer > 0)
      ActiveComboType = ComboType::Shockwave;
    else if (type == ClearType::SuperpowerBlast || type == ClearType::SuperpowerHit)
      ActiveComboType = ComboType::Superpower;
    else if (RaccoonsHit >= EpicRaccoonsHitRequired)
      ActiveComboType = ComboType::Epic;
  }
  HitTimer = HitTimeAmount;
  LastRaccoonClearType = type;
  if (!IsDisplayActive) return;
  DisplayTimer = DisplayTimeAmount;
  Replay("Raccoon");
}

void RunnerComboController::OnTeamworkCheckpointHit() {
  if (ActiveComboType > ComboType::Epic) return;
  ActiveComboType = ComboType::TeamworkCheckpoint;
  HitTimer = 0;
  EnableComboUI(true);
}

void RunnerComboController::OnUpdate(float deltaTime) {
  if (IsDisplayActive) {
    if (DisplayTimer <= 0) return EnableComboUI(false);
    DisplayTimer -= deltaTime;
  } else if (HitTimer > 0) {
    HitTimer -= deltaTime;
    if (HitTimer <= ShowAtTimeAmount && ActiveComboType != ComboType::None) EnableComboUI(true);
  } else {
    ResetTimersAndCount();
  }
}

void RunnerComboController::EnableComboUI(bool enable) {
  IsDisplayActive = enable;
  if (!enable) {
    RaccoonSequence->Play("Stop", false);
    return ResetTimersAndCount();
  }
  ComboAudio.Play();
  DisplayTimer = DisplayTimeAmount;
  SetRaccoonsValue();
  if (RaccoonsHit > 0) RaccoonSequence->Play("Show", false);
}

void RunnerComboController::SetRaccoonsValue() { RaccoonImageText->SetText(std::to_string(RaccoonsHit)); }

void RunnerComboController::Replay(const char* bookmark) {
  if (RaccoonSequence->Playing()) RaccoonSequence->Play(false, true);  // finishes what it began
  RaccoonSequence->Play(bookmark, false);
}

void RunnerComboController::ResetTimersAndCount() {
  HitTimer = DisplayTimer = 0;
  ActiveComboType = ComboType::None;
  RaccoonsHit = 0;
  LastRaccoonClearType.reset();
}

}  // namespace game
