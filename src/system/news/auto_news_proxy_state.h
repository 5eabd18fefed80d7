#pragma once
#include "shell/fc_eventing_app_session.h"
#include "shell/main.h"
#include "system/news/news_proxy_state.h"

namespace game {

// News that open without being asked for.
class AutoNewsProxyState : public NewsProxyState {
 public:
  using NewsProxyState::NewsProxyState;

  void OnEnter(BaseGameState* previousState, const Value& data) override {
    AutoNewsShowInSession = Main::Instance().AppSession->SessionId();
    NewsProxyState::OnEnter(previousState, data);
  }

  int AutoNewsShowInSession = -1;  // the session in which they were last shown
};

}  // namespace game
