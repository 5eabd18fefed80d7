#pragma once
#include "shell/build_store.h"
#include "system/settings/settings_cells.h"
#include "system/settings/settings_page.h"

namespace game {

class ScrollViewController;

// What decides the rows of the settings, and their values. This edition has no games service, no push messages and no
// age gate, so their flags stay false.
struct SettingsData {
  bool CanRestoreWithGameCenter = false, IsSignedIntoGameCenter = false, GameCenterAvailable = false;
  bool IsMusicActive = false, IsSfxActive = false, ReminderSoundActive = false;
  bool PushNotificationsAvailable = false, SubscribedToPushNotifications = false;
  bool AgeGatePassed = false, IsGdprConsentRequired = false, AreInterestBasedAdsDisabled = false;
  bool ShowHowToPlay = false, ShowRewardProbabilities = false, ShowEnterCoupon = false;
  Quality quality{};
};

class SettingsUIController : public SettingsPageUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  void ReloadScrollView(const SettingsData& data, StoreGroup group = BuildStore::Group);
  void UpdateCell(SettingsCellType type, const SettingsData& data);  // nothing for a row that isn't listed
  void PlayExitSequence();
  void ExitDialog();  // the sequence calls it at the end of "CLOSE"

 private:
  template <class Cell, class... A>
  void AddCellData(A&&... arguments);

  engine::Ref<sequencing::PloverSequence> DialogSequence;
  engine::Ref<ScrollViewController> ScrollView;
  engine::Ref<engine::SceneObject> DebugStrip;  // its template
  std::map<SettingsCellType, engine::Ref<SettingsCellData>> CellDatas;
};

}  // namespace game
