// What a script can do. A new command is a row of the table at the end, and a line in
// tests/scenarios/README.md.
#include <stdexcept>

#include "app/scripting/script.h"
#include "app/scripting/simulation.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_login_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/content/resources.h"
#include "engine/drawing/screen.h"
#include "engine/platform/system.h"
#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/missions/runner_task_data_manager.h"
#include "publisher/sdk/rz_sdk.h"
#include "runner/core/runner_controller.h"
#include "runner/track/pickups/pick_ups_controller.h"
#include "shell/main.h"

namespace game {

namespace {

using Args = const ScriptArguments&;

// "wait 0.5" at 60 frames a second takes int(30 + 0.5) = 30 steps; 0.004 seconds rounds to none.
// Each step also judges the logged errors, so the wait breaks off in the frame that logged one
// which isn't allowed.
void WaitSeconds(Script& script, Args args) {
  for (int i = script.FramesIn(args.Number(0)); i > 0; --i) script.Step();
}

// Looks at the condition before each step and once more after the last: 2 seconds at 60 frames a
// second are up to 120 steps and 121 looks. One that holds already costs no frame, so the
// session's time doesn't move. The bot's variant differs only in its turn before each step.
template <bool botPlays>
void WaitUntil(Script& script, Args args) {
  // The form has put the words together with single blanks, so splitting gives the same words
  // again. The last is the time limit and has to go before the rest is matched: "state Home 5" is
  // the condition "state Home" for 5 seconds.
  Words condition = SplitWords(args[0]);
  double seconds = 0;
  if (!engine::ParseNumber(condition.back(), seconds)) throw std::invalid_argument("expected seconds at the end");
  condition.pop_back();
  // The loop has no end condition of its own, because the check must come between the last step
  // and giving up. With zero or negative seconds the condition is still looked at once. A
  // condition that throws, rather than answering that it doesn't hold, ends the wait at once.
  for (int left = script.FramesIn(seconds);; --left) {
    const Finding finding = CheckCondition(script, condition);
    if (finding.holds) return;
    if (left <= 0) throw std::runtime_error("it never held; at the end: " + finding.found);
    if (botPlays) LetBotPlay();
    script.Step();
  }
}

// Judges the moment that the line before has left, without stepping a frame. What needs a frame to
// show up has to be waited for instead. An "event" that is found here is used up, as it is in a
// wait.
void Expect(Script& script, Args args) {
  const Finding finding = CheckCondition(script, SplitWords(args[0]));
  if (!finding.holds) throw std::runtime_error("found: " + finding.found);
}

// The bot has its turn ahead of every frame, as in WaitUntil<true>, but here the time is always
// played to the end unless a step throws.
void RunBot(Script& script, Args args) {
  for (int i = script.FramesIn(args.Number(0)); i > 0; --i) {
    LetBotPlay();
    script.Step();
  }
}

// The name has to be one of engine::Key's own; any other fails the line before the player touches
// anything.
void PressKey(Script& script, Args args) {
  const auto key = engine::EnumValue<engine::Key>(args[0]);
  if (!key) throw std::invalid_argument("there is no key " + args[0]);
  script.player.Press(*key);
}

// The last letter gives the unit and the rest the count, which may be negative: "-2h" finds "h" at
// 2, so -2 * kSeconds[2] moves the clock by -7200 seconds. A bare "30" ends in no unit and throws.
void MoveClock(Script& script, Args args) {  // +1d, +30m, -2h, +15s
  // Each letter stands at the same index as its length in kSeconds, so the two must be changed
  // together.
  constexpr std::string_view kUnits = "smhd";
  constexpr double kSeconds[] = {1, 60, 3600, 86400};
  const std::string& time = args[0];
  const size_t unit = kUnits.find(time.back());
  double count = 0;
  if (unit == kUnits.npos || !engine::ParseNumber(time.substr(0, time.size() - 1), count))
    throw std::invalid_argument("expected a time such as +1d");
  script.Running().MoveClock(count * kSeconds[unit]);
}

void ShowScene(Script& script, Args args) {
  if (!script.Running().ShowScene(args[0])) throw std::invalid_argument("there is no scene " + args[0]);
}

// What is loaded serves as the template, and an instance of it is put below the main UI. The path
// is checked first because a null pointer would be dereferenced in the call.
void ShowPage(Script&, Args args) {
  auto* page = engine::Resources::Load<engine::SceneObject>(args[0]);
  if (!page) throw std::invalid_argument("there is no " + args[0]);
  engine::Instantiate(*page, &Main::MainUI());
}

void ResizeWindow(Script&, Args args) { engine::Screen::Instance().ResizeWindow({args.Int(0), args.Int(1)}); }

// Saved in the same command, since a later "kill" ends the process by a signal that leaves no
// chance to save.
void GiveItem(Script&, Args args) {
  Main::Instance().rzItemMgr->AddItems(args.Int(0), args.Int(1), GameItemChangedReason::GM);
  GameDataManager::SaveAll();
}

void FinishMissions(Script&, Args args) {
  if (!Main::Instance().IsInitSysteamMgr) throw std::runtime_error("nobody is logged in yet");
  // Without a COUNT the argument is "", which Int would refuse as no number, so the length of the
  // whole mission list is passed instead.
  Main::Instance().mainMissionManager->SkipMissions(args[0].empty() ? int(MainMissionMgr::List().size()) : args.Int(0));
}

// As the run or the builder would. One frame follows, in which the run's display notices it.
void ReportGoal(Script& script, Args args) {
  const auto goal = engine::EnumValue<GoalType>(args[0]);
  if (!goal) throw std::invalid_argument("there is no goal " + args[0]);
  // This goal is reported to the mission manager, every other to the run's task manager. Only the
  // latter takes the token, which is "" when the line has none; for UpgradeAttractions a token is
  // accepted by the form but has no effect.
  if (*goal == GoalType::UpgradeAttractions)
    Main::Instance().mainMissionManager->SetRunnerOutsideProgress(*goal, args.Int(1));
  else
    Main::Instance().runnerTaskDataManager->TryToUpdateGoal(*goal, args.Int(1), args[2]);
  script.Step();
}

void GiveBoost(Script&, Args args) {
  const auto boost = engine::EnumValue<BoostType>(args[0]);
  if (!boost) throw std::invalid_argument("there is no boost " + args[0]);
  Player::Run().pickUpsController->PickupBoost(*boost);
}

// Works on the live record, which is there only after a login. The value is JSON, so a text needs
// its quotes while a number or true stands bare.
void SetRecord(Script&, Args args) {
  LoginBody* record = NetMgr::Instance().m_body.get();
  if (!record) throw std::runtime_error("nobody is logged in yet");
  // An object with this single field goes through the same reader as a whole record, so no field
  // needs code of its own here.
  engine::Json change = engine::Json::NewObject();
  change.Set(args[0], args.Json(1));
  engine::ReadOptions options;
  options.strictNames = options.strictNumbers = true;
  if (!engine::ReadRecord(change, *record, options)) throw std::invalid_argument("the record can't take that");
  // Reached only when the reader took the change; a refused one has thrown before anything is
  // passed on to the store.
  GameDataManager::Instance().ClientDataToKeyValueStore();
}

// The store tells whole numbers, reals and texts apart. Quotes make a text of a number, as times and 64-bit numbers
// are.
void SetPrefs(Script&, Args args) {
  const std::string& key = args[0];
  const std::string& text = args[1];
  int whole = 0;
  float real = 0;
  // The order decides the kind: "5" is stored as a whole number, "0.5" as a real, and "abc" as a
  // text. A real needs its point, so "1e3" isn't stored as one. A text in quotes is read as JSON,
  // which takes the quotes off and resolves escapes.
  if (engine::ParseNumber(text, whole))
    UserPrefs::SetInt(key, whole);
  else if (text.find('.') != text.npos && engine::ParseNumber(text, real))
    UserPrefs::SetFloat(key, real);
  else
    UserPrefs::SetString(key, text.starts_with('"') ? args.Json(1).AsText() : text);
  UserPrefs::Save();
}

// The reach that the device reports and the data manager's own flag are separate, and the flag has
// the opposite sense. They are set together so that the two don't contradict each other.
void SetNetwork(bool on) {
  engine::System::SetReach(on ? engine::NetworkReach::LocalNetwork : engine::NetworkReach::None);
  GameDataManager::Instance().HttpError = !on;
}

// The call is a plain function pointer, so a lambda in a row can't capture; all it works with
// comes from the script, the arguments or the game's globals.
struct Command {
  const char* form;  // see ScriptArguments::Match; the first that fits is taken
  void (*call)(Script&, Args);
};

// Order matters where forms overlap, as CallRow takes the first that fits. "device X silence"
// would also fit "device NAME JSON...", and "film end" would fit "film NAME", so the narrower row
// stands above. "wait 2" fits the first row, while "wait quit 5" has a word too many for it and
// falls to the second. A new row with small words belongs above one that has an open place there.
const Command kCommands[] = {
    {"wait SECONDS", WaitSeconds},
    {"wait CONDITION...", WaitUntil<false>},
    {"expect CONDITION...", Expect},
    {"allow TEXT...", [](Script& s, Args a) { s.Allow(a[0]); }},

    // the player's hands
    {"tap PATH", [](Script& s, Args a) { s.player.Tap(a[0]); }},
    {"hold PATH SECONDS", [](Script& s, Args a) { s.player.Hold(a[0], s.FramesIn(a.Number(1))); }},
    {"drag PATH X Y",
     [](Script& s, Args a) {
       s.player.Drag(a[0], {a.Number(1), a.Number(2)});
     }},
    {"swipe DIRECTION", [](Script& s, Args a) { s.player.Swipe(a[0]); }},
    {"type TEXT...", [](Script& s, Args a) { s.player.Type(a[0]); }},
    {"key NAME", PressKey},
    {"bot SECONDS", RunBot},
    {"bot until CONDITION...", WaitUntil<true>},

    // short cuts through the game
    {"open STATE [DATA...]", [](Script& s, Args a) { s.player.Open(a[0], a.Json(1)); }},
    {"action NAME [DATA...]", [](Script& s, Args a) { s.player.Fire(a[0], a.Json(1)); }},
    {"finish guide", [](Script&, Args) { Player::FinishGuide(); }},
    {"debug on", [](Script&, Args) { Main::Instance().FlushDebugStatus(true); }},
    {"finish missions [COUNT]", FinishMissions},
    {"goal TYPE AMOUNT [TOKEN]", ReportGoal},
    {"boost NAME", GiveBoost},
    {"give item ID COUNT", GiveItem},
    {"set record FIELD JSON...", SetRecord},
    {"set prefs KEY TEXT...", SetPrefs},
    {"boss soon", [](Script&, Args) { Player::Run().DebugOpenBossFight(); }},
    {"boss weak", [](Script&, Args) { Player::Run().DebugChangeBossHealth(); }},
    {"boss", [](Script&, Args) { Player::MeetBoss(); }},
    {"world NUMBER", [](Script&, Args a) { Player::StartRunsIn(a.Int(0)); }},
    {"language CODE",
     [](Script&, Args a) { L10n::ChangeLanguage(a[0] == LanguageCodes::Chinese ? "chinese" : a[0], true); }},
    {"scene PATH", ShowScene},
    {"show PATH", ShowPage},

    // the device
    {"device NAME silence", [](Script&, Args a) { Script::Desk().AnswerNext(a[0], {}); }},
    {"device NAME always JSON...", [](Script&, Args a) { Script::Desk().AnswerAlways(a[0], a.Json(1)); }},
    {"device NAME JSON...", [](Script&, Args a) { Script::Desk().AnswerNext(a[0], a.Json(1)); }},
    {"message METHOD [TEXT...]", [](Script&, Args a) { engine::Device::Send(RZSDK::kReceiver, a[0], a[1]); }},
    {"reply PATH TEXT...",
     [](Script&, Args a) {
       // The bare word null gives an empty optional, so that exact text can't be sent as a reply.
       // The other branch is wrapped explicitly to give both branches one type.
       const std::string& text = a[1];
       Main::Instance().Get<NetLoginMgr>()->AnswerNext(a[0], {text == "null" ? std::nullopt : std::optional(text)});
     }},
    {"network off", [](Script&, Args) { SetNetwork(false); }},
    {"network on", [](Script&, Args) { SetNetwork(true); }},
    {"clock TIME", MoveClock},
    {"background", [](Script& s, Args) { s.Running().SetPaused(true); }},
    {"resume", [](Script& s, Args) { s.Running().SetPaused(false); }},
    {"restart", [](Script& s, Args) { s.Restart(); }},
    {"kill", [](Script& s, Args) { s.Kill(); }},
    {"screen WIDTH HEIGHT", ResizeWindow},
    {"film end", [](Script& s, Args) { s.Film({}); }},
    {"film NAME", [](Script& s, Args a) { s.Film(a[0]); }},
    {"picture NAME", [](Script& s, Args a) { s.Picture(a[0]); }},
};

}  // namespace

// The words mustn't be empty, since CallRow reads the first one when no form fits; Script::Run
// skips blank lines and pure remarks for this reason.
void DoCommand(Script& script, const Words& words) { CallRow(kCommands, script, words); }

}  // namespace game
