#pragma once
#include "engine/content/enum_names.h"
#include "foundation/threading/task_feedback.h"
#include "shell/states/popup_state.h"

namespace engine {
class Text;
}

namespace game {

class GameActionButton;
class ZIZMainRankView;
class ZIZMainRewardsView;

ENUM(ZIZMainRankTab, Rank, Rewards, Null)

// Two tabs, the leaderboard and the bands' rewards, over the player's own rank.
class ZIZMainRankUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnEnable() override;
  void SwitchView(ZIZMainRankTab tab);
  void ShowViewToLastSeasonRank(bool isLast);

 private:
  void ShowTab(ZIZMainRankTab tab);
  void RefreshRankValue(int rank);
  engine::Routine CountSeasonDown();

  engine::Ref<GameActionButton> m_ButtonRank, m_ButtonReward, m_ButtonClose, m_ButtonConfirm;
  engine::Ref<engine::SceneObject> m_ImageRank, m_ImageSelectedRank, m_ImageReward, m_ImageSelectedReward;
  engine::Ref<engine::SceneObject> m_RankTitle, m_RewardTitle, m_LastRankTitle, m_BottomComponent, SeasonTime,
      m_rankmsgText;
  engine::Ref<ZIZMainRankView> m_RankView;
  engine::Ref<ZIZMainRewardsView> m_RewardsView;
  engine::Ref<engine::Text> m_rankText, m_timeText, m_titleText;
  ZIZMainRankTab currentTab = ZIZMainRankTab::Null;
};

// The arena's ranks. With the data true, those of the last season.
class ZIZMainRankState : public PopupState<ZIZMainRankUIController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void OnNewSeason(const Value&);
};

}  // namespace game
