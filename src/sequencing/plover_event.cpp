/*
 * Carries out what events do when the timeline reaches them. Trigger events act once on entry,
 * while go-to and bookmark events steer the sequence itself. Continuous events pass through entry,
 * processing and end, with pauses between, and hold on to the verdict of their conditions from the
 * entry. Initialize must come first, because it sets the sequence that the rest works through.
 */
#include "sequencing/plover_event.h"

#include "audio/audio_event_data.h"
#include "audio/audio_event_manager.h"
#include "sequencing/plover_sequence.h"
#include "sequencing/plover_track_group.h"

namespace sequencing {

// The conditions are joined by "and", so an event without conditions passes.
bool PloverEvent::ConditionsMet() const {
  for (const PloverCondition& condition : m_Conditions)
    if (!condition.IsTrue(m_Sequence->Parameters())) return false;
  return true;
}

void PloverAudioTriggerEvent::OnEnterCallback(int) {
  if (!m_AudioEventData) return;
  game::AudioEvent* sound =
      game::AudioEventManager::CreateAudioEvent(m_AudioEventData->GetAudioEventData(), nullptr, 0);
  if (!sound) return;  // too many at once
  sound->SetVolume(m_Volume);
  sound->SetPitch(m_Pitch);
  sound->Play();
  sound->Release();
}

void PloverGoToEvent::Initialize(PloverSequence& sequence) {
  PloverEvent::Initialize(sequence);
  Refill();
}

void PloverGoToEvent::OnEnterCallback(int) {
  if (m_LoopCount == -1 && m_Sequence->PlayingInstantly()) return m_Sequence->Stop();  // it would never get past here
  if (m_CurrentLoopCount == 0) return;
  // With a loop count of 2 the first two visits jump and the third lets the timeline run on, until
  // Refill.
  if (m_CurrentLoopCount != -1) --m_CurrentLoopCount;
  m_Sequence->JumpToFrame(m_FrameToJumpTo);
}

void PloverBookmarkEvent::OnEnter(int) {
  if (!ConditionsMet()) return;
  switch (m_Bookmark->type) {
    case EPloverBookmarkType::Ignore:
      break;
    case EPloverBookmarkType::Pause:
      m_Sequence->Pause();
      break;
    case EPloverBookmarkType::Stop:
      m_Sequence->Stop();
      break;
    case EPloverBookmarkType::Loop:
      if (m_Sequence->PlayingInstantly())
        m_Sequence->Stop();  // it would never get past here
      else
        m_Sequence->LoopBackFrom(m_StartFrame);
      break;
  }
}

// --- continuous events ---

void PloverContinuousEvent::Initialize(PloverSequence& sequence) {
  PloverEvent::Initialize(sequence);
  m_FrameDuration = sequence.FrameDuration();
  m_Duration = m_FrameDuration * DurationInFrames();
}

void PloverContinuousEvent::OnEnter(int frame) {
  m_Active = true;
  m_LastProcessedFrame = -1;
  // Entering again after a pause keeps the earlier verdict, even if parameters have changed since.
  if (!std::exchange(m_Paused, false)) m_ConditionsMet = ConditionsMet();
  if (m_ConditionsMet) OnEnterCallback(frame);
}

void PloverContinuousEvent::OnProcess(int frame, double fraction) {
  // An event that is processed or ended without an entry gets its entry here, so the callbacks
  // keep their order.
  if (!m_Active) OnEnter(frame);
  // Forgetting the frame lets an event that doesn't interpolate apply it again after a pause.
  if (std::exchange(m_Paused, false)) m_LastProcessedFrame = -1;
  if (m_ConditionsMet) {
    if (m_Interpolate)
      OnProcessCallback(frame, m_FrameDuration * fraction);
    else if (frame != m_LastProcessedFrame)
      OnProcessCallback(frame, 0);
  }
  m_LastProcessedFrame = frame;
}

void PloverContinuousEvent::OnEnd(int frame) {
  OnProcess(frame, 0);
  m_Active = false;
  if (m_ConditionsMet) OnEndCallback(frame);
}

void PloverContinuousEvent::OnPause(int frame) {
  // This must come before the flag is set, since OnProcess clears it.
  OnProcess(frame, 0);
  m_Paused = true;
}

void PloverPropertyEvent::Initialize(PloverSequence& sequence) {
  PloverContinuousEvent::Initialize(sequence);
  m_Property->Initialize(sequence);
}

void PloverPropertyEvent::OnEnterCallback(int) {
  m_Property->OnEnter();
  // Time 1 of a length of 1 is the end of the animation, so the final value is set at once.
  if (m_IsSetProperty) m_Property->EvaluateAtTime(1, 1);
}

void PloverPropertyEvent::OnProcessCallback(int frame, double time) {
  // With frames of 0.1 s and a start at 10, frame 13 plus 0.05 s gives 0.35 s.
  if (!m_IsSetProperty) m_Property->EvaluateAtTime(m_FrameDuration * (frame - m_StartFrame) + time, m_Duration);
}

}  // namespace sequencing
