#pragma once
// Tables of what a player can own: items, gear, skins and grades.
#include <string>

#include "data/config/table.h"
#include "data/enums.h"

namespace game {

inline constexpr int kTicketItem = 6;  // the one currency whose id isn't its type

struct GameItemsData {
  int Id = 0;
  std::string name;
  ItemType type = ItemType::Level;
  int quality = 0, priority = 0;
  std::string icon, iconLarge;
  std::string iconBoxesReward;  // empty: the large icon
  std::string model;            // of clothes: the character that is worn
  std::string desc;
  int superpose = 0;
  int num = 0;  // how many a player can hold; -1: no limit
  std::vector<int> exchange;
  int unlock = 0;                // how the player gets it
  int parameter = 0;             // the price, number of videos or level that this takes
  std::vector<int> composeitem;  // [fragment, how many]
  int switchitem = 0;            // each fragment held lowers the price by so much
  DESCRIBE(Id, name, type, quality, priority, icon, iconLarge, iconBoxesReward, model, desc, superpose, num, exchange,
           unlock, parameter, composeitem, switchitem)
  static constexpr const char* kGroup = "type";
};

struct QualityConfig {
  int Id = 0;
  std::string desc, itemFrame, weaponFrame, fashionFrame, fragmentsFrame, rideFrame, color;
  int lottery = 0;
  DESCRIBE(Id, desc, itemFrame, weaponFrame, fashionFrame, fragmentsFrame, rideFrame, color, lottery)
};

// What a new player gets, in this order. Row 4 names the first skin.
struct RoleInitial {
  int Id = 0;
  std::string name;
  ItemType type = ItemType::Level;
  int itemId = 0, count = 0;
  DESCRIBE(Id, name, type, itemId, count)
};

struct equip_config {
  int Id = 0;
  std::string name;
  int hp = 0, attack = 0, scoreBonus = 0, chakraBonus = 0, magnetTime = 0, doubleChakraTime = 0, shieldTime = 0;
  DESCRIBE(Id, name, hp, attack, scoreBonus, chakraBonus, magnetTime, doubleChakraTime, shieldTime)
};

struct equip_synthesis {
  int Id = 0, num = 0, id2 = 0;  // three of Id make one of id2
  DESCRIBE(Id, num, id2)
};

struct ItemPro {
  int Id = 0, objId = 0;
  double pro = 0;  // of objId for one of Id
  DESCRIBE(Id, objId, pro)
};

struct weapon_config {
  int Id = 0;
  std::string name;
  int atkBase = 0, atkMax = 0;
  std::vector<double> coordinate, angle, coordinateUI, angleUI, scale;  // x, y, z on the hero, in runs and in menus
  std::string bladeEffects, trail, knifeLight1, knifeLight2, knifeLight3, knifeLight4;
  DESCRIBE(Id, name, atkBase, atkMax, coordinate, angle, coordinateUI, angleUI, scale, bladeEffects, trail, knifeLight1,
           knifeLight2, knifeLight3, knifeLight4)
};

struct weapon_upgrade {
  int Id = 0;
  std::string name;
  int weaponId = 0, lv = 0, atk = 0;
  ItemPair costCurrency, costMaterial;
  DESCRIBE(Id, name, weaponId, lv, atk, costCurrency, costMaterial)
  static constexpr const char* kGroup = "weaponId";
};

struct skin_config {
  int Id = 0;
  std::string name;
  int itemId = 0;
  std::string vorodName;
  int suitId = 0, priceType = 0, priceNum = 0;
  std::string enterAnime;
  DESCRIBE(Id, name, itemId, vorodName, suitId, priceType, priceNum, enterAnime)
};

constexpr int kGuideSuit = 1007;  // the guide points at its cell, and has the player buy its first skin
struct skinSuit_config {
  int Id = 0;
  std::string name, iconLarge;
  std::vector<int> skins;
  DESCRIBE(Id, name, iconLarge, skins)
};

struct VorodLevel {
  int Id = 0;
  std::string vorodLevel, vorodSlevel, vorodPath;
  std::vector<int> vorodMisson;
  int vorodMaxlevel = 0, vorodHp = 0, vorodScore = 0;
  std::string vorodWord;
  DESCRIBE(Id, vorodLevel, vorodSlevel, vorodPath, vorodMisson, vorodMaxlevel, vorodHp, vorodScore, vorodWord)
};
struct VorodGradeData {
  int Id = 0, Type = 0, Target = 0;
  ItemPairs Rewards;
  std::string Desc;
  int level = 0;
  DESCRIBE(Id, Type, Target, Rewards, Desc, level)
  static constexpr const char* kGroup = "Type";
};
struct VorodGradeTutorialData {
  int Id = 0, Type = 0, Target = 0;
  ItemPairs Rewards;
  std::string Desc;
  DESCRIBE(Id, Type, Target, Rewards, Desc)
  static constexpr const char* kGroup = "Type";
};
struct VorodGradeStageAward {
  int Id = 0, Rate = 0;
  ItemPairs Rewards;
  int ItemID = 0;
  DESCRIBE(Id, Rate, Rewards, ItemID)
};

// Kept for the document's sake; nothing reads these.
struct ride_config {
  int Id = 0;
  std::string name;
  int tpye1 = 0;
  std::string explain1;
  int tpye2 = 0;
  std::string explain2, icon, model, desc;
  int superpose = 0, num = 0, unlock = 0, parameter = 0;
  std::vector<int> exchange;
  DESCRIBE(Id, name, tpye1, explain1, tpye2, explain2, icon, model, desc, superpose, num, unlock, parameter, exchange)
};
struct ride_upgrade {
  int Id = 0;
  ItemPair cost;
  DESCRIBE(Id, cost)
};
struct storage_upgrade {
  int Id = 0, type = 0;
  std::string name;
  int level = 0;
  ItemPair costMaterial, costCurrency;
  int scoreBonus = 0;
  DESCRIBE(Id, type, name, level, costMaterial, costCurrency, scoreBonus)
  static constexpr const char* kGroup = "type";
};

using GameItemsDataMgr = Table<GameItemsData>;
using QualityConfigMgr = Table<QualityConfig>;
using RoleInitialMgr = Table<RoleInitial>;
using equip_configMgr = Table<equip_config>;
using equip_synthesisMgr = Table<equip_synthesis>;
using ItemProMgr = Table<ItemPro>;
using weapon_configMgr = Table<weapon_config>;
using weapon_upgradeMgr = Table<weapon_upgrade>;
using skin_configMgr = Table<skin_config>;
using skinSuit_configMgr = Table<skinSuit_config>;
using VorodLevelMgr = Table<VorodLevel>;
using VorodGradeDataMgr = Table<VorodGradeData>;
using VorodGradeTutorialDataMgr = Table<VorodGradeTutorialData>;
using VorodGradeStageAwardMgr = Table<VorodGradeStageAward>;
using ride_configMgr = Table<ride_config>;
using ride_upgradeMgr = Table<ride_upgrade>;
using storage_upgradeMgr = Table<storage_upgrade>;

}  // namespace game
