#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/content/enum_names.h"
#include "engine/objects/delegate.h"
#include "engine/platform/http.h"

namespace engine {
class Texture;
}

namespace game {

class WebImageLoader;

ENUM(DownloadStatus, Done, NotDone, Error, FormatNotSupported)

// One picture of the web: its bytes as they came, and the texture that all who show it share. Unused in this edition.
struct CachedImage {
  explicit CachedImage(std::string address);
  bool HasExpired() const;               // the file is older than a week
  bool LoadTextureFromBytes();           // false when there are none, or they are no picture
  DownloadStatus IsTextureDownloaded();  // looks after its request, and starts one when there is none
  void Drop();                           // the texture

  std::string Url, CacheFilePath, Bytes;
  engine::Ref<engine::Texture> Texture;
  std::vector<engine::Ref<WebImageLoader>> WebImageLoaders;  // those that show it or wait for it
  engine::Event<CachedImage&> OnTextureDownloaded;
  engine::Event<CachedImage&, DownloadStatus> OnTextureErrorLoading;
  float ErrorTimer = 0;  // seconds until the next attempt

 private:
  DownloadStatus Failed(DownloadStatus status);
  std::optional<engine::HttpCall> request_;
  int brokenAnswers_ = 0;
};

// Fetches each address once, shares its texture, and keeps the bytes on the device for a week. Whoever shows pictures
// of the web calls Init at the start, LateTick each frame and SaveCachedImages before the end. Unused in this edition.
class WebImageManager {
 public:
  using Downloaded = engine::Event<CachedImage&>::Listener;
  using NotLoaded = engine::Event<CachedImage&, DownloadStatus>::Listener;

  static void Init(int actionLimit);  // downloads looked after in a frame
  static void Preload(const std::string& url, const Downloaded& onTextureDownloaded = {});
  // True when the picture is shown at once. Else it comes to the loader, or to the callback when there is one.
  static bool Load(WebImageLoader& loader, const Downloaded& onTextureDownloaded = {},
                   const NotLoaded& onTextureErrorLoading = {});
  static void Remove(const WebImageLoader& loader);
  static void LateTick();
  static void SaveCachedImages();
  static void UnloadTextures();                // only those that no screen shows
  static void Delete(const std::string& url);  // its file
  static CachedImage* GetUrlCachedImages(const std::string& url);
  static std::string CachePath();
};

}  // namespace game
