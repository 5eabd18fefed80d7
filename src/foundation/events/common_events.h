#pragma once
// The integer ids of the app-wide event bus, with the data that travels with them.

namespace game {

struct CommonEvents {
  enum : int {
    APP_RESUME = -1,
    APP_PAUSE = -2,        // bool: the app is quitting
    NEW_SESSION = -3,      // TimeSpan: how long the previous session lasted
    APP_ACTIVATION = -10,  // text from the device side
    NATIVE_DIALOG_CANCEL = -11,
    FRESH_GRID_DOWNLOAD = -20,  // a remote configuration
    GRID_IAPS_CHANGE = -21,     // what can be bought, by the remote configuration
    STORE_IAPS_CHANGE = -22,    // the same, by the store
    NEWS_READY = -23,
    NEWS_PENDING = -24,
    MANUAL_NEWS_BUTTON_READY = -25,
    SHOP_ITEMS_CHANGE = -31,
    GAME_CENTER_SIGN_IN = -60,
    EMAIL_COMPLETION = -100,  // text: how the mail composer ended
    EXTERNAL_OFFER_AVAIL_CHANGE = -101,
    PUSH_START = -110,         // Json: the notification that started the app
    PUSH_RECEIVE = -111,       // Json
    APP_SHORTCUT = -120,       // text: the shortcut's id
    PUSH_REGISTRATION = -152,  // bool: subscribed now
    VIDEO_CLIP_AVAILABILITY_CHANGE = -160,
    AD_SHOW_COMPLETE = -200,
    AD_AWARD_COMPLETE = -201,
    ADDONS_CHANGE = -302,
    CURRENCY_BALANCE_CHANGE = -350,  // the record of the change
    SOUND_MUSIC_MUTE = -407,
    SOUND_SFX_MUTE = -408,
    SOCIAL_USERS_RELOADED = -502,
    RZ_GRID_UI_REFRESH = -10086,
    OnInterstitialCancelled = -10087,
    RZ_BAG_ITEM_UPDATE = -10088,  // the bag was saved
    RZ_SAME_DATE = -10089,        // the day was checked
    RZ_CURRENCY_BALANCE_CHANGE = -10090,
    RZ_VOROD_UPGRADE = -10091,  // a ninja grade
    RZ_STATE_LOAD = -10092,     // text: the opened game state's name
    RZ_STATE_UNLOAD = -10093,   // text: the closed one's
    RZ_PLAYERINFO_UPDATE = -10094,
    RZ_ITEM_DATA_CHANGE = -10095,  // int: the item's id
    RZ_REDPOINT_UPDATE = -10096,   // every red dot checks itself
    RZ_MISSION_RECORD_CHANGED = -10097,
    RZ_PLAYER_ATTRIBUTE_CHANGED = -10098,
    RZ_RANK_DATA_UPDATE = -10099,
    RZ_MISSION_LVAWARD_CHANGED = -10100,  // one id for two things: a listener hears both
    RZ_FILE_CONFIG_DOWN_FINISH = -10100,  // the configuration tables were loaded anew
    RZ_MISSION_INFO_CHANGED = -10101
  };
};

// Each tells the red dot of one screen to check itself again.
struct RedPointEvents {
  enum : int {
    REDPOINT_VorodGrade = -20001,
    REDPOINT_VorodGradeTutorial = -20002,
    REDPOINT_Vorod = -20003,
    REDPOINT_VorodWeapon = -20004,
    REDPOINT_VorodFashion = -20005,
    REDPOINT_Task = -20006,
    REDPOINT_Head = -20007,
    REDPOINT_Shop = -20008,
    REDPOINT_Skate = -20008,
    REDPOINT_Rank = -20009,
    REDPOINT_Endless = -20010,
    REDPOINT_Level = -20011,
    REDPOINT_Achievement = -20012,
    REDPOINT_PreLevel = -20013,
    REDPOINT_NextLevel = -20014
  };
};

}  // namespace game
