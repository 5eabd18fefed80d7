#include "characters/grades/vi_vivor_grade_tutorial_state.h"

#include "audio/game_audio_event_manager.h"
#include "characters/grades/vorod_grade_items.h"
#include "data/config/item_tables.h"
#include "data/config/text_tables.h"
#include "popups/alert_state.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/actions/game_action.h"
#include "shell/images/ui_animation.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(VorodGradeTutorialUIController).MustBind();

namespace {
constexpr const char* kResting = "VorodGradeTutorialUI";
constexpr const char* kComposing = "VorodGradeTutorialUI 1";
}  // namespace

void VorodGradeTutorialUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("UIFinished", UIFinished)("UIUnfinished", UIUnfinished)("UIAnimation", UIAnimation)("FxItems", FxItems);
  f("QuadList", QuadList)("TaskList", TaskList)("TaskPrefab", TaskPrefab)("nFinishCount", nFinishCount);
}

void VorodGradeTutorialUIController::OnAwake() {
  int index = 0;
  FillCells<VorodGradeTaskItem>(*TaskList, *TaskPrefab, VorodGradeTutorialDataMgr::List(),
                                [&](auto& row, auto& task) { row.SetData(task, index++ < nFinishCount); });
}

void VorodGradeTutorialUIController::OnUpdate() {
  if (!UIAnimation->IsAniEnd(kComposing)) return;
  UIAnimation->Play(kResting);
  ShowEffects(false);
  SwitchMode(true);
}

void VorodGradeTutorialUIController::SwitchMode(bool finished) {
  m_IsFinished = finished;
  UIFinished->SetActive(finished);
  UIUnfinished->SetActive(!finished);
  SdkUiVisitManager::Instance().SwitchUi(finished ? SdkUiVisitType::Vorod_GradeTutorialFinished
                                                  : SdkUiVisitType::Vorod_GradeTutorial);
}

bool VorodGradeTutorialUIController::isComplete() const {
  return nFinishCount >= int(VorodGradeTutorialDataMgr::List().size());
}

void VorodGradeTutorialUIController::PlayCompositeEffect() {
  UIAnimation->Play(kComposing);
  ShowEffects(true);
}

void VorodGradeTutorialUIController::ShowEffects(bool show) {
  for (auto& effect : FxItems) effect->SetActive(show);
}

void VorodGradeTutorialUIController::PlayQuadFx(int taskId) {
  const auto tasks = VorodGradeTutorialDataMgr::List();
  for (size_t i = 0; i < std::min(tasks.size(), QuadList.size()); ++i)
    if (tasks[i].Id == taskId) QuadList[i]->Child(0).SetActive(true);
}

void ViVivorGradeTutorialState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  Screen().OnEnter();
}

void ViVivorGradeTutorialState::OnAction(GameAction action, const Value& data) {
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoBack();
    case GameAction::Go:
      return ChangeStateByMissionRecordType(data.Or(MissionRecordType()));
    case GameAction::Reward:
      Screen().PlayQuadFx(data.Or(0));
      Main::Instance().gameAudioEventManager->PlayReceiveRwardsSound();
      return sdk.ReportAliCloudEvent(AliCloudEvent::grade_tutorial_mission_complete,
                                     AliCloudLogMissionCompleteInfo(data.Or(0)));
    case GameAction::Receive:
      GoBack();
      return sdk.ReportAliCloudEvent(AliCloudEvent::grade_tutorial_complete, AliCloudLogGradeTutorialActionInfo());
    case GameAction::TutorialComposite:
      Compose();
      return sdk.ReportAliCloudEvent(AliCloudEvent::grade_tutorial_compound, AliCloudLogGradeTutorialActionInfo());
    default:
      return;
  }
}

void ViVivorGradeTutorialState::Compose() {
  if (Screen().isComplete()) return Screen().PlayCompositeEffect();
  const ClientString& texts = ClientStringMgr::Get();
  gameStateManager->StateOf<AlertState>().ShowDialog(texts.common_title, texts.noaward_current, {this, [](bool) {}});
}

void ViVivorGradeTutorialState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void ViVivorGradeTutorialState::OnUnload() { LeaveGradeScreen(); }

}  // namespace game
