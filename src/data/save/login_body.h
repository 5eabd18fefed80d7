#pragma once
// The player's whole record. One is live at a time, held by NetMgr; features read and change it there. Stored as JSON
// with these members in this order, so names and order stay. Lists are deques: they grow while managers keep
// references.
#include <cstdint>
#include <deque>
#include <optional>
#include <string>

#include "data/enums.h"
#include "engine/content/describe.h"

namespace game {

struct ItemInfo {  // one stack of an item or a currency
  int Id = 0, Count = 0;
  DESCRIBE(Id, Count)
};
struct WeaponInfo {
  int Id = 0, Level = 0;
  bool IsNew = false, IsWearing = false;
  DESCRIBE(Id, Level, IsNew, IsWearing)
};
struct SkinInfo {
  int id = 0;
  SkinInfoType lockType = SkinInfoType::None;
  DESCRIBE(id, lockType)
};
struct TrailInfo {  // trying a weapon for a while
  int trailId = 0, trailTime = 0;
  bool IsTrail = false, canTrail = false;
  int trailCount = 0, weaponId = 0;
  DESCRIBE(trailId, trailTime, IsTrail, canTrail, trailCount, weaponId)
};
struct OpenFunInfo {
  int Id = 0;
  OpenFunInfoType State = OpenFunInfoType::None;
  DESCRIBE(Id, State)
};
struct GuideInfo {
  int Id = 0;
  GuideInfoType State = GuideInfoType::None;
  int curStep = 0;
  DESCRIBE(Id, State, curStep)
};
struct PlayerInfo {   // the profile
  int ChangeNum = 0;  // name changes so far
  std::optional<std::string> HeadId, NameStr;
  int VorodStage = 0;
  DESCRIBE(ChangeNum, HeadId, NameStr, VorodStage)
};
struct ZIZShopPlayerInfo {  // the arena's shop
  int lotteryNum = 0;
  int rewardState = 0;  // a bit for each reward that was taken
  DESCRIBE(lotteryNum, rewardState)
};
struct GameWorldInfo {
  int Id = 0;
  bool IsLocked = false;
  int16_t boxReciveState = 0;
  DESCRIBE(Id, IsLocked, boxReciveState)
};
struct GameLevelInfo {
  int Id = 0, WorldId = 0;
  bool IsFirst = false, IsLocked = false;
  int16_t missionState = 0;
  DESCRIBE(Id, WorldId, IsFirst, IsLocked, missionState)
};

struct LoginBody {
  int roleId = 0;
  int64_t createTime = 0;   // Unix ms
  bool bIsRegister = true;  // the first things are still to be given
  int64_t serverTime = 0;   // Unix ms at the last load, in whole seconds
  int acrossDayTime = 0;    // Unix seconds of the last change of day
  int strengthLastTime = 0, strengthBoughtCount = 0, ticketBoughtCount = 0, ticketShowADCount = 0;
  int vorodGradeStageAwards = 0, MissionBoxState = 0;
  bool isSignUpArena = false, NewPlayerInfoPanalShow = false, IsShowNewPlayerGiftThisTime = false,
       isLastTutorialStep = false;
  int firstEnter = 0, firstEnterEndless = 0;
  int totalOnlineTime = 0;  // seconds played in all
  int newrank = 0;
  int activityDay = 0;  // days on which the game was used
  int shopFreeBoxCount = 0, enterLevelCount = 0, enterEndlessCount = 0, trailCount = 0, trailTime = 0,
      enterGameCount = 0;
  int isPassBaseRunnerTutorial = 0, isFirstEnterBossQteSlice = 0;
  int nomalEndlessCount = 0, guideEndlessCount = 0, doingGuideStep = 0, finishGuideStep = 0;
  std::deque<int> GuideMissionInfos, GuidefinishMissionType;
  std::deque<bool> UnlockSysInfo;  // the home screen's buttons
  bool isFirstEnd = false;
  int isFirstBuySkin = 0;
  bool isFirstOpenBox = false;
  int isFirstSpecalEvent = 0, isFirstUpgradeAttractions = 0;
  std::optional<PlayerInfo> playerInfo;
  std::optional<ZIZShopPlayerInfo> zizShopPlayerInfo;
  std::optional<TrailInfo> trailInfo;
  std::deque<GameWorldInfo> gameWorldInfo;
  std::deque<GameLevelInfo> gameLevelInfo;
  std::deque<ItemInfo> GameItemInfo;  // every item and currency
  std::deque<WeaponInfo> WeaponsInfo;
  std::deque<SkinInfo> skinInfo;
  std::deque<GuideInfo> guideInfo;
  std::deque<OpenFunInfo> openFunInfo;

  void Describe(engine::Fields& f);
};

}  // namespace game
