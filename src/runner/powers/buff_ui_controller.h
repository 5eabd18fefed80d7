#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
}

namespace game {

ENUM(BUFFTYPE, DOUBLE_BUFF, SHIELD_BUFF, MAGNET_BUFF, SKILL1, SKILL2, SKILL3, ALL, HEAL, STORM)

// The icons in the run's display that count down what helps the hero, and those of the skills chosen for the run. They
// only show: who starts a boost starts its icon, too.
class BuffUIController : public engine::Component {
 public:
  static BuffUIController* Instance();  // null without a run's display

  void Describe(engine::Fields&) override;
  void StartUp() override;
  void FrameTick() override;

  void ShowBuffIcon(BUFFTYPE type, float time);  // seconds; 0 clears it; -1 shows a skill
  void PauseSingleSkill(BUFFTYPE type) { SetCounting(type, false); }
  void RestartSingleSkill(BUFFTYPE type) { SetCounting(type, true); }  // only what was paused goes on
  bool IsCounting(BUFFTYPE type) { return Find(type)->start; }

  void Pause() { isPause = true; }  // all of them stand still
  void ReStart() { isPause = false; }
  void HideSkill();
  void HideBuff();

 private:
  struct Countdown {
    engine::Ref<engine::Image> buff;       // the ring, which empties
    engine::Ref<engine::SceneObject> Tra;  // the whole icon
    float CD = 0;                          // the boost's whole duration, in seconds
    float tpT = 0;                         // seconds left
    bool start = false;
    bool isPaused = false;
  };
  Countdown* Find(BUFFTYPE type);  // null for skills
  void SetCounting(BUFFTYPE type, bool counting);
  static void Clear(Countdown& icon);

  Countdown magnet, shield, doubleCoins, heal, storm;
  engine::Ref<engine::SceneObject> skill1_Tra, skill2_Tra, skill3_Tra;
  bool isPause = false;
};

}  // namespace game
