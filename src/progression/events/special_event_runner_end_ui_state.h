#pragma once
#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class AudioClip;
class AudioSource;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

// What a run of the special event brought: stars to open, or without one a retry.
class SpecialEventRunnerEndUIState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
};

// A bar fills as far as the run came, the stars drop, and each is opened for one reward.
class SpecialEventRunnerEndUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;

  bool SetRewardIconInfoByIndex(int index);  // opens that star, if it may be
  void RunIEAutoOpenReward();                // the next one from the left
  bool IsCanBackMainPage() const { return int(RewardedIndexs.size()) >= stars_; }
  bool IsSucceed() const { return stars_ > 0; }

 private:
  void RefreshSucceedPage();
  void RefreshFailPage();
  void RefreshPageClickText();
  void DropStars();
  void PlayEndAnimation(sequencing::PloverSequence&) { AllowOpening(); }
  void AllowOpening();
  void ShowReward(const engine::SceneObject& star, int itemId, int amount);
  engine::Slider& Bar() const;

  engine::Ref<GameActionButton> CloseBtn, SpecialEventGoBtn, OpenBoxBtn;
  std::vector<engine::Ref<GameActionButton>> RewardBtnStars;
  std::vector<engine::Ref<engine::SceneObject>> RewardBtnStarsGray;  // in the places of stars that weren't won
  std::vector<engine::Ref<engine::SceneObject>> TargerStarIcons;     // along the bar
  std::vector<engine::Ref<engine::Text>> RewardTarges;
  engine::Ref<engine::SceneObject> PnlSucceed, PnlFail, RewardIcon, ItemFialParent;
  engine::Ref<engine::Text> TitleText, TaskDescText, ClickOpenText, OpenBoxText;
  engine::Ref<engine::Image> TaskIcon, HeroImage;
  engine::Ref<engine::Slider> TaskFillSlider, TaskFailFill;
  engine::Ref<sequencing::PloverSequence> SeqStar1, SeqStar2, SeqStar3, Plover_Seq;
  engine::Ref<engine::AudioClip> ProgressAuClip, StarAuClip;
  engine::Ref<engine::AudioSource> AuSource;

  int stars_ = 0;
  float RunFillAmount = 0;             // where the bar ends
  float CurRunFillAmountTime = 0;      // seconds that it has been filling
  float CurRunFillAmountNextTime = 0;  // and how long it takes
  bool IsPlayingAnimation = false, IsCanOpenReward = false;
  int AutoOpenIndex = 0;
  std::vector<int> RewardedIndexs;
};

}  // namespace game
