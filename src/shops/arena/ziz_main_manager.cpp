/*
 * Keeps the player's arena season in step with the server: sign-up, scores, leaderboard, remaining
 * time and the last season's reward. Requests go through Post, which checks the reply and hands a
 * typed body to a callback. The callbacks store what they need and then tell the rest of the game
 * over the event bus, so callers get their results by listening and not as return values. The rank
 * bands are looked up in the GameRank table.
 */
#include "shops/arena/ziz_main_manager.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <utility>

#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_login_mgr.h"
#include "data/save/net_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "engine/text/json.h"
#include "foundation/events/common_events.h"
#include "foundation/events/event_bus.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/localization_manager.h"
#include "popups/alert_state.h"
#include "publisher/sdk_center_manager.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"
#include "system/account/rz_player_info_mgr.h"

namespace game {

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
constexpr int kAccepted = 1;                                                 // a reply's status
constexpr const char* kRewardedSeasonKey = "ZIZMainManager.RewardedSeason";  // the last season whose reward was granted

struct ArenaReq {
  std::string rzOpenId = NetMgr::Instance().GetUniquenessUUID();
  DESCRIBE(rzOpenId)
};
struct ArenaRankInfo {
  std::vector<ArenaPlayerInfo> rankList;
  DESCRIBE(rankList)
};
struct ArenaStatusRes {
  int status = 0;
  DESCRIBE(status)
};

// Broken text becomes an empty value, so that Post can judge it by the same checks as a reply of
// the wrong shape.
engine::Json ParseOrNull(const std::string& text) {
  try {
    return engine::Json::Parse(text);
  } catch (const engine::JsonError&) {
    return {};
  }
}

// Hands the body of a reply with the code 0 to `onBody`; any other code goes to `onRefused`.
template <class Body, class Request, class OnBody>
void Post(engine::Object& owner, const char* path, const Request& request, OnBody onBody,
          void (*onRefused)() = nullptr) {
  NetMgr& net = NetMgr::Instance();
  // The owner is held as a Ref and tested when the reply comes, because the callbacks use its
  // `this`. Only the pointer of path is copied, so its text must live until then, as a constant
  // does.
  auto onReply = [=, alive = engine::Ref<engine::Object>(owner)](const std::optional<std::string>& text) {
    // Without a reply neither callback runs and no event is fired, so nobody may count on hearing
    // an end.
    if (!text || !alive) return;
    const engine::Json reply = ParseOrNull(*text);
    const engine::Json& code = reply["code"];
    // A refusal for which the caller gave no handler ends here in silence. The void() only gives
    // both branches the same type.
    if (code.IsInteger() && code.AsInteger() != 0) return onRefused ? onRefused() : void();
    Body body;
    // A missing code, a body that is no object and one that doesn't fit the record all lead to the
    // warning below.
    if (code.IsInteger() && reply["body"].IsObject() && engine::ReadRecord(reply["body"], body)) return onBody(body);
    engine::LogWarning(engine::Format("The reply to {0} is broken", path));
  };
  net.PostForHttp(path, net.FormatReqStr(engine::RecordText(request)), onReply);
}

int Now() { return RZTimeDateMgr::GetNowTimeSpan(true); }
EventBus& Bus() { return *Main::Instance().eventBus; }

}  // namespace

void ZIZMainManager::Init() {
  // Neither request waits for the other, so listeners must cope with the leaderboard coming before
  // the season.
  RequestArenaInfo();
  RequestRankInfo();
}

void ZIZMainManager::RequestArenaInfo() {
  Post<ArenaInfo>(*this, Protocol::ArenaEnter, ArenaReq(), [this](const ArenaInfo& season) {
    SetSeason(season);
    Bus().FireEvent(Protocol::ArenaEnter);
  });
}

// Sends the same request as RequestArenaInfo and differs only in the event that it fires
// afterwards.
void ZIZMainManager::RequestArenaInfos() {
  Post<ArenaInfo>(*this, Protocol::ArenaEnter, ArenaReq(), [this](const ArenaInfo& season) {
    SetSeason(season);
    Bus().FireEvent(CommonEvents::RZ_RANK_DATA_UPDATE);
  });
}

void ZIZMainManager::SetSeason(const ArenaInfo& season) {
  *m_ArenaInfo = season;
  // The server sends the seconds that are left, so the end is reckoned on the game's own clock: at
  // 1000 with a countdown of 600 it is 1600. The sum is made in 64 bits and clamped, as it could
  // otherwise overflow an int.
  m_SeasonEndTimeUnix = int(std::clamp<int64_t>(int64_t(Now()) + season.countdown, 0, INT32_MAX));
  GameDataManager::Instance().SetArenaKeyValueStore();
}

void ZIZMainManager::RequestRankInfo() {
  Post<ArenaRankInfo>(*this, Protocol::ArenaRankInfo, ArenaReq(), [this](const ArenaRankInfo& board) {
    m_RankList = board.rankList;
    Bus().FireEvent(Protocol::ArenaRankInfo);
  });
}

// --- signing up, and scores ---

bool ZIZMainManager::IsSignUpArena() const { return Record().isSignUpArena; }
bool ZIZMainManager::MustSignUp() const { return !GameDataManager::Instance().HttpError && !IsSignUpArena(); }

// True means only that the request went out; whether the server accepted comes later with the
// ArenaSignUp event. A remaining time equal to the limit is still enough.
bool ZIZMainManager::TrySignUp() {
  if (SeasonRemainTime() < DefaultConfigMgr::Get().ZIZApplyTimeLimit) return false;
  RequestArenaSignUp();
  return true;
}

void ZIZMainManager::RequestArenaSignUp() {
  NetMgr::Instance().arenaBody->isSignUpArenaTemp = true;
  Post<ArenaStatusRes>(*this, Protocol::ArenaSignUp, ArenaReq(), [](const ArenaStatusRes& answer) {
    if (answer.status == kAccepted) SdkCenterManager::Instance().ReportClick(AliCloudClickEvent::join_comseason);
    // Wider than the test above: any status but a refusal counts as signed up, while only
    // kAccepted is reported as a new sign-up.
    if (answer.status != kRefused) Record().isSignUpArena = true;
    Bus().FireEvent(Protocol::ArenaSignUp, answer.status);
  });
}

void ZIZMainManager::RequestSubmitRank(int score) {
  // SubmitScore reads the score from here, on its second try too.
  NetMgr::Instance().arenaBody->score = score;
  m_ArenaInfo->maxScore = std::max(m_ArenaInfo->maxScore, score);  // without a server nothing else keeps it
  GameDataManager::Instance().SetArenaKeyValueStore();
  SubmitScore(true);
}

// A player without a rank is signed up and his score sent once more. The second call passes false,
// so a server that keeps answering with no rank can't cause an endless round.
void ZIZMainManager::SubmitScore(bool mayRetry) {
  NetMgr& net = NetMgr::Instance();
  const RZPlayerInfoMgr& profile = *Main::Instance().rzPlayerInfoMgr;
  // Filled by position, so the values must keep the order of the record's fields.
  const ArenaRankSubmitScoreReq request{net.GetUniquenessUUID(), net.arenaBody->score, profile.GetHead(),
                                        profile.GetVorodStage()};
  Post<ArenaRankSubmitScoreRes>(*this, Protocol::ArenaSubmitScore, request, [this, mayRetry](const auto& ranked) {
    if (ranked.rankIdx <= 0) {  // he isn't on this season's board
      if (!mayRetry) return;
      RequestArenaSignUp();
      return SubmitScore(false);
    }
    m_ArenaInfo->score = ranked.score;
    // A smaller number is a better rank: going from 12 to 9 sets the mark, 9 to 12 doesn't. A
    // stored 0 can't be beaten, so a first rank sets none. The old rank has to be compared before
    // it is overwritten below.
    if (ranked.rankIdx < m_ArenaInfo->rankIdx) {
      NetMgr::Instance().SaveToServer(UpdateType::newrank, 1);
      Bus().FireEvent(RedPointEvents::REDPOINT_Rank);
    }
    m_ArenaInfo->rankIdx = ranked.rankIdx;
    Bus().FireEvent(Protocol::ArenaSubmitScore);
  });
}

void ZIZMainManager::ForgetNewRank() {
  // Spares the server a save, and the listeners an event, when there is no mark to take away.
  if (Record().newrank != 1) return;
  NetMgr::Instance().SaveToServer(UpdateType::newrank, 0);
  Bus().FireEvent(RedPointEvents::REDPOINT_Rank);
}

// --- the season's time ---

int ZIZMainManager::SeasonRemainTime() const { return m_SeasonEndTimeUnix - Now(); }
void ZIZMainManager::RefreshSeasonTime() { m_SeasonEndTimeUnix = Now() + 3 * kDay; }

bool ZIZMainManager::RenewEndedSeason() {
  if (SeasonRemainTime() > 0) return false;
  // Moves the end three days ahead before asking, so that further calls return false while the
  // answer is on its way. SetSeason then puts the real end in its place.
  RefreshSeasonTime();
  RequestArenaInfos();
  return true;
}

std::string ZIZMainManager::GetSeasonTimeStr() const {
  const ClientString& texts = ClientStringMgr::Get();
  // Shows the largest unit that fits, rounded down: 90000 seconds are 1 day, 7199 are 1 hour and
  // 45 are 45 seconds.
  const int left = SeasonRemainTime();
  if (left >= kDay) return L10n::Fill(texts.time_day, left / kDay);
  if (left >= kHour) return L10n::Fill(texts.time_hours, left / kHour);
  if (left >= kMinute) return L10n::Fill(texts.time_minutes, left / kMinute);
  return L10n::Fill(texts.time_seconds, left % kMinute);
}

// --- the last season's reward ---

bool ZIZMainManager::CanOfferLastSeasonReward() const {
  return !GameDataManager::Instance().HttpError && CheckLastSeasonRankReward();
}

void ZIZMainManager::TryReceiveLastSeasonRankReward() {
  // Takes the rank out of the season's data before the request leaves; from then on only the
  // argument carries it.
  if (CheckLastSeasonRankReward()) RequestRankReward(std::exchange(m_ArenaInfo->lstRankIds, 0));
}

void ZIZMainManager::RequestRankReward(int rank) {
  // Rank and season are captured when asking: by the time of the answer the stored rank is zero,
  // and the season may have moved on.
  auto onAnswer = [this, rank, season = CurrentSeasonIndex()](const ArenaStatusRes& answer) {
    m_ArenaInfo->lstRankIds = 0;
    RequestArenaInfo();
    if (answer.status == kAccepted) GrantSeasonReward(rank, season);
    Bus().FireEvent(Protocol::ArenaGetRankReward);
  };
  // A refused request clears the sign-up and fires no event, unlike an answer with a status other
  // than kAccepted.
  Post<ArenaStatusRes>(*this, Protocol::ArenaGetRankReward, ArenaReq(), onAnswer,
                       [] { Record().isSignUpArena = false; });
}

void ZIZMainManager::GrantSeasonReward(int rank, int season) {
  // Grants a season's reward once, even when the answer comes twice. The default -1 stands for no
  // season granted yet.
  if (UserPrefs::GetInt(kRewardedSeasonKey, -1) == season) return;
  UserPrefs::SetInt(kRewardedSeasonKey, season);
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  states.StateOf<AlertState>().ChangePreState(&states.StateOf(GameStates::ZIZMain));
  Main::Instance().rzItemMgr->AddItems(GetRankRewards(GetRankConfig(rank)), GameItemChangedReason::ArenaSeason);
  GameDataManager::SaveAll();
}

// --- bands ---

const GameRank& ZIZMainManager::GetRankConfig(int rank) {
  // The first band that fits wins, and a MaxRank of 0 means no upper end: with bands 1 to 1, 2 to
  // 10 and 11 to 0, rank 50 gets the third.
  for (const GameRank& band : GameRankMgr::List())
    if (rank >= band.MinRank && (rank <= band.MaxRank || band.MaxRank == 0)) return band;
  // Reached by a rank below each MinRank or in a gap between bands, so callers must pass a rank
  // that the table covers.
  throw std::out_of_range("GameRank 配置错误 rank=" + std::to_string(rank));
}

const GameRank& ZIZMainManager::GetMinRankConfig() {
  const auto bands = GameRankMgr::List();
  // Searches from the end. The test comes before the decrement, so the unsigned index stays valid
  // in the body, and an empty table goes straight to the throw.
  for (size_t i = bands.size(); i-- > 0;)
    if (bands[i].MaxRank == 0) return bands[i];
  throw std::out_of_range("GameRank 配置错误 无最小排名配置(MaxRank = 0)");
}

ItemPairs ZIZMainManager::GetRankRewards(const GameRank& band) {
  // The extra rewards come first, and cells filled from this list keep that order.
  ItemPairs rewards{band.ExtraReward};
  rewards.insert(rewards.end(), band.Rewards.begin(), band.Rewards.end());
  return rewards;
}

bool ZIZMainManager::IsShownAsBand(int rank) {
  return rank > 0 && rank > DefaultConfigMgr::Get().DetailRankShowMax;  // 0 is no rank
}

std::string ZIZMainManager::RankText(int rank) {
  // With a DetailRankShowMax of 100, rank 100 reads "100", while 101 reads as its band's Id with a
  // plus. Rank 0 reads "0" and isn't looked up, as it may have no band.
  return IsShownAsBand(rank) ? engine::Format("{0}+", GetRankConfig(rank).Id) : std::to_string(rank);
}

// --- tickets ---

bool ZIZMainManager::CanWatchTicketVideo() const {
  // With a limit of 3, a player with 2 tickets may watch and one with 3 may not.
  return Main::Instance().rzItemMgr->GetCurrency(ItemType::Ticket) < DefaultConfigMgr::Get().TicketVideoLimit;
}

ItemPair ZIZMainManager::GrantVideoTicket() {
  ItemPair ticket{kTicketItem, 1};
  Main::Instance().rzItemMgr->AddItems(ticket, GameItemChangedReason::Video);
  // Saved at once, so the ticket is kept even if the game ends right after the video.
  GameDataManager::SaveAll();
  return ticket;
}

// Usable only once Main has its zizMainManager.
ZIZMainManager& Arena() { return *Main::Instance().zizMainManager; }

}  // namespace game
