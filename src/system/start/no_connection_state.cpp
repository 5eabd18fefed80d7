#include "system/start/no_connection_state.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/text/localization_manager.h"
#include "shell/actions/game_action_button.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"

namespace game {

CLASS(NoConnectionUIController).MustBind();
STATE_DATA(NoConnection, NoConnectionData);

void NoConnectionState::OnEnter(BaseGameState* previousState, const Value& data) {
  BaseGameState::OnEnter(previousState, data);
  auto* reason = data.As<NoConnectionData>();
  if (reason && uiController) static_cast<NoConnectionUIController&>(*uiController).Init(reason->NoConnectionType);
}

void NoConnectionUIController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f.Optional("CloseButton", CloseButton).Optional("SkipButton", SkipButton)("OkButton", OkButton)("Message", Message);
  f("Images", Images);
  f("DefaultSprites", DefaultSprites)("FilledSprites", FilledSprites)("NoAdsImage", NoAdsImage);
}

void NoConnectionUIController::OnAwake() {
  UIController::OnAwake();
  for (auto& button : {CloseButton, SkipButton, OkButton})
    if (button) button->RegisterClick(*gameStateManager, GameAction::Close);
  Init(NoConnectionType::Default);
}

void NoConnectionUIController::Init(NoConnectionType type) {
  const bool noAd = type == NoConnectionType::NoAdAvailable;
  for (auto& image : Images) image->Node().SetActive(!noAd);
  NoAdsImage->Node().SetActive(noAd);
  Message->SetText(L10n::GetText(noAd                                        ? "no.ad_open_chest"
                                 : type == NoConnectionType::IsSpecialEvents ? "events.connect"
                                 : type == NoConnectionType::WatchVideo      ? "no.connection_open_chest"
                                                                             : "no.connection"));
}

void NoConnectionUIController::OnUpdate() {
  UIController::OnUpdate();
  constexpr float kStep = 0.42f;  // seconds from one picture to the next
  Timer -= engine::Time::Delta();
  if (Timer > 0 || Images.empty()) return;
  Timer = kStep;
  CurrentImage = (CurrentImage + 1) % Images.size();
  if (CurrentImage == 0) {
    for (size_t i = 0; i < Images.size(); ++i) Images[i]->SetSprite(DefaultSprites.at(i));
  }
  Images[CurrentImage]->SetSprite(FilledSprites.at(CurrentImage));
}

}  // namespace game
