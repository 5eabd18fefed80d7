#include "runner/hud/save_me_state.h"

#include "engine/drawing/camera.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "engine/text/json.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
#include "runner/effects/particle_system_component.h"
#include "shell/main.h"

namespace game {

CLASS(SaveMeUIController);

namespace {

constexpr int kFirstLevelOffer = 100;    // level runs have their own offers from there on
constexpr float kThinnestFill = 0.045f;  // a shorter one would lose its round ends

bool InLevel() { return Main::Instance().RZGameMgr->IsLevelRunnerType(); }

using Click = AliCloudClickEvent;
void ReportClick(Click inLevels, Click inOthers) {
  SdkCenterManager::Instance().ReportClick(InLevel() ? inLevels : inOthers);
}

}  // namespace

const GameReliveData* SaveMeState::FindOffer() {
  return SaveMeOfferState::FindOffer(CrashNumber() + (InLevel() ? kFirstLevelOffer : 0));
}

void SaveMeState::OnEnter(BaseGameState* previousState, const Value& data) {
  ReportClick(Click::saveme_open, Click::endless_saveme_open);
  SaveMeOfferState::OnEnter(previousState, data);
}

void SaveMeState::OnOffered() {
  CharacterInstance& hero = *Main::Instance().characterManager->SelectedCharacter;
  hero.mainCharacterAnimationController->SetAnimationAction(CharacterAction::StartStun);
  hero.mainCharacterAnimationController->SetAnimationInStun(true);
  if (auto& effect = hero.characterController->effect_saveme) effect->Play();
}

void SaveMeState::OnUnload() {
  SaveMeOfferState::OnUnload();
  Main::Instance().cameraFollowPlayer->camera->cullingMask = -1;
  Main::Instance().rtCharacterMgr->camera_model->cullingMask = -1;
}

void SaveMeState::ReportChoice(ObtainmentType how) const {
  if (how == ObtainmentType::Video)
    ReportClick(Click::saveme_adv_relive, Click::endless_saveme_adv);
  else
    ReportClick(Click::saveme_diamond_relive, Click::endless_saveme_diamond);
}

engine::Json SaveMeState::GetOfferEventData() {
  const RunnerStateData& run = *Main::Instance().runnerManager->runnerStateData;
  engine::Json offer = engine::Json::NewObject();
  offer.Set("CrashedSegmentId", std::string(engine::NameOf(run.CurrentSegmentType)));
  offer.Set("CrashedObstacleId", run.CrashedObstacleId);
  offer.Set("SpeedAtCrash", double(run.SpeedAtCrash));
  offer.Set("RunType", run.GetRunType());
  return offer;
}

// --- the screen ---

void SaveMeUIController::Describe(engine::Fields& f) {
  SaveMeOfferUIController::Describe(f);
  f("ProgressFillImg", ProgressFillImg)("m_Player", m_Player);
}

// The hero leaves the run's picture for one of his own.
void SaveMeUIController::Init(const std::vector<int>& price) {
  SaveMeOfferUIController::Init(price);
  Main& root = Main::Instance();
  root.rtCharacterMgr->SetCameraState(true);
  root.rtCharacterMgr->AddCharacterToRT(*m_Player, RTCharacterMgr::UIType::ZIZMain);
  root.ShowUIType(ShowUIType::saveMe);
  root.rtCharacterMgr->camera_model->cullingMask = RTCharacterMgr::kHeroMask;
  root.cameraFollowPlayer->camera->cullingMask = ~RTCharacterMgr::kHeroMask;
}

void SaveMeUIController::UpdateProgressBar(float value, int secondsLeft) {
  SaveMeOfferUIController::UpdateProgressBar(value, secondsLeft);
  ProgressFillImg->SetActive(value >= kThinnestFill);
}

}  // namespace game
