#pragma once
#include <string>
#include <string_view>

namespace game {

// Bytes and UTF-8 texts in the gzip format. Nothing stays nothing.
class Gzip {
 public:
  static std::string CompressBytes(std::string_view bytes);
  static std::string DecompressBytes(std::string_view bytes);  // throws std::runtime_error when it is no gzip stream
  static std::string CompressUtf8String(std::string_view text) { return CompressBytes(text); }
  static std::string DecompressToUtf8String(std::string_view bytes) { return DecompressBytes(bytes); }
};

}  // namespace game
