#pragma once
#include "shell/build_store.h"
#include "system/settings/settings_page.h"

namespace game {

class ScrollViewController;
class SettingsButtonCellData;

// The list of legal documents, opened from the settings.
class LegalTermsState : public SettingsPageState {
 public:
  using SettingsPageState::SettingsPageState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

  std::string CountryCode;  // the player's country gets a row when it is known

 private:
  void HandleButtonPressed(const SettingsButtonCellData& cell);
};

class LegalTermsUIController : public SettingsPageUIController {
 public:
  void Describe(engine::Fields&) override;
  void ReloadScrollView(bool showChildSafe, bool showEPrivacy, const std::string& countryCode,
                        StoreGroup group = BuildStore::Group);

 private:
  engine::Ref<ScrollViewController> ScrollView;
};

}  // namespace game
