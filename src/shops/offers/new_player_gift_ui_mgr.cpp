#include "shops/offers/new_player_gift_ui_mgr.h"

#include "data/save/net_mgr.h"
#include "shell/player_data.h"

namespace game {

bool NewPlayerGiftUIMgr::NewPlayerInfoPanalShow() const { return Record().NewPlayerInfoPanalShow; }

void NewPlayerGiftUIMgr::SetRecord(bool isShow) {
  Record().NewPlayerInfoPanalShow = isShow;
  NetMgr::Instance().SaveToServer(UpdateType::newPlayerGiftPanelShow);
}

}  // namespace game
