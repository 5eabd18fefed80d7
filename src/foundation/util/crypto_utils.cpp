#include "foundation/util/crypto_utils.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace game {

std::string CryptoUtils::Sha1(std::string_view data) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (EVP_Digest(data.data(), data.size(), digest, &size, EVP_sha1(), nullptr) != 1) {
    throw std::runtime_error("SHA-1 isn't available.");
  }
  std::string text;
  for (unsigned i = 0; i < size; ++i) {
    text += "0123456789abcdef"[digest[i] >> 4];
    text += "0123456789abcdef"[digest[i] & 15];
  }
  return text;
}

std::string CryptoUtils::Base64(std::string_view data) {
  std::string text((data.size() + 2) / 3 * 4 + 1, '\0');  // one more for the terminating zero
  const int size = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                   reinterpret_cast<const unsigned char*>(data.data()), int(data.size()));
  text.resize(size_t(size));
  return text;
}

}  // namespace game
