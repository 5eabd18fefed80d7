/*
 * Answers for the player's attributes and toasts their changes. Level and experience live in
 * RZItemMgr as currencies and are read from there, while the score bonus is worked out at each
 * call from the base and the builder's score. Init notes the starting values as told and then
 * subscribes UpdatePlayerAttr to the attribute event, so the event bus and the builder manager
 * must exist before it runs.
 */
#include "characters/items/player_attribute_manager.h"

#include "data/items/rz_item_mgr.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "home/builder/builder_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/overlays/create_show_msg_manager.h"

namespace game {

namespace {

// Replaces the told value while reading the old one, so the same change isn't toasted twice. From
// 1 to 3 the text has "+2" and the flag is 1; from 3 to 1 it has "-2", with the minus coming from
// the number itself, and the flag is 0.
void TellChange(const char* attribute, int& told, int now, const char* unit = "") {
  const int change = now - std::exchange(told, now);
  if (change == 0) return;
  const bool isGain = change > 0;
  const std::string text = engine::Format("{0} {1}{2}{3}", attribute, isGain ? "+" : "", change, unit);
  CreateShowMsgManager::CreateByName(ShowMsgType::PlayAttrMsg, text, isGain ? 1 : 0);
}

}  // namespace

void PlayerAttributeManager::Init() {
  m_nowHp = m_BaseHp;
  m_nowAtk = m_BaseAtk;
  m_noweScoreAdd = ScoreAdd();
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_PLAYER_ATTRIBUTE_CHANGED,
                                         {this, &PlayerAttributeManager::UpdatePlayerAttr});
}

int PlayerAttributeManager::ScoreAddNotCharacter() const {
  // With a base of 100 and a builder score of 3 this is 400 percent, which ScoreMultiplierAdd
  // turns into 4.
  return m_BaseScoreAdd + Main::Instance().builderManager->GetBuilderScore() * 100;
}

// The argument's type picks the meaning: an int is already in percent, a double is a part of one.
// Passing 1 gives "1%", but 1.0 stands for the whole.
std::string PlayerAttributeManager::GetDisplayScorrAdd(int percent) { return engine::Format("{0}%", percent); }
std::string PlayerAttributeManager::GetDisplayScorrAdd(double part) { return engine::Format("{0}%", part * 100); }

int PlayerAttributeManager::GetPlayerLevel() const { return Main::Instance().rzItemMgr->GetCurrency(ItemType::Level); }
int PlayerAttributeManager::GetPlayerExp() const { return Main::Instance().rzItemMgr->GetCurrency(ItemType::Exp); }

// Runs of other kinds add nothing, yet the red dot event fires for them too.
void PlayerAttributeManager::AddExp(int amount, RunnerType run) {
  Main& root = Main::Instance();
  if (run == RunnerType::Level) root.rzItemMgr->AddCurrency(ItemType::Exp, amount, GameItemChangedReason::GameLevel);
  if (run == RunnerType::Endless) root.rzItemMgr->AddCurrency(ItemType::Exp, amount, GameItemChangedReason::Endless);
  root.eventBus->FireEvent(RedPointEvents::REDPOINT_Vorod);
}

void PlayerAttributeManager::UpdatePlayerAttr(const engine::Value&) {
  if (m_nowHp == 0 || m_nowAtk == 0) return;
  TellChange("血量", m_nowHp, m_BaseHp);
  TellChange("攻击", m_nowAtk, m_BaseAtk);
  TellChange("分数加成", m_noweScoreAdd, m_BaseScoreAdd, "%");
}

}  // namespace game
