#include "app/scripting/script.h"

#include <csignal>
#include <cstdio>
#include <sstream>

#include "app/scripting/simulation.h"
#include "engine/content/resources.h"
#include "engine/drawing/screen.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"

namespace game {

using engine::ParseNumber;

class Script::Failed : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

namespace {

std::vector<std::string> SplitWords(const std::string& line) {
  std::istringstream stream(line);
  std::vector<std::string> words;
  for (std::string word; stream >> word && word[0] != '#';) words.push_back(word);
  return words;
}

std::string Join(const std::vector<std::string>& words, size_t from, size_t to = std::string::npos) {
  std::string text;
  for (size_t i = from; i < std::min(to, words.size()); ++i) text += (text.empty() ? "" : " ") + words[i];
  return text;
}

double Number(const std::string& word) {
  double number = 0;
  if (!ParseNumber(word, number)) throw std::invalid_argument(word + " is no number");
  return number;
}

double ClockMove(const std::string& word) {  // +1d, +30m, -2h, +15s
  static const std::string kUnits = "smhd";
  static const double kSeconds[] = {1, 60, 3600, 86400};
  size_t unit = word.empty() ? std::string::npos : kUnits.find(word.back());
  if (unit == std::string::npos) throw std::invalid_argument("expected a time such as +1d");
  return Number(word.substr(0, word.size() - 1)) * kSeconds[unit];
}

engine::Key KeyNamed(const std::string& name) {
  if (auto key = engine::EnumValue<engine::Key>(name)) return *key;
  throw std::invalid_argument("there is no key " + name);
}

}  // namespace

Script::Script(Session& session, ScriptOptions options)
    : session_(session), options_(std::move(options)), player_([this] { Step(); }) {
  listener_ = engine::AddLogListener([this](const engine::LogMessage& message) {
    log_.push_back(message.text);
    if (!IsFault(message)) return;
    for (auto& allowed : allowed_)
      if (message.text.find(allowed) != std::string::npos) return;
    if (error_.empty()) error_ = message.text;
  });
}

Script::~Script() { engine::RemoveLogListener(listener_); }

bool Script::Run() {
  std::optional<std::string> text = engine::ReadFile(options_.file);
  if (!text) return std::fprintf(stderr, "there is no script %s\n", options_.file.c_str()), false;
  std::string line;
  for (std::istringstream lines(*text); std::getline(lines, line);) {
    Words words = SplitWords(line);
    for (size_t i = 1; i + 1 < words.size(); ++i)
      if (words[i] == "event") game_.ListenFor(int(Number(words[i + 1])));
  }
  game_.RootStarted();
  std::istringstream lines(*text);
  for (line_ = 1; std::getline(lines, line); ++line_) {
    Words words = SplitWords(line);
    if (words.empty() || line_ <= options_.firstLine) {
      if (!words.empty() && words[0] == "allow") allowed_.push_back(Join(words, 1));
      continue;
    }
    try {
      Do(words);
      if (!error_.empty()) throw Failed("an error was logged: " + error_);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s:%zu: %s\n  %s\n", options_.file.c_str(), line_, line.c_str(), error.what());
      return false;
    }
  }
  return true;
}

void Script::Step() { session_.Frame(1.0 / options_.framesPerSecond); }

void Script::Steps(double seconds) {
  for (int i = 0, count = int(seconds * options_.framesPerSecond + 0.5); i < count; ++i) Step();
}

void Script::Do(const Words& words) {
  const std::string& word = words[0];
  if (word == "wait")
    Wait(words);
  else if (word == "bot") {
    for (int i = int(Number(words.at(1)) * options_.framesPerSecond + 0.5); i > 0; --i) LetBotPlay(), Step();
  } else if (word == "expect")
    Expect(words);
  else if (word == "allow")
    allowed_.push_back(Join(words, 1));
  else if (word == "clock")
    session_.MoveClock(ClockMove(words.at(1)));
  else if (word == "background")
    session_.SetPaused(true);
  else if (word == "resume")
    session_.SetPaused(false);
  else if (word == "restart")
    session_.Restart(), game_.RootStarted();
  else if (word == "kill")
    Kill();
  else if (word == "scene") {
    if (!session_.ShowScene(words.at(1))) throw Failed("there is no scene " + words.at(1));
  } else if (word == "device") {
    auto* device = dynamic_cast<engine::DeskDevice*>(&engine::Device::Current());
    if (!device) throw Failed("this device takes no answers");
    device->AnswerNext(words.at(1), words.at(2) == "silence" ? engine::Json() : engine::Json::Parse(Join(words, 2)));
  } else if (word == "picture")
    Picture(words.at(1));
  else if (word == "tap")
    player_.Tap(words.at(1));
  else if (word == "hold")
    player_.Hold(words.at(1), int(Number(words.at(2)) * options_.framesPerSecond));
  else if (word == "drag")
    player_.Drag(words.at(1), {float(Number(words.at(2))), float(Number(words.at(3)))});
  else if (word == "swipe")
    player_.Swipe(words.at(1));
  else if (word == "type")
    player_.Type(Join(words, 1));
  else if (word == "key")
    player_.Press(KeyNamed(words.at(1)));
  else if (word == "open")
    player_.Open(words.at(1), words.size() > 2 ? engine::Json::Parse(Join(words, 2)) : engine::Json());
  else if (word == "screen")
    engine::Screen::Instance().ResizeWindow({int(Number(words.at(1))), int(Number(words.at(2)))});
  else if (!game_.Do(words))
    throw Failed("there is no command " + word);
}

void Script::Wait(const Words& words) {
  double seconds = 0;
  if (words.size() == 2 && ParseNumber(words[1], seconds)) return Steps(seconds);
  double most = Number(words.back());
  Words condition(words.begin() + 1, words.end() - 1);
  std::string found;
  for (double waited = 0; !Holds(condition, &found); waited += 1.0 / options_.framesPerSecond) {
    if (waited >= most) throw Failed("it never held; at the end: " + found);
    Step();
    if (!error_.empty()) return;
  }
}

void Script::Expect(const Words& words) {
  std::string found;
  if (!Holds(Words(words.begin() + 1, words.end()), &found)) throw Failed("found: " + found);
}

bool Script::Holds(const Words& condition, std::string* found) {
  const std::string& kind = condition.at(0);
  if (kind == "log") {
    std::string text = Join(condition, 1);
    for (auto& line : log_)
      if (line.find(text) != std::string::npos) return true;
    *found = "no such line";
    return false;
  }
  if (kind == "text") return *found = Player::TextOf(condition.at(1)), *found == Join(condition, 2);
  if (kind == "visible") return *found = "it can't be seen", Player::Find(condition.at(1)) != nullptr;
  if (kind == "hidden") return *found = "it can be seen", Player::Find(condition.at(1)) == nullptr;
  if (kind == "quit") return *found = "it runs on", session_.Over();
  if (auto holds = game_.Holds(condition, found)) return *holds;
  throw Failed("there is no condition " + kind);
}

// The whole process dies as under a real kill; the one that watches over it starts the next, which goes on below this
// line.
void Script::Kill() {
  if (options_.resumeFile.empty()) throw Failed("nobody would start the program again");
  engine::WriteFileSafely(options_.resumeFile, engine::Format("{0} {1}", line_, session_.ClockTime().ticks));
  std::raise(SIGKILL);
}

void Script::Picture(const std::string& name) {
  auto& screen = engine::Screen::Instance();
  bool wanted = !options_.pictures.empty();
  screen.ShowFrames(wanted);
  Step();  // in any case, so that the session is the same with and without pictures
  screen.ShowFrames(false);
  std::string file = options_.pictures + "/" + name + ".png";
  if (wanted && !screen.SavePicture(file)) throw Failed("can't write " + file);
}

}  // namespace game
