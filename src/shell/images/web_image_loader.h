#pragma once
#include "engine/objects/component.h"
#include "shell/images/web_image_manager.h"

namespace engine {
class RawImage;
}

namespace game {

// Shows the picture of an address, and until it has come the default one. Unused in this edition.
class WebImageLoader : public engine::Component {
 public:
  void OnDisable() override { WebImageManager::Remove(*this); }

  const std::string& Url() const { return url_; }
  virtual void Load(const std::string& url, const WebImageManager::Downloaded& onTextureDownloaded = {},
                    const WebImageManager::NotLoaded& onTextureErrorLoading = {});
  virtual void SetTexture(engine::Texture&) {}
  virtual void SetDefaultTexture() {}

 private:
  std::string url_;
};

// On the RawImage of its node. An address without "://" is a texture of the game's own content. Unused in this edition.
class CommonImageLoader : public WebImageLoader {
 public:
  void Describe(engine::Fields&) override;
  void Load(const std::string& url, const WebImageManager::Downloaded& onTextureDownloaded = {},
            const WebImageManager::NotLoaded& onTextureErrorLoading = {}) override;
  void SetTexture(engine::Texture& texture) override;
  void SetDefaultTexture() override;
  engine::RawImage& GetImage() const;
  static bool IsLocalUrl(std::string_view url) { return !url.empty() && url.find("://") == url.npos; }

 private:
  engine::Ref<engine::RawImage> image_;
  engine::Ref<engine::Texture> defaultTexture_;
};

}  // namespace game
