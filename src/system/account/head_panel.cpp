/*
 * Draws a head's icon from an item id, either as a panel with worn and locked marks that answers a
 * click, or as a bare picture. Item ids go through HeadOrFirst before they are looked up, so a
 * profile without a usable head still shows one. HeadPanel keeps the resulting id and hands that
 * one to its click callback.
 */
#include "system/account/head_panel.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "shell/main.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

CLASS(HeadPanel).MustBind();
CLASS(PlayerHeadComponent);

namespace {

// A new profile has the head 0 and a foreign picture -1; neither is a head's item.
int HeadOrFirst(int itemId) {
  constexpr int kFirstHead = 130001;
  const GameItemsData* item = GameItemsDataMgr::Find(itemId);
  return item && item->type == ItemType::HeadIcon ? itemId : kFirstHead;
}

}  // namespace

void HeadPanel::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("HeadIcon", HeadIcon)("m_Dressed", m_Dressed)("m_Locked", m_Locked)("m_RedPoint", m_RedPoint);
}

// Both ids are resolved before they are compared: with a stored head of 0, the panel of 130001
// counts as worn. The worn head never shows the lock, even with an ownedCount of 0.
void HeadPanel::Init(int itemId, int ownedCount, bool showMarks) {
  m_itemId = HeadOrFirst(itemId);
  HeadIcon->SetSprite(RZItemMgr::GetItemIconById(m_itemId));
  const bool isWorn = m_itemId == HeadOrFirst(Main::Instance().rzPlayerInfoMgr->GetSystemHeadId());
  m_Dressed->SetActive(showMarks && isWorn);
  m_Locked->SetActive(showMarks && !isWorn && ownedCount <= 0);
  m_RedPoint->SetActive(false);
}

void HeadPanel::OnPointerClick(engine::PointerEvent&) {
  if (m_onClickAction) m_onClickAction(m_itemId);
}

void PlayerHeadComponent::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_ImageIcon", m_ImageIcon).Optional("m_ImageFrame", m_ImageFrame).Optional("m_ImageBottom", m_ImageBottom);
}

void PlayerHeadComponent::Init(int itemId) { Init(RZItemMgr::GetItemIconById(HeadOrFirst(itemId))); }
void PlayerHeadComponent::Init(engine::Sprite* sprite) { m_ImageIcon->SetSprite(sprite); }

// An absent head passes the test and gives 0, which ends as the first head.
void PlayerHeadComponent::Init(const std::optional<std::string>& head) {
  if (RZPlayerInfoMgr::IsSystemHead(head)) Init(RZPlayerInfoMgr::GetSystemHeadId(head));
}

}  // namespace game
