#pragma once
// Hands fingers and the mouse to what they are on. Once a frame it finds the topmost graphic under each and sends what
// happens to the nearest node, from there upwards, with a component that listens:
//
//   class Handle : public Component, public IPointerClick { void OnPointerClick(PointerEvent&) override; };
//
// A press that becomes a drag of something else, such as the list around a button, is cancelled and clicks nothing.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {

class Camera;

struct PointerEvent {
  int finger = 0;                                // as Input has it; the mouse is kMouse
  Vec2 position{0}, pressPosition{0}, delta{0};  // pixels of the picture
  Vec2 scroll{0};                                // notches of the wheel
  bool dragging = false;
  bool used = false;      // for listeners to tell one another
  Ref<SceneObject> over;  // what the pointer is on
  Ref<SceneObject> pressed;
  Ref<SceneObject> dragged;
  Ref<Camera> camera;  // of the canvas that was pressed; none when it has no camera
  static constexpr int kMouse = 10;
};

struct IPointerHover {  // also sent to everything above
  virtual ~IPointerHover() = default;
  virtual void OnPointerEnter(PointerEvent&) {}
  virtual void OnPointerExit(PointerEvent&) {}
};
struct IPointerPress {
  virtual ~IPointerPress() = default;
  virtual void OnPointerDown(PointerEvent&) {}
  virtual void OnPointerUp(PointerEvent&) {}
  virtual void OnPointerCancel(PointerEvent&) {}  // in place of Up: something else took the finger
};
struct IPointerClick {
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(PointerEvent&) = 0;
};
struct IPointerDrag {
  virtual ~IPointerDrag() = default;
  virtual void OnPotentialDrag(PointerEvent&) {}  // pressed; it may become a drag. `used`: this stops what moved
  virtual void OnBeginDrag(PointerEvent&) {}
  virtual void OnDrag(PointerEvent&) {}
  virtual void OnEndDrag(PointerEvent&) {}
};
struct IPointerScroll {
  virtual ~IPointerScroll() = default;
  virtual void OnScroll(PointerEvent&) = 0;
};
struct ISelection {  // at most one node is selected; it gets the typed text
  virtual ~ISelection() = default;
  virtual void OnSelect() {}
  virtual void OnDeselect() {}
};

class EventSystem : public Component {
 public:
  EventSystem();
  ~EventSystem() override;
  void Describe(Fields&) override;
  void OnEnable() override;
  void OnDisable() override;  // forgets what fingers were doing, and the selection
  void FrameTick() override;

  static EventSystem* Current();  // the one that works; the last one enabled, unless another was set
  static void SetCurrent(EventSystem* system);

  bool IsOverInterface(int finger) const;
  SceneObject* Selected() const { return selected_.Get(); }
  void Select(SceneObject* node);
  void TakePress(int finger);  // a run has heard it as a swipe: what is only for taps doesn't answer
  void PriceChanged();         // of what was tapped last: taps that go on there don't mean the new one

 private:
  struct Pointer;
  struct Tapped {
    std::string name;
    bool costs;
    friend bool operator==(const Tapped&, const Tapped&) = default;
  };
  std::shared_ptr<Pointer> PointerOf(int finger);
  void Follow(Pointer& pointer, Vec2 position);
  void Press(Pointer& pointer);
  void Drag(Pointer& pointer);
  void Release(Pointer& pointer);
  void Cancel(Pointer& pointer);
  void Hover(Pointer& pointer, SceneObject* over);
  void UseMouse();
  // Whether a press does nothing. Whoever taps on in one place means what he tapped first, not what has appeared there
  // since. That answers quick taps only after a moment. When it costs something, it answers after a rest, or when he
  // taps slowly and has had time to read the price. What has the same name counts as the same thing, such as the arrow
  // on the next page, and answers at once; only a double click on a price doesn't pay twice.
  bool IsHasty(const PointerEvent& event);

  float dragThreshold_ = 12;  // units of the reference size, from which on a press is a drag
  std::vector<std::shared_ptr<Pointer>> pointers_;
  Ref<SceneObject> selected_;
  std::optional<Tapped> meant_;  // by the taps that go on in one place
  Vec2 tapPosition_{0};
  double tapTime_ = -1;   // of the last one, in seconds
  double meantTime_ = 0;  // of the last one that did what he meant, or hit nothing
};

}  // namespace engine
