#pragma once
#include <vector>

#include "shell/states/popup_state.h"
#include "shops/enums.h"

namespace engine {
class Image;
class Slider;
class Sprite;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
class UIAnimationComponent;
class ZIZCommonBottomTab;

// The chest with its two draws, over the milestones.
class ZIZShopUICtroller : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void Init();
  void UpdateLotteryReward();
  void ShowRewardPreview(int button, int milestoneId);
  bool HideRewardPreview();          // true when one was shown
  void PlayBoxEffect(int configId);  // fires Confirm with it when the chest stands open

 private:
  void RefreshCoins(const engine::Value& = {});

  engine::Ref<ZIZCommonBottomTab> m_BottomTab;
  engine::Ref<GameActionButton> m_ButtonShow, m_ButtonLotteryOnce, m_ButtonLotteryFive, m_ButtonPreviewRewardMask;
  std::vector<engine::Ref<GameActionButton>> m_RewardButtons;  // these five lists have an entry for each milestone
  std::vector<engine::Ref<engine::Text>> RewardNumText;
  std::vector<engine::Ref<engine::SceneObject>> m_RewardReceiveTips;
  std::vector<engine::Ref<engine::Sprite>> m_RewardButtonSprites1;  // until it is claimed
  std::vector<engine::Ref<engine::Sprite>> m_RewardButtonSprites2;
  engine::Ref<engine::Slider> m_Slider;
  engine::Ref<engine::SceneObject> m_RewardTip, m_RewardRoot, m_ItemPrefab;
  engine::Ref<engine::Text> m_TextLotteryOnce, m_TextLotteryFive, zizCoinText;
  engine::Ref<engine::Image> ImageLotteryOnce, ImageLotteryFive, zizCoinIcon;
  engine::Ref<UIAnimationComponent> uiAni;
  int m_nConfigID = 0;  // the draw whose chest is opening; 0 for none
};

// The arena's shop. Nothing is paid while its chest opens: the screen of the results makes the draw.
class ZIZShopState : public PopupState<ZIZShopUICtroller> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  bool TryStartLottery(int configId);
  void ShowOpenShopLotteryBox(int configId);

 private:
  void OnMilestone(int button);
};

// Writes what a draw costs on its button.
void ShowDrawPrice(ShopLotteryType draw, engine::Image& icon, engine::Text& amount);

}  // namespace game
