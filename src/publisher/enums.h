#pragma once
// The enumerations of the publisher's SDK, advertisements and analytics. The SDK and the log service know the numbers.
#include "engine/content/enum_names.h"

namespace game {

// Events of the log service; their names are its topics. Records of the first kind travel as a text, of the second as
// JSON.
ENUM(AliCloudEvent, None = 1000, Endless = 10000, endless_start, endless_death1, endless_death2, endless_death3,
     endless_hp_sub, GameLevel = 11000, gamelevel_start, gamelevel_death, gamelevel_hp_sub, gamelevel_pass,
     gamelevel_enter_run, gamelevel_before_pass, Weapon = 12000, weapon_get, Fashion = 13000, fashion_get,
     Guide = 14000, guide_force_start, guide_force_complete, guide_free_start, guide_free_complete,
     guide_gamelevel_force_start, guide_gamelevel_force_complete, guide_gamelevel_free, Grade = 15000,
     grade_tutorial_mission_complete, grade_mission_complete, grade_tutorial_compound, grade_tutorial_complete,
     grade_add, Item = 16000, item_changed, Loading = 17000, loading_complete, loading_game_level, loading_endless);
ENUM(AliCloudEvent2, None = 1000, gamelevel_death, user_event, endless_start, endless_death, endless_end,
     gamelevel_start, gamelevel_complete, gamelevel_whole, gamelevel_hp_reduce, indulge_time, indulge_recharge,
     tutorials_complete, currency_type = 146, Currency = 16001, save_me = 1014, Build, GetBox, OpenBox, Special_Start,
     Special_Death, Special_Revive, Special_Complete, GetSpecial_AD, Mission, Skin_Enter, Skin_View = 10241, Skin_Buy);

// What the player did or reached.
ENUM(AliCloudClickEvent, enter_homescene = 10001, home_levelbtn, home_jjcbtn, home_rankbtn, home_tabbtn,
     home_equipmentbtn, home_taskbtn, level_selectbtn, level_backbtn, level_targetbtn, level_targetbackbtn,
     level_end_open, level_end_reward_open, level_end_double_btn, saveme_open, saveme_adv_relive, saveme_diamond_relive,
     level_failed_open, level_failed_back, level_failed_replay, level_enter, level_frist_die, equip_change,
     equip_tap_change, task_finish, task_reward_finish, task_glory_finish, task_glory_reward_finish,
     task_rewardbox_open, task_tab_change, box_open, getreward_open, task_gotobtn, task_glory_gotobtn, level_start_1,
     level_start_2, level_start_3, level_start_4, level_start_5, endless_start_1, endless_start_2, endless_start_3,
     endless_start_4, endless_start_5, look_adv_video, join_comseason, endless_startbtn, comseason_rankbtn,
     rank_check_open, rank_reward_get, endless_speed_12, endless_speed_14, endless_speed_16, endless_speed_18,
     endless_speed_20, endless_speed_22, endless_speed_24, endless_boss_kill, endless_die_frist, endless_saveme_open,
     endless_saveme_adv = 10062, endless_saveme_diamond, endless_end_open, endless_end_double, loading_open, login_open,
     login_success, quick_login, identity_open, identity_write_finish, splash_open);

// Which of the minors' limits was met: of play time, and of spending.
ENUM(LimitTime, LimitTime_1 = 10001, LimitTime_2, LimitTime_3);
ENUM(Indulge_recharge, VerificationClose = 1, VerificationOpen_8, VerificationOpen_16, VerificationOpen_18);

// Events of the SDK.
ENUM(LorvekSdkEvent, Logout = 114, SessionDuration = 126, TaskStart = 136, TaskEnd = 138, Adfetch = 142, AdShow,
     AdClick, AdDone, CurrencyChanged, ItemChanged, BeforeLogin = 177, AdfetchSuccess = 191);

// Screens whose visits are counted.
ENUM(SdkUiVisitType, None, Home, GameLevel_Select, GameLevel_Confirm, GameLevel_Runner, Endless_Main, Endless_Runner,
     GameLevel_Pause, GameLevel_Fail, GameLevel_Success, Endless_Pause, Endless_Over, Vorod_Main, Vorod_Weapon,
     Vorod_WeaponPre, Vorod_Fashion, Vorod_Grade, Vorod_GradePre, Vorod_GradeTutorial, Vorod_GradeTutorialFinished, Bag,
     Mission, Achievement, PlayerInfo, NameChange);

ENUM(EmRZSDKAdType, video = 1, banner, interstitial, splash, native);
ENUM(EmRZSDKAdBannerAdPosition, Default, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
     BottomLeft, BottomCenter, BottomRight);

// The places in the game that show an ad. All but the last two are reward videos.
ENUM(ADPositon, saveMe = 1, builderUpgrade, boxFree, boxAtOnce, SpecialEvent_Refresh, SpecialEvent_ClearCD,
     SpecialEvent_SaveMe, levelGameEnd = 101, endlessGameEnd, endlessBox, commonReward, equipmentDebris, relive,
     equipmentTrial, signIn, endlessTicket, weaponBox, runnerSkill, skateDebris, weaponLuxury, fashionBox,
     fashionLuxury, skateBox, skateLuxury, Interstitial, Banner);

}  // namespace game
