#pragma once
// A line, or several, that the player types. Below its node: Label shows the text, Placeholder stands there while it is
// empty, Caret marks the place. A node with a RectMask around the label lets long texts slide.
#include "engine/interface/selectable.h"

namespace engine {

class Text;
struct Typed;

ENUM(KeyboardStatus, None, Visible, Done, Canceled, LostFocus)

class InputField : public Selectable, public IPointerClick {
 public:
  void Describe(Fields&) override;
  void OnEnable() override;
  void OnDisable() override;
  void FrameTick() override;

  const std::string& GetText() const { return text_; }
  void SetText(const std::string& text);  // tells the listeners of changes when it differs
  bool Focused() const { return focused_; }
  void Unfocus();
  KeyboardStatus Keyboard() const { return keyboard_; }

  engine::Event<const std::string&> OnValueChanged, OnEndEdit;
  // Asked for every sign before it comes in, with the text so far and the byte where it goes: the sign to take, 0 for
  // none.
  Delegate<char32_t(const std::string&, size_t, char32_t)> OnValidate;

  void OnSelect() override;
  void OnDeselect() override;
  void OnPointerClick(PointerEvent& event) override;

 protected:
  bool NeedsTicks() const override { return focused_; }

 private:
  void Insert(std::string_view text);
  void Press(const Typed& typed);
  void Erase(size_t from, size_t to);
  size_t Before(size_t at) const;  // the neighbouring character's byte
  size_t After(size_t at) const;
  void Finish(KeyboardStatus status);
  void Show();
  void ShowCaret();

  std::string text_;
  std::string before_;      // the text before editing; Escape brings it back
  int mostCharacters_ = 0;  // 0: as many as they like
  bool severalLines_ = false;
  Ref<Text> shown_;  // the Label
  Ref<SceneObject> placeholder_, caretNode_;
  size_t caret_ = 0;  // byte
  float blink_ = 0, slide_ = 0;
  bool focused_ = false;
  KeyboardStatus keyboard_ = KeyboardStatus::None;
};

}  // namespace engine
