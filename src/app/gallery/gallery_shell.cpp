// Drives the gallery's page of shared widgets over the hub. Its buttons call what is listed here; scripts tap them and
// take pictures.
#include "characters/model_to_ui_mgr.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "foundation/events/common_events.h"
#include "runner/character/rt_character_mgr.h"
#include "shell/fc_event_bus.h"
#include "shell/images/ui_graphics.h"
#include "shell/layout/tweens.h"
#include "shell/main.h"
#include "shell/overlays/coin_fly_controller.h"
#include "shell/overlays/create_show_msg_manager.h"
#include "shell/overlays/dim_background_controller.h"
#include "shell/text/atlas_text.h"
#include "shell/text/image_text_controller.h"
#include "shell/text/rich_text.h"
#include "shell/touch/event_trigger_listener.h"

namespace game {

using engine::Ref;
using engine::SceneObject;

// Fills the shared widgets with sample values in FirstFrame and then waits for the calls
// registered at the end. Balances and the red point go out through the event bus, so the widgets
// of the hub react to them as well. The coin count is kept twice: target_ is what has been earned,
// coins_ what is shown, and FrameTick lets the second catch up with the first.
class GalleryShell : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    f("Fly", fly_)("Dim", dim_)("Lifted", lifted_)("Model", model_)("ModelView", modelView_)("Reward", reward_);
    f("Numbers", numbers_)("Bar", bar_)("Score", score_)("Time", time_)("Mover", mover_);
  }

  void FirstFrame() override {
    const int values[] = {9999, 12345, 1234567};
    // There are three values, so the scene may bind at most three numbers.
    for (size_t i = 0; i < numbers_.size(); ++i) numbers_[i]->SetValue(values[i]);
    reward_->SetText("+ 50 <0>  + 3 <1>");
    bar_->SetProgress(0.7f);
    score_->SetNumber(1234567);
    time_->SetNumber(12.345f);

    auto& stage = *Main::Instance().modelToUIMgr;
    stage.InitRawImage(*modelView_);
    stage.SetCameraState(true);
    // Shows an instance, so the bound model_ stays as it is.
    stage.Set3DModelToUI(engine::Instantiate(*model_), {0, 0, 0}, {0, 180, 0}, true);
    auto& presses = EventTriggerListener::Get(modelView_->Node());
    // InMask is true just as long as the model's view is pressed.
    presses.onDown = {this, [](SceneObject&) { Main::Instance().rtCharacterMgr->InMask = true; }};
    presses.onUp = {this, [](SceneObject&) { Main::Instance().rtCharacterMgr->InMask = false; }};
    Main::Instance().eventBus->CurrencyCoinsChange(coins_);
    Main::Instance().eventBus->CurrencyGemsChange(48);
  }

  void FrameTick() override {
    // The count waits until the coins have finished flying.
    if (coins_ == target_ || fly_->flyStart) return;
    // Rises by 25 a frame, so 500 coins take 20 frames, from 12360 to 12860. The minimum keeps it
    // from passing the target.
    coins_ = std::min(coins_ + 25, target_);
    Main::Instance().eventBus->CurrencyCoinsChange(coins_);
  }

  void ShowToasts() {
    for (const char* text : {"金币不足", "角色名称存在特殊字符", "改名成功"}) {
      CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, text, 0);
    }
    CreateShowMsgManager::CreateByName(ShowMsgType::PlayAttrMsg, "攻击 +12", 1);
  }
  void Earn() {
    // Raises just the target; two calls in a row add up to 1000.
    target_ += 500;
    fly_->SetFly(CoinType::coin, 1.05f);
  }
  void SetNews(bool news) { Main::Instance().eventBus->FireEvent(RedPointEvents::REDPOINT_Shop, news); }
  void ShowDim() {
    // The lifted object is handed over before the dimming starts.
    dim_->AddToBackground(*lifted_, true, false);
    dim_->Dim();
  }
  void HideDim() { dim_->Undim(false); }
  void Slide() { mover_->StartAnimation(BaseTween::Type::Forward); }

 private:
  Ref<CoinFlyController> fly_;
  Ref<DimBackgroundController> dim_;
  Ref<SceneObject> lifted_, model_;
  Ref<engine::RawImage> modelView_;
  Ref<RichText> reward_;
  std::vector<Ref<ImageTextController>> numbers_;
  Ref<ProgressBarController> bar_;
  Ref<AtlasInt> score_;
  Ref<AtlasFloat> time_;
  Ref<MoveTween> mover_;
  // Equal at the start, so FrameTick rests until something is earned.
  int coins_ = 12360, target_ = 12360;
};
// The strings are the names that the page's buttons use, so changing one means changing the scene
// too.
CLASS(GalleryShell)
    .Call("ShowToasts", &GalleryShell::ShowToasts)
    .Call("Earn", &GalleryShell::Earn)
    .Call("SetNews", &GalleryShell::SetNews)
    .Call("ShowDim", &GalleryShell::ShowDim)
    .Call("HideDim", &GalleryShell::HideDim)
    .Call("Slide", &GalleryShell::Slide);

}  // namespace game
