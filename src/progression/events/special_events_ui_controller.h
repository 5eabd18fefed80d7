#pragma once
#include <string>

#include "data/enums.h"
#include "engine/objects/component.h"
#include "engine/platform/date_time.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

namespace game {

class Localizer;
class RichText;

// One objective of a special event: how far it has come, and its reward once it is done.
class SpecialEventsUiController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(const std::string& objectiveKey, int progress, int goal, int rewardAmount, engine::Sprite* rewardSprite,
            GoalType type, int highScore);

 private:
  engine::Ref<Localizer> ObjectiveText, ObjectiveTextInProgress;
  engine::Ref<RichText> RewardAmount;
  engine::Ref<engine::Image> RewardImage, ProgressBarImage;
  engine::Ref<engine::SceneObject> ObjectiveInProgress, ObjectiveCompleted, TimerGroup, ProgressBarGroup;
  engine::Ref<engine::Text> ProgressBarText, TimerText;
};

// For a debug page about a special event. Unused in this edition.
class DebugSpecialEventUiController : public engine::Component {
 public:
  static engine::DateTime UnixTimeStampToDateTime(double milliseconds);  // the midnight that begins the local day
};

}  // namespace game
