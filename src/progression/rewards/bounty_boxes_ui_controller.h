#pragma once
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Material;
class Slider;
class Sprite;
class Text;
}  // namespace engine

namespace game {

class BountyBoxesController;
class GameActionButton;

// The screen of BountyBoxesState. Its panel shows one of four views: the raccoons towards the next box, a held box, the
// cracking timer, or a box that is ready.
class BountyBoxesUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnLateUpdate() override;

  void Init(BountyBoxesController& scene);
  void RefreshPageInfo();

 private:
  void ShowCrackingOrReady();
  void RefreshTimer();
  void RefreshBuyBtns();
  void SetImageGray(const GameActionButton& button, bool gray) const;

  engine::Ref<GameActionButton> ButtonClose, ShopBtn, FreeBtn, RaccoonBtn, PremiumBtn;
  engine::Ref<GameActionButton> OpenBtn, WatchBtn, FinishBtn, RewardBtn;
  engine::Ref<GameActionButton> GetRewardBtn;   // unseen, over the box itself
  engine::Ref<engine::SceneObject> NotBox;      // the views: no box
  engine::Ref<engine::SceneObject> Opening;     // a held one
  engine::Ref<engine::SceneObject> OpenFinish;  // one that cracks
  engine::Ref<engine::SceneObject> BottomPanel, GuideFreeOpen, GuideTimeDesc, TimeDesc, FreeRedPos;
  engine::Ref<engine::Text> TimeText, FillText, RaccoonPriceText, PremiumPriceText, OpenPriceText, PremiumCDText;
  engine::Ref<engine::Slider> SpriteFill;
  std::vector<engine::Ref<engine::SceneObject>> RaccoonBoxList;  // one for each box besides that on the cushion
  engine::Ref<engine::Material> GrayMat;

  engine::Ref<BountyBoxesController> scene_;
  bool IsBoxOpening = false;  // the timer is shown
};

// On the premium box's card: shows what it may hold, each picture once before any comes again.
class PremiumBoxAnimIcon : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void ChangeImg();

 private:
  std::vector<engine::Ref<engine::Sprite>> Images;
  engine::Ref<engine::Image> curImg;
  std::vector<engine::Ref<engine::Sprite>> pool_;  // those that are still to come
};

}  // namespace game
