/*
 * Turns a written state machine into index-based tables for running it. Describe hands over the
 * simple lists and keeps parameters and layers as raw JSON; OnLoad then lets a GraphReader resolve
 * them, because their names refer to the attributes, sets and clip folder read before. The reader
 * keeps a fixed order: a clock parameter for each layer, the written parameters, then layer by
 * layer the state names, the states and their transitions. Faults are reported with the line and
 * place noted last, and reading goes on without the faulty piece.
 */
#include "animation/animation_graph.h"

#include <map>

#include "engine/content/fields_json.h"
#include "engine/text/format.h"

namespace game {

using engine::ClipCall;
using engine::Json;
using Names = std::vector<std::string>;

CLASS(AnimationGraph);

namespace {

// --- what content writes ---

struct WrittenTransition {
  std::string To, When;
  Names From;    // the states that a shared transition leaves
  Names Except;  // the states that a transition from any state doesn't leave
  // Without a value the layer's Fade and Atomic count, so leaving these out differs from writing 0
  // or false.
  std::optional<float> Fade;
  std::optional<bool> Atomic;
  bool UpdateTime = true, Enabled = true;
  engine::Curve Curve;
  Json Before, After;
  DESCRIBE(To, When, From, Except, Fade, Atomic, UpdateTime, Enabled, Curve, Before, After)
};

struct WrittenPoint {
  std::vector<float> At;
  Json Clip, Sets;
  DESCRIBE(At, Clip, Sets)
};

struct WrittenState {
  Json Clip, Sets;
  std::string Index, X, Y;
  std::vector<WrittenPoint> Blend;
  std::vector<BlendTreeArea> Areas;
  bool Loop = false, RestartOnLoopEnd = false, CanStopLoop = false;
  engine::Vec2 PlayRange{0, 1}, LoopRange{0, 1};
  engine::Curve TimeCurve;
  bool UseNormalizedTime = false, TimeInSeconds = false, Switch = false;
  Names Attributes;
  float Speed = 1, Weight = 1;
  AnimationPriority Priority = AnimationPriority::Normal;
  Json Enter, Exit, Events;
  // Kept as raw JSON so that ReadRecord reads each transition on its own and its faults carry its
  // own line.
  std::vector<Json> Next;
  DESCRIBE(Clip, Sets, Index, X, Y, Blend, Areas, Loop, RestartOnLoopEnd, CanStopLoop, PlayRange, LoopRange, TimeCurve,
           UseNormalizedTime, TimeInSeconds, Switch, Attributes, Speed, Weight, Priority, Enter, Exit, Events, Next)
};

struct WrittenLayer {
  std::string Name, Default;
  float Fade = 0, Weight = 1;
  bool Atomic = true, Additive = false, Enabled = true;
  Names Mix, MixOnly;  // bones with all below them, and single ones
  std::vector<Json> Any, Shared;
  // The members' names are the states' names, and their order gives the indices, beginning at 1.
  Json States;
  DESCRIBE(Name, Default, Fade, Weight, Atomic, Additive, Enabled, Mix, MixOnly, Any, Shared, States)
};

// The map lives inside the function so that it exists at the first call: ANIMATION_ENUM adds to it
// from static initializers, whose order across source files isn't fixed.
auto& Enumerations() {  // filled once, before the first root
  static std::map<std::string, const engine::EnumNames*, std::less<>> enumerations;
  return enumerations;
}

// The pieces between the separators, without spaces around them; empty ones are left out.
Names Split(std::string_view text, std::string_view separator) {
  Names pieces;
  for (size_t at = 0; at < text.size();) {
    const size_t end = std::min(text.find(separator, at), text.size());
    const size_t first = text.find_first_not_of(' ', at);
    // For a piece of nothing but spaces, first is at or beyond end, or npos, and the piece is
    // skipped. With "A  && !B" and "&&", the piece from 0 to 3 is trimmed to "A", and the search
    // goes on at 5 and takes "!B".
    if (first < end) pieces.emplace_back(text.substr(first, text.find_last_not_of(' ', end - 1) + 1 - first));
    at = end + separator.size();
  }
  return pieces;
}

int IndexOf(const Names& names, std::string_view name) {
  const auto found = std::ranges::find(names, name);
  return found == names.end() ? -1 : int(found - names.begin());
}

std::optional<ConditionMode> ModeOf(std::string_view sign) {
  // The position in this table is cast to the ConditionMode, so both must keep the same order. The
  // two words stand last because ReadCondition and ReadValue take the modes from BitSet on for
  // tests of bits.
  static constexpr std::string_view kSigns[] = {"<", "<=", "==", ">=", ">", "!=", "has", "lacks"};
  const auto* found = std::ranges::find(kSigns, sign);
  return found == std::end(kSigns) ? std::nullopt : std::optional(ConditionMode(found - kSigns));
}

}  // namespace

// Turns the names of a written graph into indices. What it can't make sense of is reported and left out.
class GraphReader {
 public:
  explicit GraphReader(AnimationGraph& graph) : graph_(graph) {}

  // Parameter i must be the clock of layer i, so all layers are read before the first written
  // parameter is added. With the layers Base and Upper, parameters 0 and 1 are BaseTime and
  // UpperTime, and the first written one is 2.
  void Read() {
    std::vector<WrittenLayer> layers;
    for (const Json& json : graph_.writtenLayers_.GetItems()) {
      layers.push_back(ReadRecord<WrittenLayer>(json, "Layers"));
      graph_.Parameters.push_back({layers.back().Name + "Time", AnimationParameterType::Float});
    }
    // Clocks have no enumeration; these null entries keep the list parallel to the parameters.
    enumerations_.resize(layers.size());
    for (const auto& [name, kind] : graph_.writtenParameters_.GetMembers()) ReadParameter(name, kind);
    for (const WrittenLayer& layer : layers) ReadLayer(layer);
  }

 private:
  void Fault(const std::string& reason) const { engine::ReportContent("", line_, place_, reason); }

  template <class T>
  T ReadRecord(const Json& json, const std::string& place) {
    // Line and place stay set after the call, because faults found later, while the record is
    // being resolved, are reported with them.
    line_ = json.Line();
    place_ = place;
    engine::ReadOptions options;
    options.strictNames = options.strictNumbers = true;
    options.fault = [&](int line, const std::string& member, const std::string& reason) {
      engine::ReportContent("", line, place + "." + member, reason);
    };
    T record;
    engine::ReadRecord(json, record, options);
    return record;
  }

  // Passes the index through, so that a caller can look up, report and test in one expression.
  int Found(int index, const char* kind, const std::string& name) const {
    if (index < 0) Fault(engine::Format("there is no {0} {1}", kind, name));
    return index;
  }
  int StateIndex(const std::string& name) const {
    const int index = Layer().FindStateIndex(name);
    // Index 0 is the state that stands for any state and can't be entered, so its name counts as
    // unknown here.
    return Found(index > 0 ? index : -1, "state", name);
  }
  int FindParameter(const std::string& name) const {
    // Time means the clock of the layer being read; another layer's clock is reached by its full
    // name, such as BaseTime.
    return name == "Time" ? ClockIndex() : IndexOfName(graph_.Parameters, name);
  }
  int ParameterIndex(const std::string& name) const { return Found(FindParameter(name), "parameter", name); }
  int ClockIndex() const { return int(graph_.Layers.size()) - 1; }
  AnimationLayer& Layer() const { return graph_.Layers.back(); }  // the one being read

  // "IntTrigger HeroAction" gives the kind and the enumeration. An unknown kind leaves the
  // parameter out, in both lists, so that their indices still agree; an unknown enumeration only
  // costs the names.
  void ReadParameter(const std::string& name, const Json& json) {
    line_ = json.Line();
    place_ = "Parameters." + name;
    const Names words = Split(json.AsText(), " ");
    const auto kind = words.empty() ? std::nullopt : engine::EnumValue<AnimationParameterType>(words[0]);
    if (!kind) return Fault("expected a kind such as Int, Float, Bool, BoolTrigger or IntTrigger");
    const auto names = words.size() > 1 ? Enumerations().find(words[1]) : Enumerations().end();
    if (words.size() > 1 && names == Enumerations().end()) Fault("there is no enumeration " + words[1]);
    graph_.Parameters.push_back({name, *kind});
    enumerations_.push_back(names == Enumerations().end() ? nullptr : names->second);
  }

  void ReadLayer(const WrittenLayer& written) {
    AnimationLayer& layer = graph_.Layers.emplace_back();
    layer.Name = written.Name;
    layer.Weight = written.Weight;
    layer.Enabled = written.Enabled;
    if (written.Additive) layer.AnimationBlendMode = engine::ClipBlend::Additive;
    for (const std::string& bone : written.Mix) layer.MixTransforms.push_back({bone, true});
    for (const std::string& bone : written.MixOnly) layer.MixTransforms.push_back({bone, false});

    // All names are added before the first state is read, so that a transition may lead to a state
    // written further down.
    layer.States.emplace_back().Name = "Any";
    for (const auto& [name, json] : written.States.GetMembers()) layer.States.emplace_back().Name = name;
    line_ = written.States.Line();
    place_ = layer.Name;
    // DefaultStateIndex stays -1 then, and AnimationLayer::Step throws for such a layer while it
    // is enabled.
    if (layer.States.size() == 1) return Fault("a layer needs a state");
    layer.DefaultStateIndex = written.Default.empty() ? 1 : StateIndex(written.Default);

    size_t index = 0;
    for (const auto& [name, json] : written.States.GetMembers()) {
      const auto state = ReadRecord<WrittenState>(json, layer.Name + "." + name);
      ReadState(state, layer.States[++index]);
      for (const Json& next : state.Next) AddTransitions(ReadRecord<WrittenTransition>(next, place_), written, index);
    }
    for (const Json& json : written.Any)
      AddTransitions(ReadRecord<WrittenTransition>(json, layer.Name + ".Any"), written, 0);
    // Read after the states' own Next, so that shared transitions are appended behind them:
    // FindTransition takes the first that holds.
    for (const Json& json : written.Shared) {
      const auto shared = ReadRecord<WrittenTransition>(json, layer.Name + ".Shared");
      if (shared.From.empty()) Fault("a shared transition names the states that it leads From");
      for (const std::string& name : shared.From)
        if (const int from = StateIndex(name); from > 0) AddTransitions(shared, written, size_t(from));
    }
  }

  // --- states ---

  void ReadState(const WrittenState& written, AnimationState& state) {
    state.Loop = written.Loop;
    state.RestartOnLoopEnd = written.RestartOnLoopEnd;
    state.CanStopLoop = written.CanStopLoop;
    state.PlayRange = written.PlayRange;
    state.LoopRange = written.LoopRange;
    state.TimeAnimationCurve = written.TimeCurve;
    state.UseNormalizedTime = written.UseNormalizedTime;
    state.TimeInSeconds = written.TimeInSeconds;
    state.Switch = written.Switch;
    state.Speed = written.Speed;
    state.Weight = written.Weight;
    state.Priority = written.Priority;
    state.EnterEvents = ClipCall::ReadList(written.Enter, place_ + ".Enter");
    state.ExitEvents = ClipCall::ReadList(written.Exit, place_ + ".Exit");
    state.Events = ClipCall::ReadList(written.Events, place_ + ".Events");
    // The bit is the name's position in the graph's Attributes: with Ducking and Jumping, Jumping
    // alone gives the mask 2.
    for (const std::string& name : written.Attributes)
      if (const int bit = Found(IndexOf(graph_.AttributeNames, name), "attribute", name); bit >= 0)
        state.AttributeMask |= 1 << (bit & 31);
    if (!written.Index.empty()) state.ParameterIndexIndex = ParameterIndex(written.Index);
    if (state.ParameterIndexIndex >= 0 && !graph_.Parameters[size_t(state.ParameterIndexIndex)].IsIndexer())
      Fault(written.Index + " is no whole number and can't pick a clip");
    // A plain clip becomes a blend of one point, so the layer's code deals only with points. Clip
    // or Sets win over Blend; with none of the three the state has no clips, and its clock counts
    // seconds.
    if (!written.Clip.IsNull() || !written.Sets.IsNull())
      state.BlendTreePoints.push_back(ReadPoint({{}, written.Clip, written.Sets}));
    else if (!written.Blend.empty())
      ReadBlendTree(written, state);
  }

  void ReadBlendTree(const WrittenState& written, AnimationState& state) {
    std::vector<BlendTreePoint> points;
    for (const WrittenPoint& point : written.Blend) points.push_back(ReadPoint(point));
    const bool flat = written.Areas.empty();
    if (written.X.empty() || (!flat && written.Y.empty()))
      return Fault("a blend names its parameters, X and with Areas Y");
    state.ParameterXIndex = ParameterIndex(written.X);
    if (!flat) state.ParameterYIndex = ParameterIndex(written.Y);
    if (state.ParameterXIndex < 0 || (!flat && state.ParameterYIndex < 0)) return;
    // PlayClip adds the point's number to a block of ten clip layers; an eleventh point would
    // reach into the next block.
    if (points.size() > AnimationLayer::MaxAnimationsPerLayer) return Fault("a blend has at most 10 points");
    // UpdateBlendTree looks a point's clip up by the point's number among the playing clips, and
    // Play skips points without a clip, so a gap would shift all those behind it.
    if (std::ranges::any_of(points, [](BlendTreePoint& point) { return point.Variants(0).empty(); }))
      return Fault("every point of a blend needs a clip");
    // UpdateBlendTree walks from the left and stops at the first point that isn't below X, which
    // needs ascending positions.
    if (flat && !std::ranges::is_sorted(points, {}, [](const BlendTreePoint& point) { return point.Position.x; }))
      return Fault("the points of a blend stand in ascending order");
    // The cast makes a negative corner huge, so one comparison refuses both ends.
    for (const BlendTreeArea& area : written.Areas)
      for (int corner : area)
        if (size_t(corner) >= points.size()) return Fault(engine::Format("the blend has no point {0}", corner));
    // Stored only after all checks: a refused blend leaves the state without clips rather than
    // with half a blend.
    state.BlendTreePoints = std::move(points);
    state.BlendTreeAreas = written.Areas;
  }

  BlendTreePoint ReadPoint(const WrittenPoint& written) {
    BlendTreePoint point;
    for (size_t axis = 0; axis < written.At.size() && axis < 2; ++axis) point.Position[int(axis)] = written.At[axis];
    // There is at least one slot, even when the graph names no sets. Slot 0 takes Clip, and an
    // entry of Sets with the first set's name replaces it.
    point.AnimationSetClipInfos.resize(std::max<size_t>(graph_.AnimationSets.size(), 1));
    point.AnimationSetClipInfos[0] = ReadClips(written.Clip);
    for (const auto& [name, clips] : written.Sets.GetMembers())
      if (const int set = Found(graph_.FindAnimationSetIndex(name), "set", name); set >= 0)
        point.AnimationSetClipInfos[size_t(set)] = ReadClips(clips);
    return point;
  }

  // One name or a list of them.
  std::vector<ClipInfo> ReadClips(const Json& json) {
    std::vector<ClipInfo> clips;
    for (const Json& item : json.IsText() ? Json::Items{json} : json.GetItems()) {
      const std::string& name = item.AsText();
      // With the folder clips/rufo, run becomes clips/rufo/run; after a leading @ the path is
      // taken as it stands. A missing clip is left out, and those after it move up one place.
      const std::string path = name.starts_with('@') ? name.substr(1) : graph_.clipFolder_ + "/" + name;
      if (engine::Resources::Exists(path))
        clips.push_back({path});
      else
        Fault("there is no clip " + path);
    }
    return clips;
  }

  // --- transitions ---

  // One for each side of an ||.
  void AddTransitions(const WrittenTransition& written, const WrittenLayer& layer, size_t from) {
    AnimationState& state = Layer().States[from];
    AnimationTransition transition;
    transition.DestinationStateIndex = StateIndex(written.To);
    if (transition.DestinationStateIndex < 0) return;
    transition.Enabled = written.Enabled;
    transition.Atomic = written.Atomic.value_or(layer.Atomic);
    transition.UpdateTime = written.UpdateTime;
    transition.Duration = written.Fade.value_or(layer.Fade);
    transition.AnimationCurve = written.Curve;
    transition.PrePlayEvents = ClipCall::ReadList(written.Before, place_ + ".Before");
    transition.PostPlayEvents = ClipCall::ReadList(written.After, place_ + ".After");
    for (const std::string& name : written.Except) transition.ExceptStates.push_back(StateIndex(name));
    // An empty When must still give one side, without terms and so without conditions; Split would
    // give none and the transition would be lost. "Action == Hit || Action == Fall" gives two
    // transitions that differ only in their condition.
    for (const std::string& side : written.When.empty() ? Names{""} : Split(written.When, "||")) {
      const Names terms = Split(side, "&&");
      transition.Conditions.clear();
      for (const std::string& term : terms)
        if (const auto condition = ReadCondition(term, state)) transition.Conditions.push_back(*condition);
      // A term that can't be read drops its whole side, since without it the transition would hold
      // too often. The other sides stay.
      if (transition.Conditions.size() < terms.size()) continue;
      if (LeadsBackForEver(transition, from))
        Fault(state.Name + " leads to itself again and again in one step: make that transition Atomic, or test Time");
      else
        state.Transitions.push_back(transition);
    }
  }

  // Triggers aren't reset between the passes of TakeTransitions, so what led back to the state
  // would hold again until the limit throws. An atomic transition ends the passes, and a test of
  // the clock can fail because each change sets the clock to 0. Transitions from any state have
  // from 0, which is no destination, and are only tried in the first pass.
  bool LeadsBackForEver(const AnimationTransition& transition, size_t from) const {
    return size_t(transition.DestinationStateIndex) == from && !transition.Atomic &&
           std::ranges::count(transition.Conditions, ClockIndex(), &AnimationCondition::ParameterIndex) == 0;
  }

  std::optional<AnimationCondition> ReadCondition(const std::string& term, const AnimationState& state) const {
    // A clip that doesn't loop stops at PlayRange.y: with 0.8, a clock that counts laps halts at
    // 0.8, and the condition holds from then on.
    if (term == "End") return AnimationCondition{ClockIndex(), ConditionMode::GreaterOrEqual, state.PlayRange.y};
    const Names words = Split(term, " ");
    const bool negated = words.size() == 1 && term.starts_with('!');
    // A bare name keeps the default mode and value of a condition, and ! only changes the mode to
    // Equal. Signs need spaces around them: Lean>=1 is a single word and is reported as an unknown
    // parameter.
    AnimationCondition condition{ParameterIndex(words[0].substr(negated ? 1 : 0))};
    if (condition.ParameterIndex < 0) return std::nullopt;
    if (negated) condition.ConditionMode = ConditionMode::Equal;
    if (words.size() == 1) return condition;

    const auto mode = words.size() == 3 ? ModeOf(words[1]) : std::nullopt;
    const bool isFloat = graph_.Parameters[size_t(condition.ParameterIndex)].IsFloat();
    if (!mode || (isFloat && *mode >= ConditionMode::BitSet)) {
      Fault("can't read the condition " + term);
      return std::nullopt;
    }
    condition.ConditionMode = *mode;
    if (ReadValue(words[2], isFloat, condition)) return condition;
    Fault(engine::Format("{0} is no value of {1}", words[2], words[0]));
    return std::nullopt;
  }

  // Tries a number, a name of the parameter's enumeration, an attribute for has and lacks, and
  // last another parameter; an earlier meaning hides a later one. The condition's mode must be set
  // before the call, as it decides about attributes.
  bool ReadValue(const std::string& word, bool isFloat, AnimationCondition& condition) const {
    if (isFloat ? engine::ParseNumber(word, condition.ValueFloat) : engine::ParseNumber(word, condition.ValueInt))
      return true;
    const engine::EnumNames* names = enumerations_[size_t(condition.ParameterIndex)];
    if (const auto* item = names ? names->Find(word) : nullptr) {
      condition.ValueInt = item->value;
      return true;
    }
    if (condition.ConditionMode >= ConditionMode::BitSet) {
      condition.ValueInt = IndexOf(graph_.AttributeNames, word);
      if (condition.ValueInt >= 0) return true;
    }
    condition.ValueIndex = FindParameter(word);
    return condition.ValueIndex >= 0 && graph_.Parameters[size_t(condition.ValueIndex)].IsFloat() == isFloat;
  }

  AnimationGraph& graph_;
  std::vector<const engine::EnumNames*> enumerations_;  // by parameter; null for most
  int line_ = 0;                                        // the line that is being read, for messages
  std::string place_;
};

void AnimationGraph::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("ClipFolder", clipFolder_)("Parameters", writtenParameters_)("Attributes", AttributeNames)("Sets", AnimationSets);
  f("Layers", writtenLayers_);
}

void AnimationGraph::OnLoad() {
  // ClockIndex counts layers from the start of the list, so both lists must be empty when the
  // reader begins, also when OnLoad runs again.
  Parameters.clear();
  Layers.clear();
  GraphReader(*this).Read();
}

int AnimationGraph::FindAnimationSetIndex(std::string_view name) const { return IndexOf(AnimationSets, name); }

// Only the address is kept, so the names must outlive every later load. A name that is already
// taken keeps its first enumeration, and the result is false.
bool AnimationGraph::AddEnumeration(const char* name, const engine::EnumNames& names) {
  return Enumerations().emplace(name, &names).second;
}

}  // namespace game
