#pragma once
// The enumerations of the publisher's SDK, advertisements and analytics.
#include "engine/content/enum_names.h"

namespace game {

// Events of the log service; their names are its topics.
ENUM(AliCloudEvent, endless_death1 = 10002, endless_death2, endless_death3, gamelevel_before_pass = 11006,
     guide_gamelevel_force_start = 14005, guide_gamelevel_force_complete, guide_gamelevel_free,
     loading_complete = 17001, loading_game_level, loading_endless);
ENUM(AliCloudEvent2, None = 1000, gamelevel_death, user_event, endless_start, endless_death, endless_end,
     gamelevel_start, gamelevel_complete, gamelevel_whole, gamelevel_hp_reduce, indulge_time, indulge_recharge,
     tutorials_complete, currency_type = 146, Currency = 16001, save_me = 1014, Build, GetBox, OpenBox, Special_Start,
     Special_Death, Special_Revive, Special_Complete, GetSpecial_AD, Mission, Skin_Enter, Skin_View = 10241, Skin_Buy);

// Events of the SDK.
ENUM(LorvekSdkEvent, Logout = 114, SessionDuration = 126, TaskStart = 136, TaskEnd = 138, Adfetch = 142, AdShow,
     AdClick, AdDone, CurrencyChanged, ItemChanged, BeforeLogin = 177, AdfetchSuccess = 191);

// Screens whose visits are counted.
ENUM(SdkUiVisitType, None, Home, GameLevel_Select, GameLevel_Confirm, GameLevel_Runner, Endless_Main, Endless_Runner,
     GameLevel_Pause, GameLevel_Fail, GameLevel_Success, Endless_Pause, Endless_Over, Vorod_Main, Vorod_Weapon,
     Vorod_WeaponPre, Vorod_Fashion, Vorod_Grade, Vorod_GradePre, Vorod_GradeTutorial, Vorod_GradeTutorialFinished, Bag,
     Mission, Achievement, PlayerInfo, NameChange)

}  // namespace game
