/*
 * Builds a tabbed panel at run time from the DebugMarks of the listed objects, with controls that
 * are pooled by kind. Opening or closing the panel remakes the row of tabs; OpenSubGUIDebug then
 * fills the content area for one object by storing its marks and taking a control for each. For
 * check boxes, sliders and labels, the position in the pool equals the index of the mark, and the
 * callbacks and FrameTick rely on it. That is why ClearContent has to empty the pools before a new
 * page takes anything.
 */
#include "system/debug/debug_settings.h"

#include "engine/interface/button.h"
#include "engine/interface/slider.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace game {

using engine::SceneObject;

CLASS(DebugSettings).MustBind().Call("OpenGUIDebug", &DebugSettings::OpenGUIDebug);

namespace {

void SetCaption(SceneObject& control, std::string text) { control.GetBelow<engine::Text>()->SetText(std::move(text)); }

// A pooled button still carries the handler of its former use. Without the clearing, one click
// would run that action as well as the new one.
void OnlyOnClick(SceneObject& control, engine::Delegate<void()> clicked) {
  engine::Event<>& onClick = control.Get<engine::Button>()->OnClick;
  onClick.Clear();
  onClick.Add(std::move(clicked));
}

}  // namespace

SceneObject& DebugSettings::Slots::Take(const std::string& name) {
  // The pool grows only when all of its controls are in use. After a page with five buttons, a
  // page with three switches on made[0] to made[2] and leaves the other two off.
  if (used == made.size()) made.push_back(engine::Instantiate(*Template, Parent.Get()));
  SceneObject& control = *made[used++];
  control.SetName(name);
  control.SetLastSibling();  // check boxes and buttons share a parent
  control.SetActive(true);
  return control;
}

void DebugSettings::Slots::Clear() {
  while (used > 0) made[--used]->SetActive(false);
}

void DebugSettings::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TabButtons", TabButtons)("ContentButtons", ContentButtons)("ToggleButtons", ToggleButtons);
  f("ContentSliders", ContentSliders)("LabelButtons", LabelButtons)("ContentArea", ContentArea);
}

void DebugSettings::ClearContent() {
  for (Slots* slots : {&ContentButtons, &ToggleButtons, &ContentSliders, &LabelButtons}) slots->Clear();
  // With no object selected, FrameTick and CallSliderMethod return early, so neither uses marks_
  // while the page is empty.
  SelectedObject = {};
  ContentArea->SetActive(false);
}

void DebugSettings::CloseGUIDebug() {
  TabButtons.Clear();
  ClearContent();
  AddButton(TabButtons, "GUI", {this, &DebugSettings::OpenGUIDebug});
}

void DebugSettings::OpenGUIDebug() {
  TabButtons.Clear();
  ClearContent();
  // Empty references go before the tabs are made, since each tab is built from its object and its
  // callback holds an index into this list.
  std::erase_if(DebuggableObjects, [](const engine::AnyRef& object) { return !object; });
  for (size_t i = 0; i < DebuggableObjects.size(); ++i)
    AddButton(TabButtons, DebugMarks::Of(*DebuggableObjects[i].Get()).TabName,
              {this, [this, i] { OpenSubGUIDebug(i); }});
  AddButton(TabButtons, "Close", {this, &DebugSettings::CloseGUIDebug});
  OpenSubGUIDebug(0);
}

void DebugSettings::OpenSubGUIDebug(size_t index) {
  ClearContent();
  // The object may have gone since its tab was made, and an empty list has no index 0. In both
  // cases the page stays cleared.
  if (index >= DebuggableObjects.size() || !DebuggableObjects[index]) return;
  SelectedObject = DebuggableObjects[index];
  engine::Object* object = SelectedObject.Get();
  marks_ = DebugMarks::Of(*object);
  ContentArea->SetActive(true);
  for (size_t id = 0; id < marks_.CheckBoxes.size(); ++id) AddToggleButton(id);
  for (size_t id = 0; id < marks_.Sliders.size(); ++id) AddSlider(id);
  for (size_t id = 0; id < marks_.Labels.size(); ++id) LabelButtons.Take("Value");
  // The lambda keeps its own copy of the call, because marks_ is replaced when another page opens.
  for (const auto& method : marks_.Buttons)
    AddButton(ContentButtons, method.caption, {object, [object, call = method.call] { call(*object); }});
  // These may change members after the controls were filled. The tick that follows shows the
  // result at once and gives the labels, taken above without text, their first one.
  for (const auto& method : marks_.InitMethods) method.call(*object);
  FrameTick();
}

void DebugSettings::AddButton(Slots& slots, const std::string& caption, engine::Delegate<void()> clicked) {
  SceneObject& button = slots.Take(caption);
  SetCaption(button, caption);
  OnlyOnClick(button, std::move(clicked));
}

void DebugSettings::AddToggleButton(size_t id) {
  const DebugMarks::Field& field = marks_.CheckBoxes[id];
  engine::Object* object = SelectedObject.Get();
  SceneObject& control = ToggleButtons.Take(field.name);
  SetCaption(control, field.caption);
  auto& toggle = *control.GetBelow<engine::Toggle>();
  // The old listener goes first, so that SetIsOn can't reach the setter of the member that used
  // this control before.
  toggle.OnValueChanged.Clear();
  toggle.SetIsOn(field.get(*object).Or(false));
  toggle.OnValueChanged.Add(object, [object, set = field.set](bool on) { set(*object, on); });
}

void DebugSettings::AddSlider(size_t id) {
  const DebugMarks::Field& field = marks_.Sliders[id];
  const engine::Value current = field.get(*SelectedObject.Get());
  // Or gives its argument when the value has another type. An int 7 isn't a float, so the fallback
  // counts: the inner Or finds 7 and it becomes 7.0f.
  const float value = current.Or(float(current.Or(0)));
  SceneObject& control = ContentSliders.Take(field.name);
  auto& slider = *control.GetBelow<engine::Slider>();
  // No listener is attached until mode, range and value are in place, so preparing a reused slider
  // can't write into an object.
  slider.OnValueChanged.Clear();
  slider.SetWholeNumbers(current.As<int>() != nullptr);
  slider.SetRange(field.range.StartF, field.range.EndF);
  slider.SetValue(value);
  slider.Get<engine::UiRect>()->SetSize(engine::Axis::Horizontal, field.range.Size);
  slider.OnValueChanged.Add(this, [this, id](float moved) { CallSliderMethod(id, moved); });
  OnlyOnClick(*control.Find("btn_left"), {this, [this, id] { CallSliderMethodButtons(id, false); }});
  OnlyOnClick(*control.Find("btn_right"), {this, [this, id] { CallSliderMethodButtons(id, true); }});
  UpdateSliderText(id, value);
}

void DebugSettings::CallSliderMethod(size_t id, float value) {
  if (!SelectedObject) return;
  marks_.Sliders.at(id).set(*SelectedObject.Get(), value);
  UpdateSliderText(id, value);
}

void DebugSettings::CallSliderMethodButtons(size_t id, bool increase) {
  auto& slider = *ContentSliders.made[id]->GetBelow<engine::Slider>();
  // An arrow moves by 1 whatever the range, and a step down from exactly 0 is skipped. Only the
  // slider is set here; the member is written by the listener from AddSlider.
  if (increase || slider.Value() != 0) slider.SetValue(slider.Value() + (increase ? 1.0f : -1.0f));
}

void DebugSettings::UpdateSliderText(size_t id, float value) {
  // The short form is made from the field's name, not its caption: GoalAmount at 25 reads "GA:
  // 25.00".
  SetCaption(*ContentSliders.made[id]->Find("txt_slider"),
             engine::Format("{0}: {1:0.00}", Capitals(marks_.Sliders[id].name), value));
}

void DebugSettings::FrameTick() {
  engine::Object* object = SelectedObject.Get();
  if (!object) return;
  for (size_t id = 0; id < marks_.Labels.size(); ++id) {
    const DebugMarks::Label& label = marks_.Labels[id];
    const engine::Value value = label.get(*object);
    SetCaption(*LabelButtons.made[id], (label.name ? *label.name + " " : "") + (value ? value.ToText() : "null"));
  }
  for (size_t id = 0; id < marks_.CheckBoxes.size(); ++id)
    ToggleButtons.made[id]->GetBelow<engine::Toggle>()->SetIsOn(marks_.CheckBoxes[id].get(*object).Or(false));
}

std::string DebugSettings::Capitals(std::string_view text) {
  std::string capitals;
  // Only the letters A to Z count, so DbgHitTime gives "DHT" and a name without capitals gives an
  // empty text.
  for (char sign : text)
    if (sign >= 'A' && sign <= 'Z') capitals += sign;
  return capitals;
}

}  // namespace game
