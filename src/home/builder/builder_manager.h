#pragma once
#include <memory>
#include <optional>

#include "home/builder/rz_builder_logic.h"

namespace game {

class RZBuilderUpgradesConfigurationParser;
struct BuilderUpgradeConfig;
struct BuilderUpgradeData;

// What the rest of the game knows of the town: which worlds are open, which one is chosen, how much is mended and what
// the next repairs cost. It lives on the root object.
class BuilderManager : public engine::Component {
 public:
  BuilderManager();
  ~BuilderManager() override;
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void Init();  // loads the progress and the prices

  // --- worlds ---
  int CurrentWorldIndex() const { return BuilderLogic->State.CurrentWorldIndex; }    // the furthest open one
  int SelectedWorldIndex() const { return BuilderLogic->State.SelectedWorldIndex; }  // runs are played in it
  void SetSelectedWorldIndex(int worldIndex);                                        // saves
  void UnLockWorld(int worldIndex);                                                  // also selects it
  bool MustUnlockWorld() const { return BuilderLogic->State.CurrentWorldState == RZWorldState::Locked; }
  int WorldsCountMetaData() const;
  bool AllBossesDefeated() const { return true; }  // no boss guards a world in this edition

  // --- repairs ---
  const std::vector<RZBuilderState::AttractionLevels>& GetCurrentAttractionLevels() const {
    return BuilderLogic->State.CurrentAttractionLevels;
  }
  int GetBuilderUpgradeCount() const;                               // in all worlds
  int GetBuilderScore() const { return GetBuilderUpgradeCount(); }  // each point adds 1 to the score multiplier
  const BuilderUpgradeConfig& builderUpgradeConfig() const;         // the prices in force
  // The price of an attraction's next repair; null when it is whole, or has no price.
  const BuilderUpgradeData* NextUpgrade(int worldIndex, int attractionIndex) const;
  bool CanPay(const BuilderUpgradeData& price) const;
  // False when it can't be paid, or there is none. The caller saves, with the mission that counts repairs.
  bool BuyUpgrade(int worldIndex, int attractionIndex);
  // A video is asked for to pay for that repair. As long as it is awaited nobody can pay for it with gold.
  void AwaitVideo(int worldIndex, int attractionIndex);
  bool IsVideoAwaited(int worldIndex, int attractionIndex) const;
  struct Attraction {
    int world = -1;
    int index = -1;
  };
  // The video was watched. It pays for that attraction's repair, or when it is whole by now for the next one in that
  // world or after it. Returns which one was mended; nothing when the town is whole. The caller saves, as for
  // BuyUpgrade.
  std::optional<Attraction> PayByVideo(int worldIndex, int attractionIndex);
  bool CheckIsHaveBuilderRedPos() const;  // a repair of the current world can be paid now
  bool CheckIsCanShowVideo() const;
  int AttractionWithVideo(int worldIndex) const;  // the one whose repair a video may pay now, or -1

  void OnCurvatureUpdate();  // bends the ground as hub and builder want it

  engine::Ref<RZBuilderData> Data;
  engine::Ref<RZBuilderLogic> BuilderLogic;
  // The first world has become whole, and the hub still has to teach how worlds are changed.
  bool isFirstWorldUnlock = false;
  void EndWorldCelebration(int worldIndex);  // saves, and that lesson with it
  void EndWorldLesson();                     // saves

 private:
  Attraction withVideo_;  // the last for which a video was asked
  std::unique_ptr<RZBuilderUpgradesConfigurationParser> BuilderUpgradesConfigurationParser;
  float CurvatureDistance = 1;
  engine::Vec3 CurvatureFactor{0};
  float BuilderCurvatureXStrength = 1, BuilderCurvatureZStrength = 1;
};

BuilderManager& Builder();

}  // namespace game
