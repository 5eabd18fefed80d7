#pragma once
// The document that holds all configuration tables, each as a member of its own name:
//
//   { "DefaultGridConfiguration": { "MainMission": { "MainMission": [ rows ] }, "DefaultConfig": { one record }, … } }
#include <set>
#include <string>

#include "engine/text/json.h"

namespace game {

struct GameLevelData;

inline constexpr const char* kTablesFile = "DefaultGridConfiguration.json";
inline constexpr const char* kShippedTables = "tables";  // the content folder with one file for each table

// Names of tables.
struct TableFaults {
  std::set<std::string> faulty;
  std::set<std::string> lacking;  // they have no row for an id in a faulty one, and may be the cause
};

// Puts the document's tables in place of the loaded ones. The 29 that the game can't do without come all or not at all;
// of the others, one that is missing or doesn't fit keeps what was loaded. False after an error line when nothing
// changed.
// The check judges those that are loaded then; the new ones that it names don't fit.
bool InstallTables(const engine::Json& document, const std::string& source, bool strictNames = false,
                   TableFaults (*check)(const std::string& source) = nullptr);

// Whether the track has that level's stage. The track lies in a layer above, which sets this from a static initialiser.
extern bool (*HasStage)(const GameLevelData& level);

// Reports what in the loaded tables would break the game, such as an id that the table it points into lacks.
TableFaults FindTableFaults(const std::string& source);

// What the game came with, joined from its files.
engine::Json ShippedTables();

// Reports every fault in it: unknown members, and ids of one table that another one lacks.
void CheckTables();

}  // namespace game
