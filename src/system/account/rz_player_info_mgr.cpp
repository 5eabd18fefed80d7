/*
 * Keeps the player's name and head and carries each change to the server, the save and the screen.
 * A change is made in m_MyNameInfo first; SaveToServer then copies that into the record, saves it
 * and fires the event that PlayerInfoState listens to. Init has to run before any change, or the
 * copy would replace the stored profile with one that was never loaded.
 */
#include "system/account/rz_player_info_mgr.h"

#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_login_mgr.h"
#include "data/save/user_requests.h"
#include "engine/content/fields_json.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {

// Only to let the server know: whatever it replies changes nothing here.
template <class Request>
void Announce(const char* path, const std::string& value) {
  // The braces fill Request in order, so its first field has to be the id and its second the
  // value.
  NetMgr& net = NetMgr::Instance();
  net.PostForHttp(path, net.FormatReqStr(engine::RecordText(Request{net.GetUniquenessUUID(), value})));
}

}  // namespace

void RZPlayerInfoMgr::Init() { m_MyNameInfo = Record().playerInfo.value_or(PlayerInfo()); }

int RZPlayerInfoMgr::GetRoleId() const { return Record().roleId; }

// The first change is free. ChangeName holds the currency's type at 0 and the price at 1.
int RZPlayerInfoMgr::GetRenamePrice() const {
  return GetChangeNameCount() == 0 ? 0 : DefaultConfigMgr::Get().ChangeName.at(1);
}

// With a price of 100, a player who has 99 gets false and nothing changes, while 100 is enough.
// The price is read before ChangePlayerName, which counts the change.
bool RZPlayerInfoMgr::TryBuyName(const std::string& name) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  const auto currency = ItemType(DefaultConfigMgr::Get().ChangeName.at(0));
  const int price = GetRenamePrice();
  if (items.GetCurrency(currency) < price) return false;
  if (price > 0) items.SubCurrency(currency, price, GameItemChangedReason::ChangedName);
  ChangePlayerName(name);
  return true;
}

void RZPlayerInfoMgr::ChangePlayerName(const std::string& name) {
  m_MyNameInfo.NameStr = name;
  ++m_MyNameInfo.ChangeNum;
  Announce<SetNameReq>(Protocol::SetName, name);
  SaveToServer();
}

// The head is kept as text: 130001 is stored as "130001", and GetSystemHeadId turns it back into
// the number.
void RZPlayerInfoMgr::ChangePlayerHeadToSystem(int headId) {
  m_MyNameInfo.HeadId = std::to_string(headId);
  Announce<SetHeadReq>(Protocol::SetHead, *m_MyNameInfo.HeadId);
  SaveToServer();
}

// The count is checked first, so a head that is already owned is not given again.
void RZPlayerInfoMgr::ActiveHeadIcon(int itemId) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  if (items.GetItemInfo(itemId).Count == 0) items.OnChangeItem(itemId, 1, GameItemChangedReason::PlayerHead, true);
}

// The event comes last, so that listeners who read the profile at once find the change already in
// the record.
void RZPlayerInfoMgr::SaveToServer() {
  Record().playerInfo = m_MyNameInfo;
  NetMgr::Instance().SaveToServer(UpdateType::PlayerNameAndIcon);
  GameDataManager::SaveAll();  // together with the price of a new name
  Main::Instance().eventBus->FireEvent(CommonEvents::RZ_PLAYERINFO_UPDATE);
}

bool RZPlayerInfoMgr::IsSystemHead(const Head& head) {
  int id = 0;
  return !head || engine::ParseNumber(*head, id);
}

// No head gives 0, "130001" gives 130001, and a text that is not a number gives -1.
int RZPlayerInfoMgr::GetSystemHeadId(const Head& head) {
  int id = 0;
  return !head || engine::ParseNumber(*head, id) ? id : -1;
}

}  // namespace game
