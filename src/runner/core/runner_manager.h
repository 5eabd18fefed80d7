#pragma once
#include "data/backend/config_dispatcher.h"
#include "runner/core/runner_state_data.h"

namespace game {

class RunnerController;

// The flags of the offer of another gadget; the remote configuration can switch them off.
struct GetMoreGadgetsConfig {
  bool CanShowGadget = true, CanShowPopup = true, CanShowVideo = false, CanShowTokens = true;
  int MaxShowAmountPerSession = -1;  // no limit
};

// Prepares each run by its kind: where it begins, what it may meet. It credits afterwards what an endless run brought
// and tells level mode how a level went.
class RunnerManager : public engine::Object, public UpdateGridConfigListener {
 public:
  RunnerManager();
  void Init();
  RunnerStateData& PrepareDataForRun(bool restart, bool isTestRun = false);
  void StartRun();
  void EndRun();
  void AddRewardsOnEndRun(bool isVideo);  // again after a reward video
  int GetEndlessOutputGold() const { return runnerStateData->GoldBarsCollectedAndCredited(); }
  void DetectionLevelMissionOnEndRun();                    // what the goals of a level ask for
  bool HasGadgetAmount(GadgetType) const { return true; }  // every player may use every gadget

  // Remote configuration; a flag that it switched off stays off.
  void UpdateGridConfig(const engine::Json& grid) override;

  // Debug panels choose the universe ("art", "dev", "qa") and a world by its index; both are stored.
  UniverseData& GetActiveUniverse();
  void SetUniverseOverride(const std::string& name);
  void SetWorldOverride(int index);
  static void SetForceBossFight(bool force);  // only stored
  static bool GetForceBossFight();

  std::unique_ptr<RunnerStateData> runnerStateData;  // the same for every run
  GetMoreGadgetsConfig getMoreGadgetsConfig;
  int NumberOfGetMoreGadgetPopupsSeen = 0;  // in this session
  bool InRunner = false;

 private:
  struct Start {  // of a run
    engine::Ref<WorldData> world;
    int unlockedIndex = 0;  // portals lead to worlds up to that one
    bool alone = false;     // they lead nowhere else
  };
  Start StartOfSpecialEvent(UniverseData& universe);
  Start StartOfLevel(UniverseData& universe);
  Start StartOfEndless(UniverseData& universe);
  Start StartOfTest(UniverseData& universe);
  void SetWorldsForPool(const UniverseData& universe);
  void DetectionMissionOnEndRun();
  void TrySetGetMoreGadgetsConfiguration(const engine::Json& config);
  void OnNewSession(const engine::Value&) { NumberOfGetMoreGadgetPopupsSeen = 0; }
  void OnVideoDouble(const engine::Value& result);

  game::RaccoonsConfigType RaccoonsConfigType = game::RaccoonsConfigType::Default;
};

}  // namespace game
