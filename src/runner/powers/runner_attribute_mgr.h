#pragma once
#include "data/enums.h"
#include "engine/objects/object.h"

namespace game {

// The hero's hit points and attack within a run: the player's lasting ones, and what skills and pickups add until it
// ends.
class RunnerAttributeMgr : public engine::Object {
 public:
  void Init() {}
  void ResetAtt(bool isSave);  // full health: a run begins, or goes on after a save-me, then the bonuses stay

  int InGameHp() const { return m_hp; }
  int MaxGameHp() const;
  int Attack() const;
  void RunningBeHit(int change);  // damage is negative

  // False once the bonus has reached its limit; the last one may go past it.
  bool AddTempHp(int value);
  bool AddTempATK(int value);
  bool CanAddTempHp() const;
  bool CanAddTempATK() const;
  int GetTempAddProperty(SkillType type) const;
  int GetAddHpCount(int step) const { return step ? m_tempHp / step : 0; }
  int GetAddATKCount(int step) const { return step ? m_tempAtk / step : 0; }

  int m_hp = 0, m_tempHp = 0, m_tempAtk = 0;
};

}  // namespace game
