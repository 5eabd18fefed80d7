#pragma once
#include "engine/objects/component.h"

namespace game {

// Gives all texts of the toggle beside it one colour while it is on, and another while it is off.
class ToggleColor : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetToggleTextColor(bool isOn);

  engine::Color SelectColor = engine::kWhite;
  engine::Color HideColor = engine::kWhite;
};

}  // namespace game
