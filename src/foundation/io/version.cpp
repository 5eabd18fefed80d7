/*
 * Turns two to four numbers with dots between them into a Version, with 0 for the missing ones:
 * "1.2" gives 1, 2, 0, 0.
 */
#include "foundation/io/version.h"

#include "foundation/logging/assert.h"

namespace game {

Version VersionUtils::ParseMissingToZero(std::string_view version) {
  const std::vector<std::string> parts = StringUtils::Split(version, ".");
  int numbers[4] = {};
  bool ok = parts.size() >= 2 && parts.size() <= 4;
  // Stops at the first part that is negative or no number.
  for (size_t i = 0; ok && i < parts.size(); ++i) ok = engine::ParseNumber(parts[i], numbers[i]) && numbers[i] >= 0;
  Assert::IsTrue(ok, "'{0}' is no version", version);
  return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

}  // namespace game
