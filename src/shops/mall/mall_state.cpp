/*
 * Slides the mall's page in from above, then lets it scroll while a row of spots marks the place.
 * The enabled flag of scroll tells the two phases apart: OnAwake clears it and lifts the content,
 * each update moves the content down, and on arrival the flag is set and updates mark the spots
 * instead. The state goes back on closing, drops the purchase actions and offers the others to the
 * tab bar before the base class.
 */
#include "shops/mall/mall_state.h"

#include "data/save/app_const.h"
#include "engine/interface/image.h"
#include "engine/interface/scroll_rect.h"
#include "engine/interface/sprite.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "home/hub/bottom_panel.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action.h"

namespace game {

CLASS(MallUIController).MustBind();

namespace {
constexpr float kSlideFrom = 1000;   // units above its place
constexpr float kSlideTo = -50;      // a little too far: the list springs back
constexpr float kSlideSpeed = 3000;  // units a second
}  // namespace

void MallUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("BottomPanel", bottomPanel)("MagatamaModule", MagatamaModule)("scroll", scroll)("SpotList", SpotList);
  f("SpotSprite1", SpotSprite1)("SpotSprite2", SpotSprite2);
}

void MallUIController::OnAwake() {
  bottomPanel->OnSelectedPage(BottomPanel::kMall);
  AppConst::Get().OpenPay = SdkCenterManager::Instance().GetPlatformId() == AppConst::toutiao;
  MagatamaModule->SetActive(AppConst::Get().OpenPay);
  scroll->SetEnabled(false);
  scroll->Content()->SetAnchoredPosition({0, kSlideFrom});
}

void MallUIController::OnUpdate() {
  if (scroll->Enabled())
    MarkPage();
  else
    Slide();
}

void MallUIController::Slide() {
  engine::UiRect& page = *scroll->Content();
  // The way from 1000 to -50 takes 1050 / 3000 = 0.35 seconds; max stops a long frame from
  // overshooting.
  const float y = std::max(kSlideTo, page.AnchoredPosition().y - kSlideSpeed * engine::Time::Delta());
  page.SetAnchoredPosition({0, y});
  // Comparing floats exactly works here, because max returns kSlideTo itself at the end.
  scroll->SetEnabled(y == kSlideTo);
}

void MallUIController::MarkPage() {
  const engine::UiRect& page = *scroll->Content();
  const float hidden = page.Size().y - scroll->Viewport().Size().y;
  // A page no taller than its viewport can't scroll and counts as being at the top.
  const float scrolled = hidden > 0 ? engine::Clamp01(page.AnchoredPosition().y / hidden) : 0;
  const auto current = size_t(std::lround(scrolled * float(SpotList.size() - 1)));
  for (size_t i = 0; i < SpotList.size(); ++i) SpotList[i]->SetSprite(i == current ? SpotSprite1 : SpotSprite2);
}

void MallState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoBack();
    case GameAction::Shop:
    case GameAction::Buy:
    case GameAction::Box:
    case GameAction::Suit:
    case GameAction::Combine:
      return;
    default:
      if (!BottomPanel::Follow(*this, action)) BaseGameState::OnAction(action, data);
  }
}

}  // namespace game
