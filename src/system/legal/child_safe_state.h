#pragma once
#include "system/settings/settings_page.h"

namespace game {

// A page for parents, with a link to its certificate.
class ChildSafeState : public SettingsPageState {
 public:
  using SettingsPageState::SettingsPageState;
};

class ChildSafeUIController : public SettingsPageUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> PrivoSealButton;
};

}  // namespace game
