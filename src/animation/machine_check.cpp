// What `check-content` asks of every state machine in a tree: that its events reach somebody, and that it has what its
// receivers wait for. The names within a graph are checked when that is loaded.
#include <set>

#include "animation/animation_graph.h"
#include "animation/animation_state_machine.h"
#include "engine/content/origins.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace game {

namespace {

using engine::ClipCall;
using engine::Component;

// Checks one machine. The states come first because looking at their events also fills raised_,
// which the receivers' needs are then compared with.
class MachineCheck {
 public:
  // Receivers are the components on the machine's own node and those listed on it by hand; unset
  // entries are skipped.
  MachineCheck(const AnimationStateMachine& machine, const std::string& file)
      : machine_(machine), file_(file), receivers_(machine.Node().Components()) {
    for (const auto& receiver : machine.UserDefinedCallbackComponents)
      if (receiver) receivers_.push_back(receiver.Get());
  }

  void Run() {
    // Nothing else can be checked without a graph, and Lacks dereferences it.
    if (!machine_.Graph) return Fault("a machine needs a Graph");
    for (const AnimationLayer& layer : machine_.Graph->Layers)
      for (const AnimationState& state : layer.States) CheckState(state);
    for (const Component* receiver : receivers_)
      for (const engine::Need& need : receiver->Class().Needs())
        for (const std::string& name : need.names)
          if (Lacks(need.kind, name))
            Fault(engine::Format("{0} needs the {1} {2}", receiver->Class().Name(), need.kind, name));
  }

 private:
  void Fault(const std::string& reason) const {
    engine::ReportContent(machine_, "", machine_.Node().Path() + ": AnimationStateMachine", reason, file_);
  }

  void CheckState(const AnimationState& state) {
    // An event of the state itself must be received here; unlike a clip's, it isn't excused by a
    // class elsewhere that knows it.
    state.ForEachEvent([&](const ClipCall& event) {
      if (!IsReceived(event)) NobodyHas(event, "the state " + state.Name);
    });
    state.ForEachClip([&](const ClipInfo& info) {
      const std::string& path = info.AnimationClipReference;
      const auto* clip = engine::Resources::Load<engine::AnimationClip>(path);
      // Leaves only the lambda, so the state's other clips are still checked.
      if (!clip) return Fault(path + " is no clip");
      // Models with other receivers may share the clip, so it is enough that some class knows the event.
      clip->ForEachEvent([&](const ClipCall& event) {
        auto knows = [&](const engine::ClassInfo* type) { return type->FindCall(event.Call, event.With.size()); };
        // IsReceived has to stay the first operand: it also records the event in raised_ and
        // prepares its arguments, which must happen even if some class knows the call.
        if (!IsReceived(event) && std::ranges::none_of(engine::ClassInfo::All(), knows)) NobodyHas(event, path);
      });
      CheckNodes(*clip);
    });
  }

  // A figure whose model comes later has none of the nodes yet.
  void CheckNodes(const engine::AnimationClip& clip) const {
    std::string missing;
    bool hasAny = false;
    for (const engine::ClipCurve& curve : clip.Curves()) {
      const engine::SceneObject& figure = machine_.Node();
      // A bare name may be anywhere below the figure, while one with a slash is looked up as a
      // path.
      const bool anywhere = curve.path.find('/') == std::string::npos;
      const bool found =
          curve.path.empty() || (anywhere ? figure.FindBelow(curve.path) : figure.Find(curve.path)) != nullptr;
      // An empty path is the figure itself and proves nothing about its model, so it doesn't count
      // as a node that was found.
      hasAny |= found && !curve.path.empty();
      if (!found && missing.find(curve.path) == std::string::npos) missing += " " + curve.path;
    }
    // With one node present the model is taken to be there, and the others are reported together
    // in a single fault.
    if (hasAny && !missing.empty()) Fault("the figure lacks what the clip " + clip.Path() + " moves:" + missing);
  }

  // Goes through all receivers without stopping at the first match, so that the arguments are
  // prepared for each class. The name is recorded even when nobody receives it.
  bool IsReceived(const ClipCall& event) {
    raised_.insert(event.Call);
    bool received = false;
    for (const Component* receiver : receivers_) {
      event.Prepare(receiver->Class());  // names the arguments that don't fit
      received |= receiver->Class().FindCall(event.Call, event.With.size()) != nullptr;
    }
    return received;
  }

  void NobodyHas(const ClipCall& event, const std::string& where) const {
    Fault(engine::Format("{0} calls {1} with {2} arguments, which no receiver has", where, event.Call,
                         event.With.size()));
  }

  bool Lacks(const std::string& kind, const std::string& name) const {
    const AnimationGraph& graph = *machine_.Graph;
    if (kind == MachineParameter) return IndexOfName(graph.Parameters, name) < 0;
    // A state is lacking only when no layer has it; one layer is enough.
    if (kind == MachineState)
      return std::ranges::all_of(graph.Layers, [&](auto& layer) { return layer.FindStateIndex(name) < 0; });
    // Needs of other kinds are not for this check and never count as lacking.
    return kind == ClipEvent && !raised_.contains(name);
  }

  const AnimationStateMachine& machine_;
  // A reference, so the check mustn't outlive the call of CheckMachines that creates it.
  const std::string& file_;
  std::vector<Component*> receivers_;
  std::set<std::string> raised_;  // by any state, transition or clip
};

void CheckMachines(const engine::SceneObject& tree, const std::string& file) {
  for (const auto* machine : tree.GetAllBelow<AnimationStateMachine>()) MachineCheck(*machine, file).Run();
}

// Registers the check while the program's globals are set up; the comma expression only serves to
// give the constant a value.
[[maybe_unused]] const bool checksMachines = (engine::AddContentCheck(CheckMachines), true);

}  // namespace

}  // namespace game
