#include "engine/interface/text_layout.h"

#include <limits>

#include "engine/interface/font.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"

namespace engine {

namespace {

constexpr float kUnlimited = std::numeric_limits<float>::max();

// Signs that must not begin or end a line.
constexpr std::u32string_view kNeverFirst = U"、。，．：；？！）］｝〕〉》」』】〗’”…—～·ー々%％‰℃°,.:;?!)]}>";
constexpr std::u32string_view kNeverLast = U"（［｛〔〈《「『【〖‘“￥＄＃＠$#@([{<";

bool IsWide(char32_t c) {  // written without spaces between the words
  return (c >= 0x2e80 && c < 0xa000) || (c >= 0xac00 && c < 0xd7b0) || (c >= 0xf900 && c < 0xfb00) ||
         (c >= 0xff00 && c < 0xfff0) || c >= 0x1f000;
}

bool MayBreakBetween(const TextLayout::Sign& a, const TextLayout::Sign& b) {
  if (b.sign == ' ') return false;  // spaces hang over the end
  if (a.sign == ' ' || a.sign == 0x3000) return true;
  if (kNeverFirst.find(b.sign) != std::u32string_view::npos || kNeverLast.find(a.sign) != std::u32string_view::npos)
    return false;
  if (a.sign == 0 || b.sign == 0 || IsWide(a.sign) || IsWide(b.sign)) return true;
  return kNeverFirst.find(a.sign) != std::u32string_view::npos && a.sign > 0x2000;  // after “…” and its like
}

int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

std::string_view AttributeOf(std::string_view tag, std::string_view name) {  // name=value, perhaps in quotes
  for (size_t at = 0; (at = tag.find(name, at)) != std::string_view::npos; at += name.size()) {
    if (at == 0 || tag[at - 1] != ' ' || at + name.size() >= tag.size() || tag[at + name.size()] != '=') continue;
    std::string_view value = tag.substr(at + name.size() + 1);
    value = value.substr(0, value.find_first_of(" /"));
    if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'')) value = value.substr(1, value.size() - 2);
    return value;
  }
  return {};
}

}  // namespace

std::optional<Color> ParseHtmlColor(std::string_view text) {
  static constexpr std::pair<std::string_view, uint32_t> kNames[] = {
      {"red", 0xff0000ff},   {"green", 0x008000ff},   {"blue", 0x0000ffff},   {"white", 0xffffffff},
      {"black", 0x000000ff}, {"yellow", 0xffff00ff},  {"orange", 0xffa500ff}, {"purple", 0x800080ff},
      {"cyan", 0x00ffffff},  {"magenta", 0xff00ffff}, {"lime", 0x00ff00ff},   {"brown", 0xa52a2aff},
      {"grey", 0x808080ff},  {"gray", 0x808080ff},    {"silver", 0xc0c0c0ff}};
  auto fromNumber = [](uint32_t n) {
    return Color{float(n >> 24) / 255, float(n >> 16 & 255) / 255, float(n >> 8 & 255) / 255, float(n & 255) / 255};
  };
  if (!text.starts_with('#')) {
    for (auto& [name, number] : kNames)
      if (name == text) return fromNumber(number);
    return std::nullopt;
  }
  text.remove_prefix(1);
  if (text.size() != 3 && text.size() != 4 && text.size() != 6 && text.size() != 8) return std::nullopt;
  uint32_t number = 0;
  for (char c : text) {
    int digit = HexDigit(c);
    if (digit < 0) return std::nullopt;
    number = text.size() < 6 ? number << 8 | uint32_t(digit * 17) : number << 4 | uint32_t(digit);
  }
  if (text.size() == 3 || text.size() == 6) number = number << 8 | 255;
  return fromNumber(number);
}

// --- reading the text ---

void TextLayout::SetText(std::string_view text, const TextStyle& style) {
  style_ = style;
  Parse(text);
}

void TextLayout::Parse(std::string_view text) {
  signs_.clear();
  open_.clear();
  mood_ = {};
  for (size_t at = 0; at < text.size();) {
    if (style_.markup && text[at] == '<' && ParseTag(text, at)) continue;
    Sign sign;
    sign.at = uint32_t(at);
    sign.sign = NextCharacter(text, at);
    sign.scale = mood_.scale;
    sign.color = mood_.color;
    sign.hasColor = mood_.hasColor;
    sign.bold = style_.bold || mood_.bold;
    if (sign.sign != '\r') signs_.push_back(sign);
  }
}

// Moves past a tag; false when there is none.
bool TextLayout::ParseTag(std::string_view text, size_t& at) {
  size_t end = text.find('>', at);
  if (end == std::string_view::npos) return false;
  std::string_view tag = text.substr(at + 1, end - at - 1);
  if (tag.starts_with('/')) {
    std::string_view name = tag.substr(1);
    if (name != "color" && name != "size" && name != "b") return false;
    if (open_.empty() || open_.back().first != name[0]) return false;
    mood_ = open_.back().second;
    open_.pop_back();
  } else if (tag == "b") {
    open_.push_back({'b', mood_});
    mood_.bold = true;
  } else if (tag.starts_with("color=")) {
    std::string_view value = tag.substr(6);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    std::optional<Color> color = ParseHtmlColor(value);
    if (!color) return false;
    open_.push_back({'c', mood_});
    mood_.color = *color;
    mood_.hasColor = true;
  } else if (tag.starts_with("size=")) {
    float size = 0;
    if (!ParseNumber(tag.substr(5), size) || size <= 0) return false;
    open_.push_back({'s', mood_});
    mood_.scale = size / style_.size;
  } else if (tag.starts_with("quad ")) {
    Sign room;
    room.at = uint32_t(at);
    room.scale = mood_.scale;
    if (std::string_view width = AttributeOf(tag, "width"); !width.empty()) ParseNumber(width, room.width);
    signs_.push_back(room);
  } else {
    return false;
  }
  at = end + 1;
  return true;
}

// --- lines ---

void TextLayout::BreakLines(float size, float width) {
  lines_.clear();
  brokeWord_ = false;
  used_ = size;
  size_t first = 0;
  size_t mayBreak = 0;  // the last place where the line may end
  float x = 0;          // the line's width so far
  float inked = 0;      // the same without the spaces at its end
  auto endLine = [&](size_t end) {
    Line line{first, end, 0, size};
    float at = 0;
    for (size_t i = first; i < end; ++i) {
      at += signs_[i].advance;
      if (signs_[i].sign != ' ' && signs_[i].sign != '\n') line.width = at;
      line.size = i == first ? signs_[i].size : std::max(line.size, signs_[i].size);
    }
    lines_.push_back(line);
    first = mayBreak = end;
    x = inked = 0;
  };
  for (Sign& sign : signs_) {
    sign.shown = false;
    sign.size = size * sign.scale;
    sign.advance = sign.size * (sign.sign ? style_.font->Advance(sign.sign) : sign.width);
  }
  for (size_t i = 0; i < signs_.size(); ++i) {
    const Sign& sign = signs_[i];
    if (sign.sign == '\n') {
      endLine(i + 1);
      continue;
    }
    if (i > first && MayBreakBetween(signs_[i - 1], sign)) mayBreak = i;
    x += sign.advance;
    if (sign.sign != ' ') inked = x;
    constexpr float kRounding = 0.01f;
    if (inked <= width + kRounding || i == first) continue;
    if (mayBreak == first) {  // a word longer than the line
      mayBreak = i;
      brokeWord_ = true;
    }
    i = mayBreak;
    endLine(i);
    --i;
  }
  if (first < signs_.size() || signs_.empty() || signs_.back().sign == '\n') endLine(signs_.size());
  extent_ = Vec2(0);
  for (const Line& line : lines_) {
    extent_.x = std::max(extent_.x, line.width);
    extent_.y += LineHeight(line) * (&line == &lines_.back() ? 1 : style_.lineSpacing);
  }
}

float TextLayout::LineHeight(const Line& line) const {
  return line.size * (style_.font->Ascent() + style_.font->Descent());
}

float TextLayout::WidthIn(Vec2 room) const { return style_.wrap && room.x > 0 ? room.x : kUnlimited; }

bool TextLayout::Fits(float size, Vec2 room) {
  BreakLines(size, WidthIn(room));
  return !brokeWord_ && extent_.x <= room.x + 0.01f && extent_.y <= room.y + 0.01f;
}

void TextLayout::Arrange(Vec2 room) {
  if (style_.largest > 0) {
    int low = int(std::max(1.0f, style_.smallest)), high = std::max(low, int(style_.largest));
    while (low < high) {
      int middle = (low + high + 1) / 2;
      if (Fits(float(middle), room))
        low = middle;
      else
        high = middle - 1;
    }
    Fits(float(low), room);
  } else {
    BreakLines(style_.size, WidthIn(room));
  }
  PutLines(room);
}

void TextLayout::PutLines(Vec2 room) {
  while (style_.truncate && !lines_.empty() && extent_.y > room.y + 0.01f) {
    extent_.y -= LineHeight(lines_.back()) * (lines_.size() > 1 ? style_.lineSpacing : 1);
    lines_.pop_back();
  }
  float y = -(room.y - extent_.y) * AlignedAlong(style_.alignment, Axis::Vertical);
  for (const Line& line : lines_) {
    float x = (room.x - line.width) * AlignedAlong(style_.alignment, Axis::Horizontal);
    float baseline = y - line.size * style_.font->Ascent();
    for (size_t i = line.first; i < line.end; ++i) {
      signs_[i].pen = {x, baseline};
      signs_[i].shown = signs_[i].sign != '\n';
      x += signs_[i].advance;
    }
    end_ = {x, baseline};
    y -= LineHeight(line) * style_.lineSpacing;
  }
}

Vec2 TextLayout::Measure(std::optional<float> width) {
  BreakLines(style_.size, width.value_or(kUnlimited));
  return extent_;
}

Rect TextLayout::BoxOf(const Sign& sign) const {
  float below = style_.font->Descent() * sign.size, above = style_.font->Ascent() * sign.size;
  return {sign.pen.x, sign.pen.y - below, sign.advance, below + above};
}

Rect TextLayout::EndBox() const {
  float below = style_.font->Descent() * used_;
  return {end_.x, end_.y - below, 0, below + style_.font->Ascent() * used_};
}

}  // namespace engine
