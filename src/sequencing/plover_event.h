#pragma once
// What happens on a timeline. Events belong to their sequence; plover_sequence.h says how they are written.
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/object.h"
#include "sequencing/plover_parameter.h"
#include "sequencing/plover_property_component.h"

namespace game {
class AbstractAudioEventData;
}

namespace sequencing {

struct AuthoredBookmark;
class PloverSequence;

class PloverEvent {
 public:
  virtual ~PloverEvent() = default;

  int m_StartFrame = 0;
  int m_TrackIndex = 0, m_SubTrackIndex = 0;  // order the events of a frame
  bool m_IsEnabled = true, m_IsTrackEnabled = true;
  std::vector<PloverCondition> m_Conditions;  // the track group's first

  virtual EPloverEventType EventType() const = 0;
  virtual int LastFrame() const { return m_StartFrame; }
  virtual int EndFrame() const { return m_StartFrame; }
  int DurationInFrames() const { return EndFrame() - m_StartFrame; }
  // The event needs the continuous events of its frame applied before it.
  virtual bool IsBarrier() const { return false; }
  virtual PloverPropertyComponent* PropertyComponent() const { return nullptr; }
  virtual bool IsValid() const { return m_IsEnabled && m_IsTrackEnabled; }  // an invalid one never acts

  virtual void Initialize(PloverSequence& sequence) { m_Sequence = &sequence; }
  virtual void OnEnter(int frame) = 0;  // the timeline reached its start

 protected:
  bool ConditionsMet() const;
  PloverSequence* m_Sequence = nullptr;
};

// Acts once, when its conditions hold.
class PloverTriggerEvent : public PloverEvent {
 public:
  EPloverEventType EventType() const override { return EPloverEventType::Trigger; }
  void OnEnter(int frame) override {
    if (ConditionsMet()) OnEnterCallback(frame);
  }

 protected:
  virtual void OnEnterCallback(int frame) = 0;
};

// An event that calls a member.
template <class Event>
class PloverCallEvent : public Event {
 public:
  std::unique_ptr<PloverTriggerPropertyComponentBase> m_Property;
  bool m_IsBarrier = false;
  bool IsBarrier() const override { return m_IsBarrier && this->m_TrackIndex == 0 && this->m_SubTrackIndex == 0; }
  PloverPropertyComponent* PropertyComponent() const override { return m_Property.get(); }
  bool IsValid() const override { return Event::IsValid() && m_Property && m_Property->IsValid(); }
  void Initialize(PloverSequence& sequence) override {
    Event::Initialize(sequence);
    m_Property->Initialize(sequence);
  }
};

class PloverCallFunctionEvent : public PloverCallEvent<PloverTriggerEvent> {
 protected:
  void OnEnterCallback(int) override { m_Property->OnEnter(); }
};

class PloverAudioTriggerEvent : public PloverTriggerEvent {
 public:
  engine::Ref<game::AbstractAudioEventData> m_AudioEventData;
  float m_Volume = 1, m_Pitch = 1;

 protected:
  void OnEnterCallback(int) override;
};

class PloverGoToEvent : public PloverTriggerEvent {
 public:
  int m_FrameToJumpTo = 0;
  int m_LoopCount = -1;  // -1: each time it is reached
  void Initialize(PloverSequence&) override;
  void Refill() { m_CurrentLoopCount = m_LoopCount; }  // the sequence looped or stopped

 protected:
  void OnEnterCallback(int) override;
  int m_CurrentLoopCount = -1;
};

class PloverBookmarkEvent : public PloverEvent {
 public:
  const AuthoredBookmark* m_Bookmark = nullptr;  // its name and type
  EPloverEventType EventType() const override { return EPloverEventType::Bookmark; }
  void OnEnter(int frame) override;
};

// Lasts from its first to its last frame. When its conditions fail at its entry, it stays silent until its end.
class PloverContinuousEvent : public PloverEvent {
 public:
  int m_LastFrame = 30;
  bool m_Interpolate = true;  // else it moves on once a frame of the timeline
  EPloverEventType EventType() const override { return EPloverEventType::Continuous; }
  int LastFrame() const override { return m_LastFrame; }
  int EndFrame() const override { return m_LastFrame + 1; }
  void Initialize(PloverSequence&) override;

  bool Active() const { return m_Active; }  // entered and not ended
  bool Paused() const { return m_Paused; }
  double Duration() const { return m_Duration; }
  void OnEnter(int frame) override;
  void OnProcess(int frame, double fraction);  // of the frame
  void OnEnd(int frame);
  void OnPause(int frame);

 protected:
  virtual void OnEnterCallback(int) {}
  virtual void OnProcessCallback(int frame, double time) = 0;  // seconds within the frame
  virtual void OnEndCallback(int) {}
  double m_Duration = 0, m_FrameDuration = 0;

 private:
  bool m_Active = false, m_Paused = false, m_ConditionsMet = false;
  int m_LastProcessedFrame = -1;
};

// Animates a member over its frames, or sets it once.
class PloverPropertyEvent : public PloverContinuousEvent {
 public:
  std::unique_ptr<PloverAnimationPropertyComponentBase> m_Property;
  bool m_IsSetProperty = false;
  PloverPropertyComponent* PropertyComponent() const override { return m_Property.get(); }
  bool IsValid() const override { return PloverEvent::IsValid() && m_Property && m_Property->IsValid(); }
  void Initialize(PloverSequence&) override;

 protected:
  void OnEnterCallback(int) override;
  void OnProcessCallback(int frame, double time) override;
  void OnEndCallback(int) override { m_Property->OnExit(); }
};

// Calls a member at every step while it lasts.
class PloverCallFunctionContinuousEvent : public PloverCallEvent<PloverContinuousEvent> {
 protected:
  void OnProcessCallback(int, double) override { m_Property->OnEnter(); }
};

}  // namespace sequencing
