#include "shell/overlays/update_banner_controller.h"

#include "engine/drawing/texture.h"
#include "engine/interface/image.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"

namespace game {

CLASS(UpdateBannerController)
    .Call("OnClick", &UpdateBannerController::OnClick)
    .Call("OnCloseClick", &UpdateBannerController::OnCloseClick)
    .Call("CloseDialog", &UpdateBannerController::CloseDialog)
    .Needs(engine::Bookmark, "Open", "Close");
BIND_MEMBERS(UpdateBannerController).Call<&UpdateBannerController::CloseDialog>("CloseDialog");

void UpdateBannerController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Image", Image)("CloseButton", CloseButton)("BannerButton", BannerButton)("BannerSequence", BannerSequence);
  f("AutoCloseTime", AutoCloseTime)("IsBannerOpen", IsBannerOpen);
}

void UpdateBannerController::ShowUI(engine::Texture& texture) {
  Node().SetActive(true);
  Image->SetTexture(texture);
  BannerSequence->Play("Open", false);
}

void UpdateBannerController::OnUpdate() {
  if (AutoCloseTime <= 0) return;
  AutoCloseTime -= engine::Time::Delta();
  if (AutoCloseTime <= 0) SkipToEnd();
}

void UpdateBannerController::SkipToEnd() { BannerSequence->Play("Close", false); }

void UpdateBannerController::CloseDialog() {
  Node().SetActive(false);
  IsBannerOpen = false;
}

}  // namespace game
