#pragma once
#include <string>

#include "engine/objects/component.h"
#include "foundation/text/localization_manager.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

// Shows the text of a key on the text beside it, or the localised picture that the text names on the image beside it.
// Static ones fill themselves; without a key, the text that stands there is the key. Dynamic ones wait for their
// screen: GetComponent<Localizer>().Localize("shop.price", 60).
class Localizer : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override { LocalizeStatic(); }
  void FirstFrame() override { LocalizeStatic(); }

  template <class... A>
  void Localize(const std::string& key, const A&... arguments) {
    LocalizeSafe(key, L10n::GetText(key, arguments...));
  }
  template <class... A>
  void LocalizeArguments(const A&... arguments) {  // of the key that it has
    Localize(std::string(Key), arguments...);
  }
  void LocalizeStatic();
  engine::Text* GetText();
  engine::Image* GetImage();

  bool Dynamic = false;
  bool IsPicture = false;
  std::string Key;

 private:
  void LocalizeSafe(const std::string& key, const std::string& text);
  void LocalizeUnsafe(const std::string& key, const std::string& text);
  engine::Ref<engine::Text> text_;
  engine::Ref<engine::Image> pic_;
};

// Swaps the picture of the image beside it for the one of the same name in the language's own.
class SpriteLocalizer : public engine::Component {
 public:
  void FirstFrame() override { LocalizeStatic(); }
  void LocalizeStatic();
};

}  // namespace game
