#pragma once
#include <string>
#include <string_view>

namespace game {

class UniqueIdConverter {
 public:
  // The app's user id of a device: a fixed scrambling, the same for ever.
  static std::string Udid2Uid(std::string_view udid);
  static std::string ToBase64UrlSafeString(std::string_view data);  // "-" and "_" for "+" and "/", padded with "="
};

}  // namespace game
