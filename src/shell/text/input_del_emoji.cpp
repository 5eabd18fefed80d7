#include "shell/text/input_del_emoji.h"

#include <algorithm>

#include "engine/interface/input_field.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/unicode.h"

namespace game {

CLASS(InputDelEmoji);

InputDelEmoji::InputDelEmoji() {
  AddPatterns("[\\x{10000}-\\x{10FFFF}]");  // most emoji
  AddPatterns("[\\x{2702}-\\x{27B0}]");     // scissors, hearts, ticks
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

char32_t InputDelEmoji::MyOnValidateInput(const std::string&, size_t, char32_t added) {
  std::string text;
  engine::AppendCharacter(text, added);
  return BEmoji(text) ? 0 : added;
}

bool InputDelEmoji::BEmoji(std::string_view text) const {
  return std::ranges::any_of(patterns, [text](const RemotePattern& pattern) { return pattern.Matches(text); });
}

void InputDelEmoji::Ended(const std::string& text) {
  if (tex_) tex_->SetText(text);
}
void InputDelEmoji::Changed(const std::string& text) {
  if (tex1_) tex1_->SetText(text);
}

}  // namespace game
