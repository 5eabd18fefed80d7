#pragma once
#include "runner/hud/save_me_offer.h"

namespace engine {
class Json;
}  // namespace engine

namespace game {

// The plain offer to go on after a crash.
class SaveMeState : public SaveMeOfferState {
 public:
  using SaveMeOfferState::SaveMeOfferState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;

  static const GameReliveData* FindOffer();  // for the present crash; null when there is none
  static engine::Json GetOfferEventData();   // where and how fast he crashed

 private:
  const GameReliveData* Offer() const override { return FindOffer(); }
  void ReportChoice(ObtainmentType how) const override;
};

class SaveMeUIController : public SaveMeOfferUIController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateProgressBar(float value, int secondsLeft) override;

 private:
  engine::Ref<engine::SceneObject> ProgressFillImg;
};

}  // namespace game
