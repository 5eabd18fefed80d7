#include "engine/storage/digest.h"

#include <xxhash.h>

#include <random>

namespace engine {

std::string QuickDigest(std::string_view data) {
  XXH128_canonical_t bytes;
  XXH128_canonicalFromHash(&bytes, XXH3_128bits(data.data(), data.size()));
  std::string text;
  for (unsigned char byte : bytes.digest) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::string NewGuid() {
  std::random_device random;
  std::string guid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";  // version 4
  for (char& c : guid) {
    const unsigned digit = random() & 15;
    if (c == 'x') c = "0123456789abcdef"[digit];
    if (c == 'y') c = "89ab"[digit & 3];
  }
  return guid;
}

}  // namespace engine
