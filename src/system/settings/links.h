#pragma once
#include <string>
#include "engine/content/describe.h"

namespace game {

// Where our pages and our support are, from content/settings/links.json. A link without an address isn't shown.
struct Links {
  struct StorePages {
    std::string Privacy, Support, Eula, Licences;
    std::string RewardProbabilities;  // the language's code is appended
    DESCRIBE(Privacy, Support, Eula, Licences, RewardProbabilities)
  };

  std::string Site;  // scheme and host of our own pages
  std::string Support, Eula, EulaChinese, Licences, EPrivacy, ChildSafeSeal, Rating;
  StorePages Gameloft;  // this store has pages of its own
  std::string SupportEmail, SupportPhone;
  std::string LogMailbox;     // gets the logs that testers send
  std::string EventPictures;  // the folder with the banners of test events
  DESCRIBE(Site, Support, Eula, EulaChinese, Licences, EPrivacy, ChildSafeSeal, Rating, Gameloft, SupportEmail,
           SupportPhone, LogMailbox, EventPictures)

  static Links& Get();
  std::string PrivacyPolicy() const;  // in the current language
  std::string EulaPage() const;       // likewise
  std::string SupportPage() const;
  bool HasLegalTerms() const { return !PrivacyPolicy().empty() || !EulaPage().empty() || !SupportPage().empty(); }
};

}  // namespace game
