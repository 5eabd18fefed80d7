#include "foundation/util/screen_settings.h"

#include "engine/drawing/screen.h"

namespace game {

using namespace engine;

namespace {

Vec2 ScreenSize() { return Vec2(Screen::Instance().Size()); }

}  // namespace

bool ScreenSettings::UseScreenClipping() { return ScreenSize().y / ScreenSize().x < MinSupportedAspectRatio; }
float ScreenSettings::SideClippingInPixels() {
  return (ScreenSize().x - ScreenSize().y / MinSupportedAspectRatio) * 0.5f;
}
float ScreenSettings::SideClippingInViewPortCoords() { return SideClippingInPixels() / ScreenSize().x; }
Rect ScreenSettings::CameraRect() {
  const float clip = SideClippingInViewPortCoords();
  return {clip, 0, 1 - 2 * clip, 1};
}
int ScreenSettings::AdjustedScreenWidth() { return int(ScreenSize().x * CameraRect().width); }
int ScreenSettings::AdjustedScreenHeight() { return int(ScreenSize().y * CameraRect().height); }

}  // namespace game
