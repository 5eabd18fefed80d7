#include "shell/images/web_image_manager.h"

#include <algorithm>

#include "engine/drawing/texture.h"
#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/platform/date_time.h"
#include "engine/storage/files.h"
#include "foundation/io/files.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/util/crypto_utils.h"
#include "shell/images/web_image_loader.h"

namespace game {

using engine::Ref;

namespace {

constexpr const char* kUrlsPref = "WebImageManagerUrls";
constexpr float kFailErrorTime = 0.5f;  // seconds between attempts
constexpr int kMostBrokenAnswers = 3;   // a server that answers, but not with a picture, won't do better for ever

struct Images {
  std::vector<std::shared_ptr<CachedImage>> known, loading;
  int actionLimit = 3;
};
engine::PerRoot<Images> images;

std::shared_ptr<CachedImage> Known(const std::string& url) {
  for (auto& image : images->known)
    if (image->Url == url) return image;
  return nullptr;
}

template <class E, class L>
void AddOnce(E& event, const L& listener) {
  if (listener && !event.Has(listener)) event.Add(listener);
}

void Queue(const std::shared_ptr<CachedImage>& image) {
  auto& loading = images->loading;
  if (std::find(loading.begin(), loading.end(), image) == loading.end()) loading.push_back(image);
}

}  // namespace

// --- one picture ---

CachedImage::CachedImage(std::string address)
    : Url(std::move(address)), CacheFilePath(WebImageManager::CachePath() + "/" + CryptoUtils::Sha1(Url)) {}

bool CachedImage::HasExpired() const {
  constexpr double kCacheExpiry = 7;  // days
  return BlFile::Exists(CacheFilePath) &&
         engine::DateTime::UtcNow() > BlFile::GetLastWriteTime(CacheFilePath).ToUtc().AddDays(kCacheExpiry);
}

bool CachedImage::LoadTextureFromBytes() {
  if (request_ || Bytes.empty()) return false;
  auto& texture = engine::NewAsset<engine::Texture>();
  if (texture.LoadImage(Bytes)) {
    Drop();
    Texture = texture;
    return true;
  }
  engine::Destroy(&texture);
  return false;
}

void CachedImage::Drop() {
  if (Texture) engine::Destroy(Texture);
  Texture = nullptr;
}

DownloadStatus CachedImage::Failed(DownloadStatus status) {
  request_.reset();
  ErrorTimer = kFailErrorTime;
  OnTextureErrorLoading(*this, status);
  return status;
}

DownloadStatus CachedImage::IsTextureDownloaded() {
  if (!request_) request_ = engine::StartHttp({.url = Url});
  if (!request_->Done()) return DownloadStatus::NotDone;
  const engine::HttpResponse answer = request_->Response();
  if (!answer.Ok()) return Failed(DownloadStatus::Error);
  if (answer.body.starts_with("GIF")) return Failed(DownloadStatus::FormatNotSupported);
  request_.reset();
  Bytes = answer.body;
  if (!LoadTextureFromBytes()) {
    Bytes.clear();
    return Failed(++brokenAnswers_ < kMostBrokenAnswers ? DownloadStatus::Error : DownloadStatus::FormatNotSupported);
  }
  brokenAnswers_ = 0;
  Texture->ForgetPixels();
  OnTextureDownloaded(*this);
  const auto loaders = WebImageLoaders;  // one that gets its picture may ask for another
  for (auto& loader : loaders)
    if (loader && Texture) loader->SetTexture(*Texture);
  return DownloadStatus::Done;
}

// --- all of them ---

std::string WebImageManager::CachePath() { return engine::AppFolders().persistent + "/ImageCache"; }

CachedImage* WebImageManager::GetUrlCachedImages(const std::string& url) { return Known(url).get(); }

void WebImageManager::Init(int actionLimit) {
  images->actionLimit = actionLimit;
  engine::MakeFolders(CachePath());
  for (const std::string& url : UserPrefs::GetCollectionAsList(kUrlsPref)) {
    if (Known(url)) continue;
    auto image = std::make_shared<CachedImage>(url);
    image->Bytes = engine::ReadFile(image->CacheFilePath).value_or("");
    if (image->LoadTextureFromBytes()) images->known.push_back(image);
  }
}

void WebImageManager::Preload(const std::string& url, const Downloaded& onTextureDownloaded) {
  if (auto image = Known(url)) {
    if (onTextureDownloaded) onTextureDownloaded(*image);
    return;
  }
  auto image = std::make_shared<CachedImage>(url);
  AddOnce(image->OnTextureDownloaded, onTextureDownloaded);
  images->known.push_back(image);
  Queue(image);
}

bool WebImageManager::Load(WebImageLoader& loader, const Downloaded& onTextureDownloaded,
                           const NotLoaded& onTextureErrorLoading) {
  auto image = Known(loader.Url());
  if (!image) {
    image = std::make_shared<CachedImage>(loader.Url());
    images->known.push_back(image);
  }
  auto& loaders = image->WebImageLoaders;
  const bool shown = image->Texture || image->LoadTextureFromBytes();
  if (shown || !onTextureDownloaded) {
    if (std::find(loaders.begin(), loaders.end(), &loader) == loaders.end()) loaders.push_back(loader);
  }
  if (shown) {
    loader.SetTexture(*image->Texture);
    return true;
  }
  AddOnce(image->OnTextureDownloaded, onTextureDownloaded);
  AddOnce(image->OnTextureErrorLoading, onTextureErrorLoading);
  Queue(image);
  return false;
}

void WebImageManager::Remove(const WebImageLoader& loader) {
  if (auto image = Known(loader.Url()))
    std::erase_if(image->WebImageLoaders, [&](auto& one) { return !one || one == &loader; });
}

void WebImageManager::LateTick() {
  auto& loading = images->loading;
  int left = images->actionLimit;
  for (size_t i = 0; left > 0 && i < loading.size();) {
    const std::shared_ptr<CachedImage> image = loading[i];
    if (image->ErrorTimer > 0) {
      image->ErrorTimer -= engine::Time::Delta();
      return;
    }
    const DownloadStatus status = image->IsTextureDownloaded();
    if (status == DownloadStatus::Done || status == DownloadStatus::NotDone) --left;
    if (status == DownloadStatus::NotDone) {
      ++i;
      continue;
    }
    std::erase(loading, image);
    if (status == DownloadStatus::Error) loading.push_back(image);  // behind the others
  }
}

void WebImageManager::SaveCachedImages() {
  UserPrefs::Texts urls;
  const auto all = images->known;
  for (auto& image : all) {
    if (image->HasExpired()) {
      BlFile::Delete(image->CacheFilePath);
      image->Bytes.clear();
      if (image->WebImageLoaders.empty()) {
        image->Drop();
        std::erase(images->known, image);
      }
    } else if (!image->Bytes.empty()) {
      if (BlFile::Exists(image->CacheFilePath) || engine::WriteFileSafely(image->CacheFilePath, image->Bytes))
        urls.push_back(image->Url);
    }
  }
  UserPrefs::SetCollection(kUrlsPref, urls);
}

void WebImageManager::UnloadTextures() {
  for (auto& image : images->known) {
    if (image->WebImageLoaders.empty()) image->Drop();
    if (!image->Bytes.empty()) image->OnTextureDownloaded.Clear();  // the others still wait
  }
}

void WebImageManager::Delete(const std::string& url) {
  if (auto image = Known(url)) engine::DeleteFile(image->CacheFilePath);
}

}  // namespace game
