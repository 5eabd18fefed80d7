#include "app/bot/neighbours.h"

#include <algorithm>

#include "data/config/tables.h"
#include "data/save/net_login_mgr.h"
#include "data/save/servers.h"
#include "engine/content/resources.h"
#include "engine/content/template_reader.h"
#include "engine/platform/desk_device.h"
#include "engine/text/format.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

using engine::Json;

namespace {

engine::DeskDevice& Desk() { return dynamic_cast<engine::DeskDevice&>(engine::Device::Current()); }

Json ListedAnswers() {
  Json answers = Json::NewObject();
  for (const std::string& path : engine::Resources::List("device")) {
    const Json* document = engine::ContentDocument(path);
    if (!document) continue;
    for (auto& [method, answer] : document->GetMembers())
      if (answer.IsObject()) answers.Set(method, answer);
  }
  return answers;
}

// Calls `change` with every list of messages in an answer, also those of its sheet's buttons.
template <class Change>
void ForMessages(Json& answer, Change change) {
  if (Json* messages = answer.Find("messages")) change(messages->GetItems());
  if (Json* sheet = answer.Find("sheet"))
    for (auto& [name, part] : sheet->GetMembers()) ForMessages(part, change);
}

}  // namespace

Neighbours::Neighbours(engine::Random& luck, std::function<void(std::string)> note)
    : luck_(luck), note_(std::move(note)) {}

void Neighbours::Begin(bool rude) {
  answers_ = ListedAnswers();
  if (!rude) return;
  for (size_t i = 0; i < answers_.Size(); ++i) ChangeAnswer(i);
  NetMgr::Instance().OnLoginComplete.Add({Main::Instance().eventBus.Get(), [this] { PlayGameServer(); }});
  Servers::Get().TablesChina = "https://content/project";
  engine::PlayTheWeb([this](const engine::HttpRequest& request) { return AnswerOfContentServer(request); });
}

// --- the SDK ---

void Neighbours::ChangeAnswer() { ChangeAnswer(size_t(luck_.Range(0, int(answers_.Size())))); }

void Neighbours::ChangeAnswer(size_t index) {
  const auto& [method, listed] = answers_.GetMembers()[index];
  Json answer = listed;
  const int way = luck_.Range(0, 7);
  const float delay = luck_.Range(0.5f, 20.0f);
  if (way == 0) answer = {};
  if (way == 6) answer.Remove("sheet");
  ForMessages(answer, [&](Json::Items& messages) {
    const Json::Items once = messages;
    if (way == 1) messages.insert(messages.end(), once.begin(), once.end());
    if (way == 2)
      for (Json& message : messages) message.Set("after", double(delay));
    if (way == 3)
      for (Json& message : messages) message.Set("text", "{\"code\": 1, \"result\": false}");
    if (way == 4) std::ranges::reverse(messages);
    if (way == 5) {
      for (Json& message : messages)
        if (Json* text = message.Find("text"); text && text->Find("ad_position_id")) text->Set("ad_position_id", "9");
    }
  });
  static const char* ways[] = {"is silent",        "speaks twice",  "is late",   "fails",
                               "speaks backwards", "names another", "never ends"};
  note_(engine::Format("{0} {1}", method, ways[way]));
  Desk().AnswerAlways(method, answer);
}

void Neighbours::SpeakUnasked() {
  const auto& [method, listed] = answers_.GetMembers()[size_t(luck_.Range(0, int(answers_.Size())))];
  Json answer = listed, all = Json::NewArray();
  ForMessages(answer, [&](const Json::Items& messages) {
    for (const Json& message : messages) all.Add(message);
  });
  note_("unasked answer to " + method);
  Desk().AnswerNext("unasked", Json(Json::Members{{"messages", all}}));
  Desk().Call(Desk().Find("Monkey", ""), "unasked", {std::to_string(luck_.Range(1, 120)), std::string("no order")});
}

// --- the servers ---

// What it says to the next requests of each path; those after them stay without an answer.
void Neighbours::PlayGameServer() {
  static const std::pair<const char*, std::string> replies[] = {
      {Protocol::ArenaEnter, R"({"nowSeason": 4, "countdown": 90000, "lstRankIds": 2, "rankIdx": 80, "score": 900})"},
      {Protocol::ArenaRankInfo, R"({"rankList": [{"name": "阿狐", "score": 9000}, {"name": "小獭", "score": 7000}]})"},
      {Protocol::ArenaSignUp, R"({"status": 1})"},
      {Protocol::ArenaGetRankReward, R"({"status": 1})"},
      {Protocol::ArenaSubmitScore, R"({"score": 100, "rankIdx": 12})"}};
  NetLoginMgr& server = *Main::Instance().Get<NetLoginMgr>();
  for (const auto& [path, body] : replies) {
    const std::string text = R"({"code": 0, "body": )" + body + "}";
    for (int i = 0; i < 40; ++i) {
      const float delay = luck_.Range(0.5f, 20.0f);
      const NetLoginMgr::PlayedReply ways[] = {
          {text}, {text, 0, 2}, {text, delay}, {text.substr(0, 30)}, {R"({"code":1})"}, {}};
      server.AnswerNext(path, ways[luck_.Range(0, int(std::size(ways)))]);
    }
  }
}

// Newer tables that are those of the game, or what is left of them on the way.
engine::PlayedAnswer Neighbours::AnswerOfContentServer(const engine::HttpRequest& request) {
  static const std::string tables = ShippedTables().Write();
  engine::PlayedAnswer answer;
  answer.after = luck_.Range(0.0f, 20.0f);
  if (luck_.Range(0, 5) == 0) {
    answer.response.error = "nothing came";
    return answer;
  }
  answer.response.status = 200;
  answer.response.body =
      request.url.ends_with(kTablesFile) ? tables : engine::Format("{0}#{1}", kTablesFile, luck_.Range(0, 5));
  if (luck_.Range(0, 4) == 0) answer.response.body.resize(answer.response.body.size() / 2);
  return answer;
}

}  // namespace game
