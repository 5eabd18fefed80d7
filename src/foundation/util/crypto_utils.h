#pragma once
// Digests and encodings of bytes and UTF-8 texts.
#include <string>
#include <string_view>

namespace game {

class CryptoUtils {
 public:
  static std::string Sha1(std::string_view data);    // 40 lower-case hexadecimal digits
  static std::string Sha256(std::string_view data);  // 64 of them
  static std::string Base64(std::string_view data);  // with padding
};

}  // namespace game
