#pragma once
#include "engine/interface/input_field.h"

namespace game {

// Tells when the player has finished on the keyboard. The screen that holds it calls OnUpdate each frame.
class SubmitInputField : public engine::InputField {
 public:
  void OnUpdate() {
    if (Keyboard() == engine::KeyboardStatus::Done && OnKeyboardDone) OnKeyboardDone(GetText());
  }
  engine::Delegate<void(const std::string&)> OnKeyboardDone;
};

}  // namespace game
