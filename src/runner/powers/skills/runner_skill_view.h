#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Image;
class Toggle;
}  // namespace engine

namespace game {

class RunnerSkillItem;

// The offer of three skills, on the run's screen. It opens itself when an endless run starts, and he runs on meanwhile.
// After five seconds the skill that the player has switched on is taken; a crash before that closes it for nothing.
class RunnerSkillView : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FirstFrame() override;
  void OnDestroy() override;
  void OpenView(int diff);  // with skills of that group of the table
  void Close();             // nothing is taken
  void JudgeSkill();        // makes all skills act that were only marked as chosen
  void Test();              // for debugging: a strong dose of each lasting skill

 private:
  static constexpr int TIME = 50;  // ticks of a tenth of a second

  void StartTime();
  void EndTime(float);

  engine::Ref<engine::SceneObject> m_Obj;  // all that is seen of it
  engine::Ref<engine::Image> m_bar;
  std::vector<engine::Ref<RunnerSkillItem>> m_SkillItem;
  std::vector<engine::Ref<engine::Toggle>> m_SkillTog;  // one for each item
  int mTime = 0;                                        // ticks so far
};

}  // namespace game
