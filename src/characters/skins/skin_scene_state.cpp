#include "characters/skins/skin_scene_state.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/skins/character_customizations.h"
#include "characters/skins/skin_scene_ui_controller.h"
#include "characters/skins/vi_vivor_skin_mgr.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/objects/time.h"
#include "home/hub/home_state_data.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/log_records.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_figure.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/game_time.h"
#include "runner/effects/performance_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "shell/states/scene_controller.h"

namespace game {

// Holds the camera that draws the hero for the screen.
class SkinSceneController : public SceneController {};
CLASS(SkinSceneController);

namespace {

int Balance(ItemType currency) { return Main::Instance().rzItemMgr->GetCurrency(currency); }
const std::string& CharacterOf(const skin_config& skin) { return RZItemMgr::GetItemData(skin.itemId).model; }

std::string WornCharacter() {
  const skin_config* worn = skin_configMgr::Find(Skins().GetCurWearingSkin());
  return worn ? CharacterOf(*worn) : Characters().State.CurrentSelectCharacterId;
}

bool IsMoneyTip(const BaseGameState* state) { return state && state->GameState == GameStates::NotMoneyTipUIState; }

// Switching them off first lets those that still run begin anew.
void PlayOrCloseSkinEnterEffect(const std::string& characterId, bool play) {
  CharacterBaseFVXConfig& effects = *Characters().SelectedCharacter->characterController->baseEffectConfig;
  const SkinShowEffectCustomizations& entrances = *Characters().skinShowEffectCustomizations;
  for (const FVXInfo& effect : entrances.GetSkinShowEffectFVXInfoByCharacterId(characterId)) {
    effects.SetEffectActiveSelf(effect.EffectName_DevADD, false);
    if (play) effects.SetEffectActiveSelf(effect.EffectName_DevADD, true);
  }
}

void SendBuyOrWearSkin(const skin_config& skin, const char* outcome) {
  const bool isSpecial = ViVivorSkinMgr::IsSpecialEventRewardSkin(skin.itemId);
  const auto priceIn = [&](ItemType currency) {
    return !isSpecial && skin.priceType == int(currency) ? skin.priceNum : 0;
  };
  const AliCloudSkinBuy record(skin.itemId, outcome, priceIn(ItemType::Gems), priceIn(ItemType::Token), isSpecial,
                               Balance(ItemType::Gems), Balance(ItemType::Token));
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::Skin_Buy, record);
}

}  // namespace

SkinSceneUIController& SkinSceneState::Screen() const { return static_cast<SkinSceneUIController&>(*uiController); }

void SkinSceneState::OnLoad(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnLoad(previousState, data);
  Main::Instance().rzItemMgr->OnSkinReceived.Add(this, &SkinSceneState::ShowReceivedSkin);
}

void SkinSceneState::OnUnload() {
  BaseGameState::OnUnload();
  Main::Instance().rzItemMgr->OnSkinReceived.Remove(this, &SkinSceneState::ShowReceivedSkin);
}

void SkinSceneState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  GameTime::Reset();
  if (IsMoneyTip(previousState)) return;  // what was tried on stays on
  Characters().SelectedCharacter->Reset();
  ShowHero();
}

void SkinSceneState::ShowHero() {
  if (const skin_config* shown = Screen().SelectedSkin()) Characters().SelectCharacter(CharacterOf(*shown), false);
  PlayEntrance(Characters().State.CurrentSelectCharacterId);
}

void SkinSceneState::OnUpdate() {
  BaseGameState::OnUpdate();
  GameTime::Advance(engine::Time::Delta());
  Characters().OnUpdate(GameTime::DeltaTime());
}

void SkinSceneState::OnExit(BaseGameState* nextState, const Value& data) {
  BaseGameState::OnExit(nextState, data);
  if (!IsMoneyTip(nextState)) Characters().SaveToPrefs();
}

void SkinSceneState::OnAction(GameAction action, const Value& data) {
  if (Screen().IsSuitGridScrollDraing()) return;
  const auto* skin = data.As<skin_config>();
  switch (action) {
    case GameAction::BackButton:
    case GameAction::Close:
      return GoHome();
    case GameAction::Shop:
      ReSetSelectSkin();
      ChangeState(GameStates::RZShopState);
      return;
    case GameAction::Buy:
      if (skin) BuySkin(*skin);
      return;
    case GameAction::Suit_Select:
      if (const skin_config* shown = Screen().SetCurSelectSuitItem(data.As<skinSuit_config>(), false)) {
        SelectSkin(*shown);
        Screen().PlaySuitSeq();
      }
      return;
    case GameAction::Skin_Select:
      if (skin && Screen().SetCurSelectSkitItem(*skin)) SelectSkin(*skin);
      return;
    case GameAction::Skin_Wear:
      if (!skin || !Skins().IsOwned(skin->itemId)) return;
      Skins().WearSkinByItemId(skin->itemId);
      WearSkin(*skin);
      return SendBuyOrWearSkin(*skin, "switch");
    case GameAction::Skin_Selected:
      return;
    case GameAction::Skin_CantUnlock:
      if (skin) SendBuyOrWearSkin(*skin, "special");
      GoHome();
      ChangeState(GameStates::SpecialEventState);
      return;
    default:
      BaseGameState::OnAction(action, data);
  }
}

void SkinSceneState::GoHome() {
  ReSetSelectSkin();
  ChangeState(GameStates::Home, Value::Of(HomeStateData{}));
}

void SkinSceneState::ReSetSelectSkin() {
  const std::string worn = WornCharacter();
  Characters().SelectCharacter(worn, true);
  PlayOrCloseSkinEnterEffect(worn, false);
  Characters().SelectedCharacter->characterController->EnableShadow(Main::Instance().performanceManager->DeviceQuality);
}

void SkinSceneState::SelectSkin(const skin_config& skin) {
  Characters().SelectCharacter(CharacterOf(skin), false);
  PlayEntrance(CharacterOf(skin));
  const AliCloudSkinView record(skin.itemId, Skins().IsOwned(skin.itemId), Balance(ItemType::Gems),
                                Balance(ItemType::Token));
  SdkCenterManager::Instance().ReportAliCloudEvent2(AliCloudEvent2::Skin_View, record);
}

void SkinSceneState::PlayEntrance(const std::string& characterId) {
  CharacterInstance& hero = *Characters().SelectedCharacter;
  hero.characterController->SetCharacterActive(true);
  // His own shadows would fall beside the spool, which has one painted on.
  hero.characterController->DisableShadow();
  hero.characterController->figure->SetRoundShadow(0, 0);
  hero.mainCharacterAnimationController->SetAnimationAction(CharacterAction::SkinEnter);
  PlayOrCloseSkinEnterEffect(characterId, true);
  Main::Instance().ShowUIType(ShowUIType::skin);
}

void SkinSceneState::ShowReceivedSkin(const skin_config& skin) {
  Skins().TopUpForFirstPurchase();  // it may have been the one on offer
  const bool mayWear = Skins().HasBoughtSkin();
  const bool isTriedOn = mayWear && !Screen().SetCurSelectSkitItem(skin);  // as one that he buys is
  if (mayWear) WearSkin(skin);
  if (!isTriedOn && gameStateManager->CurrentState == this) ShowHero();
}

void SkinSceneState::BuySkin(const skin_config& skin) {
  if (!Skins().IsForSale(skin.itemId)) return;
  if (!Skins().TryBuy(skin)) {
    ChangeState(GameStates::NotMoneyTipUIState, ItemType(skin.priceType));
    return SendBuyOrWearSkin(skin, "fail");
  }
  WearSkin(skin);
  Main::Instance().viVivorGuideMgr->TriggerGuide();
  SendBuyOrWearSkin(skin, "complete");
}

void SkinSceneState::WearSkin(const skin_config& skin) {
  Skins().curSkinSuit = skinSuit_configMgr::Find(skin.suitId);
  Screen().SetCurSelectSuitItem(Skins().curSkinSuit, true);
  Characters().SelectCharacter(CharacterOf(skin), false);
  Characters().SaveToPrefs();  // also when he was selected already, to be tried on
  GameDataManager::SaveAll();
}

}  // namespace game
