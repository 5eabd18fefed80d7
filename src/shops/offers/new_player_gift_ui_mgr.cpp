#include "shops/offers/new_player_gift_ui_mgr.h"

#include "data/save/net_mgr.h"

namespace game {

bool NewPlayerGiftUIMgr::NewPlayerInfoPanalShow() const { return NetMgr::Instance().m_body->NewPlayerInfoPanalShow; }

void NewPlayerGiftUIMgr::SetRecord(bool isShow) {
  NetMgr::Instance().m_body->NewPlayerInfoPanalShow = isShow;
  NetMgr::Instance().SaveToServer(UpdateType::newPlayerGiftPanelShow);
}

}  // namespace game
