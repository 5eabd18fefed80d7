#include "shell/text/rich_text.h"

#include <charconv>

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/world.h"
#include "foundation/logging/bl_log.h"

namespace game {

using engine::Vec2;

CLASS(RichText);

void RichText::SpriteInfo::Describe(engine::Fields& f) {
  f("SpriteIndex", SpriteIndex)("Offset", Offset)("Scale", Scale);
}

RichText::~RichText() = default;

void RichText::Describe(engine::Fields& f) {
  Text::Describe(f);
  f("SpritesInfo", SpritesInfo)("ImageComponents", ImageComponents)("Sprites", Sprites)("ParseImages", ParseImages);
}

void RichText::StartUp() {
  Text::StartUp();
  SetText(GetText());
}

void RichText::OnEnable() {
  Text::OnEnable();
  SetText(GetText());
}

void RichText::OnDisable() {
  Text::OnDisable();
  for (auto& image : ImageComponents) {
    if (image) image->SetEnabled(false);
  }
}

void RichText::SetText(std::string text) {
  unformatted_ = text;
  Text::SetText(ParseImages ? ParseImagesInText(std::move(text)) : std::move(text));
  MarkShape();  // the same text may have got other pictures
}

std::string RichText::ParseImagesInText(std::string text) {
  placed_.clear();
  for (size_t from = 0; placed_.size() < ImageComponents.size();) {
    const size_t open = text.find('<', from), close = text.find('>', open);
    if (open == text.npos || close == text.npos) break;
    int number = -1;
    const char* end = text.data() + close;
    auto [stop, error] = std::from_chars(text.data() + open + 1, end, number);
    if (error != std::errc() || stop != end || number < 0 || size_t(number) >= SpritesInfo.size()) break;
    engine::Image* image = ImageComponents[placed_.size()].Get();
    if (!image) break;
    const auto& sprite = Sprites.at(size_t(SpritesInfo[size_t(number)].SpriteIndex));
    image->SetSprite(sprite);
    image->SetEnabled(true);
    const std::string room =
        engine::Format("<quad name={0} width={1}/>", sprite->Name(), sprite->Size().x / sprite->Size().y);
    text.replace(open, close + 1 - open, room);
    placed_.push_back({open, number});
    from = open + room.size();
  }
  for (size_t i = placed_.size(); i < ImageComponents.size(); ++i) {
    if (ImageComponents[i]) ImageComponents[i]->SetEnabled(false);
  }
  return text;
}

void RichText::MarkShape() {
  Text::MarkShape();
  if (waits_ || placed_.empty() || !Running()) return;
  waits_ = true;
  engine::World::Instance().BeforeCanvases.Add(this, &RichText::PositionIcons);
}

void RichText::PositionIcons() {
  waits_ = false;
  engine::World::Instance().BeforeCanvases.Remove(this, &RichText::PositionIcons);
  if (!Running()) return;
  const float used = BestFit() ? UsedFontSize() : FontSize();
  for (size_t i = 0; i < placed_.size(); ++i) {
    const SpriteInfo& info = SpritesInfo[size_t(placed_[i].info)];
    engine::Image& image = *ImageComponents[i];
    const auto box = BoxAt(placed_[i].at);
    image.Node().SetLocalScale(engine::Vec3(box ? 1 : 0));  // the text may be cut off before it
    if (!box) continue;
    const Vec2 whole = image.GetSprite()->Size();
    const Vec2 size = Vec2(whole.x / whole.y, 1) * ((used - 0.5f) * info.Scale);
    engine::UiRect& area = image.Area();
    area.SetAnchors(Area().Pivot(), Area().Pivot());
    area.SetSizeDelta(size);
    area.SetAnchoredPosition(Vec2(box->x, box->Center().y - used / 2) + size * (info.Offset + 0.5f));
  }
}

void RichText::SetSpriteInfo(int index, Vec2 offset, std::optional<float> scale) {
  if (index < 0 || size_t(index) >= SpritesInfo.size()) {
    return BlLog::ErrorT("RichText", "Setting sprite info index out of bounds");
  }
  SpriteInfo& info = SpritesInfo[size_t(index)];
  info.Offset = offset;
  info.Scale = scale.value_or(info.Scale);
  MarkShape();
}

}  // namespace game
