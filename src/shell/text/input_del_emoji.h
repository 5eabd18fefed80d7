#pragma once
#include "engine/objects/component.h"
#include "foundation/util/remote_pattern.h"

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

  void AddPatterns(std::string pattern) { patterns.emplace_back(std::move(pattern)); }  // of a sign that is refused
  void ClearPatterns() { patterns.clear(); }
  bool BEmoji(std::string_view text) const;

 private:
  char32_t MyOnValidateInput(const std::string&, size_t, char32_t added);
  void Ended(const std::string& text);
  void Changed(const std::string& text);

  std::vector<RemotePattern> patterns;
  engine::Ref<engine::InputField> input_;
  engine::Ref<engine::Text> tex_;   // set after editing
  engine::Ref<engine::Text> tex1_;  // set on every change
};

}  // namespace game
