#include "engine/storage/digest.h"

#include <openssl/evp.h>
#include <xxhash.h>

#include <random>
#include <stdexcept>

namespace engine {

std::string QuickDigest(std::string_view data) {
  XXH128_canonical_t bytes;
  XXH128_canonicalFromHash(&bytes, XXH3_128bits(data.data(), data.size()));
  return HexText({reinterpret_cast<const char*>(bytes.digest), sizeof bytes.digest});
}

Sha256::Sha256() : context_(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
  if (EVP_DigestInit_ex(context_.get(), EVP_sha256(), nullptr) != 1)
    throw std::runtime_error("The digest isn't available.");
}
void Sha256::Add(std::string_view data) { EVP_DigestUpdate(context_.get(), data.data(), data.size()); }
std::string Sha256::Text() {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_DigestFinal_ex(context_.get(), digest, &size);
  return HexText({reinterpret_cast<const char*>(digest), size});
}

std::string HexText(std::string_view bytes) {
  std::string text;
  for (const unsigned char byte : bytes) {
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
