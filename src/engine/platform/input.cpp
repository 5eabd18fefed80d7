#include "engine/platform/input.h"

#include <SDL2/SDL.h>

#include <array>
#include <deque>

#include "engine/drawing/screen.h"
#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"

namespace engine {

namespace {

// What a frame shows of a key or mouse button.
struct PressState {
  bool held = false, pressed = false, released = false;

  void Show(bool down) {
    pressed = down && !held;
    released = !down && held;
    held = down;
  }
};

struct TouchChange {
  int finger;
  TouchPhase phase;
  Vec2 position;
};

struct MouseChange {
  Vec2 position;
  int button = -1;  // none: it only moved
  bool down = false;
};

struct KeyChange {
  Key key;
  bool down;
};

struct InputState {
  std::vector<Touch> touches;
  std::vector<float> unchanged;  // seconds, for each touch
  std::vector<TouchChange> changes, waiting;
  std::vector<int64_t> devices;  // the device's id of each finger number, -1 when it is free
  int leader = -1;               // the finger that moves the pointer
  std::deque<MouseChange> mouseChanges;
  std::deque<KeyChange> keyChanges;
  Vec2 mouse{0}, lastMouse{0}, nextMouse{0}, wheel{0}, nextWheel{0};
  std::array<PressState, 3> buttons;
  std::array<PressState, size_t(Key::Count)> keys;
  std::array<bool, size_t(Key::Count)> keysDown{};  // at this moment, which may not show yet
  std::array<bool, size_t(Key::Count)> usedUp{};    // since they were pressed
  std::vector<Typed> typing, nextTyping;
  float dotsPerInch = -1;
  bool hasMouse = false;

  InputState() {
    World::Instance().AddStep(World::Step::Begin, [this] { NextFrame(); });
  }

  void NextFrame() {
    NextTouches();
    NextMouse();
    FollowFinger();
    NextKeys();
    wheel = std::exchange(nextWheel, Vec2(0));
    typing.clear();
    typing.swap(nextTyping);
  }

  // A press or release ends the frame's changes, so that it is seen where it happened.
  void NextMouse() {
    lastMouse = mouse;
    for (PressState& button : buttons) button.Show(button.held);
    while (!mouseChanges.empty()) {
      const MouseChange change = mouseChanges.front();
      mouseChanges.pop_front();
      mouse = change.position;
      if (change.button < 0) continue;
      return buttons.at(size_t(change.button)).Show(change.down);
    }
  }

  // One press a frame: who presses two arrows at once wants both moves.
  void NextKeys() {
    for (PressState& key : keys) key.Show(key.held);
    while (!keyChanges.empty()) {
      const KeyChange change = keyChanges.front();
      PressState& key = keys[size_t(change.key)];
      if (key.released) return;  // and pressed again
      keyChanges.pop_front();
      key.Show(change.down);
      if (change.down) return;
    }
  }

  void NextTouches() {
    size_t kept = 0;
    for (size_t i = 0; i < touches.size(); ++i) {
      if (touches[i].phase == TouchPhase::Ended || touches[i].phase == TouchPhase::Canceled) continue;
      touches[kept] = touches[i];
      unchanged[kept] = unchanged[i] + Time::UnscaledDelta();
      touches[kept++].phase = TouchPhase::Stationary;
    }
    touches.resize(kept);
    unchanged.resize(kept);

    waiting.clear();
    for (const TouchChange& change : changes)
      if (!Apply(change)) waiting.push_back(change);
    changes.swap(waiting);
  }

  // False when the finger can't show this in the same frame as what it did before.
  bool Apply(const TouchChange& change) {
    for (const TouchChange& earlier : waiting)
      if (earlier.finger == change.finger) return false;
    size_t i = 0;
    while (i < touches.size() && touches[i].finger != change.finger) ++i;
    bool begins = change.phase == TouchPhase::Began;
    if (i == touches.size()) {
      if (!begins) return true;  // it never began
      touches.push_back({change.finger, TouchPhase::Began, change.position, 0});
      unchanged.push_back(0);
      return true;
    }
    Touch& touch = touches[i];
    if (touch.phase != TouchPhase::Stationary && touch.phase != TouchPhase::Moved) return false;
    touch.phase = begins ? TouchPhase::Canceled : change.phase;  // its end was lost
    if (!begins && change.phase != TouchPhase::Canceled) touch.position = change.position;
    if (unchanged[i] > 0) touch.deltaTime = std::exchange(unchanged[i], 0.0f);
    return !begins;
  }

  void FollowFinger() {
    if (!touches.empty() && touches[0].phase == TouchPhase::Began) leader = touches[0].finger;
    for (const Touch& touch : touches) {
      if (touch.finger != leader) continue;
      mouse = nextMouse = touch.position;
      hasMouse = false;
      if (touch.phase == TouchPhase::Began) {
        lastMouse = mouse;
        buttons[0].Show(true);
      } else if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) {
        buttons[0].Show(false);
        leader = -1;
      }
    }
  }
};
PerRoot<InputState> inputs;

Key KeyOf(SDL_Keycode code) {
  auto from = [code](SDL_Keycode first, Key key) { return Key(int(key) + int(code - first)); };
  if (code >= SDLK_a && code <= SDLK_z) return from(SDLK_a, Key::A);
  if (code >= SDLK_0 && code <= SDLK_9) return from(SDLK_0, Key::Digit0);
  if (code >= SDLK_F1 && code <= SDLK_F12) return from(SDLK_F1, Key::F1);
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_RETURN:
      return Key::Return;
    case SDLK_KP_ENTER:
      return Key::KeypadEnter;
    case SDLK_SPACE:
      return Key::Space;
    case SDLK_TAB:
      return Key::Tab;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
      return Key::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
      return Key::Control;
    default:
      return Key::None;
  }
}

Vec2 WindowSize(uint32_t window) {
  int width = 0, height = 0;
  if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &width, &height);
  return Vec2(float(width), float(height));
}

int FingerOf(int64_t device, bool begins) {
  auto& devices = inputs->devices;
  auto found = std::find(devices.begin(), devices.end(), device);
  if (found == devices.end() && begins) {
    found = std::find(devices.begin(), devices.end(), -1);
    if (found == devices.end()) found = devices.insert(devices.end(), -1);
    *found = device;
  }
  return found == devices.end() ? -1 : int(found - devices.begin());
}

void HandleFinger(const SDL_TouchFingerEvent& event) {
  int finger = FingerOf(event.fingerId, event.type == SDL_FINGERDOWN);
  if (finger < 0) return;
  Vec2 position = Screen::Instance().ToPicture(Vec2(event.x, event.y) * WindowSize(event.windowID));
  if (event.type == SDL_FINGERDOWN) return Input::TouchBegins(finger, position);
  if (event.type == SDL_FINGERMOTION) return Input::TouchMoves(finger, position);
  inputs->devices[size_t(finger)] = -1;
  Input::TouchEnds(finger, position);
}

void HandleMouse(const SDL_Event& event) {
  if (event.type == SDL_MOUSEMOTION) {
    if (event.motion.which != SDL_TOUCH_MOUSEID) {
      Input::MouseMoves(Screen::Instance().ToPicture(Vec2(float(event.motion.x), float(event.motion.y))));
    }
    return;
  }
  if (event.button.which == SDL_TOUCH_MOUSEID) return;
  int button = event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
  if (event.button.button > SDL_BUTTON_RIGHT) return;
  Input::MouseMoves(Screen::Instance().ToPicture(Vec2(float(event.button.x), float(event.button.y))));
  Input::MouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
}

}  // namespace

const std::vector<Touch>& Input::Touches() { return inputs->touches; }
bool Input::MouseHeld(int button) { return inputs->buttons.at(size_t(button)).held; }
bool Input::MousePressed(int button) { return inputs->buttons.at(size_t(button)).pressed; }
bool Input::MouseReleased(int button) { return inputs->buttons.at(size_t(button)).released; }
Vec2 Input::MousePosition() { return inputs->mouse; }
Vec2 Input::MouseMotion() { return inputs->mouse - inputs->lastMouse; }
Vec2 Input::Wheel() { return inputs->wheel; }
bool Input::HasMouse() { return inputs->hasMouse; }
bool Input::KeyHeld(Key key) { return inputs->keys.at(size_t(key)).held; }
bool Input::KeyPressed(Key key) { return inputs->keys.at(size_t(key)).pressed; }
bool Input::KeyReleased(Key key) { return inputs->keys.at(size_t(key)).released && !inputs->usedUp.at(size_t(key)); }
void Input::UseUp(Key key) { inputs->usedUp.at(size_t(key)) = true; }
const std::vector<Typed>& Input::Typing() { return inputs->typing; }

void Input::SetTyping(bool on) {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  if (on)
    SDL_StartTextInput();
  else
    SDL_StopTextInput();
}

void Input::SetTypingPlace(const Rect& caret) {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  const Vec2 upperLeft = Screen::Instance().ToWindow({caret.x, caret.y + caret.height});
  const Vec2 lowerRight = Screen::Instance().ToWindow({caret.x + caret.width, caret.y});
  const Vec2i corner(upperLeft), size(lowerRight - upperLeft);
  const SDL_Rect place{corner.x, corner.y, size.x, size.y};
  SDL_SetTextInputRect(&place);
}

float Input::DotsPerInch() {
  constexpr float kUsual = 96;  // of a desktop whose display doesn't say, such as a virtual machine's
  // A desktop is scaled so that about as many of its points make an inch. What SDL tells of it counts points or pixels,
  // depending on its version.
  const float scale = Screen::Instance().PixelsPerPoint().y;
  if (scale > 1) return kUsual * scale;
  if (inputs->dotsPerInch < 0) {
    float dots = 0;
    bool known = SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 && dots > 0;
    inputs->dotsPerInch = known ? dots : kUsual;
  }
  return inputs->dotsPerInch;
}

void Input::Handle(const SDL_Event& event) {
  switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return HandleFinger(event.tfinger);
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return HandleMouse(event);
    case SDL_MOUSEWHEEL:
      return MouseWheel({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return KeyChanges(KeyOf(event.key.keysym.sym), event.type == SDL_KEYDOWN);
    case SDL_TEXTINPUT:
      return Types(event.text.text);
    default:
      return;
  }
}

void Input::TouchBegins(int finger, Vec2 position) { inputs->changes.push_back({finger, TouchPhase::Began, position}); }
void Input::TouchMoves(int finger, Vec2 position) { inputs->changes.push_back({finger, TouchPhase::Moved, position}); }
void Input::TouchEnds(int finger, Vec2 position) { inputs->changes.push_back({finger, TouchPhase::Ended, position}); }
void Input::TouchIsCanceled(int finger) { inputs->changes.push_back({finger, TouchPhase::Canceled, Vec2(0)}); }

void Input::MouseMoves(Vec2 position) {
  inputs->nextMouse = position;
  inputs->mouseChanges.push_back({position});
  inputs->hasMouse = true;
}
void Input::MouseButton(int button, bool down) { inputs->mouseChanges.push_back({inputs->nextMouse, button, down}); }
void Input::MouseWheel(Vec2 notches) { inputs->nextWheel += notches; }

void Input::KeyChanges(Key key, bool down) {
  if (key == Key::None) return;
  auto& keysDown = inputs->keysDown;
  bool shift = keysDown[size_t(Key::Shift)], control = keysDown[size_t(Key::Control)];
  bool writes = !control && (key == Key::Space || (key >= Key::Digit0 && key <= Key::Z));  // comes as text
  if (down && !writes) inputs->nextTyping.push_back({{}, key, shift, control});
  if (std::exchange(keysDown.at(size_t(key)), down) == down) return;  // it repeats
  if (down) inputs->usedUp[size_t(key)] = false;
  inputs->keyChanges.push_back({key, down});
}
void Input::Types(std::string_view text) { inputs->nextTyping.push_back({std::string(text), Key::None, false, false}); }

}  // namespace engine
