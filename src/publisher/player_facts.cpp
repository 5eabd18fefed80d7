#include "publisher/player_facts.h"

#include <cmath>

#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "shell/main.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

using engine::Json;

namespace {

const LoginBody* RecordIfAny() { return NetMgr::Instance().m_body.get(); }

}  // namespace

std::string PlayerFacts::RoleId() { return RecordIfAny() ? std::to_string(RecordIfAny()->roleId) : ""; }

Json PlayerFacts::RoleName() {
  const auto& name = Main::Instance().rzPlayerInfoMgr->GetPlayerName();
  return name ? Json(*name) : Json();
}

int PlayerFacts::CreateTime() { return RecordIfAny() ? int(RecordIfAny()->createTime / 1000) : -1; }

int PlayerFacts::RoundedCreateTime() {
  return RecordIfAny() ? int(std::llround(float(RecordIfAny()->createTime) / 1000.0f)) : -1;
}

int PlayerFacts::ActiveDays() { return RecordIfAny() ? RecordIfAny()->activityDay : -1; }
int PlayerFacts::Currency(ItemType type) { return RecordIfAny() ? Main::Instance().rzItemMgr->GetCurrency(type) : 0; }

Json PlayerFacts::Balances() {  // the ids are the publisher's, not those of our items
  return Json::Items{Json::Members{{"id", 1}, {"num", Currency(ItemType::Gold)}},
                     Json::Members{{"id", 2}, {"num", Currency(ItemType::Token)}}};
}

}  // namespace game
