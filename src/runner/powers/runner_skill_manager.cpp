#include "runner/powers/runner_skill_manager.h"

#include "characters/weapons/vorod_skill_effect.h"
#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/geometry/random.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_state_data.h"
#include "runner/core/rz_game_manager.h"
#include "runner/powers/buff_ui_controller.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"

namespace game {

namespace {

constexpr int kOffered = 3;
constexpr int kVideoPrice = 3;  // a costType; the others are currencies
constexpr float kNoCountdown = -1;

bool IsCapped(const SkillData& skill) {
  const RunnerAttributeMgr& attributes = *Main::Instance().runnerAttributeMgr;
  return (skill.funType == SkillType::AddHp && !attributes.CanAddTempHp()) ||
         (skill.funType == SkillType::AddATK && !attributes.CanAddTempATK());
}

void ShowIcon(BUFFTYPE icon, float seconds) {
  if (auto* panel = BuffUIController::Instance()) panel->ShowBuffIcon(icon, seconds);
}

void PlayEffects(const std::vector<SkillType>& kinds) {
  if (kinds.empty()) return;
  if (auto* effects = VorodSkillEffect::Instance()) effects->PlaySkillEffect(kinds);
}

}  // namespace

void RunnerSkillManager::Init() {
  Dic_SkillDatas.clear();
  for (const SkillData& skill : SkillDataMgr::List()) Dic_SkillDatas[skill.diff].push_back(&skill);
}

void RunnerSkillManager::InitSkillState() {
  on_.reset();
  if (auto* panel = BuffUIController::Instance()) panel->HideSkill();
}

void RunnerSkillManager::Reset() {
  on_.reset();
  currentSkill.clear();
  Sprint = false;
  goldHundredths_ = 0;
}

// --- the offer ---

RunnerSkillManager::Skills RunnerSkillManager::GetSkillDatas(int diff, bool isInit) {
  const SkillData* sprint = isInit ? nullptr : GetCurrentSkillData(SkillType::Sprint);
  currentSkill.clear();
  if (sprint) SetCurrentBuff(*sprint);
  return WeightRandomGroup(diff);
}

RunnerSkillManager::Skills RunnerSkillManager::WeightRandomGroup(int diff) {
  currentDiff = diff;
  const auto group = Dic_SkillDatas.find(diff);
  if (group == Dic_SkillDatas.end()) return {};
  Skills candidates = group->second, drawn;
  int sum = 0;
  for (const SkillData* skill : candidates) sum += skill->weight;
  for (int i = 0; i < kOffered; ++i) {
    int rest = sum > 0 ? engine::Random::Shared().Range(0, sum) : 0;
    // A skill that can't grow any more passes the pick on to the next one.
    const auto hit = std::find_if(candidates.begin(), candidates.end(), [&](const SkillData* skill) {
      rest -= skill->weight;
      return rest < 0 && !IsCapped(*skill);
    });
    if (hit == candidates.end()) continue;
    sum -= (*hit)->weight;
    drawn.push_back(*hit);
    candidates.erase(hit);
  }
  std::stable_sort(drawn.begin(), drawn.end(), [](auto* a, auto* b) { return a->Id < b->Id; });
  return drawn;
}

bool RunnerSkillManager::CanChoose() const {
  const bool keptSprint = currentDiff != kRunStartGroup && GetCurrentSkillData(SkillType::Sprint);
  return currentSkill.size() <= (keptSprint ? 1u : 0u);
}

// --- paying ---

bool RunnerSkillManager::IsOwned(const SkillData& skill) {
  return Main::Instance().rzItemMgr->JudgeItemEnnough(skill.ItemId, 1);
}

bool RunnerSkillManager::CostsVideo(const SkillData& skill) { return skill.costType == kVideoPrice && !IsOwned(skill); }

bool RunnerSkillManager::CanAfford(const SkillData& skill) {
  return Main::Instance().rzItemMgr->JudgeCurrencyEnnough(ItemType(skill.costType), skill.costNum);
}

bool RunnerSkillManager::Pay(const SkillData& skill) {
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  if (IsOwned(skill)) return items.SubItems(skill.ItemId, 1, GameItemChangedReason::BuyItem);
  const auto currency = ItemType(skill.costType);
  if (!CanAfford(skill)) {
    CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, RZItemMgr::GetCurrencyData(currency).name + "不足", 0);
    return false;
  }
  items.SubCurrency(currency, skill.costNum, GameItemChangedReason::BuyItem);
  return true;
}

// --- what is chosen ---

void RunnerSkillManager::Choose(const SkillData& skill) {
  SetCurrentBuff(skill);
  SetSkillState(skill.funType, true);
}

void RunnerSkillManager::SetSkillState(SkillType type, bool on) {
  if (type != SkillType::Skill && size_t(type) < on_.size()) on_[size_t(type)] = on;
}

bool RunnerSkillManager::GetSkillState(SkillType type) const { return size_t(type) < on_.size() && on_[size_t(type)]; }

const SkillData* RunnerSkillManager::GetCurrentSkillData(SkillType type) const {
  for (const SkillData* skill : currentSkill)
    if (skill->funType == type) return skill;
  return nullptr;
}

int RunnerSkillManager::GetCurrentBuff(SkillType type) const {
  const SkillData* skill = GetCurrentSkillData(type);
  return skill ? skill->parma : 0;
}

int RunnerSkillManager::ScoreBonus() const {
  return GetSkillState(SkillType::Score) ? GetCurrentBuff(SkillType::Score) - 100 : 0;
}

int RunnerSkillManager::TakeGoldBonus(int gold) {
  if (!GetSkillState(SkillType::Gold)) return 0;
  goldHundredths_ += gold * GetCurrentBuff(SkillType::Gold);
  const int bonus = goldHundredths_ / 100;
  goldHundredths_ %= 100;
  return bonus;
}

void RunnerSkillManager::SelectSkill(const SkillData& skill) {
  const bool shows = Apply(skill);
  Main::Instance().RZGameMgr->m_RunnerSkill = false;
  if (shows) PlayEffects({skill.funType});
}

void RunnerSkillManager::SelectAllChosen() {
  using Type = SkillType;
  std::vector<SkillType> shown;
  for (Type type :
       {Type::AddATK, Type::AddHp, Type::Heal, Type::Score, Type::Gold, Type::Sprint, Type::Shield, Type::Storm}) {
    const SkillData* skill = GetSkillState(type) ? GetCurrentSkillData(type) : nullptr;
    if (skill && Apply(*skill)) shown.push_back(type);
  }
  PlayEffects(shown);
}

bool RunnerSkillManager::Apply(const SkillData& skill) {
  Main& root = Main::Instance();
  RunnerController& run = *root.cameraFollowPlayer->runnerController;
  const auto seconds = float(skill.time);
  switch (skill.funType) {
    case SkillType::AddATK:
      root.runnerAttributeMgr->AddTempATK(skill.parma);
      return true;
    case SkillType::AddHp:
      run.pickUpsController->AddHpMax(skill.parma);
      return true;
    case SkillType::Heal:
      run.pickUpsController->PersistRecoverHp(skill.time, skill.parma);
      ShowIcon(BUFFTYPE::HEAL, seconds);
      return true;
    case SkillType::Score:
      ShowIcon(BUFFTYPE::SKILL1, kNoCountdown);
      return true;
    case SkillType::Gold:
      ShowIcon(BUFFTYPE::SKILL3, kNoCountdown);
      return true;
    case SkillType::Sprint:
      if (currentDiff != kRunStartGroup) return false;
      run.TriggerPortal(run.runnerStateData->CurrentWorld.Get(), PortalConfigType::Default, false);
      Sprint = true;
      return false;
    case SkillType::Shield:
      run.pickUpsController->StartShield(skill.time);
      return false;
    case SkillType::Storm:
      run.ClearWithPower(seconds);
      ShowIcon(BUFFTYPE::STORM, seconds);
      return false;
    case SkillType::Skill:
      break;
  }
  return false;
}

}  // namespace game
