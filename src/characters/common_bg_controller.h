#pragma once
#include "engine/objects/component.h"
#include "shell/enums.h"

namespace engine {
class Image;
class RawImage;
}  // namespace engine

namespace game {

// The background of the screens around the hub: it shows the selected hero and lets a finger on him turn him.
class CommonBgController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnDisable() override;  // a finger may still be on him
  void SetCharacterToRT() { SetCharacterToRT(m_Type); }
  void SetCharacterToRT(CharacterUIType type);
  void OnDownMask(engine::SceneObject&);
  void OnUpMask(engine::SceneObject&);

  CharacterUIType m_Type = CharacterUIType::Home;
  engine::Ref<engine::RawImage> m_ImageBg, m_ImageRailing, m_ImageBuild, m_ImageCloud1, m_ImageCloud2;
  engine::Ref<engine::RawImage> m_RawImageCharacter;
  engine::Ref<engine::Image> m_Mask;  // over the hero; takes the presses
};

// Clips that menus ask for by name.
struct ConstAnimationName {
  static constexpr const char* GameOver_Intro = "rufoZB4Q_gameOverScreen_LoopIntroBox1";
  static constexpr const char* Idle_Fire = "ZudorUdore_rufoHub_Breathing2";  // with his fire effect
};

}  // namespace game
