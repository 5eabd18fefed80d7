#include "engine/drawing/texture.h"

#include <GLES3/gl3.h>

#include <future>

#include "engine/drawing/screen.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"

namespace engine {

CLASS(Texture);
CLASS(RenderTexture);

static const bool readersAdded = [] {
  auto read = [](const std::string& file, const std::string&, const ClassInfo& type) -> std::unique_ptr<Object> {
    if (!ClassOf<Texture>().IsA(type)) return nullptr;
    auto texture = std::make_unique<Texture>();
    texture->LoadFile(file);
    return texture;
  };
  for (const char* extension : {"png", "jpg", "jpeg"}) Resources::AddReader(extension, read);
  return true;
}();

struct Texture::Decoding {
  struct Levels {
    std::optional<Bitmap> image;
    std::vector<Bitmap> smaller;
  };
  std::future<Levels> levels;
};

// White until it is given a picture.
Texture::Texture() : image_{1, 1, {255, 255, 255, 255}} {}
Texture::~Texture() = default;

void Texture::Describe(Fields& f) {
  Asset::Describe(f);
  f("Picture", picture_)("Wrap", wrap_)("Filter", filter_);
}

void Texture::OnLoad() {
  if (!picture_.empty()) LoadFile(AppFolders().content + "/" + picture_);
}

static void ReportUnreadable(Texture& texture, const std::string& file) {
  LogError("The picture " + file + " can't be read.");
  texture.SetImage({1, 1, {255, 0, 204, 255}});
}

void Texture::LoadFile(const std::string& file) {
  std::string bytes = ReadFile(file).value_or("");
  Bitmap size = MeasureImage(bytes);
  if (size.width == 0) return ReportUnreadable(*this, file);
  SetImage(std::move(size));
  file_ = file;
  StartDecoding(std::move(bytes));
}

void Texture::StartDecoding(std::string bytes) {
  auto decode = [bytes = std::move(bytes)] {
    Decoding::Levels levels{DecodeImage(bytes), {}};
    if (levels.image) levels.smaller = SmallerOnes(*levels.image);
    return levels;
  };
  const bool seen = GlHandle::HasContext() && Screen::Instance().ShowsFrames();  // else perhaps nobody ever needs it
  decoding_ = std::make_unique<Decoding>(
      Decoding{std::async(seen ? std::launch::async : std::launch::deferred, std::move(decode))});
}

bool Texture::Decoded() const {
  return !decoding_ || decoding_->levels.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
}

// A file's pixels are there from its loading until they are uploaded. Then they are only read again for those who ask.
void Texture::RequirePixels() {
  if (!decoding_ && image_.pixels.empty() && !file_.empty()) StartDecoding(ReadFile(file_).value_or(""));
  const std::unique_ptr<Decoding> done = std::move(decoding_);
  if (!done) return;
  Decoding::Levels levels = done->levels.get();
  if (!levels.image) return ReportUnreadable(*this, std::string(file_));
  image_ = std::move(*levels.image);
  smaller_ = std::move(levels.smaller);
}

const Bitmap& Texture::Pixels() const {
  const_cast<Texture*>(this)->RequirePixels();
  return image_;
}

// A file's picture stays on the graphics side: decoding it again would hold up the frame that shows it.
void Texture::Unload() {
  if (!image_.pixels.empty() || !coverage_.empty()) handle_.Reset();
}

Texture& Texture::White() {
  static PerRoot<Texture> white;
  return *white;
}

void Texture::SetWrap(TextureWrap wrap) {
  samplingOld_ |= wrap != wrap_;
  wrap_ = wrap;
}

void Texture::SetFilter(TextureFilter filter) {
  samplingOld_ |= filter != filter_;
  filter_ = filter;
}

bool Texture::LoadImage(std::string_view bytes) {
  std::optional<Bitmap> image = DecodeImage(bytes);
  if (image) SetImage(std::move(*image));
  return image.has_value();
}

void Texture::SetImage(Bitmap image) {
  decoding_.reset();
  file_.clear();
  smaller_.clear();
  image_ = std::move(image);
  coverage_.clear();
  handle_.Reset();
}

void Texture::SetCoverage(int width, int height) {
  SetImage({width, height, {}});
  coverage_.assign(size_t(width) * size_t(height), 0);
  filter_ = TextureFilter::Smooth;
}

void Texture::SetCoverage(int x, int y, int width, int height, const uint8_t* rows) {
  if (x < 0 || y < 0 || x + width > Width() || y + height > Height() || coverage_.empty()) return;
  for (int row = 0; row < height; ++row) {
    std::copy_n(rows + row * width, width, &coverage_[size_t((y + height - 1 - row) * Width() + x)]);
  }
  if (!handle_) return;
  glBindTexture(GL_TEXTURE_2D, handle_.Id());
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_UNPACK_ROW_LENGTH, Width());
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RED, GL_UNSIGNED_BYTE, &coverage_[size_t(y * Width() + x)]);
  glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
}

void Texture::ForgetPixels() {
  if (GlTexture()) DropPixels();
}

void Texture::DropPixels() {
  std::vector<uint8_t>().swap(image_.pixels);  // an assignment would keep their room
  std::vector<Bitmap>().swap(smaller_);
}

unsigned Texture::GlTexture() {
  MarkUsed();
  if (!handle_ && GlHandle::HasContext()) Upload();
  if (samplingOld_ && handle_) SetSampling();
  return handle_.Id();
}

void Texture::Upload() {
  RequirePixels();
  handle_.Make(GlHandle::Kind::Texture);
  glBindTexture(GL_TEXTURE_2D, handle_.Id());
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  if (!coverage_.empty()) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, Width(), Height(), 0, GL_RED, GL_UNSIGNED_BYTE, coverage_.data());
    for (GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B}) {
      glTexParameteri(GL_TEXTURE_2D, channel, GL_ONE);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
  } else if (smaller_.empty()) {
    const uint8_t* pixels = image_.pixels.empty() ? nullptr : image_.pixels.data();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Width(), Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  } else {  // room for all levels at once: for single ones a driver may hold it twice
    auto upload = [](int level, const Bitmap& image) {
      glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE,
                      image.pixels.data());
    };
    glTexStorage2D(GL_TEXTURE_2D, int(smaller_.size()) + 1, GL_RGBA8, Width(), Height());
    upload(0, image_);
    for (size_t i = 0; i < smaller_.size(); ++i) upload(int(i) + 1, smaller_[i]);
  }
  hasMipmaps_ = !smaller_.empty();
  SetSampling();
  if (!file_.empty()) DropPixels();
}

void Texture::SetSampling() {
  samplingOld_ = false;
  glBindTexture(GL_TEXTURE_2D, handle_.Id());
  GLint wraps[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
  for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, side, wraps[int(wrap_)]);
  GLint small[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR_MIPMAP_LINEAR};
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, small[int(filter_)]);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter_ == TextureFilter::Point ? GL_NEAREST : GL_LINEAR);
  // Drawing in software, that takes a tenth of a second for a large picture.
  if (filter_ == TextureFilter::Mipmaps && !std::exchange(hasMipmaps_, true)) glGenerateMipmap(GL_TEXTURE_2D);
}

void RenderTexture::Describe(Fields& f) {
  Texture::Describe(f);
  f("Width", width_)("Height", height_)("Samples", samples_);
}

void RenderTexture::SetUp(int width, int height, int samples) {
  width_ = width;
  height_ = height;
  samples_ = samples;
}

RenderTarget& RenderTexture::Target() {
  target_.SetUp({width_, height_}, samples_);
  return target_;
}

Bitmap RenderTexture::Read() {
  Bitmap image{width_, height_, std::vector<uint8_t>(size_t(width_) * size_t(height_) * 4)};
  if (!GlHandle::HasContext()) return image;
  Target().BindFlat();
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  return image;
}

}  // namespace engine
