#pragma once
// Decoded pictures in memory.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Bitmap {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;  // red, green, blue, alpha; the bottom row first
  uint8_t* At(int x, int y) { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
  const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
};

std::optional<Bitmap> DecodeImage(std::string_view bytes);  // PNG or JPEG; nothing for what isn't one
Bitmap MeasureImage(std::string_view bytes);           // its size alone, from its first bytes; 0 for what isn't one
std::vector<Bitmap> SmallerOnes(const Bitmap& image);  // half as large each, down to a pixel: for mipmaps
std::string EncodePng(const Bitmap& image, bool withAlpha = true);
std::string EncodeJpeg(const Bitmap& image);

}  // namespace engine
