#pragma once
#include <string>

#include "engine/objects/object.h"
#include "runner/core/enums.h"

namespace engine {
class Value;
}

namespace game {

// The player's level, experience and lasting attributes, which runs, screens and analytics ask for. One on the root.
// Levels are frozen: the first is also the highest.
class PlayerAttributeManager : public engine::Object {
 public:
  void Init();  // with the record loaded

  int Hp() const { return m_BaseHp; }
  int Attack() const { return m_BaseAtk; }
  int StrengthLimit() const { return m_BaseStrengthLimit; }

  // The score bonus in percent: the base, and 100 for each repair in the builder. No hero has a bonus of his own.
  int ScoreAdd() const { return ScoreAddNotCharacter(); }
  int ScoreAddNotCharacter() const;
  int ScoreMultiplierAdd() const { return ScoreAdd() / 100; }
  std::string GetDisplayScorrAdd() const { return GetDisplayScorrAdd(ScoreAdd()); }
  static std::string GetDisplayScorrAdd(int percent);
  static std::string GetDisplayScorrAdd(double part);  // 0.25 is "25%"

  int GetPlayerLevel() const;
  int GetPlayerExp() const;
  int GetUpgradeNeedExp() const { return -1; }  // there is no next level
  bool IsMaxLevel() const { return true; }
  void AddExp(int amount, RunnerType run);

  void UpdatePlayerAttr(const engine::Value&);  // toasts what has changed since the last time

  // Without skills and pickups that add to it, the hero's first hit ends the run.
  int m_BaseHp = 0;
  int m_BaseAtk = 1;
  int m_BaseScoreAdd = 100;  // percent
  int m_BaseStrengthLimit = 0;

 private:
  // What the player was last told.
  int m_nowHp = 0;
  int m_nowAtk = 0;
  int m_noweScoreAdd = 0;
};

}  // namespace game
