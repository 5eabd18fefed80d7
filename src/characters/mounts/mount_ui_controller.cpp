/*
 * Draws the mount screen: the list's entries, the preview of one mount, the skill panel and the
 * controller that holds them. MountPreview::InitView takes a mount's row, and its buy and video
 * buttons send that row along with their actions. The result comes back as an item change event,
 * on which RefreshDebris redraws the count or closes the preview. Whether the hero's skate shows
 * follows from whether the preview is active, so RefreshMountState has to run after each change of
 * that.
 */
#include "characters/mounts/mount_ui_controller.h"

#include "characters/common_bg_controller.h"
#include "characters/items/gear_trade.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "home/hub/bottom_panel.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/lists/scroll_view.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(MountItem).MustBind();
CLASS(MountPreview).MustBind();
CLASS(MountSkillView).MustBind();
CLASS(MountUIController).MustBind();

void MountItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_BgIcon", m_BgIcon)("m_ImgIcon", m_ImgIcon);
}

void MountItem::UpdateItem(int mountId) {
  id = mountId;
  m_BgIcon->SetSprite(RZItemMgr::GetItemColorById(id, FramIconBgType::Mounts));
  m_ImgIcon->SetSprite(RZItemMgr::GetItemIconById(id));
}

void MountItem::OnPointerClick(engine::PointerEvent&) {
  // An entry without an action ignores the tap.
  if (m_onClickAction) m_onClickAction(*this);
}

// --- the preview ---

void MountPreview::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ItemIconImg", m_ItemIconImg)("m_NameText", m_NameText)("m_ProgressText", m_ProgressText)("m_DesText", m_DesText);
  f("m_DebrisBtn", m_DebrisBtn)("m_BuyBtn", m_BuyBtn)("m_PriceIconImg", m_PriceIconImg)("m_PriceText", m_PriceText);
  f("m_JumpBtn", m_JumpBtn);
}

void MountPreview::StartUp() {
  // The listener is added once for the preview, not per mount; RefreshDebris sorts out which
  // events concern the mount on show.
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE, {this, &MountPreview::RefreshDebris});
}

void MountPreview::InitView(FCGameStateManager& states, const GameItemsData& mount) {
  // Keeps a pointer to the row and not a copy, so the row must outlive the preview's use of it. It
  // stays set after Close.
  mount_ = &mount;
  // Active before the rest, since RefreshMountState at the end reads this to decide whether the
  // skate shows.
  Node().SetActive(true);
  m_NameText->SetText(mount.name);
  m_DesText->SetText(mount.desc);
  m_ItemIconImg->SetSprite(RZItemMgr::GetItemIconById(mount.Id));
  // Registered anew for each mount, as the row travels with the click.
  m_BuyBtn->RegisterClick(states, GameAction::Buy, engine::Value::Of(mount));
  m_DebrisBtn->RegisterClick(states, GameAction::WatchVideo, engine::Value::Of(mount));
  InitBtnState();
  ShowPrice();
  RefreshMountState();
}

void MountPreview::Close() {
  Node().SetActive(false);
  RefreshMountState();
}

void MountPreview::InitBtnState() {
  constexpr int kFromLevel = 4, kFromElsewhere = 7, kOnlyDescribed = 9;  // ways to unlock
  // Price and way to unlock are judged apart. A mount with a price and unlock 7 shows all three
  // buttons and the description; one without a price and with unlock 9 shows the description
  // alone.
  const bool isSold = PriceOf(*mount_).has_value();
  const bool leadsThere = mount_->unlock == kFromLevel || mount_->unlock == kFromElsewhere;
  m_BuyBtn->Node().SetActive(isSold);
  m_DebrisBtn->Node().SetActive(isSold);
  m_JumpBtn->Node().SetActive(leadsThere);
  m_DesText->Node().SetActive(leadsThere || mount_->unlock == kOnlyDescribed);
}

void MountPreview::ShowPrice() {
  const std::vector<int>& fragments = mount_->composeitem;
  // The first number is the fragment's item id and the second how many are needed, so a list that
  // isn't empty must hold both. With 3 held of 20 the text is "3/20".
  m_ProgressText->SetText(fragments.empty() ? "" : engine::Format("{0}/{1}", FragmentsHeldOf(*mount_), fragments[1]));
  const auto price = PriceOf(*mount_);
  if (!price) return;
  // A price is a pair as well: the id of the item to pay with, then the amount.
  m_PriceIconImg->SetSprite(RZItemMgr::GetItemIconById((*price)[0]));
  m_PriceText->SetText(std::to_string((*price)[1]));
}

void MountPreview::RefreshDebris(const engine::Value& changedItemId) {
  // An event without an id counts as -1. Mounts without fragments, and changes to other items, are
  // passed over.
  if (!mount_ || mount_->composeitem.empty() || changedItemId.Or(-1) != mount_->composeitem[0]) return;
  ShowPrice();
  // With 20 needed, the 19th fragment only redraws the text, while the 20th also closes the
  // preview.
  if (FragmentsHeldOf(*mount_) >= mount_->composeitem[1]) Close();
}

void MountPreview::RefreshMountState() {
  // Needs a selected character with a controller; neither is checked for here.
  FCCharacterController& hero = *Main::Instance().characterManager->SelectedCharacter->characterController;
  // The hero's state is refreshed only on the way in. On closing, just the skate is hidden.
  if (Node().ActiveSelf()) hero.RefreshState();
  hero.SkateTransform->SetActive(Node().ActiveSelf());
}

// --- the skill, and the screen ---

void MountSkillView::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_SkillIconImg", m_SkillIconImg)("m_SkillNameText", m_SkillNameText)("m_SkilldescText", m_SkilldescText);
}

void MountSkillView::InitView(int skillItemId) {
  const GameItemsData* skill = GameItemsDataMgr::Find(skillItemId);
  // An unknown id hides the panel and leaves its old texts in place, unseen until the next known
  // skill overwrites them.
  Node().SetActive(skill != nullptr);
  if (!skill) return;
  m_SkillIconImg->SetSprite(RZItemMgr::GetBuffIconById(skillItemId));
  m_SkillNameText->SetText(skill->name);
  m_SkilldescText->SetText(skill->desc);
}

void MountUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_ScrollRect", m_ScrollRect)("mountPreview", mountPreview)("mountSkillView", mountSkillView);
  f("BottomPanel", bottomPanel).Optional("m_commonBgController", m_commonBgController);
}

// Marks the mounts' tab as the chosen one in the tab bar.
void MountUIController::OnAwake() { bottomPanel->OnSelectedPage(BottomPanel::kMounts); }

void MountUIController::InitView() {
  m_ScrollRect->Clear();
  if (m_commonBgController) m_commonBgController->SetCharacterToRT();
  // Brings the hero in line with the preview on every entry: if it is closed, the skate is hidden.
  mountPreview->RefreshMountState();
}

}  // namespace game
