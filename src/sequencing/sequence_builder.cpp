/*
 * Turns the authored tracks and bookmarks of a sequence into a list of events sorted by first
 * frame. Builder goes through the tracks in order, builds each event as a go-to, a call or a
 * property with its animation data, finds it a free row, and appends the bookmarks last. While it
 * works, track_ and place_ say which track is being built and where a fault lies, so both must be
 * set before anything is read or reported. A fault doesn't end the build; depending on its kind
 * the event is dropped or kept. AuthoredFrameCount works apart from this, straight from the
 * authored data.
 */
#include "sequencing/sequence_builder.h"

#include <climits>

#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/interface/sprite.h"
#include "sequencing/plover_animation_data_kinds.h"
#include "sequencing/plover_animation_data_property.h"
#include "sequencing/plover_custom_properties.h"
#include "sequencing/plover_event.h"
#include "sequencing/plover_path_tween.h"
#include "sequencing/plover_track_group.h"

namespace sequencing {

namespace {

using engine::Json;
using engine::Object;

// MakeData tests this with if constexpr, so MakeCurve is not instantiated for other types. bool is
// listed here but not under tweens, engine::Gradient the other way round.
template <class T>
constexpr bool kHasCurves = FloatTuple<T> || Number<T> || std::is_same_v<T, bool>;
template <class T>
constexpr bool kHasTweens = FloatTuple<T> || Number<T> || std::is_same_v<T, engine::Gradient>;

template <class T>
constexpr bool kIsPosition = std::is_same_v<T, engine::Vec2> || std::is_same_v<T, engine::Vec3>;

// Made for one call of BuildEvents. It holds references to the sequence and the fault function,
// and the lambdas in options_ capture this, so it must not be copied or outlive that call.
class Builder {
 public:
  Builder(PloverSequence& sequence, const SequenceFault& fault) : sequence_(sequence), fault_(fault) {
    options_.strictNames = options_.strictNumbers = true;
    options_.fault = [this](int, const std::string& member, const std::string& reason) { Fault(reason, "." + member); };
    // Text that begins with '@' names a resource by what follows the sign; other text is looked
    // for from the track's Link. track_ is read here, so options_ may only be used once a track is
    // being built.
    options_.reference = [this](const Json& json, const engine::Type& type, engine::AnyRef& ref, const std::string&) {
      const std::string& text = json.AsText();
      Object* found = text.starts_with('@') ? engine::Resources::Load(text.substr(1), type.target())
                                            : FindTarget(track_->link.Get(), type.target());
      ref = engine::AnyRef(found);
      if (!found) Fault("there is no " + type.target().Name() + " " + text);
      return found != nullptr;
    };
  }

  std::vector<std::unique_ptr<PloverEvent>> Build() {
    int index = 0;
    for (const PloverTrackGroup& track : sequence_.TrackGroups()) BuildTrack(track, index++);
    index = 0;
    for (const AuthoredBookmark& bookmark : sequence_.Bookmarks()) {
      place_ = "Bookmarks[" + std::to_string(index) + "]";
      auto event = std::make_unique<PloverBookmarkEvent>();
      event->m_Bookmark = &bookmark;
      event->m_TrackIndex = INT_MAX;  // after everything else on its frame
      event->m_SubTrackIndex = index++;
      event->m_StartFrame = std::max(bookmark.at, 0);
      AddConditions(*event, bookmark.when);
      events_.push_back(std::move(event));
    }
    // Compares frames alone and must stay stable: events on the same frame keep the order in which
    // they were built, track by track, each track's sounds before its events and the bookmarks
    // last.
    std::stable_sort(events_.begin(), events_.end(),
                     [](auto& a, auto& b) { return a->m_StartFrame < b->m_StartFrame; });
    return std::move(events_);
  }

 private:
  void Fault(const std::string& reason, const std::string& member = {}) {
    if (fault_)
      fault_(place_ + member, reason);
    else
      PloverLog::ErrorT("Plover", "{0}: {1}{2}: {3}", sequence_.ToText(), place_, member, reason);
  }

  // The place of a parameter, -1 for none.
  int ParameterIndex(const std::string& name) {
    // No name is no fault. A name that isn't found is reported and still gives a negative index,
    // so callers test for below 0.
    if (name.empty()) return -1;
    const int index = sequence_.FindParameterIndexByName(name);
    if (index < 0) Fault("there is no parameter " + name);
    return index;
  }
  int ActorParameterIndex(const std::string& name) {
    const int index = ParameterIndex(name);
    if (index < 0 || sequence_.Parameters()[size_t(index)].m_ParameterType == EPloverParameterType::ActorList)
      return index;
    Fault("the parameter " + name + " is no ActorList");
    return -1;
  }
  void AddConditions(PloverEvent& event, const std::vector<PloverCondition>& conditions) {
    // The loop works on copies, so the resolved indexes go into the event and the authored
    // conditions stay as they are. One with an unknown name is reported but added all the same.
    for (PloverCondition condition : conditions) {
      condition.m_ParameterIndex = ParameterIndex(condition.parameterName);
      condition.m_ValueIndex = ParameterIndex(condition.valueParameterName);
      event.m_Conditions.push_back(condition);
    }
  }

  // --- tracks ---

  void BuildTrack(const PloverTrackGroup& track, int index) {
    track_ = &track;
    const std::string place = "Tracks[" + std::to_string(index) + "]";
    place_ = place;
    // Track 3 gives its events the index 6 and its sounds 7, so no two tracks share one.
    if (track.sounds) AddSounds(track, 2 * index + 1);
    if (!track.events) return;
    std::vector<int> rows;  // where each row of the track is free again: events that overlap lie on rows of their own
    for (size_t i = 0; i < track.events->size(); ++i) {
      const AuthoredEvent& authored = (*track.events)[i];
      place_ = place + ".Events[" + std::to_string(i) + "]";
      if (authored.at < 0 || authored.frames < 1) {
        Fault("an event begins at frame 0 or later and lasts 1 frame or more");
        continue;
      }
      std::unique_ptr<PloverEvent> event = BuildEvent(authored);
      if (!event) continue;
      // Place sets m_StartFrame only afterwards, so the row is held at least until the frame after
      // authored.at, whatever EndFrame gives by now.
      event->m_SubTrackIndex = TakeRow(rows, authored.at, std::max(event->EndFrame(), authored.at + 1));
      Place(std::move(event), authored, 2 * index);  // the track's sounds lie on the sub-track after its events
    }
  }

  void AddSounds(const PloverTrackGroup& track, int trackIndex) {
    for (const AuthoredSound& authored : *track.sounds) {
      auto event = std::make_unique<PloverAudioTriggerEvent>();
      event->m_AudioEventData = authored.sound;
      event->m_Volume = authored.volume;
      event->m_Pitch = authored.pitch;
      Place(std::move(event), authored, trackIndex);
    }
  }

  template <class Authored>
  void Place(std::unique_ptr<PloverEvent> event, const Authored& authored, int trackIndex) {
    // BuildTrack has refused events before frame 0, but a sound before it gets here and is moved
    // to 0.
    event->m_StartFrame = std::max(authored.at, 0);
    event->m_TrackIndex = trackIndex;
    event->m_IsEnabled = authored.enabled;
    event->m_IsTrackEnabled = track_->enabled;
    AddConditions(*event, track_->when);
    AddConditions(*event, authored.when);
    events_.push_back(std::move(event));
  }

  // Takes the first row that is free at start. Spans 0 to 10, 5 to 8 and 10 to 12 get rows 0, 1
  // and 0, since a row that ends at 10 is free at 10. A row remembers only its latest end, so an
  // event listed after a later one may get a new row even where there was a gap for it.
  static int TakeRow(std::vector<int>& rows, int start, int end) {
    size_t row = 0;
    while (row < rows.size() && rows[row] > start) ++row;
    if (row == rows.size()) rows.push_back(0);
    rows[row] = end;
    return int(row);
  }

  // --- members ---

  using Row = PropertyReflectionCompiledOutput::Row;
  struct Member {
    const engine::ClassInfo* type = nullptr;  // the class that has the member
    const Row* row = nullptr;
  };
  // Splits at the last dot: CanvasGroup.Alpha gives the class CanvasGroup and the member Alpha.
  // type stays the class that was written even when the row comes from one of its bases, so Aim
  // looks for that class. Without a dot or a known class both stay null.
  static Member Bound(const std::string& name) {
    const size_t point = name.rfind('.');
    Member member;
    if (point != std::string::npos) member.type = engine::ClassInfo::Find(name.substr(0, point));
    if (member.type) member.row = PropertyReflectionCompiledOutput::Find(*member.type, name.substr(point + 1));
    return member;
  }

  // Needs a member with a row, and must run before Aim, which dereferences targetType. A custom
  // property skips this and has to bring its targetType along.
  void Bind(PloverPropertyComponent& property, const Member& member) {
    property.targetType = member.type;
    property.m_TargetHash = member.row->key;
  }
  engine::SceneObject& On() const { return track_->on ? *track_->on : sequence_.Node(); }
  // Finds the target on the track's object.
  void Aim(PloverPropertyComponent& property, const std::string& member, const std::string& actors) {
    property.m_MemberName = member;
    property.m_ParameterIndex = ActorParameterIndex(actors);
    property.m_TargetComponent = FindTarget(&On(), *property.targetType);
    // Either a target on the object or an actors parameter will do. With neither, the fault is
    // reported, but nothing is dropped here.
    if (property.m_TargetComponent || property.m_ParameterIndex >= 0) return;
    Fault(On().Path() + " has no " + property.targetType->Name());
  }

  // --- events ---

  std::unique_ptr<PloverEvent> BuildEvent(const AuthoredEvent& authored) {
    if (!authored.goTo.empty()) return BuildGoTo(authored);
    const Member member = Bound(track_->member);
    // Bound operations become calls. All else goes on to MakeProperty, names without a row too,
    // because a custom property may answer to them.
    if (member.row && member.row->makeTrigger) return BuildCall(member, authored);
    auto event = std::make_unique<PloverPropertyEvent>();
    event->m_Property = MakeProperty(member, authored);
    event->m_IsSetProperty = !authored.set.IsNull();
    event->m_Interpolate = authored.interpolate;
    // With at 10 and frames 5 the last frame is 14; a Set event ends on frame 10, whatever its
    // length.
    event->m_LastFrame = authored.at + (event->m_IsSetProperty ? 0 : authored.frames - 1);
    return event->m_Property ? std::move(event) : nullptr;
  }

  std::unique_ptr<PloverEvent> BuildGoTo(const AuthoredEvent& authored) {
    auto event = std::make_unique<PloverGoToEvent>();
    const AuthoredBookmark* bookmark = sequence_.FindBookmark(authored.goTo);
    if (!bookmark) {
      Fault("there is no bookmark " + authored.goTo);
      return nullptr;
    }
    event->m_FrameToJumpTo = bookmark->at;
    event->m_LoopCount = authored.times;
    return event;
  }

  std::unique_ptr<PloverEvent> BuildCall(const Member& member, const AuthoredEvent& authored) {
    if (authored.args.Size() != member.row->argumentCount) {
      Fault(member.row->name + " takes " + std::to_string(member.row->argumentCount) + " arguments");
      return nullptr;
    }
    auto property = member.row->makeTrigger(authored.args, options_);
    if (!property) return nullptr;
    Bind(*property, member);
    Aim(*property, track_->member, track_->actors);
    // A call made once gets no last frame, so the authored length has no say in it; one made at
    // every step lasts until at + frames - 1.
    if (!authored.everyStep) {
      auto event = std::make_unique<PloverCallFunctionEvent>();
      event->m_Property = std::move(property);
      event->m_IsBarrier = authored.barrier;
      return event;
    }
    auto event = std::make_unique<PloverCallFunctionContinuousEvent>();
    event->m_Property = std::move(property);
    event->m_IsBarrier = authored.barrier;
    event->m_Interpolate = authored.interpolate;
    event->m_LastFrame = authored.at + authored.frames - 1;
    return event;
  }

  std::unique_ptr<PloverAnimationPropertyComponentBase> MakeProperty(const Member& member,
                                                                     const AuthoredEvent& authored) {
    using namespace engine;
    std::unique_ptr<PloverAnimationPropertyComponentBase> property =
        member.row ? MakeDataProperty<bool, int, float, double, Vec2, Vec3, Vec4, Color, Quat, engine::Rect, Gradient,
                                      Ref<Material>, Ref<Sprite>>(*member.row)
                   : MakeCustomProperty(track_->member, *track_, On());
    if (!property) {
      Fault("sequences can't animate " + (track_->member.empty() ? "nothing" : track_->member));
      return nullptr;
    }
    if (member.row) Bind(*property, member);
    Aim(*property, track_->member, track_->actors);
    if (!track_->then.empty()) AddTrigger(*property);
    // The list is the one above plus ParticleGradient, which MakeDataProperty doesn't make. A type
    // missing here would leave good false and drop the event without a fault.
    const bool good = Fill<bool, int, float, double, Vec2, Vec3, Vec4, Color, Quat, engine::Rect, Gradient,
                           Ref<Material>, Ref<Sprite>, ParticleGradient>(*property, authored);
    // Without a target or actors Aim has already reported, so IsValid isn't asked and no second
    // fault appears. A property that isn't valid is reported but kept.
    const bool aims = property->m_TargetComponent || property->m_ParameterIndex >= 0;
    if (good && aims && !property->IsValid()) Fault(On().Path() + " doesn't suit " + track_->member);
    return good ? std::move(property) : nullptr;
  }
  template <class... T>
  static std::unique_ptr<PloverAnimationPropertyComponentBase> MakeDataProperty(const Row& row) {
    // Compares the row's type by address with that of each T in turn; the first match makes the
    // property and ends the fold. No match leaves made null, which MakeProperty reports.
    std::unique_ptr<PloverAnimationPropertyComponentBase> made;
    ((row.value == &engine::TypeOf<T>() && (made = std::make_unique<PloverAnimationDataPropertyBase<T>>())) || ...);
    return made;
  }
  void AddTrigger(PloverAnimationPropertyComponentBase& property) {
    const Member then = Bound(track_->then);
    if (!then.row || !then.row->makeTrigger) return Fault("sequences know no operation " + track_->then);
    // No authored arguments are passed: the values come from the property that sets it off, and
    // SetTriggerProperty decides whether they fit.
    auto trigger = then.row->makeTrigger({}, {});
    Bind(*trigger, then);
    Aim(*trigger, track_->then, track_->thenActors);
    if (!property.SetTriggerProperty(std::move(trigger)))
      Fault(track_->then + " can't be called with what " + track_->member + " gets");
  }

  // --- values ---

  template <class... T>
  bool Fill(PloverAnimationPropertyComponentBase& property, const AuthoredEvent& authored) {
    bool good = false;
    auto fill = [&](auto* typed) {
      if (typed) good = FillTyped(*typed, authored);
      return typed != nullptr;
    };
    (fill(dynamic_cast<PloverAnimationPropertyBase<T>*>(&property)) || ...);
    return good;
  }
  template <class T>
  bool FillTyped(PloverAnimationPropertyBase<T>& property, const AuthoredEvent& authored) {
    property.m_PropertyType = authored.blend;
    property.m_Multiplier = authored.multiplier;
    property.m_ExecuteFunctionOnly = track_->thenOnly;
    if (!authored.offset.IsNull() && !Read(authored.offset, property.m_Offset.emplace(), "Offset")) return false;
    if constexpr (FloatTuple<T>) {
      if (!authored.only.empty()) ReadMask<T>(authored.only, property.m_ApplyValues);
    }
    // A tween is what remains without Set and curves. The checks that follow only report options
    // that don't apply; the event is still built, and at this stage only an unreadable Offset or
    // missing data drops it.
    const bool isTween = authored.set.IsNull() && authored.curves.empty();
    if (!authored.only.empty() && !FloatTuple<T>) Fault("Only is for values with components");
    if (!authored.remap.empty() && !(isTween && std::is_floating_point_v<T>))
      Fault("Remap is for tweens of a real number");
    if (authored.path && !(isTween && kIsPosition<T>)) Fault("Path is for tweens of a position");
    if (authored.current && authored.curves.empty()) Fault("Current is for curves; a tween leaves From out");
    property.m_AnimationData = MakeData<T>(authored);
    return property.m_AnimationData != nullptr;
  }

  template <class T>
  void ReadMask(const std::string& only, std::array<bool, 4>& mask) {
    const std::string_view names = std::is_same_v<T, engine::Color>  ? "rgba"
                                   : std::is_same_v<T, engine::Rect> ? "xywh"
                                                                     : "xyzw";
    // Everything is off until it is named: "xz" on a Vec3 gives true, false, true, false. Without
    // Only this method isn't called and the mask keeps its default.
    mask.fill(false);
    for (char c : only) {
      // names is cut to the components that T has, so z on a Vec2 is a fault and sets nothing.
      const size_t i = names.substr(0, size_t(c_ValueCount<T>)).find(c);
      if (i == std::string_view::npos)
        Fault("Only takes some of \"" + std::string(names.substr(0, size_t(c_ValueCount<T>))) + "\"");
      else
        mask[i] = true;
    }
  }

  template <class T>
  bool Read(const Json& json, T& value, const std::string& name) {
    return engine::ReadValue(json, engine::TypeOf<T>(), &value, options_, name);
  }

  template <class T>
  bool ReadSource(const Json& json, PloverValueSource<T>& source, const std::string& name) {
    // The order counts: null means the current value, then Between, Parameter and Linked are
    // tried, and anything else is read as a plain value. So a tween with a null From starts at the
    // current value.
    if (json.IsNull()) {
      source.m_ValueType = EPloverValueType::Current;
      return true;
    }
    if (const Json* between = json.Find("Between")) {
      source.m_ValueType = EPloverValueType::Range;
      return Read((*between)[0], source.m_ValueStart, name) && Read((*between)[1], source.m_ValueEnd, name);
    }
    if (const Json* parameter = json.Find("Parameter")) {
      source.m_ParameterIndex = ParameterIndex(parameter->AsText());
      if (source.m_ParameterIndex < 0) return false;
      const bool fits = sequence_.Parameters()[size_t(source.m_ParameterIndex)].CanBeAssignedTo(&engine::TypeOf<T>());
      if (!fits) Fault("the parameter " + parameter->AsText() + " has no " + engine::TypeOf<T>().Text(), "." + name);
      return fits;
    }
    if (json.Has("Linked")) {
      source.m_ValueIsObjectLink = true;
      source.m_ValueObjectLink = track_->link.Get();
      if (!track_->link) Fault("the track has no Link", "." + name);
      return bool(track_->link);
    }
    return Read(json, source.m_ValueStart, name);
  }

  template <class T>
  std::unique_ptr<PloverAnimationDataBase<T>> MakeData(const AuthoredEvent& authored) {
    // Set wins over curves and curves over a tween; giving more than one of them isn't itself
    // reported.
    if (!authored.set.IsNull()) {
      auto data = std::make_unique<PloverAnimationDataSet<T>>();
      return ReadSource(authored.set, data->m_Start, "Set") ? std::move(data) : nullptr;
    }
    if (!authored.curves.empty()) {
      if constexpr (kHasCurves<T>) return MakeCurve<T>(authored);
      Fault("such values have no curves");
      return nullptr;
    }
    if constexpr (kHasTweens<T>) return MakeTween<T>(authored);
    Fault("such a value can only be Set");
    return nullptr;
  }

  template <class T>
  std::unique_ptr<PloverAnimationDataBase<T>> MakeCurve(const AuthoredEvent& authored) {
    auto data = std::make_unique<PloverAnimationDataCurve<T>>();
    data->m_Curves = authored.curves;
    if (authored.current) data->m_ValueType = EPloverValueType::Current;
    data->m_UniformCurves = authored.curves.size() == 1;
    // Either one curve, which counts as uniform, or one for each component: a Vec3 takes 1 or 3,
    // and 2 is a fault that drops the event.
    if (!data->m_UniformCurves && authored.curves.size() != size_t(c_ValueCount<T>)) {
      Fault("give one curve, or " + std::to_string(c_ValueCount<T>));
      return nullptr;
    }
    data->m_EaseType = authored.ease;
    data->m_RepeatCount = authored.repeat;
    data->m_Mirror = authored.mirror;
    return data;
  }

  template <class T>
  std::unique_ptr<PloverAnimationDataBase<T>> MakeTween(const AuthoredEvent& authored) {
    std::unique_ptr<PloverAnimationDataTween<T>> data;
    if constexpr (kIsPosition<T>) {
      if (authored.path) data = MakePath<T>(*authored.path);
    }
    // Also reached when a path was given for a value that is no position: FillTyped has reported
    // it, and a plain tween is made.
    if (!data) data = std::make_unique<PloverAnimationDataTween<T>>();
    if (!ReadSource(authored.from, data->m_Start, "From") || !ReadSource(authored.to, data->m_End, "To"))
      return nullptr;
    data->m_EaseType = authored.ease;
    if (authored.easeCurve) data->m_EaseCurve = *authored.easeCurve;
    data->m_UseCustomEaseCurve = authored.easeCurve.has_value();
    data->m_EaseAmplitude = authored.amplitude;
    data->m_EasePeriod = authored.period;
    data->m_RepeatCount = authored.repeat;
    data->m_Mirror = authored.mirror;
    // [0, 2] sets the remap to run from 0 to 2. Any other count but none is reported, and the
    // tween stays without a remap.
    if (authored.remap.size() == 2) {
      data->m_Remap = true;
      data->m_RemapStart = authored.remap[0];
      data->m_RemapEnd = authored.remap[1];
    } else if (!authored.remap.empty()) {
      Fault("Remap takes two numbers");
    }
    return data;
  }

  template <class T>
  std::unique_ptr<PloverAnimationDataTween<T>> MakePath(const AuthoredPath& authored) {
    auto data = std::make_unique<PloverPathTween<T>>();
    data->m_UseBezierCurve = authored.bezier;
    data->m_RotateWithTangent = authored.turn;
    // A tangent that isn't given is none; the target's own value would make no sense for it.
    if (!authored.startTangent.IsNull()) ReadSource(authored.startTangent, data->m_StartTangent, "Path.StartTangent");
    // The result isn't used: a tangent that can't be read is reported and the path is still made.
    if (!authored.endTangent.IsNull()) ReadSource(authored.endTangent, data->m_EndTangent, "Path.EndTangent");
    data->m_StartCamera = track_->startCamera;
    data->m_EndCamera = track_->endCamera;
    data->m_StartCameraParameterIndex = ParameterIndex(authored.startCamera);
    data->m_EndCameraParameterIndex = ParameterIndex(authored.endCamera);
    data->m_CameraDepthDestination = authored.depth;
    data->m_FromPointCasting = authored.castStart;
    return data;
  }

  PloverSequence& sequence_;
  // Refers to the caller's function; as a default argument it lives until the call of BuildEvents
  // ends. An empty one sends faults to the log.
  const SequenceFault& fault_;
  engine::ReadOptions options_;
  std::vector<std::unique_ptr<PloverEvent>> events_;
  const PloverTrackGroup* track_ = nullptr;
  std::string place_;
};

}  // namespace

std::vector<std::unique_ptr<PloverEvent>> BuildEvents(PloverSequence& sequence, const SequenceFault& fault) {
  return Builder(sequence, fault).Build();
}

// Counts frames, so the result is one past the last that is used: an event at 10 with 5 frames
// needs 15, a bookmark at 30 needs 31. A sound counts for its first frame only. An empty timeline
// gets two seconds, 60 frames at a rate of 30.
int AuthoredFrameCount(const PloverSequence& sequence) {
  int count = 0;
  for (const AuthoredBookmark& bookmark : sequence.Bookmarks()) count = std::max(count, bookmark.at + 1);
  for (const PloverTrackGroup& track : sequence.TrackGroups()) {
    if (track.events)
      for (const AuthoredEvent& event : *track.events) count = std::max(count, event.at + event.frames);
    if (track.sounds)
      for (const AuthoredSound& sound : *track.sounds) count = std::max(count, sound.at + 1);
  }
  return count > 0 ? count : 2 * sequence.FrameRate();
}

}  // namespace sequencing
