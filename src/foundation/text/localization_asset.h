#pragma once
#include <vector>

#include "engine/content/resources.h"

namespace game {

// One table of texts. "Localizations/key" holds the keys, "Localizations/zh" and the like the translations in the same
// order. A table that names its language is joined from the features' files in content/texts/:
//
//   { "home.free": "免费",                                  // the same in every language
//     "time.d1": { "zh": "{0}天", "en": "{0} day" } }       // without an own text a language shows the Chinese one
class LocalizationAsset : public engine::Asset {
 public:
  void Describe(engine::Fields& f) override { f("Language", Language)("Values", Values); }
  void OnLoad() override;

  std::string Language;  // a code, or "key"
  std::vector<std::string> Values;
};

}  // namespace game
