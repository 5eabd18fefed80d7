#include "engine/interface/event_system.h"

#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "engine/interface/graphic.h"
#include "engine/interface/selectable.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/input.h"
#include "engine/platform/log.h"

namespace engine {

CLASS(EventSystem);

struct EventSystem::Pointer {
  PointerEvent event;
  std::vector<Ref<SceneObject>> entered;  // the node it is on and all above
  bool down = false, mayClick = false;
};

namespace {

PerRoot<Ref<EventSystem>> currentSystem;

template <class T>
bool Listens(const SceneObject& node) {
  for (Component* component : node.Components())
    if (component->Running() && dynamic_cast<T*>(component)) return true;
  return false;
}

template <class T>
SceneObject* ListenerAbove(SceneObject* node) {
  while (node && !Listens<T>(*node)) node = node->Parent();
  return node;
}

bool IsNear(const PointerEvent& event, Vec2 place) {
  constexpr float kFingersWidth = 40;  // units
  const Canvas* canvas = event.over ? Canvas::Of(*event.over) : nullptr;
  return glm::distance(event.position, place) < kFingersWidth * (canvas ? canvas->PixelsPerUnit() : 1);
}

bool IsOn(const SceneObject& control, Vec2 place) {
  Graphic* graphic = Canvas::GraphicAt(place);
  return graphic && ListenerAbove<IPointerPress>(&graphic->Node()) == &control;
}

const Selectable* PressedControl(const PointerEvent& event) {
  return event.pressed ? event.pressed->Get<Selectable>() : nullptr;
}

bool IsOnlyForTaps(const PointerEvent& event) {
  const Selectable* control = PressedControl(event);
  return control && control->IgnoresSwipes();
}

template <class T, class... A>
void Send(const Ref<SceneObject>& node, void (T::*call)(A...), std::type_identity_t<A>... arguments) {
  for (size_t i = 0; node && i < node->Components().size(); ++i) {
    Component* component = node->Components()[i];
    T* listener = component->Running() ? dynamic_cast<T*>(component) : nullptr;
    if (!listener) continue;
    try {
      (listener->*call)(arguments...);
    } catch (const std::exception& error) {
      LogException(error, component->ToText() + " pointer event");
    }
  }
}

}  // namespace

EventSystem::EventSystem() = default;
EventSystem::~EventSystem() = default;

void EventSystem::Describe(Fields& f) {
  Component::Describe(f);
  f("DragThreshold", dragThreshold_);
}

EventSystem* EventSystem::Current() { return currentSystem->Get(); }
void EventSystem::SetCurrent(EventSystem* system) { *currentSystem = system; }

void EventSystem::OnEnable() { SetCurrent(this); }

void EventSystem::OnDisable() {
  for (auto& pointer : std::exchange(pointers_, {})) {
    if (pointer->down) Cancel(*pointer);
    Hover(*pointer, nullptr);
  }
  Select(nullptr);
  if (Current() == this) SetCurrent(nullptr);
}

bool EventSystem::IsOverInterface(int finger) const {
  for (auto& pointer : pointers_)
    if (pointer->event.finger == finger) return bool(pointer->event.over);
  return false;
}

void EventSystem::Select(SceneObject* node) {
  if (selected_ == node) return;
  Ref<SceneObject> before = std::exchange(selected_, node);
  Send(before, &ISelection::OnDeselect);
  if (selected_ == node) Send(selected_, &ISelection::OnSelect);
}

void EventSystem::TakePress(int finger) {
  const auto held = std::find_if(pointers_.begin(), pointers_.end(), [&](auto& pointer) {
    return pointer->event.finger == finger && IsOnlyForTaps(pointer->event);
  });
  if (held != pointers_.end()) Cancel(*std::shared_ptr(*held));  // a listener may switch this off, which forgets them
}

void EventSystem::PriceChanged() {
  meant_ = {"", true};  // the old price, which nothing has any more
  tapTime_ = meantTime_ = Time::UnscaledSeconds();
}

void EventSystem::FrameTick() {
  if (Current() != this) return;
  const std::vector<Touch>& touches = Input::Touches();
  for (size_t i = 0; i < touches.size() && Running(); ++i) {
    Touch touch = touches[i];
    bool known =
        std::any_of(pointers_.begin(), pointers_.end(), [&](auto& p) { return p->event.finger == touch.finger; });
    if (touch.phase != TouchPhase::Began && !known) continue;  // it went down before this system worked
    std::shared_ptr<Pointer> held = PointerOf(touch.finger);   // a listener may switch this off, which forgets them
    Pointer& pointer = *held;
    if (touch.phase != TouchPhase::Canceled) Follow(pointer, touch.position);
    if (touch.phase == TouchPhase::Began)
      Press(pointer);
    else
      Drag(pointer);
    if (touch.phase == TouchPhase::Ended) Release(pointer);
    if (touch.phase == TouchPhase::Canceled) Cancel(pointer);
    if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) continue;
    Hover(pointer, nullptr);
    std::erase(pointers_, held);
  }
  if (touches.empty() && Input::HasMouse()) UseMouse();
}

void EventSystem::UseMouse() {
  std::shared_ptr<Pointer> held = PointerOf(PointerEvent::kMouse);
  Pointer& mouse = *held;
  bool moved = Input::MousePosition() != mouse.event.position, pressed = Input::MousePressed(0);
  if (moved || pressed || mouse.down) Follow(mouse, Input::MousePosition());
  if (pressed)
    Press(mouse);
  else if (mouse.down)
    Drag(mouse);
  if (mouse.down && Input::MouseReleased(0)) Release(mouse);
  mouse.event.scroll = Input::Wheel();
  if (mouse.event.scroll == Vec2(0)) return;
  Send(Ref<SceneObject>(ListenerAbove<IPointerScroll>(mouse.event.over.Get())), &IPointerScroll::OnScroll, mouse.event);
}

std::shared_ptr<EventSystem::Pointer> EventSystem::PointerOf(int finger) {
  for (auto& pointer : pointers_)
    if (pointer->event.finger == finger) return pointer;
  pointers_.push_back(std::make_shared<Pointer>());
  pointers_.back()->event.finger = finger;
  return pointers_.back();
}

void EventSystem::Follow(Pointer& pointer, Vec2 position) {
  pointer.event.delta = position - pointer.event.position;
  pointer.event.position = position;
  Graphic* graphic = Canvas::GraphicAt(position);
  Hover(pointer, graphic ? &graphic->Node() : nullptr);
}

void EventSystem::Hover(Pointer& pointer, SceneObject* over) {
  if (pointer.event.over == over && (over || pointer.entered.empty())) return;
  pointer.event.over = over;
  auto above = [&](const Ref<SceneObject>& node) { return node && over && over->IsBelow(*node); };
  // The nearest first. Those that the new node lies below are not left.
  std::vector<Ref<SceneObject>> before = std::exchange(pointer.entered, {});
  for (SceneObject* node = over; node; node = node->Parent()) pointer.entered.push_back(node);
  std::vector<Ref<SceneObject>> now = pointer.entered;
  for (auto& node : before)
    if (!above(node)) Send(node, &IPointerHover::OnPointerExit, pointer.event);
  for (auto& node : now) {
    if (std::find(before.begin(), before.end(), node) == before.end())
      Send(node, &IPointerHover::OnPointerEnter, pointer.event);
  }
}

void EventSystem::Press(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  event.pressPosition = event.position;
  event.delta = Vec2(0);
  event.dragging = event.used = false;
  pointer.down = pointer.mayClick = true;
  SceneObject* over = event.over.Get();
  Canvas* canvas = over ? Canvas::Of(*over) : nullptr;
  event.camera = canvas ? canvas->GetCamera() : nullptr;
  if (selected_ && ListenerAbove<ISelection>(over) != selected_.Get()) Select(nullptr);

  event.dragged = ListenerAbove<IPointerDrag>(over);
  SceneObject* pressed = ListenerAbove<IPointerPress>(over);
  event.pressed = pressed ? pressed : ListenerAbove<IPointerClick>(over);
  Send(event.dragged, &IPointerDrag::OnPotentialDrag, event);
  if (IsHasty(event)) {
    event.pressed = nullptr;
    pointer.mayClick = false;
  }
  event.used = false;
  Send(event.pressed, &IPointerPress::OnPointerDown, event);
}

bool EventSystem::IsHasty(const PointerEvent& event) {
  // Seconds.
  constexpr double kQuick = 0.3;     // from one tap to the next, when he doesn't look what he taps on
  constexpr double kNotices = 0.5;   // until a quick tap means what has appeared
  constexpr double kReadsPrice = 2;  // until a slow one means a price that has appeared
  constexpr double kRest = 0.6;      // from which on a tap doesn't belong to those before
  const Selectable* control = PressedControl(event);
  const bool costs = control && control->Costs();
  if (costs && event.used) return true;  // he only stops a list that glides
  const double now = Time::UnscaledSeconds(), pause = now - std::exchange(tapTime_, now);
  const Vec2 last = std::exchange(tapPosition_, event.position);
  const bool paysThere = costs && IsOn(*event.pressed, last);
  if (pause >= kRest || !(IsNear(event, last) || paysThere)) meant_.reset();
  const Tapped nothing{"", false};
  if (!event.pressed) {
    if (!meant_) meant_ = nothing;
    meantTime_ = now;
    return false;
  }

  const Tapped tapped{event.pressed->Name(), costs};
  if (meant_ == nothing && !paysThere) meant_.reset();  // he had only missed it, or it is free
  const bool isQuick = pause < kQuick;
  const double since = now - meantTime_;
  if (meant_ == tapped) {
    if (costs && since < kQuick) return true;
  } else if (meant_ && costs) {
    if (isQuick || since < kReadsPrice || meant_ == nothing) return true;
  } else if (meant_) {
    if (isQuick && since < kNotices) return true;
  }
  meant_ = tapped;
  meantTime_ = now;
  return false;
}

void EventSystem::Drag(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  if (!pointer.down || !event.dragged || event.delta == Vec2(0)) return;
  if (!event.dragging) {
    Canvas* canvas = Canvas::Of(*event.dragged);
    float threshold = dragThreshold_ * (canvas ? canvas->PixelsPerUnit() : 1);
    if (glm::distance(event.position, event.pressPosition) < threshold) return;
    event.dragging = true;
    meant_.reset();  // it was no tap
    if (event.pressed && event.pressed != event.dragged) {
      pointer.mayClick = false;
      Send(std::exchange(event.pressed, nullptr), &IPointerPress::OnPointerCancel, event);
    }
    Send(event.dragged, &IPointerDrag::OnBeginDrag, event);
  }
  Send(event.dragged, &IPointerDrag::OnDrag, event);
}

void EventSystem::Release(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  if (!IsNear(event, event.pressPosition)) {
    meant_.reset();                                    // it was no tap
    if (IsOnlyForTaps(event)) return Cancel(pointer);  // whoever swipes steers his hero
  }
  pointer.down = false;
  SceneObject* clicked = ListenerAbove<IPointerClick>(event.over.Get());
  bool clicks = pointer.mayClick && clicked && event.pressed == clicked;
  Send(event.pressed, &IPointerPress::OnPointerUp, event);  // which may end the node
  if (clicks) Send(event.pressed, &IPointerClick::OnPointerClick, event);
  if (std::exchange(event.dragging, false)) Send(event.dragged, &IPointerDrag::OnEndDrag, event);
  event.pressed = event.dragged = nullptr;
}

void EventSystem::Cancel(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  pointer.down = false;
  Send(event.pressed, &IPointerPress::OnPointerCancel, event);
  if (std::exchange(event.dragging, false)) Send(event.dragged, &IPointerDrag::OnEndDrag, event);
  event.pressed = event.dragged = nullptr;
}

}  // namespace engine
