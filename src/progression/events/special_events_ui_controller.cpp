#include "progression/events/special_events_ui_controller.h"

#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "shell/text/localizer.h"
#include "shell/text/rich_text.h"

namespace game {

CLASS(SpecialEventsUiController).MustBind();
CLASS(DebugSpecialEventUiController);

void SpecialEventsUiController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ObjectiveText", ObjectiveText)("ObjectiveTextInProgress", ObjectiveTextInProgress)("RewardAmount", RewardAmount);
  f("RewardImage", RewardImage)("ProgressBarImage", ProgressBarImage)("ObjectiveInProgress", ObjectiveInProgress);
  f("ObjectiveCompleted", ObjectiveCompleted)("TimerGroup", TimerGroup)("ProgressBarGroup", ProgressBarGroup);
  f("ProgressBarText", ProgressBarText)("TimerText", TimerText);
}

void SpecialEventsUiController::Init(const std::string& objectiveKey, int progress, int goal, int rewardAmount,
                                     engine::Sprite* rewardSprite, GoalType type, int highScore) {
  const bool done = progress >= goal;
  ObjectiveCompleted->SetActive(done);
  ObjectiveInProgress->SetActive(!done);
  ObjectiveText->Localize(objectiveKey, goal);
  ObjectiveTextInProgress->Localize(objectiveKey, goal);
  ProgressBarImage->SetFillAmount(done || goal == 0 ? 1 : float(progress) / float(goal));
  ProgressBarText->SetText(engine::Format("{0}/{1}", progress, goal));
  if (done) {
    RewardImage->SetSprite(rewardSprite);
    RewardAmount->Sprites.assign(1, rewardSprite);
    RewardAmount->SetText(engine::Format("+ {0} <0>", rewardAmount));
  }
  const bool isTimed = type == GoalType::RunSecondsWithoutCrashing;
  TimerGroup->SetActive(isTimed);
  TimerText->SetText(std::to_string(highScore));
  ProgressBarGroup->SetActive(!isTimed && type != GoalType::DefeatRaccoonBoss);
}

engine::DateTime DebugSpecialEventUiController::UnixTimeStampToDateTime(double milliseconds) {
  return engine::DateTime::FromUnixSeconds(milliseconds / 1000).ToLocal().Date();
}

}  // namespace game
