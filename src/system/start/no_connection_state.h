#pragma once
#include "shell/states/closable_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

namespace game {

class GameActionButton;

ENUM(NoConnectionType, Default, IsDebug, IsSpecialEvents, WatchVideo, NoAdAvailable)

struct NoConnectionData {  // why it opens
  game::NoConnectionType NoConnectionType = game::NoConnectionType::Default;
  DESCRIBE(NoConnectionType)
};

// Tells that something needs the network, or that no video is there.
class NoConnectionState : public ClosableState {
 public:
  using ClosableState::ClosableState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
};

class NoConnectionUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;
  void Init(NoConnectionType type);

 private:
  engine::Ref<GameActionButton> CloseButton, SkipButton, OkButton;
  engine::Ref<engine::Text> Message;
  std::vector<engine::Ref<engine::Image>> Images;  // the bars of a signal, filled one after the other
  std::vector<engine::Ref<engine::Sprite>> DefaultSprites, FilledSprites;
  engine::Ref<engine::Image> NoAdsImage;
  size_t CurrentImage = 0;
  float Timer = 0;
};

}  // namespace game
