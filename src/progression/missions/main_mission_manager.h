#pragma once
// The story: chapters of missions. One mission is current; it counts progress from runs, the builder or the special
// event, and when it is finished the next one follows at once. Rewards are claimed apart from that, one at a time and
// in order, on the mission screen. A chapter's own reward is paid as soon as its last mission is finished.
#include "data/config/mission_tables.h"
#include "engine/objects/world.h"
#include "progression/missions/main_mission_goal_state.h"

namespace game {

class MainMissionManager : public engine::Component {
 public:
  static constexpr const char* MainMissionData = "MainMissionData";  // the stored key

  void Init();                      // with the record loaded
  void RefreshCurChapterMission();  // takes up what is stored
  void RefreshCurChapterLock();
  void SaveToPrefs();  // together with the player's record

  // --- the tables ---
  const MainMission* GetMainMissionConfigById(int id) const { return MainMissionMgr::Find(id); }
  static std::vector<GoalType> GetGoalTypesByString(std::string_view target) { return GoalTypesOf(target); }
  static int GetReviewDialog(int missionId);  // the talk that led to it; 0 for none
  static bool IsLastMissionFinish(int missionId);
  static bool CheckNewChapterUnlock(int missionId);  // it is a chapter's last, and another chapter follows

  // --- how far the player is ---
  int CurChapterId() const { return mainMissionGoalsState.ChapterId; }
  int CurMissionId() const { return mainMissionGoalsState.MissionId; }
  bool IsRunnerMainMissionEnabled() const;  // runs count for the current mission
  bool IsFirstMissionComplete() const;      // the story's first is finished and unclaimed, the second not finished
  int IsHaveReward() const;                 // how many missions wait with theirs
  ChapterMissionType CheckMissionState(int missionId) const;           // as the guide sees it
  std::optional<MainMissionInfo> GetMissionInfo(int missionId) const;  // nothing when no chapter has it
  ChapterInfo GetChapterInfo(size_t chapterIndex) const;

  // --- progress ---
  void OpenToken();                  // before an endless run: the mission's tokens are to lie on the track
  int GetFillAmount(int missionId);  // made in this run; brings curRunerAmount up to date
  bool CheckCurrentMissionIsFinish();
  // Stores what the run has counted since the last call. When that finishes the mission, the next one follows, and a
  // chapter's last one pays the chapter's reward.
  void SaveRunnerProgress();
  void SetRunnerOutsideProgress(GoalType goal, int total);  // the builder's score
  void UpdateSpecialEventStar(int stars);

  // --- rewards ---
  // Pays the finished mission at the reward cursor and moves that on; null when none waits.
  const MainMission* ClaimReward();
  static const ItemPairs* GiftOf(const MainMission& mission);  // what its box holds; null when it pays no such box
  void GrantChapterReward(const MissionChapter& chapter);
  void WearChapterSkins();  // those won since the last call; not while the hero runs

  // --- short cuts for trying things out; they pay nothing ---
  void DebugSaveRunnerProgress();  // finishes the current mission
  void UnlockChapterMission();
  void SkipMissions(int count);  // the story's first ones are finished and claimed, the others untouched
  void TestEnd();                // the first chapter waits for its last claim
  void UpdateCurGoalStateFake(MainMissionGoalState state);  // as if this run had just reached its target

  engine::Event<GoalType, int> OnGoalUpdated;  // with the run's new total
  MainMissionGoalState mainMissionGoalsState;  // where the story stands, as it is stored
  int curRunerAmount = 0;                      // the current mission's stored progress with that of this run
  bool curRunnerIsFinish = false;  // it has reached its target: the run pauses and revives as without a mission

 private:
  void LoadFromPrefs();
  void InitFirstMission();
  void OnTablesLoaded(const engine::Value&) { RefreshCurChapterMission(); }
  void GoOnInNewTables(const MainMissionGoalState& stored);
  void PayNewlyFinishedChapters(const MainMissionGoalState& stored, int finished);
  void SetPlace(int finished, int claimed);
  MainMissionInfo* OpenMission();
  void StopCounting();
  void FinishMission();
  void UpgradeAttractions(int score);

  std::vector<int> skinsToWear_;
};

// A mission's text with what stands between its bars in the highlight's colour: "Hit |10| raccoons".
std::string HighlightMissionText(std::string_view text);

MainMissionManager& Missions();

}  // namespace game
