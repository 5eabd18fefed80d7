#include "runner/hud/main_mission_save_me_state.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/core/rz_game_manager.h"
#include "shell/main.h"

namespace game {

CLASS(MainMissionSaveMeUIController);

void MainMissionSaveMeState::ReportChoice(ObtainmentType how) const {
  if (Main::Instance().RZGameMgr->IsLevelRunnerType())
    SdkCenterManager::Instance().ReportClick(how == ObtainmentType::Video ? AliCloudClickEvent::saveme_adv_relive
                                                                          : AliCloudClickEvent::saveme_diamond_relive);
}

void MainMissionSaveMeState::OnOffered() {
  MainMissionManager& missions = *Main::Instance().mainMissionManager;
  const int id = missions.CurMissionId();
  const MainMission* mission = missions.GetMainMissionConfigById(id);
  const MainMissionInfo* progress = missions.mainMissionGoalsState.GetMainMissionById(id);
  if (!mission || !progress) return;
  static_cast<MainMissionSaveMeUIController&>(*uiController)
      .ShowMission(*mission, progress->curNum + missions.GetFillAmount(id), progress->totalNum);
}

void MainMissionSaveMeState::OnSaved() { Main::Instance().runnerTaskDataManager->TryToUpdateGoal(GoalType::SaveMe, 1); }

// --- the screen ---

void MainMissionSaveMeUIController::Describe(engine::Fields& f) {
  SaveMeOfferUIController::Describe(f);
  f("TimeTxt", TimeTxt)("MissionIcon", MissionIcon)("MissionDesc", MissionDesc);
  f("FillAmount", FillAmount)("AmountText", AmountText)("CompleteText", CompleteText);
}

void MainMissionSaveMeUIController::ShowMission(const MainMission& mission, int done, int total) {
  const float share = total > 0 ? float(done) / float(total) : 0;
  MissionIcon->SetSprite(RZItemMgr::GetItemIconImageName(mission.icon));
  MissionDesc->SetText(HighlightMissionText(L10n::GetText(mission.detail)));
  FillAmount->SetFillAmount(share);
  AmountText->SetText(engine::Format("{0}/{1}", std::min(done, total), total));
  AmountText->Node().SetActive(share < 1);
  CompleteText->Node().SetActive(share >= 1);
}

void MainMissionSaveMeUIController::UpdateProgressBar(float value, int secondsLeft) {
  SaveMeOfferUIController::UpdateProgressBar(value, secondsLeft);
  TimeTxt->SetText(std::to_string(secondsLeft));
}

}  // namespace game
