#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/config/shop_tables.h"
#include "data/config/table.h"
#include "data/save/arena_records.h"
#include "engine/objects/object.h"

namespace game {

// The client of the arena, a leaderboard of endless runs that the game server keeps by seasons. The root owns it. What
// a reply has changed is announced on the event bus under its request's path. In this edition no reply arrives.
class ZIZMainManager : public engine::Object {
 public:
  static constexpr int kRefused = 2;  // the status of a sign-up that the server turned down

  void Init();
  void RequestArenaInfo();
  void RequestArenaInfos();  // at a season's end: announced as RZ_RANK_DATA_UPDATE
  void RequestRankInfo();
  bool TrySignUp();  // false too close to the season's end
  void RequestArenaSignUp();
  void RequestSubmitRank(int score);  // of an endless run
  bool IsSignUpArena() const;
  bool MustSignUp() const;  // he hasn't, and the server can be reached

  // --- This season ---
  int SeasonEndTimeUnix() const { return m_SeasonEndTimeUnix; }
  int SeasonRemainTime() const;          // seconds
  std::string GetSeasonTimeStr() const;  // in its largest unit
  void RefreshSeasonTime();              // three days from now, until the server says otherwise
  bool RenewEndedSeason();               // asks for the next one when this one is over; true then
  int CurrentSeasonIndex() const { return m_ArenaInfo->nowSeason; }
  int CurrentSeasonScore() const { return m_ArenaInfo->score; }
  int HistoryScore() const { return m_ArenaInfo->maxScore; }     // the best of all
  int GetSelfRankIndex() const { return m_ArenaInfo->rankIdx; }  // 0 and less: no rank
  const std::vector<ArenaPlayerInfo>& GetRankList() const { return m_RankList; }
  void ForgetNewRank();  // he has seen it

  // --- The last season ---
  int LastSelfRankIndex() const { return m_ArenaInfo->lstRankIds; }
  bool CheckLastSeasonRankReward() const { return LastSelfRankIndex() > 0; }
  bool CanOfferLastSeasonReward() const;  // it waits, and the server can be reached
  void TryReceiveLastSeasonRankReward();
  void RequestRankReward(int rank);
  const std::vector<ArenaPlayerInfo>& GetLastSeasonRankList() const { return m_ArenaInfo->lstRankList; }
  bool CheckLastSeasonRankList() const { return !GetLastSeasonRankList().empty(); }
  void TryShowLastSeasonRankList() { m_ArenaInfo->lstRankList.clear(); }  // it is shown once

  // --- The bands of ranks; a missing one is an error of the table ---
  static const GameRank& GetRankConfig(int rank);
  static const GameRank& GetMinRankConfig();              // the one without an end
  static ItemPairs GetRankRewards(const GameRank& band);  // the extra reward first
  static bool IsShownAsBand(int rank);                    // too far down to be named exactly
  static std::string RankText(int rank);                  // "7", or its band: "51+"

  // --- Tickets ---
  bool CanWatchTicketVideo() const;
  ItemPair GrantVideoTicket();

  std::shared_ptr<ArenaInfo> m_ArenaInfo = std::make_shared<ArenaInfo>();  // the arena record's, from the login on

 private:
  void SetSeason(const ArenaInfo& season);
  void SubmitScore(bool mayRetry);
  void GrantSeasonReward(int rank, int season);

  std::vector<ArenaPlayerInfo> m_RankList;
  int m_SeasonEndTimeUnix = 0;
};

ZIZMainManager& Arena();

}  // namespace game
