#pragma once
#include "shell/states/closable_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class SpriteAtlas;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;
struct PayConfig;

// Shows what a purchase for real money brought, over the shop. Its data is the pack's PayConfig.
class RZRewardDialogState : public ClosableState {
 public:
  using ClosableState::ClosableState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
};

class RZRewardDialogUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void Show(const PayConfig& pack);

 private:
  engine::Ref<engine::Image> CurrencyImage;
  engine::Ref<engine::Text> CurrencyText;
  engine::Ref<GameActionButton> CloseBtn;
  engine::Ref<engine::SpriteAtlas> Atlas;
};

}  // namespace game
