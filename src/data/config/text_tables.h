#pragma once
// Tables of configured texts, advertisement rules and the global numbers of the game.
#include <string>

#include "data/config/table.h"

namespace game {

// Texts of screens; the comments name what fills {0}, {1}, {2}.
struct ClientString {
  std::string vorod_levelMax, weapon_free;
  std::string weapon_way;  // world, level
  std::string common_title, strength_buy, equip_lack, synthesis_explain;
  std::string attr_hp, attr_attack, attr_scoreBonus, attr_chakraBonus, attr_magnetTime, attr_doubleChakraTime,
      attr_shieldTime;  // the bonus
  std::string hp_desc, attack_desc, scoreBonus_desc, chakraBonus_desc, magnetTime_desc, doubleChakraTime_desc,
      shieldTime_desc;
  std::string rewards_select;      // how many to choose
  std::string rewards_select_num;  // chosen, to choose
  std::string play_id, common_recived, ziz_shop_cost_tips;
  std::string remain;  // one of the four times
  std::string time_day, time_hours, time_minutes, time_seconds;
  std::string rank_section;      // lowest and highest rank
  std::string rank_section_max;  // lowest rank
  std::string gameLevel_limitStars, ziz_apply_time_limit, mission_openbox_limit, mission_openbox_failed,
      mission_openbox_prep, game_versions_des, currency_limit, fashion_jade_str, fashion_gold_str;
  std::string fashion_video_str;  // videos
  std::string fashion_gamelevel_str, fashion_paygift_str, fashion_chest_str, fashion_activity_str, noaward_current,
      cant_upgrade_now, max_level_add, hp_max_add, score_max_add, is_done;
  std::string itemConversion;  // price, count, name of what is bought
  std::string needUnlock;
  DESCRIBE(vorod_levelMax, weapon_free, weapon_way, common_title, strength_buy, equip_lack, synthesis_explain, attr_hp,
           attr_attack, attr_scoreBonus, attr_chakraBonus, attr_magnetTime, attr_doubleChakraTime, attr_shieldTime,
           hp_desc, attack_desc, scoreBonus_desc, chakraBonus_desc, magnetTime_desc, doubleChakraTime_desc,
           shieldTime_desc, rewards_select, rewards_select_num, play_id, common_recived, ziz_shop_cost_tips, remain,
           time_day, time_hours, time_minutes, time_seconds, rank_section, rank_section_max, gameLevel_limitStars,
           ziz_apply_time_limit, mission_openbox_limit, mission_openbox_failed, mission_openbox_prep, game_versions_des,
           currency_limit, fashion_jade_str, fashion_gold_str, fashion_video_str, fashion_gamelevel_str,
           fashion_paygift_str, fashion_chest_str, fashion_activity_str, noaward_current, cant_upgrade_now,
           max_level_add, hp_max_add, score_max_add, is_done, itemConversion, needUnlock)
};

// Of these two the first row counts. States are names of game states; times are seconds.
struct BannerADConfig {
  int Id = 0, RefreshCD = 0, loadOutCD = 0;
  std::vector<std::string> States;
  DESCRIBE(Id, RefreshCD, loadOutCD, States)
};
struct InterstitialADConfig {
  int Id = 0;
  int TutorialDuration = 0;  // none for players who have played less
  int PreFetchCD = 0, PreShowCD = 0;
  std::vector<std::string> FromState, ToState;
  DESCRIBE(Id, TutorialDuration, PreFetchCD, PreShowCD, FromState, ToState)
};

// The global numbers.
struct DefaultConfig {
  int rankDistance = 0;  // score for a metre
  int rankMonster = 0;   // score for a raccoon
  int rankBoss = 0;      // score for a boss
  double rankPassHighScore = 0;
  std::vector<int> LevelDgrade, LevelCgrade, LevelBgrade, LevelAgrade, LevelSgrade, LevelSSgrade, LevelSSSgrade;
  int LevelStrengthCost = 0, EndlessTicketCost = 0, EndlessStrengthCost = 0, StrengthRecover = 0, StrengthVideo = 0;
  ItemPair StrengthBuy;
  std::string white, grey, green, blue, purple, orange, tangerine, royalblue;  // "#RRGGBB"
  ItemPair ChangeName;                                                         // price of another name
  int DetailRankShowMax = 0;                                                   // higher ranks are shown as "12+"
  int ZIZApplyTimeLimit = 0;  // no sign-up when the season ends in fewer seconds
  int GameTipsChangeTime = 0, DayAddTicket = 0, TicketVideo = 0;
  int TicketVideoLimit = 0;  // a video gives a ticket while the player has fewer
  int ShowADTicketLimit = 0, BuyTicketLimit = 0;
  ItemPair BuyTicket;
  int OneMoreBox = 0;  // lottery box for a video on the reward popup
  std::vector<int> TrailFashion;
  int ShopFreeBoxCount = 0;
  int SkillPower = 0;      // coins that charge the mount's skill
  int GuideLen = 0;        // percent of a level after which its guide is reset
  int EquipmentVideo = 0;  // material for a video
  int CloseDelay = 0;      // ms until the reward popup can be closed
  std::string DefaultCharacter;
  std::string MissionTokenConfig;                 // the queue of mission tokens: "M" main, "D" daily mission
  std::string SpecialEvents, SpecialEventsFirst;  // JSON texts of the special event
  int SkinFirstUnlock = 0;                        // the skin offered first
  DESCRIBE(rankDistance, rankMonster, rankBoss, rankPassHighScore, LevelDgrade, LevelCgrade, LevelBgrade, LevelAgrade,
           LevelSgrade, LevelSSgrade, LevelSSSgrade, LevelStrengthCost, EndlessTicketCost, EndlessStrengthCost,
           StrengthRecover, StrengthVideo, StrengthBuy, white, grey, green, blue, purple, orange, tangerine, royalblue,
           ChangeName, DetailRankShowMax, ZIZApplyTimeLimit, GameTipsChangeTime, DayAddTicket, TicketVideo,
           TicketVideoLimit, ShowADTicketLimit, BuyTicketLimit, BuyTicket, OneMoreBox, TrailFashion, ShopFreeBoxCount,
           SkillPower, GuideLen, EquipmentVideo, CloseDelay, DefaultCharacter, MissionTokenConfig, SpecialEvents,
           SpecialEventsFirst, SkinFirstUnlock)
};

// Kept for the document's sake; nothing reads these.
struct GameTipsConfig {
  int Id = 0;
  std::string Content;
  DESCRIBE(Id, Content)
};
struct NameConfig {
  int Id = 0;
  std::string firstName, lastName;
  DESCRIBE(Id, firstName, lastName)
};
struct Tests {
  int Id = 0;
  std::string name;
  int DicType = 0;
  DESCRIBE(Id, name, DicType)
};

using ClientStringMgr = RecordTable<ClientString>;
using BannerADConfigMgr = Table<BannerADConfig>;
using InterstitialADConfigMgr = Table<InterstitialADConfig>;
using DefaultConfigMgr = RecordTable<DefaultConfig>;
using GameTipsConfigMgr = Table<GameTipsConfig>;
using NameConfigMgr = Table<NameConfig>;
using TestsMgr = Table<Tests>;

}  // namespace game
