#include "engine/interface/sprite.h"

#include "engine/content/template_reader.h"
#include "engine/drawing/texture.h"

namespace engine {

CLASS(Sprite);
CLASS(SpriteAtlas);

namespace {

// The file itself isn't needed: the build has drawn it and written into the atlas of its folder where.
std::unique_ptr<Object> ReadFromAtlas(const std::string&, const std::string& path, const ClassInfo& type) {
  if (!ClassOf<Sprite>().IsA(type)) return nullptr;
  size_t slash = path.rfind('/');
  std::string atlas = path.substr(0, slash), name = path.substr(slash + 1);
  if (const Json* document = ContentDocument(atlas)) {
    for (const Json& sprite : (*document)["Sprites"].GetItems()) {
      OwnedAssets none;
      if (sprite["name"].AsText() == name) return ReadAsset(sprite, atlas + ".json", ClassOf<Sprite>(), none);
    }
  }
  ReportContent(path + ".svg", 0, "", "it isn't drawn yet: build the game");
  return nullptr;
}

std::unique_ptr<Object> ReadWholePicture(const std::string&, const std::string& path, const ClassInfo& type) {
  if (&type != &ClassOf<Sprite>()) return nullptr;
  auto* texture = Resources::Load<Texture>(path);
  if (!texture) return nullptr;
  auto sprite = std::make_unique<Sprite>();
  sprite->SetUp(texture, {0, 0, float(texture->Width()), float(texture->Height())});
  return sprite;
}

const bool spriteReadersAdded = [] {
  Resources::AddReader("svg", ReadFromAtlas);
  for (const char* extension : {"png", "jpg", "jpeg"}) Resources::AddReader(extension, ReadWholePicture);
  return true;
}();

}  // namespace

void Sprite::Describe(Fields& f) {
  Asset::Describe(f);
  f("Texture", texture_)("Rect", rect_)("Border", border_)("PixelsPerUnit", pixelsPerUnit_);
  f("Stitched", stitched_);
}

void Sprite::SetUp(Ref<Texture> texture, Rect rect, Vec4 border, float pixelsPerUnit, bool stitched) {
  stitched_ = stitched;
  texture_ = texture;
  rect_ = rect;
  border_ = border;
  pixelsPerUnit_ = pixelsPerUnit;
}

Texture* Sprite::GetTexture() const { return texture_.Get(); }

Rect Sprite::Uv() const {
  if (!texture_) return {0, 0, 1, 1};
  Vec2 size(float(texture_->Width()), float(texture_->Height()));
  return {rect_.x / size.x, rect_.y / size.y, rect_.width / size.x, rect_.height / size.y};
}

void SpriteAtlas::Describe(Fields& f) {
  Asset::Describe(f);
  f("Sprites", sprites_);
}

void SpriteAtlas::OnLoad() {
  std::erase_if(sprites_, [](const Ref<Sprite>& sprite) { return !sprite; });
  std::sort(sprites_.begin(), sprites_.end(), [](auto& a, auto& b) { return a->Name() < b->Name(); });
}

Sprite* SpriteAtlas::Find(std::string_view name) const {
  auto found = std::lower_bound(sprites_.begin(), sprites_.end(), name,
                                [](auto& s, std::string_view n) { return s->Name() < n; });
  return found != sprites_.end() && (*found)->Name() == name ? found->Get() : nullptr;
}

}  // namespace engine
