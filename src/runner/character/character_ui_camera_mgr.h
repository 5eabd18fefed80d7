#pragma once
#include "engine/objects/component.h"
#include "shell/enums.h"

namespace game {

// Moves the camera that looks at the hero in menus (RTCharacterMgr) to where a result or the save-me offer wants it.
class CharacterUICameraMgr : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void ShowRufoInfo(ShowUIType layout);

 private:
  void Place(engine::Vec3 position, engine::Vec3 rotation);
  engine::Ref<engine::SceneObject> m_Transform;
  engine::Vec3 m_MainPos{0}, m_MainRot{0}, m_FightPos{0}, m_FightRot{0}, m_SaveMePos{0}, m_SaveMeRot{0};
};

}  // namespace game
