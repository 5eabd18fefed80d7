#pragma once
#include <string>
#include <string_view>

namespace engine {

// 128 bits as 32 lower-case hexadecimal digits, quickly: to notice damage and to name things. Anybody can forge it.
std::string QuickDigest(std::string_view data);

std::string NewGuid();  // a random one, in the form of 36 characters

}  // namespace engine
