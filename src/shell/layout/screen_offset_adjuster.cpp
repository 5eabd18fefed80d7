#include "shell/layout/screen_offset_adjuster.h"

#include "engine/drawing/screen.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/per_root.h"
#include "shell/layout/ui_manager.h"

namespace game {

using namespace engine;

CLASS(ScreenOffsetAdjuster);

namespace {
struct Offsets {
  float top = 0, bottom = 0;
};
PerRoot<Offsets> offsets;
}  // namespace

float ScreenOffsetAdjuster::TopOffset() { return offsets->top; }
float ScreenOffsetAdjuster::BottomOffset() { return offsets->bottom; }

void ScreenOffsetAdjuster::FootersRectMode::Describe(Fields& f) { f("Rect", Rect)("BackgroundMode", BackgroundMode); }

void ScreenOffsetAdjuster::Describe(Fields& f) {
  Component::Describe(f);
  f("RootRect", RootRect)("HeadersRect", HeadersRect)("ContentsRect", ContentsRect)("AddedBottomOffset",
                                                                                    AddedBottomOffset);
  f("FootersRect", FootersRect);
}

void ScreenOffsetAdjuster::Init(UIManager& manager) {
  uiManager = manager;
  if (manager.HasObstructions) Resize(true);
}

void ScreenOffsetAdjuster::Resize(bool enable) {
  const float sign = enable ? 1 : -1;
  *offsets = {sign * ScreenToCanvas(uiManager->StatusBar), sign * ScreenToCanvas(uiManager->HomeIndicator)};
  SimulateNotchOffset();
}

float ScreenOffsetAdjuster::ScreenToCanvas(float pixels) const {
  return RootRect->Size().y * pixels / float(Screen::Instance().Size().y);
}

void ScreenOffsetAdjuster::SimulateNotchOffset() {
  const Vec2 top(0, TopOffset()), bottom(0, AddedBottomOffset + BottomOffset());
  for (auto& rect : ContentsRect) rect->SetOffsets(rect->OffsetMin() + bottom, rect->OffsetMax() - top);
  for (auto& rect : HeadersRect) rect->SetOffsets(rect->OffsetMin(), rect->OffsetMax() + top);
  for (auto& [rect, isBackground] : FootersRect) {
    if (!rect) continue;
    if (isBackground)
      rect->SetOffsets(rect->OffsetMin() - bottom, rect->OffsetMax());
    else
      rect->SetSizeDelta(rect->SizeDelta() + bottom);
  }
}

}  // namespace game
