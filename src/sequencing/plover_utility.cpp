/*
 * Hashes names into 64-bit keys and replaces the first match in a text.
 */
#include "sequencing/plover_utility.h"

#include <xxhash.h>

namespace sequencing {

uint64_t PloverUtility::HashString(std::string_view text) { return XXH64(text.data(), text.size(), 4919); }

uint64_t PloverUtility::InvalidHash() {
  static const uint64_t hash = HashString("INVALID_PROPERTY");
  return hash;
}

std::string StringExtensions::ReplaceFirst(std::string_view text, std::string_view search, std::string_view replacement,
                                           int& position, size_t start) {
  // Searching "a.b.c" for "." from 2 on gives place 3; a start past the end finds nothing, and the
  // text comes back unchanged.
  size_t found = text.find(search, start);
  position = found == std::string_view::npos ? -1 : int(found);
  std::string result(text);
  return position < 0 ? result : result.replace(found, search.size(), replacement);
}

}  // namespace sequencing
