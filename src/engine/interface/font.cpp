#include "engine/interface/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cstdlib>

#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/text/unicode.h"

namespace engine {

CLASS(Font);

namespace {

struct FreeType {
  FT_Library library = nullptr;
  FT_Stroker stroker = nullptr;
  FreeType() {
    FT_Init_FreeType(&library);
    FT_Stroker_New(library, &stroker);
  }
  ~FreeType() {
    FT_Stroker_Done(stroker);
    FT_Done_FreeType(library);
  }
};
PerRoot<std::shared_ptr<FreeType>> sharedFreeType;
const std::shared_ptr<FreeType>& SharedFreeType() {
  if (!*sharedFreeType) *sharedFreeType = std::make_shared<FreeType>();
  return *sharedFreeType;
}

constexpr float kBoldGrowth = 0.035f;
constexpr float kSizeSteps = 8;       // sizes are told apart in eighths of a pixel
constexpr float kLargestGlyph = 250;  // larger texts stretch it

struct StoredGlyph {
  int x = 0, y = 0, width = 0, height = 0;  // in the texture
  int left = 0, lower = 0;                  // from the pen
};

// Shelves: glyphs stand side by side, each row as high as its highest.
class GlyphShelves {
 public:
  GlyphShelves() { Restart(1024); }
  Texture& texture = NewAsset<Texture>();
  std::unordered_map<uint64_t, StoredGlyph> glyphs;
  uint32_t version = 1;
  int size = 0;

  void Put(StoredGlyph& glyph, const uint8_t* rows) {
    constexpr int kGap = 1;  // neighbours must not show at the edges
    if (glyph.width == 0 || glyph.height == 0) return;
    if (x_ + glyph.width + kGap > size) {
      y_ += shelf_;
      x_ = kGap;
      shelf_ = 0;
    }
    if (y_ + glyph.height + kGap > size) Restart(std::min(size * 2, 4096));
    glyph.x = x_;
    glyph.y = y_;
    x_ += glyph.width + kGap;
    shelf_ = std::max(shelf_, glyph.height + kGap);
    texture.SetCoverage(glyph.x, glyph.y, glyph.width, glyph.height, rows);
  }

 private:
  void Restart(int newSize) {
    size = newSize;
    ++version;
    glyphs.clear();
    texture.SetCoverage(size, size);
    const uint8_t white[16] = {255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255};
    texture.SetCoverage(0, 0, 4, 4, white);
    x_ = 6;
    y_ = 1;
    shelf_ = 5;
  }
  int x_ = 0, y_ = 0, shelf_ = 0;
};
PerRoot<GlyphShelves> glyphShelves;

bool IsInvisible(char32_t c) {
  return c < 0x20 || (c >= 0x200b && c <= 0x200f) || (c >= 0xfe00 && c <= 0xfe0f) || c == 0xfeff;
}

std::string FindFontFile() {
  constexpr const char* kFile = "wqy-microhei.ttc";
  std::string own = AppFolders().content + "/fonts/" + kFile;
  if (FileExists(own)) return own;
  const char* set = std::getenv("XDG_DATA_DIRS");
  std::string folders = std::string(set ? set : "") + ":/usr/local/share:/usr/share";
  for (size_t at = 0; at < folders.size();) {
    size_t end = std::min(folders.find(':', at), folders.size());
    std::string file = folders.substr(at, end - at) + "/fonts/truetype/wqy/" + kFile;
    if (end > at && FileExists(file)) return file;
    at = end + 1;
  }
  return {};
}

}  // namespace

struct Font::Face {
  FT_Face face = nullptr;
  std::shared_ptr<FreeType> library = SharedFreeType();  // must live longer
  ~Face() {
    if (face) FT_Done_Face(face);
  }
};

Font::Font() = default;
Font::~Font() = default;

void Font::Describe(Fields& f) {
  Asset::Describe(f);
  f("File", file_);
}

Font& Font::Default() {
  static PerRoot<Font> common;
  if (!common->face_) common->Open();
  return *common;
}

void Font::Open() {
  face_ = std::make_unique<Face>();
  std::string file = file_.empty() ? FindFontFile() : AppFolders().content + "/" + file_;
  if (file.empty() || FT_New_Face(face_->library->library, file.c_str(), 0, &face_->face) != 0) {
    face_->face = nullptr;
    LogError(file.empty() ? "There is no font: install the package fonts-wqy-microhei."
                          : "The font " + file + " can't be read.");
    return;
  }
  float em = face_->face->units_per_EM;
  ascent_ = float(face_->face->ascender) / em;
  descent_ = -float(face_->face->descender) / em;
}

uint32_t Font::IndexOf(char32_t sign) {
  uint32_t index = face_ && face_->face ? FT_Get_Char_Index(face_->face, sign) : 0;
  static PerRoot<std::unordered_map<char32_t, bool>> told;
  if (index == 0 && face_ && face_->face && !std::exchange((*told)[sign], true)) {
    std::string text;
    AppendCharacter(text, sign);
    LogError("The font has no sign for " + text + ": a box stands in its place.");
  }
  return index;
}

float Font::Advance(char32_t sign) {
  if (IsInvisible(sign)) return 0;
  auto [found, added] = advances_.try_emplace(sign, 1.0f);
  if (added) {
    uint32_t index = IndexOf(sign);
    if (index && FT_Load_Glyph(face_->face, index, FT_LOAD_NO_SCALE) == 0) {
      found->second = float(face_->face->glyph->metrics.horiAdvance) / float(face_->face->units_per_EM);
    }
  }
  return found->second;
}

namespace {

void PutBox(StoredGlyph& glyph, float pixels, float outline) {
  int grow = int(std::lround(outline)), line = std::max(1, int(pixels / 16)) + 2 * grow;
  glyph.width = int(pixels * 0.8f) + 2 * grow;
  glyph.height = int(pixels * 0.8f) + 2 * grow;
  glyph.left = int(pixels * 0.1f) - grow;
  glyph.lower = -int(pixels * 0.05f) - grow;
  std::vector<uint8_t> rows(size_t(glyph.width) * size_t(glyph.height));
  for (int y = 0; y < glyph.height; ++y) {
    for (int x = 0; x < glyph.width; ++x) {
      int edge = std::min({x, y, glyph.width - 1 - x, glyph.height - 1 - y});
      rows[size_t(y * glyph.width + x)] = edge < line ? 255 : 0;
    }
  }
  glyphShelves->Put(glyph, rows.data());
}

void PutOutline(StoredGlyph& glyph, FT_Face face, uint32_t index, float pixels, bool bold, float outline) {
  FT_Set_Char_Size(face, 0, FT_F26Dot6(pixels * 64), 72, 72);
  if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return;
  if (bold) {
    auto growth = FT_Pos(pixels * kBoldGrowth * 64);
    FT_Outline_Embolden(&face->glyph->outline, growth);
    FT_Outline_Translate(&face->glyph->outline, -growth / 2, -growth / 2);
  }
  FT_Glyph shape = nullptr;
  if (FT_Get_Glyph(face->glyph, &shape) != 0) return;
  if (outline > 0) {
    FT_Stroker_Set(SharedFreeType()->stroker, FT_Fixed(outline * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&shape, SharedFreeType()->stroker, false, true);
  }
  if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
    auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(shape);
    glyph.width = int(bitmap->bitmap.width);
    glyph.height = int(bitmap->bitmap.rows);
    glyph.left = bitmap->left;
    glyph.lower = bitmap->top - glyph.height;
    glyphShelves->Put(glyph, bitmap->bitmap.buffer);
  }
  FT_Done_Glyph(shape);
}

}  // namespace

Font::Glyph Font::Find(char32_t sign, float pixels, bool bold, float outline) {
  if (IsInvisible(sign) || sign == ' ' || sign == 0x3000) return {};
  auto steps = uint64_t(std::clamp(std::round(pixels * kSizeSteps), kSizeSteps, kLargestGlyph * kSizeSteps));
  float drawn = float(steps) / kSizeSteps, scale = pixels / drawn;
  auto reach = uint64_t(std::clamp(std::round(outline / scale * kSizeSteps), 0.0f, 1023.0f));
  uint64_t key = uint64_t(sign) | steps << 21 | reach << 33 | uint64_t(bold) << 43 | uint64_t(Id() & 0xfffff) << 44;
  auto found = glyphShelves->glyphs.find(key);
  if (found == glyphShelves->glyphs.end()) {
    StoredGlyph glyph;
    uint32_t index = IndexOf(sign);
    if (index)
      PutOutline(glyph, face_->face, index, drawn, bold, float(reach) / kSizeSteps);
    else
      PutBox(glyph, drawn, float(reach) / kSizeSteps);
    found = glyphShelves->glyphs.emplace(key, glyph).first;
  }
  const StoredGlyph& g = found->second;
  auto size = float(glyphShelves->size);
  return {{float(g.left) * scale, float(g.lower) * scale, float(g.width) * scale, float(g.height) * scale},
          {float(g.x) / size, float(g.y) / size, float(g.width) / size, float(g.height) / size}};
}

Texture& GlyphTexture::Get() { return glyphShelves->texture; }
Vec2 GlyphTexture::White() { return Vec2(2.0f / float(glyphShelves->size)); }
uint32_t GlyphTexture::Version() { return glyphShelves->version; }

}  // namespace engine
