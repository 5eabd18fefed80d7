/*
 * Tracks the preparation of one or two images and reports it to the caller as a single start and a
 * single end. Prepare resets the round, CheckStartedAndCallback lets one start through, and
 * Complete holds the first outcome until the second arrives. TextureLoader separately turns bytes
 * or files into textures.
 */
#include "foundation/social/remote_images.h"

#include "engine/drawing/texture.h"
#include "foundation/io/files.h"

namespace game {

using namespace engine;

bool RemoteImagesHandler::IsPreparing() const {
  std::lock_guard lock(lock_);
  return !IsDone() && preparingRequested_;
}

bool RemoteImagesHandler::CanPrepare(bool force) const {
  std::lock_guard lock(lock_);
  if (IsReady()) return false;
  return force || (!IsDone() && !preparingRequested_);
}

void RemoteImagesHandler::PrepareAsync(Feedback feedback, bool force) {
  {
    std::lock_guard lock(lock_);
    // CanPrepare takes lock_ again while it is held here, so the mutex must be recursive.
    if (CanPrepare(force)) return Prepare(feedback, force);
  }
  if (!feedback) return;
  // A refused request still gets a start and an end, outside the lock.
  feedback->OnStart();
  feedback->OnCancel();
}

void RemoteImagesHandler::Prepare(Feedback, bool) {
  preparingRequested_ = true;
  firstStarted_ = false;
  first_ = Outcome::None;
  firstError_ = nullptr;
}

void RemoteImagesHandler::CheckStartedAndCallback(Feedback feedback) {
  if (!feedback) return;
  {
    std::lock_guard lock(lock_);
    // With two images the second start finds the flag set and is dropped.
    if (ShouldUseAdditionalImage() && std::exchange(firstStarted_, true)) return;
  }
  feedback->OnStart();
}

void RemoteImagesHandler::Complete(Feedback feedback, Outcome outcome, std::exception_ptr error) {
  if (!feedback) return;
  {
    std::lock_guard lock(lock_);
    if (ShouldUseAdditionalImage()) {
      if (first_ == Outcome::None) {
        first_ = outcome;
        firstError_ = error;
        return;
      }
      if (firstError_) error = firstError_;
      // The larger outcome wins, so the order of the Outcome values matters. An error from the
      // first image takes precedence over the second's.
      outcome = std::max(first_, outcome);
    }
  }
  if (outcome == Outcome::Failed)
    feedback->OnError(error);
  else if (outcome == Outcome::Canceled)
    feedback->OnCancel();
  else
    feedback->OnFinish(Null());
}

std::string RemoteImagesHandler::ToText() const {
  return Format(
      "[RemoteImagesHandler: MainImageUrl={0}, AdditionalImageUrl={1}, ShouldUseAdditionalImage={2}, IsPreparing={3}, "
      "IsDone={4}, IsReady={5}]",
      MainImageUrl, AdditionalImageUrl, ShouldUseAdditionalImage(), IsPreparing(), IsDone(), IsReady());
}

ImageFormat TextureLoader::GetImageFormat(std::string_view bytes) {
  // The eight signature bytes alone aren't enough; at least one more must follow.
  if (bytes.size() >= 9 && bytes.starts_with("\x89PNG\r\n\x1a\n")) return ImageFormat::Png;
  if (bytes.size() >= 3 && bytes.starts_with("\xff\xd8")) return ImageFormat::Jpeg;
  return ImageFormat::Unknown;
}

std::unique_ptr<Texture> TextureLoader::LoadImage(std::string_view bytes) {
  if (GetImageFormat(bytes) == ImageFormat::Unknown) return nullptr;
  auto texture = std::make_unique<Texture>();
  // A decoded picture of 1 by 1 counts as a failure.
  if (!texture->LoadImage(bytes) || (texture->Width() == 1 && texture->Height() == 1)) return nullptr;
  texture->SetWrap(TextureWrap::Clamp);
  texture->SetFilter(TextureFilter::Smooth);
  return texture;
}

ImageLoadResult TextureLoader::TryLoadImageFile(const std::string& path, std::unique_ptr<Texture>& texture) {
  // Cleared first, so every error result leaves the caller with null.
  texture = nullptr;
  if (!BlFile::Exists(path)) return ImageLoadResult::FileNotExistsError;
  std::string bytes;
  try {
    bytes = BlFile::ReadAllBytes(path);
  } catch (const std::exception&) {
    return ImageLoadResult::FileReadError;
  }
  if (bytes.empty()) return ImageLoadResult::FileEmptyError;
  texture = LoadImage(bytes);
  return texture ? ImageLoadResult::Loaded : ImageLoadResult::TextureLoadError;
}

std::unique_ptr<Texture> TextureLoader::LoadImageFile(const std::string& path) {
  std::unique_ptr<Texture> texture;
  TryLoadImageFile(path, texture);
  return texture;
}

}  // namespace game
