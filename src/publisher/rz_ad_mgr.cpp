#include "publisher/rz_ad_mgr.h"

#include <algorithm>

#include "shell/states/base_game_state.h"

namespace game {

void RZADMgr::OnStateEnter(const BaseGameState& state, const BaseGameState* previousState) {
  if (state.GameState == GameStates::Home) return;  // the hub decides about ads by itself
  const std::string name = engine::NameOf(state.GameState);
  if (previousState && CheckIsCanShowInterstitial(engine::NameOf(previousState->GameState), name) &&
      previousState->GameState != GameStates::RZLoading) {
    InterestitialAD_Show();
  }
  if (std::find(StateList_Banner.begin(), StateList_Banner.end(), name) != StateList_Banner.end())
    BannerAD_Show(0);
  else
    HideBanner();
}

}  // namespace game
