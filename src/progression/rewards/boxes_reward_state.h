#pragma once
#include "data/backend/boxes_config.h"
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class BoxesRewardController;
class GameActionButton;

// Shows a box's rewards, one for each tap.
class BoxesRewardUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  void Init(RZRewardBoxsConfig::Rewards rewards);  // at least one
  void PlaySeqReward();                            // the present one rises from the box
  void PlayNextReward();
  void AutoExit();  // closes the screen in a moment; nothing asks for it in this edition
  bool CheckIsRewardFinish() const { return CurRewardIndex + 1 >= rewardList.size(); }
  bool IsFinishPlaying() const { return m_IsFinishPlaying; }

 private:
  void PopFinishAnimationReward(sequencing::PloverSequence&);
  void SetPlaying(bool playing);
  void Exit();

  engine::Ref<GameActionButton> NextButton, CloseButton;
  engine::Ref<sequencing::PloverSequence> SeqReward;  // it must end, or the buttons never come
  engine::Ref<engine::Image> RewarIcon;
  engine::Ref<engine::Text> RewarAmount;
  engine::Ref<engine::SceneObject> RewardTrans, RewarIconEffect;
  AudioEventObject BoxShakeClip, BoxRewardSeqClip;

  RZRewardBoxsConfig::Rewards rewardList;
  size_t CurRewardIndex = 0;
  bool m_IsFinishPlaying = true;  // the box opens or a reward rises: no action counts
};

// Shows the opening of a reward box, over the boxes screen; its data is an OpenBoxData. All of it is the player's
// already, so leaving early loses nothing.
class BoxesRewardState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;

  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnUnload() override { isOpen_ = false; }

 private:
  BoxesRewardUIController& Screen() const { return static_cast<BoxesRewardUIController&>(*uiController); }
  BoxesRewardController& Scene() const;
  void Leave();

  bool isOpen_ = false;
  bool isFirstBox_ = false;
};

}  // namespace game
