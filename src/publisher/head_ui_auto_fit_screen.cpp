/*
 * Shifts a header by the notch and the ad banner, and checks after each frame's updates whether
 * the banner's permission has changed.
 */
#include "publisher/head_ui_auto_fit_screen.h"

#include "data/save/app_const.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "publisher/rz_ad_mgr.h"
#include "publisher/sdk_center_manager.h"

namespace game {

CLASS(HeadUIAutoFitScreen);

void HeadUIAutoFitScreen::FirstFrame() {
  anchoredPosition = Get<engine::UiRect>()->AnchoredPosition();
  RefreshBanner();
}

void HeadUIAutoFitScreen::LateTick() {
  if (PreState != RZADMgr::Instance().IsCanShowBanner()) RefreshBanner();
}

void HeadUIAutoFitScreen::RefreshBanner() {
  constexpr float kNotch = 30;
  const RZADMgr& ads = RZADMgr::Instance();
  PreState = ads.IsCanShowBanner();
  const float banner = PreState && AppConst::Get().IsAd ? float(ads.m_BannerHeight) : 0;
  const float offset = (SdkCenterManager::Instance().IsNotchScreen() ? kNotch : 0) + banner;
  // Counted from the authored position, so repeated calls don't add up: with a notch and a banner
  // of 50 the offset is 80.
  Get<engine::UiRect>()->SetAnchoredPosition(anchoredPosition - engine::Vec2(0, offset));
}

}  // namespace game
