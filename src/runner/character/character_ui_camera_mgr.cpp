/*
 * Moves one transform between stored positions and rotations to suit the screen that is showing
 * the hero. StartUp puts it at the main view, and ShowRufoInfo changes it for the end of a run or
 * the save-me screen, where it also adjusts the character manager's model camera. Without a
 * transform both do nothing.
 */
#include "runner/character/character_ui_camera_mgr.h"

#include "engine/drawing/camera.h"
#include "engine/objects/scene_object.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/main.h"

namespace game {

CLASS(CharacterUICameraMgr);

void CharacterUICameraMgr::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Transform", m_Transform)("m_MainPos", m_MainPos)("m_MainRot", m_MainRot)("m_FightPos", m_FightPos);
  f("m_FightRot", m_FightRot)("m_SaveMePos", m_SaveMePos)("m_SaveMeRot", m_SaveMeRot);
}

void CharacterUICameraMgr::StartUp() {
  if (m_Transform) Place(m_MainPos, m_MainRot);
}

// Layouts other than these three leave the transform and the camera as they were.
void CharacterUICameraMgr::ShowRufoInfo(ShowUIType layout) {
  constexpr float kSaveMeStepBack = 0.3f;
  if (!m_Transform) return;
  RTCharacterMgr& view = *Main::Instance().rtCharacterMgr;
  if (layout == ShowUIType::gameover || layout == ShowUIType::runnerEnd) {
    view.camera_model->cullingMask = RTCharacterMgr::kHeroMask;
    Place(m_FightPos, m_FightRot);
  } else if (layout == ShowUIType::saveMe) {
    // Used for both the camera and the transform, so their distance stays fixed: with the camera
    // at z 2, the transform goes to 1.7.
    const engine::Vec3 camera = view.SaveMeCameraPosition();
    view.camera_model->Node().SetLocalPosition(camera);
    Place({m_SaveMePos.x, m_SaveMePos.y, camera.z - kSaveMeStepBack}, m_SaveMeRot);
  }
}

// Does not test m_Transform, so callers must do so first. Both values are set together, the
// position being relative to the parent.
void CharacterUICameraMgr::Place(engine::Vec3 position, engine::Vec3 rotation) {
  m_Transform->SetLocalPosition(position);
  m_Transform->SetEuler(rotation);
}

}  // namespace game
