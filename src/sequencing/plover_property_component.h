#pragma once
// Through a property an event reaches a member of its target: a value that it writes, or an operation that it calls.
// Once an actor list of the sequence has named other objects, they take the place of the authored target for good.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/object.h"
#include "sequencing/plover_parameter.h"
#include "sequencing/plover_utility.h"

namespace sequencing {

class PloverSequence;

class PloverPropertyComponent {
 public:
  virtual ~PloverPropertyComponent() = default;

  engine::Ref<engine::Object> m_TargetComponent;         // a component, or the scene object itself
  const engine::ClassInfo* targetType = nullptr;         // what an actor must have to be a target
  int m_ParameterIndex = -1;                             // of the actor list that sets its targets
  std::string_view m_MemberName;                         // "CanvasGroup.Alpha", for messages
  uint64_t m_TargetHash = PloverUtility::InvalidHash();  // of the member in the accessor table

  virtual bool IsValid() const = 0;  // an event with an invalid property never runs
  virtual PloverPropertyComponent* ChildPropertyComponent() const { return nullptr; }
  virtual void Initialize(PloverSequence&) {}
  virtual void OnEnter() = 0;

  // The same actors in the same order as before cost one look at each.
  void SetTargets(const PloverActorList& actors);
  bool HasOverridenTargetComponents() const { return overridden_; }
  std::string ToString() const;

 protected:
  virtual void OnSetTargets(size_t) {}
  size_t TargetCount() const { return overridden_ ? overridenTargets_.size() : 1; }
  engine::Object* Target(size_t index) const {
    return overridden_ ? overridenTargets_[index].Get() : m_TargetComponent.Get();
  }

 private:
  engine::Object* OnActor(const engine::SceneObject& actor) const;
  std::vector<engine::AnyRef> overridenTargets_;
  bool overridden_ = false;
};

// What a reference to an object means where one of that type is wanted: itself, or the component beside it. Null for
// neither.
engine::Object* FindTarget(engine::Object* object, const engine::ClassInfo& type);

class PloverTriggerPropertyComponentBase : public PloverPropertyComponent {
 public:
  bool IsValid() const override { return m_TargetHash != PloverUtility::InvalidHash(); }
};

// Base of every property that writes a value over time.
class PloverAnimationPropertyComponentBase : public PloverPropertyComponent {
 public:
  // One that is called with every value this property writes. False when it can't take them; then it never is.
  bool SetTriggerProperty(std::unique_ptr<PloverTriggerPropertyComponentBase> property) {
    m_TriggerProperty = std::move(property);
    return BindTrigger();
  }
  PloverPropertyComponent* ChildPropertyComponent() const override { return m_TriggerProperty.get(); }
  bool IsValid() const override {
    return HasData() && IsCustomValid() && (!m_TriggerProperty || m_TriggerProperty->IsValid());
  }
  // Seconds from the start of the event, and the event's length.
  virtual void EvaluateAtTime(double time, double duration) = 0;
  virtual void OnExit() = 0;

 protected:
  virtual bool BindTrigger() = 0;
  virtual bool HasData() const = 0;
  virtual bool IsCustomValid() const { return m_TargetHash != PloverUtility::InvalidHash(); }
  std::unique_ptr<PloverTriggerPropertyComponentBase> m_TriggerProperty;
};

}  // namespace sequencing
