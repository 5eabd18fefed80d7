#include "characters/common_bg_controller.h"

#include "engine/interface/image.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/main.h"
#include "shell/touch/event_trigger_listener.h"

namespace game {

CLASS(CommonBgController);

void CommonBgController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Type", m_Type).Optional("m_ImageBg", m_ImageBg).Optional("m_ImageRailing", m_ImageRailing);
  f.Optional("m_ImageBuild", m_ImageBuild).Optional("m_ImageCloud1", m_ImageCloud1);
  f.Optional("m_ImageCloud2", m_ImageCloud2)("m_RawImageCharacter", m_RawImageCharacter)("m_Mask", m_Mask);
}

void CommonBgController::StartUp() {
  SetCharacterToRT();
  auto& presses = EventTriggerListener::Get(m_Mask->Node());
  presses.onDown = {this, &CommonBgController::OnDownMask};
  presses.onUp = {this, &CommonBgController::OnUpMask};
}

void CommonBgController::OnDisable() { Main::Instance().rtCharacterMgr->InMask = false; }

void CommonBgController::SetCharacterToRT(CharacterUIType type) {
  Main::Instance().rtCharacterMgr->AddCharacterToRT(*m_RawImageCharacter, type);
}

void CommonBgController::OnDownMask(engine::SceneObject&) { Main::Instance().rtCharacterMgr->InMask = true; }
void CommonBgController::OnUpMask(engine::SceneObject&) { Main::Instance().rtCharacterMgr->InMask = false; }

}  // namespace game
