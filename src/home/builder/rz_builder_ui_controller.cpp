#include "home/builder/rz_builder_ui_controller.h"

#include <algorithm>

#include "characters/items/player_attribute_manager.h"
#include "data/backend/builder_upgrade_config.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "engine/drawing/camera.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "home/builder/builder_manager.h"
#include "home/builder/builder_state.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/rz_builder_panels.h"
#include "home/builder/rz_upgrade_btn_item_controller.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Vec2;
using engine::Vec3;

CLASS(RZBuilderUIController).MustBind();

void RZBuilderUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("CloseBtn", CloseBtn)("ScrollBg", ScrollBg)("ShopBtn", ShopBtn)("BuildGuideCloseBtn", BuildGuideCloseBtn);
  f("UpgradeBtnItem", UpgradeBtnItem)("ScoreText", ScoreText)("CoinsText", CoinsText)("JadeText", JadeText);
  f("SeqFlyEffect", SeqFlyEffect)("StartMovePos", StartMovePos)("StartMoveEffect", StartMoveEffect);
  f("GrayBtnBg", GrayBtnBg)("LoadMask", LoadMask).Optional("LockPageGameobject", LockPageGameobject);
  f("LockWorldInfo", LockWorldInfo)("buildingEndController", buildingEndController);
  f("FinishFVXGameobject", FinishFVXGameobject)("FinishEffectController", FinishEffectController);
  f("BuilderUpgrade", BuilderUpgrade)("BuildFinishEffectSound", BuildFinishEffectSound);
  f("BuildUnlockSound", BuildUnlockSound)("BuildGuideObj", BuildGuideObj)("BuildGuideTxts", BuildGuideTxts);
}

void RZBuilderUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  CloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  BuildGuideCloseBtn->RegisterClick(*gameStateManager, GameAction::Close);
  ShopBtn->RegisterClick(*gameStateManager, GameAction::Shop);
  ScrollBg->ShouldPlaySoundIFPress = false;
  ScrollBg->RegisterDown(*gameStateManager, GameAction::ScrollDown);
  ScrollBg->RegisterClick(*gameStateManager, GameAction::ScrollUp);
  ScrollBg->RegisterCancel(GameAction::ScrollUp);  // the finger has reached a button
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE,
                                         {this, &RZBuilderUIController::OnItemChanged});
  OnItemChanged({});
}

// A screen that has covered all of this one, such as a chest, has ended the wait for a friend's last word.
void RZBuilderUIController::OnEnable() {
  StopRoutine(popping_);  // of prices that a slide has brought under it
  if (!RZUpgradeBtnControllers.empty()) popping_ = StartRoutine(PopButtonsIn(false));
}

void RZBuilderUIController::OnItemChanged(const engine::Value&) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  CoinsText->SetText(std::to_string(items.GetCurrency(ItemType::Gold)));
  JadeText->SetText(std::to_string(items.GetCurrency(ItemType::Token)));
  LoadMask->SetActive(Record().isFirstUpgradeAttractions == 0);
  ShowWhatIsPayable();
}

void RZBuilderUIController::InitData(engine::Camera& worldCamera) {
  worldCamera_ = worldCamera;
  HideLockWorldPageState();
  ShowCloseBtn(true);
  RefreshScoreText();
}

void RZBuilderUIController::RefreshScoreText() {
  ScoreText->SetText("x" + std::to_string(Main::Instance().playerAttributeManager->ScoreAdd() / 100));
}

void RZBuilderUIController::ShowCloseBtn(bool show) {
  CloseBtn->Node().SetActive(show);
  ShopBtn->Node().SetActive(show);
}

// --- the attractions ---

// The widget's parent fills the picture.
void RZBuilderUIController::PlaceOver(engine::SceneObject& widget, Vec3 scenePoint) const {
  const Vec2 fromMiddle = Vec2(worldCamera_->WorldToViewport(scenePoint)) - 0.5f;
  widget.SetLocalPosition(Vec3(fromMiddle * widget.Parent()->Get<engine::UiRect>()->Size(), 0));
}

// In a window of another shape the attractions stand elsewhere.
void RZBuilderUIController::OnLateUpdate() {
  OffsetedUIController::OnLateUpdate();
  const Vec2 size = Get<engine::UiRect>()->Size();
  if (gameStateManager->StateOf<BuilderState>().IsUpgrading || std::exchange(placedFor_, size) == size) return;
  MoveUpgradeButtons(Vec3(0));
}

void RZBuilderUIController::MoveUpgradeButtons(Vec3 worldPlace) {
  for (const auto& button : RZUpgradeBtnControllers)
    PlaceOver(button->Node(), worldPlace + button->GetAttractionData().UpgradeButtonPosition);
}

void RZBuilderUIController::RefreshUpgradeBtnPosition() {
  StopRoutine(popping_);
  for (const auto& button : std::exchange(RZUpgradeBtnControllers, {})) engine::Destroy(&button->Node());
  const BuilderManager& builder = *Main::Instance().builderManager;
  const int world = builder.SelectedWorldIndex(), withVideo = builder.AttractionWithVideo(world);
  for (const RZAttractionData* attraction : builder.Data->GetAttractionDataByWorldIndex(world))
    AddUpgradeButton(*attraction, withVideo);
  ShowWhatIsPayable();
  popping_ = StartRoutine(PopButtonsIn(std::exchange(hasMended_, false)));
}

void RZBuilderUIController::AddUpgradeButton(const RZAttractionData& attraction, int attractionWithVideo) {
  const BuilderManager& builder = *Main::Instance().builderManager;
  const BuilderUpgradeData* price = builder.NextUpgrade(attraction.WorldIndex, attraction.AttractionIndex);
  if (!price) return;
  RZUpgradeBtnItemController& button = engine::Instantiate(*UpgradeBtnItem, UpgradeBtnItem->Node().Parent());
  button.Node().SetName(std::to_string(attraction.AttractionIndex));
  PlaceOver(button.Node(), attraction.UpgradeButtonPosition);
  button.InitData(*gameStateManager, attraction);
  button.RefreshBtnShow(RZItemMgr::GetCurrencyByString(price->CurrencyId) == ItemType::Gold, price->LevelIndex,
                        price->UpgradePrice);
  button.RefreshShowVideoBtn(attraction.AttractionIndex == attractionWithVideo);
  RZUpgradeBtnControllers.push_back(button);
}

void RZBuilderUIController::ShowWhatIsPayable() {
  const BuilderManager& builder = *Main::Instance().builderManager;
  for (const auto& button : RZUpgradeBtnControllers) {
    const RZAttractionData& attraction = button->GetAttractionData();
    const BuilderUpgradeData* price = builder.NextUpgrade(attraction.WorldIndex, attraction.AttractionIndex);
    if (price) button->ShowPayable(builder.CanPay(*price) ? nullptr : GrayBtnBg.Get());
  }
}

engine::Routine RZBuilderUIController::PopButtonsIn(bool afterRepair) {
  const auto isOnTop = [this] { return gameStateManager->CurrentState->uiController == this; };
  if (afterRepair) co_await engine::Seconds{1};  // he looks at what was mended
  co_await engine::Until(isOnTop);               // and hears what a friend has to say
  for (const auto& button : RZUpgradeBtnControllers) {
    button->Node().SetActive(true);
    button->PlayEnterAnimation();
    co_await engine::NextFrame{};
  }
}

void RZBuilderUIController::RefreshUpgradeEixtAnimation() {
  StopRoutine(popping_);
  popping_ = StartRoutine(PopButtonsOut());
}

engine::Routine RZBuilderUIController::PopButtonsOut() {
  for (const auto& button : RZUpgradeBtnControllers) {
    if (button->Running()) button->PlayExitAnimation();
    co_await engine::NextFrame{};
  }
}

void RZBuilderUIController::PlayScoreMoveEffect(int attractionIndex, int level) {
  hasMended_ = true;
  for (const auto& button : RZUpgradeBtnControllers) {
    const RZAttractionData& attraction = button->GetAttractionData();
    if (attraction.AttractionIndex != attractionIndex) continue;
    const Vec3 origin = attraction.GetMultiplierVfxOriginsByAttractionIndex(level);
    PlaceOver(*StartMovePos, origin);
    PlaceOver(*StartMoveEffect, origin);
    return SeqFlyEffect->Play(true, false);
  }
}

// --- worlds ---

void RZBuilderUIController::LockPage() {
  if (LockPageGameobject) LockPageGameobject->SetActive(true);
}

void RZBuilderUIController::HideLockPage() {
  if (LockPageGameobject) LockPageGameobject->SetActive(false);
}

void RZBuilderUIController::LockPageTextState(bool on) {
  if (LockPageGameobject && LockPageGameobject->ChildCount() > 0) LockPageGameobject->Child(0).SetActive(on);
}

void RZBuilderUIController::ShowLockedWorld(const std::string& name, const std::string& lockText) {
  LockWorldInfo->SetLockWorldName(name, lockText);
  LockWorldInfo->SetUnlockRootState(false);
  LockWorldInfo->SetLockRootState(true);
  LockWorldInfo->PlayIntroSeq();
}

void RZBuilderUIController::ShowUnlockedWorld(int worldIndex) {
  LockWorldInfo->SetUnlockWorldIcon(worldIndex);
  LockWorldInfo->SetUnLockWorldName(worldIndex);
  LockWorldInfo->SetLockRootState(false);
  LockWorldInfo->SetUnlockRootState(true);
  LockWorldInfo->PlayIntroSeq();
}

void RZBuilderUIController::HideLockWorldPageState() { LockWorldInfo->SetState(false); }

void RZBuilderUIController::ShowWorldFinished(const std::string& name) {
  FinishFVXGameobject->SetActive(true);
  SetFinishEffect(true);
  buildingEndController->SetNameAndState(name, true);
}

void RZBuilderUIController::HideWorldFinished() {
  CancelInvoke(&RZBuilderUIController::MoveOn);
  FinishFVXGameobject->SetActive(false);
  FinishEffectController->HideALL();
  buildingEndController->SetNameAndState({}, false);
}

void RZBuilderUIController::SetFinishEffect(bool intro) { FinishEffectController->SetState(intro); }

void RZBuilderUIController::StartInvokeMoveAuto() { Invoke(&RZBuilderUIController::MoveOn, 3); }

void RZBuilderUIController::MoveOn() { gameStateManager->StateOf<BuilderState>().MoveRightAuto(); }

void RZBuilderUIController::FirstWorldFinishGuide() {
  Main::Instance().builderManager->SetSelectedWorldIndex(0);
  BuildGuideObj->SetActive(true);
  StartRoutine(ShowGuide());
}

engine::Routine RZBuilderUIController::ShowGuide() {
  co_await engine::Seconds{1};
  BuildGuideTxts->SetActive(true);
  co_await engine::Seconds{1};
  ShowCloseBtn(false);
  BuildGuideCloseBtn->Node().SetActive(true);
}

}  // namespace game
