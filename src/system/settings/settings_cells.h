/*
 * Data and widgets form two parallel families. A data object names the widget class that fits it
 * and is then handed to that widget's UpdateCell, which recovers the concrete type with a cast.
 * Its SettingsType tells the states which row was clicked or has to be updated. The widgets take
 * their values from the data at each update; only the checkbox remembers one, to decide whether to
 * play a motion.
 */
#pragma once
// The rows of the settings, the legal terms and the list of countries: for each its data and the widget that shows it.
#include "shell/lists/abstract_cell_controller.h"

namespace engine {
class Graphic;
class Image;
class Sprite;
}  // namespace engine

namespace sequencing {
class PloverSequence;
}

namespace game {

class FCGameStateManager;
class GameActionButton;
class Localizer;
// Declared with its underlying type, which is enough to hold a Quality by value here without the
// header that defines it. The definition must name the same underlying type.
enum class Quality : int;

// Several types share one data class: HowToPlay and EnterCoupon both reach the state as button
// rows, and only this value tells them apart.
ENUM(SettingsCellType, LegalTerms, Contact, Music, SoundFX, InterestAds, Notifications, Eula, PrivacyPolicy, ChildSafe,
     ePrivacy, ReminderSound, HowToPlay, Quality, GooglePlay, GameCenter, Achievemetns, RewardProbabilities, Country,
     EnterCoupon)

class SettingsCellData : public AbstractCellData {
 public:
  explicit SettingsCellData(SettingsCellType type) : SettingsType(type) {}
  // Being const, it stays fixed for the row's life, and it also rules out assigning one row's data
  // to another.
  const SettingsCellType SettingsType;
};

// A row with a label.
class SettingsButtonCellData : public SettingsCellData {
 public:
  SettingsButtonCellData(SettingsCellType type, std::string key)
      : SettingsCellData(type), LocalizationKey(std::move(key)) {}
  const engine::ClassInfo& CellControllerType() const override;
  std::string LocalizationKey;
};

// Takes the label from the button row, but its widget sends ToggleSetting instead of
// ButtonSetting.
class CheckboxCellData : public SettingsButtonCellData {
 public:
  CheckboxCellData(SettingsCellType type, std::string key, bool isChecked)
      : SettingsButtonCellData(type, std::move(key)), IsChecked(isChecked) {}
  const engine::ClassInfo& CellControllerType() const override;
  // The value from before a click. The widget doesn't flip it; SettingsState works out the new
  // value from it.
  bool IsChecked;
};

// The type is set to Country here, so callers give only the label's key and the code.
class CountryPreviewCellData : public SettingsButtonCellData {
 public:
  CountryPreviewCellData(std::string key, std::string code)
      : SettingsButtonCellData(SettingsCellType::Country, std::move(key)), CountryCode(std::move(code)) {}
  const engine::ClassInfo& CellControllerType() const override;
  std::string CountryCode;
};

// Has no key for a label, as the key follows from the code. It shares the type Country with the
// preview row, so the type alone doesn't tell these two apart.
class CountryCellData : public SettingsCellData {
 public:
  CountryCellData(std::string code, bool isSelected)
      : SettingsCellData(SettingsCellType::Country), CountryCode(std::move(code)), IsSelected(isSelected) {}
  const engine::ClassInfo& CellControllerType() const override;
  // The preview row, the country rows and the sorting of the list all build their key here, so
  // they agree on the name. "FR" gives "country.plain.FR".
  static std::string CountryKey(const std::string& code) { return "country.plain." + code; }  // of its name
  std::string CountryCode;
  bool IsSelected;
};

// One row covers all the levels, and the widget marks the button whose level equals this one.
class PerformanceCellData : public SettingsCellData {
 public:
  explicit PerformanceCellData(Quality chosen) : SettingsCellData(SettingsCellType::Quality), quality(chosen) {}
  const engine::ClassInfo& CellControllerType() const override;
  Quality quality;
};

// A row of a store's games service: of the type GooglePlay, GameCenter or Achievemetns, each with its own widget.
class GamesServiceCellData : public SettingsCellData {
 public:
  GamesServiceCellData(SettingsCellType type, bool isSignedIn, bool canTriggerRemoteRestore = false)
      : SettingsCellData(type), IsSignedIn(isSignedIn), CanTriggerRemoteRestore(canTriggerRemoteRestore) {}
  const engine::ClassInfo& CellControllerType() const override;
  // False in just one case: signed in with no restore to trigger. While signed out, the second
  // flag makes no difference.
  bool IsOpen() const { return !IsSignedIn || CanTriggerRemoteRestore; }  // there is something left to connect
  bool IsSignedIn, CanTriggerRemoteRestore;
};

// Base of the widgets that are one button with a label.
class LabelledCellController : public AbstractCellController {
 public:
  void Describe(engine::Fields&) override;

 protected:
  // Protected because the base only binds these two; each derived widget sets the label and
  // registers the click in its own UpdateCell.
  engine::Ref<GameActionButton> Button;
  engine::Ref<Localizer> Text;
};

class SettingsButtonCellController : public LabelledCellController {
 public:
  void UpdateCell(const CellDataPtr& item) override;
};

class CheckboxCellController : public LabelledCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  engine::Ref<sequencing::PloverSequence> ploverSequence;
  // The initial value is never compared, since the first update skips the comparison and then
  // stores the real one.
  bool WasChecked = false;
  bool FromMenu = true;  // its first value is shown without motion
};

class CountryPreviewCellController : public LabelledCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  // Shows the country's name, while the inherited Text shows the row's label.
  engine::Ref<Localizer> CountryPreviewText;
};

// Stands apart from the labelled widgets, as it has two texts and fills the one whose background
// is shown.
class CountryCellController : public AbstractCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  engine::Ref<GameActionButton> Button;
  engine::Ref<Localizer> DefaultText, SelectedText;  // each below its background
  engine::Ref<engine::SceneObject> DefaultBackground, SelectedBackground;
};

class PerformanceCellController : public AbstractCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  engine::Ref<GameActionButton> ButtonLow, ButtonMid, ButtonHigh;
  // These are pictures rather than buttons: UpdateCell puts one or the other on each of the three
  // buttons above.
  engine::Ref<engine::Sprite> ButtonOn, ButtonOff;
};

class GooglePlayCellController : public LabelledCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  // Only shown or hidden; the click belongs to the inherited Button.
  engine::Ref<engine::SceneObject> GooglePlayButton, Checkmark;
};

class GameCenterCellController : public LabelledCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  engine::Ref<engine::SceneObject> GameCenterButton, GameCenterImage;
};

// Offers two buttons with different actions and goes by IsSignedIn alone; CanTriggerRemoteRestore
// has no effect on this row.
class AchievementCellController : public AbstractCellController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateCell(const CellDataPtr& item) override;

 private:
  engine::Ref<GameActionButton> AchievementsButton, SignInGooglePlayButton;
  engine::Ref<engine::SceneObject> AchievementsArrow;
};

}  // namespace game
