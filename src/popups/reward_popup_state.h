#pragma once
#include <memory>

#include "data/backend/reward_video_config.h"
#include "data/items/reward_type.h"
#include "engine/content/describe.h"
#include "engine/geometry/curve.h"
#include "progression/rewards/reward_config.h"
#include "shell/states/offseted_ui_controller.h"
#include "shell/states/popup_state.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace sequencing {
class PloverSequence;
}

namespace game {

class BoostsIntroductionController;
class GameActionButton;
class ImageTextController;

struct RewardPopupData {
  RewardItem Reward;
  engine::Ref<BaseGameState> NextState = {};  // else the state below
  engine::Value Data = {};                    // for that one
  DESCRIBE(Reward)
};

// Its own sequence calls PlayCurrencySequence; that of the reward's currency calls PlayCountToNumber.
class RewardPopupUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(const RewardItem& reward);
  void InitCurrencyTexts(int coins, int gems, int tokens, int headstarts, int multipliers);
  void PlayCurrencySequence();
  void PlayCountToNumber(float seconds);
  void SpeedUpSequence();
  void OnCurrencySequenceEnd();

 private:
  sequencing::PloverSequence* GetSequence(RewardType type) const;
  engine::Text* GetText(RewardType type) const;              // the balance of a boost
  ImageTextController* GetImageText(RewardType type) const;  // the line of a currency; null for other rewards
  void PlayGainSound();
  engine::Routine CountUp(float seconds);

  engine::Ref<engine::Text> AmountText, HeadstartText, MultiplierText;
  engine::Ref<engine::Image> RewardImage;
  engine::Ref<engine::SceneObject> JetBikeImage;
  engine::Ref<GameActionButton> ContinueButton;
  engine::Ref<ImageTextController> CoinsText, GemsText, TokensText;
  engine::Ref<sequencing::PloverSequence> CoinSequence, GemSequence, TokenSequence, HeadstartSequence,
      MultiplierSequence;
  engine::Ref<sequencing::PloverSequence> RaccoonBoxSequence, JetBikeSequence;
  engine::Ref<BoostsIntroductionController> BoostsIntroduction;
  engine::Curve IncreaseCurve;
  RewardItem reward_;
  bool soundPlayed_ = false;
};

// Shows one reward, which its caller has granted, while its balance counts up; then it closes by itself.
class RewardPopupState : public PopupState<RewardPopupUIController> {
 public:
  using PopupState::PopupState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void Close();

  std::shared_ptr<RewardPopupData> data_;
};

}  // namespace game
