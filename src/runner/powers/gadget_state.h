#pragma once
#include "runner/track/enums.h"
#include "shell/states/base_game_state.h"
#include "shell/states/offseted_ui_controller.h"

namespace game {

class GadgetsTutorialController;
class GameActionButton;
class ImageTextController;
class Localizer;
struct GadgetPrice;

// Where the screen's scene stands, and where its camera comes from.
struct GadgetsStateData {
  engine::Vec3 RootPosition{0};
  engine::Vec3 CameraPosition{0}, CameraRotation{0};  // the rotation in Euler angles
  float CameraFov = 60;
  bool AutoBuy = false;  // the player comes back from the shop, where he went to afford one
  DESCRIBE(RootPosition, CameraPosition, CameraRotation, CameraFov, AutoBuy)
};

// Shows the jetbike and how many of it the player has.
class GadgetState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnPreExit(BaseGameState* nextState, const Value& data) override;
  void ExitGadgetState() { ChangeState(nullptr); }
  void ChangeStateToShopWithAutoBuy();

 private:
  GadgetsStateData gadgetsStateData;
  bool introPlayed_ = false;
};

class GadgetUIController : public OffsetedUIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Init(const GadgetPrice& price, bool isTutorial, int balance, GadgetType gadget);
  void ShowUI();
  void HideUI();
  void Refresh(int balance);
  void EnableVideoButton(bool canShow);  // then it stands beside a smaller buy button
  static const char* GetLocalizationKeyForTitle(GadgetType gadget);

  engine::Ref<GadgetsTutorialController> TutorialController;

 private:
  engine::Ref<GameActionButton> ButtonClose, ButtonBuy, ButtonToken, ButtonVideo, ButtonBuy1;
  engine::Ref<ImageTextController> TokensBalanceTextController;
  engine::Ref<Localizer> PriceText, PriceText1, TitleText;
  engine::Ref<sequencing::PloverSequence> UISequence;
  engine::Ref<engine::SceneObject> pnl_ButtonBoth;
};

}  // namespace game
