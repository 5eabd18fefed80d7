/*
 * Answers the save front's requests on the device and also holds the senders for real HTTP. Post
 * stores the live record for the commit path and replies only when AnswerNext has queued something
 * for the path. PostRequest tells its caller the outcome and tracks failures in HttpError, while
 * PostJson and PostEvent just log what comes back.
 */
#include "data/save/net_login_mgr.h"

#include "data/save/game_data_manager.h"
#include "engine/platform/http.h"
#include "engine/platform/log.h"
#include "engine/text/json.h"

namespace game {

using engine::HttpResponse;

namespace {

const std::pair<std::string, std::string> kJsonType = {"Content-Type", "application/json"};

engine::HttpRequest JsonRequest(const std::string& address, const std::string& json, NetMgr::Headers headers) {
  headers.insert(headers.begin(), kJsonType);
  return {.url = address, .method = "POST", .headers = std::move(headers), .body = json};
}

// The reply when it reports success, else nothing.
std::optional<std::string> Successful(const std::string& reply) {
  try {
    // The fallback of -1 keeps a reply without a code from passing as success.
    if (engine::Json::Parse(reply)["code"].AsInteger(-1) == 0) return reply;
  } catch (const engine::JsonError&) {
  }
  return std::nullopt;
}

}  // namespace

void NetLoginMgr::Post(const std::string& path, const std::string&, const Reply& reply) {
  // The request's JSON isn't used: a commit of one field stores the whole record.
  if (path == Protocol::CommitInfo) GameDataManager::Instance().ClientDataToKeyValueStore();
  // Takes the oldest reply queued for this path and removes it, so it serves one request. A
  // request without a callback leaves the queue as it is.
  if (reply && replies_.contains(path))
    StartRoutine(Answer(reply, replies_.extract(replies_.lower_bound(path)).mapped()));
}

// Waits for the next frame even when after is 0, so the callback doesn't run inside Post. With
// times at 0 it isn't called at all.
engine::Routine NetLoginMgr::Answer(Reply reply, PlayedReply played) {
  co_await engine::NextFrame{};
  if (played.after > 0) co_await engine::UnscaledSeconds{played.after};
  for (int i = 0; i < played.times; ++i) reply(played.text);
}

void NetLoginMgr::PostRequest(const std::string& path, const std::string& json, const Reply& reply) {
  engine::StartHttp(JsonRequest(NetMgr::Instance().GetUrl() + path, json, {}), [reply](const HttpResponse& response) {
    bool& hadError = GameDataManager::Instance().HttpError;
    if (!response.Ok()) {
      hadError = true;
      if (reply) reply(std::nullopt);
      return;
    }
    // Only the first response after a failure logs in again, as the exchange clears the flag. A
    // response with a code other than 0 clears it too, though the caller then gets nothing.
    if (std::exchange(hadError, false)) NetMgr::Instance().publisher.Login();
    if (reply) reply(Successful(response.body));
  });
}

void NetLoginMgr::PostJson(const std::string& address, const std::string& json, const Headers& headers) {
  engine::LogWarning("Http Post Url=" + address);
  engine::HttpRequest request = JsonRequest(address, json, headers);
  request.redirects = 0;  // the signature is only for that host
  request.grace = 2;      // the report of a logout may be the last thing that the app does
  engine::StartHttp(std::move(request), [](const HttpResponse& response) {
    if (response.Ok()) engine::LogWarning("Http Post Response=" + response.body);
  });
}

void NetLoginMgr::PostEvent(const std::string& address, const std::string& json, const Headers& headers) {
  engine::Log("Post Event Json=" + json);
  for (const auto& header : headers)
    engine::Log("Post Http SetRequestHeader: K=" + header.first);  // values may be secret
  engine::StartHttp(JsonRequest(address, json, headers), [](const HttpResponse& response) {
    engine::Log(response.Ok() ? "Post Event: " + response.body
                              : "Post Event Error: " + response.error + "\n" + response.body);
  });
}

CLASS(NetLoginMgr);

}  // namespace game
