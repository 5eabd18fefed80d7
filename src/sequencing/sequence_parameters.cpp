// The parameters of a sequence.
#include "engine/objects/scene_object.h"
#include "sequencing/plover_log.h"
#include "sequencing/plover_property_component.h"
#include "sequencing/plover_sequence.h"

namespace sequencing {

// The search runs from the front, so with duplicate names the first parameter wins.
int PloverSequence::FindParameterIndexByName(std::string_view name) const {
  for (size_t i = 0; i < parameters_.size(); ++i)
    if (parameters_[i].m_Name == name) return int(i);
  return -1;
}

PloverParameter* PloverSequence::GetParameterAtIndex(int index) {
  return index >= 0 && size_t(index) < parameters_.size() ? &parameters_[size_t(index)] : nullptr;
}

// A name takes precedence over an index, and the index found is written back into p, which the
// setters below rely on when they pass p.index on. The test is on data(), not on the length: a
// default string_view has a null pointer and means "by index", while an empty literal is still
// looked up as a name.
PloverParameter* PloverSequence::Find(Parameter& p) {
  if (p.name.data()) {
    p.index = FindParameterIndexByName(p.name);
    if (p.index < 0) {
      PloverLog::ErrorT("Plover", "Failed to find parameter by name {0}", p.name);
      return nullptr;
    }
  }
  // A negative index becomes a huge size_t here, so at() rejects it like one past the end.
  return &parameters_.at(size_t(p.index));
}

engine::Color PloverSequence::GetColorParameter(Parameter p) {
  const engine::Vec4 v = GetVectorParameter(p);
  return {v.x, v.y, v.z, v.w};
}

void PloverSequence::SetActorListParameter(Parameter p, std::shared_ptr<PloverActorList> actors) {
  PloverParameter* found = Find(p);
  if (!found) return;
  found->SetActorList(std::move(actors));
  ActorListChanged(p.index);
}

void PloverSequence::SetActorParameter(Parameter p, engine::Ref<engine::SceneObject> actor) {
  PloverParameter* found = Find(p);
  if (!found) return;
  // A null actor leaves the list empty, and the properties are still told, so they let go of their
  // former targets.
  found->ClearActorList();
  if (actor) found->AddActor(actor);
  ActorListChanged(p.index);
}

void PloverSequence::ActorListChanged(int index) {
  if (!initialized_) return;  // then it happens at the start
  for (PloverPropertyComponent* property : parameterProperties_[size_t(index)])
    property->SetTargets(parameters_[size_t(index)].Actors());
}

void PloverSequence::RegisterPloverComponents(const engine::SceneObject& parent) {
  std::vector<int> met;  // parameters whose former actors are gone
  for (auto* component : parent.GetAllBelow<PloverAutoRegisterComponent>()) {
    const int index = FindParameterIndexByName(component->m_Parameter);
    if (index < 0) continue;
    PloverParameter& parameter = parameters_[size_t(index)];
    PloverAssert::IsTrue(parameter.m_ParameterType == EPloverParameterType::ActorList,
                         "Target parameter at index {0} is not an actor list!", index);
    // The first component that names a parameter clears its list, later ones only add. With two
    // components for one parameter, the second finds the index in met, and the list ends up with
    // both nodes. Parameters that no component names keep their actors.
    if (std::find(met.begin(), met.end(), index) == met.end()) {
      met.push_back(index);
      parameter.ClearActorList();
    }
    parameter.AddActor(component->Node());
  }
  for (size_t i = 0; i < parameters_.size(); ++i) {
    if (parameters_[i].m_ParameterType == EPloverParameterType::ActorList) ActorListChanged(int(i));
  }
}

}  // namespace sequencing
