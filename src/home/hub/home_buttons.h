#pragma once
// What lives on the hub's buttons.
#include "engine/objects/component.h"

namespace engine {
class ClipAnimation;
class Text;
}  // namespace engine

namespace game {

class MainMissionManager;
class SpecialEventsManager;

// The pulse with which the Go button asks for a tap. Its clip player stays switched off until then.
class HomeGoBtnAnim : public engine::Component {
 public:
  void StartUp() override;
  void FrameTick() override;
  void SetAnimPlay(bool play);  // pulses now, and once more after a pause
  void SetAnimHide();

 private:
  static constexpr float kPause = 0.8f;  // seconds
  engine::Ref<engine::ClipAnimation> anim;
  bool isStop = false;    // the pause runs
  bool nextStop = false;  // it has pulsed before: hiding switches it off
  float stopTime = kPause;
};

// The present mission, above the Go button. While the player does nothing, the two take turns to catch his eye.
class CurMainMissionTipAnim : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  void PlayGuideAnim(HomeGoBtnAnim& goButton);

  bool isDoingMainMission = false;  // else only the button pulses

 private:
  void HideTips();

  engine::Ref<engine::ClipAnimation> anim;
  engine::Ref<HomeGoBtnAnim> homeGoBtnAnim;
  bool isPlay = false, isStop = false;
  float playTime = 0, stopTime = 0;  // seconds left
};

// How many missions wait with their reward.
class HomeUIBtnMainMissionController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;
  void Init(MainMissionManager& missions);

 private:
  engine::Ref<MainMissionManager> missions_;
  engine::Ref<engine::SceneObject> SERedPos;
  engine::Ref<engine::Text> missionCount;
};

// A red dot while the event has a task to do; else the time until it has one.
class HomeUIBtnSpecialEventController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void LateTick() override;
  void Init(SpecialEventsManager& events);

 private:
  void SetHasTask(bool hasTask);

  engine::Ref<SpecialEventsManager> events_;
  engine::Ref<engine::SceneObject> SERedPos, TimeObj;
  engine::Ref<engine::Text> TimeText;
  bool isHaveCanFinishTask = false;
  int64_t shownSeconds_ = -1;
};

}  // namespace game
