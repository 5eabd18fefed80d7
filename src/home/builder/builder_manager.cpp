/*
 * Joins the saved progress, held by the logic component, with the parsed prices, and answers from
 * both what can be mended and how it is paid. StartUp must run before Init, since Init fills the
 * logic that StartUp attaches. A repair is paid either at once with currency, or by a video: the
 * wish is noted first, and the repair is made when the video has been watched. Both ways raise the
 * level through the same logic call.
 */
#include "home/builder/builder_manager.h"

#include <algorithm>
#include <numeric>

#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "data/save/login_body.h"
#include "engine/objects/scene_object.h"
#include "foundation/prefs/user_prefs.h"
#include "home/builder/rz_builder_data.h"
#include "home/builder/upgrade_prices_parser.h"
#include "home/hub/build_story_manager.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "publisher/reward_video.h"
#include "runner/effects/environment_shader_controller.h"
#include "shell/default_grid_configuration.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

CLASS(BuilderManager);

namespace {
constexpr const char* kWorldLessonKey = "Builder.WorldLesson";  // true while it is still to come
}  // namespace

BuilderManager::BuilderManager() = default;
BuilderManager::~BuilderManager() = default;

void BuilderManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Data", Data)("CurvatureDistance", CurvatureDistance)("CurvatureFactor", CurvatureFactor);
  f("BuilderCurvatureXStrength", BuilderCurvatureXStrength)("BuilderCurvatureZStrength", BuilderCurvatureZStrength);
}

void BuilderManager::StartUp() { BuilderLogic = Node().GetOrAdd<RZBuilderLogic>(); }

// The order counts: the levels must be loaded before the selection is overridden, and before the
// story manager is given their sum.
void BuilderManager::Init() {
  Main& root = Main::Instance();
  BuilderUpgradesConfigurationParser = std::make_unique<RZBuilderUpgradesConfigurationParser>();
  BuilderUpgradesConfigurationParser->Init(*Data, *root.defaultGridConfiguration, *root.configDispatcher);
  BuilderLogic->InitData(*Data);
  BuilderLogic->RefreshWatchVideoData(*root.defaultGridConfiguration);
  isFirstWorldUnlock = UserPrefs::GetBool(kWorldLessonKey);
  if (isFirstWorldUnlock) BuilderLogic->State.SelectedWorldIndex = 0;  // where it begins
  root.buildStoryManager->Init(GetBuilderUpgradeCount());
}

void BuilderManager::SetSelectedWorldIndex(int worldIndex) {
  BuilderLogic->State.SelectedWorldIndex = worldIndex;
  BuilderLogic->SaveToPrefs();
}

void BuilderManager::UnLockWorld(int worldIndex) {
  BuilderLogic->State.SelectedWorldIndex = worldIndex;
  BuilderLogic->UnLockWorld(worldIndex);
}

// The lesson's key is written before the world is marked, so that one save carries both. Otherwise
// the world could count as celebrated after a restart with its lesson lost.
void BuilderManager::EndWorldCelebration(int worldIndex) {
  if (worldIndex == 0) UserPrefs::SetBool(kWorldLessonKey, isFirstWorldUnlock);
  BuilderLogic->MarkWorldCelebrated(worldIndex);
}

// Clears the flag and the stored key together; with the key left true, Init would raise the flag
// again at the next start.
void BuilderManager::EndWorldLesson() {
  isFirstWorldUnlock = false;
  UserPrefs::SetBool(kWorldLessonKey, false);
  GameDataManager::SaveAll();
}

int BuilderManager::WorldsCountMetaData() const { return Data->WorldsCountMetaData(); }

// Sums the levels over all worlds: {2, 0, 3} and {1} give 6.
int BuilderManager::GetBuilderUpgradeCount() const {
  int count = 0;
  for (const auto& world : GetCurrentAttractionLevels()) count += std::reduce(world.Levels.begin(), world.Levels.end());
  return count;
}

const BuilderUpgradeConfig& BuilderManager::builderUpgradeConfig() const {
  return BuilderUpgradesConfigurationParser->builderUpgradeConfig;
}

// The level reached is also the key of the next price. With a last level of 3, levels 0 to 2 are
// looked up and 3 gives null.
const BuilderUpgradeData* BuilderManager::NextUpgrade(int worldIndex, int attractionIndex) const {
  const int lastLevel = Data->GetAttractionData(worldIndex, attractionIndex).LastLevel();
  const int level = BuilderLogic->LevelOf(worldIndex, attractionIndex);
  return level < lastLevel ? builderUpgradeConfig().GetUpgradeData(worldIndex, attractionIndex, level) : nullptr;
}

bool BuilderManager::CanPay(const BuilderUpgradeData& price) const {
  return Main::Instance().rzItemMgr->GetCurrency(RZItemMgr::GetCurrencyByString(price.CurrencyId)) >=
         price.UpgradePrice;
}

// Every refusal comes before the first change, so false means that neither level nor currency was
// touched.
bool BuilderManager::BuyUpgrade(int worldIndex, int attractionIndex) {
  const BuilderUpgradeData* price = NextUpgrade(worldIndex, attractionIndex);
  if (!price || !CanPay(*price) || IsVideoAwaited(worldIndex, attractionIndex)) return false;
  Main& root = Main::Instance();
  // The price had to be fetched before this: once the level is raised, NextUpgrade would answer
  // with the following one.
  BuilderLogic->UpgradeLevel(worldIndex, attractionIndex);
  ++Record().isFirstUpgradeAttractions;
  root.rzItemMgr->SubCurrency(RZItemMgr::GetCurrencyByString(price->CurrencyId), price->UpgradePrice,
                              GameItemChangedReason::UpgradeBuilder);
  root.viVivorGuideMgr->CheckMissionFinish(GuideMissionType::Build);
  BuilderLogic->PutIntoPrefs();
  return true;
}

// Only one wish is remembered; a later one replaces it.
void BuilderManager::AwaitVideo(int worldIndex, int attractionIndex) { withVideo_ = {worldIndex, attractionIndex}; }

// The remembered pair is never cleared, so it counts only while the video itself is still awaited.
bool BuilderManager::IsVideoAwaited(int worldIndex, int attractionIndex) const {
  return withVideo_.world == worldIndex && withVideo_.index == attractionIndex &&
         RewardVideo::IsAwaited(ADPositon::builderUpgrade);
}

std::optional<BuilderManager::Attraction> BuilderManager::PayByVideo(int worldIndex, int attractionIndex) {
  // The attraction asked for goes first, then all from its world up to the furthest open one.
  // Asked for 2 in world 1, with three in each, the turn is 2, 0, 1, 2, then world 2. The repeat
  // does no harm: it is reached only after the first try was refused.
  std::vector<Attraction> inTurn = {{worldIndex, attractionIndex}};
  for (int world = worldIndex; world <= CurrentWorldIndex(); ++world) {
    for (int i = 0; i < Data->GetAttractionsCountFromMetaData(world); ++i) inTurn.push_back({world, i});
  }
  // The search does the mending itself: UpgradeLevel raises the level and returns true, which ends
  // the search, so one video pays for one repair at most.
  const auto mended = std::ranges::find_if(
      inTurn, [this](const Attraction& each) { return BuilderLogic->UpgradeLevel(each.world, each.index); });
  if (mended == inTurn.end()) return {};
  BuilderLogic->SaveToBuilderVideoPrefs();
  return *mended;
}

bool BuilderManager::CheckIsHaveBuilderRedPos() const {
  const int world = CurrentWorldIndex();
  for (int attraction = 0; attraction < Data->GetAttractionsCountFromMetaData(world); ++attraction) {
    const BuilderUpgradeData* price = NextUpgrade(world, attraction);
    if (price && CanPay(*price)) return true;
  }
  return false;
}

// The cap is exclusive: with a cap of 5, a count of 4 still allows a video and 5 doesn't.
bool BuilderManager::CheckIsCanShowVideo() const {
  return BuilderLogic->VideoTimesEveryDay < BuilderLogic->DailyCap && BuilderLogic->IsVideoPauseOver();
}

int BuilderManager::AttractionWithVideo(int worldIndex) const {
  if (!CheckIsCanShowVideo()) return -1;
  const BuilderUpgradeData* best = nullptr;
  for (int attraction = 0; attraction < Data->GetAttractionsCountFromMetaData(worldIndex); ++attraction) {
    const BuilderUpgradeData* price = NextUpgrade(worldIndex, attraction);
    if (!price || !price->VideoRewardEnabled) continue;
    // The lowest number wins, and a tie stays with the earlier attraction: priorities 3, 1, 1
    // choose the second.
    if (!best || price->RewardedVideoPriority < best->RewardedVideoPriority) best = price;
  }
  return best ? best->AttractionIndex : -1;
}

void BuilderManager::OnCurvatureUpdate() {
  Main::Instance().environmentShaderController->ApplyWorldCurvatureForBuilder(
      CurvatureDistance, engine::Vec4(CurvatureFactor, 0), BuilderCurvatureXStrength, BuilderCurvatureZStrength);
}

// Dereferences the root's pointer, so it may be called only once the root object has its manager.
BuilderManager& Builder() { return *Main::Instance().builderManager; }

}  // namespace game
