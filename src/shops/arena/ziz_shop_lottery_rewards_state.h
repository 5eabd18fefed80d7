#pragma once
#include "data/config/table.h"
#include "shell/states/popup_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

class ZIZShopLotteryRewardsUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void Init(const ItemPairs& rewards, int configId);

 private:
  engine::Routine Reveal(ItemPairs rewards);

  engine::Ref<GameActionButton> m_ButtonLotteryOnce, m_ButtonLotteryFive, m_ButtonConfirm;
  engine::Ref<engine::Image> m_ImageLotteryOnce, m_ImageLotteryFive;
  engine::Ref<engine::Text> m_TextLotteryOnce, m_TextLotteryFive;
  engine::Ref<engine::SceneObject> m_ListRoot, m_ItemPrefab;
};

// Makes the draw of the arena's shop whose row is its data, and shows the items one by one.
class ZIZShopLotteryRewardsState : public PopupState<ZIZShopLotteryRewardsUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

}  // namespace game
