#pragma once
#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace engine {

// 128 bits as 32 lower-case hexadecimal digits, quickly: to notice damage and to name things. Anybody can forge it.
std::string QuickDigest(std::string_view data);

// The SHA-256 of bytes that come piece by piece: nobody can make other bytes that have it.
class Sha256 {
 public:
  Sha256();
  void Add(std::string_view data);
  std::string Text();  // 64 lower-case hexadecimal digits, once, after the last piece

 private:
  std::shared_ptr<evp_md_ctx_st> context_;
};

std::string HexText(std::string_view bytes);  // two lower-case digits for each

std::string NewGuid();  // a random one, in the form of 36 characters

}  // namespace engine
