#pragma once
#include <vector>

#include "foundation/common/app_plugin.h"

namespace game {

class FCAppPlugin : public AppPlugin {
 public:
  // Nothing leaves the device in this edition.
  void SendEmailWithLatestException(const std::string& /*recipient*/, const std::string& /*subject*/,
                                    const std::string& /*body*/, const std::vector<std::string>& /*attachments*/) {}
};

}  // namespace game
