#include "app/bot/monkey.h"

#include <algorithm>
#include <csignal>

#include "app/bot/any_state.h"
#include "app/bot/touch_targets.h"
#include "app/scripting/simulation.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "engine/drawing/screen.h"
#include "engine/platform/system.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"
#include "engine/text/format.h"
#include "progression/missions/main_mission_manager.h"
#include "runner/core/runner_manager.h"
#include "shell/main.h"
#include "shell/player_data.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Json;
using engine::Vec2;

namespace {

constexpr int kFramesPerSecond = 60;
// So long he finds no way out of a screen before it counts as a trap.
constexpr int kLongestStay = 240 * kFramesPerSecond;
constexpr size_t kDiaryLength = 25;

// Error lines that tell of no fault: an answer of the SDK or the content server that can't be read, what the game asks
// of the latter, and a typed sign that the font lacks.
bool IsExpected(const std::string& error) {
  static constexpr const char* kParts[] = {"解析异常",
                                           "解析字符串异常",
                                           "RZFileManager",
                                           "CDN_URI",
                                           "GetPlatformId",
                                           "FireFinishConfigDownCallback",
                                           "The font has no sign"};
  return std::ranges::any_of(kParts, [&](const char* part) { return error.find(part) != error.npos; });
}

}  // namespace

Monkey::Monkey(MonkeyOptions options)
    : options_(std::move(options)), watch_([this](const engine::LogMessage& message) {
        umpire_.till.Hear(message.text);
        if (IsFault(message) && !IsExpected(message.text)) errors_ += message.text + "\n";
      }) {
  if (const auto text = engine::ReadFile(options_.resumeFile)) {  // after a kill
    const Json resume = Json::Parse(*text);
    frame_ = int(resume["frame"].AsInteger());
    lives_ = int(resume["lives"].AsInteger());
    record_ = resume["record"].AsText();
    umpire_.till.Read(resume["till"]);
    for (const Json& deed : resume["diary"].GetItems()) diary_.push_back(deed.AsText());
    options_.session.start = {resume["clock"].AsInteger(), engine::DateKind::Local};
    engine::DeleteFileSafely(options_.resumeFile);
  }
  luck_.Seed(options_.session.seed * 1000 + uint64_t(lives_));
  umpire_.BeforeSave = [this] {
    if (diesAtSave_) Die();
  };
}

std::optional<std::string> Monkey::Play() {
  try {
    session_ = std::make_unique<Session>(options_.session);
    umpire_.Begin(record_);
    neighbours_.Begin(IsRude());
    if (lives_ == 0) Begin();
    while (frame_ < options_.seconds * kFramesPerSecond) {
      if (session_->Over()) {
        Note("the game has ended; start it again");
        Restart();
      }
      Act();
    }
    diesAtSave_ = false;  // the last one ends properly
    session_.reset();
    FailOnErrors();
    return std::nullopt;
  } catch (const std::exception& error) {
    std::string report = error.what();
    report += engine::Format("\nin {0}, second {1}, after", state_, frame_ / kFramesPerSecond);
    for (const std::string& deed : diary_) report += "\n  " + deed;
    TakePicture();
    return report;
  }
}

// Every third session is that of a new player. The others know the game, and most have money.
void Monkey::Begin() {
  if (luck_.Range(0, 3) == 0) return;
  Player::FinishGuide();
  while (frame_ < 30 * kFramesPerSecond && Player::State() != "Home") Frame();
  if (Player::State() != "Home") return;  // the login has no answer
  Record().enterEndlessCount = luck_.Range(0, 12);
  if (luck_.Range(0, 2) == 0)
    Main::Instance().mainMissionManager->SkipMissions(luck_.Range(0, int(MainMissionMgr::List().size()) + 1));
  for (ItemType currency : {ItemType::Gold, ItemType::Gems, ItemType::Token})
    if (luck_.Range(0, 4) > 0)
      Main::Instance().rzItemMgr->AddCurrency(currency, luck_.Range(1, 100000), GameItemChangedReason::GM);
  GameDataManager::SaveAll();
}

void Monkey::Frame() {
  session_->Frame(1.0 / kFramesPerSecond);
  ++frame_;
  FailOnErrors();
  umpire_.EndFrame();
  CheckThatScreensEnd();
}

void Monkey::Frames(int count) {
  for (; count > 0 && !session_->Over(); --count) Frame();
}

void Monkey::FailOnErrors() {
  if (!errors_.empty()) throw std::runtime_error(std::exchange(errors_, {}));
}

void Monkey::CheckThatScreensEnd() {
  const auto& run = Main::Instance().runnerManager->runnerStateData;  // a long one isn't a trap as long as it goes on
  const int64_t score = run ? int64_t(run->Score) : 0;
  if (Player::State() != state_ || score != score_) {
    state_ = Player::State();
    score_ = score;
    framesInState_ = 0;
  }
  if (!session_->World().AppPaused()) ++framesInState_;
  if (framesInState_ > kLongestStay) throw std::runtime_error("there is no way out of " + state_);
}

void Monkey::TakePicture() {
  if (options_.pictures.empty() || !session_) return;
  engine::Screen& screen = engine::Screen::Instance();
  screen.ShowFrames(true);
  session_->Frame(1.0 / kFramesPerSecond);
  screen.SavePicture(engine::Format("{0}/{1}.png", options_.pictures, int64_t(options_.session.seed)));
}

void Monkey::Note(std::string deed) {
  diary_.push_back(engine::Format("{0:F1} {1}: {2}", double(frame_) / kFramesPerSecond, Player::State(), deed));
  if (diary_.size() > kDiaryLength) diary_.pop_front();
}

Vec2 Monkey::AnyPlace() {
  const Vec2 size(engine::Screen::Instance().Size());
  return {luck_.Range(0.0f, size.x - 1), luck_.Range(0.0f, size.y - 1)};
}

void Monkey::Act() {
  struct Deed {
    int weight;
    void (*act)(Monkey&);
  };
  static const Deed deeds[] = {
      {500, [](Monkey& m) { m.Tap(); }},
      {30,
       [](Monkey& m) {
         const Vec2 place = m.AnyPlace();
         m.Touch(place, place, m.luck_.Range(1, 40));
       }},
      {60,
       [](Monkey& m) {
         const Vec2 from = m.AnyPlace(), to = m.AnyPlace();
         m.Touch(from, to, m.luck_.Range(2, 15));
       }},
      {100,
       [](Monkey& m) {
         static const char* ways[] = {"left", "right", "up", "down"};
         m.player_.Swipe(ways[m.luck_.Range(0, 4)]);
       }},
      {60,
       [](Monkey& m) {
         m.Note("Escape");
         m.player_.Press(engine::Key::Escape);
       }},
      {10,
       [](Monkey& m) {
         static const std::string texts[] = {"小狐狸", " ", "'; --", "\\\"{", std::string(300, 'x'), "🦝", "0", "-1"};
         m.player_.Type(texts[m.luck_.Range(0, 8)]);
       }},
      {60, [](Monkey& m) { m.Frames(m.luck_.Range(1, 300)); }},
      {40,  // a while of a run, which taps alone soon end
       [](Monkey& m) {
         for (int i = m.luck_.Range(60, 1200); i > 0 && Player::State() == "Runner"; --i) {
           LetBotPlay();
           m.Frame();
         }
       }},
      {20, [](Monkey& m) { m.OpenState(); }},
      {20, [](Monkey& m) { m.neighbours_.ChangeAnswer(); }},
      {6,
       [](Monkey& m) {
         m.neighbours_.SpeakUnasked();
         m.Frame();
       }},
      {10, [](Monkey& m) { m.Rest(); }},
      {10, [](Monkey& m) { m.MoveClock(); }},
      {6,
       [](Monkey& m) {
         const bool on = m.luck_.Range(0, 2) == 0;
         engine::System::SetReach(on ? engine::NetworkReach::LocalNetwork : engine::NetworkReach::None);
         GameDataManager::Instance().HttpError = !on;
       }},
      {3,
       [](Monkey& m) {
         m.Note("restart");
         m.Restart();
       }},
      {3, [](Monkey& m) { m.Die(); }},
      {3,  // within the game's call that saves next, perhaps between a price and its goods
       [](Monkey& m) { m.diesAtSave_ = true; }},
  };
  int all = 0;
  for (const Deed& deed : deeds) all += deed.weight;
  int choice = luck_.Range(0, all);
  for (const Deed& deed : deeds) {
    choice -= deed.weight;
    if (choice < 0) return deed.act(*this);
  }
}

void Monkey::Tap() {
  const std::vector<TouchTarget> targets = TouchTargets();
  if (targets.empty()) return Frames(10);
  const TouchTarget& target = targets[size_t(luck_.Range(0, int(targets.size())))];
  Note("tap " + target.path);
  Touch(target.middle, target.middle, 1);
  Frames(luck_.Range(0, 40));
}

void Monkey::Touch(Vec2 from, Vec2 to, int frames) {
  engine::Input::TouchBegins(0, from);
  for (int i = 1; i <= frames; ++i) {
    engine::Input::TouchMoves(0, glm::mix(from, to, float(i) / float(frames)));
    Frame();
  }
  engine::Input::TouchEnds(0, to);
  Frame();
  Frame();
}

void Monkey::OpenState() {
  if (Player::State() != "Home") return;
  const auto& states = Main::Instance().gameStateManager->AllStates;
  BaseGameState& state = *states[size_t(luck_.Range(0, int(states.size())))];
  if (NeedsMoreThanData(state)) return;
  Note("open " + state.Name());
  EnterAnyState(state);
  Frame();
}

void Monkey::Rest() {
  const double seconds = luck_.Range(0, 3) == 0 ? luck_.Range(60, 200000) : luck_.Range(1, 60);
  Note(engine::Format("{0} seconds in the background", seconds));
  session_->SetPaused(true);
  session_->MoveClock(seconds);
  Frames(3);
  session_->SetPaused(false);
  Frame();
}

void Monkey::MoveClock() {
  static constexpr int kUnits[] = {60, 3600, 86400, 30 * 86400};
  double seconds = luck_.Range(-9, 10);
  seconds *= kUnits[luck_.Range(0, 4)];
  Note(engine::Format("the clock moves by {0} seconds", seconds));
  session_->MoveClock(seconds);
  Frame();
}

void Monkey::Restart() {
  session_->Restart();
  neighbours_.Begin(IsRude());
  umpire_.Begin(umpire_.SavedRecord());
  Frame();
}

// The process dies as under a real kill; the one that watches over it starts the next.
void Monkey::Die() {
  if (options_.resumeFile.empty()) return;
  engine::Store::Instance().FinishSaving();  // else chance decides which save the next one finds
  Json resume = Json::NewObject();
  resume.Set("frame", frame_ + 1);
  resume.Set("lives", lives_ + 1);
  resume.Set("clock", session_->ClockTime().ticks);
  resume.Set("record", umpire_.SavedRecord());
  resume.Set("till", umpire_.till.Write());
  Note("killed");
  resume.Set("diary", Json::Items(diary_.begin(), diary_.end()));
  engine::WriteFileSafely(options_.resumeFile, resume.Write());
  std::raise(SIGKILL);
}

}  // namespace game
