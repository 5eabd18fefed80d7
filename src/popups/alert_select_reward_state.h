#pragma once
#include <memory>
#include <vector>

#include "data/config/table.h"
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;

struct AlertSelectRewardInfo {
  int SelectedNum = 1;  // how many the player must choose
  ItemPairs Rewards;
  engine::Delegate<void(const ItemPairs&)> Method;  // gets them in the order of their choosing
  DESCRIBE(SelectedNum, Rewards)
};

class AlertSelectRewardUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(const AlertSelectRewardInfo& info);
  void ShowChoice(const ItemPairs& chosen, int wanted);

 private:
  engine::Ref<engine::Text> m_TitleLabel;
  engine::Ref<engine::Text> m_ConfirmLabel;
  engine::Ref<GameActionButton> m_CancelButton;
  engine::Ref<GameActionButton> m_ConfirmButton;
  engine::Ref<engine::SceneObject> m_ListRoot;
  engine::Ref<engine::SceneObject> m_ItemPrefabs;
  engine::Color m_ConfirmLabelColor;  // as authored
};

// Lets the player choose some of several rewards; AlertState::ShowSelectReward opens it. Cancel gives them up.
class AlertSelectRewardState : public PopupState<AlertSelectRewardUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override;
  ItemPairs GetSelectedRewards() const;

 private:
  void Toggle(const std::shared_ptr<ItemPair>& reward);
  void Confirm();
  bool IsComplete() const { return int(CurrSelectedItemIdList.size()) == CurrentInfo->SelectedNum; }

  std::shared_ptr<AlertSelectRewardInfo> CurrentInfo;
  std::vector<std::shared_ptr<ItemPair>> CurrSelectedItemIdList;  // the cells' own pairs
};

}  // namespace game
