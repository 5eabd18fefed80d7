// The owner that the attraction builder needs, for the gallery: `show scenes/gallery/attractions`. It spends the
// player's gold, and keeps a progress of its own.
#include "data/items/rz_item_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "foundation/text/localization_manager.h"
#include "home/builder/rz_builder_scene_camera_controller.h"
#include "home/builder/upgrade_prices_parser.h"
#include "home/gallery_builder/animation_director.h"
#include "home/gallery_builder/attraction_upgrade_button_ui_controller.h"
#include "home/gallery_builder/builder_logic.h"
#include "home/gallery_builder/builder_scroll_controller.h"
#include "home/gallery_builder/builder_ui_controller.h"
#include "home/gallery_builder/hub_builder_boss_logic.h"
#include "home/gallery_builder/unlock_world_logic.h"
#include "home/gallery_builder/world_controller.h"
#include "runner/boss/boss_character_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/effects/environment_shader_controller.h"
#include "runner/effects/performance_manager.h"
#include "runner/hud/score_panel_controller.h"
#include "shell/actions/game_action.h"
#include "shell/default_grid_configuration.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/overlays/currency_ui_controller.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shell/states/scene_controller.h"

namespace game {

using engine::Ref;

// Runs the attraction builder for the gallery: Begin wires the data, logic, scroll, unlock,
// director and boss objects together, and HandleAction takes the actions of the screen. A purchase
// goes through Pay, which books the new level at once; a later StartUpgradeAnimation action hands
// that level to the director, and the events from Listen then call ZoomIn, Reveal and
// OnUpgradeFinish. The progress inside logic_ is what these steps share, so while a show runs the
// booked level is already one ahead of the picture. Begin has to come before updates and actions,
// for it sets screen_ and prices_.
class GalleryAttractionsScene : public SceneController {
  using Self = GalleryAttractionsScene;

 public:
  // Binds what the scene supplies by name. screen_ and prices_ are absent here because they arrive
  // with Begin.
  void Describe(engine::Fields& f) override {
    SceneController::Describe(f);
    f("Data", data_)("Logic", logic_)("Scroll", scroll_)("Unlock", unlock_)("Director", director_)("Boss", boss_);
    f("Button", button_)("PropsMaterial", propsMaterial_);
  }

  // The steps build on each other: the data is filled before the logic reads it, and the progress
  // is settled before the scroll and the director receive the record. The parser stays the
  // caller's.
  void Begin(BuilderUIController& screen, BuilderUpgradesConfigurationParser& prices) {
    Main& root = Main::Instance();
    prices.Init(*data_, *root.defaultGridConfiguration, *root.configDispatcher);
    // Points into the caller's parser, so that parser must outlive the last call of PriceOf.
    prices_ = &prices.builderUpgradeConfig;
    root.characterManager->SelectedCharacter->characterController->SetCharacterActive(false);
    root.environmentShaderController->InitRaccoonPropsMaterialsForBuilder(propsMaterial_.Get());

    BuilderPerformanceSettings settings;
    // Low is the floor: a device quality that compares below it is raised to Low, and a higher one
    // is kept.
    settings.SetDeviceQualityLevel(std::max(root.performanceManager->DeviceQuality, Quality::Low));
    data_->SetBuilderPerformanceSettingsAndInitMaterials(settings);
    data_->LoadWorldsAssetsToMemory();
    logic_->InitData(*data_);
    logic_->SetPerformanceSettings(settings);
    logic_->InitWithMetaData(*data_);
    // The game may have ended between paying for a world's last upgrade and the end of its show.
    if (Progress().IsAllAttractionsFullyBuild()) Progress().FinishWorld();
    scroll_->mainTouchController = root.uiManager->mainTouchController;
    // Comes after the possible FinishWorld above, so the scroll starts from the record as that
    // call left it.
    scroll_->Init(Progress().WorldsCount(), Record());
    unlock_->Init(*scroll_);
    director_->Init(*data_, *root.characterManager, Record());
    boss_->Init(*root.bossCharacterManager);

    screen_ = screen;
    screen.WorldCamera = StateCamera;
    screen.UICamera = root.uiManager->UICamera;
    screen.scorePanelController->Init(data_->DirtContrastFinal);
    screen.SetUiHooksEnabled(true);
    // Subscribed before the worlds are spawned, for SpawnWorlds may already start the boss's
    // animations, whose ends are handled through these events.
    Listen();
    SpawnWorlds();
  }

  // The finish listener goes first: cancelling a running show leads to OnUpgradeFinish, which
  // would otherwise put up buttons or spawn worlds in a scene that is being taken down. The assets
  // go last, after the worlds that were set up from them.
  void End() {
    BuilderEvents::Get().OnAttractionUpgradeFinish.Remove(this, &Self::OnUpgradeFinish);
    director_->CancelAnimations();
    scroll_->SetTouchesEnabled(false);
    boss_->TryDespawnBoss();
    logic_->Despawn();
    data_->UnloadWorldsAssetsFromMemory();
  }

  void OnUpdate() override {
    director_->OnUpdate();
    logic_->OnUpdate();
    unlock_->OnUpdate();
    boss_->OnUpdate();
    screen_->OnVideoUpdate();
  }
  void OnLateUpdate() override { director_->OnLateUpdate(); }

  // False for those that leave the builder.
  bool HandleAction(GameAction action, const engine::Value& data) {
    // UpgradeAttraction has to carry the attraction's index as an int, and StartUpgradeAnimation a
    // StartUpgradeAnimationData. Back is used up only while a cascade runs; at other times it
    // falls through to the last branch and returns false like an unknown action.
    if (action == GameAction::UiButtonDown)
      scroll_->OnUiButtonDown();
    else if (action == GameAction::UpgradeAttraction)
      Pay(*data.As<int>());
    else if (action == GameAction::StartUpgradeAnimation)
      StartUpgrade(*data.As<StartUpgradeAnimationData>());
    else if (action == GameAction::BackButton && director_->AnimationCascadeRunning())
      director_->CancelAnimations();
    else
      return false;
    return true;
  }

 private:
  BuilderStateLogic& Progress() const { return logic_->StateLogic; }
  const attractions::BuilderState& Record() const { return Progress().State; }
  // The world being built, not the one in view. The latter is scroll_->WorldIndex(), and the two
  // differ once the player scrolls away.
  int Current() const { return Record().CurrentWorldIndex; }
  RZBuilderSceneCameraController& Zoom() const { return *StateCamera->Get<RZBuilderSceneCameraController>(); }
  // The price of the next level, or null when there is none left. The level index serves as the
  // index of the next upgrade: at index 2, entry 2 is the one for sale, and after its purchase
  // StartUpgrade plays index 3 - 1 = 2.
  const BuilderUpgradeData* PriceOf(int attraction) const {
    if (Progress().IsAttractionFullyBuild(attraction)) return nullptr;
    return prices_->GetUpgradeData(Current(), attraction, Progress().GetAttractionLevelIndex(attraction));
  }

  // The close intro's end goes straight to the boss logic, which keeps him looping near the
  // camera. The outro's end comes back to DirectBoss, which chooses anew by the world then in
  // view.
  void Listen() {
    BuilderEvents& events = BuilderEvents::Get();
    events.OnBuilderScrollStart.Add(this, &Self::OnScrollStart);
    events.OnBuilderScrollEnd.Add(this, &Self::OnScrollEnd);
    events.OnAttractionUpgradeCharactersStart.Add(this, &Self::ZoomIn);
    events.OnAttractionUpgradeCameraZoomOutStart.Add(this, &Self::Reveal);
    events.OnAttractionUpgradeFinish.Add(this, &Self::OnUpgradeFinish);
    events.OnBossWelcomeAnimationFinished.Add(this, &Self::OnBossIntroduced);
    events.OnBossCloseIntroAnimationFinished.Add(boss_.Get(), &HubBuilderBossLogic::PlayRandomCloseLoopAnimation);
    events.OnBossCloseOutroAnimationFinished.Add(this, &Self::DirectBoss);
  }

  // --- worlds ---

  // Anew after each finished world, for a world is set up once.
  void SpawnWorlds() {
    // Both calls also run on the first spawn, from Begin, when there is nothing to remove yet.
    boss_->TryDespawnBoss();
    logic_->Despawn();
    logic_->SpawnEnvironmentAndWorlds();
    // A world waiting for its unlock is first shown from its finished predecessor: with Current()
    // at 3 the scroll starts at 2. World 0 has no predecessor, so it takes the ordinary way and
    // the selected world is shown.
    const bool unlocks = Progress().MustUnlockWorld() && Current() > 0;
    scroll_->SetWorldIndex(unlocks ? Current() - 1 : Record().SelectedWorldIndex);
    // Loaded by a call of its own, because the unlock effect below needs the current world while
    // the scroll still stands on the one before it.
    logic_->TryLoadAssetsAndSetupWorld(Current(), Record(), false);
    logic_->PlayAllRaccoonsAnimations(RaccoonMode::Spawn);
    ShowWorlds(scroll_->WorldIndex());
    screen_->ShowUI();
    RefreshBalances();
    // After an unlock, Arrive is left to OnScrollEnd, so buttons and boss wait until the new world
    // is reached.
    if (unlocks)
      unlock_->PlayUnlockWorldEffect(logic_->World(Current() - 1), logic_->CurrentWorld());
    else
      Arrive();
  }

  void ShowWorlds(int nearest) {
    logic_->TryLoadAssetsAndSetupVisibleWorlds(Record(), false, nearest);
    logic_->SetWorldsVisibility(nearest);
  }

  void OnScrollStart(int from, int to, bool) {
    // The lower index in either direction: a scroll from 2 to 3 and one from 3 to 2 both prepare
    // the worlds around 2.
    ShowWorlds(std::min(from, to));
    logic_->PlayMoveShipSequence(to > from);
    if (boss_->IsInClosePosition()) boss_->PlayCloseOutroAnimation();
  }

  void OnScrollEnd(int, int to, bool unlocked) {
    if (unlocked) {
      Progress().MarkCurrentWorldIndexAsUnlocked();
      logic_->CurrentWorld().HideLockedClouds();
    }
    // A locked world can be looked at but isn't stored as the selection. With Current() at 2,
    // stopping at 1 or 2 is remembered, stopping at 3 is not.
    if (to <= Current()) Progress().SetSelectedWorld(to);
    ShowWorlds(to);
    Arrive();
  }

  // The common end of a spawn without unlock and of every scroll. The -1 matches no attraction, so
  // no button plays its progress.
  void Arrive() {
    ShowButtons(-1);
    boss_->SetCRMSource(&logic_->World(scroll_->WorldIndex()));
    // He is spawned once and kept while the player scrolls. His data belongs to the current world,
    // whereas the CRM source above is the world in view.
    if (boss_->CurrentState() == HubBuilderBossLogic::State::NotSpawned)
      boss_->TrySpawnBoss(data_->TryGetBossDataForWorld(Current()), Current());
    // During an outro nothing new is started, for its finish event calls DirectBoss anyway.
    if (!boss_->IsPlayingOutroAnimation()) DirectBoss();
  }

  // --- the boss: he guards a locked world, and flies by the others ---

  void DirectBoss() {
    // The locked world is tested first, so a pending introduction waits until the player is back
    // at the current world or an earlier one.
    if (scroll_->WorldIndex() > Current())
      boss_->PlayCloseIntroAnimation();
    else if (Progress().MustIntroduceBoss())
      boss_->PlayWelcomeAnimation(false);
    else
      boss_->PlayFarAnimationsFromTimeToTime(true);
  }

  void OnBossIntroduced() {
    // Has to precede DirectBoss, which would otherwise find the introduction still due and play
    // the welcome again.
    Progress().MarkBossIntroduced();
    DirectBoss();
  }

  // --- the screen ---

  void RefreshBalances() {
    RZItemMgr& items = *Main::Instance().rzItemMgr;
    screen_->currencyUIController->UpdateCoinBalance(items.GetCurrency(ItemType::Gold));
    // The shown number starts at 1: with 7 completed upgrades over all worlds it is 8.
    screen_->scorePanelController->SetData(1 + Progress().GetAllWorldsCompletedUpgradesCount(), 0);
  }

  // Rebuilds the buttons from the progress and gives back the touches that Pay took.
  // upgradedAttraction is the index whose bar shall move, or -1. The touches return before the
  // early exit below, so a locked or finished world can still be scrolled away from.
  void ShowButtons(int upgradedAttraction) {
    screen_->BlockTouches(false);
    scroll_->SetTouchesEnabled(true);
    screen_->DestroyUpgradeButtons();
    if (scroll_->WorldIndex() != Current()) return;
    for (int i = 0; i < Progress().AttractionsCount(); ++i) {
      AttractionUpgradeButtonUIController& button =
          screen_->AddUpgradeButton(*button_->Get<AttractionUpgradeButtonUIController>());
      const AttractionData& attraction = data_->GetAttractionData(Current(), i);
      const BuilderUpgradeData* price = PriceOf(i);
      button.WorldIndex = Current();
      button.WorldPosition = attraction.UpgradeButtonPosition;
      // A fully built attraction still gets its button, only inactive, so buttons are added in
      // step with the attraction indices.
      button.Node().SetActive(price != nullptr);
      if (!price) continue;
      const int level = Progress().GetAttractionLevelIndex(i);
      // The level is booked already, so the bar is first put back to the old value and RefreshUi
      // then moves it. With 4 levels and a new level of 2 it starts at 1 of 3.
      if (i == upgradedAttraction) button.SetProgressBarProgressFill(attraction.LevelsCount - 1, level - 1, false);
      button.RefreshUi(*price, attraction.LevelsCount, level, i == upgradedAttraction);
      button.SetUpgradeButtonVisible(true, false, 0);
    }
    Invoke(&Self::PlaceButtons, kZoomSeconds);  // once more: after a cancelled upgrade the camera is still on its way
    PlaceButtons();
  }

  void PlaceButtons() { screen_->AdjustButtonPositions(); }

  // --- an upgrade ---

  void Pay(int attraction) {
    // Nothing is sold while the worlds move or when the attraction has no level left; both cases
    // end in a null price.
    const BuilderUpgradeData* price = scroll_->IsScrolling ? nullptr : PriceOf(attraction);
    if (!price) return;
    RZItemMgr& items = *Main::Instance().rzItemMgr;
    const ItemType currency = RZItemMgr::GetCurrencyByString(price->CurrencyId);
    // Exactly the price is enough: 100 gold buys an upgrade for 100 and leaves 0, while 99 shows
    // the tip and changes nothing.
    if (items.GetCurrency(currency) < price->UpgradePrice)
      return CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, L10n::GetText("common.tip.currency_limit"), 0);
    items.SubCurrency(currency, price->UpgradePrice, GameItemChangedReason::UpgradeBuilder);
    // Booked before the show starts, so cancelling the show costs the player nothing but the
    // picture.
    Progress().UpgradeAttraction(attraction);
    // Scroll and screen stay locked until ShowButtons, which is reached from OnUpgradeFinish
    // directly or by way of SpawnWorlds.
    scroll_->SetTouchesEnabled(false);
    screen_->BlockTouches(true);
    screen_->OnUpgradeButtonClicked(attraction);
  }

  void StartUpgrade(const StartUpgradeAnimationData& start) {
    const int index = start.AttractionIndex;
    AttractionController& attraction = *logic_->CurrentWorld().Attractions.at(size_t(index));
    // Pay has raised the level already, hence the - 1: a step from level 1 to 2 plays Levels[1].
    // For the same reason IsLastUpgrade is true for the purchase that completed the world.
    const AttractionUpgradeData upgrade{.Attraction = attraction,
                                        .attractionData = &data_->GetAttractionData(Current(), index),
                                        .WorldIndex = Current(),
                                        .AttractionIndex = index,
                                        .LevelIndex = Progress().GetAttractionLevelIndex(index) - 1,
                                        .IsLastUpgrade = Progress().IsAllAttractionsFullyBuild(),
                                        .UpgradeButtonWorldPosition = start.ButtonWorldPosition};
    const AttractionLevel& level = attraction.Levels.at(size_t(upgrade.LevelIndex));
    logic_->OnUpgradeStart(logic_->CurrentWorld(), index);
    // The world moves its boss's places out of the picture, but during his welcome he isn't at one of them.
    if (boss_->CurrentState() == HubBuilderBossLogic::State::Welcome) boss_->DisableAfterAnimation();
    director_->RunUpgradeAnimationsCascade(upgrade, *attraction.Get<engine::ClipAnimation>(),
                                           level.UpgradeAnimationPath, level.CharacterUpgradeCrms,
                                           level.CharacterUpgradeAnimClips, level.UpgradeEffectsCrms);
  }

  void ZoomIn(const AttractionUpgradeData& upgrade) {
    const CameraZoomData& zoom = upgrade.attractionData->CameraZoomDatas.at(size_t(upgrade.LevelIndex));
    // Keeps the camera's direction and places it so that it looks at the target from the given
    // distance. With target (0, 0, 10), forward (0, 0, 1) and distance 4 it moves to (0, 0, 6).
    Zoom().StartMoveCamera(zoom.TargetPoint - StateCamera->Node().Forward() * zoom.ZoomPathDistance, kZoomSeconds);
  }

  // The cloud still hides the attraction while its parts are changed.
  void Reveal(const AttractionUpgradeData& upgrade) {
    upgrade.Attraction->HideAllRenderers();
    // LevelIndex counts the played steps from 0, the renderers are asked for by finished levels:
    // step 0 shows level 1.
    upgrade.Attraction->ShowRenderers(upgrade.LevelIndex + 1);
    Zoom().ResetPosition();
  }

  void OnUpgradeFinish(const AttractionUpgradeData& upgrade) {
    // A cancelled show may end before Reveal, so the camera is sent back here as well.
    Zoom().ResetPosition();
    logic_->OnUpgradeFinish(upgrade.WorldIndex, upgrade.AttractionIndex);
    // Sets the attraction from the booked progress, so a cancelled show ends in the same picture
    // as a complete one.
    logic_->SetCurrentStateForOneAttraction(upgrade.WorldIndex, upgrade.AttractionIndex);
    screen_->HideScore();
    // SpawnWorlds brings back the screen, balances and buttons by itself, hence the return. If
    // FinishWorld gives false, the world stays and the ordinary path goes on.
    if (upgrade.IsLastUpgrade && Progress().FinishWorld()) return SpawnWorlds();
    logic_->PlayAllRaccoonsAnimations(RaccoonMode::Spawn);
    if (boss_->CurrentState() == HubBuilderBossLogic::State::Spawned) DirectBoss();
    screen_->ShowUI();
    RefreshBalances();
    ShowButtons(upgrade.AttractionIndex);
  }

  // Both the length of the zoom and the delay of the second PlaceButtons.
  static constexpr float kZoomSeconds = 0.35f;

  Ref<BuilderData> data_;
  Ref<BuilderLogic> logic_;
  Ref<BuilderScrollController> scroll_;
  Ref<UnlockWorldLogic> unlock_;
  Ref<AnimationDirector> director_;
  Ref<HubBuilderBossLogic> boss_;
  Ref<engine::SceneObject> button_;  // a template
  Ref<engine::Material> propsMaterial_;
  Ref<BuilderUIController> screen_;
  // Not owned; null until Begin.
  const BuilderUpgradeConfig* prices_ = nullptr;
};
CLASS(GalleryAttractionsScene).MustBind();

// Buttons need a state that takes their actions. This one is made only when the gallery asks for it.
class GalleryAttractionsState : public BaseGameState {
 public:
  // Data is filled in code, for this state is added after FCGameStateManager::Init has handed out
  // the data from files.
  explicit GalleryAttractionsState(FCGameStateManager& manager) : BaseGameState(manager, GameStates::BuilderState) {
    Data.SceneController = "attractions/scene";
    Data.UIController = "attractions/screen";
    Data.IsFullscreen = true;
  }
  void OnEnter(BaseGameState*, const Value&) override {
    Main::Instance().uiManager->EnableUICamera();  // the screen stays still while the scene's camera zooms
    Scene().Begin(*uiController->Get<BuilderUIController>(), prices_);
  }
  void OnAction(GameAction action, const Value& data) override {
    // Back without a running show also ends here and leads home.
    if (!Scene().HandleAction(action, data)) ChangeState(GameStates::Home);
  }
  void OnUnload() override { Scene().End(); }

 private:
  GalleryAttractionsScene& Scene() const { return *sceneController->Get<GalleryAttractionsScene>(); }
  BuilderUpgradesConfigurationParser prices_;  // here, for it must live as long as the dispatcher that it listens to
};

// Adds the state to the manager, which owns it from then on, and enters it. The component's own
// node has no further use and is destroyed.
class GalleryAttractions : public engine::Component {
 public:
  void FirstFrame() override {
    FCGameStateManager& states = *Main::Instance().gameStateManager;
    states.ChangeState(states.AllStates.emplace_back(std::make_unique<GalleryAttractionsState>(states)).get());
    engine::Destroy(&Node());
  }
};
CLASS(GalleryAttractions);

}  // namespace game
