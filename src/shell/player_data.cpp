#include "shell/player_data.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "shell/main.h"

namespace game {

LoginBody& Record() { return *NetMgr::Instance().m_body; }
RZItemMgr& Items() { return *Main::Instance().rzItemMgr; }

}  // namespace game
