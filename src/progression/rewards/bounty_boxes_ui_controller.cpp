#include "progression/rewards/bounty_boxes_ui_controller.h"

#include "data/items/rz_item_mgr.h"
#include "data/save/login_body.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/drawing/material.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "foundation/util/seeded_random.h"
#include "progression/rewards/box_scenes.h"
#include "progression/rewards/boxes_manager.h"
#include "publisher/sdk_center_manager.h"
#include "sequencing/bound_members.h"
#include "shell/actions/game_action_button.h"
#include "shell/default_grid_configuration.h"
#include "shell/images/palette.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(BountyBoxesUIController).MustBind();
CLASS(PremiumBoxAnimIcon).MustBind();
BIND_MEMBERS(PremiumBoxAnimIcon).Call<&PremiumBoxAnimIcon::ChangeImg>("ChangeImg");

namespace {
std::string ClockText(engine::TimeSpan span) { return RZTimeDateMgr::Sec_to_hms(int64_t(span.TotalSeconds())); }
}  // namespace

void BountyBoxesUIController::Describe(engine::Fields& f) {
  OffsetedUIController::Describe(f);
  f("ButtonClose", ButtonClose)("ShopBtn", ShopBtn)("FreeBtn", FreeBtn)("RaccoonBtn", RaccoonBtn);
  f("PremiumBtn", PremiumBtn)("OpenBtn", OpenBtn)("WatchBtn", WatchBtn)("FinishBtn", FinishBtn);
  f("RewardBtn", RewardBtn)("GetRewardBtn", GetRewardBtn)("NotBox", NotBox)("Opening", Opening);
  f("OpenFinish", OpenFinish)("BottomPanel", BottomPanel)("GuideFreeOpen", GuideFreeOpen);
  f("GuideTimeDesc", GuideTimeDesc)("TimeDesc", TimeDesc)("FreeRedPos", FreeRedPos)("TimeText", TimeText);
  f("FillText", FillText)("RaccoonPriceText", RaccoonPriceText)("PremiumPriceText", PremiumPriceText);
  f("OpenPriceText", OpenPriceText).Optional("PremiumCDText", PremiumCDText)("SpriteFill", SpriteFill);
  f("RaccoonBoxList", RaccoonBoxList)("GrayMat", GrayMat);
}

void BountyBoxesUIController::OnAwake() {
  OffsetedUIController::OnAwake();
  FCGameStateManager& states = *gameStateManager;
  ButtonClose->RegisterClick(states, GameAction::Close);
  ShopBtn->RegisterClick(states, GameAction::Shop);
  OpenBtn->RegisterClick(states, GameAction::OpenRaccoonBox);
  WatchBtn->RegisterClick(states, GameAction::WatchVideo);
  FinishBtn->RegisterClick(states, GameAction::OpenBox);
  RewardBtn->RegisterClick(states, GameAction::Reward);
  GetRewardBtn->RegisterClick(states, GameAction::Reward);
  FreeBtn->RegisterClick(states, GameAction::Buy, BoxType::Free);
  RaccoonBtn->RegisterClick(states, GameAction::Buy, BoxType::Raccoon);
  PremiumBtn->RegisterClick(states, GameAction::Buy, BoxType::Premium);
  if (!Boxes().IsFirstOpenRaccoonBox) return;
  // Until his first box is open there is nothing to buy.
  BottomPanel->SetActive(false);
  FinishBtn->Node().SetActive(false);
  GuideFreeOpen->SetActive(true);
  TimeDesc->SetParent(GuideFreeOpen.Get(), false);
  TimeDesc->SetLocalPosition(engine::Vec3(0));
}

void BountyBoxesUIController::Init(BountyBoxesController& scene) {
  scene_ = scene;
  RaccoonPriceText->SetText(std::to_string(Boxes().RaccoonBoxPrice()));
  PremiumPriceText->SetText(std::to_string(Boxes().PremiumBoxPrice()));
  RefreshPageInfo();
  RefreshBuyBtns();
}

void BountyBoxesUIController::RefreshPageInfo() {
  const BoxesManager& boxes = Boxes();
  const int held = boxes.GetBoxAmountByType(BoxType::Raccoon);
  for (auto* view :
       {OpenFinish.Get(), Opening.Get(), NotBox.Get(), GuideTimeDesc.Get(), &RewardBtn->Node(), &GetRewardBtn->Node()})
    view->SetActive(false);
  IsBoxOpening = false;
  scene_->SetShowOpeningBox(held > 0);
  for (size_t i = 0; i < RaccoonBoxList.size(); ++i) RaccoonBoxList[i]->SetActive(int(i) < held - 1);

  const bool startsOver = std::exchange(Record().isFirstOpenBox, false);
  if (boxes.IsRaccoonBoxOpening && !startsOver) return ShowCrackingOrReady();
  scene_->PlayBoxAnimation(BoxAnimationState::boxLockedIdle);
  (held > 0 ? Opening : NotBox)->SetActive(true);
  FillText->SetText(engine::Format("{0}/{1}", boxes.CurRaccoonsHit, boxes.RaccoonsPerBox()));
  SpriteFill->SetValue(float(boxes.CurRaccoonsHit) / float(std::max(boxes.RaccoonsPerBox(), 1)));
}

void BountyBoxesUIController::ShowCrackingOrReady() {
  const bool isReady = Boxes().IsRaccoonBoxReady(), isFirst = Boxes().IsFirstOpenRaccoonBox;
  IsBoxOpening = !isReady;
  OpenFinish->SetActive(!isReady);
  RewardBtn->Node().SetActive(isReady);
  GetRewardBtn->Node().SetActive(isReady || isFirst);
  GuideTimeDesc->SetActive(isReady && isFirst);
  scene_->PlayBoxAnimation(isReady ? BoxAnimationState::boxUnopenedIdle : BoxAnimationState::boxUnlock);
}

void BountyBoxesUIController::OnLateUpdate() {
  OffsetedUIController::OnLateUpdate();
  const BoxesManager& boxes = Boxes();
  if (IsBoxOpening) boxes.IsRaccoonBoxReady() ? RefreshPageInfo() : RefreshTimer();
  if (PremiumCDText && boxes.IsPremiumBoxOpening && boxes.GetPremiumBoxOpenNeedTime().ticks > 0)
    PremiumCDText->SetText(ClockText(boxes.GetPremiumBoxOpenNeedTime()));
  RefreshBuyBtns();
}

void BountyBoxesUIController::RefreshTimer() {
  const BoxesManager& boxes = Boxes();
  TimeText->SetText(ClockText(boxes.GetRaccoonBoxOpenNeedTime()));
  WatchBtn->Node().SetActive(SdkCenterManager::Instance().CheckIsHaveViedoCache() &&
                             boxes.IsCanVideoFinishRaccoonBox() && !boxes.IsFirstOpenRaccoonBox);
  OpenPriceText->SetText(std::to_string(boxes.GetOpenNowPrice()));
  OpenPriceText->SetColor(PriceColor(boxes.CanPayOpenNow()));
  SetImageGray(*FinishBtn, !boxes.CanPayOpenNow());
}

void BountyBoxesUIController::RefreshBuyBtns() {
  const bool waits = Boxes().CheckIsCanGetFreeBox();
  FreeRedPos->SetActive(waits);
  SetImageGray(*FreeBtn, !waits);
  SetImageGray(*RaccoonBtn, !Boxes().CanBuyRaccoonBox());
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  RaccoonPriceText->SetColor(PriceColor(items.JudgeCurrencyEnnough(ItemType::Gold, Boxes().RaccoonBoxPrice())));
  PremiumPriceText->SetColor(PriceColor(items.JudgeCurrencyEnnough(ItemType::Gems, Boxes().PremiumBoxPrice())));
}

void BountyBoxesUIController::SetImageGray(const GameActionButton& button, bool gray) const {
  if (auto* image = button.Get<engine::Image>()) image->SetMaterial(gray ? GrayMat : nullptr);
}

// --- the premium box's pictures ---

void PremiumBoxAnimIcon::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Images", Images)("curImg", curImg);
}

// Those that he owns can't come any more.
void PremiumBoxAnimIcon::ChangeImg() {
  const auto& prizes = Main::Instance().defaultGridConfiguration->boxesManagerConfig.PremiumBoxRewardConfig.Items;
  const auto isOwned = [&](const engine::Ref<engine::Sprite>& image) {
    return std::ranges::any_of(prizes, [&](const RZBoxsRewardItem& prize) {
      const int skin = prize.ItemId();
      return Items().CheckIsHaveItemById(skin) && image == RZItemMgr::GetItemIconById(skin);
    });
  };
  std::erase_if(pool_, isOwned);
  if (pool_.empty()) std::ranges::remove_copy_if(Images, std::back_inserter(pool_), isOwned);
  curImg->SetEnabled(!pool_.empty());
  if (pool_.empty()) return;
  const auto drawn = pool_.begin() + SeededRandom().Next(int(pool_.size()));
  curImg->SetSprite(*drawn);
  pool_.erase(drawn);
}

}  // namespace game
