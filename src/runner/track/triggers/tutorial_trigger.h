#pragma once
#include "runner/hud/guide_fun.h"
#include "runner/track/triggers/base_trigger.h"

namespace game {

ENUM(GuideType, None, Force, Finish)
ENUM(GuideStepType, None, Finish, LastTutorialStep)

class TutorialTriggerData : public PlaceableProxyData {
 public:
  void Describe(engine::Fields&) override;
  game::GuideType GuideType = game::GuideType::None;  // Force: the run stands until he makes the move
  game::GuideFun GuideFun = game::GuideFun::Up;
  float Speed = 1;   // the time scale while a guide shows that isn't forced
  float During = 0;  // for how many seconds
  GuideStepType StepType = GuideStepType::None;
};

// Explains a move in a level, where it is needed.
class TutorialTrigger : public BaseTrigger {
 public:
  const engine::ClassInfo& CorrespondingType() const override { return engine::ClassOf<TutorialTriggerData>(); }

 protected:
  void ApplyPlaceableProxyData(const PlaceableProxyData& data, engine::Vec3 offset) override;
  void TriggerAction() override;

 private:
  void ForceMove();
  void SuggestMove();

  game::GuideType GuideType = game::GuideType::None;
  game::GuideFun GuideFun = game::GuideFun::Up;
  float Speed = 1, During = 0;
  GuideStepType StepType = GuideStepType::None;
};

}  // namespace game
