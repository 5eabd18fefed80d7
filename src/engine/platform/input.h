#pragma once
// What fingers, mouse and keys did since the last frame; it stays the same during a whole frame. Positions are pixels
// of the picture, (0, 0) is its lower left corner.
//
// The host hands every SDL event to Handle; a script or a test says what happens with the functions below it.
// Everything that comes is reported, however fast: a press and its release never fall into the same frame.
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/enum_names.h"
#include "engine/geometry/math.h"

union SDL_Event;

namespace engine {

ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled)

ENUM(Key, None, Escape, Return, KeypadEnter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, Shift,
     Control, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, A, B, C, D, E, F, G, H, I,
     J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Count)

struct Touch {
  int finger = 0;  // the lowest number that was free when it began
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{0};
  float deltaTime = 0;  // seconds since it last changed
};

// One press in the order of typing, with the repeats of a held key: either text or a key that writes none.
struct Typed {
  std::string text;
  Key key = Key::None;
  bool shift = false, control = false;
};

struct Input {
  static const std::vector<Touch>& Touches();  // in the order they began

  // Buttons are 0 left, 1 right, 2 middle. As on a phone, the first finger also moves the pointer and holds button 0.
  static bool MouseHeld(int button);
  static bool MousePressed(int button);  // in this frame
  static bool MouseReleased(int button);
  static Vec2 MousePosition();
  static Vec2 MouseMotion();  // since the last frame
  static Vec2 Wheel();        // notches, up and right are positive
  static bool HasMouse();     // a mouse moved the pointer last, not a finger

  static bool KeyHeld(Key key);
  static bool KeyPressed(Key key);
  static bool KeyReleased(Key key);
  static void UseUp(Key key);  // it did its work in a text: nobody else hears of its release
  static const std::vector<Typed>& Typing();
  static void SetTyping(bool on);                 // phones show their keyboard, desktops the help for Chinese signs
  static void SetTypingPlace(const Rect& caret);  // that help stands beside it; pixels of the picture
  static float DotsPerInch();                     // of the window; a usual number when nobody knows

  static void Handle(const SDL_Event& event);

  static void TouchBegins(int finger, Vec2 position);
  static void TouchMoves(int finger, Vec2 position);
  static void TouchEnds(int finger, Vec2 position);
  static void TouchIsCanceled(int finger);
  static void MouseMoves(Vec2 position);
  static void MouseButton(int button, bool down);
  static void MouseWheel(Vec2 notches);
  static void KeyChanges(Key key, bool down);
  static void Types(std::string_view text);
};

}  // namespace engine
