#include "shell/text/localizer.h"

#include "data/assets/rz_resouces_path.h"
#include "data/assets/rz_resource_manager.h"
#include "engine/content/origins.h"
#include "engine/content/resources.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/logging/assert.h"
#include "foundation/text/language_codes.h"

namespace game {

CLASS(Localizer);
CLASS(SpriteLocalizer);

namespace {

engine::Sprite* LocalSprite(const std::string& name) {
  return RZResourceManager::Instance().LoadSpriteByAtlases(
      RZResoucesPath::GetLocalzationPath(LanguageCodes::Parse(L10n::Language())), name);
}

// Labels may be plain words; what looks like a key must have a text.
[[maybe_unused]] const bool checksKeys = [] {
  engine::AddContentCheck([](const engine::SceneObject& tree, const std::string& file) {
    for (const Localizer* label : tree.GetAllBelow<Localizer>(true)) {
      if (label->Key.find('.') == std::string::npos) continue;
      L10nIniter::InitAppLanguage();  // loads once
      if (L10n::GetText(label->Key) == label->Key)
        engine::ReportContent(*label, label->Key, label->Node().Path(), "there is no text " + label->Key, file);
    }
  });
  return true;
}();

}  // namespace

void Localizer::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Dynamic", Dynamic)("IsPicture", IsPicture)("Key", Key);
}

engine::Text* Localizer::GetText() {
  if (!text_) text_ = Get<engine::Text>();
  return text_.Get();
}

engine::Image* Localizer::GetImage() {
  if (!pic_) pic_ = Get<engine::Image>();
  return pic_.Get();
}

void Localizer::LocalizeStatic() {
  if (Dynamic) return;
  if (!Key.empty())
    LocalizeUnsafe(std::string(Key), L10n::GetText(Key));
  else if (GetText())
    Key = GetText()->GetText();
}

void Localizer::LocalizeSafe(const std::string& key, const std::string& text) {
  Assert::IsTrue(Dynamic,
                 "If this text is meant to change from code enable Dynamic flag on Localizer script, SceneObject: {0}",
                 Node().Name());
  LocalizeUnsafe(key, text);
}

void Localizer::LocalizeUnsafe(const std::string& key, const std::string& text) {
  Key = key;
  if (!IsPicture) {
    if (GetText()) GetText()->SetText(text);
    return;
  }
  engine::Sprite* sprite = GetImage() ? LocalSprite(text) : nullptr;
  if (!sprite) return;
  GetImage()->SetSprite(sprite);
  GetImage()->SetNativeSize();
}

void SpriteLocalizer::LocalizeStatic() {
  auto* image = Get<engine::Image>();
  if (L10n::IsLanguage(LanguageCodes::Chinese) || !image || !image->GetSprite()) return;
  if (engine::Sprite* local = LocalSprite(image->GetSprite()->Name())) image->SetSprite(local);
}

}  // namespace game
