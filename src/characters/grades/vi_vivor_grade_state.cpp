#include "characters/grades/vi_vivor_grade_state.h"

#include "characters/grades/vorod_grade_items.h"
#include "data/config/item_tables.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "publisher/sdk_ui_visit_manager.h"
#include "shell/lists/cells.h"

namespace game {

CLASS(VorodGradeUIController).MustBind();

void VorodGradeUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("btnGrade", btnGrade)("btnView", btnView)("Sprite1", Sprite1)("Sprite2", Sprite2)("GradePanel", GradePanel);
  f("LevelPanel", LevelPanel)("LevelUpPanel", LevelUpPanel)("m_LevelListRoot", m_LevelListRoot);
  f("LevelItemPrefeb", LevelItemPrefeb)("AttrTitle", AttrTitle);
  f("Attribute1", Attribute1)("Attribute2", Attribute2)("Attribute3", Attribute3);
}

void VorodGradeUIController::OnAwake() {
  const auto levels = VorodLevelMgr::List();
  for (size_t i = 0; i < levels.size(); ++i) {
    auto& rung = AddCell<VorodGradeLevelItem>(*m_LevelListRoot, *LevelItemPrefeb);
    rung.SetData(int(i), levels[i], i + 1 < levels.size());
    LevelItemList.emplace_back(rung);
  }
  SelectedItem(0);
}

void VorodGradeUIController::SwitchView(GameAction tab, bool forced) {
  if (tab == m_CurrentTab && !forced) return;
  m_CurrentTab = tab;
  const bool isLadder = tab == GameAction::Right;
  GradePanel->SetActive(!isLadder);
  LevelPanel->SetActive(isLadder);
  btnGrade->SetSprite(isLadder ? Sprite2 : Sprite1);
  btnView->SetSprite(isLadder ? Sprite1 : Sprite2);
  if (isLadder) SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::Vorod_GradePre);
}

void VorodGradeUIController::SelectedItem(int index) {
  if (index < 0 || index >= int(LevelItemList.size())) return;
  for (size_t i = 0; i < LevelItemList.size(); ++i) LevelItemList[i]->OnSelect(int(i) == index);
  const VorodLevel& level = VorodLevelMgr::List()[size_t(index)];
  AttrTitle->SetText(level.vorodSlevel + level.vorodLevel);
  Attribute1->SetText(std::to_string(level.vorodMaxlevel));
  Attribute2->SetText(engine::Format("+{0}", level.vorodHp));
  Attribute3->SetText(engine::Format("+{0}%", level.vorodScore));
}

void VorodGradeUIController::CloseLevelPanel() { LevelUpPanel->SetActive(false); }

void ViVivorGradeState::OnEnter(BaseGameState* previousState, const Value& data) {
  PopupState::OnEnter(previousState, data);
  Screen().OnEnter();
}

void ViVivorGradeState::OnAction(GameAction action, const Value& data) {
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoBack();
    case GameAction::Go:
      return ChangeStateByMissionRecordType(data.Or(MissionRecordType()));
    case GameAction::GameLevel:
      return Screen().CloseLevelPanel();
    case GameAction::Left:
    case GameAction::Right:
      return Screen().SwitchView(action, false);
    case GameAction::Reward:
      return SdkCenterManager::Instance().ReportAliCloudEvent(AliCloudEvent::grade_mission_complete,
                                                              AliCloudLogMissionCompleteInfo(data.Or(0)));
    case GameAction::SelectedItem:
      return Screen().SelectedItem(data.Or(-1));
    default:
      return;
  }
}

void ViVivorGradeState::OnExit(BaseGameState*, const Value&) {
  SdkUiVisitManager::Instance().SwitchUi(SdkUiVisitType::None);
}

void ViVivorGradeState::OnUnload() { LeaveGradeScreen(); }

}  // namespace game
