/*
 * Joins the texts of the features' files into one table for the language that the asset names. The
 * key table and the translation tables run through the same loop, so a key and its text get the
 * same index; whatever skips an entry has to skip it in all of them.
 */
#include "foundation/text/localization_asset.h"

#include <unordered_set>

#include "engine/content/template_reader.h"
#include "foundation/text/language_codes.h"

namespace game {

using namespace engine;

CLASS(LocalizationAsset);

namespace {

const std::string& TextIn(const Json& texts, const std::string& language) {
  if (texts.IsText()) return texts.AsText();
  // For "fr", { "zh": "{0}天", "en": "{0} day" } gives "{0}天", not the English text.
  const Json* own = texts.Find(language);
  return (own ? *own : texts[LanguageCodes::Chinese]).AsText();
}

}  // namespace

void LocalizationAsset::OnLoad() {
  if (Language.empty()) return;
  const bool isKeys = Language == "key";
  std::unordered_set<std::string_view> keys;
  for (const std::string& path : Resources::List("texts")) {
    const Json* document = ContentDocument(path);
    if (!document) continue;
    for (auto& [key, texts] : document->GetMembers()) {
      if (!keys.insert(key).second) {
        // Only the key table reports, so a fault isn't logged again for each language. The first
        // file with the key wins.
        if (isKeys) ReportContent(path + ".json", texts.Line(), key, "another file has a text of this key");
        continue;
      }
      if (isKeys && TextIn(texts, LanguageCodes::Chinese).empty()) {
        ReportContent(path + ".json", texts.Line(), key, "has no Chinese text");
      }
      Values.push_back(isKeys ? key : TextIn(texts, Language));
    }
  }
}

}  // namespace game
