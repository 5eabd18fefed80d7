#include "app/scripting/playthrough.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <string>

#include "app/bot/newcomer.h"
#include "app/scripting/play_pace.h"
#include "app/scripting/session.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/net_mgr.h"
#include "engine/drawing/camera.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/temporary_folder.h"
#include "engine/text/format.h"
#include "home/builder/builder_manager.h"
#include "home/builder/rz_builder_logic.h"
#include "progression/events/special_events_manager.h"
#include "progression/missions/main_mission_manager.h"
#include "progression/rewards/boxes_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_manager.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

namespace {

constexpr double kStuck = 1800;  // without anything new

using Reason = GameItemChangedReason;

class Playthrough {
 public:
  explicit Playthrough(const PlaythroughOptions& options);
  bool Play();

 private:
  void Frame();
  void Hear(const ItemChange& change);
  void LookAround();
  void LookAtRun();
  void Count(GameStates state);
  void Earned(const std::string& what);
  void Report(const std::string& what);
  void Fail(const std::string& why);  // it ends the play-through as well
  void PrintIncome() const;
  bool IsOver() const { return worlds_ == WorldCount() && chapters_ == int(MissionChapterMgr::List().size()); }
  static int WorldCount() { return Main::Instance().builderManager->WorldsCountMetaData(); }

  PlaythroughOptions options_;
  double inRuns_ = 0, inEvents_ = 0, onScreens_ = 0;  // seconds
  double seconds_ = 0, runStart_ = 0;
  bool failed_ = false, isRunning_ = false;
  PlayPace pace_;
  int buttons_ = 0;   // how many of the hub's buttons are open to him
  int boxes_ = 0;     // boxes in his possession
  int captains_ = 0;  // beaten in the run
  int missions_ = 0;  // done
  int chapters_ = 0;  // claimed to their last mission
  int worlds_ = 0;    // whole
  std::map<std::pair<Reason, ItemType>, int> income_;

  // Last, for the end of a session settles the run that it cuts short, and that is heard, too.
  engine::TemporaryFolder folder_;
  engine::LogWatch watch_;
  Session session_;
  Newcomer newcomer_;
};

void Print(const std::string& line) {
  std::printf("%s\n", line.c_str());
  std::fflush(stdout);  // for whoever watches a long one
}

SessionOptions OptionsFor(const std::string& store, uint32_t seed) {
  SessionOptions options;
  options.store = store;
  options.seed = seed;
  options.draw = false;
  options.stepped = true;
  return options;
}

Playthrough::Playthrough(const PlaythroughOptions& options)
    : options_(options),
      watch_([this](const engine::LogMessage& message) {
        if (IsFault(message)) Fail(message.text);
      }),
      session_(OptionsFor(folder_.Path(), options.seed)),
      newcomer_([this] { Frame(); }, options.seed) {
  while (!Main::Instance().IsInitSysteamMgr) Frame();
  RZItemMgr& items = *Main::Instance().rzItemMgr;
  items.ReportChange.Add({&items, [this](const ItemChange& change) { Hear(change); }});
}

bool Playthrough::Play() {
  while (!failed_ && !IsOver() && seconds_ < options_.hours * 3600) {
    newcomer_.GoOn();
    LookAround();
  }
  if (IsOver()) Report("everything is mended, and the story is over");
  PrintIncome();
  bool isWellPaced = false;
  Print(pace_.Report(seconds_, IsOver(), isWellPaced));
  return !failed_ && isWellPaced;
}

void Playthrough::Frame() {
  if (const Main& root = Main::Instance(); root.IsInitSysteamMgr)
    root.cameraFollowPlayer->camera->SetEnabled(false);  // nobody looks
  session_.Frame(Session::kStep);
  seconds_ += Session::kStep;
  LookAtRun();
}

void Playthrough::Hear(const ItemChange& change) {
  income_[{change.reason, change.type}] += change.count;
  if (change.reason == Reason::UpgradeBuilder) {
    pace_.Repair(seconds_);
    Earned("a repair");
  }
  if (change.count > 0 && change.reason != Reason::Endless && change.reason != Reason::RoleInit)
    Earned(engine::Format("{0}: {1} {2}", engine::NameOf(change.reason), change.count, engine::NameOf(change.type)));
}

int MissionsDone() {
  int done = 0;
  for (const MainMission& mission : MainMissionMgr::List()) {
    const auto info = Main::Instance().mainMissionManager->GetMissionInfo(mission.Id);
    if (info && info->IsDone()) ++done;
  }
  return done;
}

bool IsClaimed(int mission) {
  const auto info = Main::Instance().mainMissionManager->GetMissionInfo(mission);
  return info && info->missionType == ChapterMissionType::Reward;
}

void Playthrough::LookAround() {
  const LoginBody* record = NetMgr::Instance().m_body.get();
  if (!record) return;
  const int buttons = int(std::ranges::count(record->UnlockSysInfo, true));
  if (buttons > std::exchange(buttons_, buttons)) Earned("a new button on the hub");

  const int boxes = Main::Instance().boxesManager->GetBoxAmountByType(BoxType::Raccoon);
  if (boxes > std::exchange(boxes_, boxes)) Earned("a raccoon box");

  const auto& run = Main::Instance().runnerManager->runnerStateData;
  const int captains = run ? run->killBossCnt : 0;
  if (captains > std::exchange(captains_, captains)) Earned("a captain is beaten");

  const BuilderManager& builder = *Main::Instance().builderManager;
  const int current = builder.CurrentWorldIndex();  // stays at the last world when all are whole
  const int worlds = builder.BuilderLogic->IsFinishBuilderByWorldIndex(current) ? current + 1 : current;
  if (worlds > std::exchange(worlds_, worlds)) Report(engine::Format("world {0} is whole", worlds));

  const int missions = MissionsDone();
  if (missions > std::exchange(missions_, missions)) {
    pace_.EndMission(seconds_);
    Earned(engine::Format("mission {0} is done", missions));
  }

  const auto& chapters = MissionChapterMgr::List();
  if (chapters_ < int(chapters.size()) && IsClaimed(chapters[size_t(chapters_)].missionGroup.back()))
    Report(engine::Format("chapter {0} is finished", ++chapters_));

  if (pace_.SinceNew(seconds_) > kStuck) Fail("nothing new for half an hour; he last followed " + newcomer_.LastDeed());
}

// Where his time went.
void Playthrough::Count(GameStates state) {
  const bool isEvent = Main::Instance().specialEventsManager->IsPlayerInSpecialEventRunner;
  (state != GameStates::Runner ? onScreens_ : isEvent ? inEvents_ : inRuns_) += Session::kStep;
}

void Playthrough::LookAtRun() {
  const auto& state = Main::Instance().gameStateManager->CurrentState;
  if (!state) return;
  const GameStates id = state->GameState;
  Count(id);
  if (id == GameStates::Runner && !std::exchange(isRunning_, true)) runStart_ = seconds_;
  if (id != GameStates::GameOver && id != GameStates::SpecialEventRunnerEndUIState && id != GameStates::GameLevelEnd)
    return;
  if (!std::exchange(isRunning_, false)) return;
  pace_.EndRun();
  const RunnerStateData& data = *Main::Instance().runnerManager->runnerStateData;
  Report(engine::Format("a run of {0} s, {1} gold, {2} raccoons", int(seconds_ - runStart_),
                        data.GoldBarsCollectedAndCredited(), data.RaccoonsHitCollectedAndCredited()));
}

void Playthrough::Earned(const std::string& what) {
  pace_.Reach(seconds_);
  Report(what);
}

void Playthrough::Report(const std::string& what) { Print(ClockText(seconds_) + "  " + what); }

void Playthrough::Fail(const std::string& why) {
  Report("FAILED: " + why);
  failed_ = true;
}

void Playthrough::PrintIncome() const {
  Print(engine::Format("minutes: {0} in endless runs, {1} in the event's, {2} on screens", int(inRuns_ / 60),
                       int(inEvents_ / 60), int(onScreens_ / 60)));
  for (const auto& [source, sum] : income_)
    Print(engine::Format("{0} {1}: {2}", engine::NameOf(source.first), engine::NameOf(source.second), sum));
}

}  // namespace

bool PlayThrough(const PlaythroughOptions& options) { return Playthrough(options).Play(); }

}  // namespace game
