#pragma once
#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class PickUpsController;
struct SkillData;

// The button in the run's display that charges with coins and then releases the mount's skill. No run of this edition
// gives it a skill, so it stays hidden.
class MountSkillManager : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void OnEnable() override;

  void SetSkill(const SkillData& skill, PickUpsController& run);  // shows the button
  void ChangeGoldAmount(int amount);
  void ClickMount();  // nothing until it is charged
  void ResetSkillProgress(bool clean);
  bool IsCharged() const;

 private:
  void SetGoldAmount(int amount);
  bool ReleaseSkill();  // false for a skill that no mount has
  void CloseReleaseSkills();

  engine::Ref<engine::SceneObject> ReleaseSkills;  // the panel that tells what was released
  engine::Ref<engine::Text> SkillDesText, SkillNameText;
  engine::Ref<engine::Image> SkillIcon, ProgressImg;
  engine::Ref<engine::Button> MountBtn;
  engine::Ref<engine::SceneObject> SkillsEffect;  // shown while it is charged

  engine::Ref<PickUpsController> pickUps_;
  const SkillData* currentSkillInfo = nullptr;
  int goldAmount = 0;
};

}  // namespace game
