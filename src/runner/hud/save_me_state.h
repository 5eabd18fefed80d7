#pragma once
#include "runner/hud/save_me_offer.h"

namespace engine {
class Json;
class RawImage;
}  // namespace engine

namespace game {

// The plain offer to go on after a crash: the hero stands stunned above it.
class SaveMeState : public SaveMeOfferState {
 public:
  using SaveMeOfferState::SaveMeOfferState;
  void OnEnter(BaseGameState* previousState, const Value& data) override;
  void OnUnload() override;

  static const GameReliveData* FindOffer();  // for the present crash; null when there is none
  static engine::Json GetOfferEventData();   // where and how fast he crashed

 private:
  const GameReliveData* Offer() const override { return FindOffer(); }
  void ReportChoice(ObtainmentType how) const override;
  void OnOffered() override;
};

class SaveMeUIController : public SaveMeOfferUIController {
 public:
  void Describe(engine::Fields&) override;
  void Init(const std::vector<int>& price) override;
  void UpdateProgressBar(float value, int secondsLeft) override;

 private:
  engine::Ref<engine::SceneObject> ProgressFillImg;
  engine::Ref<engine::RawImage> m_Player;
};

}  // namespace game
