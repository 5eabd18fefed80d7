#include "app/scripting/script.h"

#include <algorithm>
#include <csignal>
#include <sstream>
#include <stdexcept>

#include "engine/drawing/screen.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

namespace {

bool Contains(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }

// An event has to be listened for long before the line that asks for it.
std::vector<int> EventsAskedFor(const std::string& text) {
  std::vector<int> ids;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    const Words words = SplitWords(line);
    for (size_t i = 1; i + 1 < words.size(); ++i) {
      int id = 0;
      if (words[i] == "event" && engine::ParseNumber(words[i + 1], id) && !std::ranges::count(ids, id))
        ids.push_back(id);
    }
  }
  return ids;
}

}  // namespace

Script::Script(ScriptOptions options)
    : player([this] { Step(); }),
      options_(std::move(options)),
      watch_([this](const engine::LogMessage& message) { Hear(message); }) {}

std::optional<std::string> Script::Run(const std::string& text) {
  std::string line = "(the start)";
  try {
    eventIds_ = EventsAskedFor(text);
    session_ = std::make_unique<Session>(options_.session);
    ListenForEvents();
    std::istringstream lines(text);
    for (line_ = 1; std::getline(lines, line); ++line_) {
      const Words words = SplitWords(line);
      if (words.empty()) continue;
      if (words[0] == "allow") {  // holds after a kill too; in the first lines it covers the start
        DoCommand(*this, words);
      } else if (line_ > options_.linesDone) {
        DoCommand(*this, words);
        FailOnErrors();
      }
    }
    line = "(the end)";
    session_.reset();
    FailOnErrors();
    return std::nullopt;
  } catch (const std::exception& error) {
    return engine::Format("{0}: {1}\n  {2}", line_, line, error.what());
  }
}

void Script::Hear(const engine::LogMessage& message) {
  std::lock_guard lock(logLock_);
  log_.push_back(message.text);
  if (IsFault(message)) errors_.push_back(message.text);
}

void Script::FailOnErrors() {
  std::lock_guard lock(logLock_);
  for (const std::string& error : std::exchange(errors_, {})) {
    if (std::ranges::none_of(allowed_, [&](const std::string& allowed) { return Contains(error, allowed); }))
      throw std::runtime_error("an error was logged: " + error);
  }
}

bool Script::Logged(const std::string& text) {
  std::lock_guard lock(logLock_);
  return std::ranges::any_of(log_, [&](const std::string& line) { return Contains(line, text); });
}

// A film is a row of pictures, 15 a second: NAME_001.jpg and so on.
void Script::Step() {
  const int pause = std::max(1, FramesIn(1.0 / 15));
  const bool filmed = !film_.empty() && filmed_++ % pause == 0;
  Step(filmed ? engine::Format("{0}_{1:D3}.jpg", film_, filmed_ / pause + 1) : "");
}

void Script::Step(const std::string& picture) {
  const bool wanted = !picture.empty() && !options_.pictures.empty();
  auto& screen = engine::Screen::Instance();
  if (wanted) screen.ShowFrames(true);
  session_->Frame(1.0 / options_.framesPerSecond);
  if (wanted) {
    screen.ShowFrames(false);
    const std::string file = options_.pictures + "/" + picture;
    if (!screen.SavePicture(file)) throw std::runtime_error("can't write " + file);
  }
  FailOnErrors();
}

void Script::Restart() {
  session_->Restart();
  ListenForEvents();
}

void Script::ListenForEvents() {
  EventBus& bus = *Main::Instance().eventBus;
  for (int id : eventIds_) {
    bus.AddListener(id, {&bus, [this, id](const engine::Value& data) {
                           events_.push_back(std::to_string(id) + (data ? " " + data.ToText() : ""));
                         }});
  }
}

// Events are asked for in the order in which they came; others may lie between them.
Finding Script::HappenedNext(const std::string& event) {
  std::string others;
  for (size_t i = nextEvent_; i < events_.size(); ++i) {
    if (events_[i] == event) {
      nextEvent_ = i + 1;
      return {true, event};
    }
    others += (others.empty() ? "" : ", ") + events_[i];
  }
  return {false, others};
}

// The whole process dies as under a real kill; the one that watches over it starts the next, which goes on below this
// line.
void Script::Kill() {
  if (options_.resumeFile.empty()) throw std::runtime_error("nobody would start the program again");
  FailOnErrors();
  engine::WriteFileSafely(options_.resumeFile, engine::Format("{0} {1}", line_, session_->ClockTime().ticks));
  std::raise(SIGKILL);
}

// In any case the frame is stepped, so that the session is the same with and without pictures.
void Script::Picture(const std::string& name) { Step(name + ".png"); }

}  // namespace game
