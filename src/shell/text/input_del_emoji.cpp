#include "shell/text/input_del_emoji.h"

#include "engine/interface/input_field.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(InputDelEmoji);

InputDelEmoji::InputDelEmoji() {
  AddPatterns(0x10000, 0x10FFFF);  // most emoji
  AddPatterns(0x2702, 0x27B0);     // scissors, hearts, ticks
}

void InputDelEmoji::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("input", input_).Optional("tex", tex_).Optional("tex1", tex1_);
}

void InputDelEmoji::StartUp() {
  if (!input_) input_ = Get<engine::InputField>();
  input_->OnValidate = {this, &InputDelEmoji::MyOnValidateInput};
  input_->OnEndEdit.Add(this, &InputDelEmoji::Ended);
  input_->OnValueChanged.Add(this, &InputDelEmoji::Changed);
}

bool InputDelEmoji::BEmoji(char32_t character) const {
  return std::any_of(patterns_.begin(), patterns_.end(),
                     [&](const Pattern& p) { return character >= p.first && character <= p.last; });
}

void InputDelEmoji::Ended(const std::string& text) {
  if (tex_) tex_->SetText(text);
}
void InputDelEmoji::Changed(const std::string& text) {
  if (tex1_) tex1_->SetText(text);
}

}  // namespace game
