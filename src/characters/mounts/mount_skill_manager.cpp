/*
 * Charges a mount's skill with coins and releases it on a tap. SetSkill must come after OnEnable,
 * which drops the skill and the charge. From then on ChangeGoldAmount fills the bar until it is
 * full, and ClickMount empties it, applies the skill through the run's pickups controller and
 * shows a panel for a short time. All changes to the charge go through SetGoldAmount, which keeps
 * bar and effect in step with it.
 */
#include "characters/mounts/mount_skill_manager.h"

#include "data/config/run_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "runner/track/pickups/pick_ups_controller.h"

namespace game {

CLASS(MountSkillManager).MustBind();

namespace {
constexpr int kShieldItem = 200001;
constexpr int kHealItem = 200002;
constexpr float kPanelSeconds = 2;

// At least 1, so that the fill never divides by zero and an empty bar never counts as charged.
int CoinsToCharge() { return std::max(1, DefaultConfigMgr::Get().SkillPower); }
}  // namespace

void MountSkillManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ReleaseSkills", ReleaseSkills)("SkillDesText", SkillDesText)("SkillNameText", SkillNameText);
  f("SkillIcon", SkillIcon)("MountBtn", MountBtn)("SkillsEffect", SkillsEffect)("ProgressImg", ProgressImg);
}

void MountSkillManager::StartUp() { MountBtn->OnClick.Add(this, &MountSkillManager::ClickMount); }

void MountSkillManager::OnEnable() {
  currentSkillInfo = nullptr;
  MountBtn->Node().SetActive(false);
  // Also closes the panel, which may still be open from before the object was disabled.
  ResetSkillProgress(true);
}

void MountSkillManager::SetSkill(const SkillData& skill, PickUpsController& run) {
  // Only the address is kept, so the skill's data must outlive its use here.
  currentSkillInfo = &skill;
  pickUps_ = run;
  MountBtn->Node().SetActive(true);
}

bool MountSkillManager::IsCharged() const { return goldAmount >= CoinsToCharge(); }

void MountSkillManager::ChangeGoldAmount(int amount) {
  // Coins that come once it is charged are dropped, but the last gain may overshoot: with 50
  // needed, 45 and then 10 make 55.
  if (currentSkillInfo && !IsCharged()) SetGoldAmount(goldAmount + amount);
}

void MountSkillManager::SetGoldAmount(int amount) {
  goldAmount = amount;
  ProgressImg->SetFillAmount(float(amount) / float(CoinsToCharge()));
  SkillsEffect->SetActive(IsCharged());
}

void MountSkillManager::ClickMount() {
  if (!IsCharged()) return;
  // The charge is spent before the skill is tried, so an id that ReleaseSkill doesn't know costs
  // it too and opens no panel.
  SetGoldAmount(0);
  if (!ReleaseSkill()) return;
  const GameItemsData& item = RZItemMgr::GetItemData(currentSkillInfo->ItemId);
  SkillNameText->SetText(item.name);
  SkillDesText->SetText(item.desc);
  SkillIcon->SetSprite(RZItemMgr::GetBuffIconById(item.Id));
  ReleaseSkills->SetActive(true);
  Invoke(&MountSkillManager::CloseReleaseSkills, kPanelSeconds);
}

bool MountSkillManager::ReleaseSkill() {
  // A skill is set by now: only ChangeGoldAmount adds charge, it needs a skill to do so, and
  // OnEnable clears both.
  const SkillData& skill = *currentSkillInfo;
  switch (skill.ItemId) {
    case kHealItem:
      pickUps_->RecoverHp(skill.buff);
      return true;
    case kShieldItem:
      pickUps_->StartShield(skill.time);
      return true;
    default:
      return false;
  }
}

void MountSkillManager::CloseReleaseSkills() { ReleaseSkills->SetActive(false); }

void MountSkillManager::ResetSkillProgress(bool clean) {
  if (!clean) return;
  SetGoldAmount(0);
  CloseReleaseSkills();
}

}  // namespace game
