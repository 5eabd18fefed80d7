#pragma once
#include "engine/geometry/math.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Material;
class Text;
class UiRect;
}  // namespace engine

namespace game {

class DialogItemController;
class GameActionButton;
class MainMissionChapterChangeAnim;
class MainMissionChapterFinishAnim;
class MainMissionChapterUnlockAnim;
struct Dialog;
struct MainMission;
struct MainMissionInfo;
struct MissionChapter;

// The mission screen shows one mission of one chapter. The player turns back as far as he likes, and forward up to the
// mission whose reward is claimed next. A claim goes: thanks, reward, the talk that leads on, and after a chapter's
// last mission the chapter's reward and the turn of the page.
class MainMissionUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void OnEnter();  // also when a chest over it has closed

  void ChangeSelectChapter(int step);
  void ChangeSelectMainMission(int step);

  void GetMissionRewardShowThxDialog();  // the claim
  void CloseReward();
  void NextDialog();
  void EndTalk();
  void SkipChapterFinish();
  bool GoOn();  // as a tap does while a reward is claimed; false when none is

  // For sequences. The talks are those of the claimed mission, each shown once.
  void ShowThxDialog();
  void ShowNxtDialog();
  void GetChapterReward();  // shows the next of the chapter's rewards; it pays nothing

 private:
  const MissionChapter& Chapter() const;
  const MainMission& Mission() const;
  void InitCurMission();
  void RefreshCurPage();
  void RefreshTexts();
  bool RefreshReview();  // false when no talk led to the mission
  void RefreshState(const MainMissionInfo& info, bool hasReview);
  void SetButtonsLive(bool live);
  void UpdateSwipe();

  void ShowMissionReward();
  void ShowRewardPopup(const std::vector<int>* item);
  void StartTalk(const Dialog& first, bool isThanks);
  void ShowLine(const Dialog* line);

  void TryCelebrateChapter();
  void ShowChapterFinish();
  void TurnPage(bool forwards);
  void UpdateChapterChange();

  engine::Ref<GameActionButton> CloseBtn, PreChapterBtn, NextChapterBtn, PreMissionBtn, NextMissionBtn;
  engine::Ref<GameActionButton> GetMissionRewardBtn, GoBtn, EndDialog, GetRewardPopup, SkipBtn, ChapterFinishBtn;
  // The chapter.
  engine::Ref<engine::Text> ChapterNameTxt1, ChapterUnlockTxt1, ChapterUnlockTxt2;
  engine::Ref<engine::Image> ChapterUnlockImg;
  // The mission.
  engine::Ref<engine::Text> CurMissionTxt, TotalMissionTxt, StoryDetailTxt, MissionDetailTxt, MissionProgressNumTxt;
  engine::Ref<engine::Text> RewardNumTxt;
  engine::Ref<engine::Image> MissionIcon, MissionProgressFill, RewardIcon, GetRewardImg;
  engine::Ref<engine::SceneObject> MissionProgressComp, GetRewardTxt, UnFinishTxt, RewardDetailTip, CurMission;
  engine::Ref<engine::SceneObject> MissionComplete, MissionDiglog, DialogItem;
  engine::Ref<engine::UiRect> DialogGrid;
  engine::Ref<engine::Material> GrayMat;
  // The reward and the talks.
  AudioEventObject RewardAudio;
  engine::Ref<engine::SceneObject> RewardItemObj;
  engine::Ref<engine::Image> RewardItemIcon, RewardWorldIcon, SpeakCharacterIcon;
  engine::Ref<engine::Text> RewardItemNum, RewardWorldTxt, SpeakCharacterName, CurDialogTxt;
  // Between two chapters.
  engine::Ref<engine::SceneObject> ChapterFinish, ChapterChange, LockPart;
  engine::Ref<engine::Text> ChapterTxt, ChapterRewardTxt;
  engine::Ref<engine::Image> ChapterRewardIcon;
  engine::Ref<sequencing::PloverSequence> ChapterFinishAnim, ChapterChangeAnim, ChapterUnlockAnim;
  engine::Ref<MainMissionChapterFinishAnim> chapterFin;
  engine::Ref<MainMissionChapterChangeAnim> chapterChange;
  engine::Ref<MainMissionChapterUnlockAnim> chapterUnlock;

  int chapterIndex_ = 0, missionIndex_ = 0;  // what is shown
  std::vector<engine::Ref<DialogItemController>> dialogItemControllers;
  engine::Vec2 startMousePos{0};
  bool swiping_ = false;  // a finger went down while the page could be turned
  bool isRewarding = false;
  bool isChangeNewChapter = false;  // after the chapter that is celebrated
  bool turnsToNewChapter_ = false;  // the turning page leads there, and is no mere browsing
  bool chestIsOpen_ = false;
  int rewardMissionTimes = 0;  // claims of this visit
  size_t rewardTypeIndex = 0;
  int thanksDialog_ = 0, nextDialog_ = 0;  // talks that are still to come
  const Dialog* line_ = nullptr;           // the line being spoken
  bool isThanks_ = false;
};

}  // namespace game
