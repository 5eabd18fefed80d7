#include <gmock/gmock.h>

#include "engine/drawing/texture.h"
#include "engine/interface/image.h"
#include "engine/test_world.h"
#include "foundation/prefs/user_prefs.h"
#include "shell/images/queued_texture_loader.h"
#include "shell/images/web_image_loader.h"

namespace game {
namespace {

class WebImageTest : public ::testing::Test {
 protected:
  WebImageTest() { WebImageManager::Init(3); }
  std::string Serve(const std::string& name, const std::string& bytes) {
    std::ofstream(world.Folder() + "/" + name) << bytes;
    return "file://" + world.Folder() + "/" + name;
  }
  static std::string Picture() { return engine::EncodePng({2, 1, std::vector<uint8_t>(8, 200)}); }
  CommonImageLoader& Loader() {
    auto& node = engine::NewObject("Picture");
    node.Add<engine::RawImage>();
    return node.Add<CommonImageLoader>();
  }
  void Run(double seconds) {
    for (int i = 0; i < int(seconds * 60); ++i) {
      world.Frames();
      WebImageManager::LateTick();
      usleep(500);  // requests run on a thread of their own
    }
  }
  engine::TestWorld world;
};

TEST_F(WebImageTest, OneDownloadServesAllAndStaysOnTheDevice) {
  const std::string url = Serve("fox.png", Picture());
  CommonImageLoader &first = Loader(), &second = Loader(), &gone = Loader();
  for (auto* loader : {&first, &second, &gone}) loader->Load(url);
  gone.SetEnabled(false);
  Run(1);
  engine::Texture* texture = first.GetImage().GetTexture();
  ASSERT_TRUE(texture);
  EXPECT_EQ(texture->Width(), 2);
  EXPECT_EQ(second.GetImage().GetTexture(), texture);
  EXPECT_EQ(gone.GetImage().GetTexture(), nullptr);

  WebImageManager::SaveCachedImages();
  UserPrefs::Save();
  std::filesystem::remove(world.Folder() + "/fox.png");
  world.Restart();
  WebImageManager::Init(3);
  CommonImageLoader& later = Loader();
  later.Load(url);
  EXPECT_TRUE(later.GetImage().GetTexture());

  const std::string file = WebImageManager::GetUrlCachedImages(url)->CacheFilePath;
  std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * 8));
  WebImageManager::SaveCachedImages();
  UserPrefs::Save();
  EXPECT_FALSE(std::filesystem::exists(file));
  world.Restart();
  WebImageManager::Init(3);
  EXPECT_EQ(WebImageManager::GetUrlCachedImages(url), nullptr);
}

TEST_F(WebImageTest, AnswersThatAreNoPictureEndAfterAFewAttempts) {
  CommonImageLoader& loader = Loader();
  std::vector<DownloadStatus> failures;
  loader.Load(Serve("text.png", "not a picture"), {},
              {&loader, [&](CachedImage&, DownloadStatus status) { failures.push_back(status); }});
  Run(4);
  EXPECT_THAT(failures,
              ::testing::ElementsAre(DownloadStatus::Error, DownloadStatus::Error, DownloadStatus::FormatNotSupported));
  EXPECT_EQ(loader.GetImage().GetTexture(), nullptr);
}

TEST_F(WebImageTest, ABufferThatIsNoPictureDoesNotHoldUpTheNext) {
  std::vector<int> widths;
  auto done = [&](engine::Texture* texture) { widths.push_back(texture ? texture->Width() : -1); };
  engine::Object* owner = &Loader();
  QueuedTextureLoader::EnqueueWorker("GIF89a", {owner, done});
  QueuedTextureLoader::EnqueueWorker("\xFF\xD8\xFF broken", {owner, done});
  const int cancelled = QueuedTextureLoader::EnqueueWorker(Picture(), {owner, done});
  QueuedTextureLoader::EnqueueWorker(Picture(), {owner, done});
  QueuedTextureLoader::CancelWorker(cancelled);
  for (int i = 0; i < 4; ++i) QueuedTextureLoader::OnUpdate();
  EXPECT_THAT(widths, ::testing::ElementsAre(-1, -1, 2));
}

}  // namespace
}  // namespace game
