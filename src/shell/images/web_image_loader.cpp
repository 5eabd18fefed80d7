#include "shell/images/web_image_loader.h"

#include "engine/drawing/texture.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"

namespace game {

CLASS(WebImageLoader);
CLASS(CommonImageLoader);

void WebImageLoader::Load(const std::string& url, const WebImageManager::Downloaded& onTextureDownloaded,
                          const WebImageManager::NotLoaded& onTextureErrorLoading) {
  WebImageManager::Remove(*this);
  url_ = url;
  if (url_.empty() || !WebImageManager::Load(*this, onTextureDownloaded, onTextureErrorLoading)) SetDefaultTexture();
}

void CommonImageLoader::Describe(engine::Fields& f) {
  WebImageLoader::Describe(f);
  f.Optional("Image", image_)("DefaultTexture", defaultTexture_);
}

void CommonImageLoader::Load(const std::string& url, const WebImageManager::Downloaded& onTextureDownloaded,
                             const WebImageManager::NotLoaded& onTextureErrorLoading) {
  if (!IsLocalUrl(url)) return WebImageLoader::Load(url, onTextureDownloaded, onTextureErrorLoading);
  WebImageLoader::Load("");  // a picture of the web that is still on its way must not take its place
  if (auto* texture = engine::Resources::Load<engine::Texture>(url)) SetTexture(*texture);
}

engine::RawImage& CommonImageLoader::GetImage() const { return image_ ? *image_ : *Get<engine::RawImage>(); }
void CommonImageLoader::SetTexture(engine::Texture& texture) { GetImage().SetTexture(texture); }
void CommonImageLoader::SetDefaultTexture() {
  if (defaultTexture_) SetTexture(*defaultTexture_);
}

}  // namespace game
