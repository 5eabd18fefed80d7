#include "foundation/util/crypto_utils.h"

#include <openssl/evp.h>

#include <stdexcept>

#include "engine/storage/digest.h"

namespace game {

namespace {

std::string Digest(std::string_view data, const EVP_MD* kind) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (EVP_Digest(data.data(), data.size(), digest, &size, kind, nullptr) != 1) {
    throw std::runtime_error("The digest isn't available.");
  }
  return engine::HexText({reinterpret_cast<const char*>(digest), size});
}

}  // namespace

std::string CryptoUtils::Sha1(std::string_view data) { return Digest(data, EVP_sha1()); }
std::string CryptoUtils::Sha256(std::string_view data) { return Digest(data, EVP_sha256()); }

std::string CryptoUtils::Base64(std::string_view data) {
  std::string text((data.size() + 2) / 3 * 4 + 1, '\0');  // one more for the terminating zero
  const int size = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                   reinterpret_cast<const unsigned char*>(data.data()), int(data.size()));
  text.resize(size_t(size));
  return text;
}

}  // namespace game
