#include "app/scripting/game_commands.h"

#include <stdexcept>

#include "app/player.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/text/format.h"
#include "foundation/text/localization_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/core/runner_manager.h"
#include "runner/powers/runner_attribute_mgr.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"

namespace game {

namespace {

std::string Join(const GameCommands::Words& words, size_t from) {
  std::string text;
  for (size_t i = from; i < words.size(); ++i) text += (text.empty() ? "" : " ") + words[i];
  return text;
}

double Number(const std::string& word) {
  double number = 0;
  if (!engine::ParseNumber(word, number)) throw std::invalid_argument(word + " is no number");
  return number;
}

bool Compare(double value, const std::string& sign, double other, std::string* found) {
  *found = engine::Format("{0}", value);
  if (sign == "=") return value == other;
  if (sign == ">=") return value >= other;
  if (sign == "<=") return value <= other;
  if (sign == ">") return value > other;
  if (sign == "<") return value < other;
  throw std::invalid_argument("expected one of = >= <= > <");
}

// What "run NAME" means: a number of the run that is played, or was last.
double RunValue(const std::string& name) {
  const Main& root = Main::Instance();
  const RunnerStateData& run = *root.runnerManager->runnerStateData;
  auto hero = [] {
    for (engine::SceneObject* node : engine::RootObjects())
      if (auto* found = node->GetBelow<CharacterPathKinematics>()) return found;
    throw std::invalid_argument("no run is played");
  };
  if (name == "Score") return double(run.Score);
  if (name == "Coins") return run.GoldBarsCollected;
  if (name == "Hits") return run.BeHurtCnt;
  if (name == "Distance") return run.totalDistance;
  if (name == "Health") return root.runnerAttributeMgr->InGameHp();
  if (name == "Lane") return hero()->CurrentLane;
  if (name == "Height") return hero()->WorldSpacePosition.y;
  if (name == "Ducks") return hero()->IsDucking;
  throw std::invalid_argument("a run has no " + name);
}

void SetRecord(const std::string& field, const std::string& value) {
  engine::Json change = engine::Json::NewObject();
  change.Set(field, engine::Json::Parse(value));
  engine::ReadOptions options;
  options.strictNames = options.strictNumbers = true;
  if (!engine::ReadRecord(change, *NetMgr::Instance().m_body, options))
    throw std::invalid_argument("the record can't take that");
  GameDataManager::Instance().ClientDataToKeyValueStore();
}

}  // namespace

void GameCommands::ListenFor(int event) {
  if (std::find(eventIds_.begin(), eventIds_.end(), event) == eventIds_.end()) eventIds_.push_back(event);
}

void GameCommands::RootStarted() {
  EventBus& bus = *Main::Instance().eventBus;
  for (int id : eventIds_) {
    bus.AddListener(id, {&bus, [this, id](const engine::Value& data) {
                           events_.push_back(std::to_string(id) + (data ? " " + data.ToText() : ""));
                         }});
  }
}

bool GameCommands::Do(const Words& words) {
  const std::string& word = words.at(0);
  if (word == "show") {
    auto* page = engine::Resources::Load<engine::SceneObject>(words.at(1));
    if (!page) throw std::invalid_argument("there is no " + words.at(1));
    engine::Instantiate(*page, &Main::MainUI());
  } else if (word == "give" && words.at(1) == "item") {
    Main::Instance().rzItemMgr->AddItems(int(Number(words.at(2))), int(Number(words.at(3))), GameItemChangedReason::GM);
  } else if (word == "set" && words.at(1) == "record") {
    SetRecord(words.at(2), Join(words, 3));
  } else if (word == "language") {
    L10n::ChangeLanguage(words.at(1), true);
  } else if (word == "world") {
    Player::StartRunsIn(int(Number(words.at(1))));
  } else {
    return false;
  }
  return true;
}

std::optional<bool> GameCommands::Holds(const Words& condition, std::string* found) {
  const std::string& kind = condition.at(0);
  if (kind == "state") return *found = Player::State(), *found == condition.at(1);
  if (kind == "event") return HappenedNext(Join(condition, 1), found);
  if (kind == "item") {
    const auto& items = Main::Instance().rzItemMgr->GetItemDic();
    auto item = items.find(int(Number(condition.at(1))));
    return Compare(item == items.end() ? 0 : item->second->Count, condition.at(2), Number(condition.at(3)), found);
  }
  if (kind == "run") return Compare(RunValue(condition.at(1)), condition.at(2), Number(condition.at(3)), found);
  if (kind != "record") return std::nullopt;
  const auto& live = NetMgr::Instance().m_body;
  if (!live) return *found = "nobody is logged in yet", false;
  const engine::Json record = engine::WriteRecord(*live);
  const engine::Json* field = record.Find(condition.at(1));
  if (!field) throw std::invalid_argument("the record has no field " + condition[1]);
  if (field->IsNumber()) return Compare(field->AsReal(), condition.at(2), Number(condition.at(3)), found);
  *found = field->IsText() ? field->AsText() : field->Write();
  return *found == Join(condition, 3);
}

// Events are asked for in the order in which they came; others may lie between them.
bool GameCommands::HappenedNext(const std::string& event, std::string* found) {
  for (size_t i = nextEvent_; i < events_.size(); ++i) {
    if (events_[i] != event) continue;
    nextEvent_ = i + 1;
    return true;
  }
  found->clear();
  for (size_t i = nextEvent_; i < events_.size(); ++i) *found += (found->empty() ? "" : ", ") + events_[i];
  return false;
}

}  // namespace game
