#pragma once
// Tables of missions, guide, dialogs and the special event. Members that end in Link or L10 are keys of texts.
#include <string>
#include <string_view>
#include <vector>

#include "data/config/table.h"
#include "data/enums.h"

namespace game {

struct MainMission {
  int Id = 0;
  std::string detail;  // key of the mission's text
  std::string name, description, descriptionText, icon;
  std::string condition;            // under which something counts in a run; without one all does
  std::vector<std::string> target;  // the goal's name; for "Token" the token's id follows
  std::vector<int> config;          // the amount, or [something else, the amount]; "SpecialEvent" begins with its stars
  int ThxDialog = 0, item = 0, num = 0, NxtDialog = 0;
  DESCRIBE(Id, detail, name, description, descriptionText, icon, condition, target, config, ThxDialog, item, num,
           NxtDialog)
};

// What counts for a mission's target in a run; nothing for an unknown one, and for the special event's stars.
std::vector<GoalType> GoalTypesOf(std::string_view target);

struct MissionChapter {
  int Id = 0;
  std::string name, nameLink;
  std::vector<std::string> colorGroup;
  std::string rewardLink;
  std::vector<std::string> rewardExplainLink;
  std::string chapterIcon;
  std::vector<std::string> rewardIcon;
  std::vector<int> missionGroup;  // in their order of play
  std::string condition;
  int config = 0;
  std::vector<std::string> rewardType;    // "Item" gives rewardNum, "World" opens the world named in rewardConfig
  std::vector<std::string> rewardConfig;  // "World3"
  ItemPairs rewardNum;
  DESCRIBE(Id, name, nameLink, colorGroup, rewardLink, rewardExplainLink, chapterIcon, rewardIcon, missionGroup,
           condition, config, rewardType, rewardConfig, rewardNum)
};

// Runner features that wait for missions, world by world. Without a row the feature is open.
struct MainMissionUnlock {
  int Id = 0;
  std::string WorldName;
  std::vector<int> missionGroup;
  std::string UnlockType;
  DESCRIBE(Id, WorldName, missionGroup, UnlockType)
};

struct Dialog {
  int Id = 0;
  std::string detail, detailLink, name, nameLink, icon, bigIcon;
  int next = 0;      // 0 ends the dialog
  std::string side;  // where the speaker stands, "L" or "R"
  DESCRIBE(Id, detail, detailLink, name, nameLink, icon, bigIcon, next, side)
};

struct MainGuideData {
  int Id = 0;
  std::vector<int> Branch;
  int Trigger = 0;  // 2: a screen opened; 4: the guide's own check
  std::vector<int> NeedReplay;
  int FinishMission = 0;
  GuideMissionType MissionType = GuideMissionType::None;
  int MissionTrigger = 0, MissionFinishId = 0, CanTriggerStep = 0, SkipStep = 0, EndBranch = 0, runTimes = 0,
      runTimesType = 0;
  std::vector<int> OpenPanel;
  DESCRIBE(Id, Branch, Trigger, NeedReplay, FinishMission, MissionType, MissionTrigger, MissionFinishId, CanTriggerStep,
           SkipStep, EndBranch, runTimes, runTimesType, OpenPanel)
};

struct BranchGuideData {
  int Id = 0;
  BranchType Type{};
  std::string Btn;  // path of the button it points at
  int DelaySeconds = 0, DialogId = 0;
  std::vector<std::string> ComicIcons;
  int UnlockSys = 0, finger = 0, finger_dir = 0, Force = 0, effect = 0;
  std::vector<int> FingerOffset, MaskPos, MaskSize;
  DESCRIBE(Id, Type, Btn, DelaySeconds, DialogId, ComicIcons, UnlockSys, finger, finger_dir, Force, effect,
           FingerOffset, MaskPos, MaskSize)
};

struct FunOpenData {
  int Id = 0;
  OpenFunType Function = OpenFunType::Task;
  int Condition = 0;  // 1: at Level; 2: after RunTimes endless runs
  int Level = 0, RunTimes = 0, LockState = 0;
  std::string Img, MoveIcon, desc;
  DESCRIBE(Id, Function, Condition, Level, RunTimes, LockState, Img, MoveIcon, desc)
};

struct SpecialEventMission {
  int Id = 0;
  bool IsActivity = false;
  std::string Title, TitleL10, Type, PostCondition, PostConditionValue, Icon, Desc, DescL10;
  std::vector<int> Rewards, StarTarget;
  std::string WorldName, StateName;  // where its run starts
  bool Endless = false;
  int Level = 0;
  std::string SaveMeDesc;
  int Exp = 0;
  DESCRIBE(Id, IsActivity, Title, TitleL10, Type, PostCondition, PostConditionValue, Icon, Desc, DescL10, Rewards,
           StarTarget, WorldName, StateName, Endless, Level, SaveMeDesc, Exp)
};

struct SpecialEventMian {
  int Id = 0;
  std::string MissionId;
  int RefreshTime = 0;  // minutes
  int ExtraCD = 0;
  std::string RefreshMode;  // "distance" or "point"
  bool IsAutoRefresh = false, IsCanRefresh = false, IsActivity = false, ActivityIsLood = false;
  std::string BeginTime, EndTime;
  DESCRIBE(Id, MissionId, RefreshTime, ExtraCD, RefreshMode, IsAutoRefresh, IsCanRefresh, IsActivity, ActivityIsLood,
           BeginTime, EndTime)
};

struct SpecialEventRefresh {
  int Id = 0;
  std::string Refresh;       // "free", "video", or any other text for a price
  std::string CurrencyType;  // "coin", "token" or "gems"
  int CurrencyNum = 0;
  DESCRIBE(Id, Refresh, CurrencyType, CurrencyNum)
};

struct SpecialEventReward {
  int Id = 0, RewardId = 0, RewardNum = 0;
  int InitProb = 0;     // its weight after a reset
  int AddProb = 0;      // added to the weight at each refresh
  bool IsInit = false;  // drawing it resets all weights
  int Priority = 0;
  DESCRIBE(Id, RewardId, RewardNum, InitProb, AddProb, IsInit, Priority)
};

// Kept for the document's sake; nothing reads these.
struct MissionTypeData {
  int Id = 0;
  std::string Des;
  bool IsCollect = false;
  DESCRIBE(Id, Des, IsCollect)
};
struct DailyMissionData {
  int Id = 0, Type = 0, Target = 0;
  ItemPairs Rewards;
  bool IsTotal = false, IsOpen = false;
  std::string Icon, Tile, Desc;
  int Exp = 0;
  DESCRIBE(Id, Type, Target, Rewards, IsTotal, IsOpen, Icon, Tile, Desc, Exp)
};
struct DailyRewardsData {
  int Id = 0, Target = 0;
  ItemPairs Rewards;
  DESCRIBE(Id, Target, Rewards)
};
struct GrowMissionData {
  int Id = 0, Type = 0, Target = 0;
  ItemPairs Rewards;
  bool IsTotal = false;
  std::string Desc;
  int Exp = 0;
  DESCRIBE(Id, Type, Target, Rewards, IsTotal, Desc, Exp)
  static constexpr const char* kGroup = "Type";
};

using MainMissionMgr = Table<MainMission>;
using MissionChapterMgr = Table<MissionChapter>;
using MainMissionUnlockMgr = Table<MainMissionUnlock>;
using DialogMgr = Table<Dialog>;
using MainGuideDataMgr = Table<MainGuideData>;
using BranchGuideDataMgr = Table<BranchGuideData>;
using FunOpenDataMgr = Table<FunOpenData>;
using SpecialEventMissionMgr = Table<SpecialEventMission>;
using SpecialEventMianMgr = Table<SpecialEventMian>;
using SpecialEventRefreshMgr = Table<SpecialEventRefresh>;
using SpecialEventRewardMgr = Table<SpecialEventReward>;
using MissionTypeDataMgr = Table<MissionTypeData>;
using DailyMissionDataMgr = Table<DailyMissionData>;
using DailyRewardsDataMgr = Table<DailyRewardsData>;
using GrowMissionDataMgr = Table<GrowMissionData>;

}  // namespace game
