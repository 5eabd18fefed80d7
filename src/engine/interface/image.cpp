#include "engine/interface/image.h"

#include "engine/drawing/texture.h"
#include "engine/interface/font.h"
#include "engine/interface/sprite.h"
#include "engine/interface/ui_rect.h"

namespace engine {

CLASS(Image);
CLASS(RawImage);

namespace {

// A sprite along one axis: corner, middle in one or several pieces, corner.
struct Slices {
  static constexpr int kMostRepeats = 64;
  struct Slice {
    float from, to, uvFrom, uvTo;
  };
  Slice all[kMostRepeats + 2];
  int count = 0, firstMiddle = 0, middles = 0;

  // `low` and `high` are the corners' parts of the sprite's `size`, in units.
  Slices(float from, float length, float size, float low, float high, bool repeat) {
    float squeeze = low + high > length ? length / (low + high) : 1;
    float start = from + low * squeeze, end = from + length - high * squeeze, middle = size - low - high;
    if (low > 0) all[count++] = {from, start, 0, low / size};
    firstMiddle = count;
    if (end - start > 0.001f && middle > 0) {
      middles = repeat ? std::clamp(int(std::round((end - start) / middle)), 1, kMostRepeats) : 1;
      float piece = (end - start) / float(middles);
      for (int i = 0; i < middles; ++i) {
        all[count++] = {start + piece * float(i), start + piece * float(i + 1), low / size, 1 - high / size};
      }
    }
    if (high > 0) all[count++] = {end, from + length, 1 - high / size, 1};
  }
  bool IsMiddle(int i) const { return i >= firstMiddle && i < firstMiddle + middles; }
  bool IsFrame() const { return middles > 0 && count > middles; }
};

}  // namespace

void Image::Describe(Fields& f) {
  Graphic::Describe(f);
  f("Sprite", sprite_)("Kind", kind_)("FillMethod", fillMethod_)("FillOrigin", fillOrigin_)("FillAmount", fillAmount_);
  f("Clockwise", clockwise_)("KeepAspect", keepAspect_);
}

Sprite* Image::GetSprite() const { return sprite_.Get(); }
Sprite* Image::Shown() const { return override_ ? override_.Get() : sprite_.Get(); }

void Image::SetSprite(Ref<Sprite> sprite) {
  if (sprite == sprite_) return;
  Vec2 before = sprite_ ? sprite_->Size() : Vec2(0), now = sprite ? sprite->Size() : Vec2(0);
  sprite_ = sprite;
  MarkShape();
  if (before != now) Layout::MarkDirty(Area());
}

void Image::SetOverrideSprite(Ref<Sprite> sprite) {
  if (sprite == override_) return;
  override_ = sprite;
  MarkShape();
}

void Image::SetNativeSize() {
  if (!sprite_) return;
  UiRect& area = Area();
  area.SetAnchors(area.AnchorMin(), area.AnchorMin());
  area.SetSizeDelta(sprite_->Size());
}

void Image::SetFill(FillMethod method, int origin, bool clockwise) {
  Set(kind_, ImageKind::Filled);
  Set(fillMethod_, method);
  Set(fillOrigin_, origin);
  Set(clockwise_, clockwise);
}

// Without a sprite it shares the texts' texture, unless a material of its own wants the whole range of coordinates.
Texture* Image::MainTexture() const {
  if (Sprite* sprite = Shown()) return sprite->GetTexture();
  return GetMaterial() ? nullptr : &GlyphTexture::Get();
}
Rect Image::Uv() const {
  if (Sprite* sprite = Shown()) return sprite->Uv();
  Vec2 white = GlyphTexture::White();
  return GetMaterial() ? Rect{0, 0, 1, 1} : Rect{white.x, white.y, 0, 0};
}

LayoutSize Image::SizeAlong(Axis axis) const { return {-1, sprite_ ? sprite_->Size()[int(axis)] : -1, -1}; }

Rect Image::Place() const {
  Rect area = Area().LocalRect();
  if (!keepAspect_ || !Shown()) return area;
  Vec2 size = Shown()->Size();
  size *= std::min(area.width / size.x, area.height / size.y);
  return {area.x + (area.width - size.x) / 2, area.y + (area.height - size.y) / 2, size.x, size.y};
}

void Image::FillMesh(UiMesh& mesh) {
  Rect place = Place();
  uint32_t color = PackColor(GetColor());
  bool filled = kind_ == ImageKind::Filled;
  if (filled && fillAmount_ <= 0) return;
  if (filled && fillMethod_ >= FillMethod::Radial90 && fillAmount_ < 1) return AddSector(mesh, place, color);
  if (Shown())
    AddSlices(mesh, place, color);
  else
    mesh.AddQuad(place, Uv(), color);
  if (filled && fillMethod_ < FillMethod::Radial90) CutLine(mesh, place);
}

void Image::AddSlices(UiMesh& mesh, const Rect& place, uint32_t color) const {
  const Sprite& sprite = *Shown();
  Vec4 border = sprite.Border() / sprite.PixelsPerUnit();
  Vec2 size = sprite.Size();
  Rect uv = Uv();
  bool tiled = kind_ == ImageKind::Tiled, repeats = tiled || sprite.Stitched();
  Slices columns(place.x, place.width, size.x, border.x, border.z, repeats);
  Slices rows(place.y, place.height, size.y, border.y, border.w, repeats);
  // The middle of a frame is one piece, also when the stitches round it repeat.
  bool wholeMiddle = !tiled && columns.IsFrame() && rows.IsFrame();
  auto add = [&](const Slices::Slice& x, const Slices::Slice& y, float right, float upper) {
    mesh.AddQuad({x.from, y.from, right - x.from, upper - y.from},
                 {uv.x + x.uvFrom * uv.width, uv.y + y.uvFrom * uv.height, (x.uvTo - x.uvFrom) * uv.width,
                  (y.uvTo - y.uvFrom) * uv.height},
                 color);
  };
  for (int j = 0; j < rows.count; ++j) {
    for (int i = 0; i < columns.count; ++i) {
      if (wholeMiddle && columns.IsMiddle(i) && rows.IsMiddle(j)) continue;
      add(columns.all[i], rows.all[j], columns.all[i].to, rows.all[j].to);
    }
  }
  if (!wholeMiddle) return;
  add(columns.all[columns.firstMiddle], rows.all[rows.firstMiddle],
      columns.all[columns.firstMiddle + columns.middles - 1].to, rows.all[rows.firstMiddle + rows.middles - 1].to);
}

// Leaves of every quad what lies in the filled part.
void Image::CutLine(UiMesh& mesh, const Rect& place) const {
  bool across = fillMethod_ == FillMethod::Horizontal;
  int a = across ? 0 : 1;
  float start = across ? place.x : place.y, length = across ? place.width : place.height;
  float from = fillOrigin_ == 0 ? start : start + length * (1 - fillAmount_), to = from + length * fillAmount_;
  for (size_t i = 0; i + 3 < mesh.vertices.size(); i += 4) {
    BatchVertex* corners = &mesh.vertices[i];
    float low = corners[0].position[a], high = corners[2].position[a], uvLow = corners[0].uv[a],
          uvHigh = corners[2].uv[a];
    for (int c = 0; c < 4; ++c) {
      float at = std::clamp(corners[c].position[a], from, to);
      corners[c].position[a] = at;
      if (high > low) corners[c].uv[a] = glm::mix(uvLow, uvHigh, std::clamp((at - low) / (high - low), 0.0f, 1.0f));
    }
  }
}

// A fan about the centre of the turn, in a square from 0 to 1 that is then stretched.
void Image::AddSector(UiMesh& mesh, const Rect& place, uint32_t color) const {
  constexpr float kPi = 3.14159265f;
  int turns = fillOrigin_ & 3;
  Vec2 centers[3][4] = {{{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                        {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}},
                        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}}};
  int kind = int(fillMethod_) - int(FillMethod::Radial90);
  Vec2 center = centers[kind][turns];
  float whole = kPi / 2 * float(1 << kind), sweep = whole * fillAmount_, direction = clockwise_ ? -1.0f : 1.0f;
  // Clockwise it begins upwards from the lower left corner, to the left from the lower edge, downwards from the middle.
  float first = kPi / 2 * float(1 + kind) - kPi / 2 * float(turns) - (clockwise_ ? 0 : kind == 2 ? 0 : whole);

  Rect uv = Uv();
  auto add = [&](Vec2 p) {
    mesh.AddVertex({place.x + p.x * place.width, place.y + p.y * place.height},
                   {uv.x + p.x * uv.width, uv.y + p.y * uv.height}, color);
  };
  auto edge = [&](float turned) {
    float angle = first + direction * turned;
    Vec2 ray(std::cos(angle), std::sin(angle));
    float reach = 2;
    for (int a = 0; a < 2; ++a)
      if (std::abs(ray[a]) > 1e-5f) reach = std::min(reach, ((ray[a] > 0 ? 1 : 0) - center[a]) / ray[a]);
    return glm::clamp(center + ray * std::max(reach, 0.0f), Vec2(0), Vec2(1));
  };
  size_t middle = mesh.vertices.size();
  add(center);
  add(edge(0));
  // The square's corners on the way, which lie at known angles.
  float corners[4];
  int count = 0;
  for (Vec2 corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
    if (corner == center) continue;
    Vec2 ray = corner - center;
    float turned = direction * (std::atan2(ray.y, ray.x) - first);
    turned = Repeat(turned, 2 * kPi);
    if (turned <= 1e-4f || turned >= sweep - 1e-4f) continue;
    int place = count++;
    for (; place > 0 && corners[place - 1] > turned; --place) corners[place] = corners[place - 1];
    corners[place] = turned;
  }
  for (int i = 0; i < count; ++i) add(edge(corners[i]));
  add(edge(sweep));
  for (size_t i = middle + 1; i + 1 < mesh.vertices.size(); ++i) mesh.AddTriangle(middle, i, i + 1);
}

// --- RawImage ---

void RawImage::Describe(Fields& f) {
  Graphic::Describe(f);
  f("Texture", texture_)("Part", part_);
}

Texture* RawImage::GetTexture() const { return texture_.Get(); }
void RawImage::SetTexture(Ref<Texture> texture) {
  if (texture == texture_) return;
  texture_ = texture;
  MarkShape();
}

void RawImage::SetNativeSize() {
  if (!texture_) return;
  UiRect& area = Area();
  area.SetAnchors(area.AnchorMin(), area.AnchorMin());
  area.SetSizeDelta(Vec2(float(texture_->Width()) * part_.width, float(texture_->Height()) * part_.height));
}

void RawImage::FillMesh(UiMesh& mesh) { mesh.AddQuad(Area().LocalRect(), part_, PackColor(GetColor())); }

}  // namespace engine
