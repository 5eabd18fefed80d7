#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
class Text;
class UiRect;
}  // namespace engine

namespace game {

struct SkillData;

// One card of the offer: what a skill does and what it costs. The offer takes it when the time is up.
class RunnerSkillItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void Init(const SkillData& skill);
  void OnClickSelect();  // pays for the skill, or plays its video, and makes it act

  const SkillData* data = nullptr;

 private:
  void Rise(bool chosen);
  void ShowBonus();
  void SetNameText();
  void ShowPrice();
  void VideoRewardsCall();

  engine::Ref<engine::UiRect> Face;  // all that is seen of it
  engine::Ref<engine::Image> m_SkillIcon;
  engine::Ref<engine::Text> m_SkillName;
  engine::Ref<engine::SceneObject> m_Select;    // the mark of the skill that was taken
  engine::Ref<engine::SceneObject> m_Property;  // for skills that add up: attack and health
  engine::Ref<engine::Text> m_PropertyDes;
  engine::Ref<engine::SceneObject> m_Parent, m_Item;  // the row of pips, and their template
  engine::Ref<engine::SceneObject> m_Function;        // for all other skills
  engine::Ref<engine::Text> m_FunctionDes;
  engine::Ref<engine::SceneObject> m_ShowAD, m_Buy, m_Possess;  // one shows: by video, by currency, by an owned item
  engine::Ref<engine::Text> m_Price;
  engine::Ref<engine::Image> m_PriceIcon;
  std::vector<engine::Ref<engine::SceneObject>> ItemList;  // the pips
};

// A card that is paid for at once when it is tapped. It only marks its skill as chosen; RunnerSkillView::JudgeSkill
// makes the marked ones act.
class RunnerSkillViewItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;
  void OnDisable() override;
  void Init(const SkillData& skill);
  void OnClickSelect();

 private:
  enum class CostState { None, Owned, Currency, Video };
  void ShowCost(CostState state);
  void SetNameText();
  void MarkChosen();

  engine::Ref<engine::Button> m_Obj;
  engine::Ref<engine::SceneObject> m_Select;
  engine::Ref<engine::Text> m_CostText, m_HaveText, m_ValueText, m_NameText;
  engine::Ref<engine::SceneObject> m_CostState1, m_CostState2, m_CostState3;  // in the order of CostState
  engine::Ref<engine::Image> m_Icon;                                          // of the currency
  engine::Ref<engine::Image> m_SkillIcon;
  CostState mState = CostState::None;
  const SkillData* data = nullptr;
};

}  // namespace game
