#pragma once
// Buttons and toggles.
#include "engine/interface/selectable.h"

namespace engine {

// An operation that content lists: { "Target": "#Panel", "Operation": "ShowGift", "Arguments": [3] }
struct ListedCall {
  Ref<SceneObject> Target;  // any of its components that has the operation
  std::string Operation;
  std::vector<Value> Arguments;
  void Describe(Fields&);
  void Do() const;  // an error line when there is no such operation
};

class Button : public Selectable, public IPointerClick {
 public:
  void Describe(Fields&) override;
  void OnPointerClick(PointerEvent&) override { Click(); }
  void Click();  // as a tap does: nothing while it can't be used
  Event<> OnClick;

 private:
  std::vector<ListedCall> calls_;
};

class ToggleGroup;

// A switch. The nodes On and Off below it show its value. It belongs to the nearest group above unless content names
// another.
class Toggle : public Selectable, public IPointerClick {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPointerClick(PointerEvent&) override { Click(); }
  void Click();

  bool IsOn() const { return isOn_; }
  void SetIsOn(bool on);  // tells the listeners when it changes
  ToggleGroup* Group() const { return group_.Get(); }
  void SetGroup(Ref<ToggleGroup> group);
  Event<bool> OnValueChanged;

 private:
  void ShowValue();
  bool isOn_ = false;
  Ref<ToggleGroup> group_;
  Ref<SceneObject> on_, off_;
};

// Of its toggles one is on.
class ToggleGroup : public Component {
 public:
  void Describe(Fields&) override;
  bool AllowsNone() const { return allowsNone_; }
  Toggle* Chosen() const { return ChosenBut(nullptr); }

 private:
  friend class Toggle;
  Toggle* ChosenBut(const Toggle* one) const;
  bool allowsNone_ = false;
  std::vector<Ref<Toggle>> toggles_;  // running ones
};

}  // namespace engine
