#pragma once
#include <string>
#include <vector>

#include "engine/objects/delegate.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Camera;
}

namespace game {

class AttractionUpgradeButtonUIController;
class CurrencyUIController;
class GameActionButton;
class ScorePanelController;
struct AttractionUpgradeData;
struct StartUpgradeAnimationData;

// The attraction builder's screen: balances, the score panel, and a button over each attraction. Its owner gives it the
// cameras and the buttons.
class BuilderUIController : public OffsetedUIController {
 public:
  using UpgradeButton = AttractionUpgradeButtonUIController;

  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void SetUiHooksEnabled(bool enabled);  // whether it follows upgrades and scrolls

  void ShowUI();
  void HideUI();
  void TryShowGoButton();  // in spite of its name it puts the score panel in that button's place
  void HideScore();
  void BlockTouches(bool block);
  void UpdateHighScore() {}  // for sequences; this screen shows none

  // --- the buttons, by attraction ---
  UpgradeButton& AddUpgradeButton(const UpgradeButton& original);
  void DestroyUpgradeButtons();
  const std::vector<engine::Ref<UpgradeButton>>& GetUpgradeButtons() const { return UpgradeButtons; }
  void AdjustButtonPositions();
  void HideUpgradeButtons();
  void HideUpgradeButtonsOnUpgrade(int upgradingAttractionIndex, float delay);  // one after another, that one last
  void SetUpgradeButtonsClickEnabled(bool enabled);
  void OnUpgradeButtonClicked(int attractionIndex);
  void StartUpgradeAnimation(const StartUpgradeAnimationData& data);  // fires the action of this name

  // --- videos ---
  void OnVideoUpdate();  // looks for one now and then
  void UpdateVideoAvailability() { UpdateVideoAvailability(CheckVideoAvailability(), true); }
  void UpdateVideoAvailability(bool videoAvailable, bool reportEvents);
  bool CheckVideoAvailability() const { return false; }  // this edition has none for this builder
  void OnVideoButtonVisible(bool videoAvailable, int attractionIndex, int upgradePrice, const std::string& reason);
  engine::Delegate<void(bool, int, int, const std::string&)> OnAddVideoObjectShowEvent;  // hears those four

  engine::Ref<ScorePanelController> scorePanelController;
  engine::Ref<CurrencyUIController> currencyUIController;
  engine::Ref<engine::Camera> WorldCamera, UICamera;

 private:
  void PlayShowHide(bool show, float delay);
  void OnUIAnimationFinished(sequencing::PloverSequence&);
  void OnMultiplierVfxStart(const AttractionUpgradeData& upgrade);
  void OnScrollStart(int, int, bool) { HideUpgradeButtons(); }

  engine::Ref<GameActionButton> CloseButton, GoButton, ShopButton, BoxesButton;
  engine::Ref<engine::SceneObject> AttractionUpgradeButtonsPlacehodler, TouchBlocker;
  engine::Ref<sequencing::PloverSequence> ShowHideSequence;

  std::vector<engine::Ref<UpgradeButton>> UpgradeButtons;
  bool IsShowOrHideUIAnimationPlaying = false;  // true: the last one was a show
  double LastTimeCheckedForVideo = 0;
};

}  // namespace game
