#include "runner/powers/runner_attribute_mgr.h"

#include <algorithm>

#include "characters/items/player_attribute_manager.h"
#include "shell/main.h"

namespace game {

namespace {
constexpr int kMostHp = 20, kMostAttack = 5;  // a run's bonuses stop there
}

int RunnerAttributeMgr::MaxGameHp() const { return Main::Instance().playerAttributeManager->m_BaseHp + m_tempHp; }
int RunnerAttributeMgr::Attack() const { return Main::Instance().playerAttributeManager->m_BaseAtk + m_tempAtk; }
void RunnerAttributeMgr::RunningBeHit(int change) { m_hp = std::max(0, m_hp + change); }

bool RunnerAttributeMgr::CanAddTempHp() const { return m_tempHp < kMostHp; }
bool RunnerAttributeMgr::CanAddTempATK() const { return m_tempAtk < kMostAttack; }

bool RunnerAttributeMgr::AddTempHp(int value) {
  if (!CanAddTempHp()) return false;
  m_tempHp += value;
  return true;
}

bool RunnerAttributeMgr::AddTempATK(int value) {
  if (!CanAddTempATK()) return false;
  m_tempAtk += value;
  return true;
}

int RunnerAttributeMgr::GetTempAddProperty(SkillType type) const {
  return type == SkillType::AddHp ? m_tempHp : type == SkillType::AddATK ? m_tempAtk : 0;
}

void RunnerAttributeMgr::ResetAtt(bool isSave) {
  if (!isSave) m_tempHp = m_tempAtk = 0;
  m_hp = MaxGameHp();
}

}  // namespace game
