#include "app/bot/umpire.h"

#include <set>
#include <stdexcept>

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/interface/event_system.h"
#include "engine/interface/selectable.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/input.h"
#include "engine/storage/store.h"
#include "engine/text/format.h"
#include "foundation/prefs/user_prefs.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {

constexpr int kFramesBetweenStates = 30;
const std::string kStack = "item ";

// Times move on by themselves. The others are set at each start: the hero on the screens by the skin that he wears, the
// present step of the guide by the last one that was finished.
bool IsDerived(const std::string& name) {
  static const std::set<std::string> names = {"all_message.serverTime", "all_message.totalOnlineTime",
                                              "all_message.doingGuideStep", "Home.SelectedCharacter"};
  return names.contains(name);
}

void Split(const std::string& key, const std::string& text, std::map<std::string, std::string>& state) {
  try {
    const engine::Json record = engine::Json::Parse(text);
    for (auto& [name, value] : record.GetMembers()) state[key + "." + name] = value.Write();
    for (const engine::Json& stack : record["GameItemInfo"].GetItems())
      state[kStack + stack["Id"].Write()] = stack["Count"].Write();
    state.erase(key + ".GameItemInfo");
  } catch (const engine::JsonError&) {
    state[key] = text;
  }
}

std::string Start(const std::string& text) { return text.size() > 60 ? text.substr(0, 60) + "…" : text; }

std::string WithoutClock(const std::string& text) {
  engine::Json record = engine::Json::Parse(text);
  record.Set("serverTime", 0);
  return record.Write();
}

// The control that is tapped in this frame, when a burst of taps could pay with it by accident.
std::string CarelessButton() {
  const engine::EventSystem* events = engine::EventSystem::Current();
  const engine::SceneObject* tapped = events && engine::Input::MouseReleased(0) ? events->Selected() : nullptr;
  const auto* control = tapped ? tapped->Get<engine::Selectable>() : nullptr;
  return control && !control->Costs() ? tapped->Path() : "";
}

}  // namespace

void Umpire::Begin(std::string record) {
  expected_ = savedRecord_ = std::move(record);
  lastState_.clear();
  isLoaded_ = false;
  till.Begin();
  engine::Object* owner = Main::Instance().eventBus.Get();
  NetMgr::Instance().OnArenaLoaded.Add({owner, [this] { Loaded(); }});
  Main::Instance().rzItemMgr->ReportChange.Add({owner, [this](const ItemChange& change) {
                                                  till.Count(change);
                                                  if (change.count > 0) {
                                                    gotItems_ = true;
                                                    return;
                                                  }
                                                  // A skill of the run is paid for when its offer ends, whatever is
                                                  // tapped just then.
                                                  const bool isSkill = change.reason == GameItemChangedReason::BuyItem;
                                                  const std::string button = isSkill ? "" : CarelessButton();
                                                  if (!button.empty()) fault_ = button + " pays without Costs";
                                                  paid_ += engine::Format("{0} {1} for {2}; ", -change.count,
                                                                          engine::NameOf(change.type),
                                                                          engine::NameOf(change.reason));
                                                  isFree_ |= isSkill || change.reason == GameItemChangedReason::SaveMe;
                                                }});
}

void Umpire::Loaded() {
  if (std::exchange(isLoaded_, true)) return;  // the publisher's account may be logged out and in while he plays
  engine::Object* owner = Main::Instance().eventBus.Get();
  UserPrefs::OnBeforeSave().Add({owner, [this] { Saves(); }});  // after those who put their records into the store
  const std::string loaded = engine::RecordText(Record());
  if (expected_.empty() || WithoutClock(expected_) == WithoutClock(loaded)) return;
  State before, after;
  Split("all_message", expected_, before);
  Split("all_message", loaded, after);
  fault_ = "the start found another record than was saved: " + Differences(before, after, true);
}

void Umpire::Saves() {
  if (BeforeSave) BeforeSave();
  till.Saves();
  savedRecord_ = engine::Store::Instance().GetText(GameDataKey::ALL_MESSAGE);
  if (!paid_.empty()) savedWhilePaying_.push_back(Now());
}

Umpire::State Umpire::Now() const {
  State state = engine::Store::Instance().Texts();
  state.erase(GameDataKey::ALL_MESSAGE);
  Split(GameDataKey::ALL_MESSAGE, engine::RecordText(Record()), state);
  return state;
}

std::string Umpire::Differences(const State& before, const State& after, bool pricesToo) {
  std::string found;
  auto compare = [&](const std::string& name, const std::string& old, const std::string& now) {
    const bool isPrice = name.starts_with(kStack) && std::atoi(now.c_str()) < std::atoi(old.c_str());
    if (old != now && !IsDerived(name) && (pricesToo || !isPrice))
      found += engine::Format("\n  {0}: {1} -> {2}", name, Start(old), Start(now));
  };
  for (auto& [name, value] : after) {
    const auto old = before.find(name);
    compare(name, old == before.end() ? "" : old->second, value);
  }
  for (auto& [name, value] : before)
    if (!after.contains(name)) compare(name, value, "");
  return found;
}

void Umpire::EndFrame() {
  if (!fault_.empty()) throw std::runtime_error(fault_);
  till.EndFrame();
  const auto& record = NetMgr::Instance().m_body;
  if (!record) return;
  if (!engine::Store::Instance().Has(GameDataKey::ALL_MESSAGE)) {  // the player had it deleted
    savedRecord_.clear();
    till.Forget();
  }
  for (const ItemInfo& stack : record->GameItemInfo) {
    if (stack.Count < 0) throw std::runtime_error(engine::Format("there are {0} of item {1}", stack.Count, stack.Id));
  }
  if (!paid_.empty()) CheckPurchase();
  gotItems_ = false;
  if (++framesSince_ < kFramesBetweenStates) return;
  framesSince_ = 0;
  lastState_ = Now();
}

void Umpire::CheckPurchase() {
  const State now = Now();
  const std::string paid = std::exchange(paid_, {});
  const auto saved = std::exchange(savedWhilePaying_, {});
  for (const State& state : saved) {
    const std::string late = Differences(state, now, true);
    if (!late.empty()) throw std::runtime_error("paid " + paid + "and saved before the change of" + late);
  }
  const bool isFree = std::exchange(isFree_, false);
  if (!isFree && !gotItems_ && !lastState_.empty() && Differences(lastState_, now, false).empty())
    throw std::runtime_error("paid " + paid + "and got nothing");
  lastState_ = now;
}

}  // namespace game
