#pragma once
// Tables of the run and of level mode.
#include <string>

#include "data/config/table.h"
#include "data/enums.h"

namespace game {

// Chances of special blocks. The run reads row 1 of these five tables.
struct PortalConfiguration {
  int Id = 0;
  std::vector<int> Activelevels;
  int Type = 0, Startchance = 0, BaseChance = 0, Chanceincrease = 0;
  DESCRIBE(Id, Activelevels, Type, Startchance, BaseChance, Chanceincrease)
};
struct SpecialConfiguration : PortalConfiguration {};
struct CheckpointConfiguration {
  int Id = 0;
  std::vector<int> CheckpointPositions;
  int RepeatablePosition = 0;
  DESCRIBE(Id, CheckpointPositions, RepeatablePosition)
};
struct BossConfiguration {
  int Id = 0, BaseChance = 0, ChanceIncrease = 0, StartChance = 0, BossUnlockTimes = 0;
  DESCRIBE(Id, BaseChance, ChanceIncrease, StartChance, BossUnlockTimes)
};
struct GagdetConfiguration {
  int Id = 0, BaseChance = 0, ChanceIncrease = 0, StartChance = 0;
  DESCRIBE(Id, BaseChance, ChanceIncrease, StartChance)
};

// What going on after a crash costs. Id: the runs so far in this session, in level runs plus 100; without a row no
// offer.
struct GameReliveData {
  int Id = 0;
  ItemPair reliveCost;
  DESCRIBE(Id, reliveCost)
};

struct TokenConfiguration {
  int Id = 0;
  std::string TokenId;
  std::string Model;  // a mesh below TokenMesh/
  int RewardItemId = 0, RewardNum = 0;
  DESCRIBE(Id, TokenId, Model, RewardItemId, RewardNum)
};

struct BuildStory {
  int Id = 0, UpgradeCount = 0, NextContextId = 0;
  DESCRIBE(Id, UpgradeCount, NextContextId)
};

struct character {
  int Id = 0;
  std::string name, nickName;
  int unlockWorld = 0;
  std::string FCtexture;
  double posX = 0, posY = 0;
  std::string icon;
  DESCRIBE(Id, name, nickName, unlockWorld, FCtexture, posX, posY, icon)
};

struct GameWorldData {
  int Id = 0;
  std::string worldTitle, worldDesc, worldName;
  std::vector<int> worldLevel;                // in their order of play
  std::vector<std::vector<int>> worldUnlock;  // [kind, value]
  std::vector<std::vector<int>> worldGift;    // [stars needed, gift]
  std::string worldTile;
  int Exp = 0, Bagexp = 0;
  DESCRIBE(Id, worldTitle, worldDesc, worldName, worldLevel, worldUnlock, worldGift, worldTile, Exp, Bagexp)
};

struct GameLevelData {
  int Id = 0;
  std::string levelBg, levelName, levelNameInGame;
  std::vector<std::vector<int>> levelUnlock;  // [kind, value]
  int obstacleAtk = 0;
  std::vector<int> raccoonHp, raccoonAtk;
  std::string stageName;
  std::vector<int> GoalType;  // three missions, a star each
  int chapterSpeed = 0;
  ItemPairs firstReward, levelLreward;
  bool levelBoss = false, levelJet = false;
  int JetTyep = 0;
  double bossTime = 0;
  int chapterId = 0;  // its chapter in level mode
  int worldId = 0;    // the world in which it is run
  DESCRIBE(Id, levelBg, levelName, levelNameInGame, levelUnlock, obstacleAtk, raccoonHp, raccoonAtk, stageName,
           GoalType, chapterSpeed, firstReward, levelLreward, levelBoss, levelJet, JetTyep, bossTime, chapterId,
           worldId)
};

struct GameLevelMissionData {
  int Id = 0;
  LevelMissonType taskType{};
  int taskTarget = 0;
  std::vector<int> taskRewards;
  std::string taskDesc;  // {0} is the progress
  int Exp = 0;
  DESCRIBE(Id, taskType, taskTarget, taskRewards, taskDesc, Exp)
};

struct SkillData {
  int Id = 0, ItemId = 0, type = 0;
  SkillType funType = SkillType::Skill;
  int time = 0;  // seconds
  int costType = 0, costNum = 0, parma = 0, buff = 0, weight = 0, diff = 0;
  DESCRIBE(Id, ItemId, type, funType, time, costType, costNum, parma, buff, weight, diff)
};

struct LevelDifficultData {
  int Id = 0, Speed = 0, Level = 0;
  std::vector<int> Hp, Attack;
  int Gold = 0, Exp = 0, Bagexp = 0, Blocksattack = 0;
  std::vector<int> Mountreward;  // lottery boxes for each gadget box won
  std::vector<int> Bossreward;   // lottery boxes for each boss box won
  std::vector<int> BossId;
  DESCRIBE(Id, Speed, Level, Hp, Attack, Gold, Exp, Bagexp, Blocksattack, Mountreward, Bossreward, BossId)
};

struct WeatherSystemData {
  int Id = 0, Type = 0, StartTime = 0;
  std::string EnvLight, EnvDark;  // colours as "#RRGGBB"
  double EnvFrontLightMult = 0, EnvBackLightMult = 0;
  std::string HazeColor, ShadowColor;
  double Alpha = 0, GradientTop = 0, GradientBottom = 0, FogDist = 0, FogContrast = 0, Sky = 0;
  double TilingX = 0, TilingY = 0, OffsetX = 0, OffsetY = 0;
  DESCRIBE(Id, Type, StartTime, EnvLight, EnvDark, EnvFrontLightMult, EnvBackLightMult, HazeColor, ShadowColor, Alpha,
           GradientTop, GradientBottom, FogDist, FogContrast, Sky, TilingX, TilingY, OffsetX, OffsetY)
  static constexpr const char* kGroup = "Type";
};

// The hero's idle animations in menus: of a screen's group one row is drawn by weight, its place in the group counts.
struct RoleInteract {
  int Id = 0, type = 0, weight = 0;
  std::string Note;
  DESCRIBE(Id, type, weight, Note)
  static constexpr const char* kGroup = "type";
};

// Kept for the document's sake; nothing reads these.
struct BossInformation {
  int Id = 0;
  std::string bossStage;
  DESCRIBE(Id, bossStage)
};
struct EndlessOutput {
  int Id = 0;
  std::vector<int> distance;
  int ratio = 0;
  double constant = 0;
  DESCRIBE(Id, distance, ratio, constant)
};
struct TimeChange {
  int Id = 0;
  std::vector<int> time;
  std::string url, railing_url, build_url, cloud1_url, cloud2_url;
  DESCRIBE(Id, time, url, railing_url, build_url, cloud1_url, cloud2_url)
};
struct CharacterData {
  int Id = 0, Level = 0, Exp = 0, Hp = 0, Attack = 0;
  double ScoreAdd = 0;
  int StrengthLimit = 0;
  ItemPairs Rwards;
  DESCRIBE(Id, Level, Exp, Hp, Attack, ScoreAdd, StrengthLimit, Rwards)
};
struct EnterComic {
  int Id = 0;
  std::string comicIcon;
  DESCRIBE(Id, comicIcon)
};

// How many level blocks of each type a run has unless its track says otherwise.
struct LevelBlockDefaultNumber {
  static constexpr int Base = 6, InActiveBase = 1, Test = 1, SpecialIntro = 1, SpecailNormal = 6, SpecialOutro = 1,
                       BossStart = 1, BossNormal = 2, BossCarzy = 2, BossQTE = 1, RaceStart = 1, CheckPoint = 1,
                       GadgetIntro = 1, Portal = 1, PortalOutro = 1, PortalSideWorldIntro = 1;
};

using PortalConfigurationMgr = Table<PortalConfiguration>;
using SpecialConfigurationMgr = Table<SpecialConfiguration>;
using CheckpointConfigurationMgr = Table<CheckpointConfiguration>;
using BossConfigurationMgr = Table<BossConfiguration>;
using GagdetConfigurationMgr = Table<GagdetConfiguration>;
using GameReliveDataMgr = Table<GameReliveData>;
using TokenConfigurationMgr = Table<TokenConfiguration>;
using BuildStoryMgr = Table<BuildStory>;
using characterMgr = Table<character>;
using GameWorldDataMgr = Table<GameWorldData>;
using GameLevelDataMgr = Table<GameLevelData>;
using GameLevelMissionDataMgr = Table<GameLevelMissionData>;
using SkillDataMgr = Table<SkillData>;
using LevelDifficultDataMgr = Table<LevelDifficultData>;
using WeatherSystemDataMgr = Table<WeatherSystemData>;
using RoleInteractMgr = Table<RoleInteract>;
using BossInformationMgr = Table<BossInformation>;
using EndlessOutputMgr = Table<EndlessOutput>;
using TimeChangeMgr = Table<TimeChange>;
using CharacterDataMgr = Table<CharacterData>;
using EnterComicMgr = Table<EnterComic>;

}  // namespace game
