// What a script can expect and wait for. A new condition is a row of the table at the end, and a line in
// tests/scenarios/README.md.
#include <stdexcept>

#include "app/scripting/script.h"
#include "characters/skins/character_skin_group.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/storage/store.h"
#include "engine/text/format.h"
#include "publisher/sdk_center_manager.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "shell/main.h"

namespace game {

namespace {

using Args = const ScriptArguments&;

// The found text is returned in either case, so that a line that fails can show what was there
// instead.
Finding Equal(const std::string& found, const std::string& wanted) { return {found == wanted, found}; }

// For forms such as "item ID SIGN NUMBER": the sign is the second argument, the number the third.
Finding Compare(double value, Args args) {
  // The first argument has been used by the caller to get the value. Numbers are compared exactly
  // as doubles, without tolerance, so ">=" and "<=" suit measured values such as a distance better
  // than "=".
  const std::string& sign = args[1];
  const double other = args.Number(2);
  const std::string found = engine::Format("{0}", value);
  if (sign == "=") return {value == other, found};
  if (sign == ">=") return {value >= other, found};
  if (sign == "<=") return {value <= other, found};
  if (sign == ">") return {value > other, found};
  if (sign == "<") return {value < other, found};
  throw std::invalid_argument("expected one of = >= <= > <");
}

// Only the answer is turned round. A condition that throws, such as one with an unknown name,
// fails here too and doesn't count as "not". An inner "event" that is found still moves the
// script's place in the events.
Finding Not(Script& script, Args args) {
  const Finding finding = CheckCondition(script, SplitWords(args[0]));
  return {!finding.holds, "it holds"};
}

// An item without an entry counts as 0, so "item 7 = 0" holds for one that was never given.
Finding ItemCount(Script&, Args args) {
  const auto& items = Main::Instance().rzItemMgr->GetItemDic();
  const auto item = items.find(args.Int(0));
  return Compare(item == items.end() ? 0 : item->second->Count, args);
}

// Before the login it answers that it doesn't hold, so a wait can span the login. An unknown field
// throws instead, and a misspelt name fails at once rather than when the time is up.
Finding RecordField(Script&, Args args) {
  const auto& live = NetMgr::Instance().m_body;
  if (!live) return {false, "nobody is logged in yet"};
  const engine::Json record = engine::WriteRecord(*live);
  const engine::Json* field = record.Find(args[0]);
  if (!field) throw std::invalid_argument("the record has no field " + args[0]);
  // Numbers are compared by value, so 5 and 5.0 are equal. Texts are compared without quotes, and
  // other kinds as the JSON that is written for them, such as true; for these "=" is the only
  // sign.
  if (field->IsNumber()) return Compare(field->AsReal(), args);
  if (args[1] != "=") throw std::invalid_argument("only numbers are compared by " + args[1]);
  return Equal(field->IsText() ? field->AsText() : field->Write(), args[2]);
}

// A slot that is read as another kind gives the fallback, so two fallbacks tell its kind.
Finding Prefs(Script&, Args args) {
  // In this form "=" stands for itself and opens no place, so the wanted text is argument 1, not 2
  // as in Compare.
  const engine::Store& store = engine::Store::Instance();
  const std::string& key = args[0];
  if (!store.Has(key)) return {false, "no such key"};
  // A whole number 7 gives 7 with both fallbacks and is taken as such; a text gives 0 and then 1,
  // and goes on to the next test. The number is then compared as text, so "07" doesn't match 7.
  if (store.GetInt(key, 0) == store.GetInt(key, 1)) return Equal(std::to_string(store.GetInt(key)), args[1]);
  if (store.GetFloat(key, 0) == store.GetFloat(key, 1))
    return Equal(engine::Format("{0}", store.GetFloat(key)), args[1]);
  return Equal(store.GetText(key), args[1]);
}

// Goes through the journal from its start, so a call made long before this line counts, and the
// same call can satisfy several lines. TEXT may be any part of the call; when left out it is "",
// which every call contains. If none fits, the last call of that method is shown.
Finding Called(Script&, Args args) {
  std::string last = "no such call";
  for (const auto& call : Script::Desk().Journal()) {
    if (call.method != args[0]) continue;
    last = call.Text();
    if (last.find(args[1]) != last.npos) return {true, last};
  }
  return {false, last};
}

Finding VideoReady(Script&, Args) { return {SdkCenterManager::Instance().CheckIsHaveViedoCache(), "none is fetched"}; }

// Looked up anew on each call, so no pointer is kept that could outlive its run.
const CharacterPathKinematics& Hero() {
  for (engine::SceneObject* node : engine::RootObjects())
    if (auto* found = node->GetBelow<CharacterPathKinematics>()) return *found;
  throw std::invalid_argument("no run is played");
}

// A number of the run that is played, or was last.
double RunValue(const std::string& name) {
  // Lane, Height and Ducks need a hero in the scene and throw without one, so a wait for them has
  // to come after the run has begun. The others are read from the managers. Ducks is a bool and
  // becomes 1 or 0, to be asked for as "run Ducks = 1".
  const Main& root = Main::Instance();
  const RunnerStateData& run = *root.runnerManager->runnerStateData;
  if (name == "Score") return double(run.Score);
  if (name == "Coins") return run.GoldBarsCollected;
  if (name == "Raccoons") return run.RaccoonsHit;
  if (name == "BossHealth") return run.RemainingBossHealth;
  if (name == "Bosses") return run.killBossCnt;
  if (name == "Hits") return run.BeHurtCnt;
  if (name == "Distance") return run.totalDistance;
  if (name == "Health") return root.runnerAttributeMgr->InGameHp();
  if (name == "Lane") return Hero().CurrentLane;
  if (name == "Height") return Hero().WorldSpacePosition.y;
  if (name == "Ducks") return Hero().IsDucking;
  throw std::invalid_argument("a run has no " + name);
}

// A call answers with holds = false for what may still come, which lets a wait go on, and throws
// for what can't be judged.
struct Condition {
  const char* form;  // see ScriptArguments::Match; the first that fits is taken
  Finding (*call)(Script&, Args);
};

// The forms begin with different words, so their order doesn't matter yet. An optional text that
// is left out is compared as "": "text PATH" alone expects an empty text.
const Condition kConditions[] = {
    {"not CONDITION...", Not},

    // what the player sees
    {"state NAME", [](Script&, Args a) { return Equal(Player::State(), a[0]); }},
    {"text PATH [TEXT...]", [](Script&, Args a) { return Equal(Player::TextOf(a[0]), a[1]); }},
    {"visible PATH",
     [](Script&, Args a) {
       return Finding{Player::Find(a[0]) != nullptr, "it can't be seen"};
     }},
    {"hidden PATH",
     [](Script&, Args a) {
       return Finding{Player::Find(a[0]) == nullptr, "it can be seen"};
     }},
    {"quit",
     [](Script& s, Args) {
       return Finding{s.Running().Over(), "it runs on"};
     }},

    // what the game keeps
    {"item ID SIGN NUMBER", ItemCount},
    {"record FIELD SIGN [VALUE...]", RecordField},
    {"prefs KEY = [TEXT...]", Prefs},
    {"run NAME SIGN NUMBER", [](Script&, Args a) { return Compare(RunValue(a[0]), a); }},
    {"hero ID",
     [](Script&, Args a) { return Equal(Main::Instance().characterManager->SelectedCharacter->skinData->Id, a[0]); }},
    {"video ready", VideoReady},

    // what has happened
    {"called METHOD [TEXT...]", Called},
    {"event ID_AND_DATA...", [](Script& s, Args a) { return s.HappenedNext(a[0]); }},
    {"log TEXT...",
     [](Script& s, Args a) {
       // The log is searched from the start and never emptied, so a line from before counts and
       // can be found repeatedly, unlike an event.
       return Finding{s.Logged(a[0]), "no such line"};
     }},
};

}  // namespace

// Also called by Not for its inner condition and by the waits once they have cut off the seconds.
// "bot until 5" leaves no words at all, which must be caught here because CallRow reads the first.
Finding CheckCondition(Script& script, const Words& words) {
  if (words.empty()) throw std::invalid_argument("expected a condition");
  return CallRow(kConditions, script, words);
}

}  // namespace game
