#include "home/hub/home_ui_controller.h"

#include "data/save/app_const.h"
#include "data/save/login_body.h"
#include "data/save/net_mgr.h"
#include "engine/clips/state_player.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/events/common_events.h"
#include "foundation/logging/bl_log.h"
#include "foundation/text/localization_manager.h"
#include "foundation/threading/timer_manager.h"
#include "home/builder/builder_manager.h"
#include "home/hub/home_buttons.h"
#include "home/hub/play_time_check.h"
#include "progression/events/special_events_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/levels/game_level_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/rewards/boxes_manager.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_ui_camera_mgr.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/images/ui_animation.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec3;

CLASS(HomeUIController).MustBind();

namespace {

constexpr float kSecondsToTip = 3;
constexpr UnlockSys kSystems[] = {UnlockSys::MainMission, UnlockSys::Map, UnlockSys::SpecialEvent, UnlockSys::Skin};

bool& UnlockFlag(UnlockSys system) {
  auto& flags = Record().UnlockSysInfo;
  if (flags.empty()) Main::Instance().viVivorGuideMgr->InitUnlockSysInfos();
  if (flags.size() < std::size(kSystems)) flags.resize(std::size(kSystems));
  return flags[size_t(system) - 1];
}

// Until the guide has presented it, a button stands edge-on. Away from the picture's middle the camera would still see
// its side, so it is also clear and lets touches through.
void SetPresented(engine::SceneObject& button, bool presented) {
  button.SetLocalEuler({0, presented ? 0 : 90, 0});
  auto& group = *button.Get<engine::CanvasGroup>();
  group.SetAlpha(presented ? 1 : 0);
  group.SetBlocksTouches(presented);
}

}  // namespace

void HomeUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ScrollBg", ScrollBg)("BtnMap", BtnMap)("BtnBox", BtnBox)("BtnSkin", BtnSkin)("GoButton", GoButton);
  f("MoreButton", MoreButton)("MainMissionButton", MainMissionButton)("SpecialEventButton", SpecialEventButton);
  f("BtnLeft", BtnLeft)("BtnRight", BtnRight)("BtnSetting", BtnSetting)("BtnShop", BtnShop)("BtnLevels", BtnLevels);
  f("BuilderRedPos", BuilderRedPos)("BoxRedPos", BoxRedPos)("LevelsRedPos", LevelsRedPos)("UIGroup", UIGroup);
  f("HomeUIBtnMainMissionController", mainMissionController);
  f("HomeUIBtnSpecialEventController", specialEventController)("UnlockAudio", UnlockAudio);
  f("homeGoBtnAnim", homeGoBtnAnim)("CurMainMissionTips", CurMainMissionTips);
  f("CurMainMissionTipsText", CurMainMissionTipsText)("BuildGuide", BuildGuide);
  f("GuideEffectShouyindao", GuideEffectShouyindao)("TestButtons", TestButtons);
}

void HomeUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  Main& root = Main::Instance();
  SdkCenterManager& sdk = SdkCenterManager::Instance();
  CanClickHomeUIBtns(true);
  MoreButton->RegisterClick(*gameStateManager, GameAction::OppoMoreGame);
  MoreButton->Node().SetActive(sdk.GetPlatformId() == AppConst::oppo);
  root.ShowUItype = ShowUIType::main;
  root.rtCharacterMgr->SetGameState(false);
  SetUpTestButtons();
  sdk.ReportClick(AliCloudClickEvent::enter_homescene);
  root.rtCharacterMgr->SetASMState(true);
  root.eventBus->AddListener(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH, {this, &HomeUIController::OnTablesLoaded});
}

// The present mission may be another one, and the event may have other tasks.
void HomeUIController::OnTablesLoaded(const engine::Value&) {
  ShowHomeUI(IsUiShown);
  RefreshBtns();
}

void HomeUIController::SetUpTestButtons() {
  TestButtons->SetActive(AppConst::Get().IsOpenTestInterfaceBtn);
  const auto onClick = [this](const char* name, auto call) {
    TestButtons->Find(name)->Get<engine::Button>()->OnClick.Add(this, [call] { call(SdkCenterManager::Instance()); });
  };
  onClick("m_TestInterImg", [](SdkCenterManager& sdk) { sdk.ShowAd(EmRZSDKAdType::interstitial, "4"); });
  onClick("m_TestInterVideo", [](SdkCenterManager& sdk) { sdk.ShowAd(EmRZSDKAdType::interstitial, "3"); });
  onClick("m_TestReward", [](SdkCenterManager& sdk) { sdk.ShowAd(EmRZSDKAdType::video, "1"); });
  onClick("m_TestBanner", [](SdkCenterManager& sdk) { sdk.ShowAd(EmRZSDKAdType::banner, "2"); });
  onClick("m_TestPay10R", [](SdkCenterManager& sdk) { sdk.Pay("1"); });
}

void HomeUIController::OnEnable() {
  PlayTimeCheck::Run();
  TimerManager::Instance().DoTimer(PlayTimeCheck::kIntervalSeconds, {this, &HomeUIController::CheckPlayTime}, 0);
  TimerManager::Instance().DoTimer(1, {this, &HomeUIController::ShowDots}, 0);
}

void HomeUIController::OnDisable() {
  TimerManager::Instance().Remove({this, &HomeUIController::CheckPlayTime});
  TimerManager::Instance().Remove({this, &HomeUIController::ShowDots});
}

void HomeUIController::CheckPlayTime(float) { PlayTimeCheck::Run(); }

// --- showing ---

void HomeUIController::Init() {
  UIGroup->SetInteractable(true);
  RefreshBtns();
}

void HomeUIController::ShowHomeUI(bool enable) {
  IsUiShown = enable;
  UIGroup->SetInteractable(enable);
  mainMissionController->Init(*Main::Instance().mainMissionManager);
  specialEventController->Init(*Main::Instance().specialEventsManager);
}

void HomeUIController::TryShowTutorialAndMainUi(bool tutorialAllowed) {
  Node().SetActive(true);  // a popup may have come between Go and the run
  if (tutorialAllowed || !IsUiShown) ShowHomeUI(true);
  ShowDots();
}

// While he looks on, a box may get ready, and gold that he has bought may arrive.
void HomeUIController::ShowDots(float) {
  BuilderRedPos->SetActive(Main::Instance().builderManager->CheckIsHaveBuilderRedPos());
  BoxRedPos->SetActive(Main::Instance().boxesManager->IsCanShowOpenBoxRedPos());
  LevelsRedPos->SetActive(Main::Instance().gameLevelManager->IsSomethingWaiting());
}

void HomeUIController::Hide() {
  ShowHomeUI(false);
  Node().SetActive(false);
}

void HomeUIController::EnableUi(bool enable) { BlLog::Error("{0}", enable); }

// --- buttons ---

void HomeUIController::RefreshBtns() {
  noInput = true;
  noInputTime = kSecondsToTip;
  const BuilderManager& builder = *Main::Instance().builderManager;
  BtnLeft->Node().SetActive(builder.SelectedWorldIndex() > 0);
  BtnRight->Node().SetActive(builder.SelectedWorldIndex() < builder.CurrentWorldIndex());
  RefreshMissionTip();

  // Each is there before the step that presents it begins.
  const int step = Record().finishGuideStep;
  BtnBox->Node().SetActive(Main::Instance().viVivorGuideMgr->AreBoxesOpen());
  MainMissionButton->Node().SetActive(step >= GuideStep::FirstBox);
  BtnMap->Node().SetActive(step >= GuideStep::MissionReward);
  SpecialEventButton->Node().SetActive(step >= GuideStep::EventAnnounced);
  BtnSkin->Node().SetActive(step >= GuideStep::SkinsAnnounced);
  BtnLevels->Node().SetActive(step >= GuideStep::Farewell);
  for (UnlockSys system : kSystems) SetPresented(ButtonOf(system)->Node(), UnlockFlag(system));
}

void HomeUIController::RefreshMissionTip() {
  const MainMissionManager& missions = *Main::Instance().mainMissionManager;
  const MainMission* mission = missions.GetMainMissionConfigById(missions.CurMissionId());
  const MainMissionInfo* progress = missions.mainMissionGoalsState.GetMainMissionById(missions.CurMissionId());
  CurMainMissionTips->isDoingMainMission = progress && progress->missionType == ChapterMissionType::Doing;
  std::string text = mission ? L10n::GetText(mission->detail) : "";
  std::erase(text, '|');  // it sets off the number, for screens that colour it
  CurMainMissionTipsText->SetText(text);
}

GameActionButton* HomeUIController::ButtonOf(UnlockSys system) const {
  switch (system) {
    case UnlockSys::MainMission:
      return MainMissionButton.Get();
    case UnlockSys::Map:
      return BtnMap.Get();
    case UnlockSys::SpecialEvent:
      return SpecialEventButton.Get();
    case UnlockSys::Skin:
      return BtnSkin.Get();
    default:
      return nullptr;
  }
}

void HomeUIController::UnlockBtn(UnlockSys system) {
  GameActionButton* button = ButtonOf(system);
  if (!button || std::exchange(UnlockFlag(system), true)) return;
  button->Get<UnlockSysEvent>()->isAnimFinish = false;
  SetPresented(button->Node(), true);
  engine::SceneObject& sparks = *button->Node().Find("UnlockFx");
  sparks.SetActive(false);
  sparks.SetActive(true);
  UnlockAudio.Play();
  button->Get<engine::StatePlayer>()->SetBool("jiesuo", true);
}

// The mission's tip comes while the guide sends the player running by himself, and again once
// all is announced.
void HomeUIController::SetMainMissionAnim() {
  const LoginBody& record = Record();
  const bool duringGuide =
      record.finishGuideStep >= GuideStep::FirstRepair && record.doingGuideStep <= GuideStep::EventAnnounced;
  const bool afterGuide =
      record.finishGuideStep >= GuideStep::SkinsAnnounced && !Main::Instance().builderManager->isFirstWorldUnlock;
  if (!noInput || !(duringGuide || afterGuide)) return;
  noInputTime -= engine::Time::Delta();
  if (noInputTime >= 0) return;
  noInput = false;
  CurMainMissionTips->PlayGuideAnim(*homeGoBtnAnim);
}

void HomeUIController::CanClickHomeUIBtns(bool canClick) {
  const std::pair<GameActionButton*, GameAction> bindings[] = {{BtnMap.Get(), GameAction::Map},
                                                               {BtnBox.Get(), GameAction::Box},
                                                               {BtnSkin.Get(), GameAction::Skin},
                                                               {GoButton.Get(), GameAction::Go},
                                                               {BtnLeft.Get(), GameAction::PreviousWorld},
                                                               {BtnRight.Get(), GameAction::NextWorld},
                                                               {BtnSetting.Get(), GameAction::PlayerInfo},
                                                               {MainMissionButton.Get(), GameAction::MainMission},
                                                               {SpecialEventButton.Get(), GameAction::SpecialEvent},
                                                               {BtnShop.Get(), GameAction::Shop},
                                                               {BtnLevels.Get(), GameAction::GameLevel}};
  for (const auto& [button, action] : bindings)
    button->RegisterClick(*gameStateManager, canClick ? action : GameAction::None);
  if (canClick) BuildGuide->SetActive(false);
}

void HomeUIController::ShowChangeWorldGuide() {
  CanClickHomeUIBtns(false);
  BuildGuide->SetActive(true);
  GuideEffectShouyindao->Node().SetActive(false);
  CancelInvoke(&HomeUIController::ShowSwipeHand);
  Invoke(&HomeUIController::ShowSwipeHand, 2);
}

void HomeUIController::ShowSwipeHand() {
  GuideEffectShouyindao->Node().SetActive(true);
  if (GuideEffectShouyindao->Running()) GuideEffectShouyindao->Play("shouyindao_left");
}

// --- the hero ---

void HomeUIController::SetCharacter(CharacterInstance& character) {
  const bool isFirst = !characterController;
  characterController = character.characterController;
  characterController->TryEnableSpecialItem(true);
  if (isFirst) {
    const engine::SceneObject& figure = characterController->Node();
    PreviousCharacterParent = figure.Parent();
    PreviousCharacterPosition = figure.Position();
    PreviousCharacterGraphicsRotation = figure.LocalRotation();
  }
  characterController->SetCharacterActive(true);
  Main::Instance().characterUICameraMgr->ShowRufoInfo(ShowUIType::main);
  Main::Instance().rtCharacterMgr->ShowRufoInfo(ShowUIType::main);
}

void HomeUIController::UnsetCharacter(bool hide) {
  const engine::Ref<FCCharacterController> hero = std::exchange(characterController, nullptr);
  if (!hero) return;
  hero->Node().SetParent(PreviousCharacterParent.Get());
  hero->Node().SetPosition(PreviousCharacterPosition);
  hero->Node().SetLocalRotation(PreviousCharacterGraphicsRotation);
  if (hide) hero->SetCharacterActive(false);
  hero->TryEnableSpecialItem(false);
}

}  // namespace game
