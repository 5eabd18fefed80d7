#include "progression/missions/main_mission_manager.h"

#include "characters/grades/vi_vivor_mgr.h"
#include "characters/skins/vi_vivor_skin_mgr.h"
#include "data/config/shop_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "engine/text/format.h"
#include "foundation/events/common_events.h"
#include "home/builder/builder_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "progression/missions/main_mission_global_instance.h"
#include "progression/missions/runner_task_data_manager.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "progression/stored_record.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

CLASS(MainMissionManager);

namespace {

using State = ChapterMissionType;

// Where the next reward waits, and its mission's id, "2.3 17": newer tables may move the mission. An older version
// leaves this alone when it claims rewards; then the place isn't that of the record.
constexpr const char* kNextReward = "MainMission.NextReward";
constexpr auto kReason = GameItemChangedReason::MainMission;

int ChapterCount() { return int(MissionChapterMgr::List().size()); }
const std::vector<int>& MissionsOf(int chapter) { return MissionChapterMgr::List()[size_t(chapter)].missionGroup; }

int ChapterIndexOf(int chapterId) {
  for (int index = 0; index < ChapterCount(); ++index)
    if (MissionChapterMgr::List()[size_t(index)].Id == chapterId) return index;
  return -1;
}

// How many missions of the story come before that place.
int MissionsBefore(int chapter, int index) {
  for (int earlier = 0; earlier < chapter; ++earlier) index += int(MissionsOf(earlier).size());
  return index;
}

// How many missions of the story come before the one with that id, which the present tables may have dropped.
int MissionsBeforeId(int64_t missionId) {
  int before = 0;
  for (const MissionChapter& chapter : MissionChapterMgr::List())
    before += int(std::ranges::count_if(chapter.missionGroup, [missionId](int id) { return id < missionId; }));
  return before;
}

// The place after so many missions; past the end of the last chapter when those are all.
std::pair<int, int> PlaceAfter(int missions) {
  int chapter = 0;
  for (; chapter + 1 < ChapterCount() && missions >= int(MissionsOf(chapter).size()); ++chapter)
    missions -= int(MissionsOf(chapter).size());
  return {chapter, std::min(missions, int(MissionsOf(chapter).size()))};
}

const MainMission& MissionRow(int missionId) {
  if (const MainMission* row = MainMissionMgr::Find(missionId)) return *row;
  throw std::out_of_range(engine::Format("there is no main mission {0}", missionId));
}

int TargetAmount(int missionId) {
  const std::vector<int>& config = MissionRow(missionId).config;
  return config.at(config.size() == 1 ? 0 : 1);
}

MainMissionInfo NewInfo(int missionId, State state) {
  MainMissionInfo info{missionId, state, 0, TargetAmount(missionId)};
  if (info.IsDone()) info.curNum = info.totalNum;
  return info;
}

bool IsPlace(int chapter, int index) {
  if (chapter < 0 || chapter >= ChapterCount()) return false;
  const int count = int(MissionsOf(chapter).size());
  return index >= 0 && (index < count || (index == count && chapter == ChapterCount() - 1));
}

std::string RewardPlace(const MainMissionGoalState& goal) {
  return engine::Format("{0}.{1} ", goal.CurRewardChapterIndex, goal.CurMissionRewardIndex);
}

// The mission whose reward is claimed next: by the present tables, and as it was stored. 0 when there is none.
int NextReward(const MainMissionGoalState& goal) {
  const std::vector<int>& missions = MissionsOf(goal.CurRewardChapterIndex);
  const auto index = size_t(goal.CurMissionRewardIndex);
  return index < missions.size() ? missions[index] : 0;
}
int StoredNextReward(const MainMissionGoalState& stored) {
  const std::string text = UserPrefs::GetString(kNextReward), place = RewardPlace(stored);
  int id = 0;
  if (text.starts_with(place)) engine::ParseNumber(std::string_view(text).substr(place.size()), id);
  return id;
}

// Its places are those of the present tables.
bool FitsTables(const MainMissionGoalState& stored) {
  const int chapter = ChapterIndexOf(stored.ChapterId);
  const int next = StoredNextReward(stored);
  return IsPlace(chapter, stored.CurMissionIndex) &&
         IsPlace(stored.CurRewardChapterIndex, stored.CurMissionRewardIndex) &&
         (next == 0 || next == NextReward(stored)) &&
         std::ranges::equal(stored.missionInfos, MissionsOf(chapter), {}, &MainMissionInfo::id);
}

int FinishedMissions(const MainMissionGoalState& goal) {
  return MissionsBefore(ChapterIndexOf(goal.ChapterId), goal.CurMissionIndex);
}
int ClaimedMissions(const MainMissionGoalState& goal) {
  return MissionsBefore(goal.CurRewardChapterIndex, goal.CurMissionRewardIndex);
}

// Just before the present mission is finished. In newer tables a chapter may also end outside of a run.
void PayForChapterEnd(MainMissionManager& missions) {
  if (Cursors().ShouldShowChapterReward()) missions.GrantChapterReward(Cursors().CurChapter());
}

}  // namespace

std::string HighlightMissionText(std::string_view text) {
  std::string shown;
  bool highlighted = false;
  for (char sign : text) {
    if (sign != '|') {
      shown += sign;
      continue;
    }
    highlighted = !highlighted;
    shown += highlighted ? "<color=#E73911>" : "</color>";
  }
  return highlighted ? shown + "</color>" : shown;
}

std::string MainMissionGoalState::ToJson() const {
  MainMissionGoalState stored = *this;
  stored.TokenId = TokenId.value_or("");
  return engine::RecordText(stored);
}

// --- the stored record ---

void MainMissionManager::Init() {
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_FILE_CONFIG_DOWN_FINISH,
                                         {this, &MainMissionManager::OnTablesLoaded});
  curRunerAmount = 0;
  curRunnerIsFinish = false;
  RefreshCurChapterMission();
}

void MainMissionManager::RefreshCurChapterMission() {
  if (ChapterCount() == 0) return;  // without the table there is no story, and what is stored stays
  LoadFromPrefs();
  Cursors().LoadCelebrated();
  // A newer table may ask for repairs where the older one didn't, and he may have made them all.
  const int before = CurMissionId();
  UpgradeAttractions(Main::Instance().builderManager->GetBuilderScore());
  if (CurMissionId() != before) SaveToPrefs();
}

// Only the player's part of the stored record counts: how many missions he has finished and claimed, and how far he is
// in the present one. A newer version or a download may have changed all else.
void MainMissionManager::LoadFromPrefs() {
  const std::string text = UserPrefs::GetString(MainMissionData);
  MainMissionGoalState stored;
  const bool isRecord = ReadRecordText(text, stored) && stored.GetMainMissionById(stored.MissionId);
  if (isRecord && !FitsTables(stored)) return GoOnInNewTables(stored);
  if (isRecord && ClaimedMissions(stored) <= FinishedMissions(stored)) {
    mainMissionGoalsState = stored;
    return SetPlace(FinishedMissions(stored), ClaimedMissions(stored));
  }
  if (!text.empty()) BlLog::ErrorT("Progression", "the stored {0} is damaged; a new one begins", MainMissionData);
  InitFirstMission();
}

void MainMissionManager::InitFirstMission() { SkipMissions(0); }

// Mission ids grow in the order of play, so the story goes on at the one where the player was, or at the next one that
// is left, and the rewards that waited for him still do.
void MainMissionManager::GoOnInNewTables(const MainMissionGoalState& stored) {
  const MainMissionInfo& last = *stored.GetMainMissionById(stored.MissionId);
  const int finished = MissionsBeforeId(int64_t(last.id) + (last.IsDone() ? 1 : 0));
  int claimed = finished;
  for (const MainMissionInfo& info : stored.missionInfos)
    if (info.missionType == State::Finish) claimed = std::min(claimed, MissionsBeforeId(info.id));
  const bool earlierOnesMayWait = stored.missionInfos[0].missionType != State::Reward;
  if (const int next = StoredNextReward(stored); next != 0)
    claimed = std::min(finished, MissionsBeforeId(next));
  else if (earlierOnesMayWait && IsPlace(stored.CurRewardChapterIndex, stored.CurMissionRewardIndex))
    claimed = std::min(claimed, ClaimedMissions(stored));  // older versions stored no id
  PayNewlyFinishedChapters(stored, finished);
  mainMissionGoalsState = stored;
  SetPlace(finished, claimed);
  SaveToPrefs();
}

// A chapter's reward comes in the run that finishes its last mission. When the older tables had him still on the way to
// that mission, or had no such chapter, that run won't come.
void MainMissionManager::PayNewlyFinishedChapters(const MainMissionGoalState& stored, int finished) {
  const int lastPaid = stored.ChapterId - (stored.missionInfos.back().IsDone() ? 0 : 1);
  for (int chapter = 0; chapter < ChapterCount() && MissionsBefore(chapter + 1, 0) <= finished; ++chapter) {
    const MissionChapter& row = MissionChapterMgr::List()[size_t(chapter)];
    if (row.Id > lastPaid) GrantChapterReward(row);
  }
}

void MainMissionManager::SaveToPrefs() {
  UserPrefs::SetString(MainMissionData, mainMissionGoalsState.ToJson());
  UserPrefs::SetString(kNextReward,
                       RewardPlace(mainMissionGoalsState) + std::to_string(NextReward(mainMissionGoalsState)));
  GameDataManager::SaveAll();
}

// So many missions of the story are finished, and so many claimed. All else follows from the tables, but for what he
// has counted of the missions that stay in the record. The caller saves, after the last of its changes.
void MainMissionManager::SetPlace(int finished, int claimed) {
  MainMissionGoalState& goal = mainMissionGoalsState;
  const auto [chapter, index] = PlaceAfter(finished);
  const std::vector<int>& missions = MissionsOf(chapter);
  std::vector<MainMissionInfo> infos;
  for (int id : missions) {
    const int before = MissionsBefore(chapter, int(infos.size()));
    MainMissionInfo info = NewInfo(id, before < claimed    ? State::Reward
                                       : before < finished ? State::Finish
                                       : before > finished ? State::Lock
                                                           : State::Doing);
    if (const MainMissionInfo* known = goal.GetMainMissionById(id)) {
      // Only counting ends a mission: where a newer table asks for less than was counted, the last one is still to
      // come.
      const int most = info.totalNum - (known->totalNum > info.totalNum ? 1 : 0);
      info.curNum = info.IsDone() ? std::max(known->curNum, info.totalNum) : std::min(known->curNum, most);
    }
    infos.push_back(info);
  }
  goal.missionInfos = std::move(infos);
  goal.ChapterId = MissionChapterMgr::List()[size_t(chapter)].Id;
  goal.MissionId = missions[std::min(size_t(index), missions.size() - 1)];
  if (goal.RunnerCurMissionid != 0) goal.RunnerCurMissionid = goal.MissionId;
  goal.CurMissionIndex = index;
  std::tie(goal.CurRewardChapterIndex, goal.CurMissionRewardIndex) = PlaceAfter(claimed);
  const bool isOver = claimed == MissionsBefore(ChapterCount(), 0);
  goal.chapterType = isOver ? State::Reward : State::Doing;
  goal.IsFinish = isOver || chapter + 1 < ChapterCount();

  const MainMission& row = MissionRow(goal.MissionId);
  const std::string& target = row.target.at(0);
  const MainMissionInfo* open = OpenMission();
  goal.GoalTypes = GetGoalTypesByString(target);
  goal.TokenId = open && target == "Token" ? std::optional(row.target.at(1)) : std::nullopt;
  goal.SpecialEventStar = open && target == "SpecialEvent" ? row.config.at(0) : 0;
  curRunerAmount = goal.GetMainMissionById(goal.MissionId)->curNum;
  curRunnerIsFinish = false;
}

void MainMissionManager::RefreshCurChapterLock() {
  if (mainMissionGoalsState.chapterType != State::Lock) return;
  mainMissionGoalsState.chapterType = State::Doing;
  SaveToPrefs();
}

// --- the tables ---

int MainMissionManager::GetReviewDialog(int missionId) {
  int dialog = 0;
  for (const MainMission& mission : MainMissionMgr::List()) {
    if (mission.Id == missionId) return dialog;
    dialog = mission.NxtDialog;
  }
  return 0;
}

bool MainMissionManager::IsLastMissionFinish(int missionId) {
  for (const MissionChapter& chapter : MissionChapterMgr::List())
    if (chapter.missionGroup.back() == missionId) return true;
  return false;
}

bool MainMissionManager::CheckNewChapterUnlock(int missionId) {
  return IsLastMissionFinish(missionId) && missionId != MissionsOf(ChapterCount() - 1).back();
}

// --- how far the player is ---

bool MainMissionManager::IsRunnerMainMissionEnabled() const {
  const State state = mainMissionGoalsState.chapterType;
  return (state == State::Doing || state == State::Finish) && Record().finishGuideStep >= GuideStep::WayToBoxes;
}

bool MainMissionManager::IsFirstMissionComplete() const {
  const auto& infos = mainMissionGoalsState.missionInfos;
  return infos.size() > 1 && infos[0].id == MissionsOf(0)[0] && infos[0].missionType == State::Finish &&
         infos[1].missionType != State::Finish;
}

int MainMissionManager::IsHaveReward() const {
  return FinishedMissions(mainMissionGoalsState) - ClaimedMissions(mainMissionGoalsState);
}

ChapterMissionType MainMissionManager::CheckMissionState(int missionId) const {
  const MainMissionGoalState& goal = mainMissionGoalsState;
  if (goal.RunnerCurMissionid < missionId) return State::Lock;
  if (const MainMissionInfo* info = goal.GetMainMissionById(missionId)) return info->missionType;
  const std::vector<int>& unclaimed = MissionsOf(goal.CurRewardChapterIndex);
  const auto next = size_t(goal.CurMissionRewardIndex);
  return next >= unclaimed.size() || missionId < unclaimed[next] ? State::Reward : State::Finish;
}

std::optional<MainMissionInfo> MainMissionManager::GetMissionInfo(int missionId) const {
  if (mainMissionGoalsState.missionInfos.empty()) return std::nullopt;  // before Init
  if (const MainMissionInfo* info = mainMissionGoalsState.GetMainMissionById(missionId)) return *info;
  for (int chapter = 0; chapter < ChapterCount(); ++chapter) {
    const std::vector<int>& missions = MissionsOf(chapter);
    const auto found = std::ranges::find(missions, missionId);
    if (found == missions.end()) continue;
    const int before = MissionsBefore(chapter, int(found - missions.begin()));
    return NewInfo(missionId, before < ClaimedMissions(mainMissionGoalsState)    ? State::Reward
                              : before < FinishedMissions(mainMissionGoalsState) ? State::Finish
                                                                                 : State::Lock);
  }
  return std::nullopt;
}

ChapterInfo MainMissionManager::GetChapterInfo(size_t chapterIndex) const {
  const MissionChapter& chapter = MissionChapterMgr::List()[chapterIndex];
  ChapterInfo info{chapter.Id, mainMissionGoalsState.chapterType, {}};
  if (chapter.Id != CurChapterId()) info.chapterType = chapter.Id < CurChapterId() ? State::Reward : State::Lock;
  for (int id : chapter.missionGroup) info.missionInfos.push_back(GetMissionInfo(id).value());
  return info;
}

// --- progress ---

void MainMissionManager::OpenToken() {
  if (!IsRunnerMainMissionEnabled() || !mainMissionGoalsState.TokenId) return;
  RZTokenCollectMgr& tokens = *Main::Instance().RZTokenCollectManager;
  tokens.MainMissionEnable = true;
  tokens.SetMainMissionTokenMesh(*mainMissionGoalsState.TokenId);
}

int MainMissionManager::GetFillAmount(int missionId) {
  const MainMissionGoalState& goal = mainMissionGoalsState;
  const MainMissionInfo* info = goal.GetMainMissionById(missionId);
  if (missionId != CurMissionId() || !info) return 0;
  const std::string_view token = goal.TokenId ? std::string_view(*goal.TokenId) : std::string_view();
  const int amount = Main::Instance().runnerTaskDataManager->TryToGetMainMissionGoalAmmount(goal.GoalTypes, token);
  curRunerAmount = info->curNum + amount;
  return amount;
}

// The current mission, unless it is the story's last and finished.
MainMissionInfo* MainMissionManager::OpenMission() {
  MainMissionInfo* info = mainMissionGoalsState.GetMainMissionById(CurMissionId());
  return info && !info->IsDone() ? info : nullptr;
}

bool MainMissionManager::CheckCurrentMissionIsFinish() {
  MainMissionInfo* info = OpenMission();
  if (!info) return false;
  // The amount is 0 between two runs; what is stored is never taken back.
  info->curNum = std::min(std::max(curRunerAmount, info->curNum), info->totalNum);
  return info->curNum >= info->totalNum;
}

void MainMissionManager::SaveRunnerProgress() {
  // Once the story's first mission is done, the run goes on without one.
  if (!IsFirstMissionComplete()) GetFillAmount(CurMissionId());
  if (CheckCurrentMissionIsFinish()) {
    PayForChapterEnd(*this);
    UnlockChapterMission();
  }
  StopCounting();
}

void MainMissionManager::StopCounting() {
  Main::Instance().runnerTaskDataManager->ResetAllGoal();
  curRunerAmount = 0;
  curRunnerIsFinish = false;
  SaveToPrefs();
}

void MainMissionManager::UnlockChapterMission() {
  const MainMissionInfo* info = OpenMission();
  if (!info) return;
  Main::Instance().viVivorGuideMgr->CheckEndlessCount(info->id);
  FinishMission();
}

void MainMissionManager::FinishMission() {
  const int before = CurMissionId();
  SetPlace(FinishedMissions(mainMissionGoalsState) + 1, ClaimedMissions(mainMissionGoalsState));
  if (CurMissionId() == before) return;  // the story's last mission stays current
  mainMissionGoalsState.RunnerCurMissionid = CurMissionId();
  OpenToken();
  // Who has built everything already would never get another repair to count.
  UpgradeAttractions(Main::Instance().builderManager->GetBuilderScore());
}

void MainMissionManager::SetRunnerOutsideProgress(GoalType goal, int total) {
  if (goal != GoalType::UpgradeAttractions) return;
  UpgradeAttractions(total);
  SaveToPrefs();
}

void MainMissionManager::UpgradeAttractions(int score) {
  MainMissionInfo* info = OpenMission();
  if (!info || !mainMissionGoalsState.HasGoalType(GoalType::UpgradeAttractions)) return;
  info->curNum = score;
  if (score < info->totalNum) return;
  PayForChapterEnd(*this);
  UnlockChapterMission();
}

void MainMissionManager::UpdateSpecialEventStar(int stars) {
  const int needed = mainMissionGoalsState.SpecialEventStar;
  if (needed == 0 || stars < needed) return;
  PayForChapterEnd(*this);
  FinishMission();
  curRunerAmount = 0;
  SaveToPrefs();
}

// --- rewards ---

const ItemPairs* MainMissionManager::GiftOf(const MainMission& mission) {
  const GameGift* gift = GameGiftMgr::Find(mission.item);
  return gift && gift->rewardType == GameGift::kFixed && mission.num == 1 ? &gift->rewards : nullptr;
}

const MainMission* MainMissionManager::ClaimReward() {
  if (IsHaveReward() <= 0) return nullptr;
  const MainMissionGoalState& goal = mainMissionGoalsState;
  const MainMission& mission = MissionRow(NextReward(goal));
  // A box would pay only when its chest has opened, and a kill until then would lose it.
  if (const ItemPairs* gift = GiftOf(mission))
    Main::Instance().rzItemMgr->AddItems(*gift, kReason);
  else
    Main::Instance().rzItemMgr->AddItems(mission.item, mission.num, kReason);
  if (IsLastMissionFinish(mission.Id)) mainMissionGoalsState.RunnerCurMissionid = 0;
  SetPlace(FinishedMissions(goal), ClaimedMissions(goal) + 1);
  Main::Instance().viVivorGuideMgr->CheckMissionFinish(GuideMissionType::GetMainMissionReward);
  SaveToPrefs();
  return &mission;
}

// Only the first kind of reward that the chapter names is paid.
void MainMissionManager::GrantChapterReward(const MissionChapter& chapter) {
  if (chapter.rewardType.empty()) return;
  Main& root = Main::Instance();
  if (chapter.rewardType[0] == "Item") {
    for (const ItemPair& reward : chapter.rewardNum) {
      if (RZItemMgr::GetItemData(reward.at(0)).type != ItemType::Clothes) {
        root.rzItemMgr->AddItems(reward, kReason);
      } else {  // putting it on would swap the running hero
        root.viVivorMgr->Skin->OwnSkin(reward[0]);
        skinsToWear_.push_back(reward[0]);
      }
    }
  } else if (chapter.rewardType[0] == "World" && !chapter.rewardConfig.empty()) {
    const std::string& name = chapter.rewardConfig[0];  // "World3"
    int number = 0;
    if (!engine::ParseNumber(name.substr(name.find_last_not_of("0123456789") + 1), number)) return;
    BuilderManager& builder = *root.builderManager;
    const int selected = builder.SelectedWorldIndex();
    builder.UnLockWorld(number - 1);
    builder.SetSelectedWorldIndex(selected);
  }
}

void MainMissionManager::WearChapterSkins() {
  if (skinsToWear_.empty()) return;
  for (int skin : std::exchange(skinsToWear_, {})) Main::Instance().rzItemMgr->AddItems(skin, 1, kReason);
  GameDataManager::SaveAll();
}

// --- short cuts ---

void MainMissionManager::DebugSaveRunnerProgress() {
  UnlockChapterMission();
  StopCounting();
}

void MainMissionManager::SkipMissions(int count) {
  mainMissionGoalsState = {};
  SetPlace(count, count);
  Cursors().MarkCelebrated();
  const bool isFirst = mainMissionGoalsState.CurMissionIndex == 0;
  mainMissionGoalsState.RunnerCurMissionid = isFirst || !OpenMission() ? 0 : CurMissionId();
  SaveToPrefs();
}

void MainMissionManager::TestEnd() {
  SkipMissions(int(MissionsOf(0).size()) - 1);
  DebugSaveRunnerProgress();
}

void MainMissionManager::UpdateCurGoalStateFake(MainMissionGoalState state) {
  mainMissionGoalsState = std::move(state);
  curRunerAmount = TargetAmount(CurMissionId());
}

MainMissionManager& Missions() { return *Main::Instance().mainMissionManager; }

}  // namespace game
