#pragma once
#include <string>
#include <vector>

#include "engine/content/resources.h"
#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {
class Font;
class Material;
class Outline;
class Shadow;
class Text;
}  // namespace engine

namespace game {

// A named look of texts.
struct TextSetting {
  std::string SettingName;
  engine::Ref<engine::Font> Font;
  engine::Color TextColor = engine::kBlack;
  bool UseOutline = false;
  engine::Color OutlineColor = engine::kBlack;
  engine::Vec2 OutlineDistance{0};
  bool UseShadow = false;
  engine::Color ShadowColor = engine::kBlack;
  engine::Vec2 ShadowDistance{0};
  engine::Ref<engine::Material> Material;
  void Describe(engine::Fields&);
};

class TextSettings : public engine::Asset {
 public:
  void Describe(engine::Fields& f) override { f("Settings", Settings); }
  std::vector<TextSetting> Settings;
};

// Gives the text beside it one of the looks; screens change it by name.
class TextSettingController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void SetTextSetting(const std::string& name);  // the last one of that name
  void ApplySettings();

  engine::Ref<TextSettings> textSettings;
  TextSetting textSetting;  // in force
  int indexOfSetting = 0;

 private:
  void SetComponents();
  engine::Ref<engine::Text> text_;
  engine::Ref<engine::Outline> outline_;
  engine::Ref<engine::Shadow> shadow_;
};

}  // namespace game
