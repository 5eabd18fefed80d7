#pragma once
#include <string>

#include "shell/states/base_game_state.h"
#include "shell/states/ui_controller.h"

namespace engine {
class ParticleSystem;
}
#include "audio/temporary_mute.h"

namespace game {

class SpecialOfferUIController : public UIController {
 public:
  static int GetScaledFontSize(int baseSize);  // for a screen of another height than the reference
};

// A special offer. Opened with data, it silences the game, and closes when a purchase has been rewarded.
class SpecialOfferState : public BaseGameState {
 public:
  using BaseGameState::BaseGameState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnAction(GameAction action, const Value& data) override;
  void OnExit(BaseGameState* nextState, const Value& data) override;
  void OnUnload() override { EndOffer(); }

 private:
  void OnPurchaseRewarded(const Value&);
  void EndOffer();

  TemporaryMute mute_;
};

// The button that would lead to an offer. There never is one to show.
class SpecialOfferButtonController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;
  virtual bool CanShow() const { return false; }

  bool Visible = false;

 private:
  engine::Ref<engine::ParticleSystem> Glow;  // runs while the button is visible
};

// The same for the offer of one hero.
class CharacterSpecialOfferButtonController : public SpecialOfferButtonController {
 public:
  void SetCharacterId(std::string id) { CharacterId = std::move(id); }
  std::string CharacterId;
};

}  // namespace game
