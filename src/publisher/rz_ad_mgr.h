#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/world.h"
#include "foundation/threading/singleton.h"

namespace game {

class BaseGameState;

// Decides when an interstitial shows, and in which states the banner does. States are known by their names.
class RZADMgr : public Singleton<RZADMgr> {
 public:
  void OnStateEnter(const BaseGameState& state, const BaseGameState* previousState);
  bool CheckIsCanShowInterstitial(std::string_view /*previousState*/, std::string_view /*enteredState*/) {
    return false;
  }
  void InterestitialAD_Show() {}
  void BannerAD_Show(float) { engine::Unbuilt("interstitials and banners"); }
  void HideBanner() {}
  bool IsCanShowBanner() const { return false; }

  std::vector<std::string> StateList_Banner;
  int m_BannerHeight = 135;  // units of the interface
};

}  // namespace game
