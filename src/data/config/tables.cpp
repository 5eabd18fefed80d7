#include "data/config/tables.h"

#include <array>

#include "data/config/item_tables.h"
#include "data/config/mission_tables.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "engine/content/resources.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/text/json.h"

namespace game {

using engine::Json;

namespace {

struct TableType {
  RowType row;
  TableData** current;
  bool isList;  // false: the table is a single record
  const std::string& Name() const { return row.fields().name; }
};

template <class Row>
constexpr bool isOneRecord =
    std::is_same_v<Row, ClientString> || std::is_same_v<Row, DefaultConfig> || std::is_same_v<Row, NewPlayerGift>;

template <class Row>
constexpr TableType TypeOfTable() {
  const char* group = nullptr;
  if constexpr (requires { Row::kGroup; }) group = Row::kGroup;
  RowType row{&engine::detail::RecordFields<Row>, [](size_t count) -> void* { return new Row[count]; },
              [](void* rows) { delete[] static_cast<Row*>(rows); }, sizeof(Row), group};
  return {row, isOneRecord<Row> ? &RecordTable<Row>::m_ins : &Table<Row>::m_ins, !isOneRecord<Row>};
}

template <class... Rows>
constexpr std::array<TableType, sizeof...(Rows)> TypesOfTables() {
  return {TypeOfTable<Rows>()...};
}

constexpr auto kNeeded =
    TypesOfTables<SpecialEventMission, SpecialEventMian, SpecialEventRefresh, SpecialEventReward, TokenConfiguration,
                  MainMission, MainMissionUnlock, MissionChapter, PayConfig, GameReliveData, ClientString, Dialog,
                  InterstitialADConfig, BannerADConfig, BuildStory, MainGuideData, BranchGuideData, weapon_config,
                  skinSuit_config, skin_config, RoleInitial, character, PortalConfiguration, SpecialConfiguration,
                  CheckpointConfiguration, BossConfiguration, GagdetConfiguration, DefaultConfig, GameItemsData>();
static_assert(kNeeded.size() == 29, "content servers send these for certain: a new table belongs to the further ones");

constexpr auto kFurther =
    TypesOfTables<BossInformation, CharacterData, DailyMissionData, DailyRewardsData, EndlessOutput, EnterComic,
                  FunOpenData, GameCage, GameDivision, GameGift, GameLevelData, GameLevelMissionData, GameList,
                  GameLottey, GameRank, GameTipsConfig, GameWorldData, GrowMissionData, ItemPro, ZIZShopData,
                  ZIZShopRewardData, LevelDifficultData, MallGoods, MissionTypeData, NameConfig, NewPlayerGift,
                  VorodGradeData, VorodGradeStageAward, VorodGradeTutorialData, VorodLevel, QualityConfig, RoleInteract,
                  SignInData, SkillData, StrengthBuyData, Tests, TimeChange, WeatherSystemData, equip_config,
                  equip_synthesis, ride_config, ride_upgrade, storage_upgrade, weapon_upgrade>();
static_assert(kFurther.size() == 44, "a table was dropped, or a new one isn't counted here yet");

// A player may own what such a row describes, and a table that stays may still pay it. So rows that a download leaves
// out are found by their ids as before, and only stand in no list.
constexpr TableData** kOwned[] = {&GameItemsDataMgr::m_ins, &skin_configMgr::m_ins};

// Rows of earlier loads may still be held, so every load lives as long as the root.
struct Loads {
  std::vector<std::pair<TableData**, std::unique_ptr<TableData>>> all;
  ~Loads() {
    for (auto& [current, data] : all) *current = nullptr;
  }
};
engine::PerRoot<Loads> loads;

}  // namespace

bool InstallTables(const Json& document, const std::string& source, bool strictNames,
                   TableFaults (*check)(const std::string&)) {
  const Json& tables = document["DefaultGridConfiguration"];
  struct NewTable {
    const TableType* type;
    std::unique_ptr<TableData> data;
    TableData* earlier;
  };
  std::vector<NewTable> read;  // the needed ones come first
  auto tryRead = [&](const TableType& type) {
    std::string file = source == kShippedTables ? source + "/" + type.Name() + ".json" : source;
    auto fault = [&](int line, const std::string& place, const std::string& reason) {
      engine::ReportContent(file, line, place, reason);
    };
    const Json& member = tables[type.Name()];
    const Json& rows = type.isList ? member[type.Name()] : member;
    if (type.isList ? !rows.IsArray() : !rows.IsObject()) {
      fault(member.Line(), type.Name(), type.isList ? "the list of rows is missing" : "the record is missing");
      return false;
    }
    auto data = std::make_unique<TableData>();
    if (!data->Read(rows, type.row, strictNames, fault)) return false;
    read.push_back({&type, std::move(data), *type.current});
    return true;
  };

  for (const TableType& type : kNeeded) {
    if (tryRead(type)) continue;
    engine::LogError(source + ": without " + type.Name() + " the loaded tables stay");
    return false;
  }
  for (const TableType& type : kFurther) {
    if (tables.Has(type.Name())) tryRead(type);
  }
  for (NewTable& table : read) {
    *table.type->current = table.data.get();
    if (source != kShippedTables && table.earlier && std::ranges::count(kOwned, table.type->current) > 0)
      table.data->Dic_Datas.insert(table.earlier->Dic_Datas.begin(), table.earlier->Dic_Datas.end());
  }

  // First those at fault go back, then those that may be the cause, then all further ones, and at last everything.
  for (TableFaults faults; check && !(faults = check(source)).faulty.empty();) {
    const auto further = read.begin() + ptrdiff_t(kNeeded.size());
    const auto findUnfit = [&](const std::set<std::string>& names) {
      return std::partition(further, read.end(),
                            [&](const NewTable& table) { return !names.contains(table.type->Name()); });
    };
    auto unfit = findUnfit(faults.faulty);
    if (unfit == read.end()) unfit = findUnfit(faults.lacking);
    if (unfit == read.end()) unfit = further;
    const bool isRefused = unfit == read.end();
    if (isRefused) unfit = read.begin();
    for (auto table = unfit; table != read.end(); ++table) *table->type->current = table->earlier;
    read.erase(unfit, read.end());
    if (!isRefused) continue;
    engine::LogError(source + ": its tables don't fit one another, so the loaded tables stay");
    return false;
  }
  for (NewTable& table : read) loads->all.emplace_back(table.type->current, std::move(table.data));
  return true;
}

Json ShippedTables() {
  Json::Members tables;
  auto add = [&](const TableType& type) {
    std::string file = std::string(kShippedTables) + "/" + type.Name() + ".json";
    auto text = engine::ReadFile(engine::AppFolders().content + "/" + file);
    if (!text) return;
    try {
      Json table = Json::Parse(*text);
      if (type.isList) table = Json::Members{{type.Name(), std::move(table)}};
      tables.emplace_back(type.Name(), std::move(table));
    } catch (const engine::JsonError& error) {
      engine::ReportContent(file, error.line, "", error.what());
    }
  };
  for (const TableType& type : kNeeded) add(type);
  for (const TableType& type : kFurther) add(type);
  return Json::Members{{"DefaultGridConfiguration", Json(std::move(tables))}};
}

}  // namespace game
