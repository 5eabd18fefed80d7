#include "engine/drawing/bitmap.h"

#include <stb/stb_image.h>
#include <stb/stb_image_write.h>

#include <algorithm>
#include <climits>

namespace engine {

std::optional<Bitmap> DecodeImage(std::string_view bytes) {
  if (bytes.empty() || bytes.size() > INT_MAX) return std::nullopt;
  int width = 0, height = 0, channels = 0;
  stbi_uc* data = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), int(bytes.size()), &width,
                                        &height, &channels, 4);
  if (!data) return std::nullopt;
  Bitmap image{width, height, {}};
  size_t row = size_t(width) * 4;
  image.pixels.reserve(row * size_t(height));
  for (int y = height; y-- > 0;)
    image.pixels.insert(image.pixels.end(), data + size_t(y) * row, data + size_t(y + 1) * row);
  stbi_image_free(data);
  return image;
}

Bitmap MeasureImage(std::string_view bytes) {
  Bitmap image;
  int channels = 0;
  const bool known =
      bytes.size() <= INT_MAX && stbi_info_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()),
                                                       int(bytes.size()), &image.width, &image.height, &channels);
  return known ? image : Bitmap{};
}

static Bitmap Halved(const Bitmap& from) {
  Bitmap to{std::max(from.width / 2, 1), std::max(from.height / 2, 1), {}};
  to.pixels.resize(size_t(to.width) * size_t(to.height) * 4);
  const size_t right = from.width > 1 ? 4 : 0;
  for (int y = 0; y < to.height; ++y) {
    const uint8_t* lower = from.At(0, y * 2);
    const uint8_t* upper = from.At(0, std::min(y * 2 + 1, from.height - 1));
    uint8_t* out = to.At(0, y);
    for (size_t x = 0; x < size_t(to.width); ++x) {
      for (size_t i = x * 8; i < x * 8 + 4; ++i)
        *out++ = uint8_t((lower[i] + lower[i + right] + upper[i] + upper[i + right] + 2) / 4);
    }
  }
  return to;
}

std::vector<Bitmap> SmallerOnes(const Bitmap& image) {
  std::vector<Bitmap> all;
  for (const Bitmap* last = &image; last->width > 1 || last->height > 1; last = &all.back()) {
    Bitmap next = Halved(*last);  // before the list may move the last one
    all.push_back(std::move(next));
  }
  return all;
}

// As the encoders want it: the top row first, with 3 or 4 channels.
static std::vector<uint8_t> RowsFromTop(const Bitmap& image, int channels) {
  std::vector<uint8_t> rows(size_t(image.width) * size_t(image.height) * size_t(channels));
  uint8_t* out = rows.data();
  for (int y = image.height; y-- > 0;) {
    for (int x = 0; x < image.width; ++x, out += channels) std::copy_n(image.At(x, y), channels, out);
  }
  return rows;
}

static void Append(void* text, void* data, int size) {
  static_cast<std::string*>(text)->append(static_cast<char*>(data), size_t(size));
}

std::string EncodePng(const Bitmap& image, bool withAlpha) {
  const int channels = withAlpha ? 4 : 3;
  const std::vector<uint8_t> rows = RowsFromTop(image, channels);
  std::string png;
  if (!stbi_write_png_to_func(Append, &png, image.width, image.height, channels, rows.data(), image.width * channels))
    return {};
  return png;
}

std::string EncodeJpeg(const Bitmap& image) {
  constexpr int kQuality = 85;  // of 100; flat colours show no blocks yet
  std::string jpeg;
  if (!stbi_write_jpg_to_func(Append, &jpeg, image.width, image.height, 3, RowsFromTop(image, 3).data(), kQuality))
    return {};
  return jpeg;
}

}  // namespace engine
