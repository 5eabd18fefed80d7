#pragma once
// A picture that shaders read. (0, 0) is its lower left corner. It goes to the graphics side when it is first drawn.
// Files are decoded beside the main thread, which waits only when it needs a picture that isn't ready.
#include <memory>

#include "engine/content/resources.h"
#include "engine/drawing/bitmap.h"
#include "engine/drawing/gl_handle.h"
#include "engine/drawing/render_target.h"

namespace engine {

ENUM(TextureWrap, Repeat, Clamp, Mirror);
ENUM(TextureFilter, Point, Smooth, Mipmaps);

class Texture : public Asset {
 public:
  Texture();
  ~Texture() override;
  void Describe(Fields&) override;
  void OnLoad() override;
  void Unload() override;

  virtual int Width() const { return image_.width; }
  virtual int Height() const { return image_.height; }
  TextureWrap Wrap() const { return wrap_; }
  void SetWrap(TextureWrap wrap);
  void SetFilter(TextureFilter filter);

  void LoadFile(const std::string& file);      // an error line and a loud pink when it can't be read
  bool LoadImage(std::string_view pngOrJpeg);  // false, and unchanged, when it can't be decoded
  void SetImage(Bitmap image);
  // White, with the strength of each pixel in its alpha: for glyphs. One byte a pixel.
  void SetCoverage(int width, int height);
  void SetCoverage(int x, int y, int width, int height, const uint8_t* rows);  // the top row first, as glyphs come
  const Bitmap& Pixels() const;  // empty after ForgetPixels, but for a file
  void ForgetPixels();           // uploads, then frees the readable copy

  static Texture& White();

  virtual unsigned GlTexture();  // ready to be bound; 0 without a context
  bool Decoded() const;          // false while GlTexture would wait

 private:
  struct Decoding;
  void Upload();
  void SetSampling();
  void StartDecoding(std::string bytes);
  void RequirePixels();
  void DropPixels();
  std::string picture_;  // content path of a PNG or JPEG
  std::string file_;     // where the pixels can be read again
  Bitmap image_;         // its size alone while it is decoded, and while nobody reads a file's uploaded picture
  std::vector<Bitmap> smaller_;
  std::unique_ptr<Decoding> decoding_;
  std::vector<uint8_t> coverage_;
  TextureWrap wrap_ = TextureWrap::Clamp;
  TextureFilter filter_ = TextureFilter::Mipmaps;
  GlHandle handle_;
  bool samplingOld_ = false, hasMipmaps_ = false;
};

// A texture that cameras draw into.
class RenderTexture : public Texture {
 public:
  void Describe(Fields&) override;
  void SetUp(int width, int height, int samples = 4);
  int Width() const override { return width_; }
  int Height() const override { return height_; }
  RenderTarget& Target();
  Bitmap Read();  // what it shows now
  unsigned GlTexture() override { return GlHandle::HasContext() ? Target().Texture() : 0; }

 private:
  int width_ = 256, height_ = 256;
  int samples_ = 4;
  RenderTarget target_;
};

}  // namespace engine
