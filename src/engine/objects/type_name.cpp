#include "engine/objects/type_name.h"

#include <cxxabi.h>

#include <cstdlib>

namespace engine {

std::string ReadableSymbol(const char* symbol) {
  int status = 0;
  char* readable = abi::__cxa_demangle(symbol, nullptr, nullptr, &status);
  std::string name = status == 0 ? readable : symbol;
  std::free(readable);
  return name;
}

std::string ShortName(const std::type_info& type) {
  std::string name = ReadableSymbol(type.name());
  size_t colon = name.rfind("::", name.find('<'));
  return colon == std::string::npos ? name : name.substr(colon + 2);
}

}  // namespace engine
