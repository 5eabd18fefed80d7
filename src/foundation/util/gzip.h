#pragma once
#include <string>
#include <string_view>

namespace game {

// Bytes and UTF-8 texts in the gzip format. Nothing stays nothing.
class Gzip {
 public:
  static constexpr size_t kMost = 32 << 20;  // bytes, unpacked: a few packed ones can tell of gigabytes

  static std::string CompressBytes(std::string_view bytes);
  // Throws std::runtime_error when it is no gzip stream or holds more than we take.
  static std::string DecompressBytes(std::string_view bytes);
  static std::string CompressUtf8String(std::string_view text) { return CompressBytes(text); }
  static std::string DecompressToUtf8String(std::string_view bytes) { return DecompressBytes(bytes); }
};

}  // namespace game
