#pragma once
// Base of all controls: it knows whether it can be used, and shows its state. Below its node it looks for three names:
//   Face    holds the label; it moves down with the press and springs back
//   Label   takes one colour while the control is switched off
//   Icon    fades then
#include "engine/interface/event_system.h"
#include "engine/interface/graphic.h"

namespace engine {

class Sprite;

ENUM(ControlState, Normal, Highlighted, Pressed, Disabled)

class Selectable : public Component, public IPointerHover, public IPointerPress, public ISelection {
 public:
  Selectable();
  void Describe(Fields&) override;
  void StartUp() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChange() override { ShowState(false); }
  void FrameTick() override;  // only while its look changes or it needs ticks

  bool Interactable() const { return interactable_; }  // its own switch
  void SetInteractable(bool interactable);
  bool CanBeUsed() const;  // with the groups above
  virtual bool Costs() const { return costs_; }
  bool IgnoresSwipes() const { return ignoresSwipes_ || Costs(); }
  bool Pressed() const { return pressed_; }
  bool Hovered() const { return hovered_; }
  void Select();
  bool Selected() const;
  void ClearState();  // neither pressed nor hovered, and looks so at once

  virtual ControlState State() const;
  virtual void ShowState(bool atOnce);

  void OnPointerEnter(PointerEvent&) override;
  void OnPointerExit(PointerEvent&) override;
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;
  void OnPointerCancel(PointerEvent&) override;

  static void RefreshBelow(const SceneObject& node);  // a group above them changed

 protected:
  Graphic* Target() const;  // what shows the state: the graphic of its own node without another
  Graphic* Label() const { return label_.Get(); }
  virtual bool NeedsTicks() const { return false; }

 private:
  void Look(float press);
  bool interactable_ = true;
  bool costs_ = false;          // a tap pays, uses up a free turn or begins a video: none may do so by accident
  bool ignoresSwipes_ = false;  // it may come up under a finger that still steers the hero
  Ref<Graphic> target_, label_, icon_;
  Ref<UiRect> face_;
  Ref<Sprite> pressedSprite_, disabledSprite_;
  Color highlightedTint_ = kWhite, pressedTint_, disabledTint_ = kWhite, disabledLabel_;
  Vec2 pressMove_{0, -9};

  bool pressed_ = false, hovered_ = false, moving_ = false;
  float look_ = 0;   // 0 at rest, 1 pressed
  float from_ = 0;   // look_ when the current change began
  float since_ = 0;  // seconds since then
  Vec2 faceOffset_{0};
};

}  // namespace engine
