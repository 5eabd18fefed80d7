#pragma once
// The records of the main missions: one mission's progress, a chapter's, and what is stored.
#include <optional>
#include <string>
#include <vector>

#include "data/enums.h"
#include "engine/content/describe.h"

namespace game {

ENUM(ChapterMissionType, None, Lock, Doing, Finish, Reward);  // Finish: its reward waits; Reward: that was taken

struct MainMissionInfo {
  int id = 0;
  ChapterMissionType missionType = ChapterMissionType::None;
  int curNum = 0, totalNum = 0;
  DESCRIBE(id, missionType, curNum, totalNum)

  bool IsDone() const { return missionType == ChapterMissionType::Finish || missionType == ChapterMissionType::Reward; }
};

// A chapter as the screens see it.
struct ChapterInfo {
  int id = 0;
  ChapterMissionType chapterType = ChapterMissionType::None;
  std::vector<MainMissionInfo> missionInfos;
};

// Where the story stands, as it is stored: the chapter that is played, and the two places in the story, of the mission
// that is played and of the one whose reward is claimed next. What the tables say of them is stored for older versions.
struct MainMissionGoalState {
  int ChapterId = 0, MissionId = 0;
  std::vector<GoalType> GoalTypes;     // that count for the mission
  std::optional<std::string> TokenId;  // of a token mission; stored as an empty text when there is none
  std::string WorldName, StageName;    // always empty
  bool IsFinish = false;               // only stored
  ChapterMissionType chapterType = ChapterMissionType::None;
  int SpecialEventStar = 0;  // stars that the mission asks for
  std::vector<MainMissionInfo> missionInfos;
  int CurMissionIndex = 0;        // in the chapter; past its end once the story's last mission is finished
  int CurMissionRewardIndex = 0;  // in its own chapter; past its end once the last reward is taken
  int RunnerCurMissionid = 0;     // the mission that became current last; 0 after a chapter's last claim
  int CurRewardChapterIndex = 0;
  DESCRIBE(ChapterId, MissionId, GoalTypes, TokenId, WorldName, StageName, IsFinish, chapterType, SpecialEventStar,
           missionInfos, CurMissionIndex, CurMissionRewardIndex, RunnerCurMissionid, CurRewardChapterIndex)

  const MainMissionInfo* GetMainMissionById(int id) const {
    const auto found = std::ranges::find(missionInfos, id, &MainMissionInfo::id);
    return found == missionInfos.end() ? nullptr : &*found;
  }
  MainMissionInfo* GetMainMissionById(int id) {
    return const_cast<MainMissionInfo*>(std::as_const(*this).GetMainMissionById(id));
  }
  bool HasGoalType(GoalType goal) const { return std::ranges::find(GoalTypes, goal) != GoalTypes.end(); }
  std::string ToJson() const;
};

}  // namespace game
