#pragma once
// The document that holds all configuration tables, each as a member of its own name:
//
//   { "DefaultGridConfiguration": { "MainMission": { "MainMission": [ rows ] }, "DefaultConfig": { one record }, … } }
#include <string>

#include "engine/text/json.h"

namespace game {

inline constexpr const char* kTablesFile = "DefaultGridConfiguration.json";
inline constexpr const char* kShippedTables = "tables";  // the content folder with one file for each table

// Puts the document's tables in place of the loaded ones. The 29 that the game can't do without come all or not at all;
// of the others, one that is missing or doesn't fit keeps what was loaded. False after an error line when nothing
// changed.
// With a check, the earlier tables come back when it refuses the new ones.
bool InstallTables(const engine::Json& document, const std::string& source, bool strictNames = false,
                   bool (*check)(const std::string& source) = nullptr);

// Reports every id in the loaded tables that the table it points into lacks. False when there is one.
bool CheckTableIds(const std::string& source);

// What the game came with, joined from its files.
engine::Json ShippedTables();

// Reports every fault in it: unknown members, and ids of one table that another one lacks.
void CheckTables();

}  // namespace game
