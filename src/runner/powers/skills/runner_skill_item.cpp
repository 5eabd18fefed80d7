#include "runner/powers/skills/runner_skill_item.h"

#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "publisher/reward_video.h"
#include "runner/core/rz_game_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "runner/powers/runner_skill_manager.h"
#include "shell/images/palette.h"
#include "shell/main.h"

namespace game {

using engine::Format;

CLASS(RunnerSkillItem).MustBind();
CLASS(RunnerSkillViewItem).MustBind();

namespace {

constexpr size_t kPips = 5;
constexpr float kRise = 12;

RunnerSkillManager& Skills() { return *Main::Instance().runnerSkillManager; }

engine::Sprite* CurrencyIcon(const SkillData& skill) {
  return RZItemMgr::GetItemIconById(RZItemMgr::GetCurrencyData(ItemType(skill.costType)).Id);
}

}  // namespace

// --- a card of the offer ---

void RunnerSkillItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_SkillIcon", m_SkillIcon)("m_SkillName", m_SkillName)("m_Select", m_Select)("m_Property", m_Property);
  f("m_PropertyDes", m_PropertyDes)("m_Parent", m_Parent)("m_Item", m_Item)("m_Function", m_Function);
  f("m_FunctionDes", m_FunctionDes)("m_ShowAD", m_ShowAD)("m_Buy", m_Buy)("m_Possess", m_Possess);
  f("m_Price", m_Price)("m_PriceIcon", m_PriceIcon)("Face", Face);
}

void RunnerSkillItem::StartUp() { Get<engine::Toggle>()->OnValueChanged.Add(this, &RunnerSkillItem::Rise); }
void RunnerSkillItem::Rise(bool chosen) { Face->SetAnchoredPosition({0, chosen ? kRise : 0}); }

void RunnerSkillItem::Init(const SkillData& skill) {
  data = &skill;
  m_Select->SetActive(false);
  m_SkillIcon->SetSprite(RZItemMgr::GetBuffIconById(skill.ItemId));
  m_SkillName->SetText(RZItemMgr::GetItemData(skill.ItemId).name);
  const bool addsUp = skill.funType == SkillType::AddATK || skill.funType == SkillType::AddHp;
  m_Property->SetActive(addsUp);
  m_Parent->SetActive(addsUp);
  m_Function->SetActive(!addsUp);
  if (addsUp)
    ShowBonus();
  else
    SetNameText();
  ShowPrice();
}

void RunnerSkillItem::ShowBonus() {
  // What he will have with it.
  const int bonus = Main::Instance().runnerAttributeMgr->GetTempAddProperty(data->funType) + data->parma;
  const char* name = data->funType == SkillType::AddATK ? "攻击累计增加" : "血量累计增加";
  m_PropertyDes->SetText(Format("{0}<color=#00FF1E>+{1}</color>", name, bonus));
  while (ItemList.size() < kPips) ItemList.emplace_back(&engine::Instantiate(*m_Item, m_Parent.Get()))->SetActive(true);
  const int used = data->parma ? bonus / data->parma : 0;
  for (size_t i = 0; i < kPips; ++i) ItemList[i]->Find("use")->SetActive(int(i) < used);
}

void RunnerSkillItem::SetNameText() {
  std::string text = RZItemMgr::GetItemData(data->ItemId).desc;
  switch (data->funType) {
    case SkillType::Gold:
      text += Format("\n<color=#00FF1E>+{0}%</color>", data->parma);
      break;
    case SkillType::Score:
      text += Format("\n<color=#00FF1E>+{0}%</color>", data->parma - 100);
      break;
    case SkillType::Sprint:
      text += "\n<color=#00FF1E>难度1</color>";
      break;
    case SkillType::Shield:
      text += Format("\n<color=#00FF1E>{0}秒</color>", data->time);
      break;
    case SkillType::Heal:
      text += Format("\n持续<color=#00FF1E>{0}秒</color>", data->time);
      break;
    default:
      break;
  }
  m_FunctionDes->SetText(text);
}

void RunnerSkillItem::ShowPrice() {
  const bool owned = RunnerSkillManager::IsOwned(*data), video = RunnerSkillManager::CostsVideo(*data);
  m_Possess->SetActive(owned);
  m_ShowAD->SetActive(video);
  m_Buy->SetActive(!owned && !video);
  if (owned || video) return;
  m_Price->SetText(std::to_string(data->costNum));
  m_Price->SetColor(PriceColor(RunnerSkillManager::CanAfford(*data)));
  m_PriceIcon->SetSprite(CurrencyIcon(*data));
}

void RunnerSkillItem::OnClickSelect() {
  if (!Skills().CanChoose()) return;
  if (!RunnerSkillManager::CostsVideo(*data)) {
    if (RunnerSkillManager::Pay(*data)) VideoRewardsCall();
    return;
  }
  Main::Instance().RZGameMgr->m_RunnerSkill = true;  // the app leaves the screen for the video: that is no pause
  RewardVideo::PlayWithTimeStopped(
      ADPositon::runnerSkill, *this,
      [this] {
        if (Skills().CanChoose()) VideoRewardsCall();  // it may have come late, after another one was chosen
      },
      [] { Main::Instance().RZGameMgr->m_RunnerSkill = false; });
}

// The skill is paid for, in whichever way.
void RunnerSkillItem::VideoRewardsCall() {
  m_Select->SetActive(true);
  Skills().Choose(*data);
  Skills().SelectSkill(*data);
}

// --- a card to tap ---

void RunnerSkillViewItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("m_Obj", m_Obj)("m_Select", m_Select)("m_CostText", m_CostText)("m_HaveText", m_HaveText);
  f("m_ValueText", m_ValueText)("m_NameText", m_NameText)("m_Icon", m_Icon)("m_SkillIcon", m_SkillIcon);
  f("m_CostState1", m_CostState1)("m_CostState2", m_CostState2)("m_CostState3", m_CostState3);
}

void RunnerSkillViewItem::OnEnable() {
  if (data) Skills().SetSkillState(data->funType, false);
  m_Obj->OnClick.Add(this, &RunnerSkillViewItem::OnClickSelect);
}

void RunnerSkillViewItem::OnDisable() { m_Obj->OnClick.Remove(this, &RunnerSkillViewItem::OnClickSelect); }

void RunnerSkillViewItem::Init(const SkillData& skill) {
  data = &skill;
  m_Select->SetActive(false);
  m_NameText->SetText(RZItemMgr::GetItemData(skill.ItemId).name);
  m_SkillIcon->SetSprite(RZItemMgr::GetBuffIconById(skill.ItemId));
  SetNameText();
  const auto currency = ItemType(skill.costType);
  if (RunnerSkillManager::IsOwned(skill))
    ShowCost(CostState::Owned);
  else if (currency == ItemType::Token || currency == ItemType::Gold)
    ShowCost(CostState::Currency);
  else
    ShowCost(RunnerSkillManager::CostsVideo(skill) ? CostState::Video : CostState::None);
}

void RunnerSkillViewItem::ShowCost(CostState state) {
  mState = state;
  m_CostState1->SetActive(state == CostState::Owned);
  m_CostState2->SetActive(state == CostState::Currency);
  m_CostState3->SetActive(state == CostState::Video);
  m_HaveText->SetText(std::to_string(Main::Instance().rzItemMgr->GetItemInfo(data->ItemId).Count));
  if (state != CostState::Currency) return;
  m_Icon->SetSprite(CurrencyIcon(*data));
  m_CostText->SetText(std::to_string(data->costNum));
}

void RunnerSkillViewItem::SetNameText() {
  auto show = [&](const char* form, int value) { m_ValueText->SetText(Format(form, value)); };
  switch (data->funType) {
    case SkillType::Gold:
      return show("<color=#FFD461>+{0}%</color>", data->parma);
    case SkillType::Score:
      return show("<color=#00FF1E>+{0}%</color>", data->parma - 100);
    case SkillType::Sprint:
      return show("<color=#32D5FE>{0}米</color>", data->parma);
    case SkillType::Heal:
      return show("<color=#32D5FE>{0}</color>", data->parma);
    case SkillType::AddATK:
    case SkillType::AddHp:
      return show("<color=#FFD461>+{0}</color>", data->parma);
    case SkillType::Shield:
    case SkillType::Storm:
      return show("<color=#32D5FE>{0}秒</color>", data->time);
    case SkillType::Skill:
      return;
  }
}

void RunnerSkillViewItem::OnClickSelect() {
  if (mState == CostState::None || m_Select->ActiveSelf()) return;  // a second tap would pay again for nothing
  if (mState == CostState::Video)
    RewardVideo::PlayWithTimeStopped(ADPositon::runnerSkill, *this, [this] { MarkChosen(); });
  else if (RunnerSkillManager::Pay(*data))
    MarkChosen();
}

void RunnerSkillViewItem::MarkChosen() {
  ShowCost(CostState::Owned);
  m_Select->SetActive(true);
  Skills().Choose(*data);
}

}  // namespace game
