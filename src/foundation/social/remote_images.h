#pragma once
// Pictures that don't ship with the app.
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "foundation/common/enums.h"
#include "foundation/threading/task_feedback.h"

namespace engine {
class Texture;
}

namespace game {

// Prepares one picture, or two that belong together, and reports them as one: an error when one failed, else a cancel
// when one was cancelled, else the finish. Who derives from it downloads and stores them, and reports each one through
// the four Check operations, from any thread. Unused in this edition.
class RemoteImagesHandler {
 public:
  using Feedback = const TaskFeedback<Null>*;  // null: nobody wants to know
  virtual ~RemoteImagesHandler() = default;

  virtual bool ShouldUseAdditionalImage() const { return false; }
  virtual bool IsDone() const { return false; }
  virtual bool IsReady() const { return false; }
  bool IsPreparing() const;
  bool CanPrepare(bool force) const;
  void PrepareAsync(Feedback feedback, bool force);  // cancels at once when it can't
  std::string ToText() const;

  std::string MainImageUrl, AdditionalImageUrl;

 protected:
  virtual void Prepare(Feedback feedback, bool force);  // under the lock; the downloads start here
  void CheckStartedAndCallback(Feedback feedback);
  void CheckCanceledAndCallback(Feedback feedback) { Complete(feedback, Outcome::Canceled, nullptr); }
  void CheckFinishedAndCallback(Feedback feedback) { Complete(feedback, Outcome::Finished, nullptr); }
  void CheckErrorAndCallback(Feedback feedback, std::exception_ptr error) {
    Complete(feedback, Outcome::Failed, error);
  }

  mutable std::recursive_mutex lock_;

 private:
  enum class Outcome { None, Finished, Canceled, Failed };  // the worse comes later
  void Complete(Feedback feedback, Outcome outcome, std::exception_ptr error);

  bool preparingRequested_ = false;
  bool firstStarted_ = false;
  Outcome first_ = Outcome::None;  // of the picture that was complete first
  std::exception_ptr firstError_;
};

class TextureLoader {
 public:
  static ImageFormat GetImageFormat(std::string_view bytes);
  // Null for what is no PNG or JPEG, or only one pixel.
  static std::unique_ptr<engine::Texture> LoadImage(std::string_view bytes);
  static ImageLoadResult TryLoadImageFile(const std::string& path, std::unique_ptr<engine::Texture>& texture);
  static std::unique_ptr<engine::Texture> LoadImageFile(const std::string& path);
};

}  // namespace game
