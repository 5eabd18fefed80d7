#include "home/builder/rz_upgrade_btn_item_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "home/builder/rz_builder_data.h"
#include "publisher/sdk_center_manager.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"
#include "shell/images/ui_graphics.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

CLASS(RZUpgradeBtnItemController).MustBind().Needs(engine::Bookmark, "Start", "Pause");

void RZUpgradeBtnItemController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("VideoBtn", VideoBtn)("CoinsBtn", CoinsBtn)("JadeBtn", JadeBtn)("SeqBtns", SeqBtns)("CoinsText", CoinsText);
  f("JadeText", JadeText)("FillImg", FillImg)("CoinsBtnBg", CoinsBtnBg)("JadeBtnBg", JadeBtnBg);
  f("CoinsRedPos", CoinsRedPos)("JadeRedPos", JadeRedPos)("LineParent", LineParent);
}

void RZUpgradeBtnItemController::InitData(FCGameStateManager& gameStateManager, const RZAttractionData& attraction) {
  AttractionData = &attraction;
  VideoBtn->RegisterClick(gameStateManager, GameAction::WatchVideo, attraction.AttractionIndex);
  CoinsBtn->RegisterClick(gameStateManager, GameAction::UpgradeAttraction, attraction.AttractionIndex);
  JadeBtn->RegisterClick(gameStateManager, GameAction::UpgradeAttraction, attraction.AttractionIndex);
}

void RZUpgradeBtnItemController::RefreshBtnShow(bool inCoins, int level, int price) {
  constexpr float kSliver = 0.03f;  // so that even a wreck's bar shows its colour
  CoinsBtn->Node().SetActive(inCoins);
  JadeBtn->Node().SetActive(!inCoins);
  (inCoins ? CoinsText : JadeText)->SetText(std::to_string(price));
  FillImg->SetFillAmount(float(level) / float(AttractionData->LastLevel()) + kSliver);
  SetLineShow(AttractionData->LevelsCount);
}

void RZUpgradeBtnItemController::ShowPayable(engine::Sprite* tooDear) {
  const bool inCoins = CoinsBtn->Node().ActiveSelf();
  engine::Image& background = *(inCoins ? CoinsBtnBg : JadeBtnBg);
  if (!payable_) payable_ = background.GetSprite();
  background.SetSprite(tooDear ? tooDear : payable_.Get());
  (inCoins ? CoinsRedPos : JadeRedPos)->SetActive(!tooDear);
}

// The marks are authored at the bar's left end.
void RZUpgradeBtnItemController::SetLineShow(int levelCount) {
  const float field = LineParent->Size().x / float(levelCount - 1);
  int number = 0;
  for (engine::SceneObject* mark : LineParent->Node().Children()) {
    mark->SetActive(++number < levelCount - 1);
    if (mark->ActiveSelf()) mark->SetLocalPosition(mark->LocalPosition() + engine::Vec3(field * float(number), 0, 0));
  }
}

void RZUpgradeBtnItemController::RefreshShowVideoBtn(bool show) {
  IsCanShowVideo = show;
  VideoBtn->Node().SetActive(show && SdkCenterManager::Instance().CheckIsHaveViedoCache());
}

void RZUpgradeBtnItemController::LateTick() {
  if (IsCanShowVideo) RefreshShowVideoBtn(true);
}

void RZUpgradeBtnItemController::PlayEnterAnimation() { SeqBtns->Play("Start", false); }

void RZUpgradeBtnItemController::PlayExitAnimation() { SeqBtns->Play("Pause", false); }

}  // namespace game
