#pragma once
#include "engine/geometry/curve.h"
#include "engine/objects/routine.h"
#include "runner/core/run_receipt.h"
#include "shell/states/offseted_ui_controller.h"

namespace engine {
class Image;
class Slider;
class StatePlayer;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct MissionChapter;

// The result's screen. First the score counts up, then the raccoons fly into their bar, which fills box after box.
class GameOverUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;

  void Init(const RunReceipt& receipt);
  void VideoDoubleDone(const engine::Value&);
  void PlayRaccoonBoxProgress();  // the flying raccoons' sequence calls it when they arrive
  void GetChapterReward();        // shows the present chapter's next reward
  void HideChapterReward();

 private:
  void RefreshBtn();
  void ShowGold(int64_t collected);
  void CountScore();
  void SetRaccoonBar(float balance);
  engine::Routine FillRaccoonBar(float seconds);
  void OnBoxFilled(int boxes);
  void EnterAnimation2();
  void ShowChapterReward(const MissionChapter& chapter, size_t index);

  engine::Ref<GameActionButton> GuideButtonClose, ButtonBuilder, ButtonRestart, ButtonBoxes, VideoButton;
  engine::Ref<engine::SceneObject> AllUI, BuilderRedPos, BoxRedPos, ProgresslLight;
  engine::Ref<engine::SceneObject> LoadMask;  // a veil that lifts from the first result ever
  engine::Ref<engine::Text> m_ScoreText, GetGoldText, TextRaccoons, lb_enemy;
  engine::Ref<engine::Slider> ProgressBar;
  engine::Ref<sequencing::PloverSequence> EnemyFlySequence, BoxRewardSequence, BoxOutMaxSequence;
  engine::Ref<engine::StatePlayer> EnterAnimation;
  AudioEventObject BoxRewardAudio;
  engine::Curve IncreaseCurve =
      engine::Curve::EaseInOut(0, 0, 1, 1);  // how much of the gain the bar has, over its time
  float PerBoxFillTime = 0.5f, ScorePlayTime = 1.2f, ScoreDelayPlayTime = 1;  // seconds

  engine::Ref<GameActionButton> GetRewardPopup;
  engine::Ref<engine::SceneObject> RewardItemObj;
  engine::Ref<engine::Image> RewardItemIcon, RewardWorldIcon;
  engine::Ref<engine::Text> RewardItemNum, RewardWorldTxt;
  size_t rewardTypeIndex = 0;  // of the chapter's rewards so many were shown

  RaccoonHarvest harvest_;
  int gold_ = 0, tokenGold_ = 0;
  int64_t ScoreValue = 0;
  float CurScorePlayTime = 0;
  bool IsPlayScoreAnimation = false;
  bool isBoxFilling_ = false;  // the guide's first box, which he is to open next
};

}  // namespace game
