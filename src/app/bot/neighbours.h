#pragma once
// Whoever the game talks to outside: the publisher's SDK, and in some sessions of a monkey a game server and a content
// server. Each may be silent, late, broken, or tell things twice; the same luck does the same.
#include <functional>
#include <string>

#include "engine/geometry/random.h"
#include "engine/platform/http.h"
#include "engine/text/json.h"

namespace game {

class Neighbours {
 public:
  Neighbours(engine::Random& luck, std::function<void(std::string)> note);
  // For a root that was just made. Rude ones do nothing as they are asked from the start; otherwise the SDK does, and
  // there are no servers.
  void Begin(bool rude);
  void ChangeAnswer();  // one of the SDK's, from now on
  void SpeakUnasked();  // as if the game had asked, also that a sheet was accepted or declined

 private:
  void ChangeAnswer(size_t index);  // of those that are listed
  void PlayGameServer();
  engine::PlayedAnswer AnswerOfContentServer(const engine::HttpRequest& request);

  engine::Random& luck_;
  std::function<void(std::string)> note_;
  engine::Json answers_;  // of content, by the SDK's methods
};

}  // namespace game
