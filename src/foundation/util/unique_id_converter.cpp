#include "foundation/util/unique_id_converter.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "foundation/util/crypto_utils.h"

namespace game {

namespace {

// Players are known by what these tables make of their device: never change them.
constexpr size_t kInsertPositions[11] = {0, 3, 4, 9, 13, 14, 20, 22, 27, 31, 36};
constexpr unsigned char kXor[60] = {0x5B, 0xE2, 0x17, 0x9C, 0x40, 0xD3, 0x6E, 0x08, 0xB5, 0x71, 0x2A, 0xFC,
                                    0x93, 0x4D, 0xA6, 0x1F, 0xC8, 0x35, 0x7A, 0xE1, 0x06, 0x8D, 0x52, 0xBF,
                                    0x69, 0x14, 0xDA, 0x97, 0x23, 0xF0, 0x4C, 0x8B, 0x3E, 0x75, 0xC1, 0x1A,
                                    0xAD, 0x60, 0xF7, 0x82, 0x39, 0x5E, 0xCB, 0x04, 0x91, 0xE6, 0x2D, 0x78,
                                    0xB3, 0x4A, 0x1D, 0xD4, 0x6F, 0xA8, 0x33, 0x86, 0xFB, 0x50, 0xCE, 0x19};

}  // namespace

std::string UniqueIdConverter::Udid2Uid(std::string_view udid) {
  std::string bytes;
  for (char32_t c : engine::Characters(udid)) bytes += c < 256 ? char(c) : '?';
  for (size_t i = std::size(kInsertPositions); i-- > 0;) {
    if (kInsertPositions[i] <= bytes.size()) bytes.insert(kInsertPositions[i], 1, '\0');
  }
  std::reverse(bytes.begin(), bytes.end());
  for (size_t i = 0; i < std::min(bytes.size(), std::size(kXor)); ++i) bytes[i] = char(bytes[i] ^ kXor[i]);
  return ToBase64UrlSafeString(bytes);
}

std::string UniqueIdConverter::ToBase64UrlSafeString(std::string_view data) {
  std::string text = CryptoUtils::Base64(data);
  std::replace(text.begin(), text.end(), '+', '-');
  std::replace(text.begin(), text.end(), '/', '_');
  return text;
}

}  // namespace game
