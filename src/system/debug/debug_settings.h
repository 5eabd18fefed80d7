#pragma once
#include "engine/objects/component.h"
#include "system/debug/debug_marks.h"

namespace game {

// A panel that needs no screen of its own for what it shows: each debuggable object gets a tab, and its marked members
// (debug_marks.h) become the controls there. Closed, it shows the one tab "GUI".
class DebugSettings : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override { CloseGUIDebug(); }
  void FrameTick() override;  // labels and check boxes follow their members

  void Repopulate(std::vector<engine::AnyRef> objects) { DebuggableObjects = std::move(objects); }
  void OpenGUIDebug();
  virtual void CloseGUIDebug();
  void OpenSubGUIDebug(size_t index);

  void CallSliderMethod(size_t id, float value);
  static std::string Capitals(std::string_view text);  // "GoalAmount" gives "GA": a slider has little room

 private:
  // The controls of one kind. They are never destroyed: a page switches on as many as it needs.
  struct Slots {
    engine::Ref<engine::SceneObject> Template, Parent;
    std::vector<engine::Ref<engine::SceneObject>> made;
    size_t used = 0;
    DESCRIBE(Template, Parent)
    engine::SceneObject& Take(const std::string& name);
    void Clear();
  };

  void ClearContent();
  void AddButton(Slots& slots, const std::string& caption, engine::Delegate<void()> clicked);
  void AddToggleButton(size_t id);
  void AddSlider(size_t id);
  void CallSliderMethodButtons(size_t id, bool increase);
  void UpdateSliderText(size_t id, float value);

  Slots TabButtons, ContentButtons, ToggleButtons, ContentSliders, LabelButtons;
  engine::Ref<engine::SceneObject> ContentArea;
  std::vector<engine::AnyRef> DebuggableObjects;
  engine::AnyRef SelectedObject;  // none while it is closed
  DebugMarks marks_;              // the marks of SelectedObject
};

}  // namespace game
