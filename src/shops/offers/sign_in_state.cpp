#include "shops/offers/sign_in_state.h"

#include <algorithm>

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "popups/alert_state.h"
#include "shell/actions/game_action_button.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shops/offers/daily_sign_in.h"

namespace game {

CLASS(SignInItem).MustBind();
CLASS(SignInUIController).MustBind();

namespace {

bool IsChest(int itemId) {
  const ItemType type = RZItemMgr::GetItemData(itemId).type;
  return type >= ItemType::Box && type < ItemType::BoxExp;
}

}  // namespace

void SignInState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  isTaken_ = false;
}

void SignInState::OnUpdate() {
  PopupState::OnUpdate();
  if (isTaken_ && gameStateManager->CurrentState == this) GoBack();
}

void SignInState::TakeAward() {
  const SignInData* day = DailySignIn::Take();
  if (!day) return;
  isTaken_ = true;
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const ItemPairs award = items.JudgeDebrisExchange(day->award);
  items.AddItems(award, GameItemChangedReason::Sign);
  GameDataManager::SaveAll();
  Screen().ShowDays();
  // A chest lists what it held by itself.
  if (std::ranges::none_of(award, [](const ItemPair& item) { return IsChest(item[0]); }))
    gameStateManager->StateOf<AlertState>().ShowReward(award, CommonRewardUIType::CommonPanel, false);
}

void SignInState::OnAction(GameAction action, const Value& data) {
  if (action == GameAction::Close || action == GameAction::BackButton) return GoBack();
  if (action == GameAction::Check) return TakeAward();
  BaseGameState::OnAction(action, data);
}

void SignInUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_SignInItemList", m_SignInItemList)("m_SignBtn", m_SignBtn)("box", box);
}

void SignInUIController::OnAwake() {
  m_SignBtn->RegisterClick(*gameStateManager, GameAction::Check);
  ShowDays();
}

void SignInUIController::ShowDays() {
  const auto days = SignInDataMgr::List();
  const bool isDue = DailySignIn::IsDue();
  const int taken = DailySignIn::Taken();
  for (int i = 0; i < int(m_SignInItemList.size()); ++i) {
    SignInItem& cell = *m_SignInItemList[size_t(i)];
    const bool hasDay = i < int(days.size());
    cell.Node().SetActive(hasDay);
    if (hasDay) cell.InitView(days[size_t(i)], isDue ? i == taken : i == taken - 1, i < taken, nullptr);
  }
  m_SignBtn->Node().SetActive(isDue);
}

engine::SceneObject* SignInUIController::GetBoxItem(int itemId) const {
  const size_t index = size_t(RZItemMgr::GetItemData(itemId).quality - 1);
  return IsChest(itemId) && index < box.size() ? box[index].Get() : nullptr;
}

void SignInItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_CountText", m_CountText)("m_IconImg", m_IconImg)("m_Mask", m_Mask)("m_CurrentDay", m_CurrentDay);
  f("boxTan", boxTan);
}

void SignInItem::InitView(const SignInData& day, bool currentDay, bool isMask, const engine::SceneObject* box) {
  m_Mask->SetActive(isMask);
  m_CurrentDay->SetActive(currentDay);
  m_CountText->SetText(std::to_string(day.iconNum));
  m_IconImg->Node().SetActive(!box);
  ClearCells(*boxTan);
  if (box) return engine::Instantiate(*box, boxTan.Get()).SetActive(true);
  m_IconImg->SetSprite(RZItemMgr::GetSignIcon(day.icon));
  m_IconImg->Node().SetLocalScale(engine::Vec3(IsChest(day.award.at(0).at(0)) ? 1.4f : 1));
}

}  // namespace game
