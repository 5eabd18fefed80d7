#pragma once
#include <optional>

#include "data/backend/config_dispatcher.h"
#include "runner/core/run_receipt.h"
#include "runner/core/runner_state_data.h"

namespace game {

class RunnerController;

// The flags of the offer of another gadget; the remote configuration can switch them off.
struct GetMoreGadgetsConfig {
  bool CanShowGadget = true, CanShowPopup = true, CanShowVideo = false, CanShowTokens = true;
  int MaxShowAmountPerSession = -1;  // no limit
};

// Prepares each run by its kind: where it begins, what it may meet. Once its outcome stands, it settles all that the
// run has earned.
//
//   runner_manager.cpp         preparing a run, its begin and end, remote configuration
//   runner_manager_settle.cpp  what it brings
class RunnerManager : public engine::Object, public UpdateGridConfigListener {
 public:
  RunnerManager();
  void Init();
  void PrepareMusic();  // of the next run, to which the hero is on his way
  RunnerStateData& PrepareDataForRun(bool restart, bool isTestRun = false);
  void StartRun();
  // Credits everything, in one save: gold, tokens, missions, raccoons and their boxes, stars, levels, chests, the best
  // score. Called when a level or an event is won, and when a run ends; only a run's first call does anything. A
  // cancelled run of the special event earns nothing there.
  const RunReceipt& SettleRun(bool isCancelled);
  const RunReceipt& LastReceipt() const { return receipt_; }
  void EndRun();                          // it is settled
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
  std::optional<int> worldBeyondTown;         // a script's runs start in that one, which the town doesn't have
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
  Start FindStart(UniverseData& universe);  // by the run's kind; its stage is noted in the record
  Start StartOfSpecialEvent(UniverseData& universe);
  Start StartOfLevel(UniverseData& universe);
  Start StartOfEndless(UniverseData& universe);
  Start StartOfTest(UniverseData& universe);
  void SetWorldsForPool(const UniverseData& universe);
  void DetectionMissionOnEndRun();  // the log service hears how a level ended
  void CreditEndlessRun();
  void TrySetGetMoreGadgetsConfiguration(const engine::Json& config);
  void OnNewSession(const engine::Value&) { NumberOfGetMoreGadgetPopupsSeen = 0; }
  void OnVideoDouble(const engine::Value& result);

  RunReceipt receipt_;
  bool isSettled_ = true;   // or no run yet
  bool isDoubled_ = false;  // by a video
  game::RaccoonsConfigType RaccoonsConfigType = game::RaccoonsConfigType::Default;
};

}  // namespace game
