#include "home/builder/builder_state.h"

#include "audio/game_audio_event_manager.h"
#include "data/backend/builder_upgrade_config.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/drawing/camera.h"
#include "engine/platform/input.h"
#include "home/builder/builder_controller.h"
#include "home/builder/builder_manager.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_builder_ui_controller.h"
#include "home/builder/rz_world_controller.h"
#include "home/hub/build_story_manager.h"
#include "home/hub/home_state.h"
#include "home/hub/home_ui_controller.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/main_mission_manager.h"
#include "publisher/log_records.h"
#include "publisher/reward_video.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_animation_events.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/track/triggers/kite_controller.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

// --- coming and going ---

void BuilderState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  builderController = sceneController->Get<BuilderController>();
  builderController->Settled = {this, &BuilderState::TellNews};
  screen = uiController->Get<RZBuilderUIController>();
}

bool BuilderState::KeepsScene(const BaseGameState* other) {
  return other &&
         (other->GameState == GameStates::StoryDialogState || other->GameState == GameStates::NotMoneyTipUIState);
}

void BuilderState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  if (IsUpgrading || !KeepsScene(previousState) || !builderController->CurShowWorldController())
    EnterAnew();
  else
    TellNews();
}

void BuilderState::EnterAnew() {
  // Who has found the way to his first repair by himself needn't be shown it, perhaps at a price that he can't pay now.
  if (Record().isFirstUpgradeAttractions > 0) Main::Instance().viVivorGuideMgr->PassOver(GuideMissionType::Build);
  if (const int whole = Builder().BuilderLogic->WorldToCelebrate(); whole != -1) Builder().SetSelectedWorldIndex(whole);
  LoadMender();
  screen->InitData(*builderController->StateCamera);
  builderController->Init(*screen);
  screen->RefreshUpgradeBtnPosition();
  Main::Instance().ShowUIType(ShowUIType::builder);
  if (IsUpgrading)
    OnUpgradeFinish();  // a popup has cut the show short
  else
    TellNews();
}

void BuilderState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  if (!builderController || KeepsScene(nextState)) return;
  celebratedWorld_ = -1;  // a popup covers that: it begins anew when he is back
  Leave();
  if (auto* world = builderController->CurShowWorldController()) world->UnREgisterAttractionsAction();
}

void BuilderState::Leave() {
  EndCelebration();
  // The hub's lesson begins in the first world, also for a player who doesn't wait until he is sent there.
  if (Builder().isFirstWorldUnlock && Builder().SelectedWorldIndex() != 0) Builder().SetSelectedWorldIndex(0);
  screen->HideWorldFinished();
  ReleaseMender();
}

void BuilderState::LoadMender() {
  CharacterManager& characters = *Main::Instance().characterManager;
  if (!characters.SelectedCharacter || CurSceneCharacterInstance) return;
  FCCharacterController& hero = *characters.SelectedCharacter->characterController;
  hero.RecordCurCharacterPos();
  hero.SetCharacterActive(false);
  const bool heroMends = characters.GetCharacterInstance(targetcharacterID) == characters.SelectedCharacter.Get();
  CurSceneCharacterInstance =
      heroMends ? characters.SelectedCharacter.Get() : &characters.LoadCharacter(targetcharacterID, false);
  CurSceneCharacterInstance->characterController->SetCharacterActive(false);  // until the first repair
  CurSceneCharacterInstance->characterAnimationEvents->SetEffectActiveAction.Add(
      this, &BuilderState::SetCharacterEffectActive);
}

void BuilderState::ReleaseMender() {
  const engine::Ref<CharacterInstance> mender = std::exchange(CurSceneCharacterInstance, nullptr);
  if (!mender) return;
  mender->characterAnimationEvents->SetEffectActiveAction.Remove(this, &BuilderState::SetCharacterEffectActive);
  CharacterManager& characters = *Main::Instance().characterManager;
  if (mender != characters.SelectedCharacter) return characters.DestroyCharacter(mender.Get());
  // A popup may have ended the show of a repair: then she still has her kite, or her needle.
  FCCharacterController& hero = *mender->characterController;
  if (hero.kiteController) hero.kiteController->EnableKite(false);
  hero.ClearRunnerEffectsFromVFXRoot();
  hero.Node().SetLocalScale(engine::Vec3(1));
  hero.ResetCurCharacterPos();
}

// Her clips ask for the same effect at every stitch: it begins anew each time.
void BuilderState::SetCharacterEffectActive(const std::string& key, bool on) {
  if (!on) return;
  CurSceneCharacterInstance->characterController->SetEffectActive(key, false);
  CurSceneCharacterInstance->characterController->SetEffectActive(key, true);
}

// --- actions ---

void BuilderState::OnAction(GameAction action, const Value& data) {
  if (IsUpgrading) return;
  const int* attraction = data.As<int>();
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      ChangeState(GameStates::Home, Value::Of(HomeStateData{}));
      break;
    case GameAction::Go:
      break;
    case GameAction::Shop:
      ChangeState(GameStates::Home);
      gameStateManager->StateOf<HomeState>().OnAction(action, data);
      break;
    case GameAction::Left:
      builderController->ClickMoveLeft();
      break;
    case GameAction::Right:
      builderController->ClickMoveRight(false);
      break;
    case GameAction::UpgradeAttraction:
      if (attraction && ShowsSelectedWorld()) PayForUpgrade(*attraction);
      break;
    case GameAction::WatchVideo:
      if (attraction && ShowsSelectedWorld()) PlayVideoFor(*attraction);
      break;
    case GameAction::ScrollDown:
      if (Builder().BuilderLogic->IsFinishBuilderByWorldIndex(0)) StartPosition = engine::Input::MousePosition();
      break;
    case GameAction::ScrollUp:
      OnScrollUp();
      break;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void BuilderState::OnScrollUp() {
  constexpr float kShortestSwipe = 10;  // pixels
  // While a whole world is celebrated the next one is about to come by itself, and after the first a lesson, too.
  if (!StartPosition || screen->IsAboutToMoveOn() || Builder().isFirstWorldUnlock) return;
  const float up = engine::Input::MousePosition().y - std::exchange(StartPosition, std::nullopt)->y;
  if (std::fabs(up) < kShortestSwipe)
    builderController->OnClickContinue();
  else if (up > 0)
    builderController->ClickMoveLeft();
  else
    builderController->ClickMoveRight(false);
}

void BuilderState::MoveRightAuto() {
  EndCelebration();
  builderController->ClickMoveRight(true);
}

void BuilderState::DebugUnCurrentWorld() {
  if (Builder().BuilderLogic->DebugUnCurrentWorld(Builder().CurrentWorldIndex())) MoveRightAuto();
}

// --- repairs ---

// The buttons of a world that slides away can still be hit for a moment; they must not buy for another one.
bool BuilderState::ShowsSelectedWorld() const {
  return !builderController->IsMoveIndex &&
         builderController->GetCurrentShowWorldIndex() == Builder().SelectedWorldIndex();
}

void BuilderState::PayForUpgrade(int attractionIndex) {
  const int world = Builder().SelectedWorldIndex();
  const BuilderUpgradeData* price = Builder().NextUpgrade(world, attractionIndex);
  if (!price) return;
  if (Builder().IsVideoAwaited(world, attractionIndex) && RewardVideo::HoldsBack(ADPositon::builderUpgrade)) return;
  const ItemType currency = RZItemMgr::GetCurrencyByString(price->CurrencyId);
  if (!Builder().BuyUpgrade(world, attractionIndex)) {
    ChangeState(GameStates::NotMoneyTipUIState, currency);
    return;
  }
  Report(world, attractionIndex, AliCloudInfoUtil::GetStrCurrencyType(currency), price->UpgradePrice);
  StartShow(attractionIndex);
}

// The builder stays usable until the video comes, and what it pays for counts wherever the player is by then.
void BuilderState::PlayVideoFor(int attractionIndex) {
  if (RewardVideo::HoldsBack(ADPositon::builderUpgrade)) return;
  const int world = Builder().SelectedWorldIndex();
  Builder().AwaitVideo(world, attractionIndex);
  RewardVideo::Play(ADPositon::builderUpgrade, Builder(),
                    [this, world, attractionIndex] { OnVideoWatched(world, attractionIndex); });
}

void BuilderState::OnVideoWatched(int askedWorld, int askedAttraction) {
  const auto mended = Builder().PayByVideo(askedWorld, askedAttraction);
  if (!mended) return;
  Report(mended->world, mended->index, AliCloudInfoUtil::GetStrReason(GameItemChangedReason::Video), 0);
  if (HomeState& hub = gameStateManager->StateOf<HomeState>(); hub.homeUIController)
    hub.UnLockSelectWorld(Builder().SelectedWorldIndex());
  if (!builderController) return;
  const bool canShow = gameStateManager->CurrentState == this && !IsUpgrading && builderController->IsSettled();
  if (canShow && ShowsSelectedWorld() && mended->world == Builder().SelectedWorldIndex())
    return StartShow(mended->index);
  ShowRepaired(mended->world, mended->index);
  TellNews();
}

// Without its show: another one runs, a popup lies over the town, or he looks at another world.
void BuilderState::ShowRepaired(int worldIndex, int attractionIndex) {
  auto* shown = builderController->CurShowWorldController();
  if (shown && worldIndex == builderController->GetCurrentShowWorldIndex())
    shown->ShowLevel(worldIndex, attractionIndex);
  screen->RefreshScoreText();
  if (!IsUpgrading && builderController->IsSettled() && ShowsSelectedWorld()) screen->RefreshUpgradeBtnPosition();
}

void BuilderState::Report(int worldIndex, int attractionIndex, const std::string& paymentType, int amount) {
  const int level = Builder().BuilderLogic->LevelOf(worldIndex, attractionIndex), score = Builder().GetBuilderScore();
  SdkCenterManager::Instance().ReportAliCloudEvent2(
      AliCloudEvent2::Build, AliCloudBuildLog(worldIndex, attractionIndex, level, paymentType, amount, score));
  // Saves, and so the price, the level, the guide's step and the mission's progress reach the disk in one write.
  Main::Instance().mainMissionManager->SetRunnerOutsideProgress(GoalType::UpgradeAttractions, score);
}

void BuilderState::StartShow(int attractionIndex) {
  const int world = Builder().SelectedWorldIndex();
  Main::Instance().gameAudioEventManager->SetMusicState(MusicState::StopAll);
  screen->PlayBuilderUpgradeAudio();
  screen->RefreshUpgradeEixtAnimation();
  screen->ShowCloseBtn(false);
  IsUpgrading = true;
  if (auto* shown = builderController->CurShowWorldController()) {
    shown->UpgradeAttractionByAttractionIndex(world, attractionIndex,
                                              Builder().BuilderLogic->LevelOf(world, attractionIndex),
                                              {this, &BuilderState::OnUpgradeFinish});
  } else {
    OnUpgradeFinish();
  }
}

void BuilderState::OnUpgradeFinish() {
  Main& root = Main::Instance();
  root.gameAudioEventManager->SetMusicState(MusicState::Hub);
  if (gameStateManager->CurrentState != this) return;  // the rest comes when the popup over the town is closed
  screen->RefreshUpgradeBtnPosition();
  screen->RefreshScoreText();
  screen->ShowCloseBtn(true);
  IsUpgrading = false;
  if (TellStory()) return;
  root.viVivorGuideMgr->TriggerGuide();
  CheckWorldFinished();
}

// What he hasn't been told yet, as soon as nothing else is shown, and in the world that has become whole.
void BuilderState::TellNews() {
  if (gameStateManager->CurrentState != this || IsUpgrading || celebratedWorld_ != -1 ||
      !builderController->IsSettled())
    return;
  const int whole = Builder().BuilderLogic->WorldToCelebrate(), shown = builderController->GetCurrentShowWorldIndex();
  if (whole != -1 && whole < shown) return builderController->ClickMoveLeft();
  if (TellStory()) return;
  if (CheckWorldFinished()) return screen->PlayBuildFinishEffectSound();
  if (Builder().isFirstWorldUnlock) screen->FirstWorldFinishGuide();  // a popup came over the way to the second world
}

bool BuilderState::TellStory() {
  const int story = Main::Instance().buildStoryManager->GetUntoldStory(Builder().GetBuilderScore());
  if (story != -1) ChangeState(GameStates::StoryDialogState, story);
  return story != -1;
}

bool BuilderState::CheckWorldFinished() {
  BuilderManager& builder = Builder();
  const int world = builder.BuilderLogic->WorldToCelebrate();
  if (world == -1 || world != builderController->GetCurrentShowWorldIndex()) return false;
  celebratedWorld_ = world;
  builder.BuilderLogic->CheckIsFinishBuilderStateDataByWorldIndex(world);
  if (world == 0) builder.isFirstWorldUnlock = true;
  screen->ShowWorldFinished(builder.Data->GetWorldnameByIndex(world));
  screen->StartInvokeMoveAuto();
  return true;
}

void BuilderState::EndCelebration() {
  const int world = std::exchange(celebratedWorld_, -1);
  if (world != -1) Builder().EndWorldCelebration(world);
}

}  // namespace game
