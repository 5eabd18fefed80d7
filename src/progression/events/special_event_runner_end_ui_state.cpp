#include "progression/events/special_event_runner_end_ui_state.h"

#include "audio/game_audio_event_manager.h"
#include "characters/skins/character_skin_group.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "progression/events/special_event_views.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/rz_ad_mgr.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(SpecialEventRunnerEndUIController).MustBind().Needs(engine::Bookmark, "Intro");

namespace {

constexpr float Avg = 0.3333f;          // each star takes a third of the bar
constexpr double kStarLightsAt = 0.33;  // the first star lights there, the second at twice that

}  // namespace

void SpecialEventRunnerEndUIState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Main::Instance().ShowUIType(ShowUIType::specialeventend);
}

void SpecialEventRunnerEndUIState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  RZADMgr::Instance().HideBanner();
}

void SpecialEventRunnerEndUIState::OnAction(GameAction action, const Value& data) {
  auto& screen = static_cast<SpecialEventRunnerEndUIController&>(*uiController);
  switch (action) {
    case GameAction::BackButton:
      if (!screen.IsCanBackMainPage()) return;  // stars that aren't opened would be lost
      [[fallthrough]];
    case GameAction::Close:
      ChangeState(GameStates::Home);
      return;
    case GameAction::OpenBox:
      if (!screen.IsCanBackMainPage()) return screen.RunIEAutoOpenReward();
      Main::Instance().gameAudioEventManager->SetMusicState(MusicState::StopAll);  // that page has the menus' piece
      ChangeState(GameStates::SpecialEventState);
      return Main::Instance().viVivorGuideMgr->TriggerGuide();
    case GameAction::SpecialEvent_Go:
      if (const auto& bar = SpecialEvents().CurrencyGoalState; bar && !screen.IsSucceed())
        event_views::StartRun(*this, *bar);
      return;
    case GameAction::SpecialEvent_Reward:
      screen.SetRewardIconInfoByIndex(data.Or(-1));
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void SpecialEventRunnerEndUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("CloseBtn", CloseBtn)("SpecialEventGoBtn", SpecialEventGoBtn)("OpenBoxBtn", OpenBoxBtn)("OpenBoxText", OpenBoxText);
  f("RewardBtnStars", RewardBtnStars)("RewardBtnStarsGray", RewardBtnStarsGray)("RewardIcon", RewardIcon);
  f("PnlSucceed", PnlSucceed)("PnlFail", PnlFail)("TitleText", TitleText)("TaskDescText", TaskDescText);
  f("ClickOpenText", ClickOpenText)("TaskIcon", TaskIcon)("TaskFillSlider", TaskFillSlider);
  f("TaskFailFill", TaskFailFill)("TargerStarIcons", TargerStarIcons)("RewardTarges", RewardTarges);
  f("SeqStar1", SeqStar1)("SeqStar2", SeqStar2)("SeqStar3", SeqStar3)("Plover_Seq", Plover_Seq);
  f("ItemFialParent", ItemFialParent)("ProgressAuClip", ProgressAuClip)("StarAuClip", StarAuClip);
  f("HeroImage", HeroImage).Optional("AuSource", AuSource);
}

void SpecialEventRunnerEndUIController::OnAwake() {
  if (!AuSource) AuSource = Get<engine::AudioSource>();
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  SpecialEventGoBtn->RegisterClick(*gameStateManager, GameAction::SpecialEvent_Go);
  OpenBoxBtn->RegisterClick(*gameStateManager, GameAction::OpenBox);
  for (size_t i = 0; i < RewardBtnStars.size(); ++i)
    RewardBtnStars[i]->RegisterClick(*gameStateManager, GameAction::SpecialEvent_Reward, int(i));

  HeroImage->SetSprite(Hero().skinData->DefaultSkin().Picture());
  stars_ = std::min(SpecialEvents().m_CurStage, int(RewardBtnStars.size()));  // the next start pays the others
  PnlSucceed->SetActive(IsSucceed());
  PnlFail->SetActive(!IsSucceed());
  CloseBtn->Node().SetActive(!IsSucceed());
  ClickOpenText->Node().SetActive(false);
  OpenBoxBtn->Node().SetActive(false);
  if (IsSucceed())
    RefreshSucceedPage();
  else
    RefreshFailPage();
  IsPlayingAnimation = true;
  event_views::PlaySound(AuSource.Get(), ProgressAuClip.Get());
  Plover_Seq->Play("Intro", false);
}

void SpecialEventRunnerEndUIController::RefreshSucceedPage() {
  RefreshPageClickText();
  if (!SpecialEvents().CurrentTask()) return;
  const int index = SpecialEvents().CurrentTargetIndex();
  CurRunFillAmountNextTime = float(index);
  RunFillAmount = std::min((SpecialEvents().GetFillAmount(index) + float(index)) * Avg, 1.f);
}

void SpecialEventRunnerEndUIController::RefreshFailPage() {
  const SpecialEventMission* task = SpecialEvents().CurrentTask();
  if (!task) return;
  TitleText->SetText(L10n::GetText(task->TitleL10));
  event_views::ShowIcon(*TaskIcon, *task);
  event_views::ShowDescription(*TaskDescText, *task, 0);
  event_views::ShowTargets(RewardTarges, *task);
  event_views::ShowPossibleRewards(*ItemFialParent);
  RunFillAmount = std::min(SpecialEvents().GetFillAmount(0) * Avg, 1.f);
  CurRunFillAmountNextTime = 1;
}

void SpecialEventRunnerEndUIController::RefreshPageClickText() {
  const bool done = IsCanBackMainPage();
  ClickOpenText->SetText(L10n::GetText(done ? "dialog.specialevent.clickback" : "dialog.specialevent.clickstar"));
  OpenBoxText->SetText(L10n::GetText(done ? "event.go_on" : "event.open"));
}

engine::Slider& SpecialEventRunnerEndUIController::Bar() const { return IsSucceed() ? *TaskFillSlider : *TaskFailFill; }

void SpecialEventRunnerEndUIController::OnUpdate() {
  if (!IsPlayingAnimation) return;
  if (CurRunFillAmountTime > CurRunFillAmountNextTime) return DropStars();
  CurRunFillAmountTime += engine::Time::Delta();
  const bool isOver = CurRunFillAmountTime >= CurRunFillAmountNextTime;
  const float value = RunFillAmount * (isOver ? 1 : CurRunFillAmountTime / CurRunFillAmountNextTime);
  event_views::SetBar(Bar(), value);
  for (int star = 0; star < std::min(stars_, 2); ++star)
    if (double(value) >= kStarLightsAt * (star + 1)) TargerStarIcons.at(size_t(star))->SetActive(true);
}

void SpecialEventRunnerEndUIController::DropStars() {
  IsPlayingAnimation = false;
  ClickOpenText->Node().SetActive(true);
  event_views::PlaySound(AuSource.Get(), nullptr);
  if (engine::UiRect* handle = Bar().HandleRect()) handle->Node().SetActive(false);
  if (stars_ == 3) TargerStarIcons.at(2)->SetActive(true);
  if (stars_ < 1 || stars_ > 3) return AllowOpening();
  sequencing::PloverSequence& drop = *(stars_ == 1 ? SeqStar1 : stars_ == 2 ? SeqStar2 : SeqStar3);
  drop.e_OnEndDelegate.Add(this, &SpecialEventRunnerEndUIController::PlayEndAnimation);
  drop.Play(true, false);
}

void SpecialEventRunnerEndUIController::AllowOpening() {
  IsCanOpenReward = true;
  OpenBoxBtn->Node().SetActive(true);
}

bool SpecialEventRunnerEndUIController::SetRewardIconInfoByIndex(int index) {
  if (!IsCanOpenReward || index < 0 || index >= std::min(stars_, int(RewardBtnStars.size())) ||
      std::ranges::find(RewardedIndexs, index) != RewardedIndexs.end())
    return false;
  event_views::PlaySound(AuSource.Get(), StarAuClip.Get());
  const SpecialEventsRewardItemInfo reward = SpecialEvents().GetSpecialEventRewardItemId();
  RewardedIndexs.push_back(index);
  RefreshPageClickText();
  engine::SceneObject& star = RewardBtnStars[size_t(index)]->Node();
  star.SetActive(false);
  RewardBtnStarsGray.at(size_t(index))->SetActive(false);
  ShowReward(star, reward.ItemId, reward.amound);
  return true;
}

void SpecialEventRunnerEndUIController::ShowReward(const engine::SceneObject& star, int itemId, int amount) {
  engine::SceneObject& shown = engine::Instantiate(*RewardIcon, &Node());
  shown.SetPosition(star.Position());
  shown.SetActive(true);
  const bool isItem = GameItemsDataMgr::Find(itemId) != nullptr;
  engine::SceneObject& icon = *shown.FindBelow("Icon");
  icon.SetActive(isItem);
  if (!isItem) return;
  icon.Get<engine::Image>()->SetSprite(RZItemMgr::GetItemIconLargeById(itemId));
  if (RZItemMgr::GetItemData(itemId).type == ItemType::Clothes) icon.Get<engine::Image>()->SetNativeSize();
  shown.FindBelow("AmoundText")->Get<engine::Text>()->SetText(amount > 1 ? engine::Format("+{0}", amount) : "");
}

void SpecialEventRunnerEndUIController::RunIEAutoOpenReward() {
  if (!IsCanOpenReward) return;
  while (AutoOpenIndex < stars_) {  // taps may have opened some
    if (SetRewardIconInfoByIndex(AutoOpenIndex++)) return;
  }
}

}  // namespace game
