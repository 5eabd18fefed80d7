#pragma once
#include "engine/interface/event_system.h"

namespace game {

// Tells code what happens to a control that is no button: EventTriggerListener::Get(node).onDown = {this,
// &Screen::Press}.
class EventTriggerListener : public engine::Component,
                             public engine::IPointerHover,
                             public engine::IPointerPress,
                             public engine::IPointerClick,
                             public engine::ISelection {
 public:
  using Callback = engine::Delegate<void(engine::SceneObject&)>;
  static EventTriggerListener& Get(engine::SceneObject& object);  // adds one when there is none
  static void Remove(engine::SceneObject& object);

  void StartUp() override { SetResting(true); }
  void FrameTick() override;  // only while it is selected
  void OnPointerEnter(engine::PointerEvent&) override { Tell(onEnter); }
  void OnPointerExit(engine::PointerEvent&) override { Tell(onExit); }
  void OnPointerDown(engine::PointerEvent&) override { Tell(onDown); }
  void OnPointerUp(engine::PointerEvent&) override { Tell(onUp); }
  void OnPointerCancel(engine::PointerEvent&) override { Tell(onUp); }  // whoever heard the press hears its end
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override { SetResting(true); }

  Callback onClick, onDown, onEnter, onExit, onUp, onSelect, onUpdateSelect;

 private:
  void Tell(const Callback& callback) {
    if (callback) callback(Node());
  }
};

}  // namespace game
