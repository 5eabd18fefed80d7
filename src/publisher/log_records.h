#pragma once
// The records that go to the log service and to the SDK.
#include <string>

#include "data/enums.h"
#include "engine/content/describe.h"

namespace game {

struct AliCloudLogBase {
  virtual ~AliCloudLogBase() = default;
};

struct AliCloudCurrencyLog : AliCloudLogBase {  // a changed currency or item
  AliCloudCurrencyLog(std::string type, std::string why, int count, int balance, int skin)
      : currency_type(std::move(type)),
        reason(std::move(why)),
        currency_count(count),
        currency_balance(balance),
        skin_id(skin) {}
  std::string currency_type, reason;
  int currency_count, currency_balance, skin_id;
};

struct AliCloudLogLoading : AliCloudLogBase {};  // the game was loaded

struct AliCloudLogGameLeveGuideInfo : AliCloudLogBase {  // a forced guide, at its trigger
  AliCloudLogGameLeveGuideInfo(float x, float y, float z) : pos_x(x), pos_y(y), pos_z(z) {}
  float pos_x, pos_y, pos_z;
};

struct AliCloudLogGameLeveTipsInfo : AliCloudLogBase {};  // a guide that lets him run on

struct AliCloudLogGameLevelPlayerBeHit : AliCloudLogBase {};  // a hit in a level

struct LorvekSdkCustomizeEventBaseInfo {
  virtual ~LorvekSdkCustomizeEventBaseInfo() = default;
};

struct AliCloudLogClick : AliCloudLogBase {  // what the player did
  explicit AliCloudLogClick(int code) : event_type(code) {}
  int event_type;
};

// Of endless runs.
struct AliCloudLogLoadingEndless : AliCloudLogBase {};
struct AliCloudLogEndlessPlayerInfo : AliCloudLogBase {};   // one begins
struct AliCloudLogEndlessRunningInfo : AliCloudLogBase {};  // a crash
struct AliCloudLogEndlessEndInfo : AliCloudLogBase {};

struct AliCloudLogSaveme : AliCloudLogBase {  // he goes on after a crash
  explicit AliCloudLogSaveme(std::string type) : payment_type(std::move(type)) {}
  std::string payment_type;
};

struct AliCloudSpecialDeathLog : AliCloudLogBase {  // a crash in the special event
  explicit AliCloudSpecialDeathLog(int taskId) : special_id(taskId) {}
  int special_id;
};

// Of level runs.
struct AliCloudLogLoadingGameLevel : AliCloudLogBase {};
struct AliCloudLogGameLevelStartInfo : AliCloudLogBase {};
struct AliCloudLogGameLevelPass : AliCloudLogBase {};  // the level that was won

struct AliCloudLogGameLevelWhole : AliCloudLogBase {
  AliCloudLogGameLevelWhole(int state, int id) : game_level_state(state), game_level_id(id) {}
  int game_level_state, game_level_id;
};

struct LorvekSdkTaskState : LorvekSdkCustomizeEventBaseInfo {  // a level that began or ended
  LorvekSdkTaskState(int taskStatus, int taskType, int seconds)
      : status(taskStatus), type(taskType), use_time(seconds) {}
  int status;  // 0: won
  int type;
  int use_time;
};

struct LorvekSdkLoginState {  // how far the login has come
  LorvekSdkLoginState(int id, std::string name, int seconds)
      : progress_id(id), progress_name(std::move(name)), progress_time(seconds) {}
  int progress_id;
  std::string progress_name;
  int progress_time;  // since the login began
};

struct LorvekSdkSessionDuration : LorvekSdkCustomizeEventBaseInfo {
  explicit LorvekSdkSessionDuration(int seconds) : session_duration(seconds) {}
  int session_duration;  // since the last report
};

// The words of the log service for item types and reasons; "" for those it doesn't know.
struct AliCloudInfoUtil {
  static const char* GetStrCurrencyType(ItemType type);
  static const char* GetStrReason(GameItemChangedReason reason);
};

}  // namespace game
