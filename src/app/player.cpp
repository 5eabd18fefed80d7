#include "app/player.h"

#include <stdexcept>

#include "app/bot/touch_targets.h"
#include "data/save/game_data_manager.h"
#include "data/save/net_mgr.h"
#include "engine/content/fields_json.h"
#include "engine/drawing/screen.h"
#include "engine/interface/canvas.h"
#include "engine/interface/text.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "engine/text/json.h"
#include "foundation/prefs/user_prefs.h"
#include "home/builder/builder_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/rewards/boxes_manager.h"
#include "runner/core/runner_controller.h"
#include "runner/core/runner_manager.h"
#include "runner/core/runner_state.h"
#include "runner/core/streaming/stage_data.h"
#include "runner/core/streaming/world_streaming_controller.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/state_data_type.h"
#include "shops/offers/daily_sign_in.h"

namespace game {

using namespace engine;

namespace {

struct Step {
  std::string_view name;
  int number = 1;  // the third of several is 3
};

Step TakeStep(std::string_view& path) {
  const size_t end = path.find('/');
  Step step{path.substr(0, end)};
  path = end == path.npos ? std::string_view() : path.substr(end + 1);
  const size_t open = step.name.find('[');
  if (open != step.name.npos && !ParseNumber(step.name.substr(open + 1, step.name.size() - open - 2), step.number)) {
    throw std::runtime_error("expected a number in " + std::string(step.name));
  }
  step.name = step.name.substr(0, open);
  return step;
}

// Depth first, only what can be seen. Counts `number` down on the way.
SceneObject* FindNode(SceneObject& node, std::string_view name, int& number) {
  if (!node.Active() || !Shows(node)) return nullptr;
  if (node.Name() == name && --number == 0) return &node;
  for (SceneObject* child : node.Children())
    if (SceneObject* found = FindNode(*child, name, number)) return found;
  return nullptr;
}

Value DataOf(const Json& json) {
  if (json.IsNull()) return {};
  if (json.IsText()) return json.AsText();
  if (json.IsBool()) return json.AsBool();
  if (json.IsInteger()) return int(json.AsInteger());
  if (json.IsNumber()) return float(json.AsReal());
  return Value::Of(json);
}

std::string Quote(std::string_view path) { return "\"" + std::string(path) + "\""; }

}  // namespace

SceneObject* Player::Find(std::string_view path) {
  std::vector<SceneObject*> among = RootObjects();
  SceneObject* found = nullptr;
  while (!path.empty()) {
    Step step = TakeStep(path);
    found = nullptr;
    for (size_t i = 0; i < among.size() && !found; ++i) found = FindNode(*among[i], step.name, step.number);
    if (!found) return nullptr;
    among = found->Children();
  }
  return found;
}

std::string Player::TextOf(std::string_view path) {
  SceneObject* node = Find(path);
  Text* text = node ? node->GetBelow<Text>(false) : nullptr;
  return text ? text->GetText() : std::string();
}

std::string Player::State() {
  const auto& state = Main::Instance().gameStateManager->CurrentState;
  return state ? NameOf(state->GameState) : std::string();
}

Vec2 Player::PlaceToTouch(std::string_view path) const {
  SceneObject* node = Find(path);
  if (!node || !node->Get<UiRect>() || !Canvas::Of(*node))
    throw std::runtime_error("nothing on the screen is called " + Quote(path));
  Canvas::UpdateAll();
  const Reach reach = ReachOf(*node);
  if (!reach.refusal.empty()) throw std::runtime_error(Quote(path) + " " + reach.refusal);
  return reach.middle;
}

void Player::Touch(Vec2 place, int frames) {
  Input::TouchBegins(0, place);
  for (int i = 0; i < frames; ++i) frame_();
  Input::TouchEnds(0, place);
  frame_();
  frame_();  // a free one: what the tap changed is on the screen
}

void Player::MoveFinger(Vec2 from, Vec2 to, int steps) {
  Input::TouchBegins(0, from);
  frame_();
  for (int i = 1; i <= steps; ++i) {
    Input::TouchMoves(0, Lerp(from, to, float(i) / float(steps)));
    frame_();
  }
  Input::TouchEnds(0, to);
  frame_();
  frame_();
}

void Player::Drag(std::string_view path, Vec2 by) {
  const Vec2 from = PlaceToTouch(path);
  MoveFinger(from, from + by * Canvas::Of(*Find(path))->PixelsPerUnit(), 10);
}

void Player::Swipe(std::string_view direction) {
  const Vec2 ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
  const char* names[] = {"left", "right", "up", "down"};
  const size_t way = size_t(std::find(names, names + 4, direction) - names);
  if (way == 4) throw std::runtime_error("expected left, right, up or down");
  const Vec2 size(Screen::Instance().Size()), middle = size / 2.0f;
  MoveFinger(middle, middle + ways[way] * size.x / 4.0f, 3);
}

void Player::Press(Key key) {
  Input::KeyChanges(key, true);
  frame_();
  Input::KeyChanges(key, false);
  frame_();
  frame_();
}

void Player::Type(std::string_view text) {
  Input::Types(text);
  frame_();
  frame_();
}

void Player::Open(std::string_view name, const Json& json) {
  const auto id = EnumValue<GameStates>(name);
  FCGameStateManager& states = *Main::Instance().gameStateManager;
  for (auto& state : states.AllStates) {
    if (state->GameState != id) continue;
    if (!states.ChangeState(state.get(), StateDataType::Read(*id, json)))
      throw std::runtime_error("a change of states is under way");
    frame_();
    frame_();
    return;
  }
  throw std::runtime_error("there is no game state " + std::string(name));
}

void Player::Fire(std::string_view name, const Json& json) {
  const auto action = EnumValue<GameAction>(name);
  if (!action) throw std::runtime_error("there is no action " + std::string(name));
  if (!Main::Instance().gameStateManager->FireAction(*action, DataOf(json)))
    throw std::runtime_error("the action was refused");
  frame_();
  frame_();
}

void Player::FinishGuide() {
  LoginBody* live = NetMgr::Instance().m_body.get();
  const auto stored = live ? nullptr : GameDataManager::Instance().GetDataByKeyValueStore();
  LoginBody& record = live ? *live : *stored;
  if (live) Main::Instance().viVivorGuideMgr->CancelBranch();
  ViVivorGuideMgr::MarkFinished(record);
  if (live) {
    Main::Instance().viVivorGuideMgr->Init();
    Main::Instance().boxesManager->Init();
  }
  DailySignIn::MarkToday();
  UserPrefs::SetString(GameDataKey::ALL_MESSAGE, RecordText(record));
  UserPrefs::Save();
}

RunnerController& Player::Run() {
  const auto& scene = Main::Instance().gameStateManager->StateOf<RunnerState>().sceneController;
  if (!scene) throw std::runtime_error("no run is played");
  return static_cast<RunnerController&>(*scene);
}

void Player::MeetBoss() {
  WorldStreamingController& streaming = *Run().worldStreamingController;
  if (!streaming.GetCurrentStage()->bossData) throw std::runtime_error("this stage has no boss");
  streaming.GetCurrentStage()->Reset();  // else a stage that is just over would lead on to the next, without the boss
  streaming.SwitchToBossStart();
  Run().GenerateLevelBlockbehindBoss();
}

void Player::StartRunsIn(int world) {
  RunnerManager& runs = *Main::Instance().runnerManager;
  runs.SetUniverseOverride("art");
  RZBuilderLogic& town = *Main::Instance().builderManager->BuilderLogic;
  const int last = Main::Instance().builderManager->WorldsCountMetaData() - 1;
  runs.worldBeyondTown = world > last ? std::optional(world) : std::nullopt;
  town.State.SelectedWorldIndex = town.State.CurrentWorldIndex = std::min(world, last);
  town.PutIntoPrefs();
  town.LoadFromPrefs();  // which gives each attraction there a level
}

}  // namespace game
