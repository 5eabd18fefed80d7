#pragma once
// Places the signs of a text: reads its markup, breaks lines as Simplified Chinese wants them, aligns, and finds the
// size that fits. Nothing here draws.
//
//   <color=#FFB71F>, <color=#FFB71F80>, <color=red>   until </color>; also <size=44> and <b>
//   <quad name=coin width=1.2/>                        leaves room for a picture, so many times as wide as high
// What is no markup is shown as it stands.
#include <optional>
#include <string_view>
#include <vector>

#include "engine/geometry/math.h"
#include "engine/interface/layout_group.h"

namespace engine {

class Font;

std::optional<Color> ParseHtmlColor(std::string_view text);  // "#RRGGBB", "#RRGGBBAA", "#RGB" or a common name

struct TextStyle {
  Font* font = nullptr;
  float size = 36;
  bool bold = false, markup = true;
  Alignment alignment = Alignment::UpperLeft;
  float lineSpacing = 1;
  bool wrap = true;                 // unless the room has no width
  bool truncate = false;            // lines that don't fit whole are left out
  float smallest = 0, largest = 0;  // above 0: the largest size between them that fits
};

class TextLayout {
 public:
  struct Sign {
    char32_t sign = 0;  // 0: room for a picture
    uint32_t at = 0;    // where it begins in the text, in bytes
    Vec2 pen{0};        // on its line; (0, 0) is the upper left corner of the room, y goes up
    float size = 0, advance = 0;
    float scale = 1;  // relative to the text's size
    float width = 1;  // of pictures
    Color color;
    bool hasColor = false, bold = false, shown = false;
  };

  void SetText(std::string_view text, const TextStyle& style);
  void Arrange(Vec2 room);
  // Widest line and height as they are without a limit, or wrapped to a width.
  Vec2 Measure(std::optional<float> width);

  const std::vector<Sign>& Signs() const { return signs_; }
  float UsedSize() const { return used_; }  // after fitting
  Vec2 Extent() const { return extent_; }
  // The box of a sign from the lower to the upper edge of its line.
  Rect BoxOf(const Sign& sign) const;
  Rect EndBox() const;  // the same for nothing at the end of the text, where the next sign would stand

 private:
  struct Line {
    size_t first, end;  // signs
    float width;        // without the spaces at its end
    float size;         // of its largest sign
  };
  void Parse(std::string_view text);
  bool ParseTag(std::string_view text, size_t& at);
  void BreakLines(float size, float width);
  float WidthIn(Vec2 room) const;
  bool Fits(float size, Vec2 room);
  void PutLines(Vec2 room);
  float LineHeight(const Line& line) const;

  struct Mood {  // what the open tags say
    Color color;
    bool hasColor = false, bold = false;
    float scale = 1;
  };
  TextStyle style_;
  std::vector<Sign> signs_;
  std::vector<Line> lines_;
  std::vector<std::pair<char, Mood>> open_;  // the tag's first letter and what held before it
  Mood mood_;
  float used_ = 0;
  bool brokeWord_ = false;
  Vec2 extent_{0}, end_{0};
};

}  // namespace engine
