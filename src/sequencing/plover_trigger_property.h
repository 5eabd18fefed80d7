#pragma once
// Calls a member of its targets: with the values authored here, or with those of the animated property that holds it.
#include <tuple>

#include "sequencing/property_reflection_compiled_output.h"

namespace sequencing {

template <class... A>
class PloverTriggerPropertyBase : public PloverTriggerPropertyComponentBase {
 public:
  std::tuple<A...> m_Values{ZeroValue<A>()...};

  void Initialize(PloverSequence&) override { PropertyReflectionCompiledOutput::ConfigurePloverTriggerProperty(*this); }
  void OnEnter() override {
    std::apply([this](const A&... values) { ManualExecute(values...); }, m_Values);
  }
  void ManualExecute(const A&... values) {
    PloverAssert::IsTrue(e_ExecuteCallback != nullptr, "{0} isn't bound.", m_MemberName);
    for (size_t i = 0; i < TargetCount(); ++i) e_ExecuteCallback(Target(i), values...);
  }
  void SetOnExecuteCallback(PloverFunctionCall<A...> callback) { e_ExecuteCallback = callback; }

 private:
  PloverFunctionCall<A...> e_ExecuteCallback = nullptr;
};

}  // namespace sequencing
