/*
 * Reads and writes the animated member through two function pointers, a getter and a setter, which
 * have to be in place before the event is entered.
 */
#pragma once
// Animates a member that is bound in the accessor table.
#include "sequencing/plover_animation_property.h"

namespace sequencing {

template <class T>
class PloverAnimationDataPropertyBase : public PloverTriggeringPropertyBase<T> {
 public:
  void Initialize(PloverSequence& sequence) override {
    PloverAnimationPropertyBase<T>::Initialize(sequence);
    // The table receives the property itself and can hand it both callbacks.
    PropertyReflectionCompiledOutput::ConfigurePloverAnimationProperty(*this);
  }
  void SetOnSyncCallback(PloverPropertyGetter<T> getter) { e_SyncCallback = getter; }
  void SetOnExecuteCallback(PloverPropertySetter<T> setter) { e_ExecuteCallback = setter; }

  T GetValue(engine::Object* target) override {
    PloverAssert::IsTrue(e_SyncCallback != nullptr, "{0} isn't bound.", this->m_MemberName);
    // The getter may be asked about any object, such as a linked one, so the fitting target is
    // looked up first; SetValue passes its target on as it is.
    return e_SyncCallback(FindTarget(target, *this->targetType));
  }
  void SetValue(const T& value, engine::Object* target) override {
    PloverAssert::IsTrue(e_ExecuteCallback != nullptr, "{0} isn't bound.", this->m_MemberName);
    e_ExecuteCallback(target, value);
  }

 private:
  PloverPropertyGetter<T> e_SyncCallback = nullptr;
  PloverPropertySetter<T> e_ExecuteCallback = nullptr;
};

}  // namespace sequencing
