#pragma once
#include <map>

#include "data/save/net_mgr.h"
#include "engine/objects/scene_object.h"

namespace game {

// The game server's paths. Bodies are JSON in an envelope; replies are {"code": 0 for success, "msg", "body"}.
struct Protocol {
  static constexpr const char *Login = "/user/login", *CommitInfo = "/user/commit_info",
                              *InvitePlayer = "/user/invite_player",
                              *OpenInvitePlayerWnd = "/user/open_invite_player_wnd", *SignIn = "/user/sign_in",
                              *GM_Del = "/user/gm_del", *ResetSignIn = "/user/reset_daily_data",
                              *MoreGoodGameGold = "/user/more_good_game_gold", *replaceOpenId = "/user/replace_open_id",
                              *ArenaEnter = "/arena/enter", *ArenaRankInfo = "/arena/get_rank_info",
                              *ArenaGetRankReward = "/arena/get_rank_reward", *ArenaSubmitScore = "/arena/submit_score",
                              *ArenaSignUp = "/arena/sign_up", *PayOrderInfo = "/user/getOrderInfo",
                              *PayFinishOrder = "/user/finishOrder", *SetHead = "/user/set_head",
                              *SetName = "/user/set_name";
};

// Sends the save front's requests; lives on the root's scene object. In this edition the game server is this device:
// the save path writes the record into the key-value store, every other path is accepted and never answered.
class NetLoginMgr : public engine::Component {
 public:
  using Reply = NetMgr::Reply;
  using Headers = NetMgr::Headers;

  void StartUp() override { Node().survivesLoads = true; }

  void Post(const std::string& path, const std::string& json, const Reply& reply);
  void PostRequest(const std::string& path, const std::string& json, const Reply& reply);  // to a real game server
  void PostJson(const std::string& address, const std::string& json, const Headers& headers);
  void PostEvent(const std::string& address, const std::string& json, const Headers& headers);  // logs failures, too

  struct PlayedReply {
    std::optional<std::string> text;  // without one the request fails
    float after = 0;                  // seconds, from the next frame
    int times = 1;
  };
  // For scripts, tests and the monkey: what the next request to that path gets.
  void AnswerNext(const std::string& path, PlayedReply reply) { replies_.emplace(path, std::move(reply)); }

 private:
  engine::Routine Answer(Reply reply, PlayedReply played);

  std::multimap<std::string, PlayedReply> replies_;  // of one path in the order of their giving
};

}  // namespace game
