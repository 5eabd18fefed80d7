#pragma once
#include <bitset>
#include <map>
#include <vector>

#include "data/enums.h"
#include "engine/objects/object.h"

namespace game {

struct SkillData;

// The skills that an endless run offers at its start: it draws them from their table, takes their price and makes them
// act. It lives as long as the app; what was chosen lasts until the next run begins.
class RunnerSkillManager : public engine::Object {
 public:
  using Skills = std::vector<const SkillData*>;
  static constexpr int kRunStartGroup = 1;

  void Init();
  void InitSkillState();  // no skill is on
  void Reset();           // nor is any chosen

  // --- the offer ---
  // Begins a new choice and draws for it. Unless isInit, a chosen sprint stays chosen.
  Skills GetSkillDatas(int diff, bool isInit);
  Skills WeightRandomGroup(int diff);  // up to three different ones of that group, by their ids
  bool CanChoose() const;              // one skill for each offer

  // --- paying ---
  static bool IsOwned(const SkillData& skill);  // the player has its item, which pays in place of its price
  static bool CostsVideo(const SkillData& skill);
  static bool CanAfford(const SkillData& skill);
  static bool Pay(const SkillData& skill);  // with its item, else its currency; says itself when there is too little

  // --- what is chosen ---
  void Choose(const SkillData& skill);       // notes it and switches it on
  void SelectSkill(const SkillData& skill);  // makes it act
  void SelectAllChosen();
  void SetCurrentBuff(const SkillData& skill) { currentSkill.push_back(&skill); }
  void SetSkillState(SkillType type, bool on);
  bool GetSkillState(SkillType type) const;
  const SkillData* GetCurrentSkillData(SkillType type) const;  // null when none is chosen
  int GetCurrentBuff(SkillType type) const;                    // its amount; 0 when none is chosen
  int ScoreBonus() const;       // what the score skill adds to the town's: 100 for one more of the multiplier
  int TakeGoldBonus(int gold);  // what the gold skill adds to so much gold; fractions carry over to the next call

  bool Sprint = false;  // the sprint's metres count for the score

 private:
  bool Apply(const SkillData& skill);  // true when the hero has an effect that shows it

  std::map<int, Skills> Dic_SkillDatas;  // by group, in the table's order
  Skills currentSkill;
  std::bitset<9> on_;  // by type
  int currentDiff = 0;
  int goldHundredths_ = 0;
};

}  // namespace game
