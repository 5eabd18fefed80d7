#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Camera;
class Image;
class Material;
class Text;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class BuilderUIController;
class GameActionButton;
class SkewedRectangle;
struct BuilderUpgradeData;

// Goes with the action StartUpgradeAnimation. Unused in this edition.
struct StartUpgradeAnimationData {
  int AttractionIndex = 0;
  engine::Vec3 ButtonWorldPosition{0};
  std::string ToText() const;
};

// The button over one attraction of the attraction builder: its price, its progress, and perhaps a video that pays.
class AttractionUpgradeButtonUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnDestroy() override;
  void Init(engine::Camera& worldCamera, BuilderUIController& screen);

  void RefreshUi(const BuilderUpgradeData& upgradeData, int levelsCount, int currentLevelIndex,
                 bool animateProgressFill);
  void SetPrice(const BuilderUpgradeData& upgradeData);
  void SetProgressBarUpgradesCount(int upgradesCount);
  void SetProgressBarProgressFill(int upgradesCount, int currentLevelIndex, bool animateProgressFill);
  void UpdateUiPosition(bool leftmost, bool rightmost);  // over WorldPosition, or pushed towards that edge
  void SetClickable(bool clickable);
  void SetUpgradeButtonVisible(bool isVisible, bool instant, float delay);
  void SetUpgrading(bool upgrading);  // then its sequence starts the upgrade when the button has gone

  void SetFreeButtonEnable(bool isVideoEnabled, bool isHighestPriority);
  void UpdateVideoAvailability(bool available, bool reportEvent);  // the screen hears of each change once

  // --- for its sequences ---
  void StartUpgradeAnimation();
  void SetOverlayColor(engine::Color);  // applies OverlayColor
  engine::Color OverlayColor = engine::kClear;

  engine::Ref<GameActionButton> gameActionButton, FreeVideoButton;
  engine::Vec3 WorldPosition{0};
  int WorldIndex = 0, AttractionIndex = 0;
  bool IsVideoAllowed = false, IsHighestPriority = false, ButtonVisible = false;

 private:
  engine::Ref<engine::Text> PriceText;
  engine::Ref<engine::SceneObject> CoinIcon, GemIcon, ExclamationMarkSceneObject;
  engine::Ref<sequencing::PloverSequence> ButtonSequence, FillSequence;
  int FirstDividerImageUpgradesCount = 0;  // the first divider is for a bar of so many fields
  std::vector<engine::Ref<engine::SceneObject>> DividerImagesObjects;
  engine::Ref<SkewedRectangle> ProgressFillMask;
  engine::Ref<engine::Image> ProgressFillImage;

  engine::Ref<BuilderUIController> screen_;
  engine::Ref<engine::Camera> worldCamera_;
  engine::Ref<engine::Material> fillMaterial_;
  engine::Vec3 authoredScale_{1};
  int UpgradePrice = 0;
  std::optional<bool> reportedVideo_;  // whether a video was on offer at the last report
};

}  // namespace game
