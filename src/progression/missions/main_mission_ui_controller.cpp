#include "progression/missions/main_mission_ui_controller.h"

#include "data/items/rz_item_mgr.h"
#include "engine/drawing/material.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/platform/input.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "popups/alert_state.h"
#include "popups/ziz_shop_lottery_state.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/dialog_item_controller.h"
#include "progression/missions/main_mission_chapter_anims.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/main_mission_manager.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(MainMissionUIController).MustBind();
BIND_MEMBERS(MainMissionUIController)
    .Call<&MainMissionUIController::ShowThxDialog>("ShowThxDialog")
    .Call<&MainMissionUIController::ShowNxtDialog>("ShowNxtDialog")
    .Call<&MainMissionUIController::GetChapterReward>("GetChapterReward");

namespace {

constexpr float kShortestSwipe = 5;  // pixels

}  // namespace

void MainMissionUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseBtn", CloseBtn)("PreChapterBtn", PreChapterBtn)("NextChapterBtn", NextChapterBtn)("GoBtn", GoBtn);
  f("PreMissionBtn", PreMissionBtn)("NextMissionBtn", NextMissionBtn)("GetMissionRewardBtn", GetMissionRewardBtn);
  f("EndDialog", EndDialog)("GetRewardPopup", GetRewardPopup)("SkipBtn", SkipBtn)("ChapterFinishBtn", ChapterFinishBtn);
  f("ChapterNameTxt1", ChapterNameTxt1)("ChapterUnlockImg", ChapterUnlockImg);
  f("ChapterUnlockTxt1", ChapterUnlockTxt1)("ChapterUnlockTxt2", ChapterUnlockTxt2);
  f("CurMissionTxt", CurMissionTxt)("TotalMissionTxt", TotalMissionTxt)("StoryDetailTxt", StoryDetailTxt);
  f("MissionIcon", MissionIcon)("MissionDetailTxt", MissionDetailTxt)("MissionProgressFill", MissionProgressFill);
  f("MissionProgressNumTxt", MissionProgressNumTxt)("MissionProgressComp", MissionProgressComp);
  f("RewardIcon", RewardIcon)("RewardNumTxt", RewardNumTxt)("GetRewardTxt", GetRewardTxt)("UnFinishTxt", UnFinishTxt);
  f("GetRewardImg", GetRewardImg)("RewardDetailTip", RewardDetailTip)("CurMission", CurMission)("GrayMat", GrayMat);
  f("MissionComplete", MissionComplete)("MissionDiglog", MissionDiglog);
  f("DialogGrid", DialogGrid)("DialogItem", DialogItem);
  f("RewardAudio", RewardAudio)("RewardItemObj", RewardItemObj)("RewardItemIcon", RewardItemIcon);
  f("RewardWorldIcon", RewardWorldIcon)("RewardItemNum", RewardItemNum)("RewardWorldTxt", RewardWorldTxt);
  f("SpeakCharacterIcon", SpeakCharacterIcon)("SpeakCharacterName", SpeakCharacterName)("CurDialogTxt", CurDialogTxt);
  f("ChapterFinish", ChapterFinish)("ChapterFinishAnim", ChapterFinishAnim)("chapterFin", chapterFin);
  f("ChapterTxt", ChapterTxt)("ChapterRewardIcon", ChapterRewardIcon)("ChapterRewardTxt", ChapterRewardTxt);
  f("ChapterChange", ChapterChange)("ChapterChangeAnim", ChapterChangeAnim)("chapterChange", chapterChange);
  f("LockPart", LockPart)("ChapterUnlockAnim", ChapterUnlockAnim)("chapterUnlock", chapterUnlock);
}

void MainMissionUIController::OnAwake() {
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  GoBtn->RegisterClick(*gameStateManager, GameAction::Go);
  GetRewardPopup->RegisterClick(*gameStateManager, GameAction::NextReward);
  Missions().RefreshCurChapterLock();
  InitCurMission();
}

void MainMissionUIController::OnEnter() {
  if (!std::exchange(chestIsOpen_, false)) return TryCelebrateChapter();
  ShowNxtDialog();
  if (!line_) CloseReward();
}

void MainMissionUIController::OnUpdate() {
  UpdateSwipe();
  UpdateChapterChange();
}

// --- the page ---

const MissionChapter& MainMissionUIController::Chapter() const {
  return MissionChapterMgr::List()[size_t(chapterIndex_)];
}

const MainMission& MainMissionUIController::Mission() const {
  return *Missions().GetMainMissionConfigById(Chapter().missionGroup[size_t(missionIndex_)]);
}

void MainMissionUIController::InitCurMission() {
  Missions().RefreshCurChapterMission();
  chapterIndex_ = Cursors().CurRewardChapterIndex();
  missionIndex_ = std::min(Cursors().CurMissionRewardIndex(), int(Chapter().missionGroup.size()) - 1);
  RefreshCurPage();
}

void MainMissionUIController::RefreshCurPage() {
  const ChapterInfo chapter = Missions().GetChapterInfo(size_t(chapterIndex_));
  const bool isClaimedChapter = chapterIndex_ < Cursors().CurRewardChapterIndex();
  PreChapterBtn->Node().SetActive(chapterIndex_ > 0);
  NextChapterBtn->Node().SetActive(isClaimedChapter);
  PreMissionBtn->Node().SetActive(missionIndex_ > 0);
  NextMissionBtn->Node().SetActive((isClaimedChapter || missionIndex_ < Cursors().CurMissionRewardIndex()) &&
                                   size_t(missionIndex_) + 1 < chapter.missionInfos.size());
  SetButtonsLive(true);
  RefreshTexts();
  RefreshState(chapter.missionInfos[size_t(missionIndex_)], RefreshReview());
}

void MainMissionUIController::SetButtonsLive(bool live) {
  isRewarding = !live;
  const auto bind = [&](GameActionButton& button, GameAction action) {
    button.RegisterClick(*gameStateManager, live ? action : GameAction::None);
  };
  bind(*PreChapterBtn, GameAction::PreChapter);
  bind(*NextChapterBtn, GameAction::NextChapter);
  bind(*PreMissionBtn, GameAction::PreMission);
  bind(*NextMissionBtn, GameAction::NextMission);
  bind(*GetMissionRewardBtn, GameAction::GetMissionReward);
}

void MainMissionUIController::RefreshTexts() {
  const MissionChapter& chapter = Chapter();
  ChapterNameTxt1->SetText(L10n::GetText(chapter.nameLink));
  ChapterUnlockImg->SetSprite(RZItemMgr::GetItemIconImageName(chapter.chapterIcon));
  const std::string reward = L10n::GetText(chapter.rewardLink);
  const size_t bar = reward.find('|');
  ChapterUnlockTxt1->SetText(reward.substr(0, bar));
  ChapterUnlockTxt2->SetText(bar == reward.npos ? "" : reward.substr(bar + 1));

  const MainMission& mission = Mission();
  CurMissionTxt->SetText(std::to_string(missionIndex_ + 1));
  TotalMissionTxt->SetText(L10n::GetText("TotalMissionCount", chapter.missionGroup.size()));
  StoryDetailTxt->SetText(L10n::GetText(mission.description));
  MissionIcon->SetSprite(RZItemMgr::GetItemIconImageName(mission.icon));
  MissionDetailTxt->SetText(HighlightMissionText(L10n::GetText(mission.detail)));
  RewardIcon->SetSprite(RZItemMgr::GetItemIconById(mission.item));
  RewardNumTxt->SetText(std::to_string(mission.num));
}

bool MainMissionUIController::RefreshReview() {
  size_t count = 0;
  const size_t longest = DialogMgr::List().size();  // a chain that leads back into itself must end, too
  for (const Dialog* line = DialogMgr::Find(MainMissionManager::GetReviewDialog(Mission().Id)); line && count < longest;
       line = DialogMgr::Find(line->next)) {
    if (count == dialogItemControllers.size())
      dialogItemControllers.push_back(AddCell<DialogItemController>(DialogGrid->Node(), *DialogItem));
    dialogItemControllers[count++]->InitData(*line);
  }
  for (size_t row = 0; row < dialogItemControllers.size(); ++row)
    dialogItemControllers[row]->Node().SetActive(row < count);
  DialogGrid->SetAnchoredPosition({DialogGrid->AnchoredPosition().x, 0});
  return count > 0;
}

void MainMissionUIController::RefreshState(const MainMissionInfo& info, bool hasReview) {
  const bool isClaimed = info.missionType == ChapterMissionType::Reward;
  const bool isFinished = info.missionType == ChapterMissionType::Finish;
  const bool isOpen = info.missionType == ChapterMissionType::Doing;
  MissionDiglog->SetActive(isClaimed && hasReview);
  MissionComplete->SetActive(isClaimed && !hasReview);
  RewardDetailTip->SetActive(isFinished || isOpen);
  CurMission->SetActive(isFinished || isOpen);
  MissionProgressComp->SetActive(info.IsDone());
  MissionProgressNumTxt->Node().SetActive(isOpen);
  MissionProgressNumTxt->SetText(engine::Format("{0}/{1}", info.curNum, info.totalNum));
  MissionProgressFill->SetFillAmount(info.curNum >= info.totalNum ? 1 : float(info.curNum) / float(info.totalNum));
  GetRewardTxt->SetActive(isFinished);
  UnFinishTxt->SetActive(isOpen);
  GetRewardImg->SetMaterial(isFinished ? nullptr : GrayMat.Get());
  if (!isFinished) GetMissionRewardBtn->UnregisterClick();
}

void MainMissionUIController::ChangeSelectChapter(int step) {
  const int rewardChapter = Cursors().CurRewardChapterIndex();
  if (isRewarding || chapterIndex_ + step < 0 || chapterIndex_ + step > rewardChapter) return;
  chapterIndex_ += step;
  missionIndex_ = int(Chapter().missionGroup.size()) - 1;
  if (chapterIndex_ == rewardChapter) missionIndex_ = std::min(missionIndex_, Cursors().CurMissionRewardIndex());
  TurnPage(step > 0);
  RefreshCurPage();
}

void MainMissionUIController::ChangeSelectMainMission(int step) {
  if (isRewarding || !(step > 0 ? NextMissionBtn : PreMissionBtn)->Node().ActiveSelf()) return;
  missionIndex_ += step;
  RefreshCurPage();
}

void MainMissionUIController::UpdateSwipe() {
  if (isRewarding || gameStateManager->CurrentState->uiController != this) {
    swiping_ = false;
    return;
  }
  if (engine::Input::MousePressed(0)) {
    startMousePos = engine::Input::MousePosition();
    const engine::Graphic* under = engine::Canvas::GraphicAt(startMousePos);
    swiping_ = !under || !under->Node().GetAbove<engine::Button>();  // a click may slip
  }
  if (!engine::Input::MouseReleased(0) || !std::exchange(swiping_, false)) return;
  const engine::Vec2 way = engine::Input::MousePosition() - startMousePos;
  if (std::abs(way.x) > std::abs(way.y) && std::abs(way.x) > kShortestSwipe &&
      !Main::Instance().viVivorGuideMgr->mGuideIng)
    ChangeSelectMainMission(way.x > 0 ? -1 : 1);
}

// --- the claim ---

void MainMissionUIController::GetMissionRewardShowThxDialog() {
  if (isRewarding || Missions().GetMissionInfo(Mission().Id)->missionType != ChapterMissionType::Finish) return;
  const MainMission* claimed = Missions().ClaimReward();
  if (!claimed) return;
  RefreshState(*Missions().GetMissionInfo(claimed->Id), false);
  SetButtonsLive(false);
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::Mission,
                                                    AliCloudMissionLog(claimed->Id, ++rewardMissionTimes));
  thanksDialog_ = claimed->ThxDialog;
  nextDialog_ = claimed->NxtDialog;
  ShowMissionReward();
}

void MainMissionUIController::ShowMissionReward() {
  const MainMission& mission = Mission();
  if (const ItemPairs* gift = MainMissionManager::GiftOf(mission)) {
    chestIsOpen_ = true;
    gameStateManager->StateOf<ZIZShopLotteryState>().SetBoxTypeOf(mission.item);
    return gameStateManager->StateOf<AlertState>().PlayerEffect(*gift);
  }
  const ItemPair reward{mission.item, mission.num};
  RewardWorldTxt->Node().SetActive(false);
  ShowRewardPopup(&reward);
}

// Without an item it shows the large picture.
void MainMissionUIController::ShowRewardPopup(const ItemPair* item) {
  RewardWorldIcon->Node().SetActive(!item);
  RewardItemObj->SetActive(item != nullptr);
  if (item) {
    RewardItemIcon->SetSprite(RZItemMgr::GetItemIconLargeById(item->at(0)));
    RewardItemNum->SetText(engine::Format("+{0}", item->at(1)));
  }
  GetRewardPopup->Node().SetActive(true);
  RewardAudio.Play();
}

void MainMissionUIController::GetChapterReward() {
  const MissionChapter& chapter = Chapter();
  if (rewardTypeIndex >= chapter.rewardType.size()) rewardTypeIndex = 0;
  const size_t index = rewardTypeIndex++;
  const bool isItem = chapter.rewardType.at(index) == "Item" &&
                      RZItemMgr::GetItemData(chapter.rewardNum.at(index).at(0)).type != ItemType::Clothes;
  if (!isItem) RewardWorldIcon->SetSprite(RZItemMgr::GetItemIconImageName(chapter.rewardIcon.at(index)));
  RewardWorldTxt->SetText(L10n::GetText(chapter.rewardExplainLink.at(index)));
  RewardWorldTxt->Node().SetActive(true);
  ShowRewardPopup(isItem ? &chapter.rewardNum[index] : nullptr);
}

void MainMissionUIController::CloseReward() {
  thanksDialog_ = nextDialog_ = 0;
  ShowLine(nullptr);
  GetRewardPopup->Node().SetActive(false);
  if (Cursors().ChapterToCelebrate() != -1) return ShowChapterFinish();
  InitCurMission();
  Main::Instance().viVivorGuideMgr->TriggerGuide();
}

// --- talks ---

void MainMissionUIController::ShowThxDialog() {
  const Dialog* first = DialogMgr::Find(std::exchange(thanksDialog_, 0));
  if (!first) return;
  GetRewardPopup->Node().SetActive(false);
  StartTalk(*first, true);
}

void MainMissionUIController::ShowNxtDialog() {
  if (const Dialog* first = DialogMgr::Find(std::exchange(nextDialog_, 0))) StartTalk(*first, false);
}

void MainMissionUIController::StartTalk(const Dialog& first, bool isThanks) {
  isThanks_ = isThanks;
  EndDialog->RegisterClick(*gameStateManager, isThanks ? GameAction::NextThxDialog : GameAction::NextNxtDialog);
  SkipBtn->RegisterClick(*gameStateManager, isThanks ? GameAction::SkipThx : GameAction::SkipNxt);
  ShowLine(&first);
}

void MainMissionUIController::ShowLine(const Dialog* line) {
  line_ = line;
  EndDialog->Node().SetActive(line != nullptr);
  if (!line) return;
  SpeakCharacterIcon->SetSprite(RZItemMgr::GetItemIconImageName(line->bigIcon));
  SpeakCharacterName->SetText(L10n::GetText(line->nameLink));
  CurDialogTxt->SetText(L10n::GetText(line->detailLink));
}

void MainMissionUIController::NextDialog() {
  if (const Dialog* next = line_ ? DialogMgr::Find(line_->next) : nullptr)
    ShowLine(next);
  else
    EndTalk();
}

void MainMissionUIController::EndTalk() {
  if (!line_) return;
  if (!isThanks_) return CloseReward();
  ShowLine(nullptr);
  ShowMissionReward();
}

bool MainMissionUIController::GoOn() {
  if (line_)
    NextDialog();
  else if (GetRewardPopup->Node().ActiveSelf())
    CloseReward();
  else if (chapterFin->isCanNext)
    SkipChapterFinish();
  else
    return isRewarding;  // a sequence plays, and leads on by itself
  return true;
}

// --- between two chapters ---

// The game was closed before the player had seen the chapter's end.
void MainMissionUIController::TryCelebrateChapter() {
  const int chapter = Cursors().ChapterToCelebrate();
  if (isRewarding || chapter == -1) return;
  chapterIndex_ = chapter;
  missionIndex_ = int(Chapter().missionGroup.size()) - 1;
  RefreshCurPage();
  SetButtonsLive(false);
  ShowChapterFinish();
}

// The page still shows the finished chapter. Its reward was paid in the run; here the player learns what it was.
void MainMissionUIController::ShowChapterFinish() {
  isChangeNewChapter = MainMissionManager::CheckNewChapterUnlock(Mission().Id);
  const MissionChapter& chapter = Chapter();
  ChapterTxt->SetText(L10n::GetText(chapter.nameLink));
  if (!chapter.rewardIcon.empty()) ChapterRewardIcon->SetSprite(RZItemMgr::GetItemIconImageName(chapter.rewardIcon[0]));
  ChapterRewardTxt->SetText(chapter.rewardExplainLink.empty() ? "" : L10n::GetText(chapter.rewardExplainLink[0]));
  ChapterFinishBtn->UnregisterClick();
  ChapterFinishBtn->Node().SetActive(true);
  ChapterFinish->SetActive(true);
  ChapterFinishAnim->Play(true, false);
}

void MainMissionUIController::SkipChapterFinish() {
  if (ChapterFinish->ActiveSelf()) chapterFin->Skip();
}

void MainMissionUIController::TurnPage(bool forwards) {
  chapterChange->ResetAnim();
  ChapterChange->SetLocalEuler({0, forwards ? 180 : 0, 0});
  ChapterChange->SetActive(true);
  ChapterChangeAnim->Play(true, false);
}

void MainMissionUIController::UpdateChapterChange() {
  if (chapterFin->isCanNext) ChapterFinishBtn->RegisterClick(*gameStateManager, GameAction::ChapterChangeAnim);
  if (chapterFin->autoNext) {
    chapterFin->ResetAnim();
    Cursors().MarkCelebrated();
    ChapterFinishBtn->Node().SetActive(false);
    ChapterFinish->SetActive(false);
    if (!isChangeNewChapter) return InitCurMission();  // the story is over
    turnsToNewChapter_ = true;
    TurnPage(true);
  }
  if (turnsToNewChapter_ && chapterChange->showNewChapterLock) LockPart->SetActive(true);
  if (chapterChange->chapterChangeEnd) {
    chapterChange->ResetAnim();
    ChapterChange->SetActive(false);
    if (std::exchange(turnsToNewChapter_, false)) {
      LockPart->SetActive(true);
      ChapterUnlockAnim->Play(true, false);
    }
  }
  if (std::exchange(chapterUnlock->chapterFresh, false)) InitCurMission();
  if (chapterUnlock->unlockFinish) {
    isChangeNewChapter = false;
    chapterUnlock->ResetAnim();
    LockPart->SetActive(false);
    Main::Instance().viVivorGuideMgr->TriggerGuide();
  }
}

}  // namespace game
