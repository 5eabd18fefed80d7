#pragma once
// Enumerations that several features share. Actions and states have headers of their own.
#include "engine/content/enum_names.h"

namespace game {

// The main screens, told to the hero shown in menus so that he can pose.
ENUM(ShowUIType, main, jjc, ninja, gameover, level, enterlevel, gradeTutoria, runner, runnerEnd, saveMe, mount, builder,
     box, fashion, specialevent, skin, mainMission, enterComic, specialeventend)

// Backgrounds that the hero shown in menus stands before.
ENUM(CharacterUIType, Home = 1, GameOver, Rerur, ZIZMain)

// The stores a build can be made for.
ENUM(StoreGroup, None, AppStore, GooglePlay, WindowsStore, Flexion, China, Amazon, Bemobi, Samsung, Gameloft)

// Toasts, by the template they are made of.
ENUM(ShowMsgType, DefaultMsg = 1, ShowMsg, PlayAttrMsg)
ENUM(ShowTipsType, ShowItemTips = 1)

// What flies to the balances.
ENUM(CoinType, coin, jade, both)

// Kinds of news that a button's red dot can stand for; the dots of the tree service.
ENUM(RedPointUIType, VorodGrade, VorodGradeTutorial, Rerur, Weapon, Fashion, Task, Head, Shop, Rank, Endless, Level,
     Achievement, PreLevel, NextLevel, Mount)
ENUM(RedPointObjType, Normal, New, Word)
ENUM(RedPointType, NoDefault, BagRedPoint, EquipBagRedPoint)

// What a mission counts. Stored by number.
ENUM(MissionRecordType, OpenBox_Total = 8, GameLevelAcross_SingleMax = 10, VorodUpgrade_SingleMax = 15,
     WeaponUpgrade_Total = 18, Raccoon_Total = 31)

}  // namespace game
