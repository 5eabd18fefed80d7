#pragma once
#include "system/account/restore_state.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class Localizer;
class TextSettingController;

// Warns that the other game will be lost. The restore screen below acts on the answer.
class RestoreConfirmState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;

 private:
  void Answer(RestoreConfirmResolutions resolution);
  std::shared_ptr<RestoreData> restoreData;
};

class RestoreConfirmUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void Init(bool restoreOld);

 private:
  engine::Ref<GameActionButton> YesButton, NoButton, SkipButton;
  engine::Ref<Localizer> WarningText;
  engine::Ref<engine::Image> YesButtonImage, NoButtonImage;
  engine::Ref<TextSettingController> YesTextSetting, NoTextSetting;
  engine::Ref<engine::Sprite> BlueButtonSprite, GreenButtonSprite;  // green is the answer that keeps the older game
};

}  // namespace game
