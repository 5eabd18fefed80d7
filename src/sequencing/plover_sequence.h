#pragma once
// Plays an authored timeline: screens, effects and the run move, colour, show and call things with it. Game code mostly
// plays from a bookmark ("Show", "Hide"), sets parameters before, and hears of the end by e_OnEndDelegate.
// plover_track_group.h says how a timeline is written.
//
// All that happens on a timeline happens at the borders of its frames, in a fixed order, whatever the frame rate of the
// game.
#include <optional>

#include "engine/objects/component.h"
#include "sequencing/plover_parameter.h"
#include "sequencing/trigger_points.h"

namespace sequencing {

class PloverGoToEvent;
class PloverPropertyComponent;
struct AuthoredBookmark;
struct PloverTrackGroup;

class PloverSequence : public engine::Component {
 public:
  PloverSequence();
  ~PloverSequence() override;
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void FrameTick() override;
  void OnDisable() override;
  void OnDestroy() override;

  // Without flags the authored ones count. An instant play runs to the next Stop, or to the end, before it returns;
  // with a delay when that is over, from an event of its own after that. A bookmark that isn't there is an argument
  // error.
  using Flags = std::optional<PloverSequencePlayFlags>;
  void Play(bool fromStart, bool instant, Flags flags = {}, double delaySeconds = 0);
  void Play(std::string_view bookmarkName, bool instant, Flags flags = {}, double delaySeconds = 0);
  void Play(const char* bookmarkName, bool instant, Flags flags = {},
            double delaySeconds = 0) {  // else it becomes a bool
    Play(std::string_view(bookmarkName), instant, flags, delaySeconds);
  }
  void Resume() { Play(false, false); }
  void Pause();
  void Stop();  // and back to the start
  void JumpToTime(double seconds);
  void JumpToFrame(int frame) { JumpToTime(GetTimeForFrame(frame)); }
  void GoToBookmark(std::string_view name);  // it doesn't fire when it is landed on
  void ClearPause();                         // a paused frame begins anew
  void Clear();                              // and so does one that was seen before
  void CustomUpdate(double deltaSeconds);    // a step, besides those that it takes by itself

  // Called each time it stops playing: also at a pause (PausedThisFrame tells), and after an instant play.
  engine::Event<PloverSequence&> e_OnEndDelegate;

  bool Playing() const { return playing_; }
  bool PlayingInstantly() const { return playingInstantly_; }
  bool PausedThisFrame() const { return pausedThisFrame_; }
  bool AtBeginning() const { return playing_ && jumpedFrame_; }  // it plays, and shows nothing yet of where it begins
  double CurrentTime() const { return currentTime_; }
  double Duration() const;
  double FrameDuration() const { return 1.0 / fps_; }
  double Delay() const { return delay_; }  // authored for those who play it; no play applies it by itself
  double TimeScale() const { return timeScale_; }
  void SetTimeScale(double scale) { timeScale_ = scale; }
  bool Loop() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }
  bool PlayOnAwake() const { return playOnAwake_; }
  void SetPlayOnAwake(bool play) { playOnAwake_ = play; }
  bool PlayOnEnable() const { return playOnEnable_; }
  void SetPlayOnEnable(bool play) { playOnEnable_ = play; }
  PloverSequencePlayFlags PlayFlags() const { return playFlagsSerialized_; }
  void SetPlayFlags(PloverSequencePlayFlags flags) { playFlagsSerialized_ = flags; }
  const std::string& CustomName() const { return customName_; }  // sequences of one name count their plays together
  void SetCustomName(std::string name) { customName_ = std::move(name); }

  bool BookmarkExists(std::string_view name) const { return FindBookmark(name) != nullptr; }
  const std::string* FindFirstBookmarkBefore(int frame) const;  // its name; null when there is none
  const std::string* FindFirstBookmarkAfter(int frame) const;
  int GetCurrentFrame() const { return GetFrameForTime(currentTime_); }
  int GetPreviousFrame() const { return GetFrameForTime(previousTime_); }
  double GetFrameInterpolationTime() const;  // how much of the current frame has passed, below 1
  int GetFrameForTime(double seconds) const;
  double GetTimeForFrame(int frame) const { return FrameDuration() * frame; }
  int FrameRate() const { return fps_; }
  int FrameCount() const;
  const std::vector<PloverTrackGroup>& TrackGroups() const { return trackGroups_; }
  const std::vector<AuthoredBookmark>& Bookmarks() const;
  const AuthoredBookmark* FindBookmark(std::string_view name) const;  // null when there is none

  // A parameter, by its place or its name. A place that isn't there is an error; a name is logged, then a setter
  // changes nothing and a getter gives zero. They don't ask for the kind: each has its own value in every parameter.
  struct Parameter {
    Parameter(int index) : index(index) {}
    Parameter(std::string_view name) : name(name) {}
    Parameter(const std::string& name) : name(name) {}
    Parameter(const char* name) : name(name) {}
    int index = -1;
    std::string_view name;
  };
  void SetBoolParameter(Parameter p, bool value) {
    if (auto* found = Find(p)) found->SetBool(value);
  }
  void SetIntParameter(Parameter p, int value) {
    if (auto* found = Find(p)) found->SetInt(value);
  }
  void SetFloatParameter(Parameter p, float value) {
    if (auto* found = Find(p)) found->SetFloat(value);
  }
  void SetVectorParameter(Parameter p, engine::Vec4 value) {
    if (auto* found = Find(p)) found->SetVector(value);
  }
  void SetColorParameter(Parameter p, engine::Color c) { SetVectorParameter(p, {c.r, c.g, c.b, c.a}); }
  void SetObjectParameter(Parameter p, engine::Ref<engine::Object> value) {
    if (auto* found = Find(p)) found->SetObject(value);
  }
  void SetActorListParameter(Parameter p, std::shared_ptr<PloverActorList> actors);  // the list stays the caller's too
  void SetActorParameter(Parameter p, engine::Ref<engine::SceneObject> actor);
  void ClearActorListParameter(Parameter p) { SetActorParameter(p, nullptr); }
  bool GetBoolParameter(Parameter p) { return GetIntParameter(p) != 0; }
  int GetIntParameter(Parameter p) {
    auto* found = Find(p);
    return found ? found->m_ValueInt : 0;
  }
  float GetFloatParameter(Parameter p) {
    auto* found = Find(p);
    return found ? found->m_ValueFloat : 0;
  }
  engine::Vec4 GetVectorParameter(Parameter p) {
    auto* found = Find(p);
    return found ? found->m_ValueVector : engine::Vec4(0);
  }
  engine::Color GetColorParameter(Parameter p);
  engine::Object* GetObjectParameter(Parameter p) {
    auto* found = Find(p);
    return found ? found->m_ValueObject.Get() : nullptr;
  }
  PloverActorList* GetActorListParameter(Parameter p) {
    auto* found = Find(p);
    return found ? &found->Actors() : nullptr;
  }
  engine::Gradient* GetGradientParameter(Parameter p) {
    auto* found = Find(p);
    return found ? &found->m_ValueGradient : nullptr;
  }
  int FindParameterIndexByName(std::string_view name) const;  // -1 when there is none
  PloverParameter* GetParameterAtIndex(int index);            // null when there is none
  const std::vector<PloverParameter>& Parameters() const { return parameters_; }
  // Objects below `parent` that have a PloverAutoRegisterComponent join the actor lists that it names.
  void RegisterPloverComponents(const engine::SceneObject& parent);

 private:
  friend class PloverBookmarkEvent;
  void Initialize();
  void StartPlay(bool instant, Flags flags, double delaySeconds);
  void SetPlaying(bool playing);
  void ReachEnd();
  const AuthoredBookmark* BookmarkBefore(int frame) const;
  void GoTo(const AuthoredBookmark& bookmark);
  void LoopBackFrom(int frame);         // to the bookmark before it, or the start
  PloverParameter* Find(Parameter& p);  // null after a name that isn't there; sets the index
  void ActorListChanged(int index);

  void UpdateWarmup(bool all);
  void Evaluate();
  void EvaluateFrames();
  void ProcessEvents(int frame, bool sameFrame, bool currentFrame, double fraction);
  void ProcessPoint(const PloverEventTriggerPoint& point, int frame, bool sameFrame, bool currentFrame,
                    double fraction);
  bool IsIgnored(const PloverEventTriggerPoint& point) const;
  void EndContinuousEvents(int currentFrame, int jumpFrame, bool forced);
  void PauseContinuousEvents(int frame);

  // Authored.
  std::string customName_;
  int fps_ = 30;
  std::optional<double> duration_;  // without one the timeline is as long as what lies on it
  bool loop_ = false, playOnAwake_ = false, playOnEnable_ = false;
  double timeScale_ = 1, delay_ = 0;
  PloverSequencePlayFlags playFlagsSerialized_ = PloverSequencePlayFlags::kNone;
  std::vector<PloverParameter> parameters_;
  std::shared_ptr<std::vector<AuthoredBookmark>> bookmarks_;  // copies of a sequence share them
  std::vector<PloverTrackGroup> trackGroups_;

  bool initialized_ = false;
  std::vector<std::unique_ptr<PloverEvent>> sortedEvents_;  // by their first frame, bookmarks among them
  std::vector<PloverGoToEvent*> goToEvents_;
  std::vector<std::vector<PloverPropertyComponent*>> parameterProperties_;  // whom an actor list gives their targets
  TriggerPoints triggerPoints_;

  bool playing_ = false, playingInstantly_ = false;
  PloverSequencePlayFlags playFlags_ = PloverSequencePlayFlags::kNone;
  double playDelayLeft_ = 0;
  double currentTime_ = 0;   // evaluated next
  double previousTime_ = 0;  // evaluated last; the next evaluation begins on its frame
  int lastProcessedFrame_ = -1;
  bool stopProcessing_ = false;  // leave the frame that is being processed, now
  bool jumpedFrame_ = false;     // and go on where a jump leads
  double jumpFrameTime_ = 0;
  double jumpFrameTimeOverflow_ = 0;  // by how much the time had passed the frame that jumped
  bool pausedThisFrame_ = false;
  size_t pausedTriggerPointIndex_ = 0;  // where a paused frame goes on
  PloverEvent* currentProcessingEvent_ = nullptr;
  std::vector<PloverContinuousEvent*> activeContinuousEvents_;
  struct IgnoredBookmark {
    const AuthoredBookmark* bookmark;
    int count;  // evaluations left
  };
  std::vector<IgnoredBookmark> ignoredBookmarks_;
  std::vector<PloverEventTriggerPoint> scratch_;
};

// Puts its object into an actor list of the sequences that look for it.
class PloverAutoRegisterComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  std::string m_Parameter;
};

}  // namespace sequencing
