#pragma once
#include "audio/temporary_mute.h"
#include "shell/states/base_game_state.h"

namespace game {

// Keeps the game silent while the device side shows the news. It chooses neither camera nor ads.
class NewsProxyState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState*, const Value&) override { MuteMusic(true); }
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void MuteMusic(bool mute);  // and the sounds

 private:
  TemporaryMute mute_;
};

}  // namespace game
