#pragma once
#include "runner/hud/save_me_offer.h"

namespace game {

struct MainMission;

// The offer to go on after a crash while a main mission is open: it shows how little is missing.
class MainMissionSaveMeState : public SaveMeOfferState {
 public:
  using SaveMeOfferState::SaveMeOfferState;

 private:
  const GameReliveData* Offer() const override { return FindOffer(CrashNumber()); }  // the same in levels
  void ReportChoice(ObtainmentType how) const override;
  void OnOffered() override;
  void OnSaved() override;
};

class MainMissionSaveMeUIController : public SaveMeOfferUIController {
 public:
  void Describe(engine::Fields&) override;
  void UpdateProgressBar(float value, int secondsLeft) override;
  void ShowMission(const MainMission& mission, int done, int total);

 private:
  engine::Ref<engine::Text> TimeTxt, MissionDesc, AmountText, CompleteText;
  engine::Ref<engine::Image> MissionIcon, FillAmount;
};

}  // namespace game
