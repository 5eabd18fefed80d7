#include "runner/core/streaming/universe_data.h"

#include "engine/content/origins.h"
#include "engine/geometry/random.h"
#include "engine/platform/log.h"

namespace game {

CLASS(UniverseData);

void GadgetWorldPair::Describe(engine::Fields& f) { f("GadgetType", GadgetType)("WorldData", worldData); }

void UniverseData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("MainWorld", MainWorld)("AllWorlds", AllWorlds)("GadgetWorlds", GadgetWorlds)("SideWorlds", SideWorlds);
  f("FeverWorld", FeverWorld)("BossWorld", BossWorld)("BenchmarkStage", BenchmarkStage)("TutorialStage", TutorialStage);
  f("RooftopTutorialStage", RooftopTutorialStage)("GadgetTutorialStage", GadgetTutorialStage);
}

// No run can take place in a world without stages. The first sound one takes its place, so that the others keep their
// numbers.
void UniverseData::OnLoad() {
  auto sound = std::find_if(AllWorlds.begin(), AllWorlds.end(), [](auto& w) { return w && !w->Stages.empty(); });
  const engine::Ref<WorldData> substitute = sound == AllWorlds.end() ? nullptr : *sound;
  auto check = [&](engine::Ref<WorldData>& world) {
    if (!world || !world->Stages.empty()) return;
    engine::ReportContent(*world, "Stages", "Stages", "a world needs at least one stage");
    world = substitute;
  };
  for (auto* world : {&MainWorld, &FeverWorld, &BossWorld}) check(*world);
  for (auto& world : AllWorlds) check(world);
  for (auto& world : SideWorlds) check(world);
  for (GadgetWorldPair& pair : GadgetWorlds) check(pair.worldData);
}

WorldData& UniverseData::GetWorldByIndex(int index) const {
  return index >= 0 && size_t(index) < AllWorlds.size() ? *AllWorlds[size_t(index)] : *MainWorld;
}

int UniverseData::IndexOf(const WorldData* world) const {
  auto found = std::find(AllWorlds.begin(), AllWorlds.end(), world);
  return found == AllWorlds.end() ? -1 : int(found - AllWorlds.begin());
}

std::vector<engine::Ref<WorldData>> UniverseData::GetUnlockedWorlds(int lastUnlockedWorldIndex) const {
  long count = std::clamp(long(lastUnlockedWorldIndex) + 1, 0L, long(AllWorlds.size()));
  return {AllWorlds.begin(), AllWorlds.begin() + count};
}

WorldData* UniverseData::GetWorldForGadgetType(GadgetType type) const {
  for (const GadgetWorldPair& pair : GadgetWorlds)
    if (pair.GadgetType == type) return pair.worldData.Get();
  return nullptr;
}

void UniverseData::AddGadgetWorlds(std::vector<engine::Ref<WorldData>>& worlds) const {
  for (const GadgetWorldPair& pair : GadgetWorlds)
    if (pair.GadgetType != GadgetType::None) worlds.push_back(pair.worldData);
}

bool UniverseData::IsStageValid(std::string_view stageName) const {
  return std::any_of(AllWorlds.begin(), AllWorlds.end(), [&](auto& world) { return world->GetStageByName(stageName); });
}

WorldData& UniverseData::RandomWorld(bool roll) const {
  size_t count = std::min<size_t>(AllWorlds.size(), 3);
  if (!roll) return GetWorldByIndex(0);
  int sum = 0;
  for (size_t i = 0; i < count; ++i) sum += AllWorlds[i]->Weight;
  int rest = engine::Random::Shared().Range(0, sum);
  for (size_t i = 0; i < count; ++i) {
    if (AllWorlds[i]->Weight >= rest) return *AllWorlds[i];
    rest -= AllWorlds[i]->Weight;
  }
  engine::LogError("没有随机到世界，返回默认世界！");
  return GetWorldByIndex(0);
}

int UniverseData::GetSideWorldIndex() const {
  if (SideWorlds.empty()) return -1;
  float rest = 0;
  for (auto& world : SideWorlds) rest += float(world->Weight);
  rest *= engine::Random::Shared().Value();
  for (size_t i = 0; i < SideWorlds.size(); ++i) {
    rest -= float(SideWorlds[i]->Weight);
    if (rest <= 0) return int(i);
  }
  return 0;
}

}  // namespace game
