#include "data/config/tables.h"

#include "data/config/item_tables.h"
#include "data/config/mission_tables.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/per_root.h"
#include "engine/resources.h"

namespace game {

using engine::Json;

namespace {

struct TableType {
  const char* name;
  RowType row;
  TableData** current;
  bool isList;
};

template <class Row>
constexpr RowType RowTypeOf() {
  const char* group = nullptr;
  if constexpr (requires { Row::kGroup; }) group = Row::kGroup;
  return {&engine::detail::RecordFields<Row>, [](size_t count) -> void* { return new Row[count]; },
          [](void* rows) { delete[] static_cast<Row*>(rows); }, sizeof(Row), group};
}

#define LIST(Row) {#Row, RowTypeOf<Row>(), &Table<Row>::m_ins, true}
#define RECORD(Row) {#Row, RowTypeOf<Row>(), &RecordTable<Row>::m_ins, false}

constexpr TableType kNeeded[] = {
    LIST(SpecialEventMission), LIST(SpecialEventMian), LIST(SpecialEventRefresh), LIST(SpecialEventReward),
    LIST(TokenConfiguration), LIST(MainMission), LIST(MainMissionUnlock), LIST(MissionChapter), LIST(PayConfig),
    LIST(GameReliveData), RECORD(ClientString), LIST(Dialog), LIST(InterstitialADConfig), LIST(BannerADConfig),
    LIST(BuildStory), LIST(MainGuideData), LIST(BranchGuideData), LIST(weapon_config), LIST(skinSuit_config),
    LIST(skin_config), LIST(RoleInitial), LIST(character), LIST(PortalConfiguration), LIST(SpecialConfiguration),
    LIST(CheckpointConfiguration), LIST(BossConfiguration), LIST(GagdetConfiguration), RECORD(DefaultConfig),
    LIST(GameItemsData)};
static_assert(std::size(kNeeded) == 29);

constexpr TableType kFurther[] = {
    LIST(BossInformation), LIST(CharacterData), LIST(DailyMissionData), LIST(DailyRewardsData), LIST(EndlessOutput),
    LIST(EnterComic), LIST(FunOpenData), LIST(GameCage), LIST(GameDivision), LIST(GameGift), LIST(GameLevelData),
    LIST(GameLevelMissionData), LIST(GameList), LIST(GameLottey), LIST(GameRank), LIST(GameTipsConfig),
    LIST(GameWorldData), LIST(GrowMissionData), LIST(ItemPro), LIST(ZIZShopData), LIST(ZIZShopRewardData),
    LIST(LevelDifficultData), LIST(MallGoods), LIST(MissionTypeData), LIST(NameConfig), RECORD(NewPlayerGift),
    LIST(VorodGradeData), LIST(VorodGradeStageAward), LIST(VorodGradeTutorialData), LIST(VorodLevel), LIST(QualityConfig),
    LIST(RoleInteract), LIST(SignInData), LIST(SkillData), LIST(StrengthBuyData), LIST(Tests), LIST(TimeChange),
    LIST(WeatherSystemData), LIST(equip_config), LIST(equip_synthesis), LIST(ride_config), LIST(ride_upgrade),
    LIST(storage_upgrade), LIST(weapon_upgrade)};
static_assert(std::size(kFurther) == 44);

#undef LIST
#undef RECORD

// Rows of earlier loads may still be held, so every load lives as long as the root.
struct Loads {
  std::vector<std::pair<TableData**, std::unique_ptr<TableData>>> all;
  ~Loads() {
    for (auto& [current, data] : all) *current = nullptr;
  }
};
engine::PerRoot<Loads> loads;

}  // namespace

bool InstallTables(const Json& document, const std::string& source, bool strictNames) {
  const Json& tables = document["DefaultGridConfiguration"];
  std::vector<std::pair<TableData**, std::unique_ptr<TableData>>> read;
  auto tryRead = [&](const TableType& type) {
    std::string file = source == kShippedTables ? source + "/" + type.name + ".json" : source;
    auto fault = [&](int line, const std::string& place, const std::string& reason) {
      engine::ReportContent(file, line, place, reason);
    };
    const Json& member = tables[type.name];
    const Json& rows = type.isList ? member[type.name] : member;
    if (type.isList ? !rows.IsArray() : !rows.IsObject()) {
      fault(member.Line(), type.name, type.isList ? "the list of rows is missing" : "the record is missing");
      return false;
    }
    auto data = std::make_unique<TableData>();
    if (!data->Read(rows, type.row, strictNames, fault)) return false;
    read.emplace_back(type.current, std::move(data));
    return true;
  };

  for (const TableType& type : kNeeded) {
    if (tryRead(type)) continue;
    engine::LogError(source + ": without " + type.name + " the loaded tables stay");
    return false;
  }
  for (const TableType& type : kFurther) {
    if (tables.Has(type.name)) tryRead(type);
  }
  for (auto& [current, data] : read) {
    *current = data.get();
    loads->all.emplace_back(current, std::move(data));
  }
  return true;
}

Json ShippedTables() {
  Json::Members tables;
  auto add = [&](const TableType& type) {
    std::string file = std::string(kShippedTables) + "/" + type.name + ".json";
    auto text = engine::ReadFile(engine::AppFolders().content + "/" + file);
    if (!text) return;
    try {
      Json table = Json::Parse(*text);
      if (type.isList) table = Json::Members{{type.name, std::move(table)}};
      tables.emplace_back(type.name, std::move(table));
    } catch (const engine::JsonError& error) {
      engine::ReportContent(file, error.line, "", error.what());
    }
  };
  for (const TableType& type : kNeeded) add(type);
  for (const TableType& type : kFurther) add(type);
  return Json::Members{{"DefaultGridConfiguration", Json(std::move(tables))}};
}

}  // namespace game
