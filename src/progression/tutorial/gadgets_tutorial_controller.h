#pragma once
#include "progression/tutorial/screen_tutorials.h"

namespace game {

class GadgetsManager;

// Points at the free gadget on the gadget's screen, until it is taken.
class GadgetsTutorialController : public ScreenTutorial {
 public:
  void Describe(engine::Fields&) override;
  void Init(GadgetsManager& gadgets);
  void TryStartTutorial();
  void OnFreeButtonClicked();
  void TryStopTutorial() override;

 private:
  engine::Routine Lead();

  engine::Ref<engine::UiRect> FreeButton;
  engine::Ref<GadgetsManager> gadgetsManager;
};

}  // namespace game
