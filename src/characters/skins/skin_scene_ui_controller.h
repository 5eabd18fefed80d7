#pragma once
#include "shell/states/ui_controller.h"

namespace engine {
class GridLayout;
class Image;
class ScrollRect;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct skin_config;
struct skinSuit_config;

// A suit in the grid of the skin screen: one hero with all his skins.
class SuitItemController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitData(FCGameStateManager& states, const skinSuit_config& suit);
  void RefreshSelectSuitBySuitItem(const skinSuit_config* selected);

 private:
  engine::Ref<engine::SceneObject> SelectTag, HasImg, WearImg, LockImg;
  engine::Ref<engine::Image> IconSprite;
  engine::Ref<GameActionButton> ClickBtn;
  int suitId_ = 0;
};

// One skin of the selected suit.
class SkinIconItemController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitData(FCGameStateManager& states, const skin_config& skin, bool isSelected);

 private:
  engine::Ref<GameActionButton> ClickBtn;
  engine::Ref<engine::SceneObject> SelectImg;
  engine::Ref<engine::Image> IconSprite;
};

// The skin screen: the suits, the skins of the selected one, and the one button that fits the selected skin. Until the
// first purchase it is masked and offers that one, and only its suit takes taps.
class SkinSceneUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  bool IsSuitGridScrollDraing() const;
  void PlaySuitSeq();
  // Selects the suit's worn skin, or else its first, and answers it. Null when the suit was selected already, unless
  // one of its skins has just been put on or the first purchase is still to come.
  const skin_config* SetCurSelectSuitItem(const skinSuit_config* suit, bool isWear);
  bool SetCurSelectSkitItem(const skin_config& skin);  // false when it was selected already
  const skin_config* SelectedSkin() const { return CurSelectSkinItem; }

 private:
  void InitSuitItem();
  void ScrollToSuit(int index, int suitCount);
  void RefreshFirstPurchase();  // what waits for it
  void RefreshSelectSuit();
  void RefreshButtons(const skin_config& skin);
  void ColorPrice(const engine::Value& = {});  // red when he can't pay it
  void RefreshLock(const skin_config& skin);
  void RefreshSkinIcons();

  engine::Ref<GameActionButton> CloseBtn, BuyBtn, HaveBtn, WearBtn, LockBtn, ShopBtn;
  engine::Ref<engine::Text> BuyPriceText, LockText, SuitNameText, SkinNameText;
  engine::Ref<engine::Image> BuyPriceImage;
  engine::Ref<engine::SceneObject> LockTipsText, LoadMask;
  engine::Ref<engine::SceneObject> SkinIconGrid, SkinIconItem, SuitItem;
  engine::Ref<engine::GridLayout> SuitGrid;
  engine::Ref<engine::ScrollRect> SuitGridScroll;
  engine::Ref<sequencing::PloverSequence> ChangeCharacter_seq;

  std::vector<engine::Ref<SuitItemController>> SuitItemControllers;
  std::vector<engine::Ref<SkinIconItemController>> SkinIconItemControllers;
  const skinSuit_config* CurSelectSuitItem = nullptr;
  const skin_config* CurSelectSkinItem = nullptr;
};

}  // namespace game
