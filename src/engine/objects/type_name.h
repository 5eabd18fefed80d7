#pragma once
// Names of types for messages and descriptions.
#include <string>
#include <typeinfo>

namespace engine {

std::string ReadableSymbol(const char* symbol);     // as it stands in the source, with its namespace
std::string ShortName(const std::type_info& type);  // without it: "HomeScreen", "Table<GameItemsData>"

}  // namespace engine
