/*
 * Reads the authored addresses into a record kept per root, and picks among them by store group
 * and language.
 */
#include "system/settings/links.h"

#include "engine/content/authored_record.h"
#include "engine/objects/per_root.h"
#include "foundation/text/localization_manager.h"
#include "shell/build_store.h"

namespace game {

namespace {

struct AuthoredLinks : Links {
  AuthoredLinks() { engine::ReadAuthored<Links>("settings/links", *this); }
};
engine::PerRoot<AuthoredLinks> links;

}  // namespace

Links& Links::Get() { return *links; }

std::string Links::PrivacyPolicy() const {
  if (BuildStore::Group == StoreGroup::China) return "privacy_policy";  // a page of the device side
  if (BuildStore::Group == StoreGroup::Gameloft) return Gameloft.Privacy;
  // Without a site the result is empty rather than a path with no host, and HasLegalTerms counts
  // on that. For the language "en" the address ends in "/privacy-policy?lc=en".
  return Site.empty() ? "" : Site + "/privacy-policy?lc=" + L10n::Language();
}

std::string Links::EulaPage() const {
  if (BuildStore::Group == StoreGroup::China) return "eula";
  if (BuildStore::Group == StoreGroup::Gameloft) return Gameloft.Eula;
  // Here the language decides, while the China case above goes by the store.
  return L10n::IsLanguage("zh") ? EulaChinese : Eula;
}

std::string Links::SupportPage() const {
  return BuildStore::Group == StoreGroup::Gameloft ? Gameloft.Support : Support;
}

}  // namespace game
