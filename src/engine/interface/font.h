#pragma once
// Glyphs of a font file, drawn by FreeType as texts need them into one texture that all texts share.
#include <memory>
#include <unordered_map>

#include "engine/content/resources.h"

namespace engine {

class Texture;

// Lengths are parts of the text's size.
class Font : public Asset {
 public:
  Font();
  ~Font() override;
  void Describe(Fields&) override;
  void OnLoad() override { Open(); }
  // content/fonts/wqy-microhei.ttc when there is one, else the system's; without either every sign is a box.
  static Font& Default();

  float Ascent() const { return ascent_; }  // of a line above and below the one that signs stand on
  float Descent() const { return descent_; }
  float Advance(char32_t sign);

  struct Glyph {
    Rect place;  // in pixels, from where the sign begins on its line
    Rect uv;
  };
  // `pixels` is the text's size in the picture; bold grows the glyph, and so does an outline, by its reach in pixels.
  Glyph Find(char32_t sign, float pixels, bool bold, float outline);

 private:
  struct Face;
  void Open();
  uint32_t IndexOf(char32_t sign);  // 0 and one log line when it has none
  std::string file_;                // below the content folder
  std::unique_ptr<Face> face_;
  float ascent_ = 0.94f, descent_ = 0.24f;
  std::unordered_map<char32_t, float> advances_;
};

// The texture that texts share. It starts anew when it is full: then it has another version, and everything that was
// laid out before has the wrong places in it. Canvases fill such graphics again before they draw them.
struct GlyphTexture {
  static Texture& Get();
  static Vec2 White();  // a white place in it, so that plain areas can be drawn together with texts
  static uint32_t Version();
};

}  // namespace engine
