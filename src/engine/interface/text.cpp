#include "engine/interface/text.h"

#include "engine/drawing/texture.h"
#include "engine/interface/canvas.h"
#include "engine/interface/effects.h"
#include "engine/interface/font.h"
#include "engine/interface/shown_text.h"
#include "engine/objects/scene_object.h"

namespace engine {

CLASS(Text);

void Text::Describe(Fields& f) {
  Graphic::Describe(f);
  f("Text", text_)("Font", font_)("Size", size_)("Bold", bold_)("Alignment", alignment_)("LineSpacing", lineSpacing_);
  f("Markup", markup_)("Wrap", wrap_)("Truncate", truncate_)("BestFit", bestFit_)("MinSize", smallest_)("MaxSize",
                                                                                                        largest_);
}

void Text::SetText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  Changed();
}

void Text::SetFitSizes(float smallest, float largest) {
  Set(smallest_, smallest);
  Set(largest_, largest);
}

Font& Text::GetFont() const { return font_ ? *font_ : Font::Default(); }

void Text::Changed() {
  measureOld_ = true;
  ArrangeAnew();
  Layout::MarkDirty(Area());
}

void Text::ArrangeAnew() {
  layoutOld_ = true;
  MarkShape();
}

TextStyle Text::Style() const {
  TextStyle style;
  style.font = &GetFont();
  style.size = size_;
  style.bold = bold_;
  style.markup = markup_;
  style.alignment = alignment_;
  style.lineSpacing = lineSpacing_;
  style.wrap = wrap_;
  style.truncate = truncate_;
  if (bestFit_) {
    style.smallest = smallest_;
    style.largest = largest_ > 0 ? largest_ : size_;
  }
  return style;
}

std::string Text::Shown() const { return markup_ ? shownText(text_) : text_; }

const TextLayout& Text::LaidOut() {
  Vec2 room = Area().Size();  // may itself change the rectangle
  if (std::exchange(layoutOld_, false)) {
    layout_.SetText(Shown(), Style());
    layout_.Arrange(room);
  }
  return layout_;
}

Vec2 Text::UpperLeft() const {
  Rect area = Area().LocalRect();
  return {area.x, area.y + area.height};
}

std::optional<Rect> Text::BoxAt(size_t byte) {
  for (const TextLayout::Sign& sign : LaidOut().Signs()) {
    if (sign.at != byte || !sign.shown) continue;
    Rect box = layout_.BoxOf(sign);
    Vec2 corner = UpperLeft();
    return Rect{box.x + corner.x, box.y + corner.y, box.width, box.height};
  }
  return std::nullopt;
}

LayoutSize Text::SizeAlong(Axis axis) const {
  if (std::exchange(measureOld_, false)) measure_.SetText(Shown(), Style());
  std::optional<float> width;
  if (axis == Axis::Vertical && wrap_) width = Area().Size().x;
  return {-1, std::ceil(measure_.Measure(width)[int(axis)]), -1};
}

Texture* Text::MainTexture() const { return &GlyphTexture::Get(); }

void Text::FillMesh(UiMesh& mesh) {
  LaidOut();
  auto* outline = Get<Outline>();
  if (outline && outline->Running()) {
    Color color = outline->EffectColor();
    color.a *= GetColor().a;
    AddSigns(mesh, outline->ReachAround(layout_.UsedSize()), &color);
  }
  AddSigns(mesh, 0, nullptr);
}

void Text::AddSigns(UiMesh& mesh, float outline, const Color* all) {
  Canvas* canvas = Canvas::Of(Node());
  float pixels = canvas ? canvas->PixelsPerUnit() : 1;
  Font& font = GetFont();
  Vec2 corner = UpperLeft();
  uint32_t common = PackColor(all ? *all : GetColor());
  for (const TextLayout::Sign& sign : layout_.Signs()) {
    if (!sign.shown || sign.sign == 0) continue;
    Font::Glyph glyph = font.Find(sign.sign, sign.size * pixels, sign.bold, outline * pixels);
    if (glyph.place.width <= 0 || mesh.vertices.size() + 4 > 65536) continue;
    uint32_t color = common;
    if (sign.hasColor && !all)
      color = PackColor({sign.color.r, sign.color.g, sign.color.b, sign.color.a * GetColor().a});
    Vec2 pen = glm::round((corner + sign.pen) * pixels);
    Vec2 low = (pen + Vec2(glyph.place.x, glyph.place.y)) / pixels;
    Vec2 high = low + Vec2(glyph.place.width, glyph.place.height) / pixels;
    const Rect& uv = glyph.uv;
    size_t first = mesh.vertices.size();
    mesh.AddVertex({low.x, high.y}, {uv.x, uv.y + uv.height}, color);
    mesh.AddVertex(high, {uv.x + uv.width, uv.y + uv.height}, color);
    mesh.AddVertex({high.x, low.y}, {uv.x + uv.width, uv.y}, color);
    mesh.AddVertex(low, {uv.x, uv.y}, color);
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first, first + 2, first + 3);
  }
}

}  // namespace engine
