#pragma once
#include <string>

#include "engine/content/describe.h"

namespace game {

// The publisher's addresses and keys. Keys must not ship with the game, so whoever deploys it puts these into
// publisher.json in the data folder. Without that file all are empty, and nothing is sent.
struct PublisherSettings {
  struct LogService {
    std::string Endpoint, KeyId, KeySecret;
    DESCRIBE(Endpoint, KeyId, KeySecret)
  };

  std::string ReportRelease, ReportTest;     // scheme and host that take the logout report
  std::string SigningKey;                    // of that report
  std::string SigningPlugin = "RufoSigner";  // the class on the device side that signs with it
  LogService LogGlobal, LogChina;
  DESCRIBE(ReportRelease, ReportTest, SigningKey, SigningPlugin, LogGlobal, LogChina)

  static const PublisherSettings& Get();
};

}  // namespace game
