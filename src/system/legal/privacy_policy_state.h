#pragma once
#include "system/settings/settings_page.h"

namespace game {

// A page on what the game does with personal data, with a link to its certificate.
class PrivacyPolicyState : public SettingsPageState {
 public:
  using SettingsPageState::SettingsPageState;
};

class PrivacyPolicyUIController : public SettingsPageUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

 private:
  engine::Ref<GameActionButton> SealButton;
};

}  // namespace game
