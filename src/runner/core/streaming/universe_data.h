#pragma once
#include "runner/core/streaming/world_data.h"
#include "runner/track/enums.h"

namespace game {

struct GadgetWorldPair {
  game::GadgetType GadgetType = game::GadgetType::None;
  engine::Ref<WorldData> worldData;
  void Describe(engine::Fields&);
};

// All worlds of the game.
class UniverseData : public engine::Asset {
 public:
  void Describe(engine::Fields&) override;
  void OnLoad() override;

  engine::Ref<WorldData> MainWorld;               // stands in for those that are missing
  std::vector<engine::Ref<WorldData>> AllWorlds;  // the regular ones, in the order of their unlocking
  std::vector<GadgetWorldPair> GadgetWorlds;
  std::vector<engine::Ref<WorldData>> SideWorlds;
  engine::Ref<WorldData> FeverWorld, BossWorld;
  engine::Ref<StageData> BenchmarkStage, TutorialStage, RooftopTutorialStage, GadgetTutorialStage;

  WorldData& GetWorldByIndex(int index) const;  // the main world for an index that there isn't
  int IndexOf(const WorldData* world) const;    // among the regular ones, or -1
  std::vector<engine::Ref<WorldData>> GetUnlockedWorlds(int lastUnlockedWorldIndex) const;
  WorldData* GetWorldForGadgetType(GadgetType type) const;
  void AddGadgetWorlds(std::vector<engine::Ref<WorldData>>& worlds) const;
  bool IsStageValid(std::string_view stageName) const;  // a regular world has it
  WorldData& RandomWorld(bool roll) const;              // one of the first three by weight; without a roll the first
  int GetSideWorldIndex() const;                        // by weight; -1 without side worlds
};

}  // namespace game
