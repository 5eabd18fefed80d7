#pragma once
// The records that go to the log service, through SdkCenterManager. Each takes what it isn't given from the game when
// it is made. Names and their spelling are the service's.
#include <initializer_list>
#include <string>

#include "data/enums.h"
#include "engine/text/json.h"
#include "publisher/enums.h"

namespace game {

// Sent with an AliCloudEvent2, a record travels as a JSON object of its fields; sent with an AliCloudEvent, as a text
// of values, each followed by ";". Only those records have such a text that are ever sent so.
class AliCloudLogBase {
 public:
  const engine::Json& Fields() const { return fields_; }
  const std::string& GetLogDataStr() const { return text_; }
  // What all records have in common, in the form of such a text. What isn't wanted leaves its place empty.
  std::string GetCommonLogDataStr(bool add_role_create_time, bool add_version_number, bool add_active_day) const;

 protected:
  AliCloudLogBase();
  void Add(engine::Json::Members fields);
  void WriteFields(std::initializer_list<const char*> names);  // appends their values to the text
  void WritePlayer(const char* field);                         // his level and strength, that field, his currencies

 private:
  void Write(const engine::Json& value);
  engine::Json fields_;
  std::string text_;
};

// --- anywhere ---

struct AliCloudLogClick : AliCloudLogBase {
  explicit AliCloudLogClick(AliCloudClickEvent click) : AliCloudLogClick(int(click)) {}
  explicit AliCloudLogClick(int code);
};
struct AliCloudCurrencyLog : AliCloudLogBase {  // a changed currency or item; the words are AliCloudInfoUtil's
  AliCloudCurrencyLog(const std::string& currency, const std::string& reason, int count, int balance, int skinId);
};
struct AliCloudLogLoading : AliCloudLogBase {  // the loading bar is full
  AliCloudLogLoading();
};
struct AliCloudLimitTimeLog : AliCloudLogBase {
  explicit AliCloudLimitTimeLog(LimitTime limit);
};
struct AliCloudLimitRechargeLog : AliCloudLogBase {
  explicit AliCloudLimitRechargeLog(Indulge_recharge limit);
};

// --- endless runs ---

struct AliCloudLogLoadingEndless : AliCloudLogBase {
  AliCloudLogLoadingEndless();
};
struct AliCloudLogEndlessPlayerInfo : AliCloudLogBase {  // one begins
  AliCloudLogEndlessPlayerInfo();
};
struct AliCloudLogEndlessRunningInfo : AliCloudLogBase {  // a crash
  AliCloudLogEndlessRunningInfo();
};
struct AliCloudLogSaveme : AliCloudLogBase {  // he goes on after a crash
  explicit AliCloudLogSaveme(const std::string& paymentType);
};
struct AliCloudLogEndlessEndInfo : AliCloudLogBase {
  AliCloudLogEndlessEndInfo();
};

// --- levels ---

struct AliCloudLogLoadingGameLevel : AliCloudLogBase {
  AliCloudLogLoadingGameLevel();
};
struct AliCloudLogGameLevelPlayerInfo : AliCloudLogBase {  // he chose to enter it, or to try again
  AliCloudLogGameLevelPlayerInfo();
};
struct AliCloudLogGameLevelStartInfo : AliCloudLogBase {
  AliCloudLogGameLevelStartInfo();
};
struct AliCloudLogGameLevelPlayerBeHit : AliCloudLogBase {
  AliCloudLogGameLevelPlayerBeHit();
};
struct AliCloudLogGameLevelPass : AliCloudLogBase {  // it was won
  AliCloudLogGameLevelPass();
};
struct AliCloudLogGameLevelWhole : AliCloudLogBase {  // it was begun, won or lost
  AliCloudLogGameLevelWhole(int state, int levelId);
};

// --- the special event ---

struct AliCloudSpecialStartLog : AliCloudLogBase {
  AliCloudSpecialStartLog(int eventId, int historyTimes, int completeTimes);
};
struct AliCloudSpecialDeathLog : AliCloudLogBase {
  explicit AliCloudSpecialDeathLog(int eventId);
};
struct AliCloudSpecialReviveLog : AliCloudLogBase {
  AliCloudSpecialReviveLog(int eventId, const std::string& paymentType, int grade);
};
struct AliCloudSpecialCompleteLog : AliCloudLogBase {
  AliCloudSpecialCompleteLog(int eventId, int targetState);
};
struct AliCloudGetSpecialADLog : AliCloudLogBase {  // a video for new tasks
  AliCloudGetSpecialADLog(int getTimes, int coolDown, int historyTimes, int completeTimes);
};

// --- guides and missions ---

struct AliCloudLogGameLeveGuideInfo : AliCloudLogBase {  // a forced guide within a run, at its trigger
  AliCloudLogGameLeveGuideInfo(float x, float y, float z);
};
struct AliCloudLogGameLeveTipsInfo : AliCloudLogBase {  // one that lets him run on
  AliCloudLogGameLeveTipsInfo();
};
struct AliCloudLogTutorialCompleteInfo : AliCloudLogBase {
  explicit AliCloudLogTutorialCompleteInfo(int step);
};
struct AliCloudLogGradeTutorialActionInfo : AliCloudLogBase {
  AliCloudLogGradeTutorialActionInfo();
};
struct AliCloudLogMissionCompleteInfo : AliCloudLogBase {  // of a grade, or a branch of the guide
  explicit AliCloudLogMissionCompleteInfo(int missionId);
};
struct AliCloudMissionLog : AliCloudLogBase {  // a main mission's reward was taken
  AliCloudMissionLog(int missionId, int rewardTimes);
};

// --- building, boxes, skins and weapons ---

struct AliCloudBuildLog : AliCloudLogBase {
  AliCloudBuildLog(int worldIndex, int buildingId, int levelId, const std::string& paymentType, int currencyCount,
                   int buildTimes);
};
struct AliCloudBoxLog : AliCloudLogBase {  // he got one
  AliCloudBoxLog(const std::string& boxType, const std::string& getType, int freeTimes);
};
struct AliCloudOpenBoxLog : AliCloudLogBase {
  AliCloudOpenBoxLog(const std::string& boxType, const std::string& operation, int quickenSpend, int coins, int gems,
                     int tokens, int skin);
};
struct AliCloudSkinEnter : AliCloudLogBase {
  AliCloudSkinEnter(int isTutorial, const std::string& ownedSkins);
};
struct AliCloudSkinView : AliCloudLogBase {
  AliCloudSkinView(int skin, int available, int gems, int tokens);
};
struct AliCloudSkinBuy : AliCloudLogBase {
  AliCloudSkinBuy(int skin, const std::string& complete, int gemPrice, int tokenPrice, int specialPrice, int gems,
                  int tokens);
};
struct AliCloudLogGetWeaponInfo : AliCloudLogBase {
  explicit AliCloudLogGetWeaponInfo(int weaponId);
};

// The words of the log service for item types and reasons; "" for those it doesn't know.
struct AliCloudInfoUtil {
  static const char* GetStrCurrencyType(ItemType type);
  static const char* GetStrReason(GameItemChangedReason reason);
};

}  // namespace game
