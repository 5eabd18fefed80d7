#include "runner/hud/game_over_ui_controller.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/clips/state_player.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "foundation/text/localization_manager.h"
#include "home/builder/builder_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/rewards/boxes_manager.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(GameOverUIController).MustBind();
BIND_MEMBERS(GameOverUIController).Call<&GameOverUIController::PlayRaccoonBoxProgress>("PlayRaccoonBoxProgress");

namespace {

constexpr float kScoreRests = 1;       // seconds between the count and the raccoons
constexpr float kFullBoxRests = 0.8f;  // seconds before the guide's shade

std::string Grouped(int64_t number) { return engine::Format("{0:N0}", number); }

}  // namespace

void GameOverUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("GuideButtonClose", GuideButtonClose)("ButtonBuilder", ButtonBuilder)("ButtonRestart", ButtonRestart);
  f("ButtonBoxes", ButtonBoxes)("VideoButton", VideoButton)("BuilderRedPos", BuilderRedPos)("BoxRedPos", BoxRedPos);
  f("AllUI", AllUI)("LoadMask", LoadMask)("m_ScoreText", m_ScoreText)("GetGoldText", GetGoldText);
  f("ScorePlayTime", ScorePlayTime)("ScoreDelayPlayTime", ScoreDelayPlayTime);
  f("lb_enemy", lb_enemy)("TextRaccoons", TextRaccoons)("ProgressBar", ProgressBar)("ProgresslLight", ProgresslLight);
  f("IncreaseCurve", IncreaseCurve)("PerBoxFillTime", PerBoxFillTime)("BoxRewardAudio", BoxRewardAudio);
  f("EnemyFlySequence", EnemyFlySequence)("BoxRewardSequence", BoxRewardSequence);
  f("BoxOutMaxSequence", BoxOutMaxSequence).Optional("EnterAnimation", EnterAnimation);
  f("GetRewardPopup", GetRewardPopup)("RewardItemObj", RewardItemObj)("RewardItemIcon", RewardItemIcon);
  f("RewardItemNum", RewardItemNum)("RewardWorldIcon", RewardWorldIcon)("RewardWorldTxt", RewardWorldTxt);
}

void GameOverUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  Main& root = Main::Instance();
  LoadMask->SetActive(!std::exchange(Record().isFirstEnd, true));
  GuideButtonClose->RegisterClick(*gameStateManager, GameAction::Close);
  VideoButton->RegisterClick(*gameStateManager, GameAction::VideoRewards);
  ButtonBuilder->RegisterClick(*gameStateManager, GameAction::Map);
  ButtonRestart->RegisterClick(*gameStateManager, GameAction::Restart);
  ButtonBoxes->RegisterClick(*gameStateManager, GameAction::Box);
  GetRewardPopup->RegisterClick(*gameStateManager, GameAction::Confirm);
  AllUI->SetActive(false);
  isBoxFilling_ = root.viVivorGuideMgr->IsGameOverBoxGuide();
  GuideButtonClose->Node().SetActive(!isBoxFilling_);
  RefreshBtn();
  root.eventBus->AddListener(CommonEvents::AD_AWARD_COMPLETE, {this, &GameOverUIController::VideoDoubleDone});
  root.ShowUItype = ShowUIType::gameover;  // before the state is entered: the guide looks for this screen's step now
  root.viVivorGuideMgr->TriggerGuide();
}

// Early in the guide there is one way on, and in its step about boxes none until the box is full. A tip that is read
// on this screen can finish a step.
void GameOverUIController::RefreshBtn() {
  const int step = Record().finishGuideStep;
  const bool isFree = step >= GuideStep::MissionDone;
  const bool opensBox = step <= GuideStep::WayToBoxes && Main::Instance().viVivorGuideMgr->CanOpenGameoverBox;
  ButtonBuilder->Node().SetActive(isFree);
  ButtonRestart->Node().SetActive(isFree);
  ButtonBoxes->Node().SetActive(isFree || (opensBox && !isBoxFilling_));
}

void GameOverUIController::Init(const RunReceipt& receipt) {
  harvest_ = receipt.raccoons;
  gold_ = receipt.gold;
  tokenGold_ = receipt.tokenGold;
  ScoreValue = receipt.score;
  CurScorePlayTime = 0;
  IsPlayScoreAnimation = true;
  m_ScoreText->SetText("0");
  ShowGold(gold_);
  lb_enemy->SetText(Grouped(harvest_.count));
  SetRaccoonBar(float(harvest_.previousBalance));
  AllUI->SetActive(true);
  BuilderRedPos->SetActive(Main::Instance().builderManager->CheckIsHaveBuilderRedPos());
  BoxRedPos->SetActive(harvest_.boxWaited);
}

void GameOverUIController::OnUpdate() {
  OffsetedUIController::OnUpdate();
  RefreshBtn();
  if (IsPlayScoreAnimation) CountScore();
}

void GameOverUIController::CountScore() {
  CurScorePlayTime += engine::Time::Delta();
  const float counted = engine::Clamp01((CurScorePlayTime - ScoreDelayPlayTime) / ScorePlayTime);
  const int64_t score = std::llround(double(ScoreValue) * double(counted));
  m_ScoreText->SetText(Grouped(score));
  if (CurScorePlayTime < ScoreDelayPlayTime + ScorePlayTime + kScoreRests) return;
  IsPlayScoreAnimation = false;
  if (harvest_.count > 0)
    EnemyFlySequence->Play(true, false);
  else
    EnterAnimation2();
}

void GameOverUIController::VideoDoubleDone(const engine::Value&) {
  VideoButton->Node().SetActive(false);
  ShowGold(2 * int64_t(gold_));
}

// The gold of a mission's tokens stands apart, for the video doesn't double it.
void GameOverUIController::ShowGold(int64_t collected) {
  const std::string tokens = tokenGold_ > 0 ? engine::Format(" <size=44>+{0}</size>", tokenGold_) : "";
  GetGoldText->SetText(Grouped(collected) + tokens);
}

// --- the raccoons' bar ---

void GameOverUIController::SetRaccoonBar(float balance) {
  TextRaccoons->SetText(engine::Format("{0}/{1}", int(std::ceil(balance)), harvest_.perBox));
  const float share = harvest_.perBox > 0 ? balance / float(harvest_.perBox) : 0;
  ProgressBar->SetValue(share);
}

void GameOverUIController::PlayRaccoonBoxProgress() {
  if (harvest_.count <= 0 || harvest_.perBox < 1) return;
  ProgresslLight->SetActive(true);
  BoxRewardAudio.Play();
  const float boxes = float(harvest_.count) / float(harvest_.perBox);
  StartRoutine(FillRaccoonBar(PerBoxFillTime * (boxes + 1)));
}

engine::Routine GameOverUIController::FillRaccoonBar(float seconds) {
  const float perBox = float(harvest_.perBox);
  int filled = 0;
  for (float time = 0; time <= seconds;) {
    time += engine::Time::Delta();
    const float done = time < seconds ? engine::Clamp01(IncreaseCurve.Evaluate(time / seconds)) : 1;
    float balance = float(harvest_.previousBalance) + float(harvest_.count) * done - float(filled) * perBox;
    if (balance >= perBox) {
      balance -= perBox;
      OnBoxFilled(harvest_.previousBoxes + ++filled);
    }
    SetRaccoonBar(filled > 0 && balance == 0 ? perBox : balance);  // the last raccoon's box is seen full
    co_await engine::NextFrame{};
  }
  ProgresslLight->SetActive(false);
  if (isBoxFilling_) co_await engine::Seconds{kFullBoxRests};
  isBoxFilling_ = false;
  RefreshBtn();
  EnterAnimation2();
}

void GameOverUIController::OnBoxFilled(int boxes) {
  BoxesManager& manager = *Main::Instance().boxesManager;
  (boxes < manager.GetMaxRaccoonBoxCount() ? BoxRewardSequence : BoxOutMaxSequence)->Play(true, false);
  if (manager.IsCanShowOpenBoxRedPos()) BoxRedPos->SetActive(true);
}

// All is counted: the button of the next run calls for a tap.
void GameOverUIController::EnterAnimation2() {
  if (EnterAnimation && EnterAnimation->Running()) EnterAnimation->Play("ui_ZIZGameEndUI2");
}

// --- a chapter's rewards ---

void GameOverUIController::GetChapterReward() {
  const auto chapters = MissionChapterMgr::List();
  const auto index = size_t(MainMissionGlobalInstance::Instance().CurChapterIndex());
  if (index >= chapters.size()) return;
  const MissionChapter& chapter = chapters[index];
  if (rewardTypeIndex >= chapter.rewardType.size()) return;
  // All of them, however many pages show them.
  if (rewardTypeIndex == 0) Main::Instance().mainMissionManager->GrantChapterReward(chapter);
  ShowChapterReward(chapter, rewardTypeIndex++);
}

void GameOverUIController::ShowChapterReward(const MissionChapter& chapter, size_t index) {
  if (index >= chapter.rewardIcon.size() || chapter.rewardIcon[0].empty()) return;
  const bool isItem = chapter.rewardType[index] == "Item" && index < chapter.rewardNum.size() &&
                      chapter.rewardNum[index].size() == 2 &&
                      RZItemMgr::GetItemData(chapter.rewardNum[index][0]).type != ItemType::Clothes;
  GetRewardPopup->Node().SetActive(true);
  RewardItemObj->SetActive(isItem);
  RewardWorldIcon->Node().SetActive(!isItem);
  if (isItem) {
    RewardItemIcon->SetSprite(RZItemMgr::GetItemIconById(chapter.rewardNum[index][0]));
    RewardItemNum->SetText(engine::Format("+{0}", chapter.rewardNum[index][1]));
  } else {
    RewardWorldIcon->SetSprite(RZItemMgr::GetItemIconImageName(chapter.rewardIcon[index]));
  }
  const auto& explanations = chapter.rewardExplainLink;
  RewardWorldTxt->SetText(index < explanations.size() ? L10n::GetText(explanations[index]) : "");
}

void GameOverUIController::HideChapterReward() { GetRewardPopup->Node().SetActive(false); }

}  // namespace game
