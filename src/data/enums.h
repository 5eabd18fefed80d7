#pragma once
// The enumerations of tables, save record and inventory.
#include "engine/content/enum_names.h"

namespace game {

// What an item is. A currency is the stack whose id equals its type; tickets are the stack of item 6.
ENUM(ItemType, Level, Token, Gold, Gems, Exp, Material, Weapon, Forehead, Protection, Necklace, Ring, Mount, Clothes,
     HeadIcon, Box, BoxExp = 17, Ticket, Sign, skin, skinchip, board, boardchip, TokenSW, TokenMM, TokenFM);

// Why an amount changed; goes into the analytics record of every change.
ENUM(GameItemChangedReason, GM = -1, None, RoleInit, NotSameDate, Endless, GameLevel, ArenaLottery, ArenaReward,
     ArenaSeason, PlayerHead, ChangedName, BuyStrength, BuyTicket, BuyItem, BuySkin, GrowMission, DailyMission, LvAward,
     DailyBox, GradeMission, GradeTutorialMission, GradeTutorialBox, UpgradeLevel, ItemConversion, FixedGift,
     SelectedGift, UnlockFashion, UnlockWeapon, StrengthenWeapon, CompositeEquip, MallShopping, Pay, SaveMe, Video,
     Sign, Shop, skinchipVideo, task, UpgradeBuilder, Box, BoxFree, BoxRaccoon, BoxPremium, BoxRaccoonQuicken,
     SpecialEvent, MainMission);

ENUM(RZRewardType, None, Coins, Gems, Token, RaccoonBox, PremiumBox, FreeBox, Skin);  // what a reward box gives

ENUM(FramIconBgType, Default = 1, Fashion, Feagments, Mounts);  // the frame around an item cell

// The phases of loading that are timed.
ENUM(LoadingTimeType, ConfigInit, LoginReqData, LoadingBar, EnterRunner);

// The fields of the save record that can be saved on their own.
ENUM(UpdateType, GameWorldInfo, GameLevelInfo, GameItemInfo, WeaponsInfo, DailyMissionInfo, GrowthMissionInfo,
     GradeMissionLvAwardInfo, GradeMissionInfo, GradeTutorialMissionInfo, FashionInfo, SkinInfo, TotleMissionRecordInfo,
     DailyMissionRecordInfo, GuideInfo, OpenFunInfo, SingleStrengthTime, SingleStrengthCount,
     SingleVorodGradeStageAwards, AcrossDayTime, PlayerNameAndIcon, ZIZShopPlayerInfo, MissionBoxState,
     firstEnterEndless, newrank, firstEnter, TotalOnlineTime, MallStatesInfo, SingleTicketCount, ShowADTicketCount,
     activityDay, SignIn, shopFreeBoxCount, enterLevelCount, enterEndlessCount, TrailInfo, enterGameCount,
     newPlayerGiftPanelShow, isPassBaseRunnerTutorial, isFirstEnterBossQteSlice);

ENUM(SkinInfoType, None, Unlocking, Wearing, Unlocked, CantUnlock);
ENUM(GuideInfoType, None, Done);
ENUM(OpenFunInfoType, None, Done);

ENUM(AssetState, Invalid, Loading, Loaded, Failed);  // of an asset or a bundle

// What is counted within a run for main missions and the special event. Stored by number.
ENUM(GoalType, None, HitRaccoons, HitBigRaccoons, HitFlyingRaccons, HitRunningRaccoons, DefeatBoss, DefeatBossWorld1,
     DefeatBossWorld3, JumpObstacles, CollectCoins, CollectCoinBoxes, RunSeconds, RunDistance, PickupSuperPowers,
     PickupSuperJumps, SlideUnderObstacles, PickupMagnets, FlyUsingKite, DoubleCoins, Token, Shield, CheckPoint, SaveMe,
     UpgradeAttractions, DefeatRaccoonBoss, RunSecondsWithoutCrashing, SwingCrane, OpenChests, BoostRaccoonBoxes,
     ConvertCoinToGem, HitGoldSwitch, CrossRope, HitScientistRaccons, PickupSnowball, DestroyObstaclesWithSnowball,
     HitBasicRaccoons)
inline constexpr size_t kGoalTypeCount = size_t(GoalType::HitBasicRaccoons) + 1;

// Columns of the tables.
ENUM(LevelMissonType, CollectionChakra = 1, KillMonster, KillEliteMonster, LimitTimeKillBoss, TotalKillBossCnt,
     LimitBeBurt, LimitHp, Default);
ENUM(SkillType, Skill, Gold, Score, Sprint, Shield, Heal, AddATK, AddHp, Storm);
ENUM(GuideMissionType, None, BtnClick, GameEnd, OpenBox, SaveMe, Build, GetMainMissionReward, BuySkin);

// The steps that lead a new player, as MainGuideData numbers them. The record keeps them as numbers.
namespace GuideStep {
enum : int {
  None,
  Comic,
  FirstRun,
  FirstRaccoon,
  WayToBoxes,
  FirstBox,
  WayToMissions,
  FirstMission,
  FirstFall,
  MissionDone,
  WayToReward,
  MissionReward,
  WayToTown,
  FirstRepair,
  RepairDone,
  EventAnnounced,
  WayToEvent,
  SkinsAnnounced,
  WayToSkins,
  FirstSkin,
  Farewell
};
}

ENUM(BranchType, Talk = 1, Btn, SysOpen, EnterComic, Tips);
ENUM(OpenFunType, Task, Fashion, VorodZIZ, VorodRank, VorodMall, Level2, Level3, Level4, Skate);

}  // namespace game
