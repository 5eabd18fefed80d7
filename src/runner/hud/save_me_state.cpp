#include "runner/hud/save_me_state.h"

#include "engine/objects/scene_object.h"
#include "engine/text/json.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/runner_manager.h"
#include "runner/core/rz_game_manager.h"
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
  f("ProgressFillImg", ProgressFillImg);
}

void SaveMeUIController::UpdateProgressBar(float value, int secondsLeft) {
  SaveMeOfferUIController::UpdateProgressBar(value, secondsLeft);
  ProgressFillImg->SetActive(value >= kThinnestFill);
}

}  // namespace game
