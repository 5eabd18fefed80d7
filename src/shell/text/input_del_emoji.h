#pragma once
#include "engine/objects/component.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace game {

// Keeps emoji and other pictures out of the text input on its node, and shows what is typed in two labels.
class InputDelEmoji : public engine::Component {
 public:
  InputDelEmoji();
  void Describe(engine::Fields&) override;
  void StartUp() override;

  void AddPatterns(char32_t first, char32_t last) { patterns_.push_back({first, last}); }  // refused signs
  void ClearPatterns() { patterns_.clear(); }
  bool BEmoji(char32_t character) const;

 private:
  char32_t MyOnValidateInput(const std::string&, size_t, char32_t added) { return BEmoji(added) ? 0 : added; }
  void Ended(const std::string& text);
  void Changed(const std::string& text);

  struct Pattern {
    char32_t first, last;
  };
  std::vector<Pattern> patterns_;
  engine::Ref<engine::InputField> input_;
  engine::Ref<engine::Text> tex_;   // set after editing
  engine::Ref<engine::Text> tex1_;  // set on every change
};

}  // namespace game
