#pragma once
// What travels between the game and the arena's server, and the arena record that the player keeps. All are JSON with
// these members in this order.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/describe.h"

namespace game {

struct ArenaPlayerInfo {  // a row of the leaderboard
  std::string rzOpenId;
  int vorodStage = 0;
  std::string head, name;
  int score = 0;
  DESCRIBE(rzOpenId, vorodStage, head, name, score)
};

struct ArenaInfo {  // the season
  std::vector<ArenaPlayerInfo> lstRankList;
  int lstRankIds = 0;  // last season's rank; 0 once its reward is taken
  int lstScore = 0, nowSeason = 0;
  int countdown = 0;  // seconds until the season ends
  int rankIdx = 0;    // 0 and less: no rank
  int score = 0, maxScore = 0;
  DESCRIBE(lstRankList, lstRankIds, lstScore, nowSeason, countdown, rankIdx, score, maxScore)
};

struct ArenaBody {
  bool isSignUpArenaTemp = false;
  std::shared_ptr<ArenaInfo> arenaInfo = std::make_shared<ArenaInfo>();  // the arena manager's, too
  int score = 0;
  std::string openId;
  void Describe(engine::Fields& f) {
    f("isSignUpArenaTemp", isSignUpArenaTemp)("ArenaInfo", arenaInfo)("score", score)("openId", openId);
  }
};

struct ArenaRankSubmitScoreReq {
  std::string rzOpenId;
  int scoreNum = 0;
  std::optional<std::string> head;
  int vorodStage = 0;
  DESCRIBE(rzOpenId, scoreNum, head, vorodStage)
};
struct ArenaRankSubmitScoreRes {
  int score = 0, rankIdx = 0;
  DESCRIBE(score, rankIdx)
};
struct ArenaRankSubmitScoreResTemp {
  int code = 0;
  std::string msg;
  ArenaRankSubmitScoreRes body;
  DESCRIBE(code, msg, body)
};

}  // namespace game
