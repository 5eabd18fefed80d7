#include "engine/interface/input_field.h"

#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/platform/input.h"
#include "engine/platform/system.h"
#include "engine/text/unicode.h"

namespace engine {

CLASS(InputField);

void InputField::Describe(Fields& f) {
  Selectable::Describe(f);
  f("Text", text_)("MostCharacters", mostCharacters_)("SeveralLines", severalLines_);
  f("Placeholder", placeholder_)("Caret", caretNode_);
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  shown_ = dynamic_cast<Text*>(Label());
  if (shown_) {
    shown_->SetMarkup(false);
    shown_->SetWrap(severalLines_);
  }
  Show();
}
void InputField::OnDisable() {
  Finish(KeyboardStatus::LostFocus);
  Selectable::OnDisable();
}

void InputField::SetText(const std::string& text) {
  if (text == text_) return;
  text_ = text;
  caret_ = std::min(caret_, text_.size());
  if (!focused_) caret_ = text_.size();
  Show();
  OnValueChanged(text_);
}

void InputField::Unfocus() {
  EventSystem* system = EventSystem::Current();
  if (system && system->Selected() == &Node()) system->Select(nullptr);
}

// --- editing ---

void InputField::OnSelect() {
  if (!CanBeUsed() || std::exchange(focused_, true)) return;
  before_ = text_;
  caret_ = text_.size();
  keyboard_ = KeyboardStatus::Visible;
  Input::SetTyping(true);
  Show();
  ShowState(false);
}
void InputField::OnDeselect() { Finish(KeyboardStatus::LostFocus); }

void InputField::Finish(KeyboardStatus status) {
  if (!std::exchange(focused_, false)) return;
  keyboard_ = status;
  Input::SetTyping(false);
  if (status == KeyboardStatus::Canceled) SetText(before_);
  Show();
  Unfocus();
  OnEndEdit(text_);
}

void InputField::OnPointerClick(PointerEvent& event) {
  if (!focused_ || !shown_) return;
  std::optional<Vec2> point = ScreenToLocal(shown_->Node(), event.position, event.camera.Get());
  if (!point) return;
  const TextLayout& layout = shown_->LaidOut();
  Vec2 at = *point - shown_->UpperLeft();
  caret_ = text_.size();
  float nearest = std::numeric_limits<float>::max();
  for (const TextLayout::Sign& sign : layout.Signs()) {
    Rect box = layout.BoxOf(sign);
    float away = std::abs(at.x - box.x) + 10 * std::max({0.0f, box.y - at.y, at.y - box.y - box.height});
    if (away < nearest) {
      nearest = away;
      caret_ = sign.at;
    }
  }
  Rect end = layout.EndBox();
  if (std::abs(at.x - end.x) + 10 * std::max({0.0f, end.y - at.y, at.y - end.y - end.height}) < nearest)
    caret_ = text_.size();
  ShowCaret();
}

void InputField::FrameTick() {
  Selectable::FrameTick();
  if (!focused_) return;
  for (const Typed& typed : Input::Typing()) {
    if (typed.key == Key::None)
      Insert(typed.text);
    else
      Press(typed);
    if (!focused_) return;
  }
  constexpr float kBlinkSeconds = 1;
  blink_ = std::fmod(blink_ + Time::UnscaledDelta(), kBlinkSeconds);
  if (caretNode_) caretNode_->SetActive(blink_ < kBlinkSeconds / 2);
}

void InputField::Insert(std::string_view text) {
  std::string changed = text_;
  size_t caret = caret_;
  for (size_t at = 0; at < text.size();) {
    char32_t sign = NextCharacter(text, at);
    if (sign < 0x20 && !(sign == '\n' && severalLines_)) continue;
    if (mostCharacters_ > 0 && int(Characters(changed).size()) >= mostCharacters_) break;
    if (OnValidate) sign = OnValidate(changed, caret, sign);
    if (sign == 0) continue;
    std::string one;
    AppendCharacter(one, sign);
    changed.insert(caret, one);
    caret += one.size();
  }
  if (changed == text_) return;
  text_ = std::move(changed);
  caret_ = caret;
  Show();
  OnValueChanged(text_);
}

void InputField::Press(const Typed& typed) {
  if (typed.control && typed.key == Key::V) return Insert(System::Clipboard());
  switch (typed.key) {
    case Key::Return:
    case Key::KeypadEnter:
      if (severalLines_)
        Insert("\n");
      else
        Finish(KeyboardStatus::Done);
      return;
    case Key::Escape:
      Input::UseUp(Key::Escape);  // it leaves the field, not the page
      return Finish(KeyboardStatus::Canceled);
    case Key::Backspace:
      return Erase(Before(caret_), caret_);
    case Key::Delete:
      return Erase(caret_, After(caret_));
    case Key::Left:
      caret_ = Before(caret_);
      break;
    case Key::Right:
      caret_ = After(caret_);
      break;
    case Key::Home:
      caret_ = 0;
      break;
    case Key::End:
      caret_ = text_.size();
      break;
    default:
      return;
  }
  ShowCaret();
}

size_t InputField::Before(size_t at) const {
  if (at == 0) return 0;
  do --at;
  while (at > 0 && (static_cast<unsigned char>(text_[at]) & 0xc0) == 0x80);
  return at;
}
size_t InputField::After(size_t at) const {
  if (at < text_.size()) NextCharacter(text_, at);
  return at;
}

void InputField::Erase(size_t from, size_t to) {
  if (from == to) return;
  text_.erase(from, to - from);
  caret_ = from;
  Show();
  OnValueChanged(text_);
}

// --- the look ---

void InputField::Show() {
  if (shown_) shown_->SetText(text_);
  if (placeholder_) placeholder_->SetActive(text_.empty());
  ShowCaret();
}

void InputField::ShowCaret() {
  blink_ = 0;
  if (caretNode_) caretNode_->SetActive(focused_);
  if (!shown_) return;
  Vec2 corner = shown_->UpperLeft();
  Rect end = shown_->LaidOut().EndBox();
  Rect box = shown_->BoxAt(caret_).value_or(Rect{end.x + corner.x, end.y + corner.y, 0, end.height});
  if (!severalLines_) {  // a line that is too long slides until the caret can be seen
    UiRect& area = shown_->Area();
    float x = box.x - corner.x, slide = focused_ ? std::min(std::clamp(slide_, -x, area.Size().x - x), 0.0f) : 0;
    area.SetAnchoredPosition(area.AnchoredPosition() + Vec2(slide - slide_, 0));
    slide_ = slide;
  }
  if (caretNode_) caretNode_->SetPosition(shown_->Node().PointToWorld({box.x, box.y + box.height / 2, 0}));
  if (!focused_) return;
  const Camera* camera = Canvas::Of(Node())->GetCamera();
  const auto toScreen = [&](Vec3 point) { return WorldToScreen(shown_->Node().PointToWorld(point), camera); };
  const Vec2 low = toScreen({box.x, box.y, 0}), size = toScreen({box.x + box.width, box.y + box.height, 0}) - low;
  Input::SetTypingPlace({low.x, low.y, size.x, size.y});
}

}  // namespace engine
