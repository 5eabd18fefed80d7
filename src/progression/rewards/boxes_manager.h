#pragma once
#include "engine/content/enum_names.h"
#include "engine/objects/world.h"

namespace game {

ENUM(RZBoxType, FreeBox, RaccoonBox, Premium)

// The reward boxes and their timers.
class BoxesManager : public engine::Object {
 public:
  void Init() { engine::Unbuilt("reward boxes"); }
  void ResetDefaultConfig() {}
  void FinishRaccoonBoxOpenNeedTime() { engine::Unbuilt("reward boxes"); }
  void OnLateUpdate() {}

  int RaccoonsPerBox() const { return raccoonsPerBox; }
  int GetMaxRaccoonBoxCount() const { return 4; }
  int GetBoxAmountByType(RZBoxType type) const;
  void SetRaccoonsHit(int amount) { CurRaccoonsHit = amount; }
  bool AddRaccoonBox(int amount, const std::string& getType);  // as many as there is room for; false for none
  bool IsCanShowOpenBoxRedPos() const { return GetBoxAmountByType(RZBoxType::RaccoonBox) > 0; }

  int raccoonsPerBox = 12;
  int CurRaccoonsHit = 0;  // towards the next box
};

}  // namespace game
